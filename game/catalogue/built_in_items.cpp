// The car parts that come with the game.
#include "game/base/language.h"
#include "game/catalogue/item_catalogue.h"

namespace tarmavox {
namespace {

constexpr int kBatteryPack = -1;

struct BuiltInItem {
    ItemCategory category;
    int nameText, descriptionText;
    int price;
    int kind, index;
    char const* smallBitmap;
    char const* largeBitmap;
    int related = 0;  // number of the item it belongs to, or kBatteryPack; 0: none
    char const* layerBitmap = "";
    char const* word = "";  // for FindItemIdByName
};

// Car files name the items by their place in this list: never move or remove one.
// clang-format off
constexpr BuiltInItem kItems[] = {
    {kBodyItem, 50836, 0, 200, 1, 0, "", "compact.bmp", 0, "layer_c.bmp"},  // 1: StreetRat
    {kEngineItem, 50800, 50803, 150, 1, 0, "c_Sml.bmp", "c_SmlL.bmp", 1},  // 2: Cross Air Cooled
    {kEngineItem, 50801, 50804, 300, 1, 1, "c_Med.bmp", "c_MedL.bmp", 1},  // 3: Oxygenated Air Cooled
    {kEngineItem, 50802, 50805, 900, 1, 2, "c_Sup.bmp", "c_SupL.bmp", 1},  // 4: Forced Air Cooled
    {kBodyItem, 50837, 0, 600, 2, 2, "", "sedan.bmp", 0, "layer_s.bmp"},  // 5: AirHawk
    {kEngineItem, 50806, 50809, 800, 2, 6, "s_Sml.bmp", "s_SmlL.bmp", 5},  // 6: Single Bore Horizontal
    {kEngineItem, 50807, 50810, 1500, 2, 7, "s_Med.bmp", "s_MedL.bmp", 5},  // 7: Double Bore Horizontal
    {kEngineItem, 50808, 50811, 4500, 2, 8, "s_Sup.bmp", "s_SupL.bmp", 5},  // 8: Injected Double Bore Horizontal
    {kBodyItem, 50838, 0, 1500, 4, 3, "", "van.bmp", 0, "layer_v.bmp"},  // 9: HMX Utility Van
    {kEngineItem, 50812, 50815, 2400, 4, 9, "t_Sml.bmp", "t_smlL.bmp", 9},  // 10: Hydraulic Camshaft
    {kEngineItem, 50813, 50816, 3200, 4, 10, "t_Med.bmp", "t_MedL.bmp", 9},  // 11: Bearing Camshaft
    {kEngineItem, 50814, 50817, 5000, 4, 11, "t_Sup.bmp", "t_SupL.bmp", 9},  // 12: Geared Camshaft
    {kBodyItem, 50839, 0, 3000, 0, 1, "", "sport.bmp", 0, "layer_sc.bmp"},  // 13: Azzaroni
    {kEngineItem, 50818, 50820, 2500, 0, 3, "sc_Med.bmp", "sc_MedL.bmp", 13},  // 14: Side-stream Overdraft
    {kEngineItem, 50819, 50821, 5000, 0, 4, "sc_Sup.bmp", "sc_SupL.bmp", 13},  // 15: Under-stream Slip Draft
    {kEngineItem, 50855, 50856, 7500, 0, 5, "sc_Sup2.bmp", "sc_Sup2L.bmp", 13},  // 16: Split Current Lag Draft
    {kBodyItem, 50840, 0, 4000, 3, 4, "", "race.bmp", 0, "layer_r.bmp"},  // 17: North Town Garage J57
    {kEngineItem, 50822, 50824, 4000, 3, 12, "r_Med.bmp", "r_MedL.bmp", 17},  // 18: Pre-twisted Cable Relay
    {kEngineItem, 50823, 50825, 7000, 3, 13, "r_Sup.bmp", "r_SupL.bmp", 17},  // 19: Pre-twisted Arc Relay
    {kEngineItem, 50857, 50858, 10000, 3, 14, "r_Sup2.bmp", "r_Sup2L.bmp", 17},  // 20: Twisted Plasma Relay
    {kTiresItem, 50826, 50831, 240, 0, 0, "tireStd.bmp", "tireStdL.bmp"},  // 21: Standard tires
    {kTiresItem, 50827, 50832, 320, 0, 1, "tireOff.bmp", "tireOffL.bmp"},  // 22: Offroad tires
    {kTiresItem, 50828, 50833, 440, 0, 2, "tireSol.bmp", "tireSolL.bmp"},  // 23: Solid tires
    {kTiresItem, 50829, 50834, 800, 0, 3, "tireRce.bmp", "tireRceL.bmp"},  // 24: Racing slicks
    {kTiresItem, 50830, 50835, 400, 0, 4, "tireSpk.bmp", "tireSpkL.bmp"},  // 25: Spike tires
    {kArmorItem, 50841, 50843, 200, 3, 50, "armor1.bmp", "armor1L.bmp"},  // 26: Level I Armor
    {kArmorItem, 50842, 50844, 2000, 4, 100, "armor2.bmp", "armor2L.bmp"},  // 27: Level II Armor
    {kModItem, 50845, 50846, 25000, 3, 0, "airfoil.bmp", "airfoilL.bmp", 0, "", "airfoil"},  // 28: Airfoil
    {kModItem, 50847, 50848, 15000, 0, 0, "shield.bmp", "shieldL.bmp", kBatteryPack, "", "shield"},  // 29: Shields
    {kModItem, 50849, 50850, 1000, 1, 0, "radar.bmp", "radarL.bmp", 0, "", "radar"},  // 30: Military Radar
    {kModItem, 50851, 50852, 20000, 2, 0, "Hopper.bmp", "HopperL.bmp", 0, "", "hopper"},  // 31: Hopper
    {kModItem, 50853, 50854, 300, 4, 0, "detect.bmp", "detectL.bmp", 0, "", "radar_detector"},  // 32: Radar Detector
};
// clang-format on

// Items are numbered from 1.
constexpr UniqueId ItemId(std::uint32_t number) {
    return {{0x7D7F5AD9, 0x2D67D905, 0x3F784840, 0x47A810C0, 0x2D675DC9, 0x0006EA6C + number}};
}

}  // namespace

void cItemDatabase::BuildCatalog() {
    std::uint32_t number = 0;
    for (BuiltInItem const& built : kItems) {
        ItemRecord item;
        item.price = built.price;
        item.name = LocalText(built.nameText);
        if (built.descriptionText) item.description = LocalText(built.descriptionText);
        item.category = built.category;
        item.kind = built.kind;
        item.index = built.index;
        item.smallBitmap = built.smallBitmap;
        item.largeBitmap = built.largeBitmap;
        item.layerBitmap = built.layerBitmap;
        if (built.related == kBatteryPack) item.relatedId = kBatteryPackId;
        else if (built.related) item.relatedId = ItemId(built.related);

        UniqueId const id = ItemId(++number);
        AddItem(id, item);
        if (*built.word) names_.emplace(built.word, id);
    }
}

}  // namespace tarmavox
