#include "game/vehicles/drivers/driver_events.h"

#include <algorithm>

#include "game/events/event_places.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/network_driver.h"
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

constexpr int kMostKills = 1'000'000;

constexpr Word Flag(Word bit, bool on) {
    return on ? bit : 0;
}

// Two whole numbers in one word.
constexpr Word Halves(int low, int high) {
    return (static_cast<Word>(low) & 0xFFFF) | static_cast<Word>(high) << 16;
}
constexpr int SignedLow(Word word) {
    return static_cast<std::int16_t>(word & 0xFFFF);
}
constexpr int SignedHigh(Word word) {
    return static_cast<std::int16_t>(word >> 16);
}

int Clamped(Word word, int lowest, int highest) {
    return std::clamp(static_cast<int>(word), lowest, highest);
}

bool IsState(Word word) {
    constexpr Word kUnused = 13;
    return word <= static_cast<Word>(VehicleState::kBlocked) && word != kUnused;
}

CNetworkDriver* FindCopy(int driverId) {
    return dynamic_cast<CNetworkDriver*>(Above().server->FindPlayer(driverId));
}

}  // namespace

ServerEvent DriverStateEvent::ToEvent() const {
    Word const flags = Flag(kRunning, engineRunning) | Flag(kShieldShown, shieldShown) |
                       Flag(kWheelsFolded, wheelsFolded) | Flag(kNotAlive, !IsAlive(state));
    return {.kind = EventKind::kDriverState,
            .data = {static_cast<Word>(driverId), static_cast<Word>(steering), static_cast<Word>(throttle),
                     inReverse, flags, static_cast<Word>(state), static_cast<Word>(lifeclock),
                     static_cast<Word>(kills), static_cast<Word>(damagePercent)}};
}

std::optional<DriverStateEvent> DriverStateEvent::From(ServerEvent const& event) {
    auto const& data = event.data;
    if (!IsState(data[5])) return std::nullopt;
    return DriverStateEvent{.driverId = static_cast<int>(data[0]),
                            .steering = Clamped(data[1], -kLargestSteering, kLargestSteering),
                            .throttle = Clamped(data[2], 0, 100),
                            .inReverse = data[3] != 0,
                            .engineRunning = (data[4] & kRunning) != 0,
                            .shieldShown = (data[4] & kShieldShown) != 0,
                            .wheelsFolded = (data[4] & kWheelsFolded) != 0,
                            .state = static_cast<VehicleState>(data[5]),
                            .lifeclock = static_cast<int>(data[6] & 0xFFFF),
                            .kills = Clamped(data[7], -kMostKills, kMostKills),
                            .damagePercent = Clamped(data[8], 0, 100)};
}

ServerEvent VehiclePositionEvent::ToEvent() const {
    Word flags = Flag(kEngineRunning, engineRunning) | Flag(kOutOfPlay, state == VehicleState::kOutOfPlay) |
                 Flag(kSpinningOut, spinningOut) | Flag(kShieldsUp, shieldsUp) | Flag(kAirfoilOn, airfoilOn) |
                 Flag(kAirborne, airborne);
    for (int wheel = 0; wheel < 4; ++wheel) flags |= Flag(kFirstWheelInAir << wheel, wheelsInAir[wheel]);
    return {.kind = EventKind::kVehiclePosition,
            .data = {static_cast<Word>(driverId), Halves(lifeclock, static_cast<int>(state)),
                     static_cast<Word>(position.x.Raw()), static_cast<Word>(position.y.Raw()),
                     static_cast<Word>(position.z.Raw()), Halves(WrapTenths(heading), speed),
                     Halves(WrapTenths(pitch), WrapTenths(roll)), flags}};
}

std::optional<VehiclePositionEvent> VehiclePositionEvent::From(ServerEvent const& event) {
    auto const& data = event.data;
    auto const place = PlaceIn(event, 2);
    if (!place || !IsState(data[1] >> 16)) return std::nullopt;
    auto const has = [&](Word flag) { return (data[7] & flag) != 0; };
    VehiclePositionEvent report{.driverId = static_cast<int>(data[0]),
                                .lifeclock = static_cast<int>(data[1] & 0xFFFF),
                                .state = static_cast<VehicleState>(data[1] >> 16),
                                .position = *place,
                                .heading = WrapTenths(SignedLow(data[5])),
                                .pitch = WrapTenths(SignedLow(data[6])),
                                .roll = WrapTenths(SignedHigh(data[6])),
                                .speed = std::clamp(SignedHigh(data[5]), -kFastestMph, kFastestMph),
                                .engineRunning = has(kEngineRunning),
                                .spinningOut = has(kSpinningOut),
                                .shieldsUp = has(kShieldsUp),
                                .airfoilOn = has(kAirfoilOn),
                                .airborne = has(kAirborne)};
    for (int wheel = 0; wheel < 4; ++wheel) report.wheelsInAir[wheel] = has(kFirstWheelInAir << wheel);
    return report;
}

void SendDriverState(IDriver& driver) {
    IVehicle const& vehicle = *driver.GetVehicle();
    CCarModel const* const model = vehicle.GetModel();
    DriverStateEvent const report{.driverId = driver.driverId,
                                  .steering = driver.steering,
                                  .throttle = static_cast<int>(driver.throttle),
                                  .inReverse = vehicle.inReverse,
                                  .engineRunning = vehicle.IsEngineRunning(),
                                  .shieldShown = model && model->IsShieldShown(),
                                  .wheelsFolded = model && model->AreWheelsFolded(),
                                  .state = vehicle.state,
                                  .lifeclock = driver.lifeclock,
                                  .kills = driver.GetAuxValue(),
                                  .damagePercent = driver.GetDamagePercent()};
    Above().server->PostEvent(report.ToEvent());
}

void SendVehiclePosition(IDriver& driver) {
    if (Above().server->IsSinglePlayerGame()) return;
    IVehicle& vehicle = *driver.GetVehicle();
    vehicle.heading = WrapTenths(vehicle.heading);
    VehiclePositionEvent report{.driverId = driver.driverId,
                                .lifeclock = driver.lifeclock,
                                .state = vehicle.state,
                                .position = vehicle.Position(),
                                .heading = vehicle.heading,
                                .pitch = vehicle.pitch,
                                .roll = vehicle.roll,
                                .speed = vehicle.speed,
                                .engineRunning = vehicle.IsEngineRunning(),
                                .spinningOut = vehicle.spinOutTimer != Fixed(),
                                .shieldsUp = vehicle.shields.IsActive(),
                                .airfoilOn = vehicle.airfoil.IsActive(),
                                .airborne = vehicle.airborne};
    if (auto const* const car = dynamic_cast<CCar const*>(&vehicle))
        for (int wheel = 0; wheel < 4; ++wheel) report.wheelsInAir[wheel] = car->wheels[wheel].inAir;
    Above().server->QueueOutgoingEvent(report.ToEvent());
}

void ReceiveDriverState(DriverStateEvent const& report) {
    if (CNetworkDriver* const copy = FindCopy(report.driverId)) copy->Follow(report);
}

void ReceiveVehiclePosition(ServerEvent const& event) {
    if (auto const report = VehiclePositionEvent::From(event))
        if (CNetworkDriver* const copy = FindCopy(report->driverId)) copy->Follow(*report);
}

}  // namespace tarmavox
