/*
 * Flies the planes in short legs, brings them down when they are hit and crashes them into
 * buildings, ground or water. Hit only sets shot_; the next Update lets BeginFall turn that into
 * falling_, and FallStep then runs until CheckImpact finds a contact and calls Crash, which takes
 * the plane out of the city. The table is indexed by the owner number of the item, with the small
 * plane at 0. timer_ has two uses, the large plane's drops in flight and the smoke puffs of a
 * fall, so it must be set anew when a fall begins.
 */
#include "game/citylife/transit/planes.h"

#include <algorithm>
#include <array>
#include <optional>

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/people/population.h"
#include "game/citylife/saved_fields.h"
#include "game/citylife/transit/boats.h"
#include "game/citylife/transit/impact.h"
#include "game/citylife/transit/ways.h"
#include "game/citylife/view_edge.h"
#include "game/engine/view.h"
#include "game/sound/sound_numbers.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kSmallModel = 302, kLargeModel = 380;
constexpr Fixed kRespawnDelay = 60_fx, kDropInterval = 180_fx, kSmokeInterval = 0.2_fx;
constexpr Fixed kCruiseSpeed = 120_fx, kLeg = 32_fx, kGlide = 768_fx;
constexpr int kMostHits = 10;
constexpr int kBorder = 3;  // tiles of the map in which none starts
constexpr int kDebrisFlies = 0, kImpact = 29, kLargeOneFalls = 39, kSmallOneHit = 48;  // notices

std::array<std::optional<PlaneClass>, kPlanes> planes;

Fixed CruisingHeight(CityCell const& cell) {
    // At least 380 above the origin of the cell: a top of 200 gives 350 + 30, a top of 500 gives
    // 530.
    return CellOrigin(cell).y + Max(GetCellTopHeight(cell), 350_fx) + 30_fx;
}

// By up to so many tenths of a degree to either side.
Vector3 Veered(Vector3 const& direction, int most) {
    Matrix4 turn = Matrix4::Identity();
    // For a most of 300, a roll of 450 gives 300 - 450 = -150, a turn of 15 degrees to the
    // negative side.
    MatrixRotateY(Fixed::FromInt(most) - RollAngle(2 * most), turn);
    return TransformDirection(direction, turn);
}

}  // namespace

bool PlaneClass::SetUp(int index) {
    item_.flags = MoverFlag::kDrawable | MoverFlag::kPlane;
    item_.owner = static_cast<std::int16_t>(index);
    // Starts with the delay already served, so the small plane may appear at the first update.
    sinceStopped_ = kRespawnDelay;
    timer_ = kDropInterval;
    return item_.SetModel(IsLarge() ? kLargeModel : kSmallModel);
}

void PlaneClass::Reset() {
    Leave();
    hits_ = 0;
}

void PlaneClass::Leave() {
    item_.Leave();
    // hits_ is kept here; Reset clears it, and SpawnNearView calls that for the next flight.
    shot_ = falling_ = false;
}

void PlaneClass::UpdatePlane() {
    if (!IsRunning() && !IsLarge()) {
        if (sinceStopped_ < kRespawnDelay)
            sinceStopped_ += kStepSeconds;
        else
            SpawnNearView();
    }
    if (IsRunning()) Update();
    if (IsLarge()) return;
    Drone(Sound::kPlane, IsRunning() ? &item_ : nullptr);
    Drone(Sound::kPlaneFalls, falling_ ? &item_ : nullptr);
}

bool PlaneClass::SpawnNearView() {
    Tile const tile = PickTileAtViewEdge(8);
    // Also turns away tiles off the map. sinceStopped_ is left as it is then, so the next step
    // tries again.
    if (std::min(tile.x, tile.y) < kBorder || std::max(tile.x, tile.y) > kCitySide - kBorder) return false;
    Reset();
    // StartLeg adds to toGo_, so what was left of an earlier flight has to go first.
    sinceStopped_ = toGo_ = 0_fx;
    speed_ = kCruiseSpeed;
    PlaceInSky(tile);
    HeadTowardsCamera();
    StartLeg();
    return true;
}

void PlaneClass::PlaceInSky(Tile tile) {
    Vector3 const below = CellOrigin(CellAt(tile));
    item_.Appear({below.x, CruisingHeight(CellAt(tile)), below.z});
}

void PlaneClass::HeadTowardsCamera() {
    Vector3 const way = View().cameraPosition - item_.position;
    Head(Veered({way.x, 0_fx, way.z}, 300));
}

