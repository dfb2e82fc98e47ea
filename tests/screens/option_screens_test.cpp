/*
 * Exercises the screens for keys, view, sound, control summary and credits, along with the helpers
 * behind them. Settings or bindings are put into a screen, input or a child's message changes
 * them, and the getters and the messages to the program show the outcome. The suite writes small
 * pictures and a map of three keys before its first test opens a screen. Some tests call helpers
 * directly, such as the binding editor, the help text and the volume scale. The language is shared
 * state, which the last test sets back.
 */
#include <fstream>

#include "game/base/bytes.h"
#include "game/base/language.h"
#include "game/display/widgets/list_box.h"
#include "game/display/widgets/slider.h"
#include "game/screens/drive/play_keys.h"
#include "game/screens/menus/credits_window.h"
#include "game/screens/options/control_display_window.h"
#include "game/screens/options/key_names.h"
#include "game/screens/options/render_settings_window.h"
#include "game/screens/options/sound_settings_window.h"
#include "game/screens/options/user_input_window.h"
#include "game/sound/volume_scale.h"
#include "platform/keys.h"
#include "tests/screens/program.h"

namespace tarmavox {
namespace {

using namespace platform;

class OptionScreensTest : public ProgramTest {
protected:
    // A keyboard with the keys Q, E and Escape, side by side.
    static void SetUpTestSuite() {
        // The static function here hides the one in the base class, so that one has to be called
        // by hand.
        ProgramTest::SetUpTestSuite();
        TemporaryFolder const& folder = Data();
        SaveStrip(folder / "bmp/keyboard.bmp", 1, 100, 20);
        for (char const* const panel : {"bmp/input.bmp", "bmp/render.bmp"})
            SaveStrip(folder / panel, 1, 600, 420);
        std::filesystem::create_directories(folder / "resources");
        ByteWriter map;
        map.Tag("HSPT"_tag);
        for (std::uint32_t const word : {0, 1, 3}) map.U32Le(word);
        // A key takes eight words, with its sides among them: Q covers x 0 to 19, E 20 to 39 and
        // Escape 40 to 59. The picture is 100 wide, so from 60 on it has no key. Writing int{...}
        // gives the three elements one type, without which the list could not be deduced.
        for (std::uint32_t left = 0; int const key : {int{'Q'}, int{'E'}, int{kKeyEscape}}) {
            for (std::uint32_t const word : {0u, std::uint32_t(key), 1u, 2u, left, 0u, left + 19, 19u})
                map.U32Le(word);
            left += 20;
        }
        std::ofstream file(folder / "resources/201.dat", std::ios::binary);
        file.write(reinterpret_cast<char const*>(map.Data().data()),
                   static_cast<std::streamsize>(map.Data().size()));
    }
    std::vector<Told> Confirmed(int screen) { return {{screen, kOptionsConfirmed, 0}}; }
    std::vector<Told> Cancelled(int screen) { return {{screen, kOptionsCancelled, 0}}; }
};

// Keeps the bindings of one action on device 0, the keyboard; what other devices have for the same
// action is left out.
BindingList KeysOf(BindingList const& all, Action action) {
    BindingList keys;
    for (Binding const& binding : all)
        if (binding.device == 0 && binding.action == static_cast<int>(action)) keys.push_back(binding);
    return keys;
}

TEST_F(OptionScreensTest, AKeyIsBoundFreedOrLeftToItsAction) {
    constexpr int kFire = static_cast<int>(Action::Fire), kCamera = static_cast<int>(Action::ChangeCamera);
    struct {
        char const* what;
        int device, control, action;
        // Change in the number of own bindings: 1 for a control that was free, -1 for one the
        // action already had, 0 where the toggle is refused.
        int difference;
    } const cases[] = {
        {"a free key", 0, 'E', kFire, 1},           {"its own key", 0, 'C', kCamera, -1},
        {"another action's key", 0, 'C', kFire, 0}, {"a reserved key", 0, kKeyShift, kFire, 0},
        {"a free button", 2, 13, kFire, 1},         {"its own button", 2, 6, kFire, -1},
    };
    for (auto const& c : cases) {
        // A new editor starts from the defaults, so no case sees the toggles of another.
        BindingEditor editor(PlayBindings(DefaultDrivingBindings()));
        std::size_t const before = editor.Own().size();
        editor.Toggle(c.device, c.control, c.action);
        // Freeing a key makes the unsigned difference wrap round; the cast to int turns it into
        // -1.
        EXPECT_EQ(static_cast<int>(editor.Own().size() - before), c.difference) << c.what;
        EXPECT_EQ(editor.IsChanged(), c.difference != 0) << c.what;
    }
}

TEST_F(OptionScreensTest, KeysArePressedOrClickedOnThePictureAndAHeldOneCountsOnce) {
    auto& screen = Open<UserInputWindow>();
    screen.SetBindings({});
    auto const keys = [&] { return KeysOf(screen.Bindings().Own(), Action::Fire).size(); };
    // The picture's corner is at 40, 26. Five pixels in lies Q, and 90 is past the last key, which
    // ends at 59.
    Point const picture{40, 26}, q{picture.x + 5, picture.y + 5}, nothing{picture.x + 90, picture.y + 5};

    Press({'E'});  // the keyboard doesn't listen yet
    EXPECT_EQ(keys(), 0u);
    // This click binds Q to Fire and makes the keyboard listen, so the E that follows is taken as
    // a second key.
    Click(q);
    EXPECT_EQ(keys(), 1u);
    Press({'E', 'E', 'E'});
    EXPECT_EQ(keys(), 2u);
    // The key up ends the hold, so the next press of E counts again. It toggles E off, and two
    // keys become one.
    WindowManager().OnKeyUp('E', 0);
    Press({'E'});
    Click(nothing);
    EXPECT_EQ(keys(), 1u);
    EXPECT_TRUE(program.heard.Take().empty());
    // After the click beside the keys, Escape leaves the screen instead of being bound.
    Press({kKeyEscape});
    EXPECT_EQ(program.heard.Take(), Cancelled(UserInputWindow::kId));
}

TEST_F(OptionScreensTest, TheDefaultsComeBackWithTheFixedKeysUntouched) {
    auto& screen = Open<UserInputWindow>();
    screen.SetBindings(PlayBindings({}));
    std::size_t const fixed = screen.Bindings().Fixed().size();
    // The handler gets the message as if child 3 had been activated, with the screen itself in the
    // sender's place.
    screen.OnChildMessage(screen, 3, kActivated, 0);
    EXPECT_EQ(screen.Bindings().Own(), DefaultDrivingBindings());
    EXPECT_EQ(screen.Bindings().Fixed().size(), fixed);
    EXPECT_TRUE(screen.Bindings().IsChanged());
    Press({kKeyEscape});
    EXPECT_EQ(program.heard.Take(), Cancelled(UserInputWindow::kId));
}

TEST_F(OptionScreensTest, TheSummaryListsEveryActionWithItsKeys) {
    auto& summary = Open<ControlDisplayWindow>();
    summary.AddBindings({{0, 5, kKeyUp}, {0, 9, 'C'}, {0, 5, 'E'}, {1, 21, 9}, {1, 37, 1}, {0, 66, 'X', 6}});
    // A second call adds to the summary and does not replace what the first one brought.
    summary.AddBindings({{0, 56, 'Q', kControlHeld}, {0, 60, 'I', kControlHeld}});
    auto const column = [&](int id) {
        auto const& list = dynamic_cast<ListBoxWindow&>(*summary.FindChild(id));
        std::vector<std::string> rows;
        for (int row = 0; row < list.GetRowCount(); ++row) rows.push_back(list.GetRowText(row));
        return rows;
    };
    EXPECT_EQ(column(3), (std::vector<std::string>{"Accelerate", "Change Camera View", "Hard Turn",
                                                   "Show All Keyboard Shortcuts", "Low/High Resolution"}));
    // Action 5 has two keys but one row. Control-I stands before Control-Q although Q was added
    // first, so the rows don't follow the order of adding. A row without a key keeps an empty
    // string, which holds the two columns in step.
    EXPECT_EQ(column(4), (std::vector<std::string>{"Up Arrow, E", "C", "", "Control-I", "Control-Q"}));
    Press({kKeyEnter});
    EXPECT_EQ(program.heard.Take(), Confirmed(ControlDisplayWindow::kId));
    // The screen has left the program on Enter, so summary must not be used from here on.
    EXPECT_FALSE(program.FindChild(ControlDisplayWindow::kId));
}

TEST_F(OptionScreensTest, AHelpPageNamesTheKeysThatActionsHaveNow) {
    // Key 5 is given to action 35 and then to 2, and the later binding keeps it. The oil line
    // therefore loses its text before the double space. The binding of device 1 fills no gap, and
    // the brace without an end is dropped.
    BindingList const bindings = {{0, 35, '5'}, {0, 11, 'H'}, {0, 11, 'J'}, {0, 2, '5'}, {1, 2, 6}};
    EXPECT_EQ(FillInKeys("{11}  hop\nhold {35} down  oil\nhold {2}  fire\n{", bindings),
              "H, J  hop\n  oil\nhold 5  fire\n")
        << "the oil has lost its key to the guns";
}

TEST_F(OptionScreensTest, TheDriversMovesAreListedAndTakeNoKeyAway) {
    InputMap keys;
    keys.SetBindings(PlayBindings(DefaultDrivingBindings()));
    auto& summary = Open<ControlDisplayWindow>();
    summary.AddBindings(keys.Bindings());
    for (char const* const move : {"Target Nearest Driver w/Radar", "Hard Stop", "Hard Accelerate",
                                   "180-Degree Bootleg", "Straighten On Road"})
        EXPECT_GE(dynamic_cast<ListBoxWindow&>(*summary.FindChild(3)).FindRow(move), 0) << move;
    // The two lists share their row numbers, so the row found among the names also finds the keys.
    int const nearest =
        dynamic_cast<ListBoxWindow&>(*summary.FindChild(3)).FindRow("Target Nearest Driver w/Radar");
    EXPECT_EQ(dynamic_cast<ListBoxWindow&>(*summary.FindChild(4)).GetRowText(nearest), "Shift-T");
    // Moves can be bound with a modifier, as Shift-T is. An arrow pressed while Shift or Control
    // is held must still accelerate or brake.
    for (int const modifier : {kKeyShift, kKeyControl}) {
        KeyState keyboard;
        keyboard.Press(modifier);
        EXPECT_EQ(keys.KeyDown(kKeyUp, keyboard).action, Action::Accelerate);
        EXPECT_EQ(keys.KeyDown(kKeyDown, keyboard).action, Action::Brake);
    }
}

TEST_F(OptionScreensTest, TheViewIsSetUpWithinItsRanges) {
    auto& screen = Open<RenderSettingsWindow>();
    // Both 5 and -3 lie outside their ranges; they come back as kAlwaysHigh and 0.
    screen.SetSettings({true, false, {static_cast<ViewDetail>(5), true}, -3});
    EXPECT_EQ(screen.GetSettings(), (RenderSettings{true, false, {ViewDetail::kAlwaysHigh, true}, 0}));
    Click({85, 70});    // the buildings' switch
    Click({275, 300});  // the lowest resolution
    Click({240, 228});  // the far end of the fog
    EXPECT_EQ(screen.GetSettings(), (RenderSettings{false, false, {ViewDetail::kAlwaysLow, true}, 24}));
    // Enter is for the screen, though the slider has been touched last.
    Press({kKeyEnter, kKeyEscape});
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{RenderSettingsWindow::kId, kOptionsConfirmed, 0},
                                                       {RenderSettingsWindow::kId, kOptionsCancelled, 0}}));
}

