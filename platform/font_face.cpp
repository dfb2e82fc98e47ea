#include "platform/font_face.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>

#include <algorithm>
#include <cmath>
#include <span>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include "platform/code_page.h"
#include "platform/tell_once.h"

namespace platform {

namespace {

// Faces asked for by name that a free system lacks, and what stands in for them.
struct Substitute {
    char const* wanted;
    char const* given;
    bool bold;
};
constexpr Substitute kSubstitutes[] = {
    {"Arial", "Liberation Sans", false},
    {"Ariel", "Liberation Sans", false},
    {"haettenschweiler", "Bebas Neue", true},
};

struct FontFile {
    std::string path;
    int faceIndex = 0;
};

// The program's own view of the installed fonts, with those that it adds.
FcConfig* Fonts() {
    static std::unique_ptr<FcConfig, void (*)(FcConfig*)> const fonts(FcInitLoadConfigAndFonts(),
                                                                      FcConfigDestroy);
    return fonts.get();
}

FontFile FindFontFile(FontStyle const& style) {
    FcPattern* const pattern = FcPatternCreate();
    auto const addFamily = [pattern](char const* name) {
        FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<FcChar8 const*>(name));
    };
    addFamily(style.face.c_str());
    bool bold = style.bold;
    for (Substitute const& s : kSubstitutes) {
        if (FcStrCmpIgnoreCase(reinterpret_cast<FcChar8 const*>(s.wanted),
                               reinterpret_cast<FcChar8 const*>(style.face.c_str())) != 0)
            continue;
        addFamily(s.given);
        bold = bold || s.bold;
    }
    addFamily("Liberation Sans");
    FcPatternAddInteger(pattern, FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(pattern, FC_SLANT, style.italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(pattern, FC_OUTLINE, FcTrue);
    FcConfigSubstitute(Fonts(), pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);

    FontFile file;
    FcResult result;
    if (FcPattern* const match = FcFontMatch(Fonts(), pattern, &result)) {
        FcChar8* path = nullptr;
        if (FcPatternGetString(match, FC_FILE, 0, &path) == FcResultMatch)
            file.path = reinterpret_cast<char*>(path);
        FcPatternGetInteger(match, FC_INDEX, 0, &file.faceIndex);
        FcPatternDestroy(match);
    }
    FcPatternDestroy(pattern);
    return file;
}

// A text's cell in the units of the face. Faces without small letters leave much room below the base line
// and too little above it for accents, so the base line moves down as far as the tallest letters need.
struct Cell {
    int height, ascent;
};
Cell CellOf(FT_Face face) {
    auto const* os2 = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    int const height = std::max(1, face->ascender - face->descender);
    return {height, std::min(height, std::max<int>(face->ascender, os2 ? os2->usWinAscent : 0))};
}

int Scaled(int fontUnits, int pixels, FT_Face face) {
    return static_cast<int>(std::lround(static_cast<double>(fontUnits) * pixels / face->units_per_EM));
}

// The contours before the first that lies above the letter. They share their points with the whole.
FT_Outline WithoutAccent(FT_Outline const& whole) {
    FT_Outline letter = whole;
    letter.n_contours = letter.n_points = 0;
    FT_Pos top = 0;
    for (int i = 0; i < whole.n_contours; ++i) {
        std::span const contour(whole.points + letter.n_points, whole.points + whole.contours[i] + 1);
        auto const [lowest, highest] = std::ranges::minmax(contour, {}, &FT_Vector::y);
        if (i == 0) top = highest.y;
        if (i > 0 && lowest.y >= top) break;
        letter.n_contours += 1;
        letter.n_points = whole.contours[i] + 1;
    }
    return letter;
}

// In small letters an accent is thinner than a pixel. It keeps its slant only where it begins just behind a
// pixel's edge; elsewhere it would be a dot.
void PlaceAccent(std::span<FT_Vector> accent) {
    constexpr FT_Pos kPixel = 64, kBehindEdge = 8;
    if (accent.empty()) return;
    FT_Pos const left = std::ranges::min(accent, {}, &FT_Vector::x).x;
    FT_Pos const wanted = ((left + kPixel / 2) & -kPixel) + kBehindEdge;
    for (FT_Vector& point : accent) point.x += wanted - left;
}

Glyph DrawGlyph(FT_Face face, char32_t character, FontStyle const& style) {
    Glyph glyph;
    if (FT_Load_Char(face, character, FT_LOAD_TARGET_MONO | FT_LOAD_NO_BITMAP) != 0) return glyph;
    FT_GlyphSlot const slot = face->glyph;
    glyph.advance = static_cast<int>(slot->advance.x + 32) >> 6;
    if (style.bold && !(face->style_flags & FT_STYLE_FLAG_BOLD)) {
        FT_Outline_EmboldenXY(&slot->outline, 64, 0);
        glyph.advance += 1;
    }
    if (style.italic && !(face->style_flags & FT_STYLE_FLAG_ITALIC)) {
        FT_Matrix const slanted = {0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &slanted);
    }
    constexpr char32_t kFirstWithAccent = 0xC0;
    FT_Outline letter = slot->outline;
    if (character >= kFirstWithAccent) {
        letter = WithoutAccent(slot->outline);
        PlaceAccent({slot->outline.points + letter.n_points, slot->outline.points + slot->outline.n_points});
        slot->outline.flags |= FT_OUTLINE_INCLUDE_STUBS;
    }
    // A curve that only grazes the middle of a pixel would leave a dot beside the letter.
    constexpr int kHair = 2;
    FT_Outline_EmboldenXY(&letter, -2 * kHair, 0);
    FT_Outline_Translate(&letter, kHair, 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_MONO) != 0) return glyph;

    FT_Bitmap const& bitmap = slot->bitmap;
    glyph.left = slot->bitmap_left;
    glyph.top = slot->bitmap_top;
    glyph.width = static_cast<int>(bitmap.width);
    glyph.height = static_cast<int>(bitmap.rows);
    for (int y = 0; y < glyph.height; ++y)
        for (int x = 0; x < glyph.width; ++x)
            glyph.dots.push_back(bitmap.buffer[y * bitmap.pitch + x / 8] >> (7 - x % 8) & 1);
    return glyph;
}

// On a machine without any font a text is a row of small blocks: its place can be seen, and nothing fails.
void DrawBlocks(std::array<Glyph, 256>& glyphs, int lineHeight, int ascent) {
    TellOnce("no font found; texts can't be read");
    int const width = std::max(1, lineHeight * 2 / 5), height = std::max(1, ascent / 2);
    glyphs[' '].advance = width + 1;
    for (int c = ' ' + 1; c < 256; ++c)
        glyphs[c] = {width + 1, 0,      height,
                     width,     height, std::vector<std::uint8_t>(std::size_t(width) * height, 1)};
}

}  // namespace

bool AddFontFileToFaces(std::filesystem::path const& file) {
    return FcConfigAppFontAddFile(Fonts(), reinterpret_cast<FcChar8 const*>(file.c_str())) == FcTrue;
}

FontFace::FontFace(FontStyle const& wanted) : style(wanted) {
    int const height = std::clamp(std::abs(style.height), 1, 1000);
    lineHeight = height;
    ascent = height * 4 / 5;

    FontFile const file = FindFontFile(style);
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    if (FT_Init_FreeType(&library) != 0 ||
        FT_New_Face(library, file.path.c_str(), file.faceIndex, &face) != 0 || !FT_IS_SCALABLE(face)) {
        DrawBlocks(glyphs, lineHeight, ascent);
        FT_Done_FreeType(library);
        return;
    }

    Cell const cell = CellOf(face);
    int const pixels = style.height < 0
                           ? height
                           : std::max(1, (height * face->units_per_EM + cell.height / 2) / cell.height);
    int wide = 0;  // as high
    auto const* os2 = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    if (style.width > 0 && os2 && os2->xAvgCharWidth > 0)
        wide = std::clamp(style.width * face->units_per_EM / os2->xAvgCharWidth, 1, 1000);
    FT_Set_Pixel_Sizes(face, static_cast<FT_UInt>(wide), static_cast<FT_UInt>(pixels));

    ascent = Scaled(cell.ascent, pixels, face);
    lineHeight = ascent + Scaled(cell.height - cell.ascent, pixels, face);
    underlineAt = std::max(1, Scaled(-face->underline_position, pixels, face));
    lineThickness = std::max(1, Scaled(face->underline_thickness, pixels, face));
    for (int c = ' '; c < 256; ++c)
        glyphs[c] = DrawGlyph(face, UnicodeOf(static_cast<std::uint8_t>(c)), style);
    FT_Done_Face(face);
    FT_Done_FreeType(library);
}

}  // namespace platform
