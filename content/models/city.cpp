/*
 * Holds the makers of all models, builds one when asked and packs them into the game's files.
 * Shelves first register their makers under unique numbers; AllModels does this once, at its first
 * use. MakeModelFile then goes through a range of numbers, has each model built and converts it
 * for the engine.
 */
#include "content/models/city.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <string>

#include "content/models/buildings.h"
#include "content/models/catalogue.h"
#include "content/models/cuts.h"
#include "content/models/model_file.h"
#include "content/models/things.h"
#include "content/paint/palette.h"
#include "game/world/tile_models.h"

namespace content {
namespace {

// The small park is drawn like a wood, and has no number among the buildings.
constexpr int kParkCode = 13, kParkModel = 323;

}  // namespace

// A number that is already taken throws instead of replacing the earlier maker, so two shelves
// cannot silently claim the same one.
void Catalogue::Add(int id, std::function<Model()> make) {
    if (!makers_.emplace(id, std::move(make)).second)
        throw std::logic_error("two models have the number " + std::to_string(id));
}

// Builds the model anew at each call. An unknown number throws from at().
Model Catalogue::Make(int id) const {
    Model model = makers_.at(id)();
    CutWhereFacesMeet(model);
    return model;
}

void AddBuildings(Catalogue& catalogue) {
    for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
        auto const make = [&row] { return MakeBuilding(row); };
        catalogue.Add(row.code == kParkCode ? kParkModel : tarmavox::BuildingModelFor(row.code), make);
        // Runways and quays have a direction.
        if (int const across = row.code == 221 ? 138 : row.code == 223 ? 140 : 0) {
            // The maker is copied, since the local one ends with this round of the loop; it refers
            // to the row, so the table must outlive the catalogue.
            catalogue.Add(across, [make] { return make().TurnedBy(90); });
        }
    }
}

Catalogue const& AllModels() {
    // Some models are made of others, so they keep a reference to the catalogue.
    static Catalogue catalogue;
    // A static is initialised once, so the shelves are filled once. They must use the catalogue
    // they are given: calling AllModels() from here would enter this initialisation again.
    static bool const isFilled = [] {
        for (auto const add :
             {AddBuildings, AddGrounds, AddStreets, AddRails, AddWires, AddDecks, AddTunnels, AddTraffic,
              AddCars, AddPickups, AddEffects, AddSigns, AddStreetThings, AddSpares}) {
            add(catalogue);
        }
        return true;
    }();
    return static_cast<void>(isFilled), catalogue;
}

tarmavox::Bytes MakeModelFile(int number) {
    // File n holds the numbers from firsts[n - 1] up to, but without, firsts[n]: file 2 has 180 to
    // 249. Other values than 1 to 3 would read outside the array. Each number in the range needs a
    // maker, or Make throws.
    constexpr int firsts[]{0, 180, 250, kModels};
    tarmavox::ModelFile file;
    tarmavox::ModelGroup& group = file.groups.emplace_back();
    group.name = "ZOR3D" + std::to_string(number);
    for (int id = firsts[number - 1]; id < firsts[number]; ++id) {
        group.models.push_back(ToEngine(AllModels().Make(id), static_cast<std::uint32_t>(id)));
    }
    if (number == 1) {
        tarmavox::NamedPalette& palette = file.palettes.emplace_back();
        palette.name = "CMAP";
        auto next = palette.colours.begin();
        for (Rgb const colour : Palette()) {
            // Three bytes for each colour, in the order red, green, blue; fractions are cut off.
            for (double const part : {colour.red, colour.green, colour.blue})
                *next++ = static_cast<std::uint8_t>(part);
        }
    }
    return tarmavox::WriteModelFile(file);
}

}  // namespace content
