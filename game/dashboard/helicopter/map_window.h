// The overhead map with its buttons and the name of the selected mission.
#pragma once

#include <optional>

#include "game/dashboard/helicopter/instrument_window.h"

namespace tarmavox {

// The text that names the vehicle of a marker, if there is one.
std::optional<int> MarkerKindText(int marker);

class MapWindow : public InstrumentWindow {
public:
    explicit MapWindow(Point at);

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    void LetGo() override;

private:
    void Read(unsigned step) override;
    void DrawButton(int button, bool down);
    void ShowMarkerMenu(Point at);

    CBackBuffer buttons_ = LoadGameBitmap("mapbttn.bmp");
    MFont labelFont_;
    bool lampOn_ = true, markersOn_ = true;  // the two toggles
    std::optional<int> pressed_, missionShown_;
    int marker_ = -1, undispatchRow_ = 0;  // of the menu
};

}  // namespace tarmavox
