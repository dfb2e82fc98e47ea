/*
 * Does one step of the ambulance's work, chosen by the state of its job.
 */
#include "game/citylife/emergencies/ambulance.h"

namespace tarmavox {

void AmbulanceClass::Drive() {
    using enum DispatchState;
    switch (job_.state) {
        case kIdle:
            // Report time is counted only in a step in which neither check holds; EndsJob isn't
            // asked once IdlesOut does.
            if (!IdlesOut() && !EndsJob()) CountReportTime();
            break;
        case kReturning:
            return DriveHome();
        case kApproaching:
            if (Approach() && !job_.routed) job_.state = kAtTarget;
            break;
        case kAtTarget:
            if (!IdlesOut()) EndsAtTarget();
            break;
        case kResponding:
        case kStandingBy:
            break;
    }
}

}  // namespace tarmavox
