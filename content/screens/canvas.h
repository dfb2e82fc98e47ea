// What the player's screens are drawn on: moulded plastic, metal and glass in true colours, which are
// dithered into the palette at the end.
#pragma once

#include <optional>

#include "content/paint/palette.h"
#include "content/paint/shape.h"

namespace content {

// A part from the mould: flat in the middle, its round edge lit from the upper left.
struct Mould {
    Ramp ramp;
    Shades shade;
    double edge = 6;    // the width of the edge
    double relief = 3;  // the shades that light and shadow add there
    double fall = .8;   // makes it darker towards its foot
    double gloss = 0;   // a bright band
    bool sunk = false;
};

struct Shadow {
    int right = 3, down = 5;
    double softness = 8, strength = .5;
};

class Canvas {
public:
    Canvas(int width, int height);

    int Width() const { return width_; }
    int Height() const { return height_; }
    Box Whole() const { return {0, 0, width_, height_}; }

    void Cover(Ramp ramp, Shades const& shade);
    void Fill(Shape const& shape, Ramp ramp, Shades const& shade, double strength = 1, double softness = 1);
    void Cast(Shape const& shape, Shadow const& shadow = {});
    void Add(Shape const& shape, Mould const& mould);
    // Mixes a colour into one pixel.
    void Dab(int x, int y, Rgb colour, double part = 1);
    // A hole, whatever lies there.
    void Open(Shape const& shape);
    // Puts a finished picture there; the rest of its box stays.
    void Put(Picture const& picture, int left, int top, Shape const& where);

    // The Face and the five bars, one above the other.
    void Face(double x, double y, double radius, double look = 0, double degreesTurned = 0);
    void Bars(int left, int top, int right, int step);

    // The pixels in the palette.
    Picture Finish() const;
    // The same with holes where no part and no fill lies.
    Picture CutOut() const;

private:
    struct Pixel {
        Rgb colour{0, 0, 0};
        bool covered = false;
    };
    template <class Change>
    void ForEach(Box box, Change change);

    int width_, height_;
    std::vector<Pixel> pixels_;
};

// The entry that pictures of windows and widgets leave open.
constexpr std::uint8_t kOpen = 254;

Picture PartOf(Picture const& picture, Box part);

// Every second row of a picture tube is darker.
void AddScanLines(Picture& picture, Shape const& tube, double steps = 1.2);

}  // namespace content
