/*
 * Answers what is solid from two sides: the open air around a point, and the free part of a line.
 * For a point, the land or a tunnel sets the first limits and the slabs of the cell's models then
 * narrow them; resting heights and shots build on that result. For a line, strides test the land
 * while each model met is measured against the whole line. Nothing is kept between calls, but the
 * cells and the terrain must be built before. Models are asked in coordinates relative to their
 * cell's origin.
 */
#include "game/world/land/solid.h"

#include <algorithm>
#include <array>
#include <optional>

#include "game/engine/models/object_shape.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

bool IsSolidModel(CellObject const& model) {
    using namespace ModelUse;
    // Rubble and wires are left out here, so HasTreeOrMast and StopsShots look at them on their
    // own.
    return !(model.flags & (kFlame | kScenery | kRubble | kWires | kBarrier));
}
// One can pass below a road in the air, also where its model has no underside.
bool Hangs(CellObject const& model) {
    return (model.flags & ModelUse::kRoad) && (model.flags & ModelUse::kLayered);
}

// The walls of a tunnel stand on both sides, unless another tunnel of the same depth runs there.
bool IsInTunnelWall(CityCell const& cell, Tile tile, Vector3 const& point) {
    using namespace CellFlag;
    auto const is = [&](int flags) { return (cell.flags & flags) != 0; };
    bool const alongX = is(kTunnelAlongX | kTunnelAlongXHigh | kTunnelAlongXLow | kTunnelAlongXBoth);
    GroundPoint const centre = TileCentre(tile);
    Fixed const across = alongX ? point.z - centre.z : point.x - centre.x;
    // On the two axes High and Low go with opposite walls: kTunnelAlongXLow has the low wall, and
    // so has kTunnelAlongYHigh. kTunnelAlongXBoth is in neither set and has no walls.
    bool const lowWall = is(kTunnelAlongY | kTunnelAlongX | kTunnelAlongYHigh | kTunnelAlongXLow);
    bool const highWall = is(kTunnelAlongY | kTunnelAlongX | kTunnelAlongYLow | kTunnelAlongXHigh);
    return (lowWall && across < -kTunnelWall) || (highWall && across > kTunnelWall);
}

// The road of the tunnel that a point lies in.
std::optional<Fixed> TunnelRoadAt(Vector3 const& point) {
    Tile const tile = WorldToTile(point);
    Fixed const road = GetOverpassDeckHeight(tile);
    // A road of 0 means that there is no tunnel. There is no lower limit, so a point beneath the
    // road counts as inside and gets the road as its floor.
    bool const isInside =
        road != Fixed() && point.y < road + kTunnelRoom && !IsInTunnelWall(CellAt(tile), tile, point);
    return isInside ? std::optional(road) : std::nullopt;
}

// The height of the land below what stands on it. Streets and rails lie on level banks of their own.
Fixed LandHeight(CityCell const& cell, Vector3 const& point) {
    constexpr std::uint32_t kAtGround = ModelUse::kRoad | ModelUse::kRail;
    constexpr std::uint32_t kInTheAir = ModelUse::kMain | ModelUse::kLayered;
    // The flags of the first model decide for the whole cell.
    std::uint32_t const use = cell.objects ? cell.objects->flags : 0;
    bool const hasBank = (use & kAtGround) && !(use & kInTheAir);
    if (hasBank || cell.flags & CellFlag::kBuilding) return Fixed::FromInt(cell.baseHeight);
    return GetTerrainHeight(point.x, point.z);
}

// The share of a way that a model leaves free. What gives way to the eye lines a street or carries a deck.
double FreeShareFor(CityCell const& cell, CellObject const& model, Vector3 const& from, Vector3 const& to) {
    // The part of the way below cleared is free without a test, and the model is asked about the
    // rest. From height 10 to 50 with cleared at 30, below is 0.5; if the model leaves 0.4 of the
    // rest free, the result is 0.5 + 0.5 * 0.4 = 0.7. Models that aren't clearable get a limit so
    // low that the whole way is tested.
    Fixed const cleared = model.flags & ModelUse::kClearable ? cell.Underside() : -kOpenSky;
    if (from.y < cleared && to.y < cleared) return 1;
    double const below = from.y < cleared ? ((cleared - from.y) / (to.y - from.y)).ToDouble() : 0;
    return below +
           (1 - below) * FreeShareOfWay(*model.object, from + (to - from) * Fixed::FromDouble(below), to);
}

}  // namespace

OpenSpace OpenSpaceInLand(Vector3 const& point) {
    if (auto const road = TunnelRoadAt(point)) return {*road, *road + kTunnelRoom};
    return {LandHeight(CellAt(WorldToTile(point)), point)};
}

