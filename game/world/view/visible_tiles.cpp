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

// The part of the ground that the picture can show: a wedge that begins a little behind the camera.
class Wedge {
public:
    explicit Wedge(Eye const& eye) {
        double const heading = std::atan2(eye.direction.x.ToDouble(), eye.direction.z.ToDouble());
        Angle const pitch = eye.Pitch();
        double const halfAngle = (pitch <= 500_fx || pitch >= 800_fx ? 32.5 : 45) * kDegree;
        double const back = 64.0 * (eye.heightAboveGround / 90 + 2);
        apexX_ = eye.position.x.ToDouble() - back * std::sin(heading);
        apexZ_ = eye.position.z.ToDouble() - back * std::cos(heading);
        edges_[0] = {std::cos(heading - halfAngle), -std::sin(heading - halfAngle)};
        edges_[1] = {-std::cos(heading + halfAngle), std::sin(heading + halfAngle)};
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

// Tiles are taken line by line toward the camera, each line from both ends toward the tile straight ahead of
// the camera. The lines lie across the axis that is nearest to the direction of view.
class LineOrder {
public:
    LineOrder(Eye const& eye, std::vector<Tile>& tiles)
        : tiles_(tiles),
          camera_(eye.CameraTile()),
          half_(eye.windowSide / 2),
          rows_(Abs(eye.direction.z) >= Abs(eye.direction.x)),
          toward_((rows_ ? eye.direction.z > Fixed() : eye.direction.x < Fixed()) ? 1 : -1) {
        Wedge const wedge(eye);
        for (int line = 0; line < 2 * half_ + 1; ++line) {
            Span& span = spans_[line];
            span = {half_ + 1, -half_ - 1};
            for (int place = -half_; place <= half_; ++place) {
                if (!wedge.Touches(TileAt(line, place))) continue;
                span.first = std::min(span.first, place);
                span.last = place;
            }
        }
    }

    void List() {
        for (int line = 0; line < 2 * half_ + 1; ++line) Advance(line, half_ + 1, -half_ - 1);
    }

private:
    // What is left of a line. Places count from the one straight ahead, which is 0.
    struct Span {
        int first, last;
    };

    // Line 0 is the farthest, line half_ the camera's own.
    Tile TileAt(int line, int place) const {
        int const ahead = (line - half_) * toward_;
        return camera_ + (rows_ ? Tile{place, ahead} : Tile{ahead, place});
    }
    int LineOf(Tile tile) const {
        return half_ + ((rows_ ? tile.y - camera_.y : tile.x - camera_.x) * toward_);
    }
    int PlaceOf(Tile tile) const { return rows_ ? tile.x - camera_.x : tile.y - camera_.y; }

    // Lists the places of a line that are farther out than a building from `first` to `last`.
    void Advance(int line, int first, int last) {
        Span& span = spans_[line];
        while (span.first <= span.last && span.first < first && span.first < 0)
            Put(TileAt(line, span.first++));
        while (span.first <= span.last && span.last > last && span.last > 0) Put(TileAt(line, span.last--));
        if (span.first == 0 && span.last == 0 && first > 0 && last < 0) {
            span.last = -1;
            Put(TileAt(line, 0));
        }
    }

    void Put(Tile tile) {
        CityCell const& cell = CellAt(tile);
        bool const isLargeModel = cell.size > 1 && cell.objects;
        if (isLargeModel) ListBehind(cell);
        if (isLargeModel && !(cell.flags & CellFlag::kBuilding)) return PutGroundOf(cell);
        tiles_.push_back(tile);
    }

    // The ground is seen on all tiles below a highway.
    void PutGroundOf(CityCell const& highway) {
        std::size_t const first = tiles_.size();
        for (int x = 0; x < highway.size; ++x) {
            for (int y = 0; y < highway.size; ++y) tiles_.push_back(FirstTileOf(highway) + Tile{x, y});
        }
        std::ranges::sort(std::span(tiles_).subspan(first), std::less(),
                          [this](Tile tile) { return std::pair(LineOf(tile), -std::abs(PlaceOf(tile))); });
    }

    // Everything that lies beside a large model, seen from the camera, comes before it. Its other tiles don't
    // come by themselves.
    void ListBehind(CityCell const& large) {
        Tile const corner = FirstTileOf(large);
        int const firstPlace = PlaceOf(corner), lastPlace = firstPlace + large.size - 1;
        int const oneEnd = LineOf(corner), otherEnd = oneEnd + (large.size - 1) * toward_;
        int const firstLine = std::max(0, std::min(oneEnd, otherEnd));
        int const lastLine = std::min(2 * half_, std::max(oneEnd, otherEnd));
        // On the left only what lies further left is hidden, and so on the right.
        int const hiddenBelow = firstPlace <= 0 ? firstPlace : -half_ - 1;
        int const hiddenAbove = lastPlace >= 0 ? lastPlace : half_ + 1;
        for (int line = firstLine; line <= lastLine; ++line) Advance(line, hiddenBelow, hiddenAbove);
        for (int line = firstLine; line <= lastLine; ++line) {
            Span& span = spans_[line];
            if (firstPlace <= 0) span.first = std::max(span.first, lastPlace + 1);
            if (lastPlace >= 0) span.last = std::min(span.last, firstPlace - 1);
        }
    }

    std::vector<Tile>& tiles_;
    Tile camera_;
    int half_;
    bool rows_;   // lines are rows of equal y, else columns of equal x
    int toward_;  // the change of y or x from a line to the next nearer one
    std::array<Span, kMaxWindow> spans_;
};

// Seen from above all tiles around the camera lean away from it.
void ListSquare(Eye const& eye, std::vector<Tile>& tiles) {
    int const half = std::min(eye.heightAboveGround / kLevelHeight + 5, eye.windowSide) / 2;
    Tile const camera = eye.CameraTile();
    for (int x = -half; x <= half; ++x) {
        for (int y = -half; y <= half; ++y) tiles.push_back(camera + Tile{x, y});
    }
    auto const farness = [&](Tile tile) {
        int const x = std::abs(tile.x - camera.x), y = std::abs(tile.y - camera.y);
        return std::pair(std::max(x, y), std::min(x, y));
    };
    std::ranges::sort(tiles, std::greater(), farness);
}

}  // namespace

Angle Eye::Pitch() const {
    return FixedAtan2(-direction.y, FixedLength({direction.x, Fixed(), direction.z}));
}

bool Eye::LooksStraightDown() const {
    return Pitch() >= 800_fx && Pitch() <= 900_fx;
}

void ListVisibleTiles(Eye const& eye, std::vector<Tile>& tiles) {
    tiles.clear();
    if (eye.LooksStraightDown()) return ListSquare(eye, tiles);
    LineOrder(eye, tiles).List();
}

}  // namespace tarmavox
