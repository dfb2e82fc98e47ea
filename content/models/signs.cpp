// Letters and digits that fly before the camera, and what marks places on the road.
#include <array>
#include <string_view>

#include "content/models/catalogue.h"

namespace content {
namespace {

// Seven rows of five blocks each.
using Glyph = std::array<std::string_view, 7>;
// Indexed from A = 0, with the top row first. Character looks for '#' and '.' only and counts on
// five signs in every row, so a new shape has to keep to both.
constexpr Glyph kLetters[26]{{".###.", "#...#", "#...#", "#####", "#...#", "#...#", "#...#"},
                             {"####.", "#...#", "#...#", "####.", "#...#", "#...#", "####."},
                             {".####", "#....", "#....", "#....", "#....", "#....", ".####"},
                             {"####.", "#...#", "#...#", "#...#", "#...#", "#...#", "####."},
                             {"#####", "#....", "#....", "####.", "#....", "#....", "#####"},
                             {"#####", "#....", "#....", "####.", "#....", "#....", "#...."},
                             {".####", "#....", "#....", "#..##", "#...#", "#...#", ".####"},
                             {"#...#", "#...#", "#...#", "#####", "#...#", "#...#", "#...#"},
                             {".###.", "..#..", "..#..", "..#..", "..#..", "..#..", ".###."},
                             {"..###", "...#.", "...#.", "...#.", "...#.", "#..#.", ".##.."},
                             {"#...#", "#..#.", "#.#..", "##...", "#.#..", "#..#.", "#...#"},
                             {"#....", "#....", "#....", "#....", "#....", "#....", "#####"},
                             {"#...#", "##.##", "#.#.#", "#.#.#", "#...#", "#...#", "#...#"},
                             {"#...#", "##..#", "##..#", "#.#.#", "#..##", "#..##", "#...#"},
                             {".###.", "#...#", "#...#", "#...#", "#...#", "#...#", ".###."},
                             {"####.", "#...#", "#...#", "####.", "#....", "#....", "#...."},
                             {".###.", "#...#", "#...#", "#...#", "#.#.#", "#..#.", ".##.#"},
                             {"####.", "#...#", "#...#", "####.", "#.#..", "#..#.", "#...#"},
                             {".####", "#....", "#....", ".###.", "....#", "....#", "####."},
                             {"#####", "..#..", "..#..", "..#..", "..#..", "..#..", "..#.."},
                             {"#...#", "#...#", "#...#", "#...#", "#...#", "#...#", ".###."},
                             {"#...#", "#...#", "#...#", "#...#", "#...#", ".#.#.", "..#.."},
                             {"#...#", "#...#", "#...#", "#.#.#", "#.#.#", "##.##", "#...#"},
                             {"#...#", "#...#", ".#.#.", "..#..", ".#.#.", "#...#", "#...#"},
                             {"#...#", "#...#", ".#.#.", "..#..", "..#..", "..#..", "..#.."},
                             {"#####", "....#", "...#.", "..#..", ".#...", "#....", "#####"}};
// The index is the digit itself, so 0 comes first.
constexpr Glyph kDigits[10]{{".###.", "#...#", "#...#", "#...#", "#...#", "#...#", ".###."},
                            {"..#..", ".##..", "..#..", "..#..", "..#..", "..#..", ".###."},
                            {".###.", "#...#", "....#", "...#.", "..#..", ".#...", "#####"},
                            {".###.", "#...#", "....#", "..##.", "....#", "#...#", ".###."},
                            {"#...#", "#...#", "#...#", "#####", "....#", "....#", "....#"},
                            {"#####", "#....", "#....", "####.", "....#", "....#", "####."},
                            {".###.", "#....", "#....", "####.", "#...#", "#...#", ".###."},
                            {"#####", "....#", "...#.", "..#..", "..#..", "..#..", "..#.."},
                            {".###.", "#...#", "#...#", ".###.", "#...#", "#...#", ".###."},
                            {".###.", "#...#", "#...#", ".####", "....#", "....#", ".###."}};

// Blocks side by side make one bar. Bright bars lie before and behind wider black ones, which are the
// letter's edge: it turns about its middle, and is read against any house.
Model Character(Glyph const& glyph, double width, double height) {
    // The black edge reaches .26 beyond the blocks and the bright bar .07, which leaves a black
    // rim of .19 around each stroke. As both reach past their row, bars of neighbouring rows
    // overlap and show no seam.
    constexpr double deep = .12, bold = .07, edge = .26;
    double const across = width / 5, up = height / 7;
    Model m;
    for (std::size_t row = 0; row < glyph.size(); ++row) {
        // Walks from run to run. In "##..#" the first run goes from 0 to 2 and the second from 4
        // to 5. When no '#' is left, find gives npos, which is far above 5 and ends the loop.
        for (std::size_t column = glyph[row].find('#'); column < 5;) {
            // A run that touches the right edge has no '.' after it, so npos is cut down to 5.
            std::size_t const end = std::min<std::size_t>(glyph[row].find('.', column), 5);
            // Rows count downwards from half the height, and columns rightwards from minus half
            // the width, which puts the origin in the middle of the letter.
            double const top = height / 2 - up * static_cast<double>(row);
            double const left = -width / 2 + across * static_cast<double>(column),
                         right = -width / 2 + across * static_cast<double>(end);
            for (double const side : {-1, 1}) {
                auto const bar = [&](double more, double z, Paint paint) {
                    m.Plate({left - more, top + more, z}, {right + more, top - up - more, z}, paint, side);
                };
                // The black bars of both sides share the plane z = 0, and the bright ones lie .12
                // out on their own side. So from either side the bright bar is nearer than the
                // black.
                bar(edge, 0, Glow(Ramp::Asphalt, 0));
                bar(bold, side * deep, Glow(Ramp::Yellow, 13));
            }
            column = glyph[row].find('#', end);
        }
    }
    return m;
}

// A chequered banner on two striped poles. Two of them cross over the road, from kerb to kerb, and the near
// chase camera passes below them.
Model Checkpoint() {
    constexpr double square = 3.2, banner = 23;
    constexpr int columns = 20, stripes = 5;
    // Twenty squares of 3.2 make a banner 64 wide, from -32 to 32. Each pole is cut into five
    // stripes of 5.88, so that it ends at 29.4, level with the banner's upper edge.
    constexpr double half = square * columns / 2, stripe = (banner + 2 * square) / stripes;
    Model m;
    // The poles are .8 thick and their middles lie .4 beyond the banner, so they touch its ends
    // and don't cut into it.
    for (double const x : {-half - .4, half + .4}) {
        for (int i = 0; i < stripes; ++i)
            m.Box({x - .4, stripe * i, -.4}, {x + .4, stripe * (i + 1), .4},
                  i % 2 ? Glow(Ramp::Concrete, 15) : Glow(Ramp::Red, 10));
    }
    for (int row = 0; row < 2; ++row) {
        for (int column = 0; column < columns; ++column) {
            double const left = -half + square * column, low = banner + square * row;
            // Row and column are added so that squares differ from their neighbours both sideways
            // and upwards. With an even number of columns the two ends of a row differ as well.
            Paint const paint = (row + column) % 2 ? Glow(Ramp::Concrete, 15) : Glow(Ramp::Asphalt, 1);
            // Each square is drawn once for either direction, in the same paint, as cars may come
            // from both.
            for (double const side : {-1, 1}) {
                m.Plate({left, low, 0}, {left + square, low + square, 0}, paint, side);
            }
        }
    }
    return m;
}

// It shows a clip: somebody who waits, walks or waves.
Model Figure() {
    // A single sprite, 6 by 6, with no solid parts; the pose comes from the clip and not from
    // here.
    Model m;
    m.Sprite({}, 6, 6, TextureNumber::Person, Drawn::SkinSprite);
    return m;
}

}  // namespace

void AddSigns(Catalogue& catalogue) {
    // Letters take 425 to 450 and digits 451 to 460, without a gap, so neither table can grow
    // without moving what follows. The lambdas copy the index, because the loop variable is gone
    // by the time a later call would need it.
    for (int letter = 0; letter < 26; ++letter)
        catalogue.Add(425 + letter, [letter] { return Character(kLetters[letter], 2.4, 4); });
    // Digits are narrower than letters, 1.7 against 2.4, but equally high, so they line up in one
    // row.
    for (int digit = 0; digit < 10; ++digit)
        catalogue.Add(451 + digit, [digit] { return Character(kDigits[digit], 1.7, 4); });
    catalogue.Add(477, Checkpoint);
    catalogue.Add(424, Figure);
}

}  // namespace content
