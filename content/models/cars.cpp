// The cars that players and their rivals drive: a body that wears a skin, wheels, shadow, shield and
// burnt-out shell.
#include <algorithm>
#include <numbers>

#include "content/models/bodies.h"
#include "content/models/catalogue.h"
#include "content/textures/signs.h"
#include "content/textures/skins.h"

namespace content {
namespace {

// The three numbers are those of the models in the catalogue. A car without a channel gets no
// rabbit ears.
struct CarRow {
    BodyKind kind;
    int body, shell, shadow;
    TextureNumber paint;
    std::optional<int> channel = {};  // whose pennant it flies
};
// The makers in the catalogue keep references to these rows and run later, so the table has to
// outlive them, as it does at namespace scope.
constexpr CarRow kCars[]{{BodyKind::Sport, 418, 485, 491, TextureNumber::SportPaint, 2},
                         {BodyKind::Compact, 419, 483, 488, TextureNumber::CompactPaint, 3},
                         {BodyKind::Race, 420, 484, 489, TextureNumber::RacePaint, 4},
                         {BodyKind::Sedan, 421, 482, 492, TextureNumber::SedanPaint, 0},
                         {BodyKind::Van, 422, 486, 490, TextureNumber::VanPaint, 1},
                         {BodyKind::Police, 423, 500, 494, TextureNumber::PolicePaint},
                         {BodyKind::Hearse, 476, 487, 493, TextureNumber::HearsePaint}};

// Puts each panel on the skin by its place on the body, so neighbouring panels continue the same
// picture. It holds only a reference to the body, which must outlive it.
class SkinnedPainter : public BodyPainter {
public:
    SkinnedPainter(Body const& body, TextureNumber skin) : body_(body), skin_(skin) {}

