/*
 * Paints the window's icon from shapes on a canvas, and the mouse pointer from rows of characters.
 */
#include "content/screens/desktop.h"

#include <string_view>

#include "content/screens/canvas.h"

namespace content {

Picture WindowIcon() {
    Canvas canvas(128, 128);
    canvas.Add(Plate(2, 8, 126, 120, 22), {Ramp::Asphalt, 4});
    canvas.Bars(14, 20, 114, 18);
    // Taking the tube's outline out of the casing leaves a rim, so the bars and the face drawn on
    // the screen are not covered.
    canvas.Add(Without(Plate(8, 14, 120, 114, 16), Tube(14, 20, 114, 110)), {Ramp::Asphalt, 3, 3, 2});
    canvas.Fill(Disc(64, 65, 40), Ramp::Asphalt, 0);
    canvas.Face(64, 65, 36);
    return canvas.CutOut();
}

Picture MousePointer() {
    // A # is black, an o bright yellow and a dot a darker yellow, while a blank stays open. Rows
    // may differ in length, as each is read to its own end, but must fit into 16 columns and 20
    // rows.
    constexpr std::string_view kRows[] = {
        "##",       "#o#",       "#oo#",       "#ooo#",       "#oooo#",       "#oooo.#",
        "#ooooo.#", "#oooooo.#", "#ooooooo.#", "#oooooooo.#", "#ooooo.....#", "#oo.oo######",
        "#o.#oo.#", "#.###oo#",  "###  #o.#",  "     #oo#",   "      ###",
    };
    Picture picture = BlankPicture(16, 20, kOpen);
    for (int y = 0; std::string_view const row : kRows) {
        for (int x = 0; char const mark : row) {
            if (mark != ' ')
                picture.At(x, y) = mark == '#' ? kBlack : Entry(Ramp::Yellow, mark == 'o' ? 13 : 9);
            ++x;
        }
        ++y;
    }
    return picture;
}

}  // namespace content
