// What lies on the roads: packages that appear by themselves, item packs and drop-off points.
#include <algorithm>

#include "game/base/language.h"
#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/course/course.h"
#include "game/world/course/course_host.h"
#include "game/world/course/package_events.h"
#include "game/world/land/surface.h"
#include "texts/game/drive.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kPackageMesh = 400;
constexpr std::uint32_t kDropOffMesh = 424;
constexpr std::uint32_t kCashTimeLimitMs = 20'000;
constexpr int kBombDelayMs = 5000;
constexpr Fixed kReach = 10_fx;

// A pickup's value picks the entry, counted from 1: value 1 is 25 rounds for the machine gun,
// value 12 the battery pack. An entry put in between would shift the meaning of all values after
// it.
struct {
    PackItem item;
    int amount;
} constexpr kItemPacks[] = {
    {PackItem::kMachineGunAmmo, 25}, {PackItem::kMines, 5},
    {PackItem::kMissiles, 8},        {PackItem::kOil, 3},
    {PackItem::kSmoke, 10},          {PackItem::kMonkeyWrench, 150},
    {PackItem::kMonkeyWrench, 600},  {PackItem::kGasCan, 50},
    {PackItem::kGasCan, 200},        {PackItem::kArmor, 150},
    {PackItem::kArmor, 600},         {PackItem::kBatteryPack, 25},
};

// 100 to 299 dollars. Drawn from the tile, so that all players agree.
int PackageWorth(Tile tile) {
    // Uses a generator of its own, seeded with the tile's number, so the shared game random is
    // neither consulted nor advanced.
    ClassicRandom random(static_cast<std::uint32_t>(tile.x * kCitySide + tile.y));
    random.Next();  // the first numbers of neighbouring tiles are alike
    // A draw of 0 gives 100, 16384 gives 200 and 32767 gives 299.
    return 100 + random.Next() * 200 / 32768;
}

Vector3 MarkerPosition(Tile tile) {
    auto const [x, z] = TileCentre(tile);
    return {x, GetSurfaceHeightAt(x, z), z};
}

int CountRoadsBeside(Tile tile) {
    return static_cast<int>(
        std::ranges::count_if(kDirectionSteps, [&](Tile step) { return IsRoadTile(CodeAt(tile + step)); }));
}

int RandomCoordinate() {
    // The highest coordinate comes up only when the draw is kMax itself, so the result stays on
    // the map without a clamp.
    return GameRandom().Next() * (kCitySide - 1) / ClassicRandom::kMax;
}

// Looks at up to 4096 tiles in map order and starts from another place after every 64.
std::optional<Tile> ProbeForRoad() {
    Tile tile;
    for (int probe = 0; probe < 4096; ++probe) {
        // Also true for probe 0, which gives the tile its first coordinates. In all there are 64
        // starting places with 64 tiles each.
        if (probe % 64 == 0) {
            tile.x = RandomCoordinate();
            tile.y = RandomCoordinate();
        } else if (++tile.x == kCitySide) {
            tile.x = 0;
            tile.y = (tile.y + 1) % kCitySide;
        }
        if (IsSpawnableRoad(CodeAt(tile))) return tile;
    }
    return std::nullopt;
}

}  // namespace

void CCourse::UpdatePickups() {
    // Guests place no packages by themselves; the other side draws the tile and posts an event for
    // it. Bombs and drop-off markers below go on for everybody.
    if (!AboveCourse().IsGuest()) SpawnPickups();
    bombs_.Step();
    // Each call moves the movie on, so it is made once per step, however many markers show it.
    if (!dropOffMarkers_.empty()) AboveCourse().PlayPickupAnimation();
}

void CCourse::RemoveAllPickups() {
    pickups_.clear();
    bombs_.Clear();
    dropOffMarkers_.clear();
    ClearCheckpointMarkers();
    // Has to come after the list is emptied, since it marks again whatever is still in it. Bombs
    // cleared above don't go off.
    ResetMapMarks();
}

