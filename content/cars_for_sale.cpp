/*
 * Turns a table of cars into makers, each of which builds the bytes of one car file when it is
 * called. Configure joins a table row with the game's tables and the item catalogue, and
 * MakeCarFile writes the outcome as a record. The catalogue is built at its first use and then
 * shared by the makers.
 */
#include "content/cars_for_sale.h"

#include <string_view>

#include "game/career/career_file.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/parts/car_tables.h"

namespace content {
namespace {

using namespace tarmavox;

// Rows of the game's tables.
enum BodyRow { kCompact, kSport, kSedan, kVan, kRace };
// Counts within the three engines of a body, so it's no table row by itself.
enum Engine { kSmall, kMiddle, kLarge };
enum TireRow { kStandard, kOffRoad, kSolid, kSlicks, kSpikes };
// The number is both the index by which the armor item is found and the most damage that it takes.
enum Armor { kNone = 0, kLight = 50, kHeavy = 100 };

struct CarForSale {
    std::string_view plate;  // the name on the lot, and of its file
    std::string_view name;
    std::string_view skin;
    BodyRow body;
    Engine engine;
    TireRow tires;
    Armor armor;
    int miles;
    // One figure for the frame, engine, tires and armor alike.
    int wear;  // percent
    std::string_view mods[2] = {};
};
// The order matters: a car's position, counted from 1, goes into its id, so a row put in the
// middle changes the ids of those after it. Plates must differ, because they name the files.
constexpr CarForSale kCars[] = {
    {"GRANNY", "Granny Smith", "Granny Smith.bmp", kCompact, kMiddle, kStandard, kNone, 312, 0},
    {"LEMON", "Lemon Drop", "Lemon Drop.bmp", kCompact, kSmall, kStandard, kNone, 9040, 35},
    {"B4DARK",
     "Home Before Dark",
     "Home Before Dark.bmp",
     kCompact,
     kLarge,
     kSpikes,
     kLight,
     0,
     0,
     {"radar_detector"}},
    {"UNCLE", "Uncle Rust", "Uncle Rust.bmp", kSedan, kSmall, kStandard, kNone, 88204, 55},
    {"SUNDAY", "Sunday Best", "Sunday Best.bmp", kSedan, kMiddle, kStandard, kHeavy, 52, 0},
    {"ANYTHNG",
     "Anything Goes",
     "Anything Goes.bmp",
     kSedan,
     kLarge,
     kSolid,
     kLight,
     0,
     0,
     {"radar", "radar_detector"}},
    {"FISH", "Fresh Fish", "Fresh Fish.bmp", kVan, kSmall, kStandard, kNone, 41300, 25},
    {"MOVING", "Moving Out", "Moving Out.bmp", kVan, kMiddle, kOffRoad, kLight, 2600, 10},
    {"LATE", "Special Delivery", "Special Delivery.bmp", kVan, kLarge, kSolid, kHeavy, 0, 0, {"radar"}},
    {"COFFEE", "Black Coffee", "Black Coffee.bmp", kSport, kSmall, kStandard, kNone, 1180, 5},
    {"SOUR", "Sour Apple", "Sour Apple.bmp", kSport, kMiddle, kSlicks, kLight, 0, 0},
    {"KNIGHT",
     "White Knight",
     "White Knight.bmp",
     kSport,
     kLarge,
     kSpikes,
     kHeavy,
     0,
     0,
     {"shield", "radar"}},
    {"NUMBER2", "Number Two", "Number Two.bmp", kRace, kSmall, kSlicks, kNone, 240, 15},
    {"COLD", "Cold Front", "Cold Front.bmp", kRace, kMiddle, kSpikes, kLight, 0, 0},
    {"REDMIST", "Red Mist", "Red Mist.bmp", kRace, kLarge, kSlicks, kHeavy, 0, 0, {"airfoil", "radar"}},
};

// Makers may run on several threads. The language lets one of them initialize a local static while
// the others wait.
cItemDatabase const& Items() {
    static cItemDatabase const items = [] {
        cItemDatabase catalogue;
        catalogue.BuildCatalog();
        return catalogue;
    }();
    return items;
}

// Gives all zones the same damage, rounded down: a maximum of 50 at 25 percent becomes 12.
CCarConfig::ZonedPart Worn(UniqueId const& id, int maximum, int percent) {
    CCarConfig::ZonedPart part{id, maximum, {}};
    part.damage.fill(maximum * percent / 100);
    return part;
}

CCarConfig Configure(CarForSale const& car, std::uint32_t number) {
    BodyType const& body = BodyTypes()[car.body];
    // Engines come in threes, in the order of the bodies: a large engine in a sport body is 3 * 1
    // + 2 = 5.
    int const engine = 3 * car.body + car.engine;
    CCarConfig config;
    config.plate = car.plate;
    config.name = car.name;
    config.skin = car.skin;
    config.mileage = car.miles;
    config.carId = {{0x5E11CA25, 0x0F0A11C0, 0x10021234, 0x57A710B5, 0x0FF1CE00, number}};
    config.frame = Worn(Items().FindByIndex(kBodyItem, car.body), body.maxFrameDamage, car.wear);
    // The damage starts at 0 and is set in the next line, which needs the maximum stored here. The
    // same goes for the tires.
    config.engine = {Items().FindByIndex(kEngineItem, engine), EngineTypes()[engine].maxDamage, 0};
    config.engine.damage = config.engine.maximum * car.wear / 100;
    config.tires = {Items().FindByIndex(kTiresItem, car.tires), TireTypes()[car.tires].maxDamage, 0};
    config.tires.damage = config.tires.maximum * car.wear / 100;
    if (car.armor) config.armor = Worn(Items().FindByIndex(kArmorItem, car.armor), car.armor, car.wear);
    // The car is sold with a full tank.
    config.tankSize = config.gas = body.fuelTank;
    for (std::string_view const mod : car.mods)
        if (!mod.empty()) config.mods.push_back(Items().FindItemIdByName(mod));
    return config;
}

Bytes MakeCarFile(CarForSale const& car, std::uint32_t number) {
    KiffWriter file({"TMSC"_tag, "TCAR"_tag, 100});
    WriteCarRecord(Configure(car, number), file);
    return file.Finish();
}

}  // namespace

std::vector<Maker> CarMakers() {
    std::vector<Maker> makers;
    for (CarForSale const& car : kCars) {
        auto const number = static_cast<std::uint32_t>(makers.size() + 1);
        // The reference stays valid because the table is static, whereas `number` ends with each
        // turn of the loop and has to be copied.
        makers.push_back({"games/new cars/" + std::string(car.plate) + ".car",
                          [&car, number] { return MakeCarFile(car, number); }});
    }
    return makers;
}

}  // namespace content
