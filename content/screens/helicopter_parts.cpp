// The cells of these sheets are those of game/dashboard/helicopter.
#include <span>
#include <string>

#include "content/paint/bitmap_file.h"
#include "content/screens/buttons.h"
#include "content/screens/helicopter.h"
#include "content/screens/lettering.h"

namespace content {
namespace {

constexpr std::uint8_t kGold = 126, kDark = 49;

Picture CompassCard() {
    // One full turn takes 120 pixels, three degrees each. The card is longer by one window of 40,
    // so that a window starting anywhere from 0 to 120 is filled and both ends look the same.
    constexpr int turn = 120, window = 40;
    Picture card = BlankPicture(turn + window, 16, kDark);
    // A mark at every fifth column. Those with a remainder of 5 by 15 are four pixels high instead
    // of two, and the letters at 20, 50, 80, 110 and 140 stand above such marks.
    for (int x = 0; x < card.width; x += 5)
        for (int y = x % 15 == 5 ? 12 : 14; y < card.height; ++y) card.At(x, y) = kWhite;
    // The fifth point is the first one again: 20 + 4 * 30 = 140 gets another N, exactly one turn
    // after the N at 20.
    for (int point = 0; point < 5; ++point)
        WriteAround(card, window / 2 + point * turn / 4, 6, std::string(1, "NESW"[point % 4]), Letters::Bold,
                    12, kGold);
    return card;
}

// Full, half and dark.
Picture Cells(int width, int height, Ramp ramp) {
    // The shade falls from 11 to 7 to 3 with the look, and the last one also changes to grey. The
    // plate is a pixel narrower than its cell, so that cells set side by side keep a dark line
    // between them.
    return Strip(width, height, 3, [=](Canvas& canvas, int look) {
        canvas.Cover(Ramp::Asphalt, 1);
        canvas.Add(Plate(0, 0, width - 1, height, 1),
                   {look == 2 ? Ramp::Asphalt : ramp, 11. - 4 * look, 2, 1.5});
    });
}

Picture WarningLight() {
    Canvas canvas(12, 21);
    // Three bands of seven pixels fill the height of 21: green at the top, red at the bottom.
    canvas.Cover(Ramp::Asphalt, 1);
    int top = 0;
    for (Ramp const ramp : {Ramp::Grass, Ramp::Yellow, Ramp::Red}) {
        canvas.Add(Plate(0, top, 12, top + 7, 3), {ramp, 10, 2, 2});
        top += 7;
    }
    return canvas.Finish();
}

Picture DigitDrum() {
    Picture drum = BlankPicture(8, 99, kDark);
    // Eleven digits at nine pixels each give the height of 99. The zero is repeated below the
    // nine, so that the step from nine to zero can roll on like the others; digit 10 is centred at
    // 94.5.
    for (int digit = 0; digit <= 10; ++digit)
        WriteAround(drum, 4, 9 * digit + 4.5, std::to_string(digit % 10), Letters::Bold, 11, kWhite);
    return drum;
}

Picture Horizon() {
    Canvas canvas(51, 65);
    canvas.Cover(Ramp::Sky, 8);
    // The ground begins just below the middle line, which fills row 32. That leaves 32 rows on
    // either side of the line.
    canvas.Fill(Plate(0, 33, 51, 65, 0), Ramp::Earth, 6);
    for (int y = 8; y < 60; y += 8) {
        int const half = y == 32 ? 26 : y % 16 ? 3 : 6;
        canvas.Fill(Plate(25.5 - half, y, 25.5 + half, y + 1, 0), Ramp::Concrete, 15);
    }
    return canvas.Finish();
}

// The helicopter from behind.
Picture Craft() {
    Canvas canvas(25, 11);
    canvas.Fill(Plate(2, 0, 25, 1, 0), Ramp::Asphalt, 0);
    canvas.Fill(Plate(13, 0, 14, 3, 0), Ramp::Asphalt, 0);
    for (double const side : {-1., 1.})
        canvas.Fill(Capsule(13.5, 6, 13.5 + 6 * side, 10, .8), Ramp::Asphalt, 0);
    // The body comes after the mast and the skids, because it covers their inner ends.
    canvas.Add(Disc(13.5, 6, 4.2), {Ramp::Fire, 10, 2, 2});
    return canvas.CutOut();
}

// Columns are kinds of people after the empty seat; in the rows they sit, fret, and wave to get out.
Picture Passengers() {
    // Column 0 is kept for the empty seat, so kind k stands in column k + 1. The sheet is 21 * 27
    // = 567 pixels wide and 99 high.
    constexpr int kinds = 20, width = 27, height = 33;
    constexpr Ramp shirts[] = {Ramp::Red,  Ramp::Blue, Ramp::Grass,   Ramp::Yellow,
                               Ramp::Teal, Ramp::Dusk, Ramp::Concrete};
    Canvas canvas(width * (kinds + 1), 3 * height);
    // The empty seat is painted in the top row only; the two cells below it stay bare.
    canvas.Add(Plate(8, 1, 19, 8, 3), {Ramp::Brick, 6, 3, 2});
    canvas.Add(Plate(4, 8, 23, 27, 4), {Ramp::Brick, 6, 3, 2});
    canvas.Add(Plate(2, 25, 25, 32, 3), {Ramp::Brick, 7, 3, 2});
    for (int kind = 0; kind < kinds; ++kind) {
        for (int mood = 0; mood < 3; ++mood) {
            double const x = width * (kind + 1) + 13.5, y = height * mood;
            // Seven shirts and four skins run in cycles without a common factor, so no pair comes
            // twice within 28 kinds. Kind 7 wears red again like kind 0, but with a skin of shade
            // 4 instead of 10.
            Mould const shirt{shirts[kind % 7], 9, 3, 2}, skin{Ramp::Skin, 10. - 2 * (kind % 4), 3, 1.5};
            canvas.Add(Plate(x - 10, y + 18, x + 10, y + 32, 5), shirt);
            if (mood == 2) canvas.Add(Capsule(x + 9, y + 21, x + 10.5, y + 8, 2), skin);
            // The hair is the larger disc, and the face goes over it 3.5 pixels lower. What stays
            // visible is a cap of hair, so the order matters.
            canvas.Add(Disc(x, y + 9, 8), {kind % 3 ? Ramp::Earth : Ramp::Yellow, 2. + 2 * (kind % 5), 2, 2});
            canvas.Add(Disc(x, y + 12.5, 6.8), skin);
            for (int const side : {-3, 3}) canvas.Fill(Disc(x + side, y + 11.5, 1.1), Ramp::Asphalt, 0);
            canvas.Fill(mood == 1 ? Disc(x, y + 16, 1.8) : Capsule(x - 2, y + 15.5, x + 2, y + 15.5, .6),
                        Ramp::Red, 3);
        }
    }
    return canvas.CutOut();
}

// A pressed key is darker, 4 instead of 7, and has the last flag of its mould set. Signs on a key
// must be added after it.
void AddKey(Canvas& canvas, Shape const& key, Ramp ramp, bool down) {
    canvas.Add(key, {ramp, down ? 4. : 7., 3, 3, .5, 0, down});
}

// It points from the middle towards the right or downwards, by the signs.
void AddChevron(Canvas& canvas, double x, double y, double right, double down) {
    // One of the two signs must be zero and the other 1 or -1. For (1, 0) the tip is at x + 2 and
    // the arms end at x - 2, three pixels above and below. With both set, the arms would fall onto
    // one diagonal.
    for (int const side : {-3, 3})
        canvas.Fill(Capsule(x + 2 * right, y + 2 * down, x - 2 * right + side * down,
                            y - 2 * down + side * right, .9),
                    Ramp::Concrete, 15);
}

Picture MapButtons() {
    Canvas canvas(64, 48);
    canvas.Cover(Ramp::Asphalt, 1);
    for (int const down : {0, 1}) {
        for (int button = 0; button < 6; ++button) {
            // The left half of the sheet holds the released keys, the right half the pressed ones.
            // Within a half, button 3 is the second of the middle row; pressed, its centre is at
            // (32 + 16 + 7.5, 16 + 7.5) = (55.5, 23.5).
            double const x = 32 * down + 16 * (button % 2) + 7.5, y = 16 * (button / 2) + 7.5;
            AddKey(canvas, Plate(x - 7.5, y - 7.5, x + 7.5, y + 7.5, 3), Ramp::Asphalt, down);
            // Button 0 gets a minus. Button 1 gets the same bar and then the upright one, which
            // makes a plus.
            if (button < 2) canvas.Fill(Capsule(x - 3.5, y, x + 3.5, y, .9), Ramp::Concrete, 15);
            if (button == 1) canvas.Fill(Capsule(x, y - 3.5, x, y + 3.5, .9), Ramp::Concrete, 15);
            if (button == 2 || button == 3) AddChevron(canvas, x, y, button == 2 ? -1 : 1, 0);
            // The last two keys carry a green and a red lamp, which are bright only on the pressed
            // half.
            if (button >= 4)
                canvas.Fill(Disc(x, y, 3.2), button == 4 ? Ramp::Grass : Ramp::Red, down ? 12 : 2);
        }
    }
    return canvas.Finish();
}

// A rocker with two halves, and on the wider sheet a round key.
Picture Rockers(int width) {
    Canvas canvas(width, 29);
    for (int const down : {0, 1}) {
        int const x = 17 * down;
        AddKey(canvas, Plate(x, 0, x + 17, 14, 3), Ramp::Asphalt, down);
        AddKey(canvas, Plate(x, 14, x + 17, 29, 3), Ramp::Asphalt, down);
        AddChevron(canvas, x + 8.5, 7, 0, -1);
        AddChevron(canvas, x + 8.5, 21.5, 0, 1);
        // The round keys are centred at x 44 and 64 and begin at 34.4. On the sheet that is 34
        // wide they lie wholly outside, so the same code serves both widths.
        AddKey(canvas, Disc(44 + 20 * down, 10, 9.6), Ramp::Blue, down);
    }
    return canvas.CutOut();
}

Picture TriggerAndLamps() {
    Canvas canvas(38, 24);
    for (int const down : {0, 1}) {
        AddKey(canvas, Plate(17 * down, 0, 17 * down + 17, 24, 5), Ramp::Red, down);
        // The lamps share a column right of the two keys: dark green above, bright red below.
        canvas.Fill(Plate(34, 4 * down, 38, 4 * down + 4, 0), down ? Ramp::Red : Ramp::Grass, down ? 11 : 4);
    }
    return canvas.CutOut();
}

// From the minus sign to the nine. The longest amount fits into its box.
constexpr std::string_view kMoneySigns = "-./0123456789";
// Signs stand seven pixels apart on the sheet, the minus too, but its rectangle is only four wide,
// so it takes less room in the text. MoneyGlyphs and MakeMoneyFont must both follow these numbers.
constexpr int kSignWidth = 7, kMinusWidth = 4, kSignHeight = 14;

Picture MoneyGlyphs() {
    Picture glyphs = BlankPicture(kSignWidth * std::ssize(kMoneySigns), kSignHeight, kOpen);
    for (int sign = 0; sign < std::ssize(kMoneySigns); ++sign)
        WriteAround(glyphs, kSignWidth * sign + (sign ? 3 : 1.5), 7, kMoneySigns.substr(sign, 1),
                    Letters::Menu, 16, kGold);
    return glyphs;
}

// The description that goes with the sheet of MoneyGlyphs. The rectangles follow the order of
// kMoneySigns, whose characters have consecutive codes from 45 on. The height and the first code
// are written out in the text, so they must be changed together with the constants.
tarmavox::Bytes MakeMoneyFont() {
    std::string text =
        "[Header]\nPitch=0\n[Detail "
        "1]\nHeight=14\nStartCharacter=45\nFontImageFileName=moneygge.bmp\nRectChars=";
    for (int sign = 0; sign < std::ssize(kMoneySigns); ++sign) {
        // The minus gets "0,0,4,14", the point after it "7,0,14,14".
        int const left = kSignWidth * sign, right = left + (sign ? kSignWidth : kMinusWidth);
        text +=
            std::to_string(left) + ",0," + std::to_string(right) + "," + std::to_string(kSignHeight) + " ";
    }
    text += "\n";
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

// Lambdas without captures turn into plain function pointers, which lets one drawing function
// serve several files with different sizes.
constexpr struct {
    char const* file;
    Picture (*draw)();
} kParts[] = {
    {"bmp/compass1.bmp", CompassCard},
    {"bmp/damage.bmp", [] { return Cells(15, 14, Ramp::Grass); }},
    {"bmp/managge.bmp", [] { return Cells(5, 13, Ramp::Yellow); }},
    {"bmp/watergge.bmp", [] { return Cells(5, 10, Ramp::Blue); }},
    {"bmp/fuelcolr.bmp", WarningLight},
    {"bmp/altnumbr.bmp", DigitDrum},
    {"bmp/bootsqur.bmp", Horizon},
    {"bmp/boot.bmp", Craft},
    {"bmp/people1.bmp", Passengers},
    {"bmp/mapbttn.bmp", MapButtons},
    {"bmp/flapbtn0.bmp", [] { return Rockers(74); }},
    {"bmp/flapbtn1.bmp", TriggerAndLamps},
    {"bmp/flapbtn2.bmp", [] { return Rockers(34); }},
    {"fonts/moneygge.bmp", MoneyGlyphs},
};

}  // namespace

// The font's description is text and has a maker of its own; the others wrap their picture as a
// bitmap when called. They refer to rows of kParts, so the loop must not copy the rows.
std::vector<Maker> HelicopterPartMakers() {
    std::vector<Maker> makers{{"fonts/moneygge.def", MakeMoneyFont}};
    for (auto const& part : kParts)
        makers.push_back({part.file, [&part] { return MakeBitmap(part.draw()); }});
    return makers;
}

}  // namespace content
