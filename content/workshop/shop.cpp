// The shop is a shopping channel: every article stands before rays, on a large tube and in a list of small
// ones.
#include <numbers>

#include "content/workshop/furniture.h"
#include "content/workshop/goods.h"
#include "content/workshop/studio.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

// The large pictures take their size from kTube: 584 - 260 = 324 by 304 - 58 = 246.
constexpr Box kList{78, 59, 241, 425}, kTube{260, 58, 584, 304};
constexpr Box kName{276, 317, 508, 334}, kPrice{517, 317, 584, 334}, kDescription{276, 343, 584, 408};
constexpr int kRowWidth = 141, kRowHeight = 114;

// Filled by position in Articles(), so the order of the fields matters. With no stars OnStage
// shows the article at full size, just as with three.
struct Article {
    std::string name;  // of the large picture; that of the list ends in "L"
    std::function<Solid()> make;
    Ramp backdrop;
    int stars = 0;
    Angle angle = {};
};

// Fifteen articles are written out and five families of engines add three each, 30 in all.
std::vector<Article> Articles() {
    // The names stand in the order of Grade. The place in the list decides the engine, not the
    // name: sc_Med is the plain DraftEngine.
    struct Family {
        Solid (*make)(Grade);
        Ramp backdrop;
        char const* names[3];
    };
    constexpr Family families[]{{AirCooledEngine, Ramp::Fire, {"c_Sml", "c_Med", "c_Sup"}},
                                {BoreEngine, Ramp::Brick, {"s_Sml", "s_Med", "s_Sup"}},
                                {CamshaftEngine, Ramp::Teal, {"t_Sml", "t_Med", "t_Sup"}},
                                {DraftEngine, Ramp::Sky, {"sc_Med", "sc_Sup", "sc_Sup2"}},
                                {RelayEngine, Ramp::Red, {"r_Med", "r_Sup", "r_Sup2"}}};
    constexpr Angle wheels{32, 16}, weapons{52, 20};
    std::vector<Article> articles{
        {"tireStd", [] { return SetOfWheels(Tread::Standard); }, Ramp::Sky, 0, wheels},
        {"tireOff", [] { return SetOfWheels(Tread::OffRoad); }, Ramp::Grass, 0, wheels},
        {"tireSol", [] { return SetOfWheels(Tread::Solid); }, Ramp::Teal, 0, wheels},
        {"tireRce", [] { return SetOfWheels(Tread::Slick); }, Ramp::Red, 0, wheels},
        {"tireSpk", [] { return SetOfWheels(Tread::Spikes); }, Ramp::Dusk, 0, wheels},
        {"armor1", [] { return Armor(Grade::Plain); }, Ramp::Brick, 0, {24, 16}},
        {"armor2", [] { return Armor(Grade::Best); }, Ramp::Fire, 0, {24, 16}},
        {"airfoil", Airfoil, Ramp::Sky, 0, {24, 26}},
        {"shield", ShieldGenerator, Ramp::Dusk},
        {"radar", Radar, Ramp::Earth},
        {"Hopper", Hopper, Ramp::Teal, 0, {22, 16}},
        {"detect", RadarDetector, Ramp::Yellow, 0, {24, 22}},
        {"machGun", MachineGun, Ramp::Fire, 0, weapons},
        {"missile", MissileLauncher, Ramp::Sky, 0, weapons},
        {"oil", OilSlick, Ramp::Teal, 0, weapons},
    };
    for (Family const& family : families) {
        for (int grade = 0; grade < 3; ++grade) {
            // The grade and the function pointer are captured by value, because the lambda
            // outlives the loop.
            articles.push_back({family.names[grade],
                                [make = family.make, grade] { return make(static_cast<Grade>(grade)); },
                                family.backdrop,
                                grade + 1,
                                {40, 24}});
        }
    }
    return articles;
}

