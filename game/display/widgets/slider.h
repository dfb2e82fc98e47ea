// A track with a thumb that is dragged to a value.
#pragma once

#include <string_view>

#include "game/display/window.h"

namespace tarmavox {

enum class SlideAxis { Horizontal, Vertical };

// What a slider is drawn with. Empty names mean the usual look.
struct SliderLook {
    std::string_view thumb = {}, track = {};
    int inset = 8;  // between the track's ends and the thumb's farthest places
};

// Tells kActivated with every new value. A vertical slider has its minimum at the bottom.
class SliderWindow : public GraphicWindow {
public:
    // The track's bitmap gives the size. Without one the rectangle stays, with a drawn track.
    SliderWindow(Rect const& rect, int id, SlideAxis direction, SliderLook const& look = {},
                 GraphicWindowOwner* owner = nullptr);

    int GetValue() const { return value_; }
    // Brought into the range. Ignored while the owner is being told of a change.
    void SetValue(int value);
    // The value stays until it is set again.
    void SetMinimum(int minimum) { minimum_ = minimum; }
    void SetMaximum(int maximum) { maximum_ = maximum; }

    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    // Where the thumb's leading edge stands for the minimum and the maximum, along the slider.
    struct Travel {
        int start, end;
    };

    // For a slider whose thumb is a cell of a strip.
    SliderWindow(Rect const& rect, int id, SlideAxis direction, CBackBuffer thumb, GraphicWindowOwner* owner);

    void DrawContent(CBackBuffer& target, Rect const& area) override;
    virtual int ThumbLength() const { return IsVertical() ? image_.Height() : image_.Width(); }
    virtual Travel GetTravel() const;
    int ThumbPosition() const;
    // The value that brings the thumb's middle nearest to the point.
    int PositionToValue(Point at) const;

    bool IsVertical() const { return direction_ == SlideAxis::Vertical; }
    int Along(Point at) const { return IsVertical() ? at.y : at.x; }
    int Length() const { return IsVertical() ? Height() : Width(); }
    int Minimum() const { return minimum_; }
    int Maximum() const { return maximum_; }

private:
    CBackBuffer track_;
    SlideAxis direction_;
    int inset_ = 0;
    int minimum_ = 0, maximum_ = 8, value_ = 0;
    bool telling_ = false;
};

}  // namespace tarmavox