OpenSpace OpenSpaceAt(Vector3 const& point) {
    OpenSpace space = OpenSpaceInLand(point);
    // A ceiling below the open sky means a tunnel, where the models on the hill above don't
    // matter.
    if (space.ceiling != kOpenSky) return space;
    CityCell const& cell = CellAt(WorldToTile(point));
    Vector3 const origin = CellOrigin(cell);
    std::array<Slab, 64> slabs;
    std::size_t count = 0;
    for (CellObject const* model = cell.objects; model; model = model->next) {
        if (!IsSolidModel(*model)) continue;
        Fixed const thickness = Hangs(*model) ? CityCell::kDeckThickness : Fixed();
        // Each model writes behind the slabs of those before it, so all of them share one array.
        count += FindSlabs(*model->object, point - origin, thickness, std::span(slabs).subspan(count));
    }
    auto const found = std::span(slabs).first(count);
    for (Slab& slab : found) slab = {slab.bottom + origin.y, slab.top + origin.y};

    // Climbs out of whatever holds the point. With slabs from 0 to 10 and 8 to 20, a start at 5
    // goes to 10, which lies in the second slab, and then to 20. A slab excludes its own top, so
    // every step rises and the search ends.
    Fixed height = Max(point.y, space.floor);
    auto const isAround = [&](Slab const& slab) { return slab.bottom <= height && height < slab.top; };
    for (auto slab = std::ranges::find_if(found, isAround); slab != found.end();
         slab = std::ranges::find_if(found, isAround))
        height = slab->top;
    // No slab holds the height now, so each lies wholly below or above it. The nearest on either
    // side become floor and ceiling.
    for (Slab const& slab : found) {
        if (slab.top <= height) space.floor = Max(space.floor, slab.top);
        if (slab.bottom > height) space.ceiling = Min(space.ceiling, slab.bottom);
    }
    return space;
}

// Starting at the open sky lies above the room of any tunnel, so the hill counts and not the road
// inside it.
Fixed GetSurfaceTopAt(Fixed x, Fixed z) {
    return OpenSpaceAt({x, kOpenSky, z}).floor;
}

bool HasTreeOrMast(Vector3 const& point) {
    if (TunnelRoadAt(point)) return false;  // they stand on the hill above it
    CityCell const& cell = CellAt(WorldToTile(point));
    Vector3 const inCell = point - CellOrigin(cell);
    for (CellObject const* model = cell.objects; model; model = model->next) {
        if (HoldsSprite(*model->object, inCell)) return true;
        // Other models with slabs are OpenSpaceAt's concern; these two kinds are the ones it
        // skips.
        if (!(model->flags & (ModelUse::kRubble | ModelUse::kWires))) continue;
        std::array<Slab, 8> slabs;
        auto const found = std::span(slabs).first(FindSlabs(*model->object, inCell, Fixed(), slabs));
        if (std::ranges::any_of(
                found, [&](Slab const& slab) { return slab.bottom <= inCell.y && inCell.y < slab.top; }))
            return true;
    }
    return false;
}

bool StopsShots(Vector3 const& point) {
    // For a point inside something solid the floor returned lies above it, so Holds fails.
    if (!OpenSpaceAt(point).Holds(point.y) || HasTreeOrMast(point)) return true;
    // Ruined walls are so thin that a bullet could come to lie on either side.
    constexpr Fixed kHalfStride = 2.5_fx;
    CityCell const& cell = CellAt(WorldToTile(point));
    Vector3 const inCell = point - CellOrigin(cell);
    for (CellObject const* ruin = cell.objects; ruin; ruin = ruin->next) {
        if (!(ruin->flags & ModelUse::kRubble)) continue;
        // Tests a cross through the point, 5 units long on x and on z; a share below 1 means that
        // a wall cuts it.
        for (Vector3 const& reach :
             {Vector3{kHalfStride, Fixed(), Fixed()}, Vector3{Fixed(), Fixed(), kHalfStride}})
            if (FreeShareOfWay(*ruin->object, inCell - reach, inCell + reach) < 1) return true;
    }
    return false;
}

// Starts from the full distance and shortens it with each obstacle, which also ends the walk
// sooner.
Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) {
    constexpr Fixed kStride = 4_fx, kClose = 0.5_fx;
    Vector3 direction = to - from;
    Fixed const distance = FixedNormalize(direction);
    Fixed free = distance;
    auto const isInLand = [&](Fixed way) {
        Vector3 const point = from + direction * way;
        return OpenSpaceInLand(point).floor > point.y;
    };
    // Halves the gap between a place in the air and one in the land and returns the end in the
    // air. A full stride of 4 shrinks to 2, 1 and 0.5.
    auto const lastInAir = [&](Fixed air, Fixed land) {
        while (land - air > kClose) {
            Fixed const middle = air + (land - air) / 2;
            (isInLand(middle) ? land : air) = middle;
        }
        return air;
    };
    CityCell const* last = nullptr;
    Fixed way;
    for (; way < free; way += kStride) {
        if (isInLand(way)) return way == Fixed() ? way : lastInAir(way - kStride, way);
        CityCell const& cell = CellAt(WorldToTile(from + direction * way));
        // A cell's models are measured against the whole line, so once is enough while the strides
        // stay in it.
        if (&cell == last) continue;
        last = &cell;
        if (TunnelRoadAt(from + direction * way)) continue;
        Vector3 const origin = CellOrigin(cell);
        for (CellObject const* model = cell.objects; model; model = model->next) {
            // A house can't shorten the view to less than the clearing: at a distance of 100 with
            // a clearing of 20, a share of 0.1 gives 20 instead of 10. A model that couldn't lower
            // free any more is skipped.
            Fixed const nearest = model->flags & ModelUse::kHouse ? clearing : Fixed();
            if (!IsSolidModel(*model) || nearest >= free) continue;
            double const share = FreeShareFor(cell, *model, from - origin, to - origin);
            free = Min(free, Max(Fixed::FromDouble(distance.ToDouble() * share), nearest));
        }
    }
    // The strides stop before free, so the end needs a test of its own. Max covers a distance of
    // 0, where the loop never ran.
    return isInLand(free) ? lastInAir(Max(way - kStride, Fixed()), free) : free;
}

}  // namespace tarmavox