void CCourse::AddPickupAt(Tile tile) {
    if (!IsOnMap(tile)) return;
    CoursePickup pickup;
    // Equal tiles mean that no destination has been given yet.
    pickup.tile = pickup.destination = tile;
    pickup.timeLimitMs = kCashTimeLimitMs;
    pickup.kind = kCashPackage;
    // Follows from the tile alone, so the event for a new package needs to carry nothing but the
    // tile.
    pickup.value = PackageWorth(tile);
    std::string const worth = std::to_string(pickup.value);
    pickup.texts[2] = LocalText(text::kDeliveredPackage) + worth;
    pickup.texts[3] = worth + " " + LocalText(text::kBucks);
    PlacePickupMarker(pickup);
}

void CCourse::PlacePickupMarker(CoursePickup const& pickup) {
    // The tile is used as an index into the map marks further on, so one off the map is dropped
    // here.
    if (!IsOnMap(pickup.tile)) return;
    pickup.kind == kSpecialPickup ? PlaceItemPack(pickup) : PlacePackage(pickup);
}

// What names no item is a bomb, which is carried like a package.
void CCourse::PlaceItemPack(CoursePickup const& pickup) {
    // The record keeps its kind, kSpecialPickup, by which FinishDelivery later knows that a bomb
    // has to be armed.
    if (pickup.value < 1 || pickup.value > std::ssize(kItemPacks)) return PlacePackage(pickup);
    auto const& pack = kItemPacks[pickup.value - 1];
    AboveCourse().SpawnAmmoPack(pack.item, pack.amount, TileCentre(pickup.tile));
}

void CCourse::PlacePackage(CoursePickup const& pickup) {
    mapMarks_[pickup.tile.x][pickup.tile.y] = 1;
    auto marker =
        std::make_unique<CellMarker>(kPackageMesh, MarkerPosition(pickup.tile), CellMarker::kPackageOwner);
    pickups_.push_back({pickup, std::move(marker)});
}

// When several lie on one tile, this finds the one placed first.
std::list<CCourse::PlacedPickup>::const_iterator CCourse::PickupAt(Tile tile) const {
    return std::ranges::find(pickups_, tile, [](PlacedPickup const& pickup) { return pickup.record.tile; });
}

bool CCourse::HasPickupAt(Tile tile) const {
    return PickupAt(tile) != pickups_.end();
}

bool CCourse::HasPickupKindAt(Tile tile) const {
    return std::ranges::any_of(pickups_, [&](PlacedPickup const& pickup) {
        return pickup.record.tile == tile && pickup.record.kind == kCashPackage;
    });
}

bool CCourse::FindPickupAt(Tile tile, Vector3 const& position) const {
    auto const pickup = PickupAt(tile);
    // Sharing the tile isn't enough: the car must also be closer than kReach to the marker.
    return pickup != pickups_.end() && FixedDistance(pickup->marker->Position(), position) < kReach;
}

CoursePickup CCourse::TakePickupAt(Tile tile) {
    auto const found = PickupAt(tile);
    if (found == pickups_.end()) return {};
    // Copied before the erasure, which destroys the record and takes the marker out of the world.
    CoursePickup taken = found->record;
    pickups_.erase(found);
    // Another package may lie on the same tile, and then the mark has to stay.
    mapMarks_[tile.x][tile.y] = HasPickupAt(tile);
    return taken;
}

std::list<CoursePickup> CCourse::Pickups() const {
    std::list<CoursePickup> records;
    for (PlacedPickup const& pickup : pickups_) records.push_back(pickup.record);
    return records;
}

void CCourse::SpawnPickups() {
    untilNextPackageMs_ -= kStepMs;
    if (untilNextPackageMs_ > 0) return;
    // Restarted before the checks below, so a try that places nothing also waits a full interval
    // for the next one.
    untilNextPackageMs_ = AboveCourse().GetPackageInterval() * 1000;
    // A density of 5 with 300 road tiles allows 15 packages. The division rounds down, so 90 road
    // tiles allow 4.
    int const most = AboveCourse().GetPackageDensity() * roadTileCount_ / 100;
    // Whatever is in the list counts, including packages and bombs that a scenario has placed.
    if (static_cast<int>(pickups_.size()) >= most) return;
    auto const tile = FindSpawnTile();
    if (!tile || HasPickupAt(*tile)) return;
    AboveCourse().PostEvent(PackagePlaced{*tile}.ToEvent());
    AddPickupAt(*tile);
}

