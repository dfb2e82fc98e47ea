#include "game/dashboard/dash_actions.h"

#include "game/dashboard/dashboard.h"
#include "game/input/key_state.h"
#include "platform/keys.h"

namespace tarmavox {

void HandleDashboardAction(Action action) {
    if (!DashDecorator()) return;
    CLumetraBufferDecorator& dashboard = *DashDecorator();
    switch (action) {
        case Action::ToggleMirror:
            return dashboard.ToggleMirror();
        case Action::ToggleDashboard:
            return dashboard.ToggleCockpit();
        case Action::ZoomMapIn:
            return dashboard.ZoomMap(1);
        case Action::ZoomMapOut:
            return dashboard.ZoomMap(-1);
        case Action::ToggleMapMode:
            return dashboard.ToggleMapMode();
        case Action::TargetNearest:
            return dashboard.TargetNearestDriver();
        case Action::TargetNext:
            if (Keyboard().Modifiers() & platform::kShiftHeld) return dashboard.TargetNearestDriver();
            return dashboard.TargetNextDriver();
        default:
            return;
    }
}

}  // namespace tarmavox
