// A slider with arrows, drawn from one strip of cells. It also steps by lines and pages.
#pragma once

#include <cstdint>
#include <string_view>

#include "game/display/widgets/click_sound.h"
#include "game/display/widgets/slider.h"

namespace tarmavox {

// A vertical scroll bar has its minimum at the top.
class ScrollBarWindow : public SliderWindow {
public:
    // The bar is as thick as a cell of its image.
    ScrollBarWindow(Rect const& rect, int id, SlideAxis direction, std::string_view imageName = {},
                    GraphicWindowOwner* owner = nullptr);

    // Into how many lines and pages the range is divided. Counts below 1 change nothing.
    void SetStepCounts(int lineCount, int pageCount);
    void LineUp() { Step(-1, lineCount_); }
    void LineDown() { Step(1, lineCount_); }
    void PageUp() { Step(-1, pageCount_); }
    void PageDown() { Step(1, pageCount_); }
    // The first line or page stands for the minimum, the last for the maximum.
    int GetLineIndex() const { return IndexAmong(lineCount_); }
    int GetPageIndex() const { return IndexAmong(pageCount_); }
    int LineIndexToValue(int index) const { return ValueOf(index, lineCount_); }
    int PageIndexToValue(int index) const { return ValueOf(index, pageCount_); }

    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    int ThumbLength() const override { return IsVertical() ? CellHeight() : CellWidth(); }
    Travel GetTravel() const override;

private:
    enum class Part { None, FirstArrow, SecondArrow, BeforeThumb, AfterThumb, Thumb };

    int CellWidth() const;
    int CellHeight() const { return image_.Height(); }
    Part HitTest(Point at) const;
    void Step(int sign, int stepCount);
    int IndexAmong(int count) const;
    int ValueOf(int index, int count) const;
    void Act(Part part);
    void RepeatHeldPart();

    int lineCount_ = 8, pageCount_ = 8;
    Part pressed_ = Part::None;  // while the mouse is held
    bool pointerOnPart_ = false;
    std::uint32_t nextRepeat_ = 0;
};

using SoundScrollBarWindow = Clicking<ScrollBarWindow>;

}  // namespace tarmavox
