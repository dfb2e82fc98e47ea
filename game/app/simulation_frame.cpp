/*
 * Runs the drive at a pace of its own, apart from the picture rate. Each frame asks the step clock
 * how many world steps are due, runs them, and draws one picture with the share the clock gives,
 * from which SmoothMotion draws between steps. Nothing happens while PlayMode is not active.
 */
#include "game/app/simulation_frame.h"

#include "game/app/graduation.h"
#include "game/app/smooth_motion.h"
#include "game/app/step_clock.h"
#include "game/app/world.h"
#include "game/dashboard/dashboard.h"
#include "game/display/screen_buffer.h"
#include "game/events/pause.h"
#include "game/screens/play_mode.h"
#include "game/vehicles/car_model.h"
#include "game/vehicles/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_view.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kStepsBetweenLooksAtGoal = 64;

std::uint32_t simFrameCounter = 0;
StepClock stepClock;
SmoothMotion motion;

void StepOnce() {
    PlayMode().controls.ReadJoysticks(GameJoysticks());
    StepWorld();
    PlayMode().controls.EndStep();
    motion.NoteStep();
    // Counts before testing, so the goal is looked at on step 64, 128 and so on; a restart of the
    // frames doesn't reset the count.
    if (++simFrameCounter % kStepsBetweenLooksAtGoal == 0) GraduationTimer();
}

void DrawPicture(Fixed share) {
    if (!PlayMode().BeginPicture()) return;
    IVehicle* const car = PlayerVehicle();
    CityViewer const viewer{car && car->GetModel() ? car->GetModel()->Parts() : nullptr, true};
    motion.DrawBetween(share, [&] {
        BuildVisibleCellList();
        DrawCityCells(viewer);
        if (DashDecorator()) DashDecorator()->DrawInView(share);
        PlayMode().EndPicture();
        if (DashDecorator()) DashDecorator()->Draw(*CurrentScreen(), viewer);
    });
}

}  // namespace

void SimulationFrame() {
    if (!PlayMode().active) return;
    // Read once, so that the steps and the share drawn refer to the same moment.
    std::uint32_t const now = platform::Milliseconds();
    if (IsPaused()) stepClock.Hold(now);
    for (int steps = stepClock.TakeSteps(now); steps > 0 && PlayMode().active; --steps) StepOnce();
    if (PlayMode().active) DrawPicture(stepClock.ShareGoneBy(now));  // a step may have ended the drive
}

void RestartSimulationFrames() {
    stepClock.Hold(platform::Milliseconds());
    motion.Forget();
}

}  // namespace tarmavox
