#include "winkivra/app/painter/document/paint_tools.h"

#include <cmath>

namespace winkivra {
namespace {

using platform::Point;

void mApplyPen(Easel& easel, Pixels const& points, Ink const& ink) {
    easel.canvas.Paint(Stamps(easel.pen, points), ink);
}

// The backdrop's colours are in no cell of the picker, and are not taken.
void PickColor(Easel& easel, Point at, std::uint8_t& color) {
    platform::Surface const& screen = easel.canvas.Screen();
    if (!screen.Bounds().Contains(at) || CellOfColor(screen.Row(at.y)[at.x]) < 0) return;
    color = screen.Row(at.y)[at.x];
    easel.onInkChanged();
}

// A click that slips a little copies nothing.
bool IsWorthCopying(Gesture const& gesture) {
    constexpr int kShortestDrag = 4;
    return std::abs(gesture.end.x - gesture.start.x) >= kShortestDrag &&
           std::abs(gesture.end.y - gesture.start.y) >= kShortestDrag;
}

}  // namespace

void PaintTool::Press(Easel& easel, Point at) {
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
    Pixels const outline = figure_(gesture.start, gesture.end);
    if (!mFilled || rim_ == FilledRim::kPen) mApplyPen(easel, outline, easel.ink);
    if (mFilled) easel.canvas.Paint(Inside(outline), easel.ink);
}

void FillTool::Press(Easel& easel, Point at) {
    easel.canvas.mPreserveToUndoBuffer();
    easel.canvas.Paint(mFillAt(easel.canvas.Drawing(), at), easel.ink);
    easel.canvas.mClipDrawing();
}

void EyedropperTool::mHandleTool(Easel& easel, Point at) {
    PickColor(easel, at, easel.ink.foreground);
}

void EyedropperTool::RightButton(Easel& easel, Point at) {
    PickColor(easel, at, easel.ink.background);
}

void CopyTool::mTerminateToolEffect(Easel& easel, Gesture const& gesture) {
    platform::Surface const part =
        mCutIntoDib(easel.canvas.Drawing(), RectBetween(gesture.start, gesture.end));
    if (!IsWorthCopying(gesture) || part.Bounds().Empty()) return;
    easel.buffer.Take(part);
    easel.onCopied(part);
}

Pixels CopyTool::RubberBand(Gesture const& gesture) const {
    return IsWorthCopying(gesture) ? RectFigure(gesture.start, gesture.end) : Pixels{};
}

void PasteTool::mHandleTool(Easel& easel, Point at) {
    easel.canvas.mApplyDib(at, easel.buffer.Picture());
}

Point mSnapToGrid(Point at, Point origin, Point gridSize) {
    auto const snap = [](int value, int from, int size) {
        return from +
               size * static_cast<int>(std::floor((value - from + size / 2) / static_cast<double>(size)));
    };
    return {snap(at.x, origin.x, gridSize.x), snap(at.y, origin.y, gridSize.y)};
}

}  // namespace winkivra
