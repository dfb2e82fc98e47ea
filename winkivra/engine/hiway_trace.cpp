// The way that a highway takes over hills and across what lies there.
#include <algorithm>

#include "winkivra/engine/highways.h"
#include "winkivra/engine/trace.h"

namespace winkivra {
namespace {

using tarmavox::IsHighwaySlope;
using tarmavox::kTileWater;

// Something to be crossed, or a highway that crosses it already. There is no room for a curve or a slope.
constexpr bool IsCrossing(int code) {
    return !IsBareLand(code) && (!IsHighway(code) || (tarmavox::IsStraightHighway(code) && code > kAlongX));
}
// Only straight wires, roads and rails can be crossed, and only squarely.
constexpr bool CanCross(int code, int direction) {
    return IsHighway(code) ? (code & 1) != IsAlongX(direction) : StraightAxis(code) == AxisAcross(direction);
}

template <typename Test>
bool AnyTile(City const& city, Tile block, Test test) {
    return std::ranges::any_of(kBlockTiles, [&](Tile of) { return test(city.Code(block + of)); });
}

class BlockTrace {
public:
    BlockTrace(City const& city, Tile from, Tile to)
        : city_(city),
          end_(BlockOf(to)),
          low_{std::min(from.x, end_.x), std::min(from.y, end_.y)},
          high_{std::max(from.x, end_.x), std::max(from.y, end_.y)},
          ahead_(GetBestDir(from, end_)) {
        if (FatTerrain(city, from) != kBlockedGround) way_ = {{from, ahead_, StraightAlong(ahead_)}};
    }

    // One block on. False at the end, or where the land or a building is in the way.
    bool FatStepTrace() {
        if (way_.empty() || At() == end_) return false;
        auto const step = ChooseStep();
        if (!step) return false;
        ahead_ = step->direction;
        if (!MayTake(*step)) return false;
        way_.back().piece = step->piece;
        if (way_.size() == 1) way_.back().direction = ahead_;
        way_.push_back({BlockBeside(At(), ahead_), ahead_, step->nextPiece});
        level_ = step->level;
        return true;
    }

    // A slope must lead somewhere: a highway neither begins nor ends on one that meets a step.
    TracedHiway EndTrace() {
        while (way_.size() > 1 && !ChooseLastPiece()) {
            ahead_ = Direction();
            way_.pop_back();
            level_.reset();
            if (way_.size() > 1) level_ = LevelOfHiway(city_, At(), way_.back().piece, Opposite(Direction()));
        }
        if (way_.size() == 1) ChooseSinglePiece();
        return {std::move(way_), ahead_};
    }

private:
    struct Step {
        int direction;
        int piece, nextPiece;  // of the block that it leaves, and of the one that it enters
        int level;
    };

    Tile At() const { return way_.back().block; }
    int Direction() const { return way_.back().direction; }
    bool CrossesSomething(Tile block) const { return AnyTile(city_, block, IsCrossing); }

    // What a block can be laid as by a line in a direction, the best first.
    std::vector<int> PiecesFor(Tile block, int direction) const {
        int const ground = FatTerrain(city_, block), straight = StraightAlong(direction);
        if (ground == kBlockedGround) return {};
        if (HiwayPiece const old = GetHiwayTile(city_, block)) {
            if (IsHighwaySlope(old)) return {old};
            bool const canJoin = ground == kFlatGround || old == straight;
            return canJoin ? std::vector<int>{straight} : std::vector<int>{};
        }
        std::vector<int> pieces;
        for (int const toward : {direction, Opposite(direction)}) {
            int const slope = SlopeToward(toward);
            if (FitsSlope(ground, slope) && !CrossesSomething(block) && KeepsLand(block, slope))
                pieces.push_back(slope);
        }
        if (KeepsLand(block, straight))
            pieces.insert(ground == kFlatGround ? pieces.begin() : pieces.end(), straight);
        return pieces;
    }

    // Whether a piece leaves all that crosses the block or ends beside it on its level.
    bool KeepsLand(Tile block, int piece) const {
        int const level = FatAltitude(city_, block);
        for (int i = 0; i < 4; ++i) {
            Tile const tile = block + kBlockTiles[i];
            int const altitude = city_.Altitude(tile);
            if (piece < kSlopeWest && altitude < level - 1) return false;
            if (IsHighwaySlope(piece)) {
                // The high side of its ground is lowered, which must not open a tunnel.
                if (altitude == level && city_.TunnelDepth(tile) == 2) return false;
                int const foot = *LevelOfHiway(city_, block, piece, (piece - kSlopeWest + 1) & 3);
                if (!KeepsSlopesBeside(city_, tile, foot, LandOfSlope(piece, i))) return false;
                continue;
            }
            bool const isRaised = altitude < level;
            if (!IsBareLand(city_.Code(tile))) {
                if (altitude + IsRaised(SlopeOf(city_.Terrain(tile))) != level) return false;
            } else if (!KeepsSlopesBeside(city_, tile, altitude, isRaised ? kRaisedLand : 0)) {
                return false;
            }
        }
        return true;
    }

