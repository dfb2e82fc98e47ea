// The player's engine: its sounds, its fuel and its miles.
#include "game/vehicles/car_sounds.h"

#include <algorithm>

#include "game/base/step.h"
#include "game/vehicles/car_angles.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr double kIdleHertz = 11025, kTopHertz = 55125;
// A mile has 5280 feet, so the odometer counts tenths of a mile.
constexpr Fixed kFeetPerTenthMile = 528_fx;

// There is one engine to hear, the player's.
struct EngineTone {
    // Kept between calls, as UpdateEngineSound moves the tone on from where it last stood.
    double hertz = kIdleHertz;
    int lastGear = 0;
};
EngineTone& Tone() {
    static EngineTone tone;
    return tone;
}

}  // namespace

void PlayVehicleSound(IVehicle const& vehicle, int number, PlayFlags flags) {
    if (vehicle.isPlayerCar)
        Above().sounds->Play(number, flags);
    else
        Above().sounds->PlayAt(number, vehicle.Position(), flags);
}

void StopDrivingSounds() {
    for (int const sound : {CarSound::kTunnel, CarSound::kBridge, CarSound::kOffRoad, CarSound::kWater,
                            CarSound::kSinking, CarSound::kSpin, CarSound::kWornTires})
        StopSound(sound);
}

void IVehicle::LoadEngineSounds() {
    BodyType const& body = BodyTypes()[bodyType];
    Above().sounds->LoadEngine(EngineSound::kStart, body.startSound);
    Above().sounds->LoadEngine(EngineSound::kStop, body.stopSound);
    Above().sounds->LoadEngine(EngineSound::kRunning, body.runningSound);
}

// The running sound ends before the stop sound begins; engineRunning stays as it is.
void IVehicle::StopEngineSound() {
    Above().sounds->StopEngine(EngineSound::kRunning);
    Above().sounds->PlayEngine(EngineSound::kStop);
}

// A call with the present state does nothing, so the start and stop sounds play once per change.
void IVehicle::SetEngineRunning(bool running) {
    if (running == engineRunning) return;
    engineRunning = running;
    if (!running) restart = true;
    if (!isPlayerCar) return;
    if (running) {
        Above().sounds->PlayEngine(EngineSound::kStart);
        rpm = 1000;
        // Set before UpdateEngineSound, which would otherwise go on from the tone of the last run.
        Tone().hertz = kIdleHertz;
        UpdateEngineSound();
    } else {
        StopEngineSound();
        StopDrivingSounds();
    }
}

void IVehicle::UpdateEngineSound() {
    if (!engineRunning || !IsAlive()) return;
    EngineTone& tone = Tone();
    // At least 2, so that a maxRpm of 1000 or less can't divide by zero.
    double const range = std::max(gears.maxRpm - 1000, 1) * 2.0;
    auto const hertzAt = [&](int revolutions) {
        return kIdleHertz + (revolutions - 1000) * 110250.0 / range;
    };
    double const wanted = std::min(hertzAt(rpm), kTopHertz);
    // With a maxRpm of 6000 the tone drops to 11025 + 1000 * 110250 / 10000 = 22050.
    if (gear > tone.lastGear) tone.hertz = hertzAt(2000);  // the next gear starts low
    tone.lastGear = gear;

    // The tone follows the revolutions as fast as an engine can.
    int step = PerStep(5000);
    if (hardTurn || brakeSlide || spinning || burnout) step *= 2;
    double const change = wanted - tone.hertz;
    // The order of the cases matters: gear 0 may rise by two steps, and above shiftRpm the half
    // step is tried before the whole one. With a step of 100, a fall of 250 is closed at once, one
    // of 400 only by 300.
    if (gear == 0 && change > 2 * step)
        tone.hertz += 2 * step;
    else if (rpm > gears.shiftRpm && change > step / 2)
        tone.hertz += step / 2;
    else if (change < -3 * step)
        tone.hertz -= 3 * step;
    else if (change > step)
        tone.hertz += step;
    else
        tone.hertz = wanted;
    Above().sounds->SetEngineFrequency(static_cast<int>(tone.hertz));
    Above().sounds->PlayEngine(EngineSound::kRunning);
}

void IVehicle::UpdateMileage(Fixed feet) {
    if (!isPlayerCar || feet == Fixed()) return;
    feetToCount += feet;
    // A loop, since one call may bring more than a tenth of a mile: 1100 feet count two and leave
    // 44.
    while (feetToCount >= kFeetPerTenthMile) {
        feetToCount -= kFeetPerTenthMile;
        ++odometer;
    }

    int const milesPerGallon = EngineTypes()[engineType].milesPerGallon;
    if (odometer >= nextFuelMark + milesPerGallon) {
        nextFuelMark += milesPerGallon;
        fuel = std::clamp(fuel - 1, 0, tankSize);
        // Each gallon used picks the state of the warning: off at 0, lasting at 1, a single sound
        // from 2 to 5.
        if (fuel == 0) {
            KeepSound(CarSound::kFuelLow, false);
            StopEngineSound();
        } else if (fuel == 1) {
            KeepSound(CarSound::kFuelLow, true);
        } else if (fuel <= 5 && !IsSoundPlaying(CarSound::kFuelLow)) {
            PlaySound(CarSound::kFuelLow);
        }
    }
    if (odometer >= nextChargeMark + 10) {
        nextChargeMark += 10;
        // The mark has moved on even without a slot to charge, so these miles aren't saved up.
        if (!ammoSlots.empty()) {
            AmmoSlot& battery = ammoSlots.front();
            battery.count = std::min(battery.count + 1, battery.maximum);
        }
    }
}

}  // namespace tarmavox
