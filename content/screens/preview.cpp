/*
 * Makes the layers of a small street view: two skies, and ground and house in each mix of two
 * detail levels and two kinds of faces. Ground and House draw models through one camera, so that
 * their pictures fit together, and Cut takes out the part that is used. The list holds functions,
 * and a picture is drawn only when its maker is called.
 */
#include "content/screens/preview.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "content/paint/bitmap_file.h"
#include "content/paint/random.h"
#include "content/screens/canvas.h"
#include "content/sheet/view.h"

namespace content {
namespace {

constexpr int kWidth = 200, kSkyHeight = 66, kGroundHeight = 184;
// The house stands before ground and sky; its picture begins higher and further right than the ground's.
constexpr int kHouseLeft = 14, kHouseRise = 12;

enum class Detail { Low, High };
enum class Faces { Plain, Textured };

// What most texels of a tile have.
std::uint8_t MainColour(tarmavox::TextureId texture) {
    // Page 0 means a whole image picked by number; another page is an image of tiles, 32 by 32 and
    // eight to a row, so number 10 is column 2 of row 1.
    int const page = tarmavox::TexturePage(texture), number = tarmavox::TextureNumber(texture);
    auto const& image = DayTextures()[static_cast<std::size_t>(page ? page : number)];
    std::array<int, 256> counts{};
    for (std::size_t i = 0; i < image.texels.size(); ++i) {
        std::size_t const column = i % image.width / 32, row = i / image.width / 32;
        if (!page || row * 8 + column == static_cast<std::size_t>(number)) ++counts[image.texels[i]];
    }
    // Where counts are equal, the lowest entry wins.
    return static_cast<std::uint8_t>(std::ranges::max_element(counts) - counts.begin());
}

void Draw(View& view, int id, double x, double z, Faces faces) {
    tarmavox::Model model = ToEngine(AllModels().Make(id), static_cast<std::uint32_t>(id));
    for (tarmavox::ModelFace& face : model.faces) {
        if (faces == Faces::Textured || face.texture == tarmavox::kNoTexture || face.polygonType == 11)
            continue;
        // Must come before the texture is cleared, since the colour is read from it.
        face.colour = MainColour(face.texture);
        face.texture = tarmavox::kNoTexture;
    }
    view.Draw(model, x, 0, z);
}

Picture Cut(Picture const& from, Box box, Detail detail) {
    Picture cut = BlankPicture(box.right - box.left, box.bottom - box.top);
    // Low detail keeps the size and repeats every second texel: columns 4 and 5 both take column
    // 4.
    int const coarse = detail == Detail::Low ? 2 : 1;
    for (int y = 0; y < cut.height; ++y)
        for (int x = 0; x < cut.width; ++x)
            cut.At(x, y) = from.At(box.left + x / coarse * coarse, box.top + y / coarse * coarse);
    return cut;
}

// A street corner seen from above the other side of the street.
constexpr Camera kCamera{-125, 100, -150, 38, 29, 220, false};
constexpr double kTile = 64;

Picture Ground(Detail detail, Faces faces) {
    constexpr int kStreet = 59, kPlot = 360;
    View view(DayTextures(), kWidth, kGroundHeight, kDayHaze);
    view.LookFrom(kCamera);
    // Far rows come first, so that nearer models are drawn after them.
    for (int z = 12; z >= -2; --z)
        for (int x = -6; x <= 8; ++x) Draw(view, x == -1 ? kStreet : kPlot, x * kTile, z * kTile, faces);
    return Cut(view.Result(), {0, 0, kWidth, kGroundHeight}, detail);
}

Picture House(Detail detail, Faces faces) {
    constexpr int kTelevisionShop = 193;
    // kOpen instead of haze leaves free what the house does not cover. The view is 24 rows higher
    // than the ground's, and Cut drops the lower 12, so 196 remain.
    View view(DayTextures(), kWidth, kGroundHeight + 2 * kHouseRise, kOpen);
    view.LookFrom(kCamera);
    Draw(view, kTelevisionShop, 0, 0, faces);
    return Cut(view.Result(), {kHouseLeft, 0, kWidth, kGroundHeight + kHouseRise}, detail);
}

// Twice the same clouds, so that they can pass without an end.
Picture Sky() {
    Random random(7);
    Noise const large(kWidth, kSkyHeight, 66, 16, random), small(kWidth, kSkyHeight, 25, 7, random);
    Picture sky = BlankPicture(2 * kWidth, kSkyHeight);
    for (int y = 0; y < kSkyHeight; ++y) {
        for (int x = 0; x < 2 * kWidth; ++x) {
            // The remainder makes column 200 repeat column 0, where the second half begins.
            double const dither = Dither(x, y), cloud = .7 * large(x % kWidth, y) + .4 * small(x % kWidth, y);
            // Between .05 and about .34 the cover grows from 0 to 1 and the dither decides, which
            // frays the clouds' edges.
            bool const covered = std::clamp((cloud - .05) * 3.4, 0., 1.) > dither + .5;
            sky.At(x, y) = covered ? Entry(Ramp::Glass, std::clamp(11.5 + 5 * cloud, 9., 15.), dither)
                                   : Entry(Ramp::Sky, 7.5 + 7. * y / kSkyHeight, dither);
        }
    }
    return sky;
}

}  // namespace

std::vector<Maker> PreviewMakers() {
    std::vector<Maker> makers{
        {"bmp/skycool.bmp", [] { return MakeBitmap(Sky()); }},
        {"bmp/skygray.bmp", [] { return MakeBitmap(BlankPicture(2 * kWidth, kSkyHeight, kDayHaze)); }}};
    for (Detail const detail : {Detail::Low, Detail::High}) {
        for (Faces const faces : {Faces::Plain, Faces::Textured}) {
            std::string const name = std::string(detail == Detail::Low ? "lo" : "hi") +
                                     (faces == Faces::Plain ? "no" : "tx") + ".bmp";
            // Captured by value, because both loop variables are gone when the maker runs.
            makers.push_back({"bmp/grnd" + name, [=] { return MakeBitmap(Ground(detail, faces)); }});
            makers.push_back({"bmp/bldg" + name, [=] { return MakeBitmap(House(detail, faces)); }});
        }
    }
    return makers;
}

}  // namespace content
