// What the course asks the floors above, and tells them. The program hands the answers down at start-up.
#pragma once

#include <vector>

#include "game/base/bytes.h"
#include "game/engine/textures/texture.h"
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
    virtual std::vector<Tile> Checkpoints() const = 0;
    virtual int LapCount() const = 0;

    virtual bool IsSinglePlayerGame() const = 0;
    virtual bool IsGuest() const = 0;
    virtual void PostEvent(ServerEvent const&) = 0;

    // Packages for every hundred road tiles, and the seconds between two of them.
    virtual int GetPackageDensity() const = 0;
    virtual int GetPackageInterval() const = 0;
    virtual int GetCoursePackageDensity() const = 0;

    virtual void SetPackMultiplier(double percent) = 0;
    virtual void SpawnAmmoPack(PackItem, int amount, GroundPoint) = 0;
    virtual void SendAmmoPacks(ByteWriter&) = 0;
    virtual void ReceiveAmmoPacks(ByteReader&) = 0;

    virtual IWeaponTarmavoxInterface* Weapons() = 0;
    virtual void DemolishArea(Tile, int halfSide) = 0;

    // A passer-by takes over what a driver has delivered.
    virtual void MoveFarthestFigureTo(GroundPoint) = 0;
    // The looping movie on the markers of drop-off points; null when there is none. Each call goes on with
    // it.
    virtual Texture const* PlayPickupAnimation() = 0;
};

CourseHost& AboveCourse();
void SetCourseHost(CourseHost* host);

}  // namespace tarmavox
