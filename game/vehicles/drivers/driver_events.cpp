/*
 * Packs what a driver and his car are doing into events of 32-bit words, and unpacks such events
 * for the copies of distant drivers. The Send functions gather a report and give it to the server;
 * the Receive functions look up the copy and let it follow the report. Each ToEvent must match its
 * From word for word, or the two sides misread each other. Numbers that come in are brought into
 * range, while an unusable state or place discards the whole report.
 */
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

// These bits travel between programs, so their values must stay. The wheels use 0x040, 0x080,
// 0x100 and 0x200; the next free bit is 0x400.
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

// Below them are the surfaces.
constexpr int kLives = 14;
// A car against a wall that it can't leave. Nobody sends it any more.
constexpr Word kBlocked = 20;

constexpr Word Flag(Word bit, bool on) {
    return on ? bit : 0;
}

// Two whole numbers in one word.
constexpr Word Halves(int low, int high) {
    // The mask keeps the sign bits of a negative low number out of the upper half. Halves(-2, 3)
    // gives 0x3FFFE, from which SignedLow and SignedHigh read -2 and 3 again.
    return (static_cast<Word>(low) & 0xFFFF) | static_cast<Word>(high) << 16;
}
constexpr int SignedLow(Word word) {
    return static_cast<std::int16_t>(word & 0xFFFF);
}
constexpr int SignedHigh(Word word) {
    return static_cast<std::int16_t>(word >> 16);
}

int Clamped(Word word, int lowest, int highest) {
    // The word becomes a signed number before it is clamped: 0xFFFFFFFF is -1, so for a range of 0
    // to 100 it gives 0, not 100.
    return std::clamp(static_cast<int>(word), lowest, highest);
}

CNetworkDriver* FindCopy(int driverId) {
    // Null too if the number belongs to a driver of another kind, so a report can't move a car
    // that is steered on this machine.
    return dynamic_cast<CNetworkDriver*>(Above().server->FindPlayer(driverId));
}

}  // namespace

// One number carries both life and surface. Unless the car is driving, its surface is lost, and
// From fills in the garage instead. A driving car in the garage is reported as on the yard,
// because From refuses the garage's own number.
int VehicleState::Number() const {
    if (life != Life::kDriving) return kLives + static_cast<int>(life);
    return static_cast<int>(surface == Surface::kGarage ? Surface::kYard : surface);
}

std::optional<VehicleState> VehicleState::From(Word number) {
    // The word is unsigned, so this one comparison bounds it on both sides.
    if (number > kBlocked || number == static_cast<Word>(Surface::kGarage)) return std::nullopt;
    if (number == kBlocked) return VehicleState{.surface = Surface::kYard};
    // Lives lie above 14: 16 is read as life number 2.
    if (number > kLives) return VehicleState{Surface::kGarage, static_cast<Life>(number - kLives)};
    return VehicleState{.surface = static_cast<Surface>(number)};
}

ServerEvent DriverStateEvent::ToEvent() const {
    // From doesn't read kNotAlive; there, the state in word 5 tells whether the car is alive.
    Word const flags = Flag(kRunning, engineRunning) | Flag(kShieldShown, shieldShown) |
                       Flag(kWheelsFolded, wheelsFolded) | Flag(kNotAlive, !IsAlive(state.life));
    return {.kind = EventKind::kDriverState,
            .data = {static_cast<Word>(driverId), static_cast<Word>(steering), static_cast<Word>(throttle),
                     inReverse, flags, static_cast<Word>(state.Number()), static_cast<Word>(lifeclock),
                     static_cast<Word>(kills), static_cast<Word>(damagePercent)}};
}

std::optional<DriverStateEvent> DriverStateEvent::From(ServerEvent const& event) {
    auto const& data = event.data;
    auto const state = VehicleState::From(data[5]);
    // A wrong state has no nearest valid value, so it can't be clamped like the numbers below.
    if (!state) return std::nullopt;
    return DriverStateEvent{.driverId = static_cast<int>(data[0]),
                            .steering = Clamped(data[1], -kLargestSteering, kLargestSteering),
                            .throttle = Clamped(data[2], 0, 100),
                            .inReverse = data[3] != 0,
                            .engineRunning = (data[4] & kRunning) != 0,
                            .shieldShown = (data[4] & kShieldShown) != 0,
                            .wheelsFolded = (data[4] & kWheelsFolded) != 0,
                            .state = *state,
                            .lifeclock = static_cast<int>(data[6] & 0xFFFF),
                            .kills = Clamped(data[7], -kMostKills, kMostKills),
                            .damagePercent = Clamped(data[8], 0, 100)};
}

