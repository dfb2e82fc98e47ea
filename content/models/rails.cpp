// Rails: a bed of gravel 16 feet wide on the ground of the tile.
#include "content/models/catalogue.h"
#include "content/models/sweep.h"

namespace content {
namespace {

constexpr double kHalf = 32;
constexpr Strip kTrack[]{{-8, 8, Soil::Track, 0, kLastColumn}};

Model StraightTrack() {
    Model track;
    Sweep(track, kTrack, Straight({0, 0, -kHalf}, {0, 0, kHalf}));
    return track;
}

// From the north to the east.
Model CurvedTrack() {
    Model track;
    Sweep(track, kTrack, QuarterTurn(kHalf, {kHalf, 0, kHalf}, 0));
    return track;
}

Model SlopedTrack(int quarters) {
    Vec const up = Turned({-1, 0, 0}, 90 * quarters);
    Model track;
    track.Put(StraightTrack(), {}, quarters % 2 ? 0 : 90);
    Raise(track, [&](Vec point) { return 16 + .5 * (up.x * point.x + up.z * point.z); });
    return track;
}

// Straight on, and a curve to every side that leaves.
Model Switch(int quarters) {
    Model track;
    track.Put(CurvedTrack(), {}, 0);
    track.Put(CurvedTrack(), {}, -90);
    track.Put(StraightTrack(), {}, 90);
    return track.TurnedBy(90 * quarters);
}

Model CrossedTracks() {
    Model track = StraightTrack();
    track.Put(StraightTrack(), {}, 90);
    return track;
}

// What stands where a street along z crosses rails along x: planks between the rails, and lamps that warn.
Model LevelCrossing() {
    Model m;
    m.Floor(-16, -5, 16, 5, .1, Soil::Asphalt);
    for (double const side : {-1, 1}) {
        Vec const foot{18 * side, 0, 12 * side};
        m.Box(foot + Vec{-.4, 0, -.4}, foot + Vec{.4, 11, .4}, kCream);
        m.Box(foot + Vec{-2.4, 11, -.4}, foot + Vec{2.4, 13, .4}, {Ramp::Asphalt, -6});
        for (double const lamp : {-1.5, 1.5}) m.BlinkingLamp(foot + Vec{lamp, 12, .6 * side}, 249);
    }
    return m;
}

}  // namespace

void AddRails(Catalogue& catalogue) {
    // Every piece is also its own far model.
    auto const add = [&](int near, int far, std::function<Model()> make) {
        catalogue.Add(near, make);
        catalogue.Add(far, make);
    };
    add(44, 70, StraightTrack);
    add(45, 71, [] { return StraightTrack().TurnedBy(90); });
    for (int turn = 0; turn < 4; ++turn) {
        add(46 + turn, 76 + turn, [turn] { return CurvedTrack().TurnedBy(90 * turn); });
        add(50 + turn, 72 + turn, [turn] { return SlopedTrack(turn); });
        add(54 + turn, 80 + turn, [turn] { return Switch(turn); });
    }
    add(58, 84, CrossedTracks);
    catalogue.Add(517, LevelCrossing);
    catalogue.Add(518, [] { return LevelCrossing().TurnedBy(90); });
}

}  // namespace content
