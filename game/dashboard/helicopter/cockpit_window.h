// The cockpit of the channels' helicopter: its frame and all its instruments, around a smaller view.
#pragma once

#include <vector>

#include "game/dashboard/helicopter/instrument_window.h"

namespace tarmavox {

class PassengerWindow;

class CockpitWindow : public GraphicWindow {
public:
    static constexpr int kId = 2300;
    static constexpr Rect kView{0, 0, 560, 400};

    // With a flap for each piece of equipment that the player has now.
    CockpitWindow();

    // Once for each step of the world.
    void Step();
    // Showing the cockpit doesn't show hidden flaps.
    void SetShown(bool cockpit, bool flaps);
    PassengerWindow& Seats() const { return *seats_; }

private:
    std::vector<InstrumentWindow*> instruments_, flaps_;  // flaps are in both
    PassengerWindow* seats_;
};

}  // namespace tarmavox
