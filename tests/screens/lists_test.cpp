// The list of files, and lists of long names.
#include <fstream>

#include "game/display/modal_loop.h"
#include "game/screens/file_window.h"
#include "game/screens/fitting_list.h"
#include "platform/steady_clock.h"
#include "tests/screens/program.h"

namespace tarmavox {
namespace {

class ListsTest : public ProgramTest {
protected:
    // The pump set in a test captures that test's locals by reference. Taking it out here keeps a
    // later modal loop from calling a lambda whose variables are gone.
    ~ListsTest() override { SetMessagePump(nullptr); }
};

TEST_F(ListsTest, ADoubleClickOpensAFileAndASingleOneDoesNot) {
    platform::StandingClock const clock;
    std::filesystem::create_directories(Data() / "cities");
    for (char const* const name : {"cities/a.pvx", "cities/b.pvx"}) std::ofstream(Data() / name) << "city";
    SaveStrip(Data() / "bmp/files.bmp", 1, 420, 344);
    FileQuestion question;
    question.kind = DirCities;
    question.filters = {{"Cities", "*.pvx"}};
    // The points lie 18 pixels apart, on two rows: a click on each makes two single clicks, while
    // two on the lower one open b.pvx.
    constexpr Point kFirst{200, 122}, kSecond{200, 140};
    struct {
        std::vector<Point> clicks;
        std::string opened;
    } const cases[] = {{{kFirst}, ""}, {{kSecond, kFirst}, ""}, {{kSecond, kSecond}, "b.pvx"}};
    for (auto const& c : cases) {
        bool clicked = false;
        SetMessagePump([&] {
            // The first call clicks and returns true, the value of the assignment. The second
            // returns false, so a window that no click has closed ends its loop without a file.
            if (clicked) return false;
            for (Point const at : c.clicks) Click(at);
            return clicked = true;
        });
        auto const file = Open<FileWindow>(question).RunModal();
        EXPECT_EQ(file.value_or("").filename(), c.opened);
    }
}

TEST_F(ListsTest, AFileIsListedWithItsUmlauts) {
    std::filesystem::create_directories(Data() / "cities");
    std::ofstream(Data() / "cities/Müllheim.tvc") << "city";
    SaveStrip(Data() / "bmp/files.bmp", 1, 420, 344);
    FileQuestion question;
    question.kind = DirCities;
    question.filters = {{"Courses", "*.tvc"}};
    auto const& list = dynamic_cast<ListBoxWindow&>(*Open<FileWindow>(question).FindChild(1));
    // The row holds the ü as the single byte 0xFC, as in Latin-1. The escape ends there because l
    // is no hexadecimal digit.
    EXPECT_EQ(list.GetRowText(0), "M\xFCllheim.tvc");
}

TEST_F(ListsTest, LongNamesThatDifferOnlyAtTheirEndsLookDifferent) {
    // The names differ in their last character alone, so a text merely cut off at the right edge
    // could give two equal pictures of 20 rows by 165 pixels.
    auto const drawn = [](char const* name) {
        FittingListBoxWindow list(Rect{0, 0, 165, 20}, 1);
        list.SetFont(16);
        list.InsertRow(name);
        CBackBuffer picture(165, 20);
        list.Draw(picture, {0, 0});
        std::vector<std::uint8_t> pixels;
        for (int y = 0; y < 20; ++y)
            pixels.insert(pixels.end(), picture.Pixels().Row(y), picture.Pixels().Row(y) + 165);
        return pixels;
    };
    EXPECT_NE(drawn("Injected Double Bore Horizontal 4"), drawn("Injected Double Bore Horizontal 8"));
}

}  // namespace
}  // namespace tarmavox
