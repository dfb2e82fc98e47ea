/*
 * Checks how message boxes are answered by keys, letters and clicks, and how boxes with a text
 * field treat typing. A box either tells its owner its number and the answer, or runs modally and
 * returns the answer. The tests feed events to the window manager by hand and then read what the
 * owner was told. A box that has been answered removes itself from the root.
 */
#include "game/display/modal_loop.h"
#include "game/display/widgets/text_edit.h"
#include "platform/keys.h"
#include "tests/display/screen_fixture.h"

namespace tarmavox {
namespace {

class MessageBoxTest : public ScreenTest {
protected:
    // A test's pump may refer to its local variables, so it must not stay set after the test.
    ~MessageBoxTest() override { SetMessagePump(nullptr); }
};

TEST_F(MessageBoxTest, KeysAndLettersAnswer) {
    struct {
        // A lone button takes Enter as well as Escape, whichever it is. With kYesNoEnterIsNo,
        // Enter answers No.
        int style, key, letter, answer;
    } const cases[] = {
        {kOk | kCancel, platform::kKeyEnter, 0, kOk},
        {kOk | kCancel, platform::kKeyEscape, 0, kCancel},
        {kOk | kCancel, 'O', 'o', kOk},
        {kOk | kCancel, 'C', 'C', kCancel},
        {kOk, platform::kKeyEscape, 0, kOk},
        {kCancel, platform::kKeyEnter, 0, kCancel},
        {kYesNoEnterIsNo, platform::kKeyEnter, 0, kNo},
        {kYesNoEnterIsNo, 'Y', 'y', kYes},
    };
    for (auto const& c : cases) {
        root.Add<MessageBoxWindow>(Point{50, 50}, c.style, "Sure?", 7, &owner).Initialize();
        EXPECT_TRUE(WindowManager().OnKeyDown(c.key, 0));
        // A key press arrives as a key and then as a letter. The box must answer once for the
        // pair, and the list below would show a second answer.
        if (c.letter) WindowManager().OnChar(static_cast<std::uint8_t>(c.letter));
        EXPECT_EQ(owner.Take(), std::vector<Told>({{7, c.answer, 0}})) << std::hex << c.style << " " << c.key;
        EXPECT_EQ(root.FindChild(7), nullptr);
    }
}

TEST_F(MessageBoxTest, AnOwnerMayAskAgainInTheSameMoment) {
    root.Add<MessageBoxWindow>(Point{0, 0}, kOk, "First", 7, &owner).Initialize();
    // The second box is added while the first is still delivering its answer, so closing the first
    // must not disturb the new one.
    owner.then = [&] {
        root.Add<MessageBoxWindow>(Point{0, 0}, kOk | kCancel, "Second", 8, &owner).Initialize();
    };
    Click({240, 270});
    Click({300, 270});
    EXPECT_EQ(owner.Take(), std::vector<Told>({{7, kOk, 0}, {8, kCancel, 0}}));
}

TEST_F(MessageBoxTest, AModalRunEndsWithTheAnswerOrWithTheProgram) {
    int steps = 0;
    // The pump runs once for each round of the modal loop. The third round clicks Yes; returning
    // true keeps the loop going.
    SetMessagePump([&] {
        if (++steps == 3) Click({190, 270});
        return true;
    });
    auto const ask = [&] {
        auto& box = root.Add<MessageBoxWindow>(Point{0, 0}, kYes | kNo, "Sure?", 7);
        box.Initialize();
        return box.RunModal();
    };
    EXPECT_EQ(ask(), kYes);
    EXPECT_EQ(steps, 3);
    // A pump that returns false means the program is ending. The box then answers No instead of
    // waiting on.
    SetMessagePump([] { return false; });
    EXPECT_EQ(ask(), kNo);
    EXPECT_EQ(root.FindChild(7), nullptr);
}

TEST_F(MessageBoxTest, LettersTypedIntoABoxsFieldAnswerNothing) {
    auto& box = root.Add<MessageBoxWindowEdit>(Point{0, 0}, kOk | kCancel, "Name?", "", 7, &owner,
                                               MessageBoxWindowEdit::EditLook{.maxLength = 3},
                                               MessageBoxLook{}, false);
    box.Initialize();
    auto const type = [](std::string const& letters) {
        for (char const c : letters) WindowManager().OnChar(static_cast<std::uint8_t>(c));
    };
    // The field takes letters once the box has been drawn. Until then a c must neither be written
    // nor press Cancel.
    type("c");  // too early for the field
    WindowManager().Draw();
    type("occo");  // and two too many
    EXPECT_EQ(owner.Take().size(), 0u);
    // A maxLength of 3 leaves room for two letters. The others are dropped and don't reach the
    // buttons, although o and c would answer a plain box.
    EXPECT_EQ(box.GetEditText(), "oc");
    WindowManager().OnKeyDown(platform::kKeyEnter, 0);
    EXPECT_EQ(owner.Take(), std::vector<Told>({{7, kOk, 0}}));
}

TEST_F(MessageBoxTest, TheFirstLetterReplacesTheProposedText) {
    struct {
        // Backspace as the first key edits the proposal instead of replacing it, so "Player" loses
        // its r and gains a 1. A character the field refuses leaves the proposal as it was.
        std::string letters, result;
    } const cases[] = {{"", "Player"}, {"Bob", "Bob"}, {"\b1", "Playe1"}, {"?", "Player"}};
    for (auto const& c : cases) {
        auto& box = root.Add<MessageBoxWindowEdit>(Point{0, 0}, kOk, "Name?", "Player", 7, &owner,
                                                   MessageBoxWindowEdit::EditLook{.maxLength = 8});
        box.Initialize();
        WindowManager().Draw();
        for (char const letter : c.letters) {
            WindowManager().OnKeyDown(letter, 0);
            WindowManager().OnChar(static_cast<std::uint8_t>(letter));
        }
        EXPECT_EQ(box.GetEditText(), c.result);
        // Makes room for the next case, which uses the same number 7.
        box.Close();
    }
}

}  // namespace
}  // namespace tarmavox
