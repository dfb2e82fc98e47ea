/*
 * Builds each car file in memory, reads it back as chunks and then as a car record, and checks
 * that record against the item catalogue and the list of skins. The catalogue is shared and has to
 * be filled before the first lookup. Each step relies on the one before, so a file that can't be
 * read ends the test at once.
 */
#include "content/cars_for_sale.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "content/textures/skins.h"
#include "game/career/career_file.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/parts/car_tables.h"

namespace content {
namespace {

TEST(CarsForSaleTest, EveryCarHasPartsThatFitAndPaintThatExists) {
    using namespace tarmavox;
    if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
    constexpr char const* kSkinFolders[] = {"compact", "sport", "sedan", "van", "race"};
    for (Maker const& maker : CarMakers()) {
        SCOPED_TRACE(maker.file);
        auto const file = KIFF::FromBytes(maker.make());
        ASSERT_TRUE(file && file->IsComplete());
        EXPECT_EQ(file->Chunks().front().id, "CAR "_tag);
        // The first chunk just marks the kind of file, so the record starts at the second.
        ChunkRun chunks = std::span(file->Chunks()).subspan(1);
        auto const car = ReadCarRecord(chunks);
        ASSERT_TRUE(car);
        EXPECT_EQ("games/new cars/" + car->plate + ".car", maker.file);
        EXPECT_LE(car->plate.size(), 7u);
        EXPECT_GT(car->value, 0);

        ItemRecord const *const body = Catalogue().FindItem(car->frame.id), *const engine =
                                                                                Catalogue().FindItem(
                                                                                    car->engine.id);
        ASSERT_TRUE(body && engine && Catalogue().FindItem(car->tires.id));
        EXPECT_EQ(engine->relatedId, car->frame.id);
        // The body's index picks the folder and must lie in 0 to 4: index 2 gives
        // games/skins/sedan/ and the skin's name.
        std::string const skin = std::string("games/skins/") + kSkinFolders[body->index] + "/" + car->skin;
        EXPECT_TRUE(std::ranges::any_of(SkinFiles(), [&](SkinFile const& known) {
            return known.file == skin;
        })) << skin;
    }
}

}  // namespace
}  // namespace content
