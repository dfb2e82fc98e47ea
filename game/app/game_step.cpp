#include "game/app/game_step.h"

#include "game/base/step.h"
#include "game/citylife/follow_camera.h"
#include "game/net/game_server.h"
#include "game/world/city_view.h"

namespace tarmavox {

void StepGame() {
    GameServer().Update();
    UpdateFollowCamera();
    StepCityView(kStepSeconds);
}

}  // namespace tarmavox
