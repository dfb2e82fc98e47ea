/*
 * Does the regular work beside the picture: joysticks, sound queues, radio, garage sound and the
 * blast effect. Static variables carry the state from one call to the next. CleanUpSounds runs
 * before PlayRequestedBlast, so a blast requested there can play in the same call.
 */
#include "game/app/periodic_services.h"

#include "game/app/drive/blast.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/citylife/fire/ruins.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/input/joysticks.h"
#include "game/net/game_server.h"
#include "game/screens/garage/garage_sound.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr int kAnnouncements = 0;  // their queue
constexpr std::int64_t kCleanUpInterval = 5'000'000;

// The radio makes room for whoever speaks, if the player wants it so.
void DuckRadio() {
    static bool ducked = false;
    bool const speaks = GetSoundQueue(kAnnouncements).GetCount() > 0 || RunningScenario().IsHostSpeaking();
    bool const wanted = speaks && GameRadio().Settings().quietForCalls;
    // Duck is called on a change alone. With the radio off, ducked stays false, so a radio
    // switched on while someone speaks is ducked at the next call. Ending the duck works even with
    // the radio off.
    if (wanted == ducked || (wanted && !GameRadio().IsOn())) return;
    ducked = wanted;
    GameRadio().Duck(ducked);
}

void CleanUpSounds() {
    static std::int64_t last = 0;
    std::int64_t const now = platform::PerformanceCount();
    // The time also runs in other modes, where last is not moved on. After a long stay in a menu
    // the clean-up therefore comes at the first call back in the drive.
    if (now - last <= kCleanUpInterval || CurrentMode() != GameMode::Driving) return;
    last = now;
    UnloadIdleSounds();
    if (IsBlastPending()) RequestBlastEffect();
}

// It takes the thread for longer than other players would wait.
void PlayRequestedBlast() {
    // The effect waits for a running single-player drive: a pause, another mode or a network game
    // holds it back.
    if (IsBlastEffectRequested() && CurrentMode() == GameMode::Driving && !IsPaused() &&
        GameServer().IsSinglePlayerGame())
        PlayBlastEffect();
}

}  // namespace

void PeriodicServices() {
    GameJoysticks().Poll();
    UpdateSoundQueues();
    GameRadio().Update();
    UpdateGarageSound();
    DuckRadio();
    CleanUpSounds();
    PlayRequestedBlast();
}

}  // namespace tarmavox