void PlaneClass::Update() {
    // A fall is seen to its end, if it leads downward at all.
    bool const comesDown = falling_ && travel_.y < -0.05_fx;
    if (!comesDown && IsLeftBehind(item_.GetTile())) return Leave();
    if (IsLarge()) LampAndDropStep();
    if (shot_) BeginFall();
    // Read after BeginFall, so a fall that has just begun takes its first step at once.
    falling_ ? FallStep() : FlyStep();
}

void PlaneClass::Head(Vector3 const& direction) {
    travel_ = direction;
    FixedNormalize(travel_);
    item_.orientation = FixedMatrixFromDirection(travel_);
}

void PlaneClass::StartLeg() {
    if (IsLarge() && OneIn(8)) Head(Veered(travel_, 800));
    Vector3 const ahead = item_.position + travel_ * kLeg;
    // Added, not set, so that legs keep their length: after a step that went 2 too far, the new
    // leg has 30 to go.
    toGo_ += kLeg;
    // A sixteenth of the difference for each step, until the next leg works it out again from the
    // height then reached. A cell that calls for 160 more gives a climb of 10.
    climb_ = (CruisingHeight(CellAt(ahead.x, ahead.z)) - item_.position.y) / 16;
}

void PlaneClass::FlyStep() {
    Fixed const distance = speed_ * kStepSeconds;
    item_.MoveTo(item_.position + Vector3{travel_.x * distance, climb_, travel_.z * distance});
    if ((toGo_ -= distance) <= 0_fx) StartLeg();
}

void PlaneClass::LampAndDropStep() {
    // Hit sets 3, so the lamps go out in the third step after it. The initial 1 puts them out in
    // the first step of all.
    if (lampSteps_ > 0 && --lampSteps_ == 0) ShowLamps(false);
    PanicPeople(item_);
    // The order matters: for a plane that is shot or falling, timer_ isn't touched here, as
    // FallStep counts the puffs with it.
    if (falling_ || shot_ || (timer_ -= kStepSeconds) >= 0_fx) return;
    timer_ = kDropInterval;
    LaunchProjectile({ProjectileKind::kHeavyPiece, item_.position, {0_fx, -1_fx, 0_fx}, 300_fx});
}

void PlaneClass::ShowLamps(bool shown) {
    for (VRFace& face : item_.object->faces)
        if (face.polygonType == kRemapPolygon) face.Show(shown);
}

void PlaneClass::Hit(bool counts) {
    if (IsLarge()) {
        lampSteps_ = 3;
        ShowLamps(true);
        // A hit that doesn't count still lights the lamps. The tenth that does goes on to doom the
        // plane.
        if (!counts || ++hits_ < kMostHits) return;
    } else {
        hits_ = 1;
        MissionEventHook({.code = kSmallOneHit});
    }
    // A plane already falling isn't doomed again, or BeginFall would give it a new course in
    // mid-air.
    shot_ = IsRunning() && !falling_;
    incident_ = -1;
}

// One that a saved game has doomed, and nobody has hit, waits until it can crash where that is seen.
void PlaneClass::BeginFall() {
    Tile const crashTile = WorldToTile(item_.position + travel_ * kGlide);
    if (hits_ == 0 && (!IsOnMap(crashTile) || (IsLarge() && !IsPointInView(item_.position, item_.radius))))
        return;
    if (IsLarge()) {
        // Each Roll(3) gives -1, 0 or 1, so it drops straight down or aslant, with the same
        // downward part before Head brings the direction to unit length.
        Head({Fixed::FromInt(1 - Roll(3)), -1_fx, Fixed::FromInt(1 - Roll(3))});
        MissionEventHook({.code = kLargeOneFalls});
    } else {
        // The small one glides to the ground of the tile that lies 768 units ahead on its course.
        Head(CellOrigin(CellAt(crashTile)) - item_.position);
    }
    falling_ = true;
    shot_ = false;
    // With 0 here, the first step of the fall already leaves a puff.
    timer_ = 0_fx;
}

void PlaneClass::FallStep() {
    Ray const ray{item_.position, travel_, speed_ * kStepSeconds};
    Vector3 const to = ray.After(ray.length);
    if ((timer_ -= kStepSeconds) < 0_fx) {
        timer_ = kSmokeInterval;
        SpawnSmokePuff(to, SmokeKind::kThick);
    }
    // Tested before the move, so the plane can't pass through what it meets. After a crash it has
    // left the city and must not be moved.
    if (CheckImpact(ray)) return;
    if (IsLarge()) MatrixRotateZ(150_fx, item_.orientation);
    item_.MoveTo(to);
}

bool PlaneClass::CheckImpact(Ray const& way) {
    // The move may cross from one cell into another, so the models at both ends are tried, and the
    // ground only when neither is hit.
    for (Vector3 const& end : {way.origin, way.After(way.length)}) {
        if (auto const hit = TestObjectContact(way, CellAt(end.x, end.z))) {
            Crash(way.After(*hit), Struck::kBuilding);
            return true;
        }
    }
    auto const hit = TestGroundContact(way);
    if (hit) Crash(way.After(*hit), Struck::kGround);
    return hit.has_value();
}

