/*
 * Makes the data for showing damage: a picture of decals, a blend table, the boxes of the decals
 * and the zones of a body. The decals hold no colours but rows of the blend table, which turns a
 * row and a paint colour into another colour, so the row constants bind the two together. The
 * boxes are written out apart from the painting, so a mark and its box must move together. Zones
 * are measured on the body and then placed on its skin.
 */
#include "content/textures/damage.h"

#include <algorithm>
#include <cmath>

#include "content/hot_spots.h"
#include "content/paint/bitmap_file.h"
#include "content/paint/palette.h"
#include "content/paint/random.h"
#include "content/textures/skins.h"

namespace content {
namespace {

// Rows of the blend table: the paint as it is, eight steps into the dark, four of bare metal, and a hole.
constexpr int kDarkest = 8, kMetal = 9, kShiniest = 12, kOpen = 13;

// The last decal with a code is the one that is used.
constexpr HotSpotRow kDecals[]{{3, {17, 9, 46, 36}},     {3, {81, 205, 105, 230}}, {3, {68, 133, 123, 188}},
                               {7, {5, 129, 57, 184}},   {2, {76, 69, 125, 112}},  {2, {5, 64, 48, 113}},
                               {7, {68, 133, 123, 188}}, {3, {5, 129, 57, 184}},   {6, {5, 64, 48, 113}},
                               {6, {76, 69, 125, 112}},  {7, {2, 195, 56, 254}},   {5, {81, 205, 105, 230}},
                               {5, {17, 9, 46, 36}},     {1, {90, 17, 110, 43}}};

// Starts from row 0, which leaves the paint as it is. The marks share one source of random
// numbers, so a change to one can alter those painted after it.
class DecalPainter {
public:
    Picture Paint() {
        Hole(100, 30, 4);
        for (auto const& [x, y] : {std::pair(25, 17), std::pair(37, 22), std::pair(28, 29)}) Hole(x, y, 3.4);
        for (auto const& [x, y] : {std::pair(88, 212), std::pair(98, 222)}) Hole(x, y, 3);
        Scorch(26, 88, 20), Scorch(100, 90, 20);
        Dent({5, 129, 57, 184}), Dent({68, 133, 123, 188});
        Scorch(29, 224, 26);
        Dent({10, 206, 48, 244});
        return decals_;
    }

private:
    void Deepen(int x, int y, int row) {
        if (x < 0 || y < 0 || x >= decals_.width || y >= decals_.height) return;
        // The higher row wins, so overlapping marks only get worse whatever their order, and a
        // hole stays a hole.
        decals_.At(x, y) = std::max(decals_.At(x, y), static_cast<std::uint8_t>(row));
    }
    template <class Function>
    void Disc(double centreX, double centreY, double radius, Function rowAt) {
        for (int y = static_cast<int>(centreY - radius); y <= centreY + radius; ++y) {
            for (int x = static_cast<int>(centreX - radius); x <= centreX + radius; ++x) {
                double const away = std::hypot(x - centreX, y - centreY) / radius;
                if (away < 1) Deepen(x, y, rowAt(x, y, away));
            }
        }
    }

    // A bullet's: black, with a bright torn edge.
    void Hole(double x, double y, double radius) {
        // The disc has twice the radius: for radius 4 the opening reaches 3.6 from the centre and
        // the bright edge ends at 5.44.
        Disc(x, y, 2 * radius, [](int, int, double away) {
            return away < .45 ? kOpen : away < .68 ? kShiniest : away < .85 ? 3 : 1;
        });
    }

    void Scorch(double x, double y, double radius) {
        Noise const lumps(128, 256, 7, 7, random_);
        Disc(x, y, radius, [&](int column, int row, double away) {
            // Without lumps it burns through up to a quarter of the radius; halfway out, at heat
            // .5, the row is 4 before dithering.
            double const heat = 1 - away + .5 * lumps(column, row);
            return heat > .75
                       ? kOpen
                       : std::clamp(static_cast<int>(kDarkest * heat + Dither(column, row)), 0, kDarkest);
        });
    }

