/*
 * Keeps the tree of windows: a parent owns its children, draws them after itself and places them
 * relative to its corner. Closing takes a window out of its parent's list and hands it to the
 * window manager, which decides when it dies. Messages go the other way, to the owner, which is
 * the parent unless another was given.
 */
#include "game/display/window.h"

#include <algorithm>

#include "game/display/window_manager.h"

namespace tarmavox {

namespace {

constexpr int kFitMargin = 5;

int NewNumber() {
    // Counts up for the whole run and is never reset, so numbers are not reused when windows die.
    static int last = 0;
    return ++last;
}

// Moves a span that leaves 0..size back inside. The end counts when both ends are outside.
void FitSpan(int& begin, int& end, int size) {
    // A span 90..120 in a size of 100 has length 30 and becomes 65..95. One of -10..110 is too
    // long and ends up as -25..95.
    int const length = end - begin;
    if (begin < 0) begin = kFitMargin;
    if (begin + length > size) begin = size - kFitMargin - length;
    end = begin + length;
}

}  // namespace

GraphicWindow::GraphicWindow(Rect const& rect, int id, GraphicWindowOwner* owner)
    : id_(id), number_(NewNumber()), rect_(rect), owner_(owner) {}

// The bitmap is loaded first because rect_ takes its size from it. Members are initialized in the
// order of their declaration, so image_ must stay declared before rect_.
GraphicWindow::GraphicWindow(std::string_view imageName, Point at, int id, GraphicWindowOwner* owner,
                             int colorKey)
    : image_(LoadGameBitmap(imageName)),
      id_(id),
      number_(NewNumber()),
      rect_(image_.Bounds().Moved(at.x, at.y)),
      owner_(owner) {
    image_.SetColorKey(colorKey);
}

GraphicWindow::~GraphicWindow() {
    // The manager holds plain pointers to windows. The children still exist at this point, so
    // their parent links can be followed to find those that go along.
    WindowManager().Forget(*this);
}

void GraphicWindow::AddChild(std::unique_ptr<GraphicWindow> child) {
    child->parent_ = this;
    // An owner given at construction is kept; only a window without one tells its parent.
    if (!child->owner_) child->owner_ = this;
    children_.push_back(std::move(child));
}

// The removed window keeps its parent_ link, so a key that it leaves unused can still climb to the
// parent while its deletion is held back.
std::unique_ptr<GraphicWindow> GraphicWindow::RemoveChild(GraphicWindow const& child) {
    auto const place = std::ranges::find(children_, &child, &std::unique_ptr<GraphicWindow>::get);
    if (place == children_.end()) return nullptr;
    auto removed = std::move(*place);
    children_.erase(place);
    return removed;
}

// One that was closed before, and waits for its deletion, is no child any more.
void GraphicWindow::Close() {
    Hide();
    if (auto closed = parent_ ? parent_->RemoveChild(*this) : nullptr)
        WindowManager().Delete(std::move(closed));
}

bool GraphicWindow::DeleteChildById(int id) {
    GraphicWindow* const child = FindChild(id);
    if (child) child->Close();
    return child != nullptr;
}

// Each Close takes the last child out of children_, which is what ends the loop.
void GraphicWindow::DeleteAllChildren() {
    while (!children_.empty()) children_.back()->Close();
}

GraphicWindow* GraphicWindow::FindChild(int id) const {
    auto const child = std::ranges::find(children_, id, &GraphicWindow::id_);
    return child == children_.end() ? nullptr : child->get();
}

void GraphicWindow::ShowChildren() {
    for (auto const& child : children_) child->Show();
}

void GraphicWindow::HideChildren() {
    for (auto const& child : children_) child->Hide();
}

bool GraphicWindow::FitRect(Rect& rect) const {
    FitSpan(rect.left, rect.right, Width());
    FitSpan(rect.top, rect.bottom, Height());
    // The rectangle has been moved even when the answer is false.
    return rect.Width() + kFitMargin <= Width() && rect.Height() + kFitMargin <= Height();
}

Point GraphicWindow::WindowToScreen(Point inWindow) const {
    // The window without a parent adds nothing, as its corner is the screen's. A point {3, 4} in a
    // window at {10, 20}, whose parent lies at {100, 50} under the root, becomes {113, 74}.
    for (GraphicWindow const* window = this; window->parent_; window = window->parent_)
        inWindow = {inWindow.x + window->rect_.left, inWindow.y + window->rect_.top};
    return inWindow;
}

Point GraphicWindow::ScreenToWindow(Point onScreen) const {
    Point const corner = WindowToScreen({0, 0});
    return {onScreen.x - corner.x, onScreen.y - corner.y};
}

void GraphicWindow::Draw(CBackBuffer& target, Point origin) {
    // A hidden window hides its whole subtree, whatever the children's own flags say.
    if (!visible_) return;
    Rect const area = rect_.Moved(origin.x, origin.y);
    DrawContent(target, area);
    // By index: a child may close itself or others while it is drawn.
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->Draw(target, {area.left, area.top});
}

void GraphicWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    image_.Blt(target, {area.left, area.top});
}

void GraphicWindow::DrawBorder(CBackBuffer& target, Rect const& area) const {
    if (border_) target.FrameRect(area, StandardColors::black);
}

void GraphicWindow::Tell(int message, int value) {
    if (owner_) owner_->OnChildMessage(*this, id_, message, value);
}

}  // namespace tarmavox
