/*
 * Turns presses, drags and releases into changes of the easel's canvas, ink or buffer. The usual
 * Press keeps the undo step and passes on to mHandleTool, where the brush, the eraser, the
 * eyedropper and pasting do their work. Figures and copying wait for mTerminateToolEffect, which
 * knows both ends of the drag. New colours and copied parts are announced through the easel's
 * callbacks.
 */
#include "winkivra/app/painter/document/paint_tools.h"

#include <cmath>

namespace winkivra {
namespace {

using platform::Point;

void mApplyPen(Easel& easel, Pixels const& points, Ink const& ink) {
    easel.canvas.Paint(Stamps(easel.mPenSize, points), ink);
}

void mApplyPaste(Easel& easel, Point corner) {
    easel.canvas.mApplyDib(corner, easel.buffer.Picture());
}

void mFill(Easel& easel, Point at) {
    easel.canvas.Paint(mFillAt(easel.canvas.Drawing(), at), easel.ink);
    // The filled area can run past the object's columns, so the surplus is taken away at once.
    easel.canvas.mClipDrawing();
}

std::uint8_t mGetColorAt(Canvas const& canvas, Point at) {
    return canvas.Screen().Bounds().Contains(at) ? canvas.Screen().Row(at.y)[at.x] : kTransparent;
}

void TakeColor(Easel& easel, std::uint8_t& chosen, std::uint8_t color) {
    if (CellOfColor(color) < 0) return;
    chosen = color;
    easel.onInkChanged();
}

void mDoCut(Easel& easel, platform::Rect const& area) {
    platform::Surface const part = mCutIntoDib(easel.canvas.Drawing(), area);
    // An empty part leaves the former picture in the buffer, and onCopied is not called.
    if (part.Bounds().Empty()) return;
    easel.buffer.Take(part);
    easel.onCopied(part);
}

// A click that slips a little copies nothing.
bool IsWorthCopying(Gesture const& gesture) {
    constexpr int kShortestDrag = 4;
    // Both directions must reach the limit: a drag of 20 across and 3 down copies nothing.
    return std::abs(gesture.mEndPoint.x - gesture.mStartPoint.x) >= kShortestDrag &&
           std::abs(gesture.mEndPoint.y - gesture.mStartPoint.y) >= kShortestDrag;
}

}  // namespace

void Easel::mAcquireForegroundColor(std::uint8_t color) {
    TakeColor(*this, ink.foreground, color);
}

void Easel::mAcquireBackgroundColor(std::uint8_t color) {
    TakeColor(*this, ink.background, color);
}

void PaintTool::Press(Easel& easel, Point at) {
    // Kept at the press and not in mHandleTool, so that one undo takes back all that a drag with
    // the left button has painted.
    easel.canvas.mPreserveToUndoBuffer();
    mHandleTool(easel, at);
}

void BrushTool::mHandleTool(Easel& easel, Point at) {
    mApplyPen(easel, {at}, easel.ink);
}

void BrushTool::RightButton(Easel& easel, Point at) {
    mApplyPen(easel, {at}, ErasingInk());
}

void EraserTool::mHandleTool(Easel& easel, Point at) {
    mApplyPen(easel, {at}, ErasingInk());
}

void FigureTool::mTerminateToolEffect(Easel& easel, Gesture const& gesture) {
    Pixels const outline = figure_(gesture.mStartPoint, gesture.mEndPoint);
    // Inside includes the outline itself, so a filled oval is whole without the pen. For the
    // others the pen adds a rim that a thick pen pushes outward.
    if (!mFilled || rim_ == FilledRim::kPen) mApplyPen(easel, outline, easel.ink);
    if (mFilled) easel.canvas.Paint(Inside(outline), easel.ink);
}

// Fills in Press and leaves mHandleTool empty, so that moving the mouse does not fill again at
// every pixel.
void FillTool::Press(Easel& easel, Point at) {
    easel.canvas.mPreserveToUndoBuffer();
    mFill(easel, at);
}

void EyedropperTool::mHandleTool(Easel& easel, Point at) {
    easel.mAcquireForegroundColor(mGetColorAt(easel.canvas, at));
}

void EyedropperTool::RightButton(Easel& easel, Point at) {
    easel.mAcquireBackgroundColor(mGetColorAt(easel.canvas, at));
}

void CopyTool::mTerminateToolEffect(Easel& easel, Gesture const& gesture) {
    if (IsWorthCopying(gesture)) mDoCut(easel, RectBetween(gesture.mStartPoint, gesture.mEndPoint));
}

Pixels CopyTool::RubberBand(Gesture const& gesture) const {
    return IsWorthCopying(gesture) ? RectFigure(gesture.mStartPoint, gesture.mEndPoint) : Pixels{};
}

void PasteTool::mHandleTool(Easel& easel, Point at) {
    mApplyPaste(easel, at);
}

Point mSnapToGrid(Point at, Point origin, Point gridSize) {
    auto const snap = [](int value, int from, int size) {
        // Rounding down on a double also works before the origin, where whole division would go
        // towards zero. With origin 0 and size 8, 11 goes to 8, 12 to 16 and -5 to -8. The size
        // must not be 0.
        return from +
               size * static_cast<int>(std::floor((value - from + size / 2) / static_cast<double>(size)));
    };
    return {snap(at.x, origin.x, gridSize.x), snap(at.y, origin.y, gridSize.y)};
}

}  // namespace winkivra
