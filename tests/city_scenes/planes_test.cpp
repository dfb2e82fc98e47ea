/*
 * Flies planes over flat cities and checks their sound, visibility, hits, crashes and return.
 * Plane 0 comes by itself or from a saved record, and plane 1, the large one, is loaded from the
 * second record. Hits go through the same cell effect dispatcher that the boats use, and a crash
 * shows in the counts of explosions and falling pieces.
 */
#include "game/citylife/transit/planes.h"

#include "game/citylife/cell_effects.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/view_edge.h"
#include "game/engine/ground_grid.h"
#include "tests/city_scenes/saved_records.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

constexpr int kPropellerSound = 83, kFallingSound = 84;

class PlaneScene : public Scene {
protected:
    // Northward.
    static SavedRecord SavedPlane(Tile tile) {
        // An undamaged flight 380 units up. The value at byte 72 is the time in seconds until the
        // load drops; 180 keeps that out of the tests that do not want it.
        SavedRecord record(188);
        record.Flag(4).Flag(5).Put(8, Offset(0, 0, 1)).Put(28, 120_fx).Put(32, tile).Put(72, 180_fx);
        return record.Item(88, Above(tile, 380));
    }
    static void Hit(int plane, int effect) {
        // Item gives a const reference but the dispatcher wants a mutable one, hence the cast.
        DispatchCellItemEffect(effect, nullptr, const_cast<Mover&>(GetPlane(plane)->Item()));
    }
};

TEST_F(PlaneScene, ItIsHeardAndFromAfarSeen) {
    EnterBare(*FlatCity());
    // The ground and the view distance must be at their largest for a plane up to 1500 units away
    // to be drawn.
    SetGroundGridSize(kLargestGround);
    SetViewDistance(ViewDistanceOfGround());
    PlaneClass const& plane = *GetPlane(0);
    ASSERT_TRUE(StepUntil(1, [&] { return plane.IsRunning(); }));
    ASSERT_TRUE(
        StepUntil(10, [&] { return FixedDistance(plane.Item().position, View().cameraPosition) < 1500_fx; }));
    EXPECT_TRUE(IsSoundPlaying(kPropellerSound));
    Vector3 const eye = View().cameraPosition;
    // The target is at eye height, so the plane must be in view without the camera looking up.
    PutCamera(eye, {plane.Item().position.x, eye.y, plane.Item().position.z});
    EXPECT_TRUE(IsPointInView(plane.Item().position, plane.Item().radius));
    EXPECT_GT(CountPixelsOfMovers(), 5);
    EXPECT_NEAR((plane.Item().position.y - Above({64, 64}).y).ToDouble(), 380, 1);
    Photograph("plane_afar");
    Photograph("plane", plane.Item().position + Offset(40, 10, -50), plane.Item().position);

    ASSERT_TRUE(StepUntil(50, [&] { return !plane.IsRunning(); }));
    EXPECT_FALSE(IsSoundPlaying(kPropellerSound));
    EXPECT_FALSE(StepUntil(59, [&] { return plane.IsRunning(); }));
    // With the 59 seconds before, this puts the next flight between 59 and 62 seconds after the
    // last one ended.
    EXPECT_TRUE(StepUntil(3, [&] { return plane.IsRunning(); }));
    EXPECT_FALSE(GetPlane(1)->IsRunning());
}

