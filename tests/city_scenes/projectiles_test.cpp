/*
 * Launches fireworks, falling pieces, dropped loads, rockets and canisters, and checks how long
 * they last, where they end and what they leave behind. Some are launched directly and others are
 * loaded from saved records. Items are looked up by kind and number, and a reference to one stays
 * in use while the steps run on.
 */
#include "game/citylife/effects/projectiles.h"

#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/fireworks.h"
#include "game/citylife/effects/projectile.h"
#include "game/citylife/effects/smoke.h"
#include "game/world/mover_flags.h"
#include "tests/city_scenes/saved_records.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

using enum ProjectileKind;
using ProjectileScene = Scene;

TEST_F(ProjectileScene, AFireworkRisesFromTheHangarAndBurstsIntoSparks) {
    auto const city = FlatCity();
    PlaceBuilding(*city, {64, 55}, 246, 2);
    EnterBare(*city);
    PutCamera(Above({64, 62}, 10), Above({64, 55}, 170));
    SetFireworksShow(true);
    Step();
    CellItem const& rocket = *GetProjectileItem(kFirework, 0);
    EXPECT_LT(FixedDistance(rocket.position, Above({64, 55})), 80_fx);
    // With the step before, 69 steps pass without a spark. The 70th, at 3.5 seconds, brings all 24
    // at once.
    Step(68);
    EXPECT_EQ(CountProjectiles(kFireworkSpark), 0);
    Step();
    EXPECT_EQ(CountProjectiles(kFireworkSpark), 24);
    EXPECT_EQ(CountProjectiles(kFirework), 1);
    Step(20);
    Photograph("firework");

    SetFireworksShow(false);
    Step(10);
    EXPECT_EQ(CountExplosions(), 1);
    // Turning the show off starts nothing new but lets what is in the air finish, which takes up
    // to 50 steps.
    Step(40);
    EXPECT_EQ(CountProjectiles(kFirework) + CountProjectiles(kFireworkSpark), 0);
}

TEST_F(ProjectileScene, AFallingPieceKeepsItsSizeLandsAndBurnsForAMinute) {
    EnterBare(*FlatCity());
    Vector3 const ground = Above({64, 62});
    ThrowFallingPieces(ground, 1, 8);
    CellItem const& piece = *GetProjectileItem(kFallingPiece, 0);
    EXPECT_FALSE(piece.flags & MoverFlag::kBlastable);
    Step(10);
    EXPECT_GT(piece.position.y, ground.y + 5_fx);
    // The size is held in the orientation matrix: a unit vector turned by it comes out 8 long,
    // however the piece has tumbled.
    EXPECT_NEAR(FixedLength(TransformDirection(Offset(1, 0, 0), piece.orientation)).ToDouble(), 8, .1);

    // The piece becomes hot when it lands, and must then lie exactly at ground height.
    ASSERT_TRUE(StepUntil(4, [&] { return piece.flags & MoverFlag::kHot; }));
    EXPECT_EQ(piece.position.y, ground.y);
    Step(59 * 20);
    EXPECT_GT(CountSmokePuffs(), 5);
    Photograph("burning_piece");
    EXPECT_EQ(CountProjectiles(kFallingPiece), 1);
    // A rocket's item can be looked up though none was launched. Handing it over must not remove
    // the falling piece.
    RemoveFallingPiece(*GetProjectileItem(kRocket, 0));
    EXPECT_EQ(CountProjectiles(kFallingPiece), 1);
    RemoveFallingPiece(piece);
    EXPECT_EQ(CountProjectiles(kFallingPiece), 0);
}

TEST_F(ProjectileScene, ADroppedLoadFallsUnseenToTheGround) {
    EnterBare(*FlatCity());
    ASSERT_TRUE(LaunchProjectile({ProjectileKind::kTrajectory, Above({64, 62}, 50), Offset(1, 0, 0), 10_fx}));
    Step(60);
    EXPECT_EQ(GetTrajectoryRecord(0)->item.position.y, Above({64, 62}).y);
    // The load is tracked by its record alone and is not entered in the city, so nothing is drawn.
    EXPECT_FALSE(GetTrajectoryRecord(0)->item.IsInCity());
    Step(61);
    // After 121 steps, about six seconds, the record is free again.
    EXPECT_FALSE(GetTrajectoryRecord(0)->active);
    // There are 20 records, so number 20 is one past the last and gives null.
    EXPECT_FALSE(GetTrajectoryRecord(20));
}

TEST_F(ProjectileScene, RocketsAndCanistersLeaveASecondApart) {
    EnterBare(*FlatCity());
    auto const launch = [](ProjectileKind kind) {
        return LaunchProjectile({kind, Above({64, 62}, 50), Offset(0, 0, 1), 50_fx});
    };
    CellItem const* const rocket = launch(kRocket);
    ASSERT_TRUE(rocket);
    EXPECT_FALSE(rocket->flags & MoverFlag::kCar);
    Step(19);
    // The wait is shared between the kinds: a rocket holds back a canister for 19 steps, and the
    // 20th lets it go.
    EXPECT_FALSE(launch(kCanister));
    Step();
    EXPECT_TRUE(launch(kCanister));
    EXPECT_FALSE(launch(ProjectileKind{15}));
}

TEST_F(ProjectileScene, ASavedCanisterLandsAndSmokesAndDamagedRecordsAreLeftOut) {
    EnterBare(*FlatCity());
    SavedRecord const idle(72);
    SavedRecord flying = idle;
    flying.Put(0, 1).Put(4, 2_fx).Put(12, 20_fx).Put(16, Offset(1, 0, 0)).Put(28, Above({64, 62}, 20));
    flying.Put(44, Tile{64, 62}).Put(68, 1);
    // Each copy spoils one field: a direction 100 long where a unit vector belongs, a tile off the
    // map, and an outsized number at byte 68.
    SavedRecord const wild = SavedRecord(flying).Put(16, 100_fx), lost = SavedRecord(flying).Put(44, 256),
                      huge = SavedRecord(flying).Put(68, 1 << 20);
    SavedRecord cut = flying;
    // Two bytes short of the full 72.
    cut.bytes.resize(70);
    // The records add up to 10, 30 and 20. The four spoilt ones are left out without failing the
    // load, which leaves 26 falling pieces.
    EXPECT_TRUE(LoadProjectiles(SavedGame({{"TGAS"_tag, flying},
                                           {"TGAS"_tag, idle, 9},
                                           {"DBRS"_tag, wild},
                                           {"DBRS"_tag, lost},
                                           {"DBRS"_tag, huge},
                                           {"DBRS"_tag, cut},
                                           {"DBRS"_tag, flying, 26},
                                           {"TRAJ"_tag, flying, 20}})));
    EXPECT_EQ(CountProjectiles(kFallingPiece), 26);
    EXPECT_EQ(CountProjectiles(kTrajectory), 20);
    // 26 pieces and one canister; the 20 trajectories are not in the city and do not count.
    EXPECT_EQ(CountMovers(), 27);
    Step(31 * 20);
    EXPECT_EQ(CountProjectiles(kCanister), 1);
    Step(2 * 20);
    // The canister is still there after 31 seconds and gone after 33.
    EXPECT_EQ(CountProjectiles(kCanister), 0);
    // Idle canister records alone, with no DBRS or TRAJ records, make the load report failure.
    EXPECT_FALSE(LoadProjectiles(SavedGame({{"TGAS"_tag, idle, 9}})));
}

}  // namespace
}  // namespace tarmavox
