#include "content/cities/plan.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "content/cities/land.h"
#include "game/base/buildings.h"
#include "game/base/city_file.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/highways.h"

namespace content {

using namespace winkivra;
using tarmavox::kTileWater;

namespace quarters {
Quarter const kDowntown{
    {"dense commercial", "dense commercial", "dense residential", "light commercial"}, 3, .05};
Quarter const kShops{{"dense commercial", "light commercial"}, 2, .1};
Quarter const kFlats{{"dense residential", "light commercial"}, 3, .12};
Quarter const kTerraces{
    {"dense residential", "light residential", "light residential", "light commercial"}, 2, .15};
Quarter const kHouses{
    {"light residential", "light residential", "light residential", "light commercial"}, 1, .2};
Quarter const kVillas{{"light residential"}, 1, .6};
Quarter const kWorks{{"dense industrial", "dense industrial", "light industrial"}, 3, .1};
Quarter const kPort{{"seaport", "dense industrial"}, 2, .05};
Quarter const kAirfield{{"airport"}, 2, .3};
Quarter const kBase{{"military"}, 3, .3};
Quarter const kRuins{{"ruin", "building site"}, 3, .2, true};
}  // namespace quarters

namespace {

Quarter const kParks{{"open"}};

constexpr Tile Toward(Tile from, Tile to) {
    return {(to.x > from.x) - (to.x < from.x), (to.y > from.y) - (to.y < from.y)};
}
constexpr int DirectionOf(Tile step) {
    return step.y < 0 ? 0 : step.x > 0 ? 1 : step.y > 0 ? 2 : 3;
}

// All tiles of a line, with each corner once.
std::vector<Tile> TilesOf(std::vector<Tile> const& corners) {
    std::vector<Tile> tiles{corners.front()};
    for (std::size_t leg = 1; leg < corners.size(); ++leg) {
        while (tiles.back() != corners[leg])
            tiles.push_back(tiles.back() + Toward(tiles.back(), corners[leg]));
    }
    return tiles;
}

// Runways, quays and cranes are laid in rows, not strewn about.
bool IsLaidByHand(int code) {
    return IsBetween(code, 221, 224) || code == 246;
}

// What fits a quarter's lots of one size.
std::vector<int> CodesFor(Quarter const& quarter, int size) {
    std::vector<int> codes;
    for (std::string_view const use : quarter.uses) {
        for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
            if (row.use == use && row.tiles == size && !IsLaidByHand(row.code)) codes.push_back(row.code);
        }
    }
    return codes;
}

}  // namespace

CityPlan::CityPlan(std::string name, std::uint32_t seed) : random_(seed) {
    city_.CityStr = std::move(name);
    city_.random.Seed(seed);
    city_.SetValue(tarmavox::kMiscFormat, tarmavox::kCityFormat);
    city_.SetValue(tarmavox::kMiscSeaLevel, kSea);
}

void CityPlan::Fail(std::string const& what, Tile tile) const {
    throw std::logic_error(city_.CityStr + ": " + what + " at " + std::to_string(tile.x) + ", " +
                           std::to_string(tile.y));
}

void CityPlan::Landmark(Tile corner, int code, std::string_view sign) {
    marks_.push_back({corner, code, std::string(sign)});
}

std::optional<BridgeKind> CityPlan::ChooseBridge(int, unsigned allowedKinds) {
    // The grandest kinds take turns.
    std::vector<BridgeKind> kinds;
    for (int kind = kReinforced; kind >= 0; --kind) {
        if (allowedKinds >> kind & 1) kinds.push_back(static_cast<BridgeKind>(kind));
    }
    if (kinds.size() > 2) kinds.resize(2);
    return kinds[static_cast<std::size_t>(bridges_++) % kinds.size()];
}

