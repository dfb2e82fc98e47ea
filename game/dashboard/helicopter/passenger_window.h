// The helicopter's seats. The panel slides up, and passengers can be dragged out of it.
#pragma once

#include "game/citylife/records/passenger_seats.h"
#include "game/dashboard/helicopter/instrument_window.h"

namespace tarmavox {

class PassengerWindow : public InstrumentWindow {
public:
    // The place is that of the shut panel; its lower edge stays there.
    explicit PassengerWindow(Point at);

    // None does anything while it slides.
    void SlideOpen() { Slide(1); }
    void SlideShut() { Slide(-1); }
    void ToggleSlide();
    bool IsSliding() const { return direction_ != 0; }

    void Draw(CBackBuffer& target, Point origin) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;
    void LetGo() override;

private:
    void Read(unsigned step) override;
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    void DrawIcon(CBackBuffer& target, Point at, int kind, int frame) const;
    void DrawSeats();
    void ClearSeats();
    void Slide(int direction);
    void ShowRows(int rows);

    CBackBuffer icons_ = LoadKeyedBitmap("people1.bmp"), emptyCell_;
    int bottom_;
    int direction_ = 0;  // 1 opens, -1 shuts
    std::uint32_t slideBeganMs_ = 0;
    int dragged_ = PassengerSeat::kFree;  // a person
    Point pointer_;
};

}  // namespace tarmavox
