/*
 * Turns the state of the current vehicle and player into a DialReadings value and paints that
 * value into the panel's picture. ReadDials does all the scaling, so the drawing methods work with
 * gauge parts, pixels and plain numbers. Read compares the new value with the one last painted and
 * redraws the whole panel if they differ.
 */
#include "game/dashboard/helicopter/dial_window.h"

#include <charconv>
#include <cmath>

#include "game/base/directories.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"

namespace tarmavox {
namespace {

constexpr int kFuelLevels = 15, kFuelCells = 6, kPointCells = 15, kTopSpeed = 25;
constexpr Rect kMoney{20, 12, 94, 26};
constexpr std::uint8_t kNeedleColor = 63, kMoneyGround = 49;

// The sign turns round and the result stays within most pixels either way: an angle of 250 with
// most 10 gives 250 * 10 / -500 = -5. The product is taken in 64 bits so that large raw angles
// don't overflow.
int TiltInPixels(Fixed angle, int most) {
    constexpr std::int64_t fullTilt = (500_fx).Raw();
    return static_cast<int>(
        std::clamp<std::int64_t>(std::int64_t{angle.Raw()} * most / -fullTilt, -most, most));
}

}  // namespace

Attitude& CurrentAttitude() {
    static Attitude attitude;
    return attitude;
}

// Degrees count anticlockwise but the needle turns clockwise, hence the subtraction; y is
// subtracted because rows grow downward. A speed of 5 gives 90 - 70 = 20 degrees, so the tip lies
// 24 right of the centre and 8 above it.
Point Needle::Tip(int value) const {
    double const radians = (baseDegrees - static_cast<int>(value * double{degreesPerUnit})) * 0.017453;
    return {centre.x + static_cast<int>(std::cos(radians) * length),
            centre.y - static_cast<int>(std::sin(radians) * length)};
}

DialReadings ReadDials() {
    VehicleRecord const& craft = CurrentVehicleRecord();
    PlayerRecord const& player = CurrentCampaign().player;
    return {.fuelLevel = GaugeLevel(craft.fuel, craft.Type().fuelCapacity, kFuelLevels),
            .conditionPercent = GaugeLevel(craft.condition.Raw(), craft.Type().maxCondition.Raw(), 100),
            .height = (craft.parts[VehicleRecord::kBody].position.y - craft.groundHeight).Floor(),
            .speed = std::clamp((Fixed::FromDouble(.9) * craft.speed).Floor() / 16, 0, kTopSpeed),
            .tilt = {TiltInPixels(CurrentAttitude().roll, 10), TiltInPixels(CurrentAttitude().pitch, 13)},
            .money = player.money,
            .pointCells = GaugeLevel(player.points, GetPointsGoal(), kPointCells)};
}

DialWindow::DialWindow(Point at)
    : InstrumentWindow("dash6.bmp", at, 0, kNoColorKey), moneyFont_(GetPath(DirFonts, "moneygge.def")) {}

void DialWindow::Read(unsigned step) {
    if (step % 2 != 0) return;
    DialReadings const now = ReadDials();
    // While shown_ is still empty it equals no reading, so the first read paints.
    if (shown_ == now) return;
    shown_ = now;
    // Needles cross the ground and other parts, so old ones go by restoring the whole picture
    // before anything is drawn.
    Wipe(image_.Bounds());
    DrawFuel(now.fuelLevel);
    DrawNeedles(now);
    DrawAttitude(now.tilt);
    DrawMoney(now.money);
    DrawBar(pointCells_, {20, 37}, kPointCells, now.pointCells);
}

// From the left the cells first go half out, and then dark.
void DialWindow::DrawFuel(int level) {
    for (int cell = 0; cell < kFuelCells; ++cell) {
        // At level 10 the cells 4 and 5 are full and the others half out; at level 5 the cells 3
        // to 5 are half out and 0 to 2 dark.
        int const look = level >= 14 - cell ? 0 : level >= 8 - cell ? 1 : 2;
        fuelCells_.Blt(image_, {11 + 14 * cell, 63}, Rect::Sized(15 * look, 0, 15, 14));
    }
}

void DialWindow::DrawNeedles(DialReadings const& now) {
    int const warning = now.conditionPercent > 30 ? 0 : now.conditionPercent > 10 ? 1 : 2;
    light_.Blt(image_, {136, 59}, Rect::Sized(0, 7 * warning, 12, 7));
    // The hundreds roll by on a drum of ten digits, nine rows each.
    digits_.Blt(image_, {300, 34}, Rect::Sized(0, std::max(now.height, 0) * 9 / 100 % 90, 8, 9));
    auto const draw = [this](Needle const& needle, int value) {
        image_.DrawLine(needle.centre, needle.Tip(value), kNeedleColor, 2);
    };
    draw(kConditionNeedle, now.conditionPercent);
    draw(kHeightNeedle, now.height);
    draw(kSpeedNeedle, now.speed);
}

void DialWindow::DrawAttitude(Point tilt) {
    // The horizon's cut moves against the tilt and the craft moves with it. The limits of 10 and
    // 13 from ReadDials keep the cut's corner from going negative.
    horizon_.Blt(image_, {223, 20}, Rect::Sized(10 - tilt.x, 14 - tilt.y, 31, 37));
    craft_.Blt(image_, {225 + tilt.x, 33 + tilt.y});
}

void DialWindow::DrawMoney(int money) {
    // Eleven characters hold the longest int with its sign. to_chars writes no final zero, so the
    // text is passed as a range.
    char digits[12];
    char const* const end = std::to_chars(std::begin(digits), std::end(digits), money).ptr;
    image_.FillRect(kMoney, kMoneyGround);
    moneyFont_.DrawTextInRect(image_, kMoney, {digits, end}, TextAlign::Right);
}

}  // namespace tarmavox
