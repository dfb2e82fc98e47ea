/*
 * Checks the item catalogue: its built-in items, the ways to look one up by id, row or name, and
 * the adding of items from code and from the console. Every test makes its own catalogue, so
 * nothing carries over. BuildCatalog has to run before built-in items can be found, and the tests
 * that add items leave it out to start from an empty list.
 */
#include "game/catalogue/item_catalogue.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

// The ids looked up here differ only in their last word. Car files refer to parts by these ids, so
// they have to stay as they are.
UniqueId BuiltInId(std::uint32_t lastWord) {
    return {{0x7D7F5AD9, 0x2D67D905, 0x3F784840, 0x47A810C0, 0x2D675DC9, lastWord}};
}

TEST(CatalogueTest, CarFilesFindTheirPartsByFixedIds) {
    cItemDatabase catalogue;
    catalogue.BuildCatalog();
    // The last words run from 0x0006EA6D to 0x0006EA8C, which is 32 ids. The one after them,
    // 0x0006EA8D, is the id that must not be found at the end of this test.
    ASSERT_EQ(catalogue.Items().size(), 32u);
    struct {
        std::uint32_t lastWord;
        int category, price, kind, index;
        UniqueId related;
    } const cases[] = {
        {0x0006EA6D, kBodyItem, 200, 1, 0, {}},
        {0x0006EA70, kEngineItem, 900, 1, 2, BuiltInId(0x0006EA6D)},
        {0x0006EA7C, kEngineItem, 7500, 0, 5, BuiltInId(0x0006EA79)},
        {0x0006EA87, kArmorItem, 2000, 4, 100, {}},
        {0x0006EA89, kModItem, 15000, 0, 0, kBatteryPackId},
        {0x0006EA8C, kModItem, 300, 4, 0, {}},
    };
    for (auto const& c : cases) {
        ItemRecord item;
        ASSERT_EQ(catalogue.GetItem(BuiltInId(c.lastWord), item), CatalogueResult::kOk) << c.lastWord;
        EXPECT_EQ(item.category, c.category) << c.lastWord;
        EXPECT_EQ(item.price, c.price) << c.lastWord;
        EXPECT_EQ(item.kind, c.kind) << c.lastWord;
        EXPECT_EQ(item.index, c.index) << c.lastWord;
        EXPECT_EQ(item.relatedId, c.related) << c.lastWord;
    }
    ItemRecord item;
    EXPECT_EQ(catalogue.GetItem(BuiltInId(0x0006EA8D), item), CatalogueResult::kNotFound);
}

TEST(CatalogueTest, EveryTableRowHasOneItem) {
    cItemDatabase catalogue;
    catalogue.BuildCatalog();
    struct {
        ItemCategory category;
        int rows;
    } const cases[] = {{kBodyItem, 5}, {kEngineItem, 15}, {kTiresItem, 5}};
    for (auto const& c : cases) {
        // Rows count from 0 without a gap. For the 5 bodies that means 0 to 4, and 5 finds
        // nothing.
        for (int row = 0; row < c.rows; ++row) EXPECT_TRUE(catalogue.FindByIndex(c.category, row)) << row;
        EXPECT_FALSE(catalogue.FindByIndex(c.category, c.rows));
    }
}

TEST(CatalogueTest, AnItemIsNeverReplaced) {
    cItemDatabase catalogue;
    UniqueId const id{{1, 2, 3, 4, 5, 6}};
    ItemRecord first, second, found;
    first.price = 10;
    second.price = 20;
    EXPECT_EQ(catalogue.AddItem(id, first), CatalogueResult::kOk);
    // The first item under an id stays. The second call reports that the id is taken and changes
    // nothing, so the price found is still 10.
    EXPECT_EQ(catalogue.AddItem(id, second), CatalogueResult::kAlreadyThere);
    EXPECT_EQ(catalogue.GetItem(id, found), CatalogueResult::kOk);
    EXPECT_EQ(found.price, 10);
}

TEST(CatalogueTest, ModsHaveNamesOfTheirOwn) {
    cItemDatabase catalogue;
    catalogue.BuildCatalog();
    // The search takes the name with the underscore, and the form with capitals and a space finds
    // nothing.
    EXPECT_EQ(catalogue.FindItemIdByName("radar_detector"), BuiltInId(0x0006EA8C));
    EXPECT_FALSE(catalogue.FindItemIdByName("Radar Detector"));
}

TEST(CatalogueTest, TheConsoleAddsItemsUnderTheFirstIds) {
    cItemDatabase catalogue;
    // Without a price the command adds nothing.
    catalogue.DebugCommand("catalog add jack");
    EXPECT_TRUE(catalogue.Items().empty());
    catalogue.DebugCommand("catalog add jack 25");
    catalogue.DebugCommand("catalog add spoon free");
    ASSERT_EQ(catalogue.Items().size(), 2u);
    // Console items have ids that are zero except for the last word, which is 2 for the first item
    // and 3 for the next.
    EXPECT_EQ(catalogue.FindItem({{0, 0, 0, 0, 0, 2}})->price, 25);
    EXPECT_EQ(catalogue.FindItem({{0, 0, 0, 0, 0, 3}})->name, "spoon");
}

}  // namespace
}  // namespace tarmavox