ServerEvent VehiclePositionEvent::ToEvent() const {
    Word flags = Flag(kEngineRunning, engineRunning) | Flag(kOutOfPlay, state.life == Life::kOutOfPlay) |
                 Flag(kSpinningOut, spinningOut) | Flag(kShieldsUp, shieldsUp) | Flag(kAirfoilOn, airfoilOn) |
                 Flag(kAirborne, airborne);
    for (int wheel = 0; wheel < 4; ++wheel) flags |= Flag(kFirstWheelInAir << wheel, wheelsInAir[wheel]);
    return {.kind = EventKind::kVehiclePosition,
            .data = {static_cast<Word>(driverId), Halves(lifeclock, state.Number()),
                     static_cast<Word>(position.x.Raw()), static_cast<Word>(position.y.Raw()),
                     static_cast<Word>(position.z.Raw()), Halves(WrapTenths(heading), speed),
                     Halves(WrapTenths(pitch), WrapTenths(roll)), flags}};
}

std::optional<VehiclePositionEvent> VehiclePositionEvent::From(ServerEvent const& event) {
    auto const& data = event.data;
    // The place begins at word 2, where ToEvent puts x, y and z.
    auto const place = PlaceIn(event, 2);
    // Shifted without a sign, unlike the speed in the upper half of word 5, which may be negative.
    auto const state = VehicleState::From(data[1] >> 16);
    if (!place || !state) return std::nullopt;
    auto const has = [&](Word flag) { return (data[7] & flag) != 0; };
    VehiclePositionEvent report{.driverId = static_cast<int>(data[0]),
                                .lifeclock = static_cast<int>(data[1] & 0xFFFF),
                                .state = *state,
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
    // The same shift as in ToEvent: wheel 2 is bit 0x040 << 2 = 0x100.
    for (int wheel = 0; wheel < 4; ++wheel) report.wheelsInAir[wheel] = has(kFirstWheelInAir << wheel);
    return report;
}

void SendDriverState(IDriver& driver) {
    // The driver must have a vehicle; this isn't tested. The model may be missing, and then shield
    // and folded wheels are reported as off.
    IVehicle const& vehicle = *driver.GetVehicle();
    CCarModel const* const model = vehicle.GetModel();
    DriverStateEvent const report{.driverId = driver.driverId,
                                  .steering = driver.steering,
                                  .throttle = static_cast<int>(driver.throttle),
                                  .inReverse = vehicle.inReverse,
                                  .engineRunning = vehicle.IsEngineRunning(),
                                  .shieldShown = model && model->IsShieldShown(),
                                  .wheelsFolded = model && model->AreWheelsFolded(),
                                  .state = {vehicle.surface, vehicle.life},
                                  .lifeclock = driver.lifeclock,
                                  .kills = driver.GetAuxValue(),
                                  .damagePercent = driver.GetDamagePercent()};
    Above().server->PostEvent(report.ToEvent());
}

void SendVehiclePosition(IDriver& driver) {
    if (Above().server->IsSinglePlayerGame()) return;
    IVehicle& vehicle = *driver.GetVehicle();
    // Written back to the car itself, not just to the report, so that its heading doesn't grow
    // with each turn.
    vehicle.heading = WrapTenths(vehicle.heading);
    VehiclePositionEvent report{.driverId = driver.driverId,
                                .lifeclock = driver.lifeclock,
                                .state = {vehicle.surface, vehicle.life},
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
    // Other vehicles have no wheels to report and leave these entries as the report was created.
    if (auto const* const car = dynamic_cast<CCar const*>(&vehicle))
        for (int wheel = 0; wheel < 4; ++wheel) report.wheelsInAir[wheel] = car->wheels[wheel].inAir;
    Above().server->QueueOutgoingEvent(report.ToEvent());
}

void ReceiveDriverState(DriverStateEvent const& report) {
    // A report about a driver without a copy here is dropped silently.
    if (CNetworkDriver* const copy = FindCopy(report.driverId)) copy->Follow(report);
}

void ReceiveVehiclePosition(ServerEvent const& event) {
    // Unpacks the event itself, whereas ReceiveDriverState is handed a finished report.
    if (auto const report = VehiclePositionEvent::From(event))
        if (CNetworkDriver* const copy = FindCopy(report->driverId)) copy->Follow(*report);
}

}  // namespace tarmavox
