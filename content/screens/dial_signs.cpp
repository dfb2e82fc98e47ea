/*
 * Writes speeds, the rpm label and the two gauge signs into a picture already cut from its canvas.
 * Positions come from the same layout and the same angles as the strokes in gauges.cpp, so figures
 * and strokes agree only while both keep the same sweep. All of it is in one pale entry that the
 * night dimming recognises and lights.
 */
#include "content/screens/dial_signs.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "content/screens/lettering.h"

namespace content {
namespace {

using tarmavox::DashLayout;
using tarmavox::DialLayout;

constexpr double kDegree = std::numbers::pi / 180;

constexpr std::string_view kPump[] = {"#####.#..", "#...#..#.", "#...#..##", "#####...#", "######..#",
                                      "#####.#.#", "#####.###", "#####....", "######..."};
constexpr std::string_view kBattery[] = {".##.....##.", "###########", "#.........#", "#......#..#",
                                         "#.###.###.#", "#......#..#", "#.........#", "###########"};

// By night it is lit.
std::uint8_t Ivory() {
    return Entry(Ramp::Concrete, 15);
}

// Centres the sign on the point: the pump, 9 by 9, reaches 4 pixels to each side. The width is
// taken from the first row, so the others must be at least as long.
void Stamp(Picture& picture, int x, int y, std::span<std::string_view const> rows) {
    int const width = static_cast<int>(rows[0].size()), height = static_cast<int>(rows.size());
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column)
            if (rows[row][column] == '#') picture.At(x - width / 2 + column, y - height / 2 + row) = Ivory();
}

// With a negative value the angle grows as the reading rises, which takes the needle through the
// lower half.
bool Hangs(DialLayout const& dial) {
    return dial.degreesPerUnit < 0;
}

}  // namespace

bool HasWideSpeedometer(DashLayout const& layout) {
    return Hangs(layout.fuelDial);
}

void WriteSpeeds(Picture& cockpit, DashLayout const& layout) {
    bool const isWide = HasWideSpeedometer(layout);
    // A top speed of 160 is marked in steps of 40, one of 220 in steps of 50, so that its last
    // figure is 200.
    int const step = isWide ? 10 : layout.topSpeed > 200 ? 50 : layout.topSpeed > 120 ? 40 : 20;
    auto const [x, y] = layout.speedDial;
    for (int speed = 0; speed <= layout.topSpeed; speed += step) {
        double const share = double(layout.NeedleSpeed(speed)) / layout.topSpeed;
        std::string const figure = std::to_string(speed);
        if (layout.hasSpeedSlider) {
            // Follows the tip of a needle 30 long that swings from 135 to 45 degrees while its
            // foot travels 147 pixels. Halfway it stands upright at x + 73.5. The clamp pulls in
            // the outermost figures, which would otherwise be centred at x - 21 and x + 168.
            double const tip = x + 147 * share + 30 * std::cos((135 - 90 * share) * kDegree);
            WriteAround(cockpit, std::clamp(tip, x - 18., x + 161.), 360, figure, Letters::Plain, 13,
                        Ivory());
        } else {
            // Zero lies at 235 degrees and the top speed at -43. Radius 39 is outside the wide
            // speedometer's strokes, 17 inside those of an ordinary dial.
            double const angle = (235 - 278 * share) * kDegree, radius = isWide ? 39 : 17;
            WriteAround(cockpit, x + radius * std::cos(angle), y - radius * std::sin(angle), figure,
                        Letters::Plain, 11, Ivory());
        }
    }
    if (auto const revolutions = layout.revolutionDial)
        WriteAround(cockpit, revolutions->x, revolutions->y + 16, "rpm", Letters::Plain, 11, Ivory());
}

void AddGaugeSigns(Picture& cockpit, DialLayout const& fuel, DialLayout const& battery) {
    // A hanging gauge has its free room below the centre, so the pump moves there.
    Stamp(cockpit, fuel.center.x, fuel.center.y + (Hangs(fuel) ? 10 : -9), kPump);
    Stamp(cockpit, battery.center.x, battery.center.y - 9, kBattery);
}

}  // namespace content
