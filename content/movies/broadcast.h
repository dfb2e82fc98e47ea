// What the five stations lay over their pictures, and the cards between them.
#pragma once

#include <array>
#include <string_view>

#include "content/movies/stage.h"
#include "content/paint/shape.h"
#include "content/textures/signs.h"

namespace content {

struct StationBrand {
    std::string_view sign;
    std::string_view show[2];  // in two lines
    Channel colour;
    int heroCar;  // a model of the game's cars
    std::string_view heroSkin;
    char const *score, *host;  // its band's best piece, and who talks
};
std::array<StationBrand, 5> const& Stations();

// The station's sign and a headline, which slide in when the shot begins.
void AddHeadline(Picture& picture, StationBrand const& station, std::string_view headline, double second);

// Rays in a station's colour behind a road. `light` moves their shade.
Picture Backdrop(Channel const& colour, int width, int height, double turn, double light);
// The middle line of that road, which moves.
void AddDashes(Picture& picture, int rolled);
// Large letters with a side.
void WriteTitle(Picture& picture, int x, int y, std::string_view text, int height);

// The show's title on turning rays, and its hero driving in. Lasts about a second.
Picture TitleCard(Stage const& stage, StageCar& hero, int station, double second);

// Nothing on this channel.
Picture Snow(int width, int height, std::uint32_t seed);

// Makes a picture fit the television of the menus: lines across it, and the set around its round corners.
class TubeFrame {
public:
    // `left` and `top` say where on that screen the film lies.
    TubeFrame(Picture const& television, int left, int top);
    void Put(Picture& picture) const;

private:
    Picture const television_;
    Shape const tube_;
    int left_, top_;
};

}  // namespace content
