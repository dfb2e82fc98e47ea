/*
 * Supplies the constant tables that cars are built from, handed out as spans over static arrays,
 * so a row stays valid as long as the program runs and nobody owns it. Rows refer to one another
 * by position: a body names its default engine, default tires and dimensions by row number. Moving
 * or inserting a row therefore means changing the numbers that point to it. A model's dimensions
 * can also be found by its id, with a fallback for models that have no row.
 */
#include "game/vehicles/parts/car_tables.h"

namespace tarmavox {
namespace {

constexpr Gears kNumberedGears{5, {{{20, 100}, {40, 60}, {60, 40}, {80, 30}, {90, 20}}}, 4000, 6000};

constexpr VehicleSpec kNumberedSpecs[] = {
    {100, 10, 450, 418, "Vehicle #1", kNumberedGears}, {100, 10, 450, 419, "Vehicle #2", kNumberedGears},
    {100, 10, 450, 420, "Vehicle #3", kNumberedGears}, {100, 10, 450, 421, "Vehicle #4", kNumberedGears},
    {100, 10, 450, 422, "Vehicle #5", kNumberedGears}, {100, 10, 450, 418, "Vehicle #6", kNumberedGears},
};

using Steps = std::array<GearStep, 6>;
// Each list has room for six gears and leaves the unused ones at zero. The count beside it in a
// Gears row must match the filled steps: four here, so the rows using it say 4.
constexpr Steps kCompactSteps{{{20, 100}, {35, 60}, {50, 40}, {70, 30}}};
constexpr Steps kSedanSteps{{{30, 100}, {41, 60}, {64, 40}, {96, 30}}};
constexpr Steps kVanSteps{{{10, 60}, {20, 40}, {35, 30}, {50, 20}, {70, 10}, {85, 5}}};
constexpr Steps kSportSteps{{{30, 100}, {55, 80}, {80, 60}, {105, 40}, {135, 20}}};
constexpr Steps kRaceSteps{{{40, 100}, {80, 60}, {120, 40}, {160, 30}}};

// The order differs from that of kBodies: model 420 is row 3 here but row 4 there, so a row number
// for one table doesn't fit the other.
constexpr VehicleSpec kNamedSpecs[] = {
    {160, 12, 550, 418, "Carmax Sportster", {5, kSportSteps, 5000, 8000}},
    {90, 10, 400, 419, "Bug", {4, kCompactSteps, 3500, 5500}},
    {120, 11, 450, 421, "Javelin", {4, kSedanSteps, 4000, 7000}},
    {220, 13, 500, 420, "Racer", {4, kRaceSteps, 5000, 9000}},
    {100, 9, 400, 422, "Delivery truck", {6, kVanSteps, 3500, 6000}},
};

// The default engines 0, 3, 6, 9 and 12 are each the first of a body's three rows in kEngines. The
// dimension index must be the place of the row's model in kDimensionModels: model 421 has 1.
constexpr BodyType kBodies[] = {
    {8, 419, 80, 106, 400, {3, 2, 3}, 4, 1800, 0, 0, 0, "ghiastrt.WAV", "ghiaoff.WAV", "ghiamid.WAV"},
    {12, 418, 100, 195, 550, {3, 1, 3}, 4, 2833, 3, 0, 3, "muststrt.WAV", "mustend.WAV", "mustmid.WAV"},
    {10, 421, 120, 260, 450, {4, 2, 3}, 8, 3435, 6, 0, 1, "camstrt.WAV", "camoff.WAV", "cammid.WAV"},
    {7, 422, 200, 500, 400, {6, 4, 3}, 20, 6000, 9, 2, 2, "396strt.WAV", "396end.WAV", "396mid.WAV"},
    {13, 420, 120, 410, 500, {2, 1, 3}, 3, 2450, 12, 3, 4, "cbrastrt.wav", "cbraoff.wav", "cobramid.wav"},
};

// Three engines for each body.
constexpr EngineType kEngines[] = {
    {50, 90, 25, {4, kCompactSteps, 3500, 5500}},
    {50, 100, 20, {4, kCompactSteps, 3500, 5500}},
    {50, 120, 20, {4, kCompactSteps, 3500, 5500}},

    {50, 160, 30, {5, {{{30, 100}, {55, 80}, {80, 60}, {100, 40}, {120, 20}}}, 4500, 6500}},
    {50, 175, 26, {5, kSportSteps, 5200, 7000}},
    {50, 190, 22, {5, {{{30, 100}, {55, 80}, {80, 60}, {110, 40}, {140, 20}}}, 5200, 7250}},

    {50, 120, 35, {4, kSedanSteps, 4000, 6500}},
    {50, 135, 30, {4, kSedanSteps, 4000, 7000}},
    {50, 160, 25, {4, kSedanSteps, 4100, 7300}},

    {50, 100, 25, {6, kVanSteps, 3500, 6000}},
    {50, 120, 20, {6, kVanSteps, 3500, 6300}},
    {50, 135, 15, {6, kVanSteps, 3500, 6500}},

    {50, 200, 20, {4, kRaceSteps, 5000, 8500}},
    {50, 215, 16, {4, {{{40, 100}, {85, 60}, {125, 40}, {165, 30}}}, 5000, 9000}},
    {50, 230, 14, {4, {{{40, 100}, {85, 60}, {130, 40}, {170, 30}}}, 5000, 9200}},
};

constexpr TireType kTires[] = {
    {0, 40, false, false, false, false},  // standard
    {-1, 50, true, false, false, false},  // off-road
    {-1, 80, false, true, false, false},  // solid
    {2, 25, false, false, false, true},   // racing slicks
    {1, 50, false, false, true, false},   // spikes
};

// Takes the ten sizes in the order of ModelDimension's fields and divides each by 12 at compile
// time: a height of 94 inches becomes about 7.83 feet.
constexpr ModelDimension FromInches(std::array<int, 10> const& inches) {
    auto const feet = [&](int i) { return Fixed::FromInt(inches[i]) / 12_fx; };
    return {feet(0), feet(1), feet(2), feet(3), feet(4), feet(5), feet(6), feet(7), feet(8), feet(9)};
}

// Runs parallel to kDimensions: entry i is the model whose sizes are in row i, so both lists must
// change together.
constexpr int kDimensionModels[] = {419, 421, 422, 418, 420, 476, 423};
constexpr ModelDimension kDimensions[] = {
    FromInches({94, 304, 87, 91, 49, 49, 139, 58, 23, 23}),
    FromInches({81, 336, 101, 81, 52, 53, 170, 60, 21, 23}),
    FromInches({133, 323, 114, 115, 50, 60, 167, 86, 24, 24}),
    FromInches({64, 273, 96, 85, 48, 42, 145, 57, 20, 22}),
    FromInches({68, 289, 94, 79, 56, 56, 158, 73, 22, 25}),
    FromInches({90, 469, 87, 81, 46, 36, 172, 63, 21, 23}),
    FromInches({106, 379, 107, 82, 43, 43, 153, 55, 20, 20}),
};

}  // namespace

std::span<VehicleSpec const> NumberedVehicleSpecs() {
    return kNumberedSpecs;
}
std::span<VehicleSpec const> NamedVehicleSpecs() {
    return kNamedSpecs;
}
std::span<BodyType const> BodyTypes() {
    return kBodies;
}
std::span<EngineType const> EngineTypes() {
    return kEngines;
}
std::span<TireType const> TireTypes() {
    return kTires;
}
std::span<ModelDimension const> ModelDimensions() {
    return kDimensions;
}

// Searches the list from the front: 422 gives 2. A model that isn't listed gets row 3, the sizes
// of model 418, so the result is a usable row for whatever id comes in.
int DimensionIndexOf(int modelId) {
    for (int i = 0; i < static_cast<int>(std::size(kDimensionModels)); ++i)
        if (kDimensionModels[i] == modelId) return i;
    return 3;
}

}  // namespace tarmavox