TEST_F(PlaneScene, OneHitBringsItDownOnLandOnABuildingOrInWater) {
    enum class Below { kLand, kBuilding, kWater };
    for (Below const below : {Below::kLand, Below::kBuilding, Below::kWater}) {
        SCOPED_TRACE(static_cast<int>(below));
        auto const city = FlatCity();
        if (below == Below::kBuilding) PlaceBuilding(*city, {63, 57}, 180, 3);
        if (below == Below::kWater) Flood(*city, {50, 40}, {80, 62});
        EnterBare(*city);
        // The second record is blank and leaves plane 1 idle.
        ASSERT_TRUE(
            LoadPlanes(SavedGame({{"PLAN"_tag, SavedPlane({64, 70})}, {"PLAN"_tag, SavedRecord(188)}})));
        Hit(0, CellEffect::kBlast);
        Step(40);
        EXPECT_TRUE(IsSoundPlaying(kFallingSound));
        ASSERT_TRUE(StepUntil(8, CountExplosions));
        Step(3);
        Photograph("plane_crash" + std::to_string(static_cast<int>(below)));
        EXPECT_FALSE(GetPlane(0)->IsRunning() || IsSoundPlaying(kPropellerSound) ||
                     IsSoundPlaying(kFallingSound));
        // The wreck lies more than 20 units above the ground exactly when there was a building to
        // stop it.
        EXPECT_EQ(GetPlaneItem(0)->position.y > Above({64, 70}, 20).y, below == Below::kBuilding);
        // At least three pieces are thrown on land and on the building, but fewer in water.
        EXPECT_EQ(CountProjectiles(ProjectileKind::kFallingPiece) >= 3, below != Below::kWater);
    }
}

TEST_F(PlaneScene, OneThatFallsOnARoofExplodesThere) {
    auto const city = FlatCity();
    PlaceBuilding(*city, {63, 57}, 180, 3);
    EnterBare(*city);
    // The direction points straight down, so the plane meets the roof, not a wall.
    SavedRecord const diving = SavedPlane({64, 58}).Flag(7).Put(8, Offset(0, -1, 0));
    LoadPlanes(SavedGame({{"PLAN"_tag, diving}}));
    ASSERT_TRUE(StepUntil(4, CountExplosions));
    // More than 50 units up, so the explosion was on the roof and not on the ground beneath.
    EXPECT_GT(GetPlaneItem(0)->position.y, Above({64, 70}, 50).y);
    EXPECT_GE(CountProjectiles(ProjectileKind::kFallingPiece), 3);
    Step(3);
    Photograph("plane_crash_roof");
}

TEST_F(PlaneScene, TheLargeOneDropsItsLoadAndTakesTenHits) {
    EnterBare(*FlatCity());
    // The blank first record takes plane 0, so that the second one becomes plane 1. Its load is
    // due after half a second, ten steps, and twelve are run.
    LoadPlanes(
        SavedGame({{"PLAN"_tag, SavedRecord(188)}, {"PLAN"_tag, SavedPlane({64, 66}).Put(72, 0.5_fx)}}));
    PlaneClass const& plane = *GetPlane(1);
    auto const lampsShine = [&] {
        // The lamps shine while at least one face of this polygon type is not hidden.
        return std::ranges::any_of(plane.Item().object->faces, [](VRFace const& face) {
            return face.polygonType == kRemapPolygon && !face.IsHidden();
        });
    };
    Step(12);
    EXPECT_EQ(CountProjectiles(ProjectileKind::kHeavyPiece), 1);
    EXPECT_FALSE(lampsShine());
    // Effect 7 follows each blast but does not count as a hit, or the plane would fall before the
    // tenth blast.
    for (int hit = 0; hit < 9; ++hit) Hit(1, CellEffect::kBlast), Hit(1, 7);
    Step(2);
    EXPECT_TRUE(lampsShine());
    Photograph("large_plane", plane.Item().position + Offset(50, -30, -80), plane.Item().position);
    Step();
    // The lamps flash after a hit: lit after two steps, dark again after the third.
    EXPECT_FALSE(lampsShine() || plane.IsFalling());
    Hit(1, CellEffect::kBlast);
    Step();
    EXPECT_TRUE(plane.IsFalling());
    EXPECT_TRUE(StepUntil(8, CountExplosions));
    // The wait is longer than the minute or so after which plane 0 returns, so this one does not
    // come back in that way.
    EXPECT_FALSE(StepUntil(70, [&] { return plane.IsRunning(); }));
}

}  // namespace
}  // namespace tarmavox
