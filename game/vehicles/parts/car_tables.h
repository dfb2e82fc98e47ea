// What cars are made of: the built-in rows of bodies, engines, tires, sizes and whole cars.
#pragma once

#include <array>
#include <span>

#include "game/base/fixed.h"

namespace tarmavox {

struct GearStep {
    int thresholdMph;  // the gear's top speed
    int drive;         // mph gained in a second
};

struct Gears {
    int count = 4;  // 4 to 6
    std::array<GearStep, 6> steps{};
    int shiftRpm = 4000;  // at a gear's top speed
    int maxRpm = 6000;    // at the car's top speed
};

// A whole car in one row, for cars that aren't put together from items.
struct VehicleSpec {
    int topSpeed;
    int grip;
    int maxSteering;  // tenths of a degree
    int modelId;
    char const* name;
    Gears gears;
};

struct BodyType {
    int grip;
    int modelId;
    int maxFrameDamage;
    int fuelTank;     // tenths of a gallon
    int maxSteering;  // tenths of a degree
    int mounts[3];    // places for weapons: in front, for missiles, at the rear
    int carryCapacity;
    int weight;  // pounds
    int defaultEngine;
    int defaultTires;
    int dimensionIndex;
    char const* startSound;
    char const* stopSound;
    char const* runningSound;
};

struct EngineType {
    int maxDamage;
    int topSpeed;
    int milesPerGallon;
    Gears gears;
};

struct TireType {
    int gripChange;
    int maxDamage;
    bool offRoad;      // keep their grip beside the road
    bool hardLanding;  // suffer less when the car comes down
    bool oilProof;
    bool slick;  // don't wear in hard turns
};

// All in feet.
struct ModelDimension {
    Fixed height;
    Fixed length;
    Fixed frontAxle, rearAxle;  // from the car's centre
    Fixed frontHalfTrack, rearHalfTrack;
    Fixed frontReach;
    Fixed halfWidth;
    Fixed frontWheelHeight, rearWheelHeight;
};

// Cars as the console numbers them; row i has the model 418 + i % 5.
std::span<VehicleSpec const> NumberedVehicleSpecs();
// One per car that can be bought. The catalogue's body items name a row here and one of BodyTypes.
std::span<VehicleSpec const> NamedVehicleSpecs();
std::span<BodyType const> BodyTypes();
std::span<EngineType const> EngineTypes();
std::span<TireType const> TireTypes();
std::span<ModelDimension const> ModelDimensions();

// The row of ModelDimensions() for a body's model.
int DimensionIndexOf(int modelId);

}  // namespace tarmavox
