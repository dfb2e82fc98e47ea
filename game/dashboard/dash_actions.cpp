/*
 * Turns the player's actions into calls on the one dashboard, and does nothing while there is
 * none. It keeps no state: style and map mode are read from the dashboard and set to their
 * opposite.
 */
#include "game/dashboard/dash_actions.h"

#include "game/dashboard/dashboard.h"
#include "game/input/key_state.h"
#include "platform/keys.h"

namespace tarmavox {

void HandleDashboardAction(Action action) {
    if (!DashDecorator()) return;
    CLumetraBufferDecorator& dashboard = *DashDecorator();
    using enum CLumetraBufferDecorator::DashStyle;
    switch (action) {
        case Action::ToggleMirror:
            return dashboard.ToggleMirror();
        case Action::ToggleDashboard:
            // Outside the car GetDashStyle answers kInstruments, but SetDashStyle ignores the call
            // there, so the player's choice survives.
            return dashboard.SetDashStyle(dashboard.GetDashStyle() == kCockpit ? kInstruments : kCockpit);
        case Action::ZoomMapIn:
            return dashboard.ZoomMap(1);
        case Action::ZoomMapOut:
            return dashboard.ZoomMap(-1);
        case Action::ToggleMapMode:
            return dashboard.SetMapMode(!dashboard.GetMapMode());
        case Action::TargetNearest:
            return dashboard.TargetNearestDriver();
        case Action::TargetNext:
            // Shift turns the key for the next target into the one for the nearest.
            if (Keyboard().Modifiers() & platform::kShiftHeld) return dashboard.TargetNearestDriver();
            return dashboard.TargetNextDriver();
        default:
            return;
    }
}

}  // namespace tarmavox
