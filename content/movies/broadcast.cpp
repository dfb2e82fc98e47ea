/*
 * Paints station graphics into palette-indexed pictures: headline strips, rays, title cards, snow
 * and the television's surround. The painters write straight into the picture they are given, so
 * later calls cover earlier ones; a title card is built as backdrop, dashes, car and then
 * lettering. Movement comes from the `second` or `rolled` passed in, with no clock kept here, so a
 * caller asks for one picture per moment.
 */
#include "content/movies/broadcast.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/movies/models.h"
#include "content/paint/palette.h"
#include "content/paint/random.h"
#include "content/screens/lettering.h"
#include "content/screens/television.h"

namespace content {
namespace {

constexpr std::uint8_t kCreamInk = 78;
constexpr int kRoadHeight = 88;

// Right and bottom lie outside the box. It is clipped to the picture, so callers may pass boxes
// that begin at a negative x, and an empty box paints nothing.
void Fill(Picture& picture, Box box, std::uint8_t entry) {
    for (int y = std::max(box.top, 0); y < std::min(box.bottom, picture.height); ++y)
        for (int x = std::max(box.left, 0); x < std::min(box.right, picture.width); ++x)
            picture.At(x, y) = entry;
}

std::uint8_t Shade(Channel const& colour, double add) {
    return Entry(colour.ramp, colour.shade + add);
}

// From 0 to 1, fast at first.
double EaseOut(double part) {
    double const left = 1 - std::clamp(part, 0., 1.);
    // The cube of what is left makes the start quick: half way through the time, 1 - .5 * .5 * .5
    // = .875 of the way is done.
    return 1 - left * left * left;
}

}  // namespace

std::array<StationBrand, 5> const& Stations() {
    // The order matters: row n carries `kChannels[n]`, and `TitleCard` picks its row by number,
    // from 0 to 4.
    static std::array<StationBrand, 5> const stations{
        {{"KMIX",
          {"ANYTHING", "GOES"},
          kChannels[0],
          models::kSedan,
          "Anything Goes.bmp",
          "kmix-make-up-your-mind",
          "clive"},
         {"KYAL", {"SPECIAL", "DELIVERY"}, kChannels[1], models::kVan, "", "kyal-spare-wheel", "walt"},
         {"KJAZ",
          {"WHITE KNIGHT,", "BLACK COFFEE"},
          kChannels[2],
          models::kSport,
          "White Knight.bmp",
          "kjaz-right-of-way",
          "vera"},
         {"KTEC",
          {"HOME", "BEFORE DARK"},
          kChannels[3],
          models::kCompact,
          "Granny Smith.bmp",
          "ktec-biscuit-tin",
          "gran"},
         {"KROC",
          {"RED MIST", "RACING"},
          kChannels[4],
          models::kRace,
          "Red Mist.bmp",
          "kroc-late-braking",
          "rex"}}};
    return stations;
}

void AddHeadline(Picture& picture, StationBrand const& station, std::string_view headline, double second) {
    constexpr int kLeft = 26, kSign = 66, kHeight = 30, kWidth = 384;
    int const top = picture.height - 62;
    int const shown = static_cast<int>(kWidth * EaseOut(second / .5));
    Fill(picture, {kLeft, top, kLeft + shown, top + kHeight}, Entry(Ramp::Asphalt, 1));
    Fill(picture, {kLeft, top, kLeft + std::min(shown, kSign), top + kHeight}, Shade(station.colour, 0));
    Fill(picture, {kLeft, top, kLeft + std::min(shown, kSign), top + 1}, Shade(station.colour, 3));
    for (int bar = 0; bar < 5; ++bar) {
        // Both edges come from the same formula, so neighbours meet despite the rounding: at full
        // width they lie at 0, 76, 153, 230, 307 and 384 from the left.
        int const left = kLeft + shown * bar / 5, right = kLeft + shown * (bar + 1) / 5;
        Fill(picture, {left, top + kHeight, right, top + kHeight + 3}, Shade(kChannels[bar], 0));
    }
    // The text doesn't grow with the strip, so it waits until there is room: at .4 the strip is
    // 380 of its 384 pixels wide.
    if (second < .4) return;
    WriteAround(picture, kLeft + kSign / 2., top + kHeight / 2., station.sign, Letters::Menu, 28, kBlack);
    Write(picture, kLeft + kSign + 10, top + 2, headline, Letters::Menu, 27, kCreamInk);
}

Picture Backdrop(Channel const& colour, int width, int height, double turn, double light) {
    constexpr int kRays = 18;
    int const road = height - kRoadHeight;
    Picture picture = BlankPicture(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            double const across = x - .6 * width, down = y - road + 20;
            double const angle = std::atan2(down, across) / (2 * std::numbers::pi) + turn;
            // A full turn has 36 sectors, and the odd ones are lit, which gives 18 rays. Rounding
            // down matters: plain truncation would join the sectors on both sides of zero into a
            // band twice as wide.
            bool const lit = static_cast<int>(std::floor(angle * 2 * kRays)) & 1;
            double const glow = 2.2 * std::exp(-std::hypot(across, down) / 150);
            picture.At(x, y) = y < road
                                   ? Entry(colour.ramp, colour.shade + light + glow + 2 * lit, Dither(x, y))
                                   : Entry(Ramp::Asphalt, 3.5, Dither(x, y) * .6);
        }
    }
    return picture;
}

