/*
 * Paints the pictures that the 3D view takes by number and packs them into texture files.
 * PaintTextures collects them in a map from number to picture, MakeTextureLibrary lays that map
 * over a full row of blank ones, and WriteLibrary turns a picture's place in the vector into its
 * place in the file. The library and MakeSkyFile share kChangingPages: the first takes its pages
 * by day and by number, the second for the hour it is given and in the table's order. DayTextures
 * keeps a library that has been written and read back.
 */
#include "content/textures/library.h"

#include <algorithm>
#include <map>

#include "content/paint/palette.h"
#include "content/textures/atlas.h"
#include "content/textures/cutouts.h"
#include "content/textures/signs.h"
#include "content/textures/skins.h"
#include "content/textures/sky.h"
#include "game/engine/textures/texture_file.h"

namespace content {
namespace {

// MakeTextureLibrary indexes a vector of this size without a check, so a number used in
// PaintTextures must stay below it; the highest now is 154.
constexpr int kTextures = 171;

// The pages that change with the hour, in the order in which a sky file brings them.
struct ChangingPage {
    int number;
    Picture (*paint)(Hour hour);
};
// Set and exposure are template arguments, so that each combination is a plain function of the
// hour and fits the pointer in ChangingPage.
template <int Set, Exposure Turned>
Picture Walls(Hour hour) {
    return PaintPage(Set, Turned, hour);
}

// Eight tiles across and eight down fill the page: place 10 goes to column 2 of row 1, so its
// first texel is at 64, 32. FirstClass + 63 must still be a ground class, as it is with 0 and 64.
template <int FirstClass>
Picture Ground(Hour hour) {
    Picture page = BlankPicture(256, 256, kBlack);
    for (int place = 0; place < 64; ++place) {
        Picture const tile = PaintGroundClass(FirstClass + place, hour);
        for (int y = 0; y < 32; ++y) {
            for (int x = 0; x < 32; ++x) page.At(place % 8 * 32 + x, place / 8 * 32 + y) = tile.At(x, y);
        }
    }
    return page;
}

constexpr ChangingPage kChangingPages[]{
    {2, Walls<0, Exposure::Sun>},
    {39, Walls<1, Exposure::Sun>},
    {40, Walls<2, Exposure::Sun>},
    {20, Ground<0>},
    {13, Ground<64>},
    {34, Walls<0, Exposure::Side>},
    {56, Walls<0, Exposure::Shade>},
    {35, Walls<1, Exposure::Side>},
    {57, Walls<1, Exposure::Shade>},
    {36, Walls<2, Exposure::Side>},
    {58, Walls<2, Exposure::Shade>},
};

// Rows of 256 colours, from no glow to full glow in the eighth row. Four rows of electric blue follow. Even a
// weak glow must show by day.
Picture GlowTable(Rgb glow) {
    constexpr int rows = kFirstSparkRow + 4, full = 7;
    Picture table = BlankPicture(256, rows);
    // Row 1 gets .55 + .45 / 7 = .61 of the tint and row 7 all of it. Row 0 stands apart, for the
    // formula would give it .55.
    for (int row = 0; row < rows; ++row) {
        ColourMap const map = row < kFirstSparkRow ? TintMap(glow, row == 0 ? 0 : .55 + .45 * row / full)
                                                   : SparkMap(row - kFirstSparkRow);
        std::ranges::copy(map, table.texels.begin() + 256 * row);
    }
    return table;
}

Picture OneRow(ColourMap const& map) {
    return {256, 1, {map.begin(), map.end()}};
}

Picture TestCard() {
    Painting card(128, 64, Ramp::Asphalt, 1);
    PaintTestCard(card, {3, 3, 125, 61});
    return card.Finish();
}

Picture Face() {
    Painting face(64, 64, Ramp::Brick, 6);
    PaintFace(face, 32, 32, 29);
    return face.Finish();
}

// Four explosions of nine pictures each, from the flash to the smoke.
constexpr int kBlasts[4][9]{{15, 16, 17, 18, 25, 26, 27, 28, 29},
                            {148, 149, 150, 151, 152, 153, 154, 4, 5},
                            {44, 45, 46, 47, 48, 49, 59, 60, 61},
                            {62, 63, 64, 65, 66, 67, 42, 3, 12}};

std::map<int, Picture> PaintTextures() {
    std::map<int, Picture> textures;
    auto const put = [&](TextureNumber number, Picture picture) {
        // A number given twice keeps the later picture without a warning.
        textures[static_cast<int>(number)] = std::move(picture);
    };
    textures[1] = FogTable(kDayHaze);
    textures[41] = FogTable(kNightHaze);
    textures[50] = textures[51] = GlowTable({225, 245, 255});  // wakes and jets of water
    textures[52] = GlowTable({255, 205, 70});                  // sparks
    put(TextureNumber::Shadow, OneRow(StepMap(-3)));
    put(TextureNumber::Lamplight, OneRow(LamplightMap(.8)));
    put(TextureNumber::Flame, PaintFlame());
    put(TextureNumber::FlameFilm, PaintFlameFilm());
    put(TextureNumber::Jet, PaintJet(7, 64));
    put(TextureNumber::Cow, PaintCow());
    put(TextureNumber::TestCard, TestCard());
    put(TextureNumber::Face, Face());
    put(TextureNumber::Smoke, PaintSmoke(3, 128));
    put(TextureNumber::PaleSmoke, PaintHaze(4, 64, 11, .62));
    put(TextureNumber::ThinSmoke, PaintHaze(5, 64, 10.5, .36));
    put(TextureNumber::Spray, PaintSpray(6, 64));
    put(TextureNumber::FirePuff, PaintBlast(9, 64, .42));
    put(TextureNumber::Person, PaintPerson(4));
    struct {
        TextureNumber number;
        BodyKind kind;
        SkinPaint paint;
    } const skins[]{{TextureNumber::SportPaint, BodyKind::Sport, {{Ramp::Red}, kCream}},
                    {TextureNumber::CompactPaint, BodyKind::Compact, {{Ramp::Teal}, kCream}},
                    {TextureNumber::RacePaint, BodyKind::Race, {{Ramp::Blue}, {Ramp::Fire}}},
                    {TextureNumber::SedanPaint, BodyKind::Sedan, {{Ramp::Yellow}, kCream}},
                    {TextureNumber::VanPaint, BodyKind::Van, {{Ramp::Fire}, kCream}},
                    {TextureNumber::PolicePaint, BodyKind::Police, {{Ramp::Blue}, kCream}},
                    {TextureNumber::HearsePaint, BodyKind::Hearse, {{Ramp::Asphalt, -6}, {Ramp::Dusk, -3}}}};
    for (auto const& skin : skins) put(skin.number, SkinTexture(skin.kind, skin.paint));
    for (std::uint32_t row = 0; row < 4; ++row) {
        // The age runs from 0 in the first picture to 1 in the ninth; the fifth gets .5.
        for (int age = 0; age < 9; ++age) textures[kBlasts[row][age]] = PaintBlast(5 + row, 128, age / 8.);
    }
    for (ChangingPage const& page : kChangingPages) textures[page.number] = page.paint(Hour::Day);
    textures[84] = BlankPicture(256, 256, kBlack);
    return textures;
}

tarmavox::Bytes WriteLibrary(std::vector<Picture> const& pictures) {
    std::vector<tarmavox::TextureFilePicture> records;
    for (Picture const& picture : pictures) {
        // Nothing here writes a texture number, so the order of the vector is what tells the
        // pictures apart.
        records.push_back({static_cast<std::uint32_t>(picture.width),
                           static_cast<std::uint32_t>(picture.height), 0, picture.texels});
    }
    return tarmavox::WriteTextureFile(records);
}

}  // namespace

tarmavox::Bytes MakeTextureLibrary() {
    // Numbers that nothing shows still need a picture.
    std::vector<Picture> pictures(kTextures, BlankPicture(8, 8, kBlack));
    // The map is a temporary that lives as long as the loop, so its pictures can be moved out
    // instead of copied.
    for (auto& [number, picture] : PaintTextures())
        pictures[static_cast<std::size_t>(number)] = std::move(picture);
    return WriteLibrary(pictures);
}

std::vector<tarmavox::TextureFilePicture> const& DayTextures() {
    // Painted on the first call and kept until the program ends, so the reference stays good and
    // later calls paint nothing.
    static auto const textures = tarmavox::ReadTextureFile(MakeTextureLibrary()).value();
    return textures;
}

tarmavox::Bytes MakeGroundPage() {
    return WriteLibrary({Ground<0>(Hour::Day)});
}

tarmavox::Bytes MakeSkyFile(Hour hour) {
    // The sky comes first, then the eleven pages of kChangingPages. Whoever reorders that table
    // changes this file too, and its reader has to follow.
    std::vector<Picture> pictures{PaintSky(hour)};
    for (ChangingPage const& page : kChangingPages) pictures.push_back(page.paint(hour));
    return WriteLibrary(pictures);
}

}  // namespace content
