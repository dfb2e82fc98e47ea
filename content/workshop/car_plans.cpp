// Each frame from above, nose up: in its paint for the garage, as a drawing for the factory, and the places
// for its parts, as a layer over both and as the map for the mouse.
#include <algorithm>

#include "content/hot_spots.h"
#include "content/models/bodies.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "content/paint/bitmap_file.h"
#include "content/sheet/view.h"
#include "content/workshop/furniture.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

constexpr int kWidth = 188, kHeight = 283;
// The car stands 15 pixels left of the middle, which leaves room for the column of kMods places at
// 171.
constexpr double kCarX = 79, kCarY = kHeight / 2.;
constexpr int kFine = 3;  // samples along each side of a pixel

// These numbers go into the hot spot rows and so to WriteHotSpots, and Layer casts them back to
// pick a sign. Reordering them changes what the maps are written from.
enum Slot { kEngine = 1, kTires, kMods, kMissiles, kGuns, kRear };

struct Frame {
    char const *picture, *layer;
    int map;
    BodyKind kind;
    int model, guns, missiles;
};
constexpr Frame kFrames[]{{"sport", "layer_sc", 107, BodyKind::Sport, 418, 3, 1},
                          {"sedan", "layer_s", 108, BodyKind::Sedan, 421, 4, 2},
                          {"van", "layer_v", 109, BodyKind::Van, 422, 6, 4},
                          {"race", "layer_r", 110, BodyKind::Race, 420, 2, 1},
                          {"compact", "layer_c", 111, BodyKind::Compact, 419, 3, 2}};

// Takes the smaller of two scales, so that no car is longer than 212 pixels or wider than 52 to
// each side at its rear axle. A body 16 feet long and 3 feet to each side there gets 212 / 16 =
// 13.25, not 52 / 3 = 17.3. The 212 leave 35 rows free at both ends, for the guns in front and the
// row at the rear.
double PixelsPerFoot(Body const& body) {
    return std::min(212 / (body.Nose() - body.Tail()), 52 / body.HalfWidthAt(body.rearAxle));
}

std::vector<HotSpotRow> Slots(Frame const& frame) {
    Body const& body = BodyOf(frame.kind);
    double const scale = PixelsPerFoot(body);
    // z grows towards the nose and rows grow downwards, hence the minus. The middle between nose
    // and tail falls on kCarY, as it does in FromAbove; if one changes alone, the places slide off
    // the car.
    auto const rowOf = [&](double z) { return kCarY - scale * (z - (body.Nose() + body.Tail()) / 2); };
    std::vector<HotSpotRow> slots;
    auto const add = [&](Slot slot, double x, double y, int width = 21, int height = 21) {
        // Only the left and top edges are cut to whole pixels and the size is added afterwards, so
        // boxes of a kind are equally large. For x = 79 and a width of 21, left is 68 and right is
        // 89.
        int const left = static_cast<int>(x - width / 2.), top = static_cast<int>(y - height / 2.);
        slots.push_back({slot, {left, top, left + width, top + height}});
    };
    auto const addRow = [&](Slot slot, int count, double y) {
        for (int i = 0; i < count; ++i) add(slot, kCarX + 24 * (i - (count - 1) / 2.), y);
    };
    add(kEngine, kCarX, rowOf(body.Nose()) + 28, 37, 29);
    for (double const axle : {body.frontAxle, body.rearAxle})
        for (double const side : {-1, 1})
            add(kTires, kCarX + side * (scale * body.HalfWidthAt(axle) + 13), rowOf(axle), 17, 35);
    for (int i = 0; i < 6; ++i) add(kMods, 171, kCarY + 26 * (i - 2.5));
    add(kMods, kCarX, rowOf(body.Tail()) - 32);
    double const roof = rowOf((body.cabin[2].front + body.cabin[2].rear) / 2);
    // More than two missiles are split over two rows, so such a count must be even: the van's 4
    // become 2 and 2.
    if (frame.missiles > 2)
        for (double const y : {roof - 24, roof}) addRow(kMissiles, frame.missiles / 2, y);
    else
        addRow(kMissiles, frame.missiles, roof);
    addRow(kGuns, frame.guns, 17);
    addRow(kRear, 3, kHeight - 17);
    return slots;
}

void AddSign(Canvas& canvas, Slot slot, double x, double y) {
    auto const ink = [&](Shape const& shape) { canvas.Fill(shape, Ramp::Blue, 12); };
    switch (slot) {
        case kEngine:
            ink(Plate(x - 5, y - 10, x + 5, y + 10, 2));
            for (double const down : {-6.5, 0., 6.5})
                for (double const side : {-10, 10}) ink(Disc(x + side, y + down, 2.7));
            return;
        case kTires:
            for (double down = -12; down <= 12; down += 6)
                for (double const side : {-4.5, 4.5})
                    ink(Capsule(x, y + down - 1.5, x + side, y + down + 1.5, .9));
            return;
        case kMods:
            return ink(Polygon({{x + 3, y - 8},
                                {x - 5, y + 1.5},
                                {x - .5, y + 1.5},
                                {x - 3, y + 8},
                                {x + 5, y - 1.5},
                                {x + .5, y - 1.5}}));
        case kMissiles:
            return ink(Polygon({{x, y - 8},
                                {x + 2.5, y - 4},
                                {x + 2.5, y + 2},
                                {x + 6, y + 7},
                                {x - 6, y + 7},
                                {x - 2.5, y + 2},
                                {x - 2.5, y - 4}}));
        case kGuns:
            ink(Rim(Disc(x, y, 4.6), 0, .7));
            ink(Capsule(x - 7, y, x + 7, y, .55));
            return ink(Capsule(x, y - 7, x, y + 7, .55));
        case kRear:
            ink(Disc(x, y + 2.5, 4.4));
            // The foot of the triangle is 2 above the middle of the disc, where a circle of radius
            // 4.4 reaches 3.9 to each side, so the two shapes join into one smooth drop.
            return ink(Polygon({{x - 3.9, y + .5}, {x, y - 7.5}, {x + 3.9, y + .5}}));
    }
}