    // Scratches that follow each other, with bare metal in the deeper ones.
    void Dent(Box box) {
        for (int scratch = 0; scratch < 13; ++scratch) {
            double x = random_.Between(box.left + 6, box.right - 14),
                   y = random_.Between(box.top + 4, box.bottom - 8);
            int const row =
                random_.Chance(.5) ? random_.Whole(kMetal, kShiniest + 1) : random_.Whole(3, kDarkest);
            // A scratch may start 14 from the right side, and 20 steps of .9 already make 18, so
            // the loop must also stop at the box.
            for (int length = random_.Whole(6, 24); length > 0 && x < box.right - 1 && y < box.bottom - 1;
                 --length) {
                Deepen(static_cast<int>(x), static_cast<int>(y), row);
                // A shadow that can't dull the scratch: row 3 never beats the scratch's own row
                // where both land on one texel.
                Deepen(static_cast<int>(x), static_cast<int>(y) + 1, 3);
                x += .9, y += random_.Between(-.1, .7);
            }
        }
    }

    Picture decals_ = BlankPicture(128, 256, 0);
    Random random_{8};
};

}  // namespace

tarmavox::Bytes MakeDecals() {
    return MakeBitmap(DecalPainter().Paint());
}

tarmavox::Bytes MakeBlendTable() {
    Picture table = BlankPicture(256, 256);
    Rgb const metal = Palette()[Entry(Ramp::Asphalt, 9)];
    for (int row = 0; row < 256; ++row) {
        ColourMap const darker = StepMap(-row);
        for (int colour = 0; colour < 256; ++colour) {
            auto const place = static_cast<std::size_t>(colour);
            std::uint8_t& blend = table.At(colour, row);
            if (row == 0 || row > kOpen)
                blend = static_cast<std::uint8_t>(colour);
            else if (row <= kDarkest)
                blend = darker[place];
            else if (row == kOpen)
                blend = Entry(Ramp::Asphalt, 1);
            else {
                // Metal makes up .45 of the mixture in row 9 and .99 in row 12.
                double const bare = .45 + .18 * (row - kMetal);
                auto const mix = [&](double paint, double below) {
                    return paint * (1 - bare) + below * bare;
                };
                Rgb const paint = Palette()[place];
                // Mixed as red, green and blue, because palette indices can't be averaged; the
                // table then takes the nearest entry.
                blend = Nearest(
                    {mix(paint.red, metal.red), mix(paint.green, metal.green), mix(paint.blue, metal.blue)});
            }
        }
    }
    return MakeBitmap(table);
}

tarmavox::Bytes MakeDecalMap() {
    // The order counts: code 3 stands in four rows, and the last of them, {5, 129, 57, 184}, is
    // the one used.
    return WriteHotSpots({std::begin(kDecals), std::end(kDecals)});
}

tarmavox::Bytes MakeDamageZones(BodyKind kind) {
    Body const& body = BodyOf(kind);
    double const nose = body.Nose(), tail = body.Tail(), belt = body.cabin[0].height,
                 width = body.HalfWidthAt(0);
    std::vector<HotSpotRow> zones;
    auto const add = [&](int code, SkinView view, Vec one, Vec other) {
        SkinPlace const a = PlaceOnSkin(body, view, one), b = PlaceOnSkin(body, view, other);
        // A view may run against the body's axes, so the corners are sorted into left, top, right
        // and bottom.
        zones.push_back(
            {code,
             {static_cast<int>(std::min(a.column, b.column)), static_cast<int>(std::min(a.row, b.row)),
              static_cast<int>(std::max(a.column, b.column)), static_cast<int>(std::max(a.row, b.row))}});
    };
    // Bits that are joined with a side, 4 or 8: right front is 4 | 1 = 5, left rear 8 | 2 = 10.
    constexpr int front = 1, rear = 2, low = 16;
    struct Side {
        int code;
        double sign;
        SkinView view;
    };
    for (auto const [side, sign, view] : {Side{4, 1, SkinView::Right}, {8, -1, SkinView::Left}}) {
        // In the rear and top views a box runs from the middle line out to here, so each side gets
        // its own half.
        double const out = sign * width, sill = body.sill;
        add(side | front, view, {0, sill, .45 * nose}, {0, belt, .95 * nose});
        add(side | rear, view, {0, sill, .95 * tail}, {0, belt, .45 * tail});
        add(side | rear, SkinView::Rear, {0, sill, tail}, {out, belt, tail});
        add(side | rear, SkinView::Top, {0, 0, .95 * tail}, {out, 0, .6 * tail});
        add(side | low, view, {0, sill, .3 * tail}, {0, .6 * belt, .3 * nose});
        add(side | front, SkinView::Top, {0, 0, .5 * nose}, {out, 0, .95 * nose});
        add(side, view, {0, sill, .4 * tail}, {0, belt, .4 * nose});
    }
    return WriteHotSpots(zones);
}

}  // namespace content
