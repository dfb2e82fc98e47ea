// What the course asks the floors above, and tells them. One of them hands its part down at start-up; until
// then the silence of this base class stands in.
#pragma once

#include <vector>

#include "game/base/bytes.h"
#include "game/engine/texture.h"
#include "game/events/server_event.h"
#include "game/world/tiles.h"
#include "weapon_api/host.h"

namespace tarmavox {

// What can lie on the road for a car to use at once.
enum class PackItem {
    kMachineGunAmmo,
    kMines,
    kMissiles,
    kOil,
    kSmoke,
    kMonkeyWrench,
    kGasCan,
    kArmor,
    kBatteryPack,
};

class CourseHost {
public:
    virtual ~CourseHost() = default;

    // The running scenario.
    virtual std::vector<Tile> Checkpoints() const { return {}; }
    virtual int LapCount() const { return 0; }

    virtual bool IsSinglePlayer() const { return true; }
    virtual bool IsGuest() const { return false; }
    virtual void PostEvent(ServerEvent const&) {}

    // Packages for every hundred road tiles, and the seconds between two of them.
    virtual int GetPackageDensity() const { return 0; }
    virtual int GetPackageInterval() const { return 0; }
    virtual int GetCoursePackageDensity() const { return 0; }

    virtual void SetPackMultiplier(double /*percent*/) {}
    virtual void SpawnAmmoPack(PackItem, int /*amount*/, GroundPoint) {}
    virtual void SendAmmoPacks(ByteWriter&) {}
    virtual void ReceiveAmmoPacks(ByteReader&) {}

    virtual IWeaponTarmavoxInterface* Weapons() { return nullptr; }
    virtual void DemolishArea(Tile, int /*halfSide*/) {}

    // A passer-by takes over what a driver has delivered.
    virtual void MoveFarthestFigureTo(GroundPoint) {}
    // The looping movie on the markers of drop-off points; null when there is none. Each call goes on with it.
    virtual Texture const* PickupAnimation() { return nullptr; }
};

CourseHost& AboveCourse();
void SetCourseHost(CourseHost* host);

}  // namespace tarmavox
