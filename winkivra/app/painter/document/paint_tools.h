// The painter's tools. They hear the mouse in pixels of the drawing, and know no window.
#pragma once

#include "winkivra/app/painter/document/canvas.h"
#include "winkivra/app/painter/document/color_cells.h"
#include "winkivra/app/painter/document/figures.h"
#include "winkivra/app/painter/document/paste_buffer.h"

namespace winkivra {

// All that a tool works with.
struct Easel {
    explicit Easel(cEditableTileSet& set) : canvas(set) {}

    // A colour that is in no cell of the picker, as the backdrop's are, is not taken.
    void mAcquireForegroundColor(std::uint8_t color);
    void mAcquireBackgroundColor(std::uint8_t color);

    Canvas canvas;
    Ink ink{CellColors().front(), CellColors().front()};
    int mPenSize = 1;
    PasteBuffer buffer;
    std::function<void()> onInkChanged = [] {};
    // With the part of the drawing that went into the buffer.
    std::function<void(platform::Surface const&)> onCopied = [](platform::Surface const&) {};
};

// The ends of a drag, snapped to the grid.
struct Gesture {
    platform::Point mStartPoint, mEndPoint;
};

class PaintTool {
public:
    virtual ~PaintTool() = default;

    // With the left button: a press, the pixel under the pointer at every move, and the release.
    virtual void Press(Easel& easel, platform::Point at);
    virtual void mHandleTool(Easel&, platform::Point) {}
    virtual void mTerminateToolEffect(Easel&, Gesture const&) {}
    // The right button is pressed, or the mouse moves while it is held.
    virtual void RightButton(Easel&, platform::Point) {}

    // What shows over the drawing, without being part of it: during a drag, and under the pointer.
    virtual Pixels RubberBand(Gesture const&) const { return {}; }
    virtual platform::Surface const* Preview(Easel const&) const { return nullptr; }
};

class BrushTool : public PaintTool {
    void mHandleTool(Easel& easel, platform::Point at) override;
    void RightButton(Easel& easel, platform::Point at) override;
};

class EraserTool : public PaintTool {
    void mHandleTool(Easel& easel, platform::Point at) override;
};

class FigureTool : public PaintTool {
public:
    // The filled oval alone is drawn without the pen.
    enum class FilledRim { kPen, kNone };
    explicit FigureTool(Figure figure, FilledRim rim = FilledRim::kPen) : figure_(figure), rim_(rim) {}

    bool mFilled = false;

private:
    void mTerminateToolEffect(Easel& easel, Gesture const& gesture) override;
    Pixels RubberBand(Gesture const& gesture) const override {
        return figure_(gesture.mStartPoint, gesture.mEndPoint);
    }

    Figure figure_;
    FilledRim rim_;
};

class FillTool : public PaintTool {
    void Press(Easel& easel, platform::Point at) override;
};

class EyedropperTool : public PaintTool {
    void mHandleTool(Easel& easel, platform::Point at) override;
    void RightButton(Easel& easel, platform::Point at) override;
};

class CopyTool : public PaintTool {
    void Press(Easel&, platform::Point) override {}
    void mTerminateToolEffect(Easel& easel, Gesture const& gesture) override;
    Pixels RubberBand(Gesture const& gesture) const override;
};

class PasteTool : public PaintTool {
    void mHandleTool(Easel& easel, platform::Point at) override;
    platform::Surface const* Preview(Easel const& easel) const override { return &easel.buffer.Picture(); }
};

// The nearest crossing of a grid that begins at `origin`.
platform::Point mSnapToGrid(platform::Point at, platform::Point origin, platform::Point gridSize);

}  // namespace winkivra