void PlaneClass::Crash(Vector3 const& point, Struck struck) {
    Tile const tile = WorldToTile(point);
    // The explosion and the impact notice carry the incident known so far; the pieces and the last
    // notice carry the fire's, if one is reported below.
    SpawnExplosion(point, 4, incident_);
    Leave();
    MissionEventHook({.code = kImpact, .id = incident_});
    if (struck == Struck::kGround && IsOpenWater(tile)) {
        ReportIncident(tile, MissionKind::kBoatRescue | MissionKind::kWithVictims);
        return;
    }
    bool const burns = CellAt(tile).flags & CellFlag::kBurning;
    // Only a struck building starts a new incident, and not where it already burns or a fire is
    // near, so that one blaze isn't reported twice.
    if (struck == Struck::kBuilding && IsFlammableTile(tile) && !burns && !IsFireNearby(tile))
        incident_ = ReportIncident(tile, MissionKind::kFire);
    ThrowFallingPieces(point, 3 + Roll(CellAt(tile).size), 8, incident_);
    MissionEventHook({.code = kDebrisFlies, .id = incident_, .tile = tile});
}

void PlaneClass::Restore(SavedFields& saved) {
    Reset();
    saved.Skip(5);
    bool const running = saved.Flag(), shot = saved.Flag(), falling = saved.Flag();
    travel_ = saved.Direction();
    toGo_ = saved.Amount(0_fx, kLeg);
    saved.Skip(4);
    speed_ = saved.Amount(10_fx, 600_fx);
    Tile const tile{saved.Number(), saved.Number()};
    saved.Skip(12);
    Fixed const sinceStopped = saved.Amount(0_fx, kRespawnDelay);
    climb_ = saved.Amount(-64_fx, 64_fx);
    incident_ = saved.Number();
    saved.Skip(8);
    timer_ = saved.Amount(0_fx, kDropInterval);
    // At least 1, so that the next steps of the large plane put its lamps out.
    lampSteps_ = std::clamp(saved.Number(), 1, 3);
    int const hits = saved.Number(0, 1000);
    saved.Skip(4);
    saved.Pose(item_);
    if (!saved.Ok()) return;
    sinceStopped_ = sinceStopped;
    hits_ = hits;
    // Height counts only in a fall: a direction straight down will do for a falling plane, but
    // would leave one in level flight standing still.
    bool const moves = FixedLength({travel_.x, falling ? travel_.y : 0_fx, travel_.z}) > 0.5_fx;
    if (!running || !moves || !IsAround(item_.position, tile)) return;
    item_.Appear(item_.position);
    falling_ = falling;
    // A fall that has begun takes precedence, so the two flags are never set together.
    shot_ = shot && !falling;
}

bool CreatePlanes(int index) {
    if (!planes[index].emplace().SetUp(index)) planes[index].reset();
    return planes[index].has_value();
}

void DeletePlanes() {
    for (auto& plane : planes) plane.reset();
}

void ResetPlanes() {
    for (auto& plane : planes)
        if (plane) plane->Reset();
}

void UpdatePlanes() {
    for (auto& plane : planes)
        if (plane) plane->UpdatePlane();
}

bool LoadPlanes(KIFF const& saved) {
    auto const chunks = ChunksOf(saved, "PLAN"_tag);
    for (std::size_t index = 0; index < std::min(chunks.size(), planes.size()); ++index) {
        SavedFields fields(chunks[index]);
        // The record goes to the plane with the same number. One that wasn't created loses its
        // record, but the record still counts for the answer.
        if (planes[index]) planes[index]->Restore(fields);
    }
    return chunks.size() >= planes.size();
}

void DispatchPlaneEffect(int effectKind, CellItem const& item) {
    constexpr int kShot = 3, kGrazed = 7;
    PlaneClass* const plane = GetPlane(item.owner);
    // A graze brings the small plane down like a shot; on the large one it only lights the lamps.
    if (plane && (effectKind == kShot || effectKind == kGrazed)) plane->Hit(effectKind == kShot);
}

PlaneClass* GetPlane(int index) {
    return index >= 0 && index < kPlanes && planes[index] ? &*planes[index] : nullptr;
}

CellItem const* GetPlaneItem(int index) {
    PlaneClass const* const plane = GetPlane(index);
    // Unlike GetBoatItem, this gives the item of a plane that isn't in the city too, so callers
    // have to check that themselves.
    return plane ? &plane->Item() : nullptr;
}

}  // namespace tarmavox
