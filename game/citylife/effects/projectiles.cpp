/*
 * Keeps what flies through the city in fixed pools of records that are used again and again.
 * InitProjectiles gives the records their models; LaunchProjectile then takes the first inactive
 * record in the kind's pool and starts it, and UpdateProjectiles steps the active ones. Several
 * kinds may share a pool, so the record's kind, not its pool, tells what it is. Rockets and
 * canisters share one cool-down, which the update runs down. Missions hear through the event hook
 * when a falling piece is thrown or put out.
 */
#include "game/citylife/effects/projectiles.h"

#include <algorithm>
#include <array>
#include <span>

#include "game/base/fatal.h"
#include "game/base/language.h"
#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/fireworks.h"
#include "game/citylife/effects/projectile.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/saved_fields.h"
#include "game/world/mover_flags.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

using enum ProjectileKind;
using Pool = std::span<ProjectileRecord>;

constexpr std::uint16_t kAloof = MoverFlag::kDrawable | MoverFlag::kUntouchable;
constexpr std::uint32_t kRocketModel = 174, kCanisterModel = 327, kFirstPieceModel = 329, kHeavyModel = 124;

// Saved games hold the canisters, the falling pieces and the trajectories record by record.
struct Pools {
    std::array<ProjectileRecord, 10> rockets, canisters;
    std::array<ProjectileRecord, 30> pieces;
    std::array<ProjectileRecord, 2> heavyPieces;
    std::array<ProjectileRecord, 70> bullets;
    std::array<ProjectileRecord, 20> trajectories;
    std::array<ProjectileRecord, 25> fireworks;  // a rocket and its sparks
    Fixed coolDown;                              // of rockets and canisters

    // The spans look into the arrays themselves, so a visit changes the real records.
    std::array<Pool, 7> All() {
        return {rockets, canisters, pieces, heavyPieces, bullets, trajectories, fireworks};
    }
} pools;

Pool PoolOf(ProjectileKind kind) {
    switch (kind) {
        case kRocket:
            return pools.rockets;
        case kCanister:
            return pools.canisters;
        case kFallingPiece:
        case kScrap:
            return pools.pieces;
        case kHeavyPiece:
            return pools.heavyPieces;
        case kBullet:
        case kStrayBullet:
        case kWaterJet:
        case kLongJet:
        case kWake:
        case kSpark:
            return pools.bullets;
        case kTrajectory:
            return pools.trajectories;
        case kFirework:
        case kFireworkSpark:
            return pools.fireworks;
    }
    // A number outside the enum gets an empty pool: launches find no record there and counts are
    // zero.
    return {};
}

template <class Visit>
void ForEachRecord(Visit visit) {
    for (Pool const pool : pools.All()) std::ranges::for_each(pool, visit);
}

// Points in a row along its way.
ObjectPtr MakeStreak(int points, int failureText) {
    ObjectPtr streak = CreatePointsObject(points, static_cast<int>(PolygonCallback::ParticlePoint));
    if (!streak) FatalAppError(LocalText(failureText));
    for (int point = 0; point < points; ++point) streak->vertices[point].z = 10_fx * point;
    return streak;
}

template <class MakeModel>
void Equip(Pool pool, Fixed radius, std::uint16_t flags, MakeModel modelOf) {
    for (std::size_t number = 0; number < pool.size(); ++number) {
        Mover& item = pool[number].item;
        item.SetModel(modelOf(static_cast<std::uint32_t>(number)));
        item.radius = radius;
        item.flags = flags;
        item.owner = static_cast<std::int16_t>(number);
    }
}

// Reads the bits first, then lets Restore go on with the same fields. Bits of 0x401 in a falling
// piece's chunk mean a scrap in the air; 0x400 alone sets the kind but leaves the record ended.
// Chunks beyond the pool's size are ignored, and too few give false after those present have been
// loaded.
bool LoadPool(KIFF const& saved, Tag id, ProjectileKind kind) {
    constexpr int kActive = 1, kIsScrap = 0x400;
    auto const chunks = ChunksOf(saved, id);
    Pool const pool = PoolOf(kind);
    for (std::size_t number = 0; number < std::min(chunks.size(), pool.size()); ++number) {
        ProjectileRecord& record = pool[number];
        record.End();
        SavedFields fields(chunks[number]);
        int const bits = fields.Number();
        record.kind = kind == kFallingPiece && bits & kIsScrap ? kScrap : kind;
        if (bits & kActive) record.Restore(fields);
    }
    return chunks.size() >= pool.size();
}

}  // namespace