Picture OnStage(Article const& article, int width, int height) {
    Canvas canvas(width, height);
    canvas.Cover(article.backdrop, [=](int x, int y) {
        // Fourteen rays run out from a point a little below the middle. Their contrast grows with
        // the distance until the clamp stops it at .7, so they fade towards the centre. Level with
        // that point, the last term takes 7.5 / 2 = 3.75 off the shade at the left and right
        // edges.
        double const across = x + .5 - .5 * width, down = y + .5 - .56 * height;
        double const ray = std::sin(14 * std::atan2(down, across)) * std::hypot(across, down) / 14;
        return 8.6 + std::clamp(ray, -.7, .7) - 7.5 * std::hypot(across, down) / width;
    });
    // Wider than the picture and reaching below it, so only the upper edge of the stage shows.
    Shape const stage = Tube(-.12 * width, .6 * height, 1.12 * width, 1.3 * height, 2);
    canvas.Cast(stage, {0, -1, 6, .4});
    canvas.Add(stage, {Ramp::Concrete,
                       [=](int x, int y) {
                           // The light is a pool around .46 of the width and .76 of the height;
                           // doubling the distance in y makes it half as high as wide.
                           return 12 - 9 * std::hypot(x - .46 * width, 2 * (y - .76 * height)) / width;
                       },
                       3, 2, 0});
    // A cheap engine takes less room.
    int const spare = article.stars ? (3 - article.stars) * height / 16 : 0;
    // At a height of 246 spare is 30 for one star, 15 for two and 0 for three or none. The lower
    // edge gives up only half of it, so that a smaller engine still stands well down on the stage.
    Photograph(canvas, article.make(),
               {width / 14 + spare, height / 18 + spare, width - width / 14 - spare,
                height - height / 16 - spare / 2},
               article.angle);
    double const radius = 3 + height / 28.;
    for (int star = 0; star < article.stars; ++star) {
        Shape const shape = Star(1.6 * radius, radius * (1.7 + 2.1 * star), radius);
        canvas.Cast(shape, {1, 1, 2, .7});
        canvas.Add(shape, {Ramp::Yellow, 12.5, 2, 2});
    }
    Shape const all = Plate(-9, -9, width + 9, height + 9, 0),
                glass = Plate(0, 0, width, height, height / 18.);
    // What lies outside the rounded glass casts a shadow inwards and is then painted dark. This
    // comes last, as it must lie over the article and the stars.
    canvas.Cast(Without(all, glass), {0, 0, height / 20., .6});
    canvas.Fill(Without(all, glass), Ramp::Asphalt, 1);
    return canvas.Finish();
}

Picture Counter() {
    Canvas canvas = Room(Ramp::Teal, 400);
    canvas.Bars(0, 388, 640, 3);
    AddHousing(canvas, {44, 22, 614, 470}, 26, Ramp::Fire, 7.4);
    AddHousing(canvas, {56, 34, 602, 464}, 18, Ramp::Concrete, 11.8);
    AddHollow(canvas, {kList.left - 6, kList.top - 7, kList.right + 6, kList.bottom + 6}, 8, Ramp::Asphalt,
              3);
    AddHollow(canvas, {kTube.left - 6, kTube.top - 6, kTube.right + 6, kTube.bottom + 6}, 12, Ramp::Asphalt,
              1);
    for (Box const field : {kName, kPrice, kDescription}) AddReadOut(canvas, field);
    // Descriptions are written in dark grey.
    canvas.Fill(Plate(kDescription.left, kDescription.top, kDescription.right, kDescription.bottom, 3),
                Ramp::Concrete, 14);
    canvas.Add(Plate(254, 314, 269, 411, 4), {Ramp::Yellow, 10, 4, 3});
    for (int slot = 0; slot < 3; ++slot)
        AddHollow(canvas, {74, 437 + 7 * slot, 246, 440 + 7 * slot}, 1.5, Ramp::Concrete, 4);
    canvas.Add(Disc(274, 441, 7), {Ramp::Red, 9, 5, 4, .8, 1});
    for (double const x : {68, 590}) AddScrew(canvas, x, 45);
    Picture picture = canvas.Finish();
    // The description is left out, since black would cover the light ground laid for it.
    for (Box const field : {kName, kPrice}) BlackOut(picture, field);
    return picture;
}

}  // namespace

// Yields the counter and two pictures for each article, 61 makers in all.
std::vector<Maker> ShopMakers() {
    std::vector<Maker> makers{WorkshopBitmap("buysell", Counter)};
    for (Article const& article : Articles()) {
        // Each lambda copies its article, because the list from Articles() is gone when the loop
        // ends.
        makers.push_back(WorkshopBitmap(article.name, [=] {
            return OnStage(article, kTube.right - kTube.left, kTube.bottom - kTube.top);
        }));
        makers.push_back(
            WorkshopBitmap(article.name + "L", [=] { return OnStage(article, kRowWidth, kRowHeight); }));
    }
    return makers;
}

}  // namespace content