    void Panel(Model& model, std::vector<Vec> const& points, Vec outward) override {
        // The direction of the panel, not its position, decides which view of the skin it takes.
        // All its points use that one view, so the texture does not jump within a panel.
        SkinView const view = ViewOf(Unit(outward));
        std::vector<Uv> texture;
        for (Vec const point : points) {
            auto const [column, row] = PlaceOnSkin(body_, view, point);
            // Rows of the skin count from the top and the texture coordinate from the bottom, so a
            // point a quarter of the way down gets .75.
            texture.push_back({column / kSkinSize, 1 - row / kSkinSize});
        }
        model.TexturedPolygon(points, texture, skin_, outward);
    }

private:
    Body const& body_;
    TextureNumber skin_;
};

// Soot, with rust where something glowed.
class BurntPainter : public BodyPainter {
public:
    void Panel(Model& model, std::vector<Vec> const& points, Vec outward) override {
        // Counted before the test, so panels 5, 10, 15 and so on are rusty. The pattern follows
        // the order in which hull and cabin hand over their panels.
        bool const rusty = ++panels_ % 5 == 0;
        model.Polygon(points, rusty ? Paint{Ramp::Brick, -5} : Paint{Ramp::Asphalt, -7}, outward);
    }

private:
    int panels_ = 0;
};

// A high wing in the colours of the boot.
void AddWing(Model& m, Body const& body, BodyPainter& painter) {
    // All heights start from the deck just before the tail, so the wing sits right on any body
    // that gets one.
    double const tail = body.Tail() + .2, deck = body.HeightAt(tail + 1.5), half = body.HalfWidthAt(tail + 2);
    for (double const side : {-1, 1}) {
        double const leg = side * .7 * half, end = side * half;
        // Legs begin .3 below the deck, so that no gap shows where it slopes.
        m.Box({leg - .12, deck - .3, tail + .8}, {leg + .12, deck + 1.6, tail + 2}, {Ramp::Asphalt, 1});
        m.Box({end - .1, deck + 1.4, tail}, {end + .1, deck + 2.1, tail + 2}, {Ramp::Asphalt, -3});
    }
    for (double const side : {-1, 1}) {
        // Underside and top of the blade, .25 apart, each facing its own way. On a deck 3 high
        // they lie at 4.6 and 4.85. They go through the painter, which finds their colours on the
        // skin at the tail.
        double const y = deck + (side > 0 ? 1.85 : 1.6);
        painter.Panel(m, {{-half, y, tail}, {half, y, tail}, {half, y, tail + 1.8}, {-half, y, tail + 1.8}},
                      {0, side, 0});
    }
    // Closes the blade at the back, between the same two heights.
    painter.Panel(m,
                  {{-half, deck + 1.6, tail},
                   {half, deck + 1.6, tail},
                   {half, deck + 1.85, tail},
                   {-half, deck + 1.85, tail}},
                  {0, 0, -1});
}

void AddSpareWheel(Model& m, Body const& body) {
    Model wheel;
    AddWheel(wheel, 1.6, .5);
    // The quarter turn lays the wheel flat against the tail instead of in the direction of travel.
    m.Put(wheel, {0, 3.6, body.Tail() - .1}, 90);
}

// Two rods behind the cabin, or on a roof that ends with the car, and the channel's pennant on one of them:
// every driver is on air.
void AddRabbitEars(Model& m, Body const& body, Channel channel) {
    CabinLevel const &belt = body.cabin[0], &roof = body.cabin[2];
    // A cabin that ends less than 2 before the tail leaves no space for the rods behind it. With
    // the tail at -8, a cabin that ends at -7 carries them on its roof, while one that ends at -4
    // has them on the body.
    bool const onRoof = belt.rear < body.Tail() + 2;
    double const z = onRoof ? roof.rear + .4 : belt.rear + .4, foot = onRoof ? roof.height : body.HeightAt(z),
                 top = roof.height + 3.4;
    for (double const side : {-1, 1})
        m.Line({1.2 * side, foot, z}, {3.1 * side, top, z - 1.2}, Entry(Ramp::Asphalt, 12));
    // The pennant hangs on the rod at +x only. It is drawn twice with opposite directions, so that
    // it shows from both sides.
    for (double const side : {-1, 1}) {
        m.Polygon({{3.1, top, z - 1.2}, {3.1, top - 1.5, z - 1.1}, {3.5, top - .9, z - 3.6}},
                  Glow(channel.ramp, channel.shade), Vec{side, 0, 0});
    }
}

Model MakeBody(CarRow const& row) {
    // The painter keeps a reference to this body, so it has to be declared first and live as long.
    Body const& body = BodyOf(row.kind);
    Model car;
    SkinnedPainter painter(body, row.paint);
    AddHull(car, body, painter, Detail::Full);
    AddCabin(car, body, painter);
    if (row.kind == BodyKind::Sport || row.kind == BodyKind::Race) AddWing(car, body, painter);
    if (row.kind == BodyKind::Compact) AddSpareWheel(car, body);
    if (row.channel) AddRabbitEars(car, body, kChannels[static_cast<std::size_t>(*row.channel)]);
    if (row.kind == BodyKind::Police) {
        CabinLevel const& roof = body.cabin[2];
        double const middle = (roof.rear + roof.front) / 2;
        // Lamps sit in the middle of the roof, with a gap of .6 between red and blue.
        car.Box({-2.7, roof.height, middle - .6}, {-.3, roof.height + 1, middle + .6}, Glow(Ramp::Red, 10.5));
        car.Box({.3, roof.height, middle - .6}, {2.7, roof.height + 1, middle + .6}, Glow(Ramp::Blue, 10.5));
    }
    return car;
}

// It tumbles about its middle.
Model MakeShell(CarRow const& row) {
    Body const& body = BodyOf(row.kind);
    Model shell;
    BurntPainter painter;
    // The painter is new for each shell, so its count of panels starts at 0 and rust falls on the
    // same panels whenever the shell is made.
    AddHull(shell, body, painter, Detail::Simple);
    AddCabin(shell, body, painter);
    Model centred;
    // Moves the origin up into the body: with a belt 4 high everything sinks by 2.
    centred.Put(shell, {0, -body.cabin[0].height / 2, 0});
    return centred;
}

Model MakeShadow(Body const& body) {
    std::vector<Vec> outline;
    // First one side of the waist in its order, then the other side backwards, so that the outline
    // runs once round the car. It is .3 wider than the body on each side and lies .1 above the
    // ground, clear of its plane.
    for (auto const& [z, halfWidth] : body.waist) outline.push_back({halfWidth + .3, .1, z});
    for (std::size_t point = body.waist.size(); point-- > 0;)
        outline.push_back({-body.waist[point].second - .3, .1, body.waist[point].first});
    // The engine wants convex faces: one for each stretch of the waist.
    Model shadow;
    // Point part on one side faces point last - part on the other. With 4 points in the waist last
    // is 7, and the first face takes 0, 1, 6 and 7. A waist of fewer than two points gives no
    // face.
    for (std::size_t part = 0; part + 1 < body.waist.size(); ++part) {
        std::size_t const last = outline.size() - 1;
        shadow.RecolouringPolygon(
            {outline[part], outline[part + 1], outline[last - part - 1], outline[last - part]},
            TextureNumber::Shadow, {0, 1, 0});
    }
    return shadow;
}

// A cage of light around the whole car.
Model MakeShield(Body const& body) {
    constexpr int bows = 6, parts = 10;
    Model shield;
    double const length = body.Nose() - body.Tail() + 3, middle = (body.Nose() + body.Tail()) / 2,
                 height = body.cabin[2].height + 1.5;
    // A point on the cage: along runs from -1 at the tail to 1 at the nose, and part goes from one
    // side over the top to the other. Bows get narrower towards the ends like an ellipse, but keep
    // at least a fifth of the height.
    auto const at = [&](double along, int part) {
        double const angle = std::numbers::pi * part / parts,
                     swell = std::sqrt(std::max(0., 1 - along * along));
        return Vec{(body.HalfWidthAt(0) + 2.5) * std::cos(angle) * swell,
                   height * std::sin(angle) * std::max(swell, .2), middle + along * length / 2};
    };
    for (int bow = 0; bow < bows; ++bow) {
        // Six bows stand at -1, -.6, -.2, .2, .6 and 1. The factor .94 below draws them in a
        // little, so the outer ones keep about a third of the width; at exactly 1 they would have
        // none.
        double const one = 2. * bow / (bows - 1) - 1, next = 2. * (bow + 1) / (bows - 1) - 1;
        for (int part = 0; part < parts; ++part) {
            shield.Spark(at(.94 * one, part), at(.94 * one, part + 1));
            // Only every second point is joined to the next bow, and the last bow has none to
            // join.
            if (bow + 1 < bows && part % 2 == 0) shield.Spark(at(.94 * one, part), at(.94 * next, part));
        }
    }
    return shield;
}

}  // namespace

void AddCars(Catalogue& catalogue) {
    // Only registers makers; a model is built when the catalogue is asked for it. That is why a
    // lambda may refer to the table but must copy anything that lives in this function.
    for (CarRow const& row : kCars) {
        catalogue.Add(row.body, [&row] { return MakeBody(row); });
        catalogue.Add(row.shell, [&row] { return MakeShell(row); });
        catalogue.Add(row.shadow, [&row] { return MakeShadow(BodyOf(row.kind)); });
    }
    // One pair of wheels for each body that players buy: front, then rear.
    constexpr BodyKind wheels[]{BodyKind::Sport, BodyKind::Compact, BodyKind::Race, BodyKind::Sedan,
                                BodyKind::Van};
    // Each pair takes two numbers, front first: the sport car has 408 and 409, the van 416 and
    // 417. The order of the list above therefore fixes the numbers.
    for (int pair = 0; pair < 5; ++pair) {
        auto const add = [&](int id, double radius) {
            // The radius is captured by value, because the parameter is gone when the maker runs.
            catalogue.Add(id, [radius] {
                Model wheel;
                AddWheel(wheel, radius);
                return wheel;
            });
        };
        add(408 + 2 * pair, BodyOf(wheels[pair]).frontWheel);
        add(409 + 2 * pair, BodyOf(wheels[pair]).rearWheel);
    }
    struct Shield {
        int id;
        BodyKind kind;
    };
    // The sedan has two shields, 471 and 499. Each entry is copied into its maker, since the list
    // ends with the loop.
    for (Shield const shield : {Shield{471, BodyKind::Sedan},
                                {495, BodyKind::Compact},
                                {496, BodyKind::Race},
                                {497, BodyKind::Van},
                                {498, BodyKind::Sport},
                                {499, BodyKind::Sedan}}) {
        catalogue.Add(shield.id, [shield] { return MakeShield(BodyOf(shield.kind)); });
    }
}

}  // namespace content
