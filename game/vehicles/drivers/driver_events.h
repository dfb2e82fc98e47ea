// How the cars of a network game keep step: each player drives his own car and tells the others about it.
#pragma once

#include <array>
#include <optional>

#include "game/base/vector.h"
#include "game/events/server_event.h"
#include "game/vehicles/vehicle_state.h"

namespace tarmavox {

class IDriver;

// No car is faster, even downhill, and no driver turns his wheel farther.
inline constexpr int kFastestMph = 300, kLargestSteering = 600;

// What a car stands on and what has become of it: the records have one number for both.
struct VehicleState {
    Surface surface = Surface::kRoad;
    Life life = Life::kDriving;

    int Number() const;
    // Nothing for a number that no car has. A car that isn't driving doesn't tell what it stands on.
    static std::optional<VehicleState> From(std::uint32_t number);
};

// What the driver does with the controls, and the state of the car.
struct DriverStateEvent {
    int driverId = 0;
    int steering = 0, throttle = 0;
    bool inReverse = false, engineRunning = false, shieldShown = false, wheelsFolded = false;
    VehicleState state = {};
    int lifeclock = 0;
    int kills = 0, damagePercent = 0;

    ServerEvent ToEvent() const;
    // Nothing for a state that no car has; other numbers are cut to what can be.
    static std::optional<DriverStateEvent> From(ServerEvent const& event);
};

// Where the car is and how it moves.
struct VehiclePositionEvent {
    int driverId = 0;
    int lifeclock = 0;
    VehicleState state = {};
    Vector3 position = {};
    int heading = 0, pitch = 0, roll = 0, speed = 0;
    bool engineRunning = false, spinningOut = false, shieldsUp = false, airfoilOn = false, airborne = false;
    std::array<bool, 4> wheelsInAir{};

    ServerEvent ToEvent() const;
    // Nor for a place outside the world.
    static std::optional<VehiclePositionEvent> From(ServerEvent const& event);
};

void SendDriverState(IDriver& driver);
// Nothing in single player.
void SendVehiclePosition(IDriver& driver);

// For the copies of other players' cars; records about any other car are ignored.
void ReceiveDriverState(DriverStateEvent const& report);
void ReceiveVehiclePosition(ServerEvent const& event);

}  // namespace tarmavox
