/*
 * Watches for the goal of the city and takes the player through what follows. In a career, a small
 * state machine leads from playing to celebrating, to a wait at the hangar, and then to the main
 * menu or the end of the career. Its functions share the state and the time at which it began. The
 * finale is only requested inside a step and is shown later by a call from outside the steps.
 */
#include "game/app/drive/graduation.h"

#include <utility>

#include "game/app/drive/simulation_frame.h"
#include "game/app/modes/extra_screens.h"
#include "game/app/modes/mode_switch.h"
#include "game/base/language.h"
#include "game/citylife/effects/fireworks.h"
#include "game/citylife/people/population.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_services.h"
#include "platform/clock.h"
#include "texts/game/log.h"

namespace tarmavox {

namespace {

constexpr int kSingleCityBonus = 2000;
constexpr int kLastCity = 29;
constexpr int kHangarCode = 246, kHangarReach = 2;
constexpr std::uint32_t kReminderMs = 300'000, kCeremonyMs = 7'000;

// A career's city is left after the ceremonies at the hangar.
enum class State { kPlaying, kCelebrating, kAtHangar, kCareerFinished };
State state = State::kPlaying;
std::uint32_t stateSince = 0;
bool finaleRequested = false;

void Go(State next) {
    state = next;
    stateSince = platform::Milliseconds();
}

void AnnounceGraduation() {
    for (int const text : {text::kGraduated, text::kReturnToHangar})
        GameLog().AddEntry({LogKind::kNotice, -1, {text}}, MessageLog::Keep::kNo);
}

// The state changes at once, and only kPlaying looks at the goal, so the bonus is paid a single
// time.
void Celebrate() {
    Go(State::kCelebrating);
    SetFireworksShow(true);
    AddMoney(GetCityBonus());
    GameLog().AddEntry({LogKind::kAdvancement, -1, {GetCityBonus()}});
    SpawnCityPeople();
    AnnounceGraduation();
}

// Clearing `active` makes SimulationFrame drop the steps still due and draw nothing, until
// ShowRequestedFinale sets it again. In other modes the career ends without a finale.
void FinishCareer() {
    Go(State::kCareerFinished);
    if (CurrentMode() != GameMode::Driving) return;
    finaleRequested = true;
    PlayMode().active = false;
}

void AdvanceCareerCity() {
    SetFireworksShow(false);
    if (CurrentCampaign().careerCity >= kLastCity) return FinishCareer();
    Go(State::kPlaying);
    SwitchTo(GameMode::MainMenu);
}

void CareerTimer() {
    // Unsigned subtraction stays right when the clock wraps: from 0xFFFFFF00 to 0x100 it gives 512
    // ms.
    std::uint32_t const elapsed = platform::Milliseconds() - stateSince;
    bool const atHangar =
        PlayerVehicle() && IsTileTypeNear(PlayerVehicle()->GetTile(), kHangarCode, kHangarReach);
    switch (state) {
        case State::kPlaying:
            if (CareerGoalReached()) Celebrate();
            return;
        case State::kCelebrating:
            if (atHangar) return Go(State::kAtHangar);
            if (elapsed <= kReminderMs) return;
            AnnounceGraduation();
            // Entering the same state again restarts its time, so the reminder comes back about
            // every five minutes.
            return Go(State::kCelebrating);
        case State::kAtHangar:
            // The player may drive off meanwhile, as `atHangar` isn't asked again. The timer runs
            // every 64 steps, 3.2 seconds at 50 ms a step, so the 7 seconds are noticed at the
            // third look, after about 9.6.
            if (elapsed > kCeremonyMs) AdvanceCareerCity();
            return;
        case State::kCareerFinished:
            return;
    }
}

}  // namespace

void ForgetGraduation() {
    SetFireworksShow(false);
    Go(State::kPlaying);
}

void ShowRequestedFinale() {
    if (!std::exchange(finaleRequested, false)) return;
    ShowAlienAnimation();
    ReleaseCarriedPeople();
    PlayMode().ActivatePalette();
    PlayMode().controls.ReleaseAll();
    RestartSimulationFrames();
    PlayMode().active = true;
    // Needs `active` to be true already, or it would return without a picture.
    SimulationFrame();  // what fades in is the drive
}

void GraduationTimer() {
    PlayerRecord& player = CurrentCampaign().player;
    switch (CurrentCampaign().kind) {
        case CampaignKind::kCareer:
            return CareerTimer();
        case CampaignKind::kSingleCity:
            // The goal must be exceeded, not just met. The count then starts from 0 and the bonus
            // can be earned again; points beyond the goal are lost.
            if (player.points <= GetPointsGoal()) return;
            player.points = 0;
            return AddMoney(kSingleCityBonus);
        case CampaignKind::kNone:
            return;
    }
}

}  // namespace tarmavox