// A launch that is refused must cost nothing, so the free record and the cool-down are checked
// before the cool-down is set and a supply is taken. A canister still flies when supplies are at
// zero; they just don't go below it.
CellItem const* LaunchProjectile(Launch const& launch) {
    Pool const pool = PoolOf(launch.kind);
    auto const record = std::ranges::find(pool, false, &ProjectileRecord::active);
    if (record == pool.end() || !record->item.object) return nullptr;
    if (launch.kind == kRocket || launch.kind == kCanister) {
        if (pools.coolDown > 0_fx) return nullptr;
        pools.coolDown = 1_fx;
    }
    if (std::int32_t& supplies = CurrentCampaign().player.supplies; launch.kind == kCanister && supplies > 0)
        --supplies;
    record->Start(launch);
    if (launch.kind == kFallingPiece) MissionEventHook({PieceNotice::kThrown, launch.incident});
    return &record->item;
}

void ThrowFallingPieces(Vector3 const& position, int count, int size, int incident) {
    for (int piece = 0; piece < count; ++piece) {
        auto const [east, north] = SinCos(RollAngle());
        // The climb's cosine scales both level parts, which keeps the direction one unit long.
        auto const [up, level] = SinCos(750_fx + RollAngle(120));
        Fixed const speed = Fixed::FromInt(25 + Roll(30));
        // The result isn't looked at: once all 30 records are in use, the remaining pieces are
        // simply not thrown.
        LaunchProjectile({kFallingPiece, position, {east * level, up, north * level}, speed, size, incident});
    }
}

void RemoveFallingPiece(CellItem const& item) {
    for (ProjectileRecord& piece : pools.pieces) {
        // Items are told apart by address. An inactive piece is passed over, so that the mission
        // isn't told twice.
        if (&piece.item != &item || !piece.active) continue;
        MissionEventHook({PieceNotice::kPutOut, piece.incident, piece.item.GetTile()});
        piece.End();
    }
}

// The kind is compared as well because pools are shared: sparks and water jets both lie among the
// bullets.
int CountProjectiles(ProjectileKind kind) {
    return static_cast<int>(std::ranges::count_if(
        PoolOf(kind), [&](ProjectileRecord const& record) { return record.active && record.kind == kind; }));
}

CellItem const* GetProjectileItem(ProjectileKind kind, int number) {
    Pool const pool = PoolOf(kind);
    return number >= 0 && number < std::ssize(pool) ? &pool[number].item : nullptr;
}

ProjectileRecord const* GetTrajectoryRecord(int number) {
    return number >= 0 && number < std::ssize(pools.trajectories) ? &pools.trajectories[number] : nullptr;
}

void InitProjectiles() {
    ResetProjectilePools();
    Equip(pools.rockets, 6_fx, kAloof, [](auto) { return kRocketModel; });
    Equip(pools.canisters, 3_fx, kAloof | MoverFlag::kObstacle, [](auto) { return kCanisterModel; });
    // The three models 329 to 331 take turns, so piece 4 gets 330. Unlike the other pools, this
    // one goes without kUntouchable.
    Equip(pools.pieces, 3_fx, MoverFlag::kDrawable,
          [](auto number) { return kFirstPieceModel + number % 3; });
    Equip(pools.heavyPieces, 6_fx, kAloof, [](auto) { return kHeavyModel; });
    Equip(pools.bullets, 20_fx, kAloof, [](auto) { return MakeStreak(3, text::kNoBullet); });
    Equip(pools.trajectories, 1_fx, kAloof, [](auto) { return MakeStreak(1, text::kNoTrajectory); });
    Equip(pools.fireworks, 5_fx, kAloof, [](auto) { return MakeStreak(4, text::kNoFirework); });
    // Must follow the line above, which gives all 25 a streak: the first record is the rocket, the
    // other 24 its sparks.
    Equip(Pool(pools.fireworks).first(1), 6_fx, kAloof, [](auto) { return kRocketModel; });
}

void FreeProjectiles() {
    ResetProjectilePools();
    ForEachRecord([](ProjectileRecord& record) { record.item.FreeModel(); });
}

void ResetProjectilePools() {
    ForEachRecord([](ProjectileRecord& record) { record.End(); });
    // Without this, a rocket or canister could be refused just after a reset because of one
    // launched before it.
    pools.coolDown = 0_fx;
}

void UpdateProjectiles() {
    UpdateFireworksShow();
    if (pools.coolDown > 0_fx) pools.coolDown -= kStepSeconds;
    ForEachRecord([](ProjectileRecord& record) {
        if (record.active) record.Step();
    });
}

// Stops at the first pool that the saved game doesn't fill; the pools after it are then not
// touched.
bool LoadProjectiles(KIFF const& saved) {
    return LoadPool(saved, "TGAS"_tag, kCanister) && LoadPool(saved, "DBRS"_tag, kFallingPiece) &&
           LoadPool(saved, "TRAJ"_tag, kTrajectory);
}

}  // namespace tarmavox
