/*
 * Paints two televisions and a test pattern. Shapes go onto a Canvas, Finish or CutOut turns it
 * into a Picture, and houses, scan lines and lettering are put on that Picture afterwards. The
 * night city is finished as a picture of its own before it goes into a tube. Gold lettering
 * follows the scan lines, so that they do not cross it.
 */
#include "content/screens/menu_screens.h"

#include <algorithm>

#include "content/paint/random.h"
#include "content/screens/lettering.h"
#include "content/screens/television.h"
#include "content/textures/signs.h"

namespace content {
namespace {

constexpr std::uint8_t kGold = 127;

class City {
public:
    City(Picture& picture, int foot) : picture_(picture), foot_(foot) {}

    // Silhouettes of houses along the foot, some with an aerial.
    void Row(std::uint8_t ink, int lowest, int highest, std::uint32_t seed, bool lit) {
        Random random(seed);
        for (int left = 0; left < picture_.width;) {
            // Width comes before height; another order gives another skyline for the same seed.
            int const width = random.Whole(17, 42), top = foot_ - random.Whole(lowest, highest);
            Block(left, top, width, foot_ - top, ink);
            if (random.Chance(.4)) Block(left + width / 2, top - 12, 1, 12, ink);
            // A dark row leaves this loop at once and draws no numbers for windows, so one seed
            // gives different houses lit and dark.
            for (int y = top + 4; lit && y < foot_ - 3; y += 6)
                for (int x = left + 3; x < left + width - 3; x += 5)
                    if (random.Chance(.2)) Block(x, y, 2, 3, random.Pick<std::uint8_t>({125, 42, 121}));
            left += width + random.Whole(0, 2);
        }
    }

private:
    // Clips to the picture, since the last house of a row may run over the right edge.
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
    // The far row, 78 to 128 high, must come first, so that the black one, 28 to 84 high, covers
    // its lower part.
    city.Row(13, 78, 128, 5, false);
    city.Row(kBlack, 28, 84, 9, true);
    return picture;
}

}  // namespace

Picture MenuScreen() {
    Canvas canvas = Television(Ramp::Concrete, 12);
    // The moon stands below the first line of the network's lists.
    canvas.Put(NightOverTheCity(70, 164, 56), kTube.left, kTube.top, TubeShape());
    canvas.Face(558, 70, 31);
    AddSlots(canvas, 512, 118, 605, 10, 15);
    Shape const lamp = Plate(512, 286, 605, 314, 6);
    canvas.Add(lamp, {Ramp::Red, 8.6, 5, 2.5, 1, 2.2});
    canvas.Fill(Rim(lamp, 1, 1), Ramp::Asphalt, 0);
    Picture picture = canvas.Finish();
    AddScanLines(picture, TubeShape());
    // The lamp's middle: 512 to 605 gives 558.5, and 286 to 314 gives 300.
    WriteAround(picture, 559, 300, "ON AIR", Letters::Menu, 24, kGold);
    return picture;
}

Picture IntroScreen() {
    Canvas canvas = Television(Ramp::Fire, 8);
    canvas.Put(NightOverTheCity(kTubeWidth / 2., 196, 66), kTube.left, kTube.top, TubeShape());
    AddSlots(canvas, 512, 48, 605, 19, 16);
    Picture picture = canvas.Finish();
    AddScanLines(picture, TubeShape());
    constexpr int middle = (kTube.left + kTube.right) / 2;
    // Three black copies make the shadow; the gold one comes last to lie on top.
    for (int depth : {5, 4, 3, 0})
        WriteAround(picture, middle + depth, 100 + depth, "TARMAVOX", Letters::Menu, 120,
                    depth ? kBlack : kGold);
    return picture;
}

Picture TestPattern() {
    Canvas canvas(kTubeWidth, kTubeHeight);
    canvas.Cover(Ramp::Night, .6);
    Shape const tube = Tube(0, 0, kTubeWidth, kTubeHeight);
    for (int bar = 0; bar < 5; ++bar) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        // Dividing by 5. keeps fractions, so that neighbouring bars share an edge.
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
    // The lines end at row 252, above the grey steps; -9 keeps the plate's upper edge out of the
    // picture.
    AddScanLines(picture, Common(tube, Plate(0, -9, kTubeWidth, 252, 0)));
    return picture;
}

}  // namespace content
