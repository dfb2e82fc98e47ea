/*
 * Checks the walking figure that keeps near the player's car, and how places beyond the edge of
 * the world are brought back. The figure is followed step by step in a shipped city, then stopped,
 * moved and released by console command on flat ground. The wrapping is tested on a car and
 * directly on bare positions.
 */
#include "game/citylife/people/figure.h"

#include "game/citylife/world_wrap.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

using FigureScene = Scene;

TEST_F(FigureScene, HeWalksNearTheCarFacingHisWayAndNeverThroughABuilding) {
    EnterShippedCity("zezediza");
    Step();
    EXPECT_FALSE(GetFigureItem());
    PutCar(Above({74, 69}), 0);
    Step(20);
    ASSERT_TRUE(GetFigureItem());
    CellItem const& figure = *GetFigureItem();
    int left = 0, right = 0;
    for (int step = 0; step < 10 * 60 * 20; ++step) {
        Vector3 const before = figure.position;
        // The picture is mirrored when its first texture point lies right of its second. This is
        // read before the step, together with the old position.
        bool const wasMirrored =
            figure.object->faces[0].texturePoints[0].u > figure.object->faces[0].texturePoints[1].u;
        Step();
        ASSERT_TRUE(IsWalkable(WorldToTile(figure.position)));
        // Movement turned into the camera's frame: a negative x is a walk to the left on the
        // screen.
        Fixed const sideways = TransformDirection(figure.position - before, View().cameraMatrix).x;
        // Below 0.3 units the direction is too faint to judge, and more than one unit in a step is
        // a relocation, not a walk.
        if (Abs(sideways) < 0.3_fx || FixedDistance(figure.position, before) > 1_fx) continue;
        EXPECT_LT(FixedDistance(figure.position, car->Position()), 325_fx);
        ASSERT_EQ(wasMirrored, sideways < 0_fx);
        if (++(wasMirrored ? left : right) == 30)
            Photograph(wasMirrored ? "figure_left" : "figure_right", figure.position + Offset(0, 5, -14),
                       figure.position + Offset(0, 3, 0));
    }
    EXPECT_GT(std::min(left, right), 100);
}

TEST_F(FigureScene, HeComesForAPackageJumpsAsideAndStopsWhenTold) {
    EnterBare(*FlatCity());
    PutCar(Above({64, 64}), 0);
    Step();
    debug_people_command command;
    command.Run("people stop");
    MoveFarthestFigureTo({car->Position().x + 10_fx, car->Position().z});
    Step(5);
    // Put down 10 units from the car, he must end up 32.5 units to its side and stay there while
    // stopped.
    EXPECT_NEAR((GetFigureItem()->position.x - car->Position().x).ToDouble(), 32.5, .01);
    command.Run("people move");
    Step(5);
    EXPECT_GT(FixedDistance(GetFigureItem()->position, car->Position() + Vector3{32.5_fx, 0_fx, 0_fx}),
              0.3_fx);
}

TEST_F(FigureScene, ACarBeyondTheWorldIsSnappedBack) {
    EnterBare(*FlatCity());
    Vector3 const home = PutCar(Above({64, 64}), 0).Position();
    // 16384 is the width of the world, from -12288 to 4096 in x, so home is the same place one
    // world further back.
    car->SetPosition(home + Offset(16384, 0, 0));
    ResetPositionSnap();
    EXPECT_EQ(car->Position(), home);
}

TEST(WorldWrapTest, APlaceBeyondTheWorldComesBackOnItsOtherSide) {
    struct {
        Vector3 from, to;
    } const cases[] = {{Offset(4096, 7, 12288), Offset(-12288, 7, -4096)},
                       {Offset(-12288, 0, -4096), Offset(4096, 0, 12288)},
                       {Offset(-12287, 0, 12287), Offset(-12287, 0, 12287)}};
    for (auto c : cases) {
        WrapWorldPosition(c.from);
        EXPECT_EQ(c.from, c.to);
    }
}

}  // namespace
}  // namespace tarmavox
