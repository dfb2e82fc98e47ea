// What walls are made of: masonry, dirt, window panes by day and by night, shop fronts.
//
// A wall is painted as one bay of one storey: 32 x 32 texels for 16 x 16 feet, joining itself on all sides.
#pragma once

#include <cstdint>
#include <vector>

#include "content/paint/painting.h"
#include "content/paint/random.h"

namespace content {

constexpr int kBay = 32;

enum class Storey { Upper, Ground };
enum class Hour { Day, Night };
// Who is at home when it gets dark.
enum class Home { Nobody, Reading, Television };
// Walls darken as they turn away from the sun.
enum class Exposure { Sun, Side, Shade };

class Wall : public Painting {
public:
    Wall(Storey storey, Home home, Hour hour, std::uint32_t seed);

    bool IsGround() const { return storey_ == Storey::Ground; }
    bool IsNight() const { return hour_ == Hour::Night; }
    // The ground floor's other version shows its door.
    bool IsDoor() const { return IsGround() && home_ == Home::Reading; }
    Home Tenant() const { return home_; }

    // Calls the area of a window or a door, which a model may cut out of one wall and put on another.
    void MarkWindow(Box window) { windows_.push_back(window); }
    std::vector<Box> const& Windows() const { return windows_; }

    // New paint for whatever covers most of the wall. Fresh paint covers soot.
    void Repaint(Ramp paint);
    // At night walls keep a third of their light, and windows all of it.
    Picture Texture(Exposure exposure) const;

    Random random;

private:
    Storey storey_;
    Home home_;
    Hour hour_;
    std::vector<Box> windows_;
};

void Bricks(Wall& wall, Ramp ramp, double shade, double variety = .8, double mortar = -1.5);
// Stains in two sizes and, on the ground floor, a dark foot where rain splashes.
void Grime(Wall& wall, double amount, double foot = 2);
// Rain runs down from a sill and fades out.
void Streaks(Wall& wall, int left, int right, int top, int count = 3, int longest = 10, double depth = 1.4);

struct Glass {
    double dark = 5, light = 9;  // shades at the top and at the bottom
    double blinds = .55;         // how many panes have them
};
void Pane(Wall& wall, Box box, Glass glass = {});
void SashWindow(Wall& wall, int x, int y, double frame);
void FrontDoor(Wall& wall, int x, int y);

// Glass on the street. At night it is lit from the ceiling, with people or goods inside.
enum class Inside { Goods, People };
void ShopWindow(Wall& wall, Box box, Inside inside);
// Letters are only a rhythm of blocks: a sign must look like words and never be read.
void Sign(Wall& wall, int top, int bottom, Ramp ramp, Ramp ink = Ramp::Concrete);
// The whole ground floor of a shop: sign, awning, show window, door, plinth.
void ShopFront(Wall& wall, Ramp sign, Ramp awning);
// The ground floor of an office: tall glass between posts.
void Lobby(Wall& wall, Ramp post = Ramp::Asphalt, int step = 16);

}  // namespace content
