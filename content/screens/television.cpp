#include "content/screens/television.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "content/paint/random.h"
#include "content/screens/buttons.h"
#include "content/screens/lettering.h"
#include "content/textures/signs.h"

namespace content {
namespace {

constexpr std::uint8_t kGold = 127;
constexpr int kTubeWidth = kTube.right - kTube.left, kTubeHeight = kTube.bottom - kTube.top;

Shape TubeShape() {
    return Tube(kTube.left, kTube.top, kTube.right, kTube.bottom);
}

// A loudspeaker.
void AddSlots(Canvas& canvas, int left, int top, int right, int count, int step, Ramp ramp = Ramp::Asphalt,
              double shade = 1.2) {
    for (int slot = 0; slot < count; ++slot, top += step)
        canvas.Add(Plate(left, top, right, top + step / 2., step / 4.), {ramp, shade, 3, 2.5, 0, 0, true});
}

void AddKnob(Canvas& canvas, int x, int y) {
    Shape const knob = Disc(x, y, 21);
    canvas.Cast(knob, {3, 5, 7});
    canvas.Add(knob, {Ramp::Concrete, 11.8, 7, 4});
    canvas.Add(Disc(x, y, 12), {Ramp::Asphalt, 3, 4, 3, .3});
    canvas.Fill(Plate(x - 1.6, y - 12, x + 1.6, y - 3, 1.4), Ramp::Concrete, 15);
}

// What lies between the tube's edge and its picture, on pictures of the tube alone.
class City {
public:
    City(Picture& picture, int foot) : picture_(picture), foot_(foot) {}

    // Silhouettes of houses along the foot, some with an aerial.
    void Row(std::uint8_t ink, int lowest, int highest, std::uint32_t seed, bool lit) {
        Random random(seed);
        for (int left = 0; left < picture_.width;) {
            int const width = random.Whole(17, 42), top = foot_ - random.Whole(lowest, highest);
            Block(left, top, width, foot_ - top, ink);
            if (random.Chance(.4)) Block(left + width / 2, top - 12, 1, 12, ink);
            for (int y = top + 4; lit && y < foot_ - 3; y += 6)
                for (int x = left + 3; x < left + width - 3; x += 5)
                    if (random.Chance(.2)) Block(x, y, 2, 3, random.Pick<std::uint8_t>({125, 42, 121}));
            left += width + random.Whole(0, 2);
        }
    }

private:
    void Block(int left, int top, int width, int height, std::uint8_t ink) {
        for (int y = std::max(top, 0); y < std::min(top + height, picture_.height); ++y)
            for (int x = std::max(left, 0); x < std::min(left + width, picture_.width); ++x)
                picture_.At(x, y) = ink;
    }

    Picture& picture_;
    int foot_;
};

// The Face for a moon over the city.
Picture NightOverTheCity(double faceX, double faceY, double faceRadius) {
    Canvas canvas = BarsInTheNight();
    for (int ring = 0; ring < 24; ++ring)
        canvas.Fill(Disc(faceX, faceY, 150 - 4 * ring), Ramp::Yellow, 6 + ring / 4., .035, 6);
    canvas.Face(faceX, faceY, faceRadius);
    Picture picture = canvas.Finish();
    City city(picture, kTubeHeight);
    city.Row(13, 78, 128, 5, false);
    city.Row(kBlack, 28, 84, 9, true);
    return picture;
}

}  // namespace

Canvas BarsInTheNight() {
    Canvas canvas(kTubeWidth, kTubeHeight);
    canvas.Cover(Ramp::Night, 1);
    for (int bar = 0; bar < 5; ++bar) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        double const left = kTubeWidth * bar / 5., right = kTubeWidth * (bar + 1) / 5.;
        for (int y = 0; y < kTubeHeight; ++y) {
            double const down = (y + .5) / kTubeHeight;
            canvas.Fill(Shape({static_cast<int>(left), y, static_cast<int>(right) + 1, y + 1},
                              [=](double x, double) { return std::max(left - x, x - right); }),
                        ramp, shade + .5 - 11.5 * std::pow(down, .62), std::clamp(1.25 - 1.9 * down, 0., 1.));
        }
    }
    return canvas;
}