    std::optional<int> PieceToEnter(Tile block, int direction, int level) const {
        for (int const piece : PiecesFor(block, direction)) {
            if (LevelOfHiway(city_, block, piece, Opposite(direction)) == level) return piece;
        }
        return std::nullopt;
    }

    // The other way round whatever is in the way. Where both are barred, a bridge may begin.
    std::optional<Step> ChooseStep() const {
        int const ground = FatTerrain(city_, At());
        bool mustGoStraight = ground != kFlatGround;
        for (Tile const of : kBlockTiles) {
            int const code = city_.Code(At() + of);
            if (!IsCrossing(code)) continue;
            if (!CanCross(code, Direction())) return std::nullopt;
            mustGoStraight = true;
        }
        if (mustGoStraight) {
            Tile const next = BlockBeside(At(), Direction());
            bool const isInside = IsBetween(next.x, low_.x, high_.x) && IsBetween(next.y, low_.y, high_.y);
            return isInside ? StepToward(Direction()) : std::nullopt;
        }
        auto const best = StepToward(GetBestDir(At(), end_)), other = StepToward(NextBestDir(At(), end_));
        return best && (MayTake(*best) || !other || !MayTake(*other)) ? best : other;
    }
    bool MayTake(Step const& step) const {
        Tile const next = BlockBeside(At(), step.direction);
        return !AnyTile(city_, next, [&](int code) {
            return IsCrossing(code) && !CanCross(code, step.direction);
        }) && std::ranges::none_of(kBlockTiles, [&](Tile of) { return city_.Has(next + of, kTileWater); });
    }

    std::optional<Step> StepToward(int direction) const {
        Tile const next = BlockBeside(At(), direction);
        bool const turns = way_.size() > 1 && direction != Direction();
        for (int const piece : PiecesFor(At(), direction)) {
            if (turns && IsHighwaySlope(piece)) continue;
            int const entered = turns ? direction : Opposite(Direction());
            if (level_ && LevelOfHiway(city_, At(), piece, entered) != level_) continue;
            if (way_.size() == 1 && !LeadsOn(At(), piece, Opposite(direction))) continue;
            auto const level = LevelOfHiway(city_, At(), piece, direction);
            auto const nextPiece = level ? PieceToEnter(next, direction, *level) : std::nullopt;
            if (nextPiece) return Step{direction, piece, *nextPiece, *level};
        }
        return std::nullopt;
    }

    // Whether the end of a slope leads somewhere, and no other highway meets this one with a step.
    bool LeadsOn(Tile block, int piece, int side) const {
        Tile const next = BlockBeside(block, side);
        auto const level = LevelOfHiway(city_, block, piece, side);
        if (!level || !IsBlockOnMap(next) || GetHiwayTile(city_, block)) return true;
        HiwayPiece const other = GetHiwayTile(city_, next);
        auto const beyond = LevelOfHiway(city_, next, other, Opposite(side));
        if (other && beyond) return beyond == level;
        if (!IsHighwaySlope(piece)) return true;
        return std::ranges::all_of(kBlockTiles, [&](Tile of) {
            Tile const tile = next + of, before = tile + kDirectionSteps[Opposite(side)];
            return BlockOf(before) != block || LevelAtSide(city_, tile, Opposite(side)) == level;
        });
    }

    bool ChooseLastPiece() {
        for (int const piece : PiecesFor(At(), Direction())) {
            if (LevelOfHiway(city_, At(), piece, Opposite(Direction())) != level_) continue;
            if (!LeadsOn(At(), piece, Direction())) continue;
            way_.back().piece = piece;
            return true;
        }
        return false;
    }

    void ChooseSinglePiece() {
        // Toward lower y first, then higher y, lower x and higher x.
        for (int const toward : {0, 2, 3, 1}) {
            int const slope = SlopeToward(toward);
            auto const pieces = PiecesFor(At(), toward);
            if (FatTerrain(city_, At()) == kFlatGround || std::ranges::count(pieces, slope) == 0) continue;
            if (!LeadsOn(At(), slope, toward) || !LeadsOn(At(), slope, Opposite(toward))) continue;
            way_.back().piece = slope;
            return;
        }
        for (HiwayPiece const straight : {kAlongY, kAlongX}) {
            int const end = straight == kAlongX ? 1 : 0;
            way_.back().piece = straight;
            way_.back().direction = end;
            if (KeepsLand(At(), straight) && LeadsOn(At(), straight, end) &&
                LeadsOn(At(), straight, Opposite(end)))
                return;
        }
        way_.clear();
    }

    City const& city_;
    Tile end_, low_, high_;
    std::vector<TracedBlock> way_;
    std::optional<int> level_;  // on which the last block was entered
    int ahead_;
};

}  // namespace

TracedHiway TraceHiway(City const& city, Tile from, Tile to) {
    BlockTrace trace(city, BlockOf(from), to);
    while (trace.FatStepTrace()) {
    }
    return trace.EndTrace();
}

}  // namespace winkivra
