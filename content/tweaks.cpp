/*
 * Builds the text of the tweak file in memory and returns it as bytes: a fixed introduction, then
 * numbered sections. MakeTweakFile passes one stream to each step, so the order of its calls is
 * the order in the file. PutSection alone knows how a section is laid out, and PutCities computes
 * the values of thirty cities from one step number each.
 */
#include "content/tweaks.h"

#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace content {
namespace {

constexpr std::string_view kIntroduction =
    R"(; The numbers behind the city. The game reads them when its first city opens.
;
; A section names its numbers Ctrl0, Ctrl1 and so on, and how many there are. Each has a value and a type: "fxpt"
; and "double" may have a fraction, "int" may not. What a section leaves out stays as the game has it. With
; "Redirect=other.twk" a section is read from another file of this folder.

[Joystick]
; How far a stick may lean before it counts, 0 to 50 percent.
Threshold=20
)";

struct Control {
    // The value is a string of its own because std::to_string returns temporaries. Type and
    // meaning only point at text, so they need literals or other text that outlives the section.
    std::string value;
    std::string_view type;
    std::string_view meaning;
};

void PutSection(std::ostream& out, std::string const& name, std::vector<Control> const& controls) {
    out << "\n[" << name << "]\nNumCtrl=" << controls.size() << '\n';
    // A number's place in the list is its name in the file. Taking one out, even one marked as not
    // used, moves the later ones down: without the second of the fire numbers, Ctrl3 would hold
    // 256 and not 8.5.
    for (std::size_t number = 0; number < controls.size(); ++number) {
        Control const& control = controls[number];
        if (!control.meaning.empty()) out << "; " << control.meaning << '\n';
        out << "Ctrl" << number << "_Value=" << control.value << "\nCtrl" << number
            << "_DataType=" << control.type << '\n';
    }
}

// The thirty cities of a career, in steps of two or three that are equally hard. A free drive takes its
// levels from the first, and its goal from between the first and the last.
void PutCities(std::ostream& out) {
    constexpr int kSteps[30] = {0, 0, 0, 1, 1, 1, 2, 2, 2, 3, 3, 3, 4,  4,  4,
                                5, 5, 5, 6, 6, 6, 7, 7, 8, 8, 9, 9, 10, 10, 11};
    for (int city = 0; city < 30; ++city) {
        bool const explains = city == 0;
        int const step = kSteps[city];
        // Integer division turns twelve steps into four grades: steps 0 to 2 give 0, steps 9 to 11
        // give 3.
        std::vector<Control> controls{
            {std::to_string(step * 4 / 12), "int", explains ? "How hard the city is, 0 to 3." : ""}};
        for (int level = 1; level < 8; ++level) {
            controls.push_back({std::to_string(20 + 6 * step), "int",
                                explains && level == 1 ? "Seven levels of unrest, 0 to 100." : ""});
        }
        // Night comes to every third city, whatever its step. City 29, at step 11, gets 3, seven
        // times 86, 1, 65 and 6500 as Ctrl0 to Ctrl10.
        controls.push_back({std::to_string(city % 3 == 2), "int", explains ? "1 for a city at night." : ""});
        controls.push_back({std::to_string(10 + 5 * step), "int",
                            explains ? "The points that the city asks for. They come slowly." : ""});
        controls.push_back(
            {std::to_string(1000 + 500 * step), "int", explains ? "What it pays for them, in dollars." : ""});
        PutSection(out, "city" + std::to_string(city), controls);
    }
}

}  // namespace

tarmavox::Bytes MakeTweakFile() {
    std::ostringstream out;
    out << kIntroduction;
    PutSection(out, "Fire Parms",
               {{"64.0", "fxpt", "The strength of a flame."},
                {"10", "int", "Not used."},
                {"200.0", "fxpt", "How long a flame burns on a storey, in seconds."},
                {"8.5", "fxpt", "The time between two attempts to spread, in seconds."},
                {"256", "int", "How seldom an attempt succeeds."},
                {"24.0", "fxpt", "Not used."}});
    PutCities(out);
    std::string const text = out.str();
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

}  // namespace content