Canvas Television(Ramp namePlate, double shade) {
    Canvas canvas(640, 480);
    canvas.Cover(Ramp::Fire, [](int x, int y) { return 8.6 - 3 * (y + .5) / 480 - (x + .5) / 640; });
    Shape const shell = Plate(7, 7, 633, 394, 44);
    canvas.Cast(shell, {3, 7, 10, .55});
    canvas.Add(shell, {Ramp::Concrete, 12.2, 15, 3.2});
    canvas.Fill(Rim(Plate(13, 13, 627, 388, 38), 0, .8), Ramp::Concrete, 9.5, .7);
    canvas.Add(Tube(15, 11, 483, 369, 6.5), {Ramp::Asphalt, 3.4, 13, 4.2});
    canvas.Add(Tube(25, 21, 473, 359), {Ramp::Asphalt, .8, 7, 3, 0, 0, true});
    canvas.Add(Plate(492, 19, 625, 370, 21), {Ramp::Asphalt, 4.5, 6, 4, .3, 0, true});
    canvas.Add(Plate(497, 24, 620, 365, 17), {Ramp::Asphalt, 3.4, 4, 2.2, .5});
    canvas.Bars(0, 399, 640, 4);
    AddKnob(canvas, 42, 449);
    AddKnob(canvas, 98, 449);
    AddSlots(canvas, 372, 428, 612, 5, 8, Ramp::Fire, 3);
    canvas.Add(Plate(159, 417, 342, 451, 10), {Ramp::Fire, 2.5, 4, 2.4, 0, 0, true});
    canvas.Add(Plate(163, 421, 338, 447, 7), {namePlate, shade, 4, 2.6, .7});
    canvas.Fill(TubeShape(), Ramp::Night, .6);
    return canvas;
}

Picture MenuScreen() {
    Canvas canvas = Television(Ramp::Concrete, 12);
    canvas.Put(NightOverTheCity(70, 141, 56), kTube.left, kTube.top, TubeShape());
    canvas.Face(558, 70, 31);
    AddSlots(canvas, 512, 118, 605, 10, 15);
    Shape const lamp = Plate(512, 286, 605, 314, 6);
    canvas.Add(lamp, {Ramp::Red, 8.6, 5, 2.5, 1, 2.2});
    canvas.Fill(Rim(lamp, 1, 1), Ramp::Asphalt, 0);
    Picture picture = canvas.Finish();
    AddScanLines(picture, TubeShape());
    WriteAround(picture, 559, 300, "ON AIR", Letters::Menu, 24, kGold);
    WriteAround(picture, 250, 434, "WHO MADE THIS?", Letters::Menu, 20, kBlack);
    return picture;
}

namespace {

// The rows of the channels on the panel.
constexpr int kChannelRows[] = {38, 69, 103, 137, 170};

void AddArrow(Canvas& canvas, double x, double y, double size, double up) {
    canvas.Fill(Shape(canvas.Whole(),
                      [=](double px, double py) {
                          double const along = (py - y) * up;
                          return std::max(along - size * .7, std::abs(px - x) * 1.1 - along * .9 - size);
                      }),
                Ramp::Asphalt, 0);
}

}  // namespace

Picture StationScreen() {
    Canvas canvas = Television(Ramp::Fire, 8);
    for (std::size_t channel = 0; channel < kChannels.size(); ++channel) {
        // The knobs are alike; their channels' colours shine around them.
        Shape const ring = Disc(579, kChannelRows[channel] + 16, 16);
        canvas.Add(ring, {kChannels[channel].ramp, kChannels[channel].shade, 4, 3, 0, 0, true});
    }
    AddSlots(canvas, 512, 256, 605, 5, 14);
    canvas.Face(356, 296, 32);
    int left = 402;
    for (Channel const& channel : kChannels) {
        canvas.Fill(Plate(left, 266, left + 8, 326, 2), channel.ramp, channel.shade);
        left += 11;
    }
    Picture picture = canvas.Finish();
    WriteAround(picture, 250, 434, "WHAT'S ON TONIGHT?", Letters::Menu, 20, kGold);
    return picture;
}

