// What the player can do, by the numbers that binding files store.
// Each has its row in action_table.cpp.
#pragma once

#include <cstdint>

namespace tarmavox {

// Actions up to 127 can be bound by the player; those from 200 on are commands of the program itself.
enum class Action : std::uint8_t {
    None = 0,
    Fire = 2,
    NextWeapon = 3,
    LinkWeapons = 4,
    Accelerate = 5,
    Brake = 6,
    TurnRight = 7,
    TurnLeft = 8,
    ChangeCamera = 9,
    ToggleMirror = 10,
    Chat = 11,
    Hopper = 12,
    Shields = 13,
    Airfoil = 14,
    ToggleGear = 15,
    TargetNext = 16,
    TargetNearest = 18,
    HardStop = 19,
    HardAccelerate = 20,
    HardTurn = 21,
    Strafe = 22,
    Bootleg = 23,
    StraightenOnRoad = 24,
    SelfDestroy = 25,
    ZoomMapIn = 26,
    ZoomMapOut = 27,
    Help = 28,
    ShowRequirements = 29,
    ToggleDashboard = 30,
    ToggleMapMode = 31,
    MachineGun = 32,
    Missiles = 33,
    SmokeScreen = 34,
    OilSlick = 35,
    Mines = 36,
    JoystickThrottle = 37,
    JoystickTurn = 38,
    FogIn = 51,
    FogOut = 52,
    ToggleObjectTextures = 53,
    ToggleGroundTextures = 54,
    ToggleNight = 55,
    ToggleResolution = 56,
    TogglePanels = 57,
    ToggleSky = 58,
    ToggleEquipment = 59,
    ShowShortcuts = 60,
    TogglePriority = 61,
    ToggleFullScreen = 62,
    GameMenu = 63,
    CheckUp = 64,
    CheatCode = 66,
    TogglePaletteGrid = 202,
    ToggleDebugWindow = 203,
    ToggleTextures = 204,
    ShowVersion = 205,
    SaveSettings = 206,
    ShowHelp = 207,
    Unpause = 208,
};

inline constexpr int kActionCount = 256;

}  // namespace tarmavox
