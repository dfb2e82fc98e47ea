/*
 * Turns the time gone by into whole steps of the world, then draws one picture that lies between
 * the last two steps. One StepClock, shared by the drive and the garage, tells how many steps are
 * due and what share of the next has passed. When a player who is alone pauses, no steps are taken
 * and a copy of the last picture is shown. In the garage of a network game only the steps go on,
 * without a picture.
 */
#include "game/app/drive/simulation_frame.h"

#include <optional>
#include <utility>

#include "game/app/drive/game_step.h"
#include "game/app/drive/graduation.h"
#include "game/app/drive/smooth_motion.h"
#include "game/app/drive/step_clock.h"
#include "game/app/world.h"
#include "game/citylife/city_life.h"
#include "game/dashboard/dashboard.h"
#include "game/display/screen_buffer.h"
#include "game/engine/camera.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/vehicle.h"
#include "game/world/view/city_view.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kStepsBetweenLooksAtGoal = 64;

// The picture of a world that stands still. From time to time a new one is due: a setting may have changed
// it.
class StillPicture {
public:
    // False tells the caller to draw afresh: there is no copy yet, or it is 500 ms old or older.
    bool Show(std::uint32_t nowMs) const {
        if (!picture_ || nowMs - takenMs_ >= kGoodForMs) return false;
        picture_->Blt(*CurrentScreen(), {0, 0});
        return true;
    }
    void Take(std::uint32_t nowMs) {
        if (!picture_) picture_.emplace(CurrentScreen()->Width(), CurrentScreen()->Height());
        CurrentScreen()->Blt(*picture_, {0, 0});
        takenMs_ = nowMs;
    }
    void Forget() { picture_.reset(); }

private:
    static constexpr std::uint32_t kGoodForMs = 500;
    std::optional<CBackBuffer> picture_;
    std::uint32_t takenMs_ = 0;
};

std::uint32_t simFrameCounter = 0;
StepClock stepClock;
SmoothMotion motion;
StillPicture stillPicture;
bool begins = false;

void StepOnce() {
    PlayMode().controls.ReadJoysticks(GameJoysticks());
    StepWorld();
    PlayMode().controls.EndStep();
    motion.NoteStep();
    // Looks at the goal after steps 64, 128 and so on. Steps taken in the garage don't count.
    if (++simFrameCounter % kStepsBetweenLooksAtGoal == 0) GraduationTimer();
}

void DrawPicture(Fixed share) {
    if (!PlayMode().BeginPicture()) return;
    // Null when the camera has no vehicle or one that isn't an IVehicle; the viewer then gets no
    // parts.
    auto const* const car = dynamic_cast<IVehicle*>(GameCamera().Vehicle());
    CityViewer const viewer{car && car->GetModel() ? car->GetModel()->Parts() : nullptr, true,
                            GameCamera().IsInCockpit()};
    // The list of visible cells is built inside the call, so that it fits the camera as moved for
    // this picture.
    motion.DrawBetween(share, [&] {
        BuildVisibleCellList();
        DrawCityCells(viewer);
        if (DashDecorator()) DashDecorator()->Draw(share);
        PlayMode().EndPicture();
        if (DashDecorator()) DashDecorator()->DrawHeadsUp(*CurrentScreen(), viewer);
    });
}

}  // namespace

void SimulationFrame() {
    if (!PlayMode().active) return;
    std::uint32_t const now = platform::Milliseconds();
    // The first step places what the player is to see, also when the drive begins under a box.
    bool const isFirst = std::exchange(begins, false);
    bool const standsStill =
        IsPaused() && GameServer().IsSinglePlayerGame() && !isFirst;  // other players don't wait
    if (standsStill) {
        // Shifts the last step along with the time. If 20 ms of a step had gone by when the pause
        // began, it stays 20 ms, and no steps are due below.
        stepClock.Hold(now);
        if (stillPicture.Show(now)) return;
    }
    // `active` is asked before each step because one of them may clear it, as FinishCareer does;
    // the rest are then dropped.
    for (int steps = stepClock.TakeSteps(now); steps > 0 && PlayMode().active; --steps) StepOnce();
    if (!PlayMode().active) return;  // a step has ended the drive
    DrawPicture(stepClock.ShareGoneBy(now));
    standsStill ? stillPicture.Take(now) : stillPicture.Forget();
}

void GarageFrame() {
    if (GameServer().IsSinglePlayerGame()) return;
    for (int steps = stepClock.TakeSteps(platform::Milliseconds()); steps > 0; --steps) {
        StepSharedWorld();
        StepCityLife();  // or the explosions of all that time would wait for him
    }
}

void StartSimulationFrames() {
    // Puts the last step one step back, so that the first frame finds at least one due. `begins`
    // lets it through even if the game is paused.
    stepClock.Restart(platform::Milliseconds() - kStepMs);
    motion.Forget();
    begins = true;
}

void RestartSimulationFrames() {
    stepClock.Restart(platform::Milliseconds());
    motion.Forget();
}

void DrawWorldInSoftware() {
    SetHardwareRendering(false);
    // Comes after the change of renderer, so that the time this took isn't made up for with steps
    // before the picture.
    RestartSimulationFrames();
    SimulationFrame();
}

}  // namespace tarmavox
