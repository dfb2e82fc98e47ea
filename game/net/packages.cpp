// Packages on the road. Who gets one is decided in one place: a driver asks for it, the host grants it, and
// every program then takes it off its road.
#include "game/base/language.h"
#include "game/net/game_server.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/course/course.h"
#include "game/world/course/package_events.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kCash = 1, kReward = 2, kCourierPackage = 3;  // kinds of packages

}  // namespace

void CGameServer::RegisterPackageEvents() {
    RegisterHandler(EventKind::kPickupRequest, [this](ServerEvent& event) { RequestPickup(event); });
    RegisterHandler(EventKind::kPickupGranted, [this](ServerEvent& event) { GrantPickup(event); });
    RegisterHandler(EventKind::kPackagePlaced, [this](ServerEvent const& event) {
        // The welcome may have told of it already.
        auto const placed = PackagePlaced::From(event);
        // Without the check, a package known from the welcome would be added to its tile a second
        // time.
        if (placed && role_ == NetworkRole::kGuest && !Course().HasPickupAt(placed->tile))
            Course().AddPickupAt(placed->tile);
    });
    RegisterHandler(EventKind::kDeliveryReport, [this](ServerEvent& event) {
        // Only the host turns a report into a notice; in other roles the record stays as it came.
        if (role_ == NetworkRole::kHost) event.kind = EventKind::kDeliveryNotice;
    });
}

void CGameServer::RequestPickup(ServerEvent& event) {
    auto const request = PackageVisit::From(event);
    IDriver* const driver = request ? FindPlayer(request->driverId) : nullptr;
    // Alone, the role is kNone, so the request is decided here just as on a host. An unreadable
    // record, an unknown driver, or one who may not take from this tile is refused without an
    // answer.
    if (role_ == NetworkRole::kGuest || !driver || !driver->MayTake(TileCentre(request->tile))) return;
    // The record keeps its driver and tile and only changes its kind. The package itself stays on
    // the road until GrantPickup handles the grant.
    event.kind = EventKind::kPickupGranted;
    PostEvent(event);
}

void CGameServer::GrantPickup(ServerEvent& event) {
    auto const grant = PackageVisit::From(event);
    // When two drivers have asked for the same package, the second grant finds the tile empty and
    // ends here.
    if (!grant || !Course().HasPickupAt(grant->tile)) return;
    IVehicle const* const vehicle = FindVehicle(grant->driverId);
    // Asked before the package is taken up, so that a full car leaves it lying on the road.
    if (vehicle && vehicle->GetDriver()->HasFullLoad()) return;
    CoursePickup package = Course().TakePickupAt(grant->tile);
    if (!vehicle) return;  // he has left since he asked: on the others' roads it is gone already
    if (!package.texts[0].empty()) Above().dashboard->ShowMessageText(kGreenMessage, package.texts[0]);
    if (!package.texts[1].empty()) Above().dashboard->ShowMessageText(kBannerMessage, package.texts[1]);
    Above().career->PlayScenarioSound(package.texts[4]);
    // The messages and the sound above are for every player, but only the taker's own program
    // loads the package.
    if (vehicle == PlayerVehicle()) TakePackage(std::move(package));
}

void CGameServer::TakePackage(CoursePickup package) {
    // In a network game cash isn't paid out here: it falls through and is loaded like a package to
    // deliver.
    if (package.kind == kCash && IsSinglePlayerGame()) {
        PlaySound(Sound::kSpecial);
        ReportScenarioEvent(ScenarioReport::Cash(package.value));
        Above().career->AddCash(package.value);
        return;
    }
    if (package.kind == kReward) return GivePackageReward(std::move(package));
    // A courier package gets a new drop-off each time. Other kinds get one only if their
    // destination is the tile they lay on, which stands for having none.
    if (package.kind == kCourierPackage || package.destination == package.tile) {
        package.destination = Course().SpawnDropOff();
        PlaySound(Sound::kPickup);
        if (package.kind == kCourierPackage) Above().dashboard->PickRandomPackage();
    }
    package.carrySeconds = Fixed();
    // A limit of zero stays zero. Any other value is replaced by the time for the distance, so the
    // destination must be final by now.
    if (package.timeLimitMs != 0) package.timeLimitMs = DeliveryTimeMs(package);
    PlayerDriver()->AddPackage(package);
}

}  // namespace tarmavox
