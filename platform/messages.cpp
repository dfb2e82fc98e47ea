#include "platform/messages.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <deque>
#include <mutex>
#include <utility>

#include "platform/clock.h"
#include "platform/graphics/picture_place.h"
#include "platform/key_numbers.h"
#include "platform/keys.h"
#include "platform/outside_tools.h"
#include "platform/sdl_parts.h"
#include "platform/system.h"
#include "platform/text.h"

namespace platform {

namespace {

// Device events and posts share SDL's queue, which keeps their order. A posted message waits in `posted`;
// its event in the queue is only a ticket.
std::mutex postedLock;
std::deque<Message> posted;

// Messages that one event became, beyond the first.
std::deque<Message> translated;

// As they were when the last key went down: its character comes right behind it.
std::uint16_t modifiersOfLastKey = 0;

std::atomic<bool> signalled = false, userSignalled = false;
std::function<void()> onUserSignal;

std::uint32_t TicketType() {
    static std::uint32_t const type = SDL_RegisterEvents(1);
    return type;
}

// SDL keeps a record for each thread that calls it, and frees only those of its own threads.
struct ThreadRecord {
    ~ThreadRecord() { SDL_TLSCleanup(); }
};

void Post(Message message) {
    thread_local ThreadRecord const record;
    StartSdl(SDL_INIT_EVENTS);
    SDL_Event ticket{};
    ticket.type = TicketType();
    std::lock_guard const guard(postedLock);
    posted.push_back(std::move(message));
    SDL_PushEvent(&ticket);
}

void TakePosted() {
    std::lock_guard const guard(postedLock);
    translated.push_back(std::move(posted.front()));
    posted.pop_front();
}

void AddKey(SDL_KeyboardEvent const& event) {
    // Num Lock or the layout may change while a key is held: it comes up under the number it went down with.
    static int heldAs[SDL_NUM_SCANCODES];
    SDL_Keysym const& keysym = event.keysym;
    bool const down = event.type == SDL_KEYDOWN;
    int& held = heldAs[keysym.scancode];
    if (down) modifiersOfLastKey = keysym.mod;
    if (down && !event.repeat) held = KeyNumber(keysym);
    int const key = held;
    if (key == 0) return;
    if (!down) held = 0;
    if (down && key == kKeyF4 && (keysym.mod & KMOD_ALT)) {
        held = 0;  // neither its repeats nor its release are told
        translated.push_back({.kind = MessageKind::CloseRequest});
        return;
    }
    translated.push_back(
        {.kind = down ? MessageKind::KeyDown : MessageKind::KeyUp, .key = key, .repeat = event.repeat != 0});
    bool const typesCharacter =
        key == kKeyBackspace || key == kKeyTab || key == kKeyEnter || key == kKeyEscape;
    if (down && typesCharacter)
        translated.push_back({.kind = MessageKind::Character, .character = static_cast<std::uint8_t>(key)});
}

void AddText(char const* utf8) {
    // A letter held with Alt or Ctrl is a command; the right Alt key types characters on many layouts.
    int const held = modifiersOfLastKey;
    if ((held & KMOD_LALT) || ((held & KMOD_CTRL) && !(held & KMOD_RALT))) return;
    for (char const c : FromUtf8(utf8))
        translated.push_back({.kind = MessageKind::Character, .character = static_cast<std::uint8_t>(c)});
}

void AddMouse(MessageKind kind, int x, int y, int value = 0) {
    translated.push_back({.kind = kind, .value = value, .position = CurrentPicturePlace().ToPicture({x, y})});
}

void AddButton(SDL_MouseButtonEvent const& event) {
    bool const down = event.type == SDL_MOUSEBUTTONDOWN;
    if (event.button == SDL_BUTTON_LEFT)
        AddMouse(down ? MessageKind::LeftDown : MessageKind::LeftUp, event.x, event.y);
    if (event.button == SDL_BUTTON_RIGHT)
        AddMouse(down ? MessageKind::RightDown : MessageKind::RightUp, event.x, event.y);
}

void AddWindowEvent(SDL_WindowEvent const& event) {
    if (event.event == SDL_WINDOWEVENT_FOCUS_GAINED) translated.push_back({.kind = MessageKind::Activated});
    if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) translated.push_back({.kind = MessageKind::Deactivated});
    if (event.event == SDL_WINDOWEVENT_CLOSE) translated.push_back({.kind = MessageKind::CloseRequest});
}

void Translate(SDL_Event const& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return AddKey(event.key);
        case SDL_TEXTINPUT:
            return AddText(event.text.text);
        case SDL_MOUSEMOTION:
            return AddMouse(MessageKind::MouseMove, event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return AddButton(event.button);
        case SDL_MOUSEWHEEL:
            return AddMouse(MessageKind::MouseWheel, event.wheel.mouseX, event.wheel.mouseY, event.wheel.y);
        case SDL_WINDOWEVENT:
            return AddWindowEvent(event.window);
        default:
            if (event.type == TicketType()) TakePosted();
    }
}

}  // namespace

std::optional<Message> NextMessage() {
    StartSdl(SDL_INIT_EVENTS);
    if (signalled.exchange(false)) return Message{.kind = MessageKind::Quit};
    if (userSignalled.exchange(false)) return Message{.kind = MessageKind::Call, .call = onUserSignal};
    bool asked = false;
    while (translated.empty()) {
        SDL_Event event;
        if (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1) {
            Translate(event);
        } else if (!std::exchange(asked, true)) {
            SDL_PumpEvents();  // the devices are asked once the queue is empty
        } else {
            return std::nullopt;
        }
    }
    Message message = std::move(translated.front());
    translated.pop_front();
    return message;
}

void WaitForMessage(int longestMs) {
    StartSdl(SDL_INIT_EVENTS);
    constexpr int kSignalCheckMs = 50;  // a signal doesn't wake the queue
    std::uint32_t const start = Milliseconds();
    while (translated.empty() && !signalled) {
        int const leftMs = longestMs - static_cast<int>(Milliseconds() - start);
        if (leftMs <= 0 || SDL_WaitEventTimeout(nullptr, std::min(leftMs, kSignalCheckMs))) return;
    }
}

void PostCall(std::function<void()> call) {
    Post({.kind = MessageKind::Call, .call = std::move(call)});
}
void PostQuit() {
    Post({.kind = MessageKind::Quit});
}

void OnUserSignal(std::function<void()> call) {
    onUserSignal = std::move(call);
    struct sigaction action {};
    action.sa_handler = [](int) { userSignalled = true; };
    action.sa_flags = SA_RESTART;
    sigaction(SIGUSR1, &action, nullptr);
}

void TurnSignalsIntoMessages() {
    struct sigaction action {};
    action.sa_handler = [](int) { signalled = true; };
    action.sa_flags = static_cast<int>(SA_RESETHAND | SA_RESTART);  // the second one finds the usual end
    for (int const signal : {SIGINT, SIGTERM, SIGHUP}) sigaction(signal, &action, nullptr);
}

}  // namespace platform