Picture Layer(Frame const& frame) {
    Canvas canvas(kWidth, kHeight);
    // The boxes come from the same function that fills the mouse map, so what is drawn and what is
    // clicked stay together.
    for (auto const& [slot, box] : Slots(frame)) {
        Shape const place = Plate(box.left, box.top, box.right, box.bottom, 3);
        canvas.Fill(place, Ramp::Night, 0);
        canvas.Fill(Rim(place, .5, .5), Ramp::Blue, 13);
        AddSign(canvas, static_cast<Slot>(slot), (box.left + box.right) / 2., (box.top + box.bottom) / 2.);
    }
    return canvas.CutOut();
}

Picture FromAbove(Frame const& frame) {
    Body const& body = BodyOf(frame.kind);
    double const scale = PixelsPerFoot(body);
    View view(DayTextures(), kFine * kWidth, kFine * kHeight, kOpen);
    // The camera must stand as far right of the car, in feet, as the canvas's middle is from
    // kCarX: at 12 pixels to the foot, 15 / 12 = 1.25. The scale is multiplied by kFine since this
    // picture has three samples to a pixel each way.
    view.LookFrom({(kWidth / 2. - kCarX) / scale, 50, (body.Nose() + body.Tail()) / 2, 0, 90, kFine * scale});
    view.Draw(ToEngine(AllModels().Make(frame.model), 1), 0, 0, 0);
    return view.Result();
}

enum class Style { Painted, Drawn };

Picture Plan(Frame const& frame, Style style) {
    Canvas canvas(kWidth, kHeight);
    canvas.Cover(Ramp::Blue, [=](int x, int y) {
        bool const isLine = (x + 1) % 16 == 0 || (y + 3) % 16 == 0;
        return (style == Style::Drawn ? 3 : 1) + 1. * isLine;
    });
    Picture const car = FromAbove(frame);
    auto const lightAt = [&](int x, int y) {
        auto const [red, green, blue] = Palette()[car.At(x, y)];
        return car.At(x, y) == kOpen ? -1 : (red + 2 * green + blue) / 1024;
    };
    // Keeping kFine samples away from the border lets the edge test look two samples to each side
    // without leaving the picture.
    for (int y = kFine; y < car.height - kFine; ++y) {
        for (int x = kFine; x < car.width - kFine; ++x) {
            // Of the samples of a pixel each one leaves the same share.
            double const share = 1. / (1 + x % kFine + y % kFine * kFine), light = lightAt(x, y);
            double const edge = std::max(std::abs(lightAt(x + 2, y) - lightAt(x - 2, y)),
                                         std::abs(lightAt(x, y + 2) - lightAt(x, y - 2)));
            // Bare ground counts as -1, so only a step between car and ground can exceed 1, and a
            // painted car gets nothing but its outline. The drawing also gets the edges inside the
            // car, from .16 up. Bare samples beside the car can be part of the outline, so they
            // are not skipped.
            bool const isLine = edge > (style == Style::Drawn ? .16 : 1);
            if (light < 0 && !isLine) continue;
            Rgb const inside =
                style == Style::Drawn ? ShadeColour(Ramp::Blue, 3.5 + 4 * light) : Palette()[car.At(x, y)];
            canvas.Dab(x / kFine, y / kFine, isLine ? ShadeColour(Ramp::Blue, 15) : inside, share);
        }
    }
    return canvas.Finish();
}

}  // namespace

std::vector<Maker> CarPlanMakers() {
    std::vector<Maker> makers;
    for (Frame const& frame : kFrames) {
        std::string const picture = std::string(frame.picture) + ".bmp";
        // Each maker keeps a reference, which stays good after the return because kFrames lives as
        // long as the program. The first frame yields bmp/sport.bmp, bmp/fsport.bmp,
        // bmp/layer_sc.bmp and resources/107.dat.
        makers.push_back({"bmp/" + picture, [&frame] { return MakeBitmap(Plan(frame, Style::Painted)); }});
        makers.push_back({"bmp/f" + picture, [&frame] { return MakeBitmap(Plan(frame, Style::Drawn)); }});
        makers.push_back(
            {"bmp/" + std::string(frame.layer) + ".bmp", [&frame] { return MakeBitmap(Layer(frame)); }});
        makers.push_back({"resources/" + std::to_string(frame.map) + ".dat",
                          [&frame] { return WriteHotSpots(Slots(frame)); }});
    }
    return makers;
}

}  // namespace content