void AddDashes(Picture& picture, int rolled) {
    int const top = picture.height - 30;
    // Starting one period to the left keeps a dash that is partly in view at the edge: 140 rolled
    // gives 28 - 56 = -28, so the first dash shows its last two pixels.
    for (int left = rolled % 56 - 56; left < picture.width; left += 56)
        Fill(picture, {left, top, left + 30, top + 5}, Entry(Ramp::Concrete, 13));
}

void WriteTitle(Picture& picture, int x, int y, std::string_view text, int height) {
    for (int depth : {4, 3, 2, 0})
        Write(picture, x + depth, y + depth, text, Letters::Menu, height, depth ? kBlack : kCreamInk);
}

Picture TitleCard(Stage const& stage, StageCar& hero, int station, double second) {
    StationBrand const& brand = Stations()[static_cast<std::size_t>(station)];
    Picture card = Backdrop(brand.colour, 436, 324, second / 14, -3.6);
    double const arrived = EaseOut(second / .7);
    // The road rolls with the same eased value as the car, so both come to rest together at .7
    // seconds.
    AddDashes(card, static_cast<int>(140 * arrived));
    stage.ShootCar(card, hero, {4 + 60 * (1 - arrived), -6.5, 39, 205 + 25 * arrived, 0, 0});
    WriteTitle(card, 28, 22, brand.show[0], 58);
    WriteTitle(card, 28, 70, brand.show[1], 58);
    int const plate = card.height - kRoadHeight + 28;
    Fill(card, {28, plate, 104, plate + 34}, Entry(Ramp::Asphalt, 1));
    WriteAround(card, 66, plate + 17, brand.sign, Letters::Menu, 34, kCreamInk);
    return card;
}

Picture Snow(int width, int height, std::uint32_t seed) {
    constexpr int kGrainWidth = 6, kGrainHeight = 2;
    Random random(seed);
    Picture snow = BlankPicture(width, height);
    for (int y = 0; y < height; y += kGrainHeight) {
        // A start at or left of the edge shifts the grains from row to row without leaving a gap;
        // `Fill` cuts off what lies outside.
        for (int x = -random.Whole(0, kGrainWidth); x < width; x += kGrainWidth)
            Fill(snow, {x, y, x + kGrainWidth, y + kGrainHeight},
                 Entry(Ramp::Asphalt, random.Whole(0, 4) * 4 + 1));
    }
    return snow;
}

TubeFrame::TubeFrame(Picture const& television, int left, int top)
    : television_(television),
      tube_(Tube(kTube.left, kTube.top, kTube.right, kTube.bottom)),
      left_(left),
      top_(top) {}

// Changes the picture in place, so call it once for a picture: a second call would step its even
// lines down again.
void TubeFrame::Put(Picture& picture) const {
    static ColourMap const darker = StepMap(-1);
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            // Shape and line parity are looked up in screen coordinates, so the lines keep their
            // rows on the set wherever the film lies.
            int const screenX = x + left_, screenY = y + top_;
            if (!tube_.Has(screenX, screenY))
                picture.At(x, y) = television_.At(screenX, screenY);
            else if (screenY % 2 == 0)
                picture.At(x, y) = darker[picture.At(x, y)];
        }
    }
}

}  // namespace content
