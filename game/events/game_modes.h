// What the program is doing: which screen it shows, or that it drives. Modes lie on a stack, the current one
// on top.
#pragma once

#include <functional>
#include <vector>

namespace tarmavox {

enum class GameMode : int {
    StartUp = 0,
    Quit = 1,
    Intro = 3,
    MainMenu = 4,
    Driving = 6,
    CityImport = 13,
    RaceMenu = 14,
    NameAndCarMenu = 15,
    NetworkMenu = 17,
    ConnectionMenu = 18,
    SessionList = 19,
    HostMenu = 20,
    CarFactory = 21,
    Garage = 22,  // also on top of a running drive
    StationMenu = 23,
    CityLoading = 26,  // on top of any other
    EpisodeEnd = 27,
    TestDrive = 28,  // on top of the car factory
};

constexpr bool IsDriveMode(GameMode mode) {
    return mode == GameMode::Driving || mode == GameMode::TestDrive;
}
constexpr bool IsFilmMode(GameMode mode) {
    return mode == GameMode::Intro || mode == GameMode::EpisodeEnd;
}

// StartUp while the stack is empty.
GameMode CurrentMode();

// To go from one screen to another, leave the current mode and then enter the next one. Leaving takes the
// time of a fade.
void EnterMode(GameMode mode);
void LeaveMode(GameMode mode);

// For the program, which does the entering and leaving. Nobody else changes the stack.
std::vector<GameMode>& ModeStack();
void SetModeSwitch(std::function<void(GameMode)> enter, std::function<void(GameMode)> leave);

}  // namespace tarmavox
