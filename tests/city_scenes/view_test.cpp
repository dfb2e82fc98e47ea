// What the player sees of the city around his car.
#include "game/citylife/follow_camera.h"
#include "game/engine/camera.h"
#include "game/world/cells.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

using ViewScene = Scene;

// As when it comes out of a garage: nothing may appear a moment later.
TEST_F(ViewScene, AHouseThatHidTheCarStandsInTheFirstPictureFromElsewhere) {
    constexpr int kMiddleView = 2;
    EnterShippedCity("zezediza");
    CityCell const& house = CellAt(Tile{75, 29});
    struct {
        int heading;
        bool isLeftOut;
    } const pictures[]{{2700, true}, {900, false}};
    // The order matters: the first heading has the house left out, and the second then has to
    // bring it back. No step runs in between, so a single drawing must do it.
    for (auto const& picture : pictures) {
        PutCar(Above({74, 31}), picture.heading);
        GameCamera().SetView(kMiddleView);
        ResetFollowCamera();
        Draw();
        EXPECT_EQ(house.leftOut != 0, picture.isLeftOut) << picture.heading;
    }
}

TEST_F(ViewScene, TheGarageDoesntCloseOverTheCarThatComesOut) {
    constexpr int kMiddleView = 2, kIn = 2700, kOut = 900;
    EnterShippedCity("sliproad");
    Tile const garage{49, 19};
    // Starts one tile east of the garage, facing it.
    CCar& driven = PutCar(Above(garage + Tile{1, 0}), kIn);
    GameCamera().SetView(kMiddleView);
    ResetFollowCamera();
    ASSERT_TRUE(StepUntil(5, [&] {
        // Set anew before every step so the car keeps rolling in. Drawing inside the condition is
        // needed too, as leftOut is read right after it.
        driven.speed = 20;
        Draw();
        return driven.GetTile() == garage && CellAt(garage).leftOut != 0;
    })) << "it gives way to the eye";
    // Turns on the spot and draws once without a step, so the very first picture is what counts.
    driven.heading = kOut;
    ResetFollowCamera();
    Draw();
    EXPECT_NE(CellAt(garage).leftOut, 0u);
}

}  // namespace
}  // namespace tarmavox
