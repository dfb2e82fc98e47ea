/*
 * Paints a keyboard and writes the maps that tell which key lies where, both from the same boxes,
 * so that picture and maps cannot drift apart. Keys holds the places whose codes are fixed,
 * NumberPadKeys those whose codes depend on the mode. KeyboardPicture draws caps for both sets,
 * while the two maps are written separately. The lamps and the key symbols are small sheets of
 * their own.
 */
#include "content/screens/keyboard.h"

#include <string>
#include <string_view>

#include "content/hot_spots.h"
#include "content/screens/canvas.h"
#include "content/screens/lettering.h"

namespace content {
namespace {

constexpr int kWidth = 514, kHeight = 194;
constexpr int kKeyWidth = 13, kKeyHeight = 12;
constexpr int kLampWidth = 5, kLampHeight = 8;

// The table is filled in the constructor and only read afterwards. Letters and digits use their
// character as the code. A code may occur twice, as 13, 16, 17 and 18 do, for keys that exist in
// two places.
class Keys {
public:
    Keys() {
        Row(49, {{27, 19}, {112, 57}, {113, 78}, {114, 100}, {115, 121}});
        Add(116, {150, 49, 164, 61});
        Row(49, {{117, 171}, {118, 193}, {119, 213}, {120, 244}, {121, 265}, {122, 286}, {123, 307}});
        Row(49, {{44, 345}, {145, 365}, {19, 386}});

        Row(77, {{192, 20}, {'1', 41}, {'2', 60}, {'3', 81}, {'4', 102}, {'5', 122}, {'6', 142}, {'7', 163}});
        Row(77, {{'8', 183}, {'9', 203}, {'0', 224}, {189, 244}, {187, 265}});
        Add(8, {287, 77, 322, 89});
        // The last four belong to the number pad's block, as do 107 and the second 13 below. They
        // stand here because their codes are the same in both modes.
        Row(77, {{45, 344}, {36, 364}, {33, 385}, {144, 420}, {111, 441}, {106, 461}, {109, 481}});

        Add(9, {21, 98, 40, 110});
        Letters("QWERTYUIOP", 98, {48, 68, 89, 109, 129, 150, 170, 190, 211, 231});
        Row(98, {{219, 251}, {221, 272}});
        Add(220, {293, 98, 322, 110});
        Row(99, {{46, 344}, {35, 365}, {34, 385}});
        Add(107, {481, 99, 494, 131});

        Add(20, {21, 119, 49, 131});
        Letters("ASDFGHJKL", 119, {57, 77, 98, 118, 138, 158, 179, 199, 219});
        Row(119, {{186, 240}, {222, 260}});
        Add(13, {282, 119, 322, 131});

        Add(16, {21, 141, 61, 153});
        Add(16, {272, 141, 322, 153});
        Letters("ZXCVBNM", 141, {70, 91, 111, 131, 151, 172, 193});
        Row(141, {{188, 213}, {190, 233}, {191, 254}});
        Row(142, {{38, 364}});
        Add(13, {481, 140, 494, 173});

        Add(17, {21, 161, 45, 173});
        Add(17, {300, 160, 322, 172});
        Add(18, {68, 160, 89, 172});
        Add(18, {256, 160, 277, 172});
        Add(32, {100, 160, 244, 172});
        Row(161, {{37, 344}, {40, 364}, {39, 385}});
    }
    // The reference is valid only as long as the object. Using it within the expression that
    // creates a temporary Keys is fine, keeping it is not.
    std::vector<HotSpotRow> const& All() const { return keys_; }

private:
    struct Place {
        int code, left;
    };
    void Add(int code, Box box) { keys_.push_back({code, box}); }
    // Keys of the ordinary size, 13 by 12, given by their left edges. Wider or taller ones go
    // through Add with a full box.
    void Row(int top, std::initializer_list<Place> places) {
        for (auto const [code, left] : places) Add(code, {left, top, left + kKeyWidth, top + kKeyHeight});
    }
    // Pairs the letters with the left edges in order. The loop counts the edges, so there must be
    // at least as many letters, or it would read past their end.
    void Letters(std::string_view letters, int top, std::initializer_list<int> lefts) {
        auto letter = letters.begin();
        for (int const left : lefts) Row(top, {{*letter++, left}});
    }