Picture ChannelNumbers() {
    constexpr int width = 27, height = 166;
    constexpr int tops[] = {0, 33, 67, 101, 132};
    Picture strip = BlankPicture(2 * width, height, kOpen);
    for (int lit = 0; lit < 2; ++lit) {
        Canvas canvas(width, height);
        for (std::size_t channel = 0; channel < kChannels.size(); ++channel) {
            auto const [ramp, shade] = kChannels[channel];
            canvas.Add(Plate(0, tops[channel], width, tops[channel] + 29, 5),
                       {lit ? ramp : Ramp::Asphalt, lit ? shade : 5, 4, 3});
        }
        Picture column = canvas.CutOut();
        for (int channel = 0; channel < 5; ++channel)
            WriteAround(column, width / 2., tops[channel] + 14.5, std::to_string(channel + 1), Letters::Menu,
                        30, lit ? kBlack : 61);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) strip.At(lit * width + x, y) = column.At(x, y);
    }
    return strip;
}

Picture ChannelKnob() {
    constexpr int size = 30;
    return Strip(size, size, 3, [](Canvas& canvas, int look) {
        bool const sunk = look == 2;
        canvas.Add(Disc(size / 2., size / 2., 11.5),
                   {Ramp::Concrete, sunk ? 10. : 12.5, 6, 3.6, .8, 0, sunk});
    });
}

Picture ListKeyStrip(ListKey key) {
    constexpr int size = 28;
    return Strip(size, size, 3, [key](Canvas& canvas, int look) {
        bool const select = key == ListKey::Select, enabled = look != 0, sunk = look == 2;
        canvas.Add(Plate(0, 0, size, size, 7), {select && enabled ? Ramp::Red : Ramp::Concrete,
                                                select    ? 8.
                                                : enabled ? 12.
                                                          : 8.,
                                                6, enabled ? 3.4 : 1.5, .8, 0, sunk});
        double const middle = size / 2. + sunk;
        if (select)
            canvas.Fill(Disc(middle, middle, 4.5), Ramp::Concrete, 15);
        else
            AddArrow(canvas, middle, middle, 5.5, key == ListKey::Up ? 1 : -1);
    });
}

Picture ListArrow(ListKey key) {
    Canvas canvas(8, 8);
    bool const up = key == ListKey::Up;
    canvas.Fill(Shape(canvas.Whole(),
                      [up](double x, double y) { return std::abs(x - 4) - (up ? y : 8 - y) * .6 + .4; }),
                Ramp::Concrete, 14);
    return canvas.CutOut();
}

Picture ListEdge() {
    Canvas canvas(8, 104);
    canvas.Cover(Ramp::Night, .6);
    canvas.Fill(Plate(3, 10, 5, 94, 1), Ramp::Asphalt, 6);
    return canvas.Finish();
}

Picture IntroScreen() {
    Canvas canvas = Television(Ramp::Fire, 8);
    canvas.Put(NightOverTheCity(kTubeWidth / 2., 196, 66), kTube.left, kTube.top, TubeShape());
    AddSlots(canvas, 512, 48, 605, 19, 16);
    Picture picture = canvas.Finish();
    AddScanLines(picture, TubeShape());
    constexpr int middle = (kTube.left + kTube.right) / 2;
    for (int depth : {5, 4, 3, 0})
        WriteAround(picture, middle + depth, 100 + depth, "TARMAVOX", Letters::Menu, 120,
                    depth ? kBlack : kGold);
    WriteAround(picture, 250, 434, "STAY TUNED", Letters::Menu, 20, kGold);
    return picture;
}

Picture TestPattern() {
    Canvas canvas(kTubeWidth, kTubeHeight);
    canvas.Cover(Ramp::Night, .6);
    Shape const tube = Tube(0, 0, kTubeWidth, kTubeHeight);
    for (int bar = 0; bar < 5; ++bar) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        canvas.Fill(Common(tube, Plate(kTubeWidth * bar / 5., 0, kTubeWidth * (bar + 1) / 5., 252, 0)), ramp,
                    shade);
    }
    for (int step = 0; step < 12; ++step)
        canvas.Fill(
            Common(tube, Plate(kTubeWidth * step / 12., 252, kTubeWidth * (step + 1) / 12., kTubeHeight, 0)),
            Ramp::Asphalt, 1 + step);
    canvas.Face(kTubeWidth / 2., 140, 86);
    Shape const label = Plate(140, 270, 296, 308, 8);
    canvas.Fill(Rim(label, -2, 2), Ramp::Asphalt, 0);
    canvas.Fill(label, Ramp::Concrete, 14);
    Picture picture = canvas.CutOut();
    AddScanLines(picture, Common(tube, Plate(0, -9, kTubeWidth, 252, 0)));
    return picture;
}

}  // namespace content
