#include "game/vehicles/drivers/driver_events.h"

#include "game/base/debug.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

using Word = std::uint32_t;

enum PositionFlag : Word {
    kEngineRunning = 0x001,
    kOutOfPlay = 0x002,
    kSpinningOut = 0x004,
    kShieldsUp = 0x008,
    kAirfoilOn = 0x010,
    kAirborne = 0x020,
    kFirstWheelInAir = 0x040,  // and the next three bits
};

enum StateFlag : Word { kRunning = 1, kShieldShown = 2, kWheelsFolded = 4, kNotAlive = 8 };

// A whole number as one half of a word.
constexpr Word Low(int value) {
    return static_cast<Word>(value) & 0xFFFF;
}
constexpr Word High(int value) {
    return static_cast<Word>(value) << 16;
}
constexpr int SignedLow(Word word) {
    return static_cast<std::int16_t>(word & 0xFFFF);
}
constexpr int SignedHigh(Word word) {
    return static_cast<std::int16_t>(word >> 16);
}

bool IsLocalPlayer(int driverId) {
    return PlayerDriver() && PlayerDriver()->driverId == driverId;
}

// The state of a car comes from outside: what isn't one leaves the car as it is.
void SetState(IVehicle& vehicle, Word word) {
    int const state = static_cast<int>(word & 0xFFFF);
    if (state >= 0 && state <= static_cast<int>(VehicleState::kBlocked))
        vehicle.state = static_cast<VehicleState>(state);
}

void Switch(ICarMod& mod, bool on) {
    if (mod.IsActive() == on) return;
    if (on)
        mod.Activate();
    else
        mod.Deactivate();
}

}  // namespace

void SendDriverState(IDriver& driver) {
    IVehicle& vehicle = *driver.GetVehicle();
    CCarModel const* const model = vehicle.GetModel();
    Word flags = 0;
    if (vehicle.IsEngineRunning()) flags |= kRunning;
    if (model && model->IsShieldShown()) flags |= kShieldShown;
    if (model && model->AreWheelsFolded()) flags |= kWheelsFolded;
    if (!vehicle.IsAlive()) flags |= kNotAlive;

    ServerEvent event;
    event.kind = EventKind::kDriverState;
    event.data = {static_cast<Word>(driver.driverId),
                  static_cast<Word>(driver.steering),
                  static_cast<Word>(static_cast<int>(driver.throttle)),
                  vehicle.inReverse,
                  flags,
                  static_cast<Word>(vehicle.state),
                  static_cast<Word>(driver.lifeclock),
                  static_cast<Word>(driver.GetAuxValue()),
                  static_cast<Word>(driver.GetDamagePercent())};
    Above().server->PostEvent(event);
}

void ReceiveDriverState(ServerEvent const& event) {
    int const driverId = static_cast<int>(event.data[0]);
    if (IsLocalPlayer(driverId)) return;
    IDriver* const driver = Above().server->FindPlayer(driverId);
    if (!driver || !driver->GetVehicle()) return;
    IVehicle& vehicle = *driver->GetVehicle();
    if ((event.data[3] != 0) != vehicle.inReverse) vehicle.SelectGear();  // lets go of the throttle
    driver->steering = static_cast<int>(event.data[1]);
    driver->throttle = static_cast<int>(event.data[2]);
    if (CCarModel* const model = vehicle.GetModel()) {
        model->SetShieldShown(event.data[4] & kShieldShown);
        model->SetWheelsFolded(event.data[4] & kWheelsFolded);
    }
    vehicle.SetEngineRunning(event.data[4] & kRunning);
    if (driver->Kind() == DriverKind::kNetwork) SetState(vehicle, event.data[5]);
    driver->lifeclock = static_cast<int>(event.data[6]);
    driver->SetAuxValue(static_cast<int>(event.data[7]));
    driver->SetDamagePercent(static_cast<int>(event.data[8]));
}

void SendVehiclePosition(IDriver& driver) {
    if (Above().server->IsSinglePlayer()) return;
    IVehicle& vehicle = *driver.GetVehicle();
    vehicle.heading = WrapTenths(vehicle.heading);
    Vector3 const& place = vehicle.Position();
    Word flags = 0;
    auto const flag = [&](Word bit, bool on) { flags |= on ? bit : 0; };
    flag(kEngineRunning, vehicle.IsEngineRunning());
    flag(kOutOfPlay, vehicle.state == VehicleState::kOutOfPlay);
    flag(kSpinningOut, vehicle.spinOutTimer != Fixed());
    flag(kShieldsUp, vehicle.shields.IsActive());
    flag(kAirfoilOn, vehicle.airfoil.IsActive());
    flag(kAirborne, vehicle.airborne);
    if (auto const* const car = dynamic_cast<CCar const*>(&vehicle))
        for (int wheel = 0; wheel < 4; ++wheel) flag(kFirstWheelInAir << wheel, car->wheels[wheel].inAir);

    ServerEvent event;
    event.kind = EventKind::kVehiclePosition;
    event.data = {static_cast<Word>(driver.driverId),
                  Low(driver.lifeclock) | High(static_cast<int>(vehicle.state)),
                  static_cast<Word>(place.x.Raw()),
                  static_cast<Word>(place.y.Raw()),
                  static_cast<Word>(place.z.Raw()),
                  Low(vehicle.heading) | High(vehicle.speed),
                  Low(WrapTenths(vehicle.pitch)) | High(WrapTenths(vehicle.roll)),
                  flags};
    Above().server->QueueOutgoingEvent(event);
}

void ReceiveVehiclePosition(ServerEvent const& event) {
    int const driverId = static_cast<int>(event.data[0]);
    // An echo of the own car would set it back.
    if (IsLocalPlayer(driverId)) return;
    IDriver* const driver = Above().server->FindPlayer(driverId);
    if (!driver || !driver->GetVehicle()) return;
    IVehicle& vehicle = *driver->GetVehicle();
    if (vehicle.positionsToIgnore > 0) {
        --vehicle.positionsToIgnore;
        DebugPrintf("Ignored position packet for %s", driver->GetName());
        return;
    }

    if (int const lifeclock = event.data[1] & 0xFFFF; lifeclock != driver->lifeclock) {
        driver->lifeclock = lifeclock;
        DebugPrintf("Lifeclock change for %s, now set to %d", driver->GetName(), lifeclock);
        vehicle.Respawn();
    }
    SetState(vehicle, event.data[1] >> 16);
    auto const coordinate = [&](int word) {
        return Fixed::FromRaw(static_cast<std::int32_t>(event.data[word]));
    };
    vehicle.SetPosition({coordinate(2), coordinate(3), coordinate(4)});
    vehicle.heading = WrapTenths(SignedLow(event.data[5]));
    vehicle.speed = SignedHigh(event.data[5]);
    vehicle.pitch = WrapTenths(SignedLow(event.data[6]));
    vehicle.roll = WrapTenths(SignedHigh(event.data[6]));

    Word const flags = event.data[7];
    vehicle.engineRunning = flags & kEngineRunning;
    vehicle.airborne = flags & kAirborne;
    if (flags & kSpinningOut) vehicle.spinOutTimer = 1_fx;
    Switch(vehicle.shields, flags & kShieldsUp);
    Switch(vehicle.airfoil, flags & kAirfoilOn);
    if (auto* const car = dynamic_cast<CCar*>(&vehicle))
        for (int wheel = 0; wheel < 4; ++wheel) car->wheels[wheel].inAir = flags & kFirstWheelInAir << wheel;
}

}  // namespace tarmavox
