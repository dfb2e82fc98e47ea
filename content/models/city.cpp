#include "content/models/city.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <string>

#include "content/models/buildings.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "content/models/things.h"
#include "content/paint/palette.h"

namespace content {
namespace {

// Which model a building's tile code shows.
struct Run {
    int firstCode, firstModel, count;
};
constexpr Run kBuildings[]{
    {13, 323, 1},   {112, 175, 18}, {130, 169, 1}, {131, 193, 1}, {132, 157, 1}, {133, 194, 2}, {135, 158, 1}, {136, 154, 2}, {138, 132, 2},
    {140, 196, 1},  {141, 25, 2},   {143, 197, 2}, {145, 128, 1}, {146, 199, 2}, {148, 129, 1}, {149, 201, 1}, {150, 5, 2},   {152, 14, 1},
    {153, 202, 1},  {154, 15, 4},   {158, 159, 8}, {166, 203, 2}, {168, 156, 1}, {169, 205, 1}, {170, 134, 4}, {174, 206, 1}, {175, 11, 1},
    {176, 207, 1},  {177, 12, 1},   {178, 19, 1},  {179, 170, 3}, {182, 7, 3},   {185, 208, 1}, {186, 173, 1}, {187, 10, 1},  {188, 167, 1},
    {189, 209, 1},  {190, 168, 1},  {191, 210, 17}, {208, 13, 1}, {209, 22, 1},  {210, 0, 1},   {211, 227, 1}, {212, 24, 1},  {213, 324, 1},
    {214, 27, 1},   {215, 130, 1},  {216, 228, 2}, {218, 367, 1}, {219, 230, 2}, {222, 139, 1}, {224, 141, 9}, {233, 232, 2}, {235, 28, 1},
    {236, 234, 9},  {245, 23, 1},   {246, 150, 1}, {247, 20, 1},  {248, 243, 2}, {250, 21, 1},  {251, 151, 1}, {252, 245, 2}, {254, 152, 2}};

}  // namespace

void Catalogue::Add(int id, std::function<Model()> make) {
    if (!makers_.emplace(id, std::move(make)).second) throw std::logic_error("two models have the number " + std::to_string(id));
}

void AddBuildings(Catalogue& catalogue) {
    for (BuildingRow const& row : BuildingsTable()) {
        auto const make = [&row] { return MakeBuilding(row); };
        for (Run const& run : kBuildings) {
            int const place = row.code - run.firstCode;
            if (place >= 0 && place < run.count) catalogue.Add(run.firstModel + place, make);
        }
        // Runways and quays have a direction.
        for (auto const [code, along, across] : {std::array{221, 283, 138}, {223, 268, 140}}) {
            if (row.code != code) continue;
            catalogue.Add(along, make);
            catalogue.Add(across, [make] {
                Model turned;
                turned.Put(make(), {}, 90);
                return turned;
            });
        }
    }
}

Catalogue const& AllModels() {
    // Some models are made of others, so they keep a reference to the catalogue.
    static Catalogue catalogue;
    static bool const isFilled = [] {
        for (auto const add : {AddBuildings, AddGrounds, AddStreets, AddRails, AddWires, AddDecks, AddTunnels, AddTraffic, AddCars,
                               AddPickups, AddEffects, AddSigns, AddStreetThings, AddSpares}) {
            add(catalogue);
        }
        return true;
    }();
    return static_cast<void>(isFilled), catalogue;
}

tarmavox::Bytes MakeModelFile(int number) {
    constexpr int firsts[]{0, 180, 250, kModels};
    std::vector<NumberedModel> models;
    for (int id = firsts[number - 1]; id < firsts[number]; ++id) {
        models.push_back({static_cast<std::uint32_t>(id), AllModels().Make(id)});
    }
    std::vector<std::byte> colours;
    if (number == 1) {
        for (Rgb const colour : Palette()) {
            for (double const part : {colour.red, colour.green, colour.blue}) colours.push_back(static_cast<std::byte>(part));
        }
    }
    return WriteModelFile("ZOR3D" + std::to_string(number), models, colours);
}

}  // namespace content
