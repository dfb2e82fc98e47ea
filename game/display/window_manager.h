// Who gets the player's keys and mouse, and when closed windows are deleted.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

class ScreenWindow;

class GraphicWindowManager {
public:
    // While one exists, closed windows stay in memory: a widget may still write to itself after its owner
    // has closed it. Every event, the drawing and every modal box make one.
    class HoldDeletions;

    // What happens on the screen, in screen coordinates. True when a window has used it.
    bool OnChar(std::uint8_t character);
    bool OnKeyDown(int key, int modifiers);
    bool OnKeyUp(int key, int modifiers);
    bool OnMouseDown(Point at, MouseButton button);
    bool OnMouseUp(Point at, MouseButton button);
    bool OnMouseMove(Point at);
    // Draws all windows into the screen's picture.
    void Draw();

    // The parent of all screens, message boxes and pop-up menus, or null while there is no screen.
    GraphicWindow* ScreenRoot() const;
    // The screen or box that has the keys, or null while none wants them.
    GraphicWindow const* FrontScreen() const;

    // Keys go to the visible window that was pushed last. What it doesn't use goes to what contains it.
    void PushKeyFocusWindow(GraphicWindow& window);
    void RemoveKeyFocusWindow(GraphicWindow& window);
    GraphicWindow* KeyFocusWindow() const;
    // While there is a modal window, the mouse reaches only the one pushed last and what it contains.
    void PushModalWindow(GraphicWindow& window);
    void RemoveModalWindow(GraphicWindow& window);
    // The window that has the capture gets all mouse events. It is never taken from another window.
    bool SetCapture(GraphicWindow& window);
    bool ReleaseCapture(GraphicWindow& window);
    bool HasCapture(GraphicWindow const& window) const { return capture_ == &window; }

private:
    friend class GraphicWindow;
    friend class ScreenWindow;

    GraphicWindow* MouseTarget(Point at) const;
    template <class Deliver>
    bool DeliverMouse(Point at, Deliver deliver);
    template <class Deliver>
    bool DeliverKey(Deliver deliver);
    // Forgets a window and what it contains, and deletes it when no event or drawing is under way.
    void Delete(std::unique_ptr<GraphicWindow> window);
    void Forget(GraphicWindow const& window);

    ScreenWindow* root_ = nullptr;
    GraphicWindow* capture_ = nullptr;
    std::vector<GraphicWindow*> keyFocus_, modal_;  // the last comes first
    std::vector<std::unique_ptr<GraphicWindow>> closed_;
    int holds_ = 0;
};

GraphicWindowManager& WindowManager();

class GraphicWindowManager::HoldDeletions {
public:
    HoldDeletions() { ++WindowManager().holds_; }
    ~HoldDeletions();
    HoldDeletions(HoldDeletions const&) = delete;
    HoldDeletions& operator=(HoldDeletions const&) = delete;
};

// The root of all windows. Its children draw straight into the screen's picture. Its owner hears what
// screens and boxes without an owner of their own tell.
class ScreenWindow : public GraphicWindow {
public:
    explicit ScreenWindow(CBackBuffer& screen, GraphicWindowOwner* owner = nullptr);
    ~ScreenWindow() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override {
        return owner_ && owner_->OnChildMessage(sender, senderId, message, value);
    }

private:
    friend class GraphicWindowManager;
    CBackBuffer& screen_;
    GraphicWindowOwner* owner_;
};

}  // namespace tarmavox
