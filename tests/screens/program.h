// A program that hears what the screen on its display tells.
#pragma once

#include "tests/display/screen_fixture.h"

namespace tarmavox {

struct Program : GraphicWindow {
    using GraphicWindow::GraphicWindow;
    bool OnChildMessage(GraphicWindow& sender, int id, int message, int value) override {
        return heard.OnChildMessage(sender, id, message, value);
    }
    Listener heard;
};

class ProgramTest : public ScreenTest {
protected:
    template <class Screen, class... Arguments>
    Screen& Open(Arguments&&... arguments) {
        auto& screen = program.Add<Screen>(std::forward<Arguments>(arguments)...);
        // Add comes first, so the screen already has its parent when it initializes. The reference
        // is good until the program deletes its children.
        screen.Initialize();
        return screen;
    }
    void Press(std::initializer_list<int> keys) {
        // Sends key downs alone, so a key counts as held until a test sends OnKeyUp.
        for (int const key : keys) WindowManager().OnKeyDown(key, 0);
    }

    // The root comes from the base class and so exists before this member is built.
    Program& program = root.Add<Program>(Rect{0, 0, 640, 480}, 1);
};

}  // namespace tarmavox
