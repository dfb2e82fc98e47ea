// The strip with the radio's tuner and volume, and the compass.
#pragma once

#include "game/dashboard/helicopter/instrument_window.h"

namespace tarmavox {

class Radio;

class RadioCompassWindow : public InstrumentWindow {
public:
    RadioCompassWindow(Point at, Radio& radio);

    bool OnMouseDown(Point at, MouseButton button) override;

private:
    void Read(unsigned step) override;
    void DrawMarkers();
    void SlideVolumeTo(int y);

    Radio& radio_;
    CBackBuffer card_ = LoadGameBitmap("compass1.bmp");
};

}  // namespace tarmavox
