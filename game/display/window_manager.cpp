/*
 * Routes keys, mouse events and drawing to the windows and decides when closed ones are deleted.
 * Keys start at the latest shown window of the focus list and climb through the parents until one
 * uses them; mouse events go to one window only, found from the root downward or by the capture.
 * The focus list, the modal list and the capture are plain pointers, so a window must be forgotten
 * before it dies. While an event or a drawing runs, closed windows are kept alive, because their
 * methods may still be on the call stack.
 */
#include "game/display/window_manager.h"

#include <algorithm>

namespace tarmavox {

namespace {

// A window counts as within itself. Null is within nothing.
bool IsWithin(GraphicWindow const* window, GraphicWindow const& ancestor) {
    while (window && window != &ancestor) window = window->Parent();
    return window != nullptr;
}

// The window and its ancestors must all be visible; one hidden ancestor is enough for false.
bool IsShown(GraphicWindow const* window) {
    while (window && window->IsVisible()) window = window->Parent();
    return window == nullptr;
}

void MoveToFront(std::vector<GraphicWindow*>& list, GraphicWindow& window) {
    // The old entry goes first, so a window stands in the list at most once.
    std::erase(list, &window);
    list.push_back(&window);
}

}  // namespace

GraphicWindowManager::HoldDeletions::~HoldDeletions() {
    auto& manager = WindowManager();
    // Only the outermost hold deletes, as events can nest. The list is taken out before it is
    // cleared, so the destructors that run then find closed_ empty.
    if (--manager.holds_ == 0) std::exchange(manager.closed_, {}).clear();
}

template <class Deliver>
bool GraphicWindowManager::DeliverKey(Deliver deliver) {
    // A handler may close its own window, and the loop still asks that window for its parent
    // afterwards.
    HoldDeletions const hold;
    GraphicWindow* window = KeyFocusWindow();
    while (window && !deliver(*window)) window = window->Parent();
    return window != nullptr;
}

GraphicWindow* GraphicWindowManager::KeyFocusWindow() const {
    // Searched from the newest backward. Hidden windows are passed over but keep their place, and
    // get the keys again when they are shown.
    auto const focused = std::find_if(keyFocus_.rbegin(), keyFocus_.rend(), IsShown);
    return focused == keyFocus_.rend() ? nullptr : *focused;
}

bool GraphicWindowManager::OnChar(std::uint8_t character) {
    return DeliverKey([=](GraphicWindow& window) { return window.OnChar(character); });
}

bool GraphicWindowManager::OnKeyDown(int key, int modifiers) {
    return DeliverKey([=](GraphicWindow& window) { return window.OnKeyDown(key, modifiers); });
}

bool GraphicWindowManager::OnKeyUp(int key, int modifiers) {
    return DeliverKey([=](GraphicWindow& window) { return window.OnKeyUp(key, modifiers); });
}

// The topmost window under the point, unless a modal one stands elsewhere or the window takes no mouse.
GraphicWindow* GraphicWindowManager::MouseTarget(Point at) const {
    // The capture goes before everything else, even a modal window or the bounds of the capturing
    // one.
    if (capture_) return capture_;
    GraphicWindow* window = root_;
    while (window) {
        auto const& children = window->children_;
        // The last child lies on top, so the search runs backward.
        auto const hit = std::find_if(children.rbegin(), children.rend(), [at](auto const& child) {
            return child->visible_ && child->rect_.Contains(at);
        });
        if (hit == children.rend()) break;
        window = hit->get();
        // The children's rectangles are relative to their parent. A point {120, 80} in a child at
        // {100, 50} goes on as {20, 30}.
        at = {at.x - window->rect_.left, at.y - window->rect_.top};
    }
    if (!window || !window->AcceptsMouse()) return nullptr;
    // Only the newest modal window counts; it and its descendants get the mouse.
    return modal_.empty() || IsWithin(window, *modal_.back()) ? window : nullptr;
}

template <class Deliver>
bool GraphicWindowManager::DeliverMouse(Point at, Deliver deliver) {
    HoldDeletions const hold;
    GraphicWindow* const window = MouseTarget(at);
    // The place is worked out anew from the screen point, because a capturing window is found
    // without the descent. An event that the window does not use is not offered to its parent.
    return window && deliver(*window, window->ScreenToWindow(at));
}

bool GraphicWindowManager::OnMouseDown(Point at, MouseButton button) {
    return DeliverMouse(
        at, [=](GraphicWindow& window, Point inWindow) { return window.OnMouseDown(inWindow, button); });
}

bool GraphicWindowManager::OnMouseUp(Point at, MouseButton button) {
    return DeliverMouse(
        at, [=](GraphicWindow& window, Point inWindow) { return window.OnMouseUp(inWindow, button); });
}

bool GraphicWindowManager::OnMouseMove(Point at) {
    return DeliverMouse(at,
                        [](GraphicWindow& window, Point inWindow) { return window.OnMouseMove(inWindow); });
}

void GraphicWindowManager::Draw() {
    // Windows may close while they are drawn, and those above them in the tree are still in their
    // loops.
    HoldDeletions const hold;
    if (root_) root_->Draw(root_->screen_, {0, 0});
}

GraphicWindow* GraphicWindowManager::ScreenRoot() const {
    return root_;
}

GraphicWindow const* GraphicWindowManager::FrontScreen() const {
    // Climbs from the focused window to the one directly below the root. Without a focus, or when
    // the root itself has it, the result is null.
    GraphicWindow const* window = KeyFocusWindow();
    while (window && window->Parent() != root_) window = window->Parent();
    return window;
}

void GraphicWindowManager::PushKeyFocusWindow(GraphicWindow& window) {
    MoveToFront(keyFocus_, window);
}

void GraphicWindowManager::RemoveKeyFocusWindow(GraphicWindow& window) {
    std::erase(keyFocus_, &window);
}

void GraphicWindowManager::PushModalWindow(GraphicWindow& window) {
    MoveToFront(modal_, window);
}

void GraphicWindowManager::RemoveModalWindow(GraphicWindow& window) {
    std::erase(modal_, &window);
}

bool GraphicWindowManager::SetCapture(GraphicWindow& window) {
    // The first holder keeps the capture; asking again, even for the same window, gives false.
    if (capture_) return false;
    capture_ = &window;
    return true;
}

bool GraphicWindowManager::ReleaseCapture(GraphicWindow& window) {
    // False tells the caller that it had no press to finish.
    if (capture_ != &window) return false;
    capture_ = nullptr;
    return true;
}

void GraphicWindowManager::Delete(std::unique_ptr<GraphicWindow> window) {
    // Forgotten at once, even if it lives on for a while, so no later event starts at it. Without
    // a hold the window dies when this method returns.
    Forget(*window);
    if (holds_ > 0) closed_.push_back(std::move(window));
}

void GraphicWindowManager::Forget(GraphicWindow const& window) {
    // Descendants go too, since they die with the window. The test follows parent links, so it
    // needs the windows still alive.
    auto const gone = [&](GraphicWindow const* listed) { return IsWithin(listed, window); };
    std::erase_if(keyFocus_, gone);
    std::erase_if(modal_, gone);
    if (capture_ && gone(capture_)) capture_ = nullptr;
}

GraphicWindowManager& WindowManager() {
    static GraphicWindowManager manager;
    return manager;
}

ScreenWindow::ScreenWindow(CBackBuffer& screen, GraphicWindowOwner* owner)
    : GraphicWindow(screen.Bounds(), 0, owner), screen_(screen), owner_(owner) {
    // The latest screen becomes the root.
    WindowManager().root_ = this;
}

ScreenWindow::~ScreenWindow() {
    // A newer screen may have become the root already and must stay it. Without a root, drawing
    // does nothing.
    if (WindowManager().root_ == this) WindowManager().root_ = nullptr;
}

}  // namespace tarmavox
