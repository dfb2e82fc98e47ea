// A flap for a piece of the helicopter's equipment. Its buttons go down, and trigger nothing.
#pragma once

#include "game/dashboard/helicopter/instrument_window.h"

namespace tarmavox {

class EquipmentPanelWindow : public InstrumentWindow {
public:
    static constexpr int kFlaps = 4;
    struct Button {
        int flap;
        Rect grip;
        Point at;
        Rect up, down;  // in the sheet of buttons
    };

    // The flap's number, 0 to 3, is the window's id.
    EquipmentPanelWindow(Point at, int flap);

    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    void LetGo() override;

private:
    void Read(unsigned step) override;
    void DrawButton(Button const& button, bool down);
    void DrawLamps(int supplies);

    CBackBuffer gauge_ = LoadGameBitmap("watergge.bmp"), buttons_;
    Button const* pressed_ = nullptr;
};

}  // namespace tarmavox
