// Every language's texts against the places on the screen that show them.
#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "content/help.h"
#include "game/base/language.h"
#include "game/base/letters.h"
#include "game/display/font.h"
#include "game/screens/drive/play_keys.h"
#include "game/screens/options/key_names.h"

namespace tarmavox {
namespace {

// The language is global and outlives a test, so whatever these tests set must be undone before
// another one runs.
class CaptionsTest : public testing::Test {
protected:
    // Runs after a failed assertion too, so a test that stops in the middle of its languages still
    // leaves English behind.
    void TearDown() override { SetLanguage(kEnglish); }
};

// One spot on the screen: the room it offers, the font it draws with and the texts that may appear
// there. A text shown in several places is listed in each, as 50407 is for the garage and for the
// car factory.
struct Place {
    char const* where;
    TextSize room;
    MFont font;
    std::vector<int> textIds;
};

// Both ends are included: Ids(60, 64) gives five ids.
std::vector<int> Ids(int first, int last) {
    std::vector<int> ids;
    for (int id = first; id <= last; ++id) ids.push_back(id);
    return ids;
}

// The width of the room goes into the measurement, so the height that comes back belongs to the
// text as set in this place.
TextSize SizeOf(std::string const& text, Place const& place) {
    return place.font.Loaded()->Measure(text, place.room.width);
}

// Where English itself is too long, a translation may be as long.
bool Fits(std::string const& text, std::string const& english, Place const& place) {
    // Width and height have separate limits. In a room 71 wide, an English text of 75 raises the
    // limit to 75, so a translation of 75 passes and one of 76 fails, while the height is still
    // held to the larger of the room's and the English one's.
    TextSize const size = SizeOf(text, place), usual = SizeOf(english, place);
    return size.width <= std::max(place.room.width, usual.width) &&
           size.height <= std::max(place.room.height, usual.height);
}

// Goes through every language, place and text id. The checks are EXPECTs, so one run lists every
// text that is too large, with its measured size.
TEST_F(CaptionsTest, TextsFitTheirPlacesInEveryLanguage) {
    auto const sans = [](int height, int style = 0) { return MFont("Arial", height, 0, style); };
    auto const menu = [](int height) { return MFont("haettenschweiler", height); };
    // Two lines of the menu font, which is 20 high, don't go into 30.
    constexpr int kLine = 30;  // room for one line only
    // Buttons and labels shrink their texts; these are the smallest heights that read well.
    Place const places[] = {
        {"menus", {216, kLine}, menu(20), Ids(50000, 50062)},
        {"the play menu", {236, kLine}, menu(20), Ids(60, 64)},
        {"the buttons that leave", {71, 17}, sans(14, kBold), {50010, 50240}},
        {"message boxes and settings", {101, 26}, sans(18), {5, 8, 20, 21, 22, 23, 24, 25}},
        {"garage buttons",
         {92, 22},
         sans(14),
         {50407, 50408, 50420, 50421, 50422, 50440, 50441, 50442, 50443, 50452, 50453}},
        {"car factory buttons", {94, 22}, sans(14), {50407, 50423, 50481, 50482, 50484}},
        {"the full service button", {95, 20}, sans(16), {50406}},
        {"service labels", {165, 18}, sans(18, kBold), {50401, 50402, 50450, 50451}},
        {"gas pump labels", {68, 14}, sans(11, kBold), {50445, 50447, 50448}},
        {"short gas pump labels", {52, 14}, sans(11, kBold), {50444, 50446}},
        {"part lists", {140, 20}, sans(16), {50401, 50402, 50404, 50405}},
        {"the car lot", {137, 17}, sans(14, kBold), {50460, 50462}},
        {"the frame chooser", {55, 15}, sans(13, kBold), {50480}},
        {"graphics switches", {133, 20}, sans(18), {71, 72, 73}},
        {"graphics resolutions", {173, 20}, sans(16), {75, 76, 77}},
        {"the fog slider", {71, 17}, sans(14), {78, 79, 80}},
        {"sound settings", {79, 17}, sans(14), {137, 138, 139}},
        {"the volume of the radio", {40, 17}, sans(14), {140}},
        {"the volume of the game", {125, 17}, sans(14), {130}},
        {"the keyboard overview", {210, 17}, sans(14), Ids(152, 214)},
        {"the check-up", {95, 17}, sans(14), {591, 592, 593, 594, 595}},
        {"network options", {115, 15}, sans(12), Ids(50392, 50397)},
        {"the player's choice", {260, 26}, MFont("Arial", 24, 8), Ids(50670, 50674)},
        {"the city of the player's choice", {85, 26}, MFont("Arial", 24, 8), {50392}},
        {"levels of the player's choice", {260, 18}, MFont("Arial", 16, 6), Ids(50675, 50678)},
        {"questions", {270, 122}, sans(16), {3, 11, 28, 29, 30, 46, 546, 547}},
        {"questions", {270, 122}, sans(16), Ids(50350, 50359)},
        {"questions", {270, 122}, sans(16), Ids(50463, 50490)},
        {"questions", {270, 122}, sans(16), Ids(50679, 50685)},
        {"messages while driving", {640, 22}, sans(18, kBold), Ids(50362, 50390)},
        {"messages while driving", {640, 22}, sans(18, kBold), Ids(50500, 50651)},
        {"messages while driving", {640, 22}, sans(18, kBold), Ids(50701, 50712)},
        {"messages while driving", {540, 22}, sans(18, kBold), Ids(50900, 50914)},
        {"messages while driving", {640, 22}, sans(18, kBold), Ids(50945, 50963)},
        {"names in the catalogue", {200, 18}, sans(16, kBold), Ids(50836, 50842)},
        {"descriptions in the catalogue", {305, 65}, sans(16, kBold), Ids(50800, 50858)},
        {"the aliens", {242, 122}, sans(12), Ids(964, 999)},
    };
    for (LanguageName const& language : kLanguageNames) {
        SetLanguage(language.number);
        for (Place const& place : places) {
            for (int const id : place.textIds) {
                // LocalText() follows the language set above; the other call supplies the English
                // text that Fits() compares with.
                std::string const text = LocalText(id), english = LoadLongString(id);
                EXPECT_TRUE(Fits(text, english, place))
                    << language.name << " " << id << " in " << place.where << ": " << platform::ToUtf8(text)
                    << " (" << SizeOf(text, place).width << " x " << SizeOf(text, place).height << ")";
            }
        }
    }
}

// Measures each line of the help page as two columns. The first column ends at the first double
// space; the second begins at 130, or 8 after the first text if that reaches further. With a first
// text of 100 the second starts at 130, with one of 140 at 148, which leaves it 202 of the 350.
TEST_F(CaptionsTest, HelpHasShortLinesInEveryLanguage) {
    constexpr int kRoom = 350, kSecondColumn = 130, kGap = 8;
    MFont const font("Arial", 16);
    for (LanguageName const& language : kLanguageNames) {
        // The round before left its own language set. The page is requested by name while English
        // is set, so every page is made from the same state.
        SetLanguage(kEnglish);
        Bytes const page = content::MakeHelp(language.name);
        // The key names are filled in below, and they have to be in the language of the page,
        // since their length counts towards the width.
        SetLanguage(language.number);
        std::string const text(reinterpret_cast<char const*>(page.data()), page.size());
        // The page must survive the way into the game's encoding and back. A character that the
        // encoding lacks would come back changed, and the widths below would be those of another
        // text, so the test stops here.
        ASSERT_EQ(platform::ToUtf8(platform::FromUtf8(text)), text);
        std::istringstream help(FillInKeys(platform::FromUtf8(text), PlayBindings(DefaultDrivingBindings())));
        int lines = 0;
        for (std::string line; std::getline(help, line); ++lines) {
            // Without a double space both positions are npos: the first part is then the whole
            // line and there is no second column. A line that begins with two spaces has an empty
            // first part, and its text is measured from 130.
            std::size_t const gap = line.find("  "), rest = line.find_first_not_of(' ', gap);
            int width = font.MeasureText(line.substr(0, gap))->width;
            if (rest != std::string::npos)
                width = std::max(width + kGap, kSecondColumn) + font.MeasureText(line.substr(rest))->width;
            EXPECT_LE(width, kRoom) << language.name << " " << platform::ToUtf8(line);
        }
        // A page that came out empty would pass the loop without a single check.
        EXPECT_GT(lines, 40) << language.name;
    }
}

// A box is answered with the first letter of a button.
TEST_F(CaptionsTest, AnswersOfOneBoxBeginWithDifferentLetters) {
    // Only the two texts of one pair have to differ. Yes and Retry may share a letter, as no pair
    // holds both. The first bytes are compared as they are, so upper and lower case count as
    // different.
    constexpr int kOkText = 20, kCancelText = 21, kYesText = 22, kNoText = 23, kRetryText = 24,
                  kAbortText = 25;
    constexpr std::pair<int, int> kBoxes[] = {
        {kOkText, kCancelText}, {kYesText, kNoText}, {kRetryText, kCancelText}, {kRetryText, kAbortText}};
    for (LanguageName const& language : kLanguageNames) {
        SetLanguage(language.number);
        for (auto const& [first, second] : kBoxes)
            EXPECT_NE(LocalText(first)[0], LocalText(second)[0]) << language.name << " " << first;
    }
}

}  // namespace
}  // namespace tarmavox