    std::vector<HotSpotRow> keys_;
};

// Three lists with the same order and length: entry 0 is 103 or 36, in the box at (420, 99). The
// mode changes the codes and never the places. Ten of the eleven arrow codes also occur in Keys.
std::vector<HotSpotRow> NumberPadKeys(NumberPad keys) {
    constexpr int digits[] = {103, 104, 105, 100, 101, 102, 97, 98, 99, 96, 110};
    constexpr int arrows[] = {36, 38, 33, 37, 12, 39, 35, 40, 34, 45, 46};
    constexpr Box places[] = {{420, 99, 433, 111},  {440, 99, 453, 111},  {461, 99, 474, 111},
                              {420, 120, 433, 132}, {440, 120, 453, 132}, {460, 120, 473, 132},
                              {420, 141, 433, 153}, {439, 141, 452, 153}, {460, 141, 473, 153},
                              {420, 161, 451, 173}, {461, 161, 474, 173}};
    std::vector<HotSpotRow> rows;
    for (std::size_t key = 0; key < std::size(places); ++key)
        rows.push_back({(keys == NumberPad::Digits ? digits : arrows)[key], places[key]});
    return rows;
}

// An arrow to its tip, one pixel thin.
void DrawArrow(Picture& picture, int tipX, int tipY, int toX, int toY, int length) {
    for (int back = 0; back < length; ++back) picture.At(tipX - back * toX, tipY - back * toY) = kBlack;
    for (int back = 1; back < 4; ++back) {
        for (int const aside : {-back, back})
            picture.At(tipX - back * toX + aside * toY, tipY - back * toY + aside * toX) = kBlack;
    }
}

}  // namespace

Picture KeyboardPicture() {
    Canvas canvas(kWidth, kHeight);
    Shape const body = Plate(0, 12, kWidth, kHeight, 16);
    canvas.Add(body, {Ramp::Fire, 7.5, 8, 3.4});
    // The beds come before the caps, which are laid over them.
    for (Box const& bed : {Box{11, 41, 330, 182}, {336, 41, 407, 182}, {412, 69, 503, 182}})
        canvas.Add(Plate(bed.left, bed.top, bed.right, bed.bottom, 6), {Ramp::Asphalt, 2, 3, 2, 0, 0, true});
    canvas.Add(Plate(444, 23, 497, 45, 5), {Ramp::Asphalt, 2, 3, 2, 0, 0, true});
    canvas.Bars(24, 22, 322, 3);
    auto const addCaps = [&canvas](std::vector<HotSpotRow> const& keys) {
        // A cap is larger than its box: three pixels to the left, right and top, four at the
        // bottom. An ordinary key thus becomes 19 by 19, and caps whose boxes start 19 apart, like
        // those of 1 and 2, just touch.
        for (auto const& [code, box] : keys)
            canvas.Add(Plate(box.left - 3, box.top - 3, box.right + 3, box.bottom + 4, 4),
                       {Ramp::Concrete, 12.5, 3, 3, .4});
    };
    addCaps(Keys().All());
    // Either mode would do, since only the boxes are used here.
    addCaps(NumberPadKeys(NumberPad::Digits));
    return canvas.CutOut();
}

Picture KeyboardLamps() {
    Canvas canvas(2 * kLampWidth, kLampHeight);
    canvas.Add(Plate(0, 0, kLampWidth, kLampHeight, 1), {Ramp::Grass, 13, 2, 2});
    canvas.Add(Plate(kLampWidth, 0, 2 * kLampWidth, kLampHeight, 1), {Ramp::Grass, 2, 2, 1});
    return canvas.Finish();
}

Picture KeySymbols() {
    constexpr int cell = 13, middle = 6, row = 5;
    // Ten cells: six arrows, then four signs. Each call after the first moves left on by one cell,
    // so the order of the statements is the order on the strip. Only one argument of a call uses
    // it, which keeps the result independent of the order of evaluation.
    Picture strip = BlankPicture(10 * cell, 10, kOpen);
    int left = 0;
    DrawArrow(strip, left + 9, row, 1, 0, 8);  // Tab
    for (int y = row - 3; y <= row + 3; ++y) strip.At(left + 11, y) = kBlack;
    DrawArrow(strip, (left += cell) + middle, 1, 0, -1, 8);
    DrawArrow(strip, (left += cell) + 2, row, -1, 0, 9);
    DrawArrow(strip, (left += cell) + 2, row, -1, 0, 9);  // Enter
    // The short upright at the shaft's far end makes the bent arrow.
    for (int y = row - 4; y < row; ++y) strip.At(left + 10, y) = kBlack;
    DrawArrow(strip, (left += cell) + middle, 8, 0, 1, 8);
    DrawArrow(strip, (left += cell) + 10, row, 1, 0, 9);
    for (char const* const sign : {"/", "*", "-", "+"})
        WriteAround(strip, (left += cell) + middle + .5, row, sign, Letters::Bold, 14, kBlack);
    return strip;
}

tarmavox::Bytes MakeKeyMap() {
    return WriteHotSpots(Keys().All());
}

tarmavox::Bytes MakeNumberPadMap(NumberPad keys) {
    return WriteHotSpots(NumberPadKeys(keys));
}

}  // namespace content
