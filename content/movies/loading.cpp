/*
 * Draws a loop of six seconds in which a tyre rolls past houses, a person and a cow, hopping over
 * the cow. EndlessRoad keeps the scenery, which is made once, and works out each picture from the
 * frame number alone, painting from back to front and putting the television's frame on last. The
 * loop closes only if each moving part comes back to its start after kFrames frames, so speeds,
 * widths and the tyre's radius depend on one another.
 */
#include "content/movies/loading.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/movies/broadcast.h"
#include "content/movies/roll.h"
#include "content/paint/random.h"
#include "content/screens/television.h"
#include "content/textures/cutouts.h"
#include "content/textures/signs.h"

namespace content {
namespace {

constexpr int kWidth = kTube.right - kTube.left, kHeight = kTube.bottom - kTube.top;
constexpr int kKerb = 236, kRoadMiddle = 286;
constexpr double kSeconds = 6;
constexpr int kFrames = static_cast<int>(kSeconds * kFrameRate);
// Everything passes once or a whole number of times while the film runs, so that its end joins its beginning.
constexpr int kRoadSpeed = 14;  // pixels a frame
constexpr int kRoad = kRoadSpeed * kFrames;

// Houses side by side that begin anew behind the last one.
class Skyline {
public:
    Skyline(int width, int lowest, int highest, std::uint8_t ink, std::uint32_t seed)
        : picture_(BlankPicture(width, highest + 20)) {
        Random random(seed);
        for (int left = 0; left < width;) {
            // The last house is cut off at the picture's edge. As a house is at least one pixel
            // wide, the loop always moves on.
            int const houseWidth = std::min(random.Whole(24, 60), width - left);
            int const top = picture_.height - random.Whole(lowest, highest);
            Fill({left, top, left + houseWidth, picture_.height}, ink);
            if (random.Chance(.4))
                Fill({left + houseWidth / 2, top - 14, left + houseWidth / 2 + 1, top}, ink);
            for (int y = top + 5; y < picture_.height - 6; y += 8)
                for (int x = left + 4; x < left + houseWidth - 5; x += 7)
                    if (random.Chance(.25))
                        Fill({x, y, x + 3, y + 4}, random.Pick<std::uint8_t>({125, 125, 121, 42}));
            left += houseWidth + random.Whole(0, 5);
        }
    }
    // The shift must not be negative. Holes are skipped, so what was painted before shows between
    // and above the houses.
    void Draw(Picture& picture, int foot, int shift) const {
        for (int y = 0; y < picture_.height; ++y) {
            for (int x = 0; x < picture.width; ++x) {
                std::uint8_t const entry = picture_.At((x + shift) % picture_.width, y);
                if (entry != kHole) picture.At(x, foot - picture_.height + y) = entry;
            }
        }
    }

private:
    void Fill(Box box, std::uint8_t entry) {
        for (int y = std::max(box.top, 0); y < box.bottom; ++y)
            for (int x = box.left; x < std::min(box.right, picture_.width); ++x) picture_.At(x, y) = entry;
    }

