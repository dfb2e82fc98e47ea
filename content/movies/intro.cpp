/*
 * Assembles the opening film scene by scene: a set is switched on, the city is seen from above,
 * five stations each show a title card and a report, then all play at once before the title falls.
 * Scenes are shot on one shared stage in the order they are added, so its city and hour must be
 * set before each shot. At the end every picture gets the television's frame, and the lengths of
 * the scenes become the cuts that time the sound.
 */
#include "content/movies/intro.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "content/movies/broadcast.h"
#include "content/movies/intro_sound.h"
#include "content/movies/roll.h"
#include "content/movies/shots.h"
#include "content/screens/lettering.h"
#include "content/screens/menu_screens.h"
#include "content/screens/television.h"

namespace content {
namespace {

constexpr int kWidth = 436, kHeight = 324;
constexpr int kLeft = 31, kTop = 26;  // where the game shows it

struct Report {
    // A function that makes a direction, not a direction itself: the report and the wall of
    // screens each call it for one of their own.
    Direction (*direct)();
    double seconds;
    std::string_view headline;
    Hour hour = Hour::Day;
};
// One for each station.
constexpr Report kReports[]{{AnythingGoes, 4.2, "THE COW HAS RIGHT OF WAY"},
                            {SpecialDelivery, 4, "ALL PARCELS HAVE LEFT THE VAN"},
                            {WhiteKnight, 4.4, "AFTER YOU, MADAM", Hour::Night},
                            {HomeBeforeDark, 4.2, "SHE HAS A CAKE IN THE OVEN"},
                            {RedMist, 4.6, "ALMOST ALL TOOK THE CORNER"}};

// Nothing is clipped here, so the caller must make sure that the whole source fits.
void Copy(Picture& picture, Picture const& from, int left, int top) {
    for (int y = 0; y < from.height; ++y)
        std::copy_n(&from.texels[static_cast<std::size_t>(y) * from.width], from.width,
                    &picture.At(left, top + y));
}

// The picture opens from a white line.
Scene SwitchOn() {
    Picture const card = TestPattern();
    return Roll(Scene::Kind::Drawn, 1.4, [&](double second) {
        Picture picture = BlankPicture(kWidth, kHeight, kBlack);
        double const open = std::clamp((second - .4) / .25, 0., 1.);
        // Nothing shows before .15, then a line two rows high. From .4 to .65 it opens to the full
        // height, where half is 1 + 162 = 163, one more than fits; hence the limits on y below.
        int const half = second < .15 ? 0 : 1 + static_cast<int>(open * kHeight / 2);
        int const reach = static_cast<int>(std::clamp((second - .1) / .3, 0., 1.) * kWidth / 2);
        for (int y = std::max(kHeight / 2 - half, 0); y < std::min(kHeight / 2 + half, kHeight); ++y)
            for (int x = kWidth / 2 - reach; x < kWidth / 2 + reach; ++x)
                picture.At(x, y) = open < 1 ? kWhite : card.At(x, y);
        return picture;
    });
}

Scene Zap(std::uint32_t channel) {
    return Roll(Scene::Kind::Drawn, .2, [&](double second) {
        // Ten numbers are set aside for each channel, so that no two cuts share their snow as long
        // as a cut has at most ten frames.
        return Snow(kWidth, kHeight, 10 * channel + static_cast<std::uint32_t>(second * kFrameRate));
    });
}

Scene Live(Stage& stage, Direction const& direct, double seconds) {
    return Roll(Scene::Kind::Filmed, seconds, [&](double second) {
        Place const camera = direct(stage, second);
        return stage.Shoot(camera, kWidth, kHeight);
    });
}

// All five at once, and the Face, which has seen everything.
Scene WallOfScreens(Stage& stage) {
    constexpr int kSide = 136, kRise = 102, kGap = 7, kRows[]{40, 176};
    std::array<Direction, 5> directions;
    for (std::size_t station = 0; station < 5; ++station) directions[station] = kReports[station].direct();
    return Roll(Scene::Kind::Filmed, 3.2, [&](double second) {
        Picture wall = BlankPicture(kWidth, kHeight, Entry(Ramp::Asphalt, 1));
        for (std::size_t station = 0; station < 6; ++station) {
            // Columns begin at 7, 150 and 293. The last ends at 429, within the width of 436.
            int const left = kGap + static_cast<int>(station) % 3 * (kSide + kGap), top = kRows[station / 3];
            // The sixth place has no station or report behind it, so it must be left before they
            // are looked up.
            if (station == 5) {
                Canvas face(kSide, kRise);
                face.Cover(Ramp::Night, 2);
                face.Face(kSide / 2., kRise / 2., 42, std::sin(4 * second));
                Copy(wall, face.Finish(), left, top);
                continue;
            }
            // The hour belongs to the stage, and a night report hangs among those shot by day, so
            // it is set anew for each screen.
            stage.SetHour(kReports[station].hour);
            Place const camera = directions[station](stage, second + 1.2);
            Copy(wall, stage.Shoot(camera, kSide, kRise), left, top);
            StationBrand const& brand = Stations()[station];
            WriteAround(wall, left + kSide / 2., top + kRise + 13, brand.sign, Letters::Menu, 24,
                        Entry(brand.colour.ramp, brand.colour.shade + 1));
        }
        return wall;
    });
}

}  // namespace

Film IntroFilm(Stage& stage) {
    Film film{kFrameRate, {}, {}};
    auto const add = [&](Scene scene) { film.scenes.push_back(std::move(scene)); };
    // Writes on the scene added last, so it must be called right after that scene's add. Starting
    // at -.5 holds the headline's clock back by half a second.
    auto const caption = [&](std::size_t station, std::string_view headline) {
        std::vector<Picture>& scene = film.scenes.back().pictures;
        for (std::size_t frame = 0; frame < scene.size(); ++frame)
            AddHeadline(scene[frame], Stations()[station], headline,
                        static_cast<double>(frame) / kFrameRate - .5);
    };

    add(SwitchOn());
    add(Zap(0));
    stage.VisitCity("portantenna.pvx");
    add(Live(stage, OverTheBay(), 2.2));
    stage.VisitCity("sliproad.pvx");
    add(Live(stage, AroundTheBeehive(), 2.2));
    stage.ReturnToTown();
    add(Live(stage, OverTheCity(), 4.4));
    caption(0, "NOON. NOTHING UNUSUAL");
    for (std::size_t station = 0; station < 5; ++station) {
        StationBrand const& brand = Stations()[station];
        Report const& report = kReports[station];
        add(Zap(static_cast<std::uint32_t>(station) + 1));
        StageCar hero(brand.heroCar, std::string(brand.heroSkin));
        add(Roll(Scene::Kind::Drawn, 1.2,
                 [&](double second) { return TitleCard(stage, hero, static_cast<int>(station), second); }));
        stage.SetHour(report.hour);
        add(Live(stage, report.direct(), report.seconds));
        caption(station, report.headline);
    }
    add(Zap(7));
    add(WallOfScreens(stage));
    stage.SetHour(Hour::Night);
    add(Live(stage, FallingTitle(), 5.4));
    stage.SetHour(Hour::Day);

    // The frame comes after the captions, so that it lies over them as over the rest of the
    // picture.
    TubeFrame const tube(Television(Ramp::Fire, 8).Finish(), kLeft, kTop);
    for (Scene& scene : film.scenes)
        for (Picture& picture : scene.pictures) tube.Put(picture);

    // Counted from the frames that were really made rather than from the seconds asked for, so
    // that rounding can't pull sound and picture apart. The 23 scenes give 24 entries, the last
    // being the end of the film.
    std::vector<double> cuts{0};
    for (Scene const& scene : film.scenes)
        cuts.push_back(cuts.back() + static_cast<double>(scene.pictures.size()) / kFrameRate);
    // The cuts are copied into the function because it is called after this one has returned.
    film.sound = [cuts] { return IntroSound(cuts); };
    return film;
}

}  // namespace content
