// Rails: a bed of gravel 16 feet wide on the ground of the tile, or on a bank where that isn't level.
#include "content/models/catalogue.h"
#include "content/models/sweep.h"

namespace content {
namespace {

constexpr double kHalf = 32;
constexpr Strip kBed[]{{-8, 8, Soil::Track, kFirstColumn, kLastColumn}};

// Where tracks meet, all rails lie on all beds.
struct Track {
    Model bed, rails;

    Track(std::vector<Station> const& line, Seen seen) {
        Sweep(bed, kBed, line);
        SweepRails(rails, line, seen);
    }
    void Join(Track const& other, double turn) {
        bed.Put(other.bed, {}, turn);
        rails.Put(other.rails, {}, turn);
    }
    Model Whole() const {
        Model whole = bed;
        whole.Put(rails, {});
        return whole;
    }
    // The game shows the bank on slopes.
    Model WithBank() const {
        Model level;
        level.Floor(-kHalf, -kHalf, kHalf, kHalf, 0, Soil::Grass);
        Model whole = WithSkirt(level);
        for (Face& face : whole.faces) face.flags |= tarmavox::FaceFlag::kHidden;
        whole.Put(Whole(), {});
        return whole;
    }
};

Track StraightTrack(Seen seen) {
    return {Straight({0, 0, -kHalf}, {0, 0, kHalf}), seen};
}

// From the north to the east.
Track CurvedTrack(Seen seen) {
    return {QuarterTurn(kHalf, {kHalf, 0, kHalf}, 0), seen};
}

// On a dam, for where it leads to a bridge.
Model SlopedTrack(int quarters, Seen seen) {
    Model track;
    track.Floor(-kHalf, -kHalf, kHalf, kHalf, 0, Soil::Grass);
    track.Put(StraightTrack(seen).Whole(), {}, quarters % 2 ? 0 : 90);
    return Sloped(track, quarters);
}

// Straight on, and a curve to every side that leaves.
Model Switch(int quarters, Seen seen) {
    Track track = CurvedTrack(seen);
    track.Join(CurvedTrack(seen), -90);
    track.Join(StraightTrack(seen), 90);
    return track.WithBank().TurnedBy(90 * quarters);
}

Model CrossedTracks(Seen seen) {
    Track track = StraightTrack(seen);
    track.Join(StraightTrack(seen), 90);
    return track.WithBank();
}

// What stands where a street along z crosses rails along x: planks between the rails, and pairs of lamps. The
// game shows them lit, in turns, while a train is near.
Model LevelCrossing() {
    Model m;
    m.Floor(-16, -5, 16, 5, .1, Soil::Asphalt);
    for (double const side : {-1, 1}) {
        Vec const foot{18 * side, 0, 12 * side};
        m.Box(foot + Vec{-.4, 0, -.4}, foot + Vec{.4, 11, .4}, kCream);
        m.Box(foot + Vec{-2.4, 11, -.4}, foot + Vec{2.4, 13, .4}, {Ramp::Asphalt, -6});
        for (double const lamp : {-1.5, 1.5}) {
            Vec const middle = foot + Vec{lamp, 12, .5 * side};
            m.Plate(middle - Vec{.6, .6, 0}, middle + Vec{.6, .6, 0}, {Ramp::Red, -3}, side);
            Vec const lit = middle + Vec{0, 0, .1 * side};
            m.Plate(lit - Vec{.8, .8, 0}, lit + Vec{.8, .8, 0}, Glow(Ramp::Red, 10.5), side);
            m.faces.back().flags |= tarmavox::FaceFlag::kHidden;
        }
    }
    return m;
}

}  // namespace

void AddRails(Catalogue& catalogue) {
    auto const add = [&](int near, int far, std::function<Model(Seen)> make) {
        catalogue.Add(near, [make] { return make(Seen::Near); });
        catalogue.Add(far, [make] { return make(Seen::Far); });
    };
    add(44, 70, [](Seen seen) { return StraightTrack(seen).WithBank(); });
    add(45, 71, [](Seen seen) { return StraightTrack(seen).WithBank().TurnedBy(90); });
    for (int turn = 0; turn < 4; ++turn) {
        add(46 + turn, 76 + turn,
            [turn](Seen seen) { return CurvedTrack(seen).WithBank().TurnedBy(90 * turn); });
        add(50 + turn, 72 + turn, [turn](Seen seen) { return SlopedTrack(turn, seen); });
        add(54 + turn, 80 + turn, [turn](Seen seen) { return Switch(turn, seen); });
    }
    add(58, 84, CrossedTracks);
    catalogue.Add(517, LevelCrossing);
    catalogue.Add(518, [] { return LevelCrossing().TurnedBy(90); });
}

}  // namespace content