void CityPlan::ShapeLand() {
    LandShaper land(level_);
    // On which sides each tile is joined to the next one of its line.
    std::vector<int> sides(kCitySide * kCitySide);
    auto const sidesAt = [&](Tile tile) -> int& { return sides[tile.x * kCitySide + tile.y]; };
    for (auto const* lines : {&streets_, &railways_, &subways_, &wires_}) {
        for (Path const& line : *lines) {
            Path const tiles = TilesOf(line);
            for (std::size_t i = 1; i < tiles.size(); ++i) {
                int const direction = DirectionOf(Toward(tiles[i - 1], tiles[i]));
                sidesAt(tiles[i - 1]) |= 1 << direction;
                sidesAt(tiles[i]) |= 1 << ((direction + 2) & 3);
            }
        }
    }
    for (auto const& [from, to] : tunnels_) {
        land.PileOver(from, to);
        // The streets go straight and level into the mouths.
        Tile const step = Toward(from, to), back = Toward(to, from);
        sidesAt(from + back) |= 1 << DirectionOf(step);
        sidesAt(to + step) |= 1 << DirectionOf(back);
        land.Join(from, from + back);
        land.Join(to, to + step);
    }
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            int const joined = sidesAt({x, y});
            bool const runsAlongX = joined == 10, runsAlongY = joined == 5;
            if (joined != 0 && !runsAlongX && !runsAlongY) land.JoinSquare({x, y}, roadside_);
            for (int across = -roadside_; across <= roadside_; ++across) {
                if (runsAlongX) land.Join({x, y}, {x, y + across});
                if (runsAlongY) land.Join({x, y}, {x + across, y});
            }
        }
    }
    for (Path const& line : highways_) {
        for (Tile const tile : TilesOf(line)) {
            if (land.IsWater(tile)) continue;
            land.Join(line.front(), tile);
            land.JoinSquare(tile, 2);
            land.JoinSquare(tile + Tile{1, 1}, 2);
        }
    }
    for (Mark const& mark : marks_) {
        int const size = tarmavox::GetTileFootprint(mark.code);
        if (mark.code == 248 || tarmavox::StandsOnOpenGround(mark.code)) continue;
        for (int x = -1; x <= size; ++x) {
            for (int y = -1; y <= size; ++y) land.Join(mark.corner, mark.corner + Tile{x, y});
        }
    }
    for (TileRow const& row : rows_) {
        for (Tile const tile : TilesOf({row.from, row.to})) {
            land.Join(row.from, tile);
            land.JoinSquare(tile, 1);
        }
    }
    land.ApplyTo(city_);
}

void CityPlan::Lay(Network network, Path const& corners) {
    Path const tiles = TilesOf(corners);
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        Tile const tile = tiles[i], step = i > 0 ? Toward(tiles[i - 1], tile) : Toward(tile, tiles[1]);
        if (city_.Code(tile) >= 81 && !tarmavox::IsHighwayJunction(city_.Code(tile)))
            continue;  // on a bridge
        if (city_.Has(tile, kTileWater)) {
            if (!AddBridge(city_, network, tile, DirectionOf(step), *this)) Fail("no bridge", tile);
            continue;
        }
        TraceEdit(city_, tile, DirectionOf(step));
        int const slope = city_.Terrain(tile);
        if (IsBetween(slope, 1, 4) && IsAlongX(slope) != IsAlongX(DirectionOf(step)))
            Fail("a line across a slope", tile);
        AddHere(city_, network, tile);
        if (network == Network::kWire) city_.Set(tile, tarmavox::kTilePowered);
    }
}

void CityPlan::LayHighway(Path const& corners) {
    for (std::size_t leg = 1; leg < corners.size(); ++leg) {
        Tile const step = Toward(corners[leg - 1], corners[leg]);
        for (Tile at = corners[leg - 1]; at != corners[leg];) {
            AddHiway(city_, at, corners[leg], *this);
            Tile const before = at;
            while (at != corners[leg] && IsHighway(city_.Code(at + step + step))) at = at + step + step;
            if (at == corners[leg]) break;
            if (at == before) Fail("a highway ends", at);
            at = at + step + step;
        }
    }
}

void CityPlan::AddRamps(Tile street) {
    bool const runsAlongX =
        IsHighway(city_.Code(street + Tile{1, 0})) || IsHighway(city_.Code(street + Tile{-1, 0}));
    int ramps = 0;
    for (int const side : {-1, 1})
        ramps += AddOnramp(city_, street + (runsAlongX ? Tile{0, side} : Tile{side, 0}));
    if (ramps == 0) Fail("no ramp", street);
}

void CityPlan::Build(Mark const& mark) {
    int const size = mark.code >= 112 ? tarmavox::GetTileFootprint(mark.code) : 1;
    Tile const at = size > 1 ? mark.corner + Tile{1, 1} : mark.corner;
    if (!MakeBuilding(city_, at, mark.code)) Fail("no room for " + std::to_string(mark.code), mark.corner);
    if (mark.sign.empty()) return;
    if (mark.sign.size() > 23) Fail("too long a sign", mark.corner);
    int label = 1;
    while (city_.LabelArray[static_cast<std::size_t>(label)][0] != 0) ++label;
    SetLabelText(city_, label, mark.sign);
    city_.SetLabel(mark.corner + Tile{size - 1, size - 1}, label);  // in front of the building
}

void CityPlan::Build(TileRow const& row) {
    for (Tile const tile : TilesOf({row.from, row.to})) {
        if (!MakeBuilding(city_, tile, row.code)) Fail("no room for " + std::to_string(row.code), tile);
        if (row.from.y == row.to.y) city_.Set(tile, tarmavox::kTileTurned);
    }
}

