// Roads in the air: highways, their ramps and corners, and bridges. A deck lies 32 feet above its tile.
//
// Cars look for the highest surface below 34 feet, so nothing may lie between a deck and that height, and
// what crosses above a deck needs an underside.
#include <algorithm>

#include "content/models/catalogue.h"
#include "content/models/sweep.h"

namespace content {
namespace {

constexpr double kHalf = 32, kDeck = 32, kThick = 5;
constexpr Paint kConcrete{Ramp::Concrete, -1};

constexpr Strip kLanes[]{{-32, -27, Soil::Kerb, .5, .8125},
                         {-27, -2, Soil::Asphalt, 0, 1.5625},
                         {-2, 2, Soil::Lane, .375, .625},
                         {2, 27, Soil::Asphalt, 0, 1.5625},
                         {27, 32, Soil::Kerb, .8125, .5}};

enum class Underside { Seen, Open };

void AddPlate(Model& m, double half, double height, Underside underside) {
    if (underside == Underside::Open) return;
    m.Plate({-half, height, -half}, {half, height, half}, {Ramp::Concrete, 0}, -1);
}

// It has no top: from above one would see it through the deck.
void AddPillar(Model& m, double x, double z, double top = kDeck - kThick) {
    constexpr double half = 2.5;
    for (double const side : {-1, 1}) {
        m.Plate({x - half, 0, z + side * half}, {x + half, top, z + side * half}, kConcrete, side);
        m.Plate({x + side * half, 0, z - half}, {x + side * half, top, z + half}, kConcrete, side);
    }
}

// A deck along z, with its sides and its underside.
void AddDeck(Model& m, double half = kHalf, double height = kDeck, Underside underside = Underside::Seen) {
    std::vector<Station> const line = Straight({0, height, -half}, {0, height, half});
    if (half == kHalf) {
        Sweep(m, kLanes, line);
    } else {
        Model lane;
        Sweep(lane, kLanes, line);
        for (double const x : {-kHalf, kHalf}) m.Put(lane, {x, 0, 0});
    }
    for (double const side : {-half, half}) SweepWall(m, line, side, -kThick, 0, kConcrete);
    AddPlate(m, half, height - kThick, underside);
}

// Reflectors, which the night shows. Ramps lead in between them.
void AddPosts(Model& m) {
    for (double const x : {-30.5, 30.5}) {
        for (double const z : {-16, 16}) {
            m.Line({x, kDeck, z}, {x, kDeck + 1.8, z}, Entry(Ramp::Concrete, 13));
            for (double const side : {-1, 1}) {
                m.Plate({x - .35, kDeck + 1.8, z}, {x + .35, kDeck + 2.6, z}, Glow(Ramp::Fire, 11), side);
            }
        }
    }
}

Model Highway() {
    Model m;
    for (double const x : {-26, 26}) AddPillar(m, x, -26);
    AddDeck(m);
    AddPosts(m);
    return m;
}

// Over a street that runs across; its pillars stand on the outer pavement.
Model HighwayOverStreet(double outer) {
    constexpr Strip street[]{{-32, -16, Soil::Kerb, kFirstColumn, kLastColumn},
                             {-16, 16, Soil::Asphalt, 0, 2},
                             {16, 32, Soil::Kerb, kLastColumn, kFirstColumn}};
    Model m;
    Sweep(m, street, Straight({-kHalf, 0, 0}, {kHalf, 0, 0}));
    for (double const z : {-26, 26}) AddPillar(m, outer * 26, z);
    AddDeck(m);
    return m;
}

// All lanes meet here.
void AddSquare(Model& m, double half, double height, Underside underside) {
    m.Floor(-half, -half, half, half, height, Soil::Hatching);
    std::vector<Station> const edge = Straight({0, height, -half}, {0, height, half});
    for (int side = 0; side < 4; ++side) {
        Model wall;
        SweepWall(wall, edge, half, -kThick, 0, kConcrete);
        m.Put(wall, {}, 90 * side);
    }
    AddPlate(m, half, height - kThick, underside);
}

Model Corner() {
    Model m;
    AddPillar(m, 0, 0);
    AddSquare(m, kHalf, kDeck, Underside::Seen);
    return m;
}

// The outer tile of a corner: half a deck, cut off from the west to the south, and a lamp over the rest.
Model LampCorner(int quarters) {
    Model m;
    Vec const west{-kHalf, kDeck, kHalf}, north{kHalf, kDeck, kHalf}, south{kHalf, kDeck, -kHalf};
    std::vector<Uv> texture;
    for (Vec const point : {west, north, south}) texture.push_back({point.x / 16, -point.z / 16});
    m.TiledPolygon({west, north, south}, texture, TileOf(Soil::Hatching), {0, 1, 0});
    Vec const down{0, kThick, 0};
    m.Polygon({west, south, south - down, west - down}, kConcrete, Vec{-1, 0, -1});
    AddPillar(m, 16, 16);
    Vec const foot{-14, 0, -14};
    // In two pieces, as the deck hides the lower one.
    m.Lathe(foot, {{1.2, 0}, {.94, kDeck - kThick}, {.6, 62}}, {Ramp::Asphalt, 1}, 5);
    m.Box(foot + Vec{-4, 62, -1}, foot + Vec{4, 64, 1}, {Ramp::Asphalt, 2});
    // Its light on the ground, which only the night shows.
    std::vector<Vec> pool;
    for (int side = 0; side < 10; ++side) pool.push_back(foot + Turned({17, .1, 0}, 36 * side));
    m.LightPool(pool);
    return m.TurnedBy(90 * quarters);
}

// Climbs from a street to the highway in a quarter turn: from the east to the north, or down the same way.
Model OnRamp(int quarters, bool climbs) {
    std::vector<Station> line = QuarterTurn(kHalf, {kHalf, 0, kHalf}, 0);
    for (std::size_t part = 0; part < line.size(); ++part) {
        double const way = static_cast<double>(part) / static_cast<double>(line.size() - 1);
        line[part].at.y = kDeck * (climbs ? way : 1 - way);
    }
    Model m;
    SweepWall(m, line, -kHalf, -kDeck, 0, kConcrete);
    for (Face& face : m.faces)
        for (Vec& point : face.points) point.y = std::max(point.y, 0.);
    Sweep(m, kLanes, line);
    return m.TurnedBy(90 * quarters);
}

// Two tiles long and wide: a highway that climbs a level towards one side.
Model HighwaySlope(int quarters) {
    Model m;
    AddDeck(m, 2 * kHalf);
    Raise(m, [](Vec point) { return 16 + point.z / 4; });  // high in the north
    for (double const x : {-52, 0, 52}) AddPillar(m, x, -40), AddPillar(m, x, 40, kDeck - kThick + 26);
    return m.TurnedBy(90 * quarters);
}

// Reinforced bridges lie another level higher. One looks up through the girders: an underside would count as
// a roof.
Model HighBridge(bool isTower) {
    Model m;
    if (isTower) {
        for (double const x : {-60, 60})
            m.Box({x - 4, 0, -6}, {x + 4, 2 * kDeck - kThick, 6}, {Ramp::Red, -2});
    }
    AddDeck(m, 2 * kHalf, 2 * kDeck, Underside::Open);
    for (double const x : {-62, 62}) {
        for (int part = 0; part < 8; ++part) {
            double const z = -64 + 16. * part, low = 2 * kDeck, high = low + 12;
            m.Line({x, part % 2 ? high : low, z}, {x, part % 2 ? low : high, z + 16}, Entry(Ramp::Red, 8));
        }
        m.Line({x, 2 * kDeck + 12, -64}, {x, 2 * kDeck + 12, 64}, Entry(Ramp::Red, 8));
    }
    return m;
}

// A low parapet that is all side and no top.
void AddRailing(Model& m, Paint paint) {
    std::vector<Station> const line = Straight({0, kDeck, -kHalf}, {0, kDeck, kHalf});
    for (double const side : {-31.5, 31.5}) {
        SweepWall(m, line, side, 0, 1.9, paint);
        std::vector<Station> const back = Straight({0, kDeck, kHalf}, {0, kDeck, -kHalf});
        SweepWall(m, back, -side, 0, 1.9, paint);
    }
}

// In two pieces, as the deck hides the lower one.
void AddTowerLeg(Model& m, Vec const& low, Vec const& high, Paint paint) {
    m.Box(low, {high.x, kDeck - kThick, high.z}, paint);
    m.Box({low.x, kDeck, low.z}, high, paint);
}

// Five of them make a span, with its towers on the third.
Model Suspension(int piece) {
    constexpr Paint steel{Ramp::Fire, -2};
    Model m;
    AddDeck(m);
    AddRailing(m, steel);
    auto const cable = [&](double tiles) {
        double const away = std::abs(tiles) / 2.5 - 1;
        return kDeck + 5 + 62 * away * away;
    };
    std::uint8_t const colour = Entry(Ramp::Fire, 7);
    for (double const x : {-30, 30}) {
        for (int part = 0; part < 4; ++part) {
            double const low = -kHalf + 16. * part, high = low + 16;
            auto const height = [&](double z) { return cable(piece - 2 + z / 64); };
            m.Line({x, height(low), low}, {x, height(high), high}, colour);
            m.Line({x, kDeck, low + 8}, {x, height(low + 8), low + 8}, colour);
        }
    }
    if (piece != 2) return m;
    for (double const x : {-30, 30}) AddTowerLeg(m, {x - 2, 0, -3}, {x + 2, kDeck + 68, 3}, steel);
    for (double const y : {34., 62.}) m.Box({-28, kDeck + y, -1.5}, {28, kDeck + y + 4, 1.5}, steel);
    for (double const x : {-30, 30}) m.BlinkingLamp({x, kDeck + 70, 0}, 249);
    return m;
}

Model Causeway() {
    Model m;
    for (double const x : {-22, 22}) m.Lathe({x, 0, 0}, {{3, 0}, {3, kDeck - kThick}}, kConcrete, 6);
    AddDeck(m);
    AddRailing(m, kCream);
    return m;
}

// The towers between which a span is lifted.
Model LiftTower() {
    Model m = Causeway();
    for (double const x : {-29, 29}) AddTowerLeg(m, {x - 3, 0, -5}, {x + 3, kDeck + 52, 5}, {Ramp::Teal, -2});
    m.Box({-26, kDeck + 42, -5}, {26, kDeck + 52, 5}, {Ramp::Teal, 0});
    for (double const x : {-29, 29}) m.BlinkingLamp({x, kDeck + 54, 0}, 249);
    return m;
}

// A deck for rails, 32 feet wide; its raised part is a truss.
Model RailBridge() {
    constexpr Strip track[]{
        {-16, -8, Soil::Gravel, 0, .5}, {-8, 8, Soil::Track, 0, 1}, {8, 16, Soil::Gravel, 0, .5}};
    Model m;
    for (double const x : {-11, 11}) m.Lathe({x, 0, 0}, {{2, 0}, {2, kDeck - kThick}}, kConcrete, 6);
    std::vector<Station> const line = Straight({0, kDeck, -kHalf}, {0, kDeck, kHalf});
    Sweep(m, track, line);
    SweepRails(m, line, Seen::Near);
    for (double const side : {-16, 16}) {
        SweepWall(m, line, side, -kThick, 0, {Ramp::Brick, -2});
        for (int part = 0; part < 4; ++part) {
            double const z = -kHalf + 16. * part;
            m.Line({side, kDeck, z}, {side, kDeck + 14, z + 8}, Entry(Ramp::Brick, 7));
            m.Line({side, kDeck + 14, z + 8}, {side, kDeck, z + 16}, Entry(Ramp::Brick, 7));
        }
        m.Line({side, kDeck + 14, -kHalf}, {side, kDeck + 14, kHalf}, Entry(Ramp::Brick, 7));
    }
    return m;
}

Model HighWires() {
    Model m;
    m.Lathe({}, {{3, 0}, {1, 60}, {0, 61}}, {Ramp::Asphalt, 1}, 4);
    m.Box({-9, 52, -.6}, {9, 53.4, .6}, {Ramp::Asphalt, 1});
    for (double const x : {-8, 0, 8}) m.Line({x, 53.4, -kHalf}, {x, 53.4, kHalf}, 52);
    m.BlinkingLamp({0, 62, 0}, 249);
    return m;
}

}  // namespace

void AddDecks(Catalogue& catalogue) {
    // A piece along z, and the same along x.
    auto const pair = [&](int along, int across, std::function<Model()> make) {
        catalogue.Add(along, make);
        catalogue.Add(across, [make] { return make().TurnedBy(90); });
    };
    pair(247, 248, Highway);
    pair(249, 250, [] { return HighwayOverStreet(1); });
    pair(461, 462, [] { return HighwayOverStreet(-1); });

    struct Ramp2 {
        int quarters;
        bool climbs;
    };
    constexpr Ramp2 ramps[]{{0, true}, {2, false}, {3, false}, {3, true},
                            {2, true}, {0, false}, {1, false}, {1, true}};
    for (int number = 0; number < 8; ++number) {
        catalogue.Add(251 + number, [ramp = ramps[number]] { return OnRamp(ramp.quarters, ramp.climbs); });
    }
    constexpr int highSides[]{3, 0, 1, 2};  // west, north, east, south
    for (int slope = 0; slope < 4; ++slope)
        catalogue.Add(259 + slope, [turn = highSides[slope]] { return HighwaySlope(turn); });
    for (int number = 463; number <= 470; ++number) catalogue.Add(number, Corner);
    for (int corner = 0; corner < 4; ++corner)
        catalogue.Add(385 + corner, [corner] { return LampCorner(corner); });
    catalogue.Add(267, [] {
        Model m;
        for (double const x : {-52, 52})
            for (double const z : {-52, 52}) AddPillar(m, x, z);
        AddSquare(m, 2 * kHalf, kDeck, Underside::Seen);
        return m;
    });

    pair(276, 277, [] { return HighBridge(true); });
    for (int piece = 0; piece < 5; ++piece) {
        catalogue.Add(102 + 2 * piece, [piece] { return Suspension(piece); });
        // Along x they are counted toward the west.
        catalogue.Add(103 + 2 * piece, [piece] { return Suspension(piece).TurnedBy(-90); });
    }
    pair(100, 101, Causeway);
    pair(112, 113, LiftTower);
    pair(114, 115, RailBridge);
    pair(116, 117, HighWires);
}

}  // namespace content
