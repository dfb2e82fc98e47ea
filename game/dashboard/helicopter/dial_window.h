// The helicopter's dials, and the player's money and points.
#pragma once

#include <optional>

#include "game/base/fixed.h"
#include "game/dashboard/helicopter/instrument_window.h"
#include "game/display/bitmapped_font.h"

namespace tarmavox {

// Nothing in the game tilts a helicopter.
struct Attitude {
    Fixed pitch, roll;
};
Attitude& CurrentAttitude();

struct Needle {
    Point centre;
    int length, baseDegrees;  // at the value 0; 0 points right, 90 up
    float degreesPerUnit;     // clockwise

    Point Tip(int value) const;
};
inline constexpr Needle kConditionNeedle{{161, 47}, 28, 258, 3.35f}, kHeightNeedle{{316, 38}, 24, 90, 3.6f},
    kSpeedNeedle{{398, 32}, 26, 90, 14.f};

// What the panel shows, each within its gauge.
struct DialReadings {
    int fuelLevel, conditionPercent, height, speed;
    Point tilt;  // pixels
    int money, pointCells;

    bool operator==(DialReadings const&) const = default;
};
DialReadings ReadDials();

class DialWindow : public InstrumentWindow {
public:
    explicit DialWindow(Point at);

private:
    void Read(unsigned step) override;
    void DrawFuel(int level);
    void DrawNeedles(DialReadings const& now);
    void DrawAttitude(Point tilt);
    void DrawMoney(int money);

    CBackBuffer fuelCells_ = LoadKeyedBitmap("damage.bmp"), light_ = LoadGameBitmap("fuelcolr.bmp");
    CBackBuffer pointCells_ = LoadGameBitmap("managge.bmp"), digits_ = LoadGameBitmap("altnumbr.bmp");
    CBackBuffer craft_ = LoadKeyedBitmap("boot.bmp"), horizon_ = LoadGameBitmap("bootsqur.bmp");
    BitmappedFont moneyFont_;
    std::optional<DialReadings> shown_;
};

}  // namespace tarmavox
