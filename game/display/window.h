// The rectangle that every screen and widget is. Windows form a tree; each draws itself and then its
// children, takes the player's keys and mouse, and tells its owner what happened.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/display/image.h"

namespace tarmavox {

class GraphicWindow;

// What widgets tell. The value is a number of the sender's: a new state, a slider's value, a list's row.
// A message box tells the bit of its answer instead, and kActivated is also a pair of such bits: look at
// the sender first.
enum WindowMessage : int {
    kActivated = 0x10001,  // a button was clicked, or what a widget shows has changed
    kScrolled = 0x10002,   // a list has another first row
    kChosen = 0x10003,     // a row of a pop-up menu
    kDismissed = 0x10004,  // a pop-up menu, without a choice
};

class GraphicWindowOwner {
public:
    virtual ~GraphicWindowOwner() = default;
    // True when the message was for this owner.
    virtual bool OnChildMessage(GraphicWindow& /*sender*/, int /*senderId*/, int /*message*/, int /*value*/) {
        return false;
    }
};

enum class MouseButton { Left = 1, Right = 2 };

class GraphicWindow : public GraphicWindowOwner {
public:
    // The rectangle is in the parent's coordinates. A window without an owner tells its parent.
    GraphicWindow(Rect const& rect, int id, GraphicWindowOwner* owner = nullptr);
    // A window that shows a bitmap of the bitmap folder and has its size.
    GraphicWindow(std::string_view imageName, Point at, int id, GraphicWindowOwner* owner = nullptr,
                  int colorKey = kNoColorKey);
    ~GraphicWindow() override;
    GraphicWindow(GraphicWindow const&) = delete;
    GraphicWindow& operator=(GraphicWindow const&) = delete;

    // Makes a child on top of the others: Add<TextWindow>(rect, id, text).
    template <class Child, class... Arguments>
    Child& Add(Arguments&&... arguments) {
        auto child = std::make_unique<Child>(std::forward<Arguments>(arguments)...);
        Child& added = *child;
        AddChild(std::move(child));
        return added;
    }
    void AddChild(std::unique_ptr<GraphicWindow> child);

    // Builds the content. To be called once the window has its parent.
    virtual void Initialize() {}

    // Takes the window from the screen and deletes it: at once, or after the event that is being delivered.
    void Close();
    // The first with that id. False when there is none.
    bool DeleteChildById(int id);
    void DeleteAllChildren();
    // Hands a child back alive, for another parent. Null for any other window.
    std::unique_ptr<GraphicWindow> RemoveChild(GraphicWindow const& child);

    int Id() const { return id_; }
    // No other window ever has it.
    int Number() const { return number_; }
    GraphicWindow* Parent() const { return parent_; }
    GraphicWindow* FindChild(int id) const;

    Rect const& GetRect() const { return rect_; }
    int Width() const { return rect_.Width(); }
    int Height() const { return rect_.Height(); }
    void MoveTo(Point at) { rect_ = Rect::Sized(at.x, at.y, Width(), Height()); }
    void SetSize(int width, int height) { rect_ = Rect::Sized(rect_.left, rect_.top, width, height); }
    void CenterAt(Point center) { MoveTo({center.x - Width() / 2, center.y - Height() / 2}); }
    // In an area of that size at the parent's corner.
    void CenterIn(Rect const& area) { CenterAt({area.Width() / 2, area.Height() / 2}); }
    // Moves a rectangle of this window's coordinates inside the window, 5 pixels from the edges that it
    // crossed. False when it is too large to fit.
    bool FitRect(Rect& rect) const;
    Point ScreenToWindow(Point onScreen) const;
    Point WindowToScreen(Point inWindow) const;

    void Show() { visible_ = true; }
    void Hide() { visible_ = false; }
    void ShowChildren();
    void HideChildren();
    bool IsVisible() const { return visible_; }

    virtual void SetText(std::string_view text) { text_ = text; }
    std::string const& Text() const { return text_; }
    void SetBorder(bool border) { border_ = border; }

    // Draws the content and the children on top of it. The origin is the parent's place in the target.
    virtual void Draw(CBackBuffer& target, Point origin);

    // True when the window has used the event. Points are in this window's coordinates.
    virtual bool OnChar(std::uint8_t /*character*/) { return false; }
    virtual bool OnKeyDown(int /*key*/, int /*modifiers*/) { return false; }
    virtual bool OnKeyUp(int /*key*/, int /*modifiers*/) { return false; }
    virtual bool OnMouseDown(Point /*at*/, MouseButton) { return false; }
    virtual bool OnMouseUp(Point /*at*/, MouseButton) { return false; }
    virtual bool OnMouseMove(Point /*at*/) { return false; }
    // Disabled widgets let no mouse event through, to themselves or to what lies below.
    virtual bool AcceptsMouse() const { return true; }
    // Whether letters are written here. Elsewhere they choose something.
    virtual bool TakesText() const { return false; }
    // Whether a key does something here that can't be taken back.
    virtual bool DecidesForGood() const { return false; }

protected:
    // Draws what the window shows itself; `area` is its place in the target. The base draws the image.
    virtual void DrawContent(CBackBuffer& target, Rect const& area);
    void DrawBorder(CBackBuffer& target, Rect const& area) const;

    void Tell(int message, int value = 0);
    // For clicks. The first row and column count as outside: a press and release at the very corner, where
    // a menu has just opened under the pointer, chooses nothing.
    bool ContainsPoint(Point at) const { return at.x > 0 && at.x < Width() && at.y > 0 && at.y < Height(); }

    CBackBuffer image_;

private:
    friend class GraphicWindowManager;

    int id_;
    int const number_;
    Rect rect_;
    GraphicWindowOwner* owner_;
    GraphicWindow* parent_ = nullptr;
    std::vector<std::unique_ptr<GraphicWindow>> children_;  // the last lies on top
    std::string text_;
    bool visible_ = true;
    bool border_ = false;
};

}  // namespace tarmavox
