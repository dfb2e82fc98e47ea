/*
 * Lays out and draws text with faces that fonts of one style share. Measure and Draw both take
 * lines off the text through TakeLine, so they break it at the same places when given the same
 * width. The list of loaded faces is guarded by one lock, while drawing needs only the font's own
 * pointer to its face.
 */
#include "platform/text.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "platform/font_face.h"

namespace platform {

namespace {

// Faces stay loaded: windows make fonts of the same few styles again and again.
std::mutex facesLock;
std::vector<std::shared_ptr<FontFace const>> loadedFaces;

struct Line {
    std::string_view text;
    int width = 0;
};

// Takes the next line off a text. A word that is wider than a whole line stays in one piece.
Line TakeLine(FontFace const& face, std::string_view& text, int wrapWidth) {
    int width = 0, widthAtBlank = 0;
    std::size_t blankAt = text.npos, i = 0;
    for (; i < text.size() && text[i] != '\n'; ++i) {
        bool const blank = text[i] == ' ';
        // Only the first blank of a run is a place to break, so the blanks at a line's end don't
        // count in its width.
        if (blank && !(i > 0 && text[i - 1] == ' ')) blankAt = i, widthAtBlank = width;
        width += face.glyphs[static_cast<std::uint8_t>(text[i])].advance;
        // With 5 units a character and a wrap width of 12, "ab  cd" reaches 25 at the c and breaks
        // behind "ab", whose width is 10. A blank itself may stand beyond the edge.
        if (blankAt == text.npos || (blank ? widthAtBlank : width) <= wrapWidth) continue;
        Line const line{text.substr(0, blankAt), widthAtBlank};
        // The next line starts at a word; when only blanks are left, the text becomes empty and
        // the callers' loops end.
        text.remove_prefix(std::min(text.find_first_not_of(' ', blankAt), text.size()));
        return line;
    }
    Line const line{text.substr(0, i), width};
    // Takes the line feed along, so one at the very end of a text adds no empty line.
    text.remove_prefix(std::min(i + 1, text.size()));
    return line;
}

void DrawGlyph(Surface& target, Rect const& clip, Glyph const& glyph, int penX, int baseLine,
               std::uint8_t color) {
    Rect const whole = Rect::Sized(penX + glyph.left, baseLine - glyph.top, glyph.width, glyph.height);
    // Only the overlap is walked, which keeps both the glyph's rows and the target's in range.
    Rect const shown = whole.Cut(clip);
    for (int y = shown.top; y < shown.bottom; ++y) {
        std::uint8_t const* dots = glyph.dots.data() + std::size_t(y - whole.top) * glyph.width - whole.left;
        std::uint8_t* pixels = target.Row(y);
        for (int x = shown.left; x < shown.right; ++x)
            if (dots[x]) pixels[x] = color;
    }
}

}  // namespace

Font::Font(FontStyle const& style) {
    // Held while the face is loaded too, so two threads can't load the same style twice.
    std::lock_guard const guard(facesLock);
    auto const loaded = std::ranges::find(loadedFaces, style, [](auto const& face) { return face->style; });
    if (loaded != loadedFaces.end()) {
        face_ = *loaded;
        return;
    }
    face_ = std::make_shared<FontFace const>(style);
    loadedFaces.push_back(face_);
}

int Font::LineHeight() const {
    return face_->lineHeight;
}

TextSize Font::Measure(std::string_view text, int wrapWidth) const {
    TextSize size;
    while (!text.empty()) {
        size.width = std::max(size.width, TakeLine(*face_, text, wrapWidth).width);
        size.height += face_->lineHeight;
    }
    return size;
}

int Font::Draw(Surface& target, Rect const& area, std::string_view text, std::uint8_t color,
               TextAlign align) const {
    FontFace const& face = *face_;
    // A small cell has no room for the accents of capitals: they stand above it.
    Rect const clip = Rect{area.left, 0, area.right, area.bottom}.Cut(target.Bounds());
    int top = area.top;
    for (; !text.empty(); top += face.lineHeight) {
        Line const line = TakeLine(face, text, area.Width());
        // Negative for a word wider than the area: right-aligned text then starts left of it, and
        // the clip cuts off what sticks out.
        int const room = area.Width() - line.width;
        int const left = area.left + (align == TextAlign::Left    ? 0
                                      : align == TextAlign::Right ? room
                                                                  : room / 2);
        int const baseLine = top + face.ascent;

        int penX = left;
        for (char const c : line.text) {
            Glyph const& glyph = face.glyphs[static_cast<std::uint8_t>(c)];
            DrawGlyph(target, clip, glyph, penX, baseLine, color);
            penX += glyph.advance;
        }
        auto const strike = [&](int y) {
            Fill(target, Rect::Sized(left, y, line.width, face.lineThickness).Cut(clip), color);
        };
        if (face.style.underline) strike(baseLine + face.underlineAt);
        if (face.style.strikeOut) strike(baseLine - face.ascent / 3);
    }
    return top - area.top;
}

bool AddFontFile(std::filesystem::path const& file) {
    std::lock_guard const guard(facesLock);
    // Fonts that already exist keep their old face alive through their own pointers; only new ones
    // look again.
    loadedFaces.clear();  // a style may now get the face it asked for
    return AddFontFileToFaces(file);
}

}  // namespace platform