// The figures fit position = 10000 * 2^((volume - 10000) / 2000): 5000 gives 1767.8, cut to 1767,
// and 0 gives 312.5, cut to 312. The way back is cut too, so 8000 goes to 5000 and returns as
// 7999.
TEST(VolumeScaleTest, HalfTheWayIsTwoThousandStepsLess) {
    struct {
        int volume, position;
    } const toPosition[] = {{10000, 10000}, {8000, 5000}, {5000, 1767}, {0, 312}},
            toVolume[] = {{10000, 10000}, {7999, 5000}, {5999, 2500}, {1882, 600}, {68, 320}};
    for (auto const& c : toPosition) EXPECT_EQ(VolumeToSliderPosition(c.volume), c.position) << c.volume;
    for (auto const& c : toVolume) EXPECT_EQ(SliderPositionToVolume(c.position), c.volume) << c.position;
}

// The radio goes off between slider positions 600 and 599. Switched off, it reports 68, the volume
// of position 320, even if 7777 was stored. While it is on and nobody moves the slider, the stored
// volume must come back exactly, which a trip through the scale and its rounding could not
// promise.
TEST_F(OptionScreensTest, TheRadioIsSwitchedOffByItsVolumeAndKeepsOneThatNobodyMoves) {
    struct {
        RadioSettings before;
        int movedTo;  // 0: not at all
        bool on;
        int volume;
    } const cases[] = {
        {{.volume = 7777, .switchedOn = true}, 0, true, 7777},
        {{.volume = 1882, .switchedOn = true}, 0, true, 1882},
        {{.volume = 7777, .switchedOn = true}, 599, false, 68},
        {{.volume = 7777, .switchedOn = true}, 600, true, 1882},
        {{.volume = 7777, .switchedOn = false}, 0, false, 68},
        {{.volume = 7777, .switchedOn = false}, 5000, true, 7999},
    };
    auto& screen = Open<SoundSettingsWindow>();
    auto& slider = dynamic_cast<SliderWindow&>(*screen.FindChild(11));
    for (auto const& c : cases) {
        // One screen serves all the cases, so SetSettings must also forget that the slider was
        // moved in the case before.
        screen.SetSettings(c.before, 5);
        if (c.movedTo) slider.SetValue(c.movedTo);
        EXPECT_EQ(screen.GetSettings().switchedOn, c.on) << c.before.volume << " to " << c.movedTo;
        EXPECT_EQ(screen.GetSettings().volume, c.volume) << c.before.volume << " to " << c.movedTo;
        EXPECT_EQ(screen.GetSettings().station, c.before.station);
    }
    screen.SetVolume(4321);
    EXPECT_EQ(screen.GetVolume(), 4321);
}