    Picture picture_;
};

// Each pixel becomes a square of size by size. The sides and the bottom are clipped but the top
// isn't, so foot must be at least the enlarged height.
void Stamp(Picture& picture, Picture const& cutout, int left, int foot, int size) {
    for (int y = 0; y < cutout.height * size; ++y) {
        for (int x = 0; x < cutout.width * size; ++x) {
            int const toX = left + x, toY = foot - cutout.height * size + y;
            std::uint8_t const entry = cutout.At(x / size, y / size);
            if (entry != kHole && toX >= 0 && toX < picture.width && toY < picture.height)
                picture.At(toX, toY) = entry;
        }
    }
}

// Rubber with the Face for a hubcap.
void DrawTyre(Picture& picture, double middleX, double middleY, double radius, double turn) {
    double const cosine = std::cos(turn), sine = std::sin(turn);
    int const reach = static_cast<int>(radius) + 1;
    for (int y = static_cast<int>(middleY) - reach; y <= middleY + reach; ++y) {
        for (int x = static_cast<int>(middleX) - reach; x <= middleX + reach; ++x) {
            if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) continue;
            double const across = x - middleX, down = y - middleY, away = std::hypot(across, down) / radius;
            if (away > 1) continue;
            // From about -1 to 1, brightest at the upper left. It uses the unturned position, so
            // the light stays still while the wheel turns.
            double const light = -(.6 * across + .8 * down) / radius;
            // Turns the pixel back into the Face's own position, where the hubcap's edge at .62 of
            // the radius is 1.
            double const faceX = (across * cosine + down * sine) / (.62 * radius),
                         faceY = (down * cosine - across * sine) / (.62 * radius);
            // A full circle runs from -14 to 14, which makes 28 grooves, each taking up .4 of the
            // space between two.
            double const angle = std::atan2(faceY, faceX) / std::numbers::pi * 14;
            bool const groove = away > .88 && std::abs(angle - std::round(angle)) < .2;
            if (away < .62)
                picture.At(x, y) =
                    FaceInk(faceX, faceY) < 0 ? kBlack : Entry(Ramp::Concrete, 13.6 + light, Dither(x, y));
            else if (away < .68)
                picture.At(x, y) = Entry(Ramp::Asphalt, 10 + 3 * light, Dither(x, y));
            else
                picture.At(x, y) = Entry(Ramp::Asphalt, groove ? .6 : 3.2 + 2 * light, Dither(x, y));
        }
    }
}

// The tyre hops over whatever comes near enough.
double Hop(double distance, double length, double height) {
    // A parabola as wide as length, with its top at distance 0. With length 250 and height 120, a
    // distance of 62.5 gives part .75 and a hop of 90.
    double const part = distance / length + .5;
    return part > 0 && part < 1 ? height * 4 * part * (1 - part) : 0;
}

class EndlessRoad {
public:
    Picture Moment(int frame) const {
        int const way = kRoadSpeed * frame;
        Picture picture = BlankPicture(kWidth, kHeight);
        for (int y = 0; y < kHeight; ++y) {
            for (int x = 0; x < kWidth; ++x) {
                // The dashes are 40 pixels in every 72, so they join at the loop's end only if
                // kRoad is a multiple of 72, as it is when the frame rate is a multiple of six.
                bool const line = std::abs(y - kRoadMiddle - 8) < 3 && (x + way) % 72 < 40;
                picture.At(x, y) = y < kKerb       ? sky_.At(x, y)
                                   : y < kKerb + 5 ? Entry(Ramp::Concrete, 7)
                                   : line          ? Entry(Ramp::Yellow, 9)
                                                   : Entry(Ramp::Asphalt, 3);
            }
        }
        // The farther houses move more slowly than the nearer ones, and those more slowly than the
        // road, which gives depth.
        far_.Draw(picture, kKerb, 3 * frame);
        near_.Draw(picture, kKerb, 6 * frame);

        // What stands at the roadside comes towards the tyre.
        auto const comes = [way](int place) { return (place - way + 2 * kRoad) % kRoad - 140; };
        // Adding twice kRoad keeps the remainder from going negative. The person starts at 200 -
        // 140 = 60, and the 140 lets things slide out on the left before they begin anew on the
        // right.
        Stamp(picture, person_, comes(200), kKerb + 8, 2);
        Stamp(picture, cow_, comes(720), kRoadMiddle + 14, 2);
        constexpr int kTyre = 190, kCowMiddle = 64;
        constexpr double kRadius = kRoad / (3 * 2 * std::numbers::pi);  // three turns
        double const cowAhead = comes(720) + kCowMiddle - kTyre;
        // The big hop lasts while the cow is within 125 pixels of the tyre. The small one is
        // centred on -165 and 80 long, so it begins at -125, right where the big one lands.
        double const height = Hop(cowAhead, 250, 120) + Hop(cowAhead + 165, 80, 14);
        // Dividing the way by the radius makes the tyre roll without slipping, and three whole
        // turns bring the Face upright again at the end.
        DrawTyre(picture, kTyre, kRoadMiddle + 4 - kRadius - height, kRadius, way / kRadius);
        tube_.Put(picture);
        return picture;
    }

private:
    Picture const sky_ = BarsInTheNight().Finish(), cow_ = PaintCow(), person_ = PaintPerson(7);
    // Each width is the houses' speed times the frames, so a row has passed exactly once when the
    // film begins again.
    Skyline const far_{3 * kFrames, 60, 130, Entry(Ramp::Night, 3), 5}, near_{6 * kFrames, 26, 88, kBlack, 9};
    TubeFrame const tube_{Television(Ramp::Concrete, 12).Finish(), kTube.left, kTube.top};
};

}  // namespace

Film LoadingFilm() {
    EndlessRoad const road;
    return OneScene(Roll(Scene::Kind::Drawn, kSeconds, [&](double second) {
        // Rounded, because a product just below a whole number would otherwise show the frame
        // before twice.
        return road.Moment(static_cast<int>(std::lround(second * kFrameRate)));
    }));
}

}  // namespace content
