// The car parts that come with the game.
#include "game/base/language.h"
#include "game/catalogue/item_catalogue.h"
#include "texts/game/catalogue.h"

namespace tarmavox {
namespace {

// Negative, so that it can't be mistaken for a place in the list, which starts at 1, or for 0,
// which means none.
constexpr int kBatteryPack = -1;

// A row holds text numbers and list numbers instead of strings and ids, so the table can be
// constexpr. BuildCatalog turns each row into an ItemRecord when the texts can be looked up.
struct BuiltInItem {
    ItemCategory category;
    // A descriptionText of 0 leaves the description empty, as the bodies do.
    int nameText, descriptionText;
    int price;
    // Their meaning depends on the category, as told at ItemRecord. An engine repeats the kind of
    // its body: items 2 to 4 have kind 1, like body 1 that they belong to.
    int kind, index;
    char const* smallBitmap;
    char const* largeBitmap;
    int related = 0;  // number of the item it belongs to, or kBatteryPack; 0: none
    char const* layerBitmap = "";
    // An empty word keeps the item out of the index of names.
    char const* word = "";  // for FindItemIdByName
};

// Car files name the items by their place in this list: never move or remove one.
// clang-format off
constexpr BuiltInItem kItems[] = {
    {kBodyItem, text::kStreetRat, 0, 200, 1, 0, "", "compact.bmp", 0, "layer_c.bmp"},  // 1
    {kEngineItem, text::kCrossAirCooled, text::kAboutCrossAirCooled, 150, 1, 0, "c_Sml.bmp", "c_SmlL.bmp", 1},  // 2
    {kEngineItem, text::kOxygenatedAirCooled, text::kAboutOxygenatedAirCooled, 300, 1, 1, "c_Med.bmp", "c_MedL.bmp", 1},  // 3
    {kEngineItem, text::kForcedAirCooled, text::kAboutForcedAirCooled, 900, 1, 2, "c_Sup.bmp", "c_SupL.bmp", 1},  // 4
    {kBodyItem, text::kAirHawk, 0, 600, 2, 2, "", "sedan.bmp", 0, "layer_s.bmp"},  // 5
    {kEngineItem, text::kSingleBoreHorizontal, text::kAboutSingleBoreHorizontal, 800, 2, 6, "s_Sml.bmp", "s_SmlL.bmp", 5},  // 6
    {kEngineItem, text::kDoubleBoreHorizontal, text::kAboutDoubleBoreHorizontal, 1500, 2, 7, "s_Med.bmp", "s_MedL.bmp", 5},  // 7
    {kEngineItem, text::kInjectedDoubleBoreHorizontal, text::kAboutInjectedDoubleBoreHorizontal, 4500, 2, 8, "s_Sup.bmp", "s_SupL.bmp", 5},  // 8
    {kBodyItem, text::kHmxUtilityVan, 0, 1500, 4, 3, "", "van.bmp", 0, "layer_v.bmp"},  // 9
    {kEngineItem, text::kHydraulicCamshaft, text::kAboutHydraulicCamshaft, 2400, 4, 9, "t_Sml.bmp", "t_smlL.bmp", 9},  // 10
    {kEngineItem, text::kBearingCamshaft, text::kAboutBearingCamshaft, 3200, 4, 10, "t_Med.bmp", "t_MedL.bmp", 9},  // 11
    {kEngineItem, text::kGearedCamshaft, text::kAboutGearedCamshaft, 5000, 4, 11, "t_Sup.bmp", "t_SupL.bmp", 9},  // 12
    {kBodyItem, text::kAzzaroni, 0, 3000, 0, 1, "", "sport.bmp", 0, "layer_sc.bmp"},  // 13
    {kEngineItem, text::kSideStreamOverdraft, text::kAboutSideStreamOverdraft, 2500, 0, 3, "sc_Med.bmp", "sc_MedL.bmp", 13},  // 14
    {kEngineItem, text::kUnderStreamSlipDraft, text::kAboutUnderStreamSlipDraft, 5000, 0, 4, "sc_Sup.bmp", "sc_SupL.bmp", 13},  // 15
    {kEngineItem, text::kSplitCurrentLagDraft, text::kAboutSplitCurrentLagDraft, 7500, 0, 5, "sc_Sup2.bmp", "sc_Sup2L.bmp", 13},  // 16
    {kBodyItem, text::kNorthTownGarageJ57, 0, 4000, 3, 4, "", "race.bmp", 0, "layer_r.bmp"},  // 17
    {kEngineItem, text::kPreTwistedCableRelay, text::kAboutPreTwistedCableRelay, 4000, 3, 12, "r_Med.bmp", "r_MedL.bmp", 17},  // 18
    {kEngineItem, text::kPreTwistedArcRelay, text::kAboutPreTwistedArcRelay, 7000, 3, 13, "r_Sup.bmp", "r_SupL.bmp", 17},  // 19
    {kEngineItem, text::kTwistedPlasmaRelay, text::kAboutTwistedPlasmaRelay, 10000, 3, 14, "r_Sup2.bmp", "r_Sup2L.bmp", 17},  // 20
    {kTiresItem, text::kStandardTires, text::kAboutStandardTires, 240, 0, 0, "tireStd.bmp", "tireStdL.bmp"},  // 21
    {kTiresItem, text::kOffroadTires, text::kAboutOffroadTires, 320, 0, 1, "tireOff.bmp", "tireOffL.bmp"},  // 22
    {kTiresItem, text::kSolidTires, text::kAboutSolidTires, 440, 0, 2, "tireSol.bmp", "tireSolL.bmp"},  // 23
    {kTiresItem, text::kRacingSlicks, text::kAboutRacingSlicks, 800, 0, 3, "tireRce.bmp", "tireRceL.bmp"},  // 24
    {kTiresItem, text::kSpikeTires, text::kAboutSpikeTires, 400, 0, 4, "tireSpk.bmp", "tireSpkL.bmp"},  // 25
    {kArmorItem, text::kLevel1Armor, text::kAboutLevel1Armor, 200, 3, 50, "armor1.bmp", "armor1L.bmp"},  // 26
    {kArmorItem, text::kLevel2Armor, text::kAboutLevel2Armor, 2000, 4, 100, "armor2.bmp", "armor2L.bmp"},  // 27
    {kModItem, text::kAirfoil, text::kAboutAirfoil, 25000, 3, 0, "airfoil.bmp", "airfoilL.bmp", 0, "", "airfoil"},  // 28
    {kModItem, text::kShields, text::kAboutShields, 15000, 0, 0, "shield.bmp", "shieldL.bmp", kBatteryPack, "", "shield"},  // 29
    {kModItem, text::kMilitaryRadar, text::kAboutMilitaryRadar, 1000, 1, 0, "radar.bmp", "radarL.bmp", 0, "", "radar"},  // 30
    {kModItem, text::kHopper, text::kAboutHopper, 20000, 2, 0, "Hopper.bmp", "HopperL.bmp", 0, "", "hopper"},  // 31
    {kModItem, text::kRadarDetector, text::kAboutRadarDetector, 300, 4, 0, "detect.bmp", "detectL.bmp", 0, "", "radar_detector"},  // 32
};
// clang-format on

// Items are numbered from 1.
constexpr UniqueId ItemId(std::uint32_t number) {
    // Only the last word differs between built-in items: number 1 ends in 0x0006EA6D and number 32
    // in 0x0006EA8C. The number isn't checked against the length of the list. Changing a constant
    // here gives the items new ids, and car files that hold the old ones no longer find them.
    return {{0x7D7F5AD9, 0x2D67D905, 0x3F784840, 0x47A810C0, 0x2D675DC9, 0x0006EA6C + number}};
}

}  // namespace

// Walks the list once and derives the ids by counting, so a row's place is its identity. The names
// are fetched here, in the language that LocalText uses at the time of the call. A second call
// changes nothing in the catalogue, because neither map replaces an entry that it already has.
void cItemDatabase::BuildCatalog() {
    std::uint32_t number = 0;
    for (BuiltInItem const& built : kItems) {
        ItemRecord item;
        item.price = built.price;
        item.name = LocalText(built.nameText);
        // Text number 0 stands for no description and must not be looked up.
        if (built.descriptionText) item.description = LocalText(built.descriptionText);
        item.category = built.category;
        item.kind = built.kind;
        item.index = built.index;
        item.smallBitmap = built.smallBitmap;
        item.largeBitmap = built.largeBitmap;
        item.layerBitmap = built.layerBitmap;
        // This test must come first, since -1 would also pass the plain test for non-zero below
        // and be turned into a meaningless id. Other numbers become ids by calculation, not by a
        // search, so a row could also name a later one. Engine 6, with related 5, gets ItemId(5),
        // the id of its body.
        if (built.related == kBatteryPack)
            item.relatedId = kBatteryPackId;
        else if (built.related)
            item.relatedId = ItemId(built.related);

        // Counting up before use gives the first row number 1. The count must advance for each
        // row, or all the items after a skipped one would change their ids.
        UniqueId const id = ItemId(++number);
        // The result is ignored: if the id is already taken, the earlier record stays.
        AddItem(id, item);
        // The word is never null, so its first character can be tested; for an empty word that is
        // the terminator. Five mods have a word.
        if (*built.word) names_.emplace(built.word, id);
    }
}

}  // namespace tarmavox