// Makes three tries and takes the first free tile with at least three roads beside it; otherwise
// the one with the most wins. If the tries find two roads, then one, then a tile with movers on
// it, the first is returned. The result is empty when no try found a free tile with a road beside
// it.
std::optional<Tile> CCourse::FindSpawnTile() const {
    std::optional<Tile> best;
    int mostRoads = 0;
    for (int attempt = 1; attempt <= 3; ++attempt) {
        auto const tile = ProbeForRoad();
        if (!tile) {
            // The last try falls back to a pick that goes through the whole map and doesn't look
            // at movers.
            if (attempt == 3) return PickRandomRoadTile();
            continue;
        }
        if (CellAt(*tile).movers) continue;
        int const roads = CountRoadsBeside(*tile);
        if (roads >= 3) return tile;
        if (roads > mostRoads) {
            mostRoads = roads;
            best = tile;
        }
    }
    return best;
}

std::optional<Tile> CCourse::PickRandomRoadTile() const {
    // With 10 counted tiles a draw of 16384 gives 5. If only three tiles may be picked, the count
    // passes the first, second, third and first, and ends on the second.
    int left = GameRandom().Next() * roadTileCount_ / 32768;
    // More tiles are counted than may be picked: past the last one it goes on from the first.
    for (bool hasRoads = true; hasRoads;) {
        // Stays false when a whole pass finds no tile that may be picked; this ends the search in
        // a city without such roads.
        hasRoads = false;
        for (int x = 0; x < kCitySide; ++x) {
            for (int y = 0; y < kCitySide; ++y) {
                if (!IsSpawnableRoad(CodeAt({x, y}))) continue;
                hasRoads = true;
                if (--left <= 0) return Tile{x, y};
            }
        }
    }
    return std::nullopt;
}

Tile CCourse::SpawnDropOff() {
    // Without any road to pick, the drop-off point lies on tile 0,0.
    Tile const tile = PickRandomRoadTile().value_or(Tile{0, 0});
    PlaceDropOffMarker(tile);
    return tile;
}

void CCourse::PlaceDropOffMarker(Tile tile) {
    CellMarker& marker = dropOffMarkers_.emplace_back(kDropOffMesh, MarkerPosition(tile));
    // The texture is set this once; UpdatePickups then only keeps the movie going. Without a movie
    // the mesh keeps the look it has.
    if (Texture const* const movie = AboveCourse().PlayPickupAnimation()) marker.SetTexture(*movie);
}

void CCourse::RemoveDropOffMarker(Tile tile) {
    // Markers store no tile, but each was placed at the centre of one, so its position leads back
    // to it.
    auto const marker = std::ranges::find(dropOffMarkers_, tile,
                                          [](CellMarker const& m) { return WorldToTile(m.Position()); });
    // A delivery whose destination has no marker ends here, and no figure is moved.
    if (marker == dropOffMarkers_.end()) return;
    // Reads the marker's position and so has to come before the erasure.
    AboveCourse().MoveFarthestFigureTo({marker->Position().x, marker->Position().z});
    dropOffMarkers_.erase(marker);
}

void CCourse::FinishDelivery(CoursePickup const& pickup) {
    RemoveDropOffMarker(pickup.destination);
    // Real item packs go straight to the host and never enter the list, so a special pickup taken
    // from it is a bomb. It goes off at its destination after the delay, not at once.
    if (pickup.kind == kSpecialPickup && IsOnMap(pickup.destination))
        bombs_.ArmBomb(pickup.destination, kBombDelayMs);
}

}  // namespace tarmavox
