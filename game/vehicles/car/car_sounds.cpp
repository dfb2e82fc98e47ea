// The player's engine: its sounds, its fuel and its miles.
#include "game/vehicles/car/car_sounds.h"

#include <algorithm>
#include <utility>

#include "game/base/directories.h"
#include "game/base/step.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

// With a maxRpm of 6000 the top is reached at 5000 revolutions: 11025 + 4000 * 110250 / 10000 =
// 55125.
constexpr double kIdleHertz = 11025, kTopHertz = 55125;
constexpr Fixed kFeetPerTenthMile = 528_fx;

// There is one engine to hear, the player's.
struct Engine {
    DigitalSound start, stop, loop;
    double hertz = kIdleHertz;
    int lastGear = 0;
    bool warns = false;  // of the last tenth of a gallon
};
Engine& Heard() {
    static Engine engine;
    return engine;
}

// The same sound also warns in other ways, which this must not cut short.
void WarnOfLastFuel(bool on) {
    // Acts only when the state changes. UpdateEngineSound can thus pass false at every call
    // without cutting short the single warning that UpdateMileage plays at 2 to 5 gallons.
    if (std::exchange(Heard().warns, on) != on) KeepSound(CarSound::kFuelLow, on);
}

void PlayEngineSound(DigitalSound& sound, PlayFlags flags) {
    sound.SetVolume(EffectsVolume() - 100);
    sound.Play(flags);
}

}  // namespace

void PlayVehicleSound(IVehicle const& vehicle, int number, PlayFlags flags) {
    if (vehicle.isPlayerCar)
        PlaySound(number, flags);
    else
        PlaySoundAt(number, vehicle.Position(), flags, vehicle.GetDriver()->driverId);
}

void StopDrivingSounds() {
    for (int const sound : {CarSound::kTunnel, CarSound::kBridge, CarSound::kOffRoad, CarSound::kWater,
                            CarSound::kSinking, CarSound::kSpin, CarSound::kWornTires})
        StopSound(sound);
}

void StopEngineLoop() {
    Heard().loop.Stop();
}

void IVehicle::LoadEngineSounds() {
    BodyType const& body = BodyTypes()[bodyType];
    auto const load = [](DigitalSound& sound, char const* file) {
        sound.Stop();
        sound.SetSource(GetPath(DirSounds, std::string("engines/") + file), LoadMode::kStreamedWhenLarge);
        sound.Load();
    };
    load(Heard().start, body.startSound);
    load(Heard().stop, body.stopSound);
    load(Heard().loop, body.runningSound);
}

// Leaves engineRunning as it is. When the tank runs dry, UpdateMileage calls this, and the fuel
// check in UpdateEngineSound keeps the loop from starting again.
void IVehicle::StopEngineSound() {
    WarnOfLastFuel(false);
    StopEngineLoop();
    PlayEngineSound(Heard().stop, PlayFlags::kRestart);
}

void IVehicle::SetEngineRunning(bool running) {
    if (running == engineRunning) return;
    engineRunning = running;
    // Set for other cars too; the next CCar::Update that gets past UpdateLife then runs Restart.
    if (!running) restart = true;
    if (!isPlayerCar) return;
    if (running) {
        PlayEngineSound(Heard().start, PlayFlags::kRestart);
        // At 1000 revolutions hertzAt gives exactly kIdleHertz, so rpm and tone start in
        // agreement.
        rpm = 1000;
        Heard().hertz = kIdleHertz;
        UpdateEngineSound();
    } else {
        StopEngineSound();
        StopDrivingSounds();
    }
}

void IVehicle::UpdateEngineSound() {
    if (!engineRunning || fuel == 0 || !IsAlive()) return;
    WarnOfLastFuel(fuel == 1);
    Engine& engine = Heard();
    double const range = std::max(gears.maxRpm - 1000, 1) * 2.0;
    auto const hertzAt = [&](int revolutions) {
        return kIdleHertz + (revolutions - 1000) * 110250.0 / range;
    };
    double const wanted = std::min(hertzAt(rpm), kTopHertz);
    if (gear > engine.lastGear) engine.hertz = hertzAt(2000);  // the next gear starts low
    engine.lastGear = gear;

    // The tone follows the revolutions as fast as an engine can.
    int step = PerStep(5000);
    if (hardTurn || brakeSlide || spinning || burnout) step *= 2;
    double const change = wanted - engine.hertz;
    // With a step of 100, a gap of 250 adds 200 in gear 0, 50 above shiftRpm in a higher gear and
    // 100 otherwise; a gap of -400 takes off 300. Smaller gaps close at once, so the tone doesn't
    // swing around its goal.
    if (gear == 0 && change > 2 * step)
        engine.hertz += 2 * step;
    else if (rpm > gears.shiftRpm && change > step / 2)
        engine.hertz += step / 2;
    else if (change < -3 * step)
        engine.hertz -= 3 * step;
    else if (change > step)
        engine.hertz += step;
    else
        engine.hertz = wanted;
    engine.loop.SetFrequency(static_cast<int>(engine.hertz));
    PlayEngineSound(engine.loop, PlayFlags::kLoop);
}

void IVehicle::UpdateMileage(Fixed feet) {
    if (!isPlayerCar || feet == Fixed()) return;
    // What is left below 528 feet waits for the next call: 500 + 100 feet count one tenth and
    // leave 72.
    feetToCount += feet;
    while (feetToCount >= kFeetPerTenthMile) {
        feetToCount -= kFeetPerTenthMile;
        ++odometer;
    }

    int const milesPerGallon = EngineTypes()[engineType].milesPerGallon;
    if (odometer >= nextFuelMark + milesPerGallon) {
        // The mark moves by a fixed amount, not to the odometer, so what was driven past it counts
        // for the next gallon.
        nextFuelMark += milesPerGallon;
        fuel = std::clamp(fuel - 1, 0, tankSize);
        if (fuel == 0) StopEngineSound();
        // The last gallon is left to UpdateEngineSound, which loops this sound.
        if (fuel >= 2 && fuel <= 5 && !IsSoundPlaying(CarSound::kFuelLow)) PlaySound(CarSound::kFuelLow);
    }
    if (odometer >= nextChargeMark + 10) {
        // Ten tenths, so one mile, add one unit to the first ammo slot, up to its maximum.
        nextChargeMark += 10;
        if (!ammoSlots.empty()) {
            AmmoSlot& battery = ammoSlots.front();
            battery.count = std::min(battery.count + 1, battery.maximum);
        }
    }
}

}  // namespace tarmavox
