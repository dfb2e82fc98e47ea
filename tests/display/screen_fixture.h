// A screen in memory with the bitmaps that widgets ask for, and an owner that hears what they tell.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <vector>

#include "game/base/directories.h"
#include "game/display/window_manager.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {

struct Told {
    int id, message, value;
    bool operator==(Told const&) const = default;
};
// GoogleTest finds this by the argument's namespace when a comparison fails. The stream goes back
// to decimal so that the value isn't printed in hex too.
inline void PrintTo(Told const& told, std::ostream* out) {
    *out << "{" << told.id << ", " << std::hex << told.message << std::dec << ", " << told.value << "}";
}

struct Listener : GraphicWindowOwner {
    bool OnChildMessage(GraphicWindow&, int id, int message, int value) override {
        told.push_back({id, message, value});
        // Emptied before it is called, so a message sent from within it is recorded but doesn't
        // start it again.
        if (then) std::exchange(then, nullptr)();
        return true;
    }
    // Empties the record as well, so each check sees just the messages since the last one.
    std::vector<Told> Take() { return std::exchange(told, {}); }

    std::vector<Told> told;
    std::function<void()> then;  // done once, when the next message comes
};

// Every frame of a strip is filled with its own number: 1, 2, 3 ...
inline void SaveStrip(std::filesystem::path const& file, int frames, int frameWidth, int height) {
    platform::Surface strip(frames * frameWidth, height);
    // With frames 50 wide, frame 0 covers x 0 to 49 with index 1 and frame 2 covers 100 to 149
    // with index 3. One pixel thus tells which frame was drawn.
    for (int i = 0; i < frames; ++i)
        platform::Fill(strip, Rect::Sized(i * frameWidth, 0, frameWidth, height),
                       static_cast<std::uint8_t>(i + 1));
    platform::SaveBitmap(file, strip, platform::SystemPalette());
}

class ScreenTest : public testing::Test {
protected:
    // The game's data, as far as these tests need it.
    static TemporaryFolder const& Data() {
        static TemporaryFolder const folder;
        return folder;
    }

    static void SetUpTestSuite() {
        // GoogleTest calls this once for each suite, but the static lets the files be made only
        // once in a process.
        static bool const made = [] {
            TemporaryFolder const& root = Data();
            auto const bitmaps = root / "bmp";
            std::filesystem::create_directories(bitmaps);
            SaveStrip(bitmaps / "button.bmp", 3, 50, 30);
            SaveStrip(bitmaps / "check.bmp", 4, 20, 20);
            SaveStrip(bitmaps / "radio.bmp", 4, 20, 20);
            SaveStrip(bitmaps / "scroll.bmp", 12, 16, 16);
            SaveStrip(bitmaps / "pb1_20.bmp", 3, 20, 60);
            SaveStrip(bitmaps / "sliderth.bmp", 1, 10, 20);
            SaveStrip(bitmaps / "slidertv.bmp", 1, 20, 10);
            SaveStrip(bitmaps / "sliderbh.bmp", 1, 170, 26);
            SaveStrip(bitmaps / "sliderbv.bmp", 1, 26, 170);
            SaveStrip(bitmaps / "MBox.bmp", 1, 436, 324);
            SaveStrip(bitmaps / "strip.bmp", 5, 10, 10);
            return true;
        }();
        // Repeated for each suite, as other tests in the same program point the roots at folders
        // of their own.
        if (made) SetDataRoots(Data() / "player", Data() / "");
    }

    void Click(Point at) {
        WindowManager().OnMouseDown(at, MouseButton::Left);
        WindowManager().OnMouseUp(at, MouseButton::Left);
    }
    // Gives the palette index, not a colour, and shows a change only after the windows were drawn.
    int PixelAt(Point at) { return screen.Pixels().Row(at.y)[at.x]; }

    CBackBuffer screen{640, 480};
    Listener owner;
    // Declared last and so destroyed first, while the owner and the screen that its widgets refer
    // to still exist.
    ScreenWindow root{screen};
};

}  // namespace tarmavox