bool CityPlan::HasStreetBeside(Tile corner, int size) const {
    for (int i = 0; i < size; ++i) {
        for (Tile const beside : {Tile{i, -1}, {i, size}, {-1, i}, {size, i}}) {
            Tile const tile = corner + beside;
            if (IsOnMap(tile) && CarriesRoad(city_.Code(tile))) return true;
        }
    }
    return false;
}

void CityPlan::PlantSome(Tile tile, double density) {
    if (city_.Code(tile) != 0 || city_.Has(tile, kTileWater)) return;
    int const trees = static_cast<int>(std::floor(density * 7 + random_.Unit()));
    if (trees > 0) PlaceTile(city_, tile, std::min(5 + trees, 12));
}

void CityPlan::Build(Area const& area, Quarter const& quarter) {
    for (int size = quarter.largestLot; size >= 1; --size) {
        std::vector<int> const codes = CodesFor(quarter, size), parks = CodesFor(kParks, size);
        if (codes.empty()) continue;
        for (int y = area.top; y + size - 1 <= area.bottom; ++y) {
            for (int x = area.left; x + size - 1 <= area.right; ++x) {
                Tile const corner{x, y};
                // Not every large lot is taken, or there would be no small ones.
                if (city_.Code(corner) != 0 || !HasStreetBeside(corner, size) ||
                    (size > 1 && random_.Chance(.35)))
                    continue;
                auto const& choices = random_.Chance(quarter.green) ? parks : codes;
                if (choices.empty()) continue;
                int const code =
                    choices[static_cast<std::size_t>(random_.Whole(0, static_cast<int>(choices.size())))];
                MakeBuilding(city_, size > 1 ? corner + Tile{1, 1} : corner, code);
            }
        }
    }
    // What is left behind the houses.
    for (int x = area.left; x <= area.right; ++x) {
        for (int y = area.top; y <= area.bottom; ++y) {
            if (!quarter.rubble) {
                PlantSome({x, y}, .4 * random_.Unit() - .1);
            } else if (CanBeZoned(city_, {x, y}) && city_.Code({x, y}) == 0) {
                PlaceTile(city_, {x, y}, random_.Whole(0, 6));
            }
        }
    }
}

void CityPlan::Plant(Wood const& wood) {
    Level const blotches = Hills(static_cast<std::uint32_t>(random_.Whole(0, 1 << 20)), wood.blotch);
    for (int x = wood.area.left; x <= wood.area.right; ++x) {
        for (int y = wood.area.top; y <= wood.area.bottom; ++y) {
            PlantSome({x, y}, wood.density + .6 * blotches(x, y) - .3);
        }
    }
}

tarmavox::Bytes CityPlan::Build() {
    ShapeLand();
    for (Tile const block : highBridges_) {
        bridges_ = 0;
        if (!AddHiwayBridge(city_, block, std::nullopt, *this)) Fail("no high bridge", block);
    }
    for (Path const& line : highways_) LayHighway(line);
    for (Path const& line : streets_) Lay(Network::kRoad, line);
    for (auto const& [from, to] : tunnels_) {
        if (!AddTunnel(city_, from)) Fail("no tunnel", from);
    }
    for (Path const& line : railways_) Lay(Network::kRail, line);
    for (Tile const tile : ramps_) AddRamps(tile);
    for (Path const& line : wires_) Lay(Network::kWire, line);
    for (Path const& line : subways_) {
        for (Tile const tile : TilesOf(line)) AddSubwayHere(city_, tile);
        for (Tile const end : {line.front(), line.back()}) {
            if (!AddJuncture(city_, end)) Fail("no railway", end);
        }
    }
    for (Mark const& mark : marks_) Build(mark);
    for (TileRow const& row : rows_) Build(row);
    for (auto const& [area, quarter] : quarters_) Build(area, *quarter);
    for (Wood const& wood : woods_) Plant(wood);
    ResetTileCounts(city_);
    return tarmavox::WriteCityImage(city_);
}

double Shore(double distance, double land) {
    return distance < 0 ? std::max(kSea - 1 + distance / 2, 1.)
                        : std::clamp(land, kSea + 0., kSea + distance / 3);
}

CityPlan::Level Hills(std::uint32_t seed, double size) {
    // A few waves in directions of their own.
    struct Wave {
        double x, y, phase;
    };
    std::vector<Wave> waves;
    Random random(seed);
    for (int i = 0; i < 5; ++i) {
        double const angle = random.Between(0, 6.283), length = 6.283 / size * random.Between(.7, 1.5);
        waves.push_back({std::cos(angle) * length, std::sin(angle) * length, random.Between(0, 6.283)});
    }
    return [waves](double x, double y) {
        double sum = 0;
        for (Wave const& wave : waves) sum += std::sin(x * wave.x + y * wave.y + wave.phase);
        return std::clamp(sum / 2.5, -1., 1.);
    };
}

}  // namespace content
