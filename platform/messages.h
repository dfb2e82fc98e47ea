// One queue of everything that happens to the program, in order: devices, the window, and what any
// thread posts. The main loop and modal boxes take from it alike.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "platform/geometry.h"

namespace platform {

enum class MessageKind {
    KeyDown,    // key; repeat tells a held key from a press
    KeyUp,      // key
    Character,  // character: a byte of the Western code page; follows its key-down
    MouseMove,  // position
    LeftDown,
    LeftUp,
    RightDown,
    RightUp,     // position
    MouseWheel,  // position; value: lines, up is positive
    Activated,
    Deactivated,   // the window gained or lost the player's attention
    CloseRequest,  // the window's cross or Alt+F4: a wish, the window stands
    Quit,          // the main loop is to end: posted by the program itself, or Ctrl+C in the terminal
    Call,          // posted by Post: run `call`
};

struct Message {
    MessageKind kind;
    int key = 0;
    bool repeat = false;
    std::uint8_t character = 0;
    int value = 0;
    Point position =
        {};  // in the 640 x 480 (800 x 600, 1024 x 768) picture; may lie outside while a button is held
    std::function<void()> call = {};
};

// The next waiting message, or nothing. Main thread only.
std::optional<Message> NextMessage();
// Sleeps until a message waits or the time is over.
void WaitForMessage(int longestMs);

// From any thread.
void PostCall(std::function<void()> call);
void PostQuit();

}  // namespace platform
