// Letters and digits that fly before the camera, and what marks places on the road.
#include <array>
#include <string_view>

#include "content/models/catalogue.h"

namespace content {
namespace {

// Seven rows of five blocks each.
using Glyph = std::array<std::string_view, 7>;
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

// Blocks side by side make one bar. The letter turns about its middle and is closed on all sides.
Model Character(Glyph const& glyph, double width, double height) {
    double const across = width / 5, up = height / 7, deep = .35;
    Model m;
    for (std::size_t row = 0; row < glyph.size(); ++row) {
        for (std::size_t column = 0; column < 5;) {
            if (glyph[row][column] != '#') {
                ++column;
                continue;
            }
            std::size_t end = column;
            while (end < 5 && glyph[row][end] == '#') ++end;
            double const top = height / 2 - up * static_cast<double>(row);
            double const left = -width / 2 + across * static_cast<double>(column),
                         right = -width / 2 + across * static_cast<double>(end);
            // Brighter towards the top, like the lettering of a show.
            double const shade = 14.5 - .8 * static_cast<double>(row);
            auto const side = [&](double z) {
                m.Plate({left, top, z}, {right, top - up, z}, Glow(Ramp::Yellow, shade), z);
            };
            side(-deep), side(deep);
            Paint const edge = Glow(Ramp::Fire, 7);
            m.Plate({left, top, -deep}, {right, top, deep}, edge, 1);
            m.Plate({left, top - up, -deep}, {right, top - up, deep}, edge, -1);
            for (double const x : {left, right}) {
                m.Plate({x, top, -deep}, {x, top - up, deep}, edge, x == left ? -1. : 1.);
            }
            column = end;
        }
    }
    return m;
}

// An upright panel; two of them cross on the road.
Model Checkpoint() {
    Model m;
    for (double const x : {-15, 15}) m.Box({x - .4, 0, -.4}, {x + .4, 20, .4}, {Ramp::Asphalt, 3});
    constexpr int columns = 10;
    for (int row = 0; row < 2; ++row) {
        for (int column = 0; column < columns; ++column) {
            double const left = -15 + 3. * column, low = 14 + 3. * row;
            Paint const paint = (row + column) % 2 ? Glow(Ramp::Concrete, 15) : Glow(Ramp::Asphalt, 1);
            for (double const side : {-1, 1}) {
                m.Plate({left, low, 0}, {left + 3, low + 3, 0}, paint, side);
            }
        }
    }
    return m;
}

// It shows a clip: somebody who waits, walks or waves.
Model Figure() {
    Model m;
    m.Sprite({}, 6, 6, TextureNumber::Person);
    return m;
}

}  // namespace

void AddSigns(Catalogue& catalogue) {
    for (int letter = 0; letter < 26; ++letter)
        catalogue.Add(425 + letter, [letter] { return Character(kLetters[letter], 2.7, 4); });
    for (int digit = 0; digit < 10; ++digit)
        catalogue.Add(451 + digit, [digit] { return Character(kDigits[digit], 1.9, 4); });
    catalogue.Add(477, Checkpoint);
    catalogue.Add(424, Figure);
}

}  // namespace content