TEST_F(OptionScreensTest, CreditsBeginWithTheirColourAndEndWithTheLastLineEnd) {
    // The first byte of a line is its colour and the rest its text. An empty line gives an empty
    // text, and the last piece is dropped because no line end follows it.
    auto const lines = BuildLines("WCows\n\n\xB0\nunfinished");
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[0].color, 'W');
    EXPECT_EQ(lines[0].text, "Cows");
    EXPECT_EQ(lines[1].text, "");
    // 0xB0 is 176, which would not compare equal if the byte were kept as a negative signed char.
    EXPECT_EQ(lines[2].color, 0xB0);
    EXPECT_EQ(lines[2].text, "");
    Open<ScrollingCreditWindow>();
    Press({'X', kKeyEscape});
    Click({5, 5});
    EXPECT_EQ(program.heard.Take().size(), 2u);
}

TEST_F(OptionScreensTest, NobodyInTheCreditsNeedsASecondLine) {
    constexpr int kRoom = 450;
    MFont const font("Arial", 24);
    for (LanguageName const& language : kLanguageNames) {
        SetLanguage(language.number);
        for (int id = 600; id <= 607; ++id)
            for (auto const& line : BuildLines(LocalText(id)))
                EXPECT_LE(font.MeasureText(line.text)->width, kRoom) << language.name << ": " << line.text;
    }
    // Later tests would otherwise run in the last language of the loop. EXPECT does not stop a
    // test, so this line is reached after a line that is too wide as well.
    SetLanguage(kEnglish);
}

}  // namespace
}  // namespace tarmavox
