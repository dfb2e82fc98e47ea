#include "game/world/view/visible_tiles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <span>
#include <utility>

#include "game/world/cells.h"
#include "game/world/land/terrain.h"

namespace tarmavox {
namespace {

constexpr int kMaxWindow = 61;
constexpr double kDegree = 3.14159265358979 / 180;

// The part of the ground that the picture can show. It begins behind the camera, the farther the higher that
// is: who looks straight down sees as much of what is behind as of what is ahead.
class Wedge {
public:
    explicit Wedge(Eye const& eye) {
        constexpr double kHalfAngle = 32.5 * kDegree;
        double const heading = std::atan2(eye.direction.x.ToDouble(), eye.direction.z.ToDouble());
        double const back = 128 + 1.4 * eye.heightAboveGround;
        apexX_ = eye.position.x.ToDouble() - back * std::sin(heading);
        apexZ_ = eye.position.z.ToDouble() - back * std::cos(heading);
        edges_[0] = {std::cos(heading - kHalfAngle), -std::sin(heading - kHalfAngle)};
        edges_[1] = {-std::cos(heading + kHalfAngle), std::sin(heading + kHalfAngle)};
    }

    // Whether any part of the tile lies on the inner side of both edges.
    bool Touches(Tile tile) const {
        GroundPoint const centre = TileCentre(tile);
        double const x = centre.x.ToDouble() - apexX_, z = centre.z.ToDouble() - apexZ_;
        return std::ranges::all_of(edges_, [&](Normal const& inward) {
            return x * inward.x + z * inward.z + 32 * (std::abs(inward.x) + std::abs(inward.z)) >= 0;
        });
    }

private:
    struct Normal {
        double x, z;
    };
    double apexX_, apexZ_;
    std::array<Normal, 2> edges_;
};

// Lines of sight run outward from the camera's tile to all sides, however steeply one looks down. A tile is
// listed after all that they reach through it.
class SightOrder {
public:
    SightOrder(Eye const& eye, std::vector<Tile>& tiles)
        : tiles_(tiles), camera_(eye.CameraTile()), half_(eye.windowSide / 2), wedge_(eye) {
        Vector3 const& look = eye.direction;
        ahead_ = Abs(look.z) >= Abs(look.x) ? (look.z > Fixed() ? 0 : 2) : (look.x > Fixed() ? 1 : 3);
    }

    // False when large buildings stand in a ring around the camera, each before the next. Then one of them
    // has been put in pieces, and all must be listed anew.
    bool List() {
        List(camera_, nullptr);
        return !hasRing_;
    }

private:
    enum class State : std::uint8_t { Waiting, Begun, Done };

    State* StateOf(Tile tile) {
        int const side = 2 * half_ + 1, column = tile.x - camera_.x + half_, row = tile.y - camera_.y + half_;
        bool const isInWindow = column >= 0 && column < side && row >= 0 && row < side;
        return isInWindow ? &states_[row * side + column] : nullptr;
    }

    // `large` is the last large building on the way from the camera.
    void List(Tile tile, CityCell* large) {
        State* const state = StateOf(tile);
        if (!state || *state == State::Done || hasRing_) return;
        if (*state == State::Begun) {
            large->flags |= CellFlag::kInPieces;
            hasRing_ = true;
            return;
        }
        *state = State::Done;
        if (!wedge_.Touches(tile)) return;
        CityCell& cell = CellAt(tile);
        bool const isWhole = IsDrawnWhole(cell);
        Tile const corner = isWhole ? FirstTileOf(cell) : tile;
        int const size = isWhole ? cell.size : 1;
        Mark(corner, size, State::Begun);
        // So what doesn't hide one another comes in lines, the farthest first.
        constexpr int kAhead = 0, kBehind = 2, kLeft = 3, kRight = 1;
        for (int const turn : {kAhead, kBehind, kLeft, kRight})
            ListBeyond(corner, size, kDirectionSteps[(ahead_ + turn) % 4], isWhole ? &cell : large);
        Mark(corner, size, State::Done);
        Put(corner, size, cell.flags & CellFlag::kBuilding);
    }

    void Mark(Tile corner, int size, State state) {
        for (int x = 0; x < size; ++x)
            for (int y = 0; y < size; ++y)
                if (State* const its = StateOf(corner + Tile{x, y})) *its = state;
    }

    // What lies along one side of a square of tiles, unless that side looks toward the camera.
    void ListBeyond(Tile corner, int size, Tile step, CityCell* large) {
        auto const place = [size](int way, int i) { return way > 0 ? size : way < 0 ? -1 : i; };
        for (int i = 0; i < size; ++i) {
            Tile const next = corner + Tile{place(step.x, i), place(step.y, i)};
            if ((next.x - camera_.x) * step.x + (next.y - camera_.y) * step.y > 0) List(next, large);
        }
    }

    // A building hides the ground that it stands on. Below a highway the ground is seen on all tiles.
    void Put(Tile corner, int size, bool isBuilding) {
        std::size_t const first = tiles_.size();
        for (int x = 0; x < size; ++x)
            for (int y = 0; y < size; ++y) tiles_.push_back(corner + Tile{x, y});
        if (size == 1) return;
        std::ranges::sort(std::span(tiles_).subspan(first), std::greater(), [this](Tile tile) {
            return std::abs(tile.x - camera_.x) + std::abs(tile.y - camera_.y);
        });
        if (isBuilding) tiles_.resize(first + 1);
    }

    std::vector<Tile>& tiles_;
    Tile camera_;
    int half_;
    int ahead_;  // the direction that is nearest to where one looks
    Wedge wedge_;
    std::array<State, kMaxWindow * kMaxWindow> states_{};
    bool hasRing_ = false;
};

}  // namespace

void ListVisibleTiles(Eye const& eye, std::vector<Tile>& tiles) {
    for (Tile const tile : tiles) CellAt(tile).flags &= ~CellFlag::kInPieces;
    do tiles.clear();
    while (!SightOrder(eye, tiles).List());
}

}  // namespace tarmavox
