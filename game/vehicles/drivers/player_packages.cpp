// The packages that the player carries: picked up on the road, delivered in time or lost.
#include <algorithm>

#include "game/base/step.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/course/package_events.h"
#include "texts/game/drive.h"

namespace tarmavox {
namespace {

// Only whole seconds count.
int TimeLeftMs(CoursePickup const& package) {
    // With a limit of 60000, 60.9 seconds still leave 0 and 61 leave -1000. CarryPackages takes
    // only a negative rest as late.
    return static_cast<int>(package.timeLimitMs) - package.carrySeconds.Floor() * 1000;
}

}  // namespace

void CPlayerDriver::AddPackage(CoursePickup const& package) {
    // A package beyond the capacity is ignored, and doesn't count as picked up.
    if (HasFullLoad()) return;
    packages_.push_back(package);
    Above().career->CountPickup();
}

bool CPlayerDriver::HasFullLoad() const {
    return GetPackageCount() >= GetVehicle()->frame.carryCapacity;
}

// A smaller car carries less: what is most urgent is lost.
void CPlayerDriver::DropExcessPackages() {
    // One goes at a time until the rest fits. Among equally urgent ones, min_element finds the one
    // picked up first.
    while (GetPackageCount() > GetVehicle()->frame.carryCapacity)
        packages_.erase(
            std::min_element(packages_.begin(), packages_.end(),
                             [](auto const& a, auto const& b) { return TimeLeftMs(a) < TimeLeftMs(b); }));
}

void CPlayerDriver::LookForPackages(Tile tile) {
    // Picking up is only requested here; the load grows in AddPackage. While there is room and a
    // pickup is found, nothing is delivered on this tile: that waits for a step without either.
    if (!HasFullLoad() && Course().FindPickupAt(tile, GetVehicle()->Position()))
        Above().server->PostEvent(PackageVisit{driverId, tile}.ToEvent(EventKind::kPickupRequest));
    else
        DeliverPackagesAt(tile);
}

void CPlayerDriver::DeliverPackagesAt(Tile tile) {
    for (auto package = packages_.begin(); package != packages_.end();) {
        // The iterator advances only past a package that stays; erase below already yields the
        // next one. So several packages for the same tile are all delivered in one pass, and each
        // is used for its reports before it goes.
        if (package->destination != tile) {
            ++package;
            continue;
        }
        Course().FinishDelivery(*package);
        Above().server->PostEvent(PackageVisit{driverId, tile}.ToEvent(EventKind::kDeliveryReport));
        Above().server->ReportScenarioEvent(ScenarioReport::DropOff());
        Above().career->AddCash(package->value);
        Above().server->ReportScenarioEvent(ScenarioReport::Cash(package->value));
        if (!package->texts[2].empty()) Above().dashboard->ShowMessageText(kGreenMessage, package->texts[2]);
        if (!package->texts[3].empty()) Above().dashboard->ShowMessageText(kBannerMessage, package->texts[3]);
        if (package->texts[5].empty())
            PlaySound(CarSound::kCash);
        else
            Above().career->PlayScenarioSound(package->texts[5]);
        package = packages_.erase(package);
    }
}

void CPlayerDriver::CarryPackages() {
    for (auto package = packages_.begin(); package != packages_.end();) {
        package->carrySeconds += kStepSeconds;
        // A limit of 0 means that the package is never late.
        if (package->timeLimitMs == 0 || TimeLeftMs(*package) >= 0) {
            ++package;
            continue;
        }
        // Out of the list first: a bomb may destroy the car.
        CoursePickup const late = *package;
        package = packages_.erase(package);
        // A special pickup explodes where the car is and is marked on the course again, so it
        // isn't finished. Any other late package is finished for good, and the player reads what
        // value he lost.
        if (late.kind == kSpecialPickup) {
            DetonateBomb(GetVehicle()->Position());
            Course().PlacePickupMarker(late);  // or nobody could deliver it any more
        } else {
            Course().FinishDelivery(late);
            Above().dashboard->ShowMessageById(kRedMessage, text::kPackageTimedOut, late.value);
        }
    }
}

}  // namespace tarmavox
