/*
 * Holds the fixed cockpit layouts as constant tables and answers two questions about them: which
 * layout belongs to a class of car, and where the speedometer's needle stands at a true speed. The
 * layouts refer to the arrays of layers and corrections through spans, so those arrays live as
 * long as the program. DashLayoutOf hands out a reference into the table, and NeedleSpeed then
 * reads the corrections of that layout.
 */
#include "game/catalogue/dash_layout.h"

#include <algorithm>
#include <iterator>

namespace tarmavox {

namespace {

// The cockpits have different numbers of layers, two for the sport car and four for the van, so
// the layouts hold spans of them and not arrays of a fixed size.
constexpr Point kCompactLayers[] = {{0, 0}, {80, 0}, {0, 300}};
constexpr Point kRaceLayers[] = {{0, 0}, {80, 0}, {0, 282}};
constexpr Point kVanLayers[] = {{0, 0}, {0, 40}, {448, 36}, {0, 295}};
constexpr Point kSedanLayers[] = {{0, 0}, {100, 0}, {0, 288}};
constexpr Point kSportLayers[] = {{0, 0}, {0, 280}};

// The rows must ascend by their first number, because NeedleSpeed takes the first row that lies
// above the speed.
constexpr SpeedCorrection kCompactSpeeds[] = {{90, 2}};
constexpr SpeedCorrection kRaceSpeeds[] = {{90, 3}, {180, 5}, {210, 3}};
constexpr SpeedCorrection kVanSpeeds[] = {{100, 4}, {160, 3}};
// This needle reads too high up to 59 and too low from 60 to 114: at 37 the row {40, 7} gives 44,
// at 100 the row {105, -6} gives 94.
constexpr SpeedCorrection kSedanSpeeds[] = {
    {4, 0},  {8, 2},  {10, 5},  {15, 6},  {20, 7},  {35, 8},   {40, 7},   {45, 6},   {49, 5}, {52, 4},
    {55, 3}, {60, 2}, {70, -1}, {75, -2}, {80, -4}, {105, -6}, {110, -5}, {115, -3}, {117, 0}};
constexpr SpeedCorrection kSportSpeeds[] = {{60, 0}, {180, 3}};

// The first entry also serves unknown classes, so it must stay in front; the order of the others
// doesn't matter. An empty revolutionDial means that the cockpit has none.
constexpr DashLayout kLayouts[] = {
    {.carClass = 1,
     .name = "comp",
     .speedDial = {253, 397},
     .revolutionDial = {},
     .map = {508, 334},
     .clock = {508, 290},
     .steeringWheel = {0, 239},
     .damagePicture = {130, 356},
     .weaponStrip = {334, 350},
     .weaponCells = 3,
     .layers = kCompactLayers,
     .topSpeed = 90,
     .hasSpeedSlider = false,
     .isFuelRed = false,
     .corrections = kCompactSpeeds,
     .fuelDial = {{253, 366}, 22, 225, -0.9},
     .batteryDial = {{83, 377}, 20, 180, 1.8}},
    {.carClass = 2,
     .name = "race",
     .speedDial = {481, 339},
     .revolutionDial = Point{158, 338},
     .map = {508, 371},
     .clock = {517, 284},
     .steeringWheel = {0, 239},
     .damagePicture = {294, 299},
     .weaponStrip = {329, 366},
     .weaponCells = 1,
     .layers = kRaceLayers,
     .topSpeed = 210,
     .hasSpeedSlider = false,
     .isFuelRed = true,
     .corrections = kRaceSpeeds,
     .fuelDial = {{87, 325}, 20, 150, 1.2},
     .batteryDial = {{384, 325}, 20, 150, 1.2}},
    {.carClass = 3,
     .name = "util",
     .speedDial = {168, 343},
     .revolutionDial = Point{317, 345},
     .map = {514, 339},
     .clock = {513, 304},
     .steeringWheel = {78, 224},
     .damagePicture = {21, 385},
     .weaponStrip = {415, 357},
     .weaponCells = 3,
     .layers = kVanLayers,
     .topSpeed = 160,
     .hasSpeedSlider = false,
     .isFuelRed = true,
     .corrections = kVanSpeeds,
     .fuelDial = {{124, 399}, 20, 150, 1.2},
     .batteryDial = {{366, 399}, 22, 150, 1.2}},
    {.carClass = 4,
     .name = "sed",
     .speedDial = {233, 375},
     .revolutionDial = {},
     .map = {513, 330},
     .clock = {513, 274},
     .steeringWheel = {110, 249},
     .damagePicture = {427, 371},
     .weaponStrip = {29, 399},
     .weaponCells = 2,
     .layers = kSedanLayers,
     .topSpeed = 120,
     .hasSpeedSlider = true,
     .isFuelRed = true,
     .corrections = kSedanSpeeds,
     .fuelDial = {{173, 400}, 22, 150, 1.2},
     .batteryDial = {{87, 374}, 22, 150, 1.2}},
    {.carClass = 5,
     .name = "sport",
     .speedDial = {263, 360},
     .revolutionDial = Point{103, 359},
     .map = {510, 343},
     .clock = {508, 311},
     .steeringWheel = {0, 236},
     .damagePicture = {163, 339},
     .weaponStrip = {378, 377},
     .weaponCells = 2,
     .layers = kSportLayers,
     .topSpeed = 160,
     .hasSpeedSlider = false,
     .isFuelRed = true,
     .corrections = kSportSpeeds,
     .fuelDial = {{159, 330}, 20, 150, 1.2},
     .batteryDial = {{208, 330}, 20, 150, 1.2}},
};

}  // namespace

// Adds the correction of the first row whose limit is above the speed; a limit itself belongs to
// the next row. In the race car 89 gives 92, but 90 gives 95. The result isn't held to topSpeed:
// 209 gives 212 there, on a scale that ends at 210.
int DashLayout::NeedleSpeed(int speed) const {
    auto const found = std::ranges::find_if(corrections, [=](SpeedCorrection c) { return speed < c.below; });
    // From the last limit on, the needle shows the true speed.
    return speed + (found == corrections.end() ? 0 : found->more);
}

DashLayout const& DashLayoutOf(int carClass) {
    auto const found = std::ranges::find(kLayouts, carClass, &DashLayout::carClass);
    return found == std::end(kLayouts) ? kLayouts[0] : *found;
}

}  // namespace tarmavox
