/*
 * Takes a car apart into a CCarConfig, writes that to bytes, reads it back and builds a car from
 * the copy, comparing the two ends. Written and ReadBack keep the bytes in memory, so the tests
 * need no disk. The others send cut or altered bytes and items of the wrong kind down the same
 * path, or fill a description's weapon places by hand.
 */
#include "game/vehicles/parts/car_config.h"

#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

class CarConfigTest : public ProvingGround {
protected:
    CarConfigTest() {
        Build();
        PutCar({40, kRoadRow}, 0);
    }
    static Bytes Written(CCarConfig const& config) {
        ByteWriter out;
        config.Write(out);
        return out.Release();
    }
    static std::optional<CCarConfig> ReadBack(Bytes const& bytes) {
        ByteReader in(bytes);
        return CCarConfig::Read(in);
    }
};

TEST_F(CarConfigTest, ACarGoesThroughItsFileUnchanged) {
    car->name = "Thunder";
    car->odometer = 1230;
    car->fuel = 77;
    car->frame.SetZoneDamage(4, 33);
    car->engine.SetDamage(12);
    car->SetArmorItem(Catalogue().FindFirst(kArmorItem));
    car->InstallModById(Catalogue().FindItemIdByName("radar"));
    CCarConfig const config = DescribeCar(*car);
    EXPECT_GT(config.value, 1000);
    std::optional<CCarConfig> const copy = ReadBack(Written(config));
    ASSERT_TRUE(copy);

    // Another body is put in first, so that body 1 and its top speed of 160 can only come from the
    // copy.
    PutCar({40, kRoadRow}, 0, 3);
    BuildCar(*copy, *car);
    EXPECT_EQ(car->name, "Thunder");
    EXPECT_EQ(car->bodyType, 1);
    EXPECT_EQ(car->topSpeed, 160);
    EXPECT_EQ(car->odometer, 1230);
    EXPECT_EQ(car->fuel, 77);
    EXPECT_EQ(car->frame.ZoneDamage(4), 33);
    EXPECT_EQ(car->frame.GetDamage(), 33);
    EXPECT_EQ(car->engine.GetDamage(), 12);
    EXPECT_EQ(car->armor.MaxZoneDamage(), 50);
    EXPECT_TRUE(car->radar.IsActive());
}

TEST_F(CarConfigTest, ANamelessCarIsCalledByItsPlate) {
    struct {
        char const* plate;
        char const* name;
    } const cases[] = {{"", "Corvane 1"}, {"ROAD 66", "ROAD 66"}};
    for (auto const& c : cases) {
        CCarConfig config;
        config.plate = c.plate;
        std::optional<CCarConfig> const copy = ReadBack(Written(config));
        ASSERT_TRUE(copy);
        EXPECT_EQ(copy->name, c.name);
    }
}

TEST_F(CarConfigTest, ADamagedFileGivesNoCarOrOneThatCanBeBuilt) {
    Bytes const whole = Written(DescribeCar(*car));
    // Every proper prefix has to be refused, from no bytes at all to all but the last.
    for (std::size_t length = 0; length < whole.size(); ++length)
        ASSERT_FALSE(ReadBack(Bytes(whole.begin(), whole.begin() + length))) << length;
    // Counts and lengths that can't be true.
    for (std::uint32_t const number : {0xFFFFFFFFu, 0x7F7F7F7Fu, 0x80000000u}) {
        // The number is laid over four bytes at each offset, aligned or not, and on a fresh copy,
        // so that one place is wrong at a time. Reading may still succeed, and then BuildCar has
        // to get through whatever it was given.
        for (std::size_t at = 0; at + 4 <= whole.size(); ++at) {
            ByteWriter wrong;
            wrong.Put(whole);
            wrong.PatchU32Le(at, number);
            if (auto const config = ReadBack(wrong.Data())) BuildCar(*config, *car);
        }
    }
}

TEST_F(CarConfigTest, AnItemInThePlaceOfAnotherKindCountsAsUnknown) {
    CCarConfig config = DescribeCar(*car);
    int const body = car->bodyType, engine = car->engineType, tires = car->tireType;
    // What is a row of a table for them is the strength of armour.
    config.frame.id = config.engine.id = config.tires.id = Catalogue().FindFirst(kArmorItem);
    BuildCar(config, *car);
    EXPECT_EQ(car->bodyType, body);
    EXPECT_EQ(car->engineType, engine);
    EXPECT_EQ(car->tireType, tires);
}

TEST_F(CarConfigTest, GunsTakeTheMissilesPlacesWhenTheirOwnAreFull) {
    UniqueId const gun{{9, 9, 9, 9, 9, 1}}, missile{{9, 9, 9, 9, 9, 2}};
    ItemRecord item;
    item.category = kWeaponItem;
    item.kind = kAnyFrontMount;
    Catalogue().AddItem(gun, item);
    item.kind = kMissileMount;
    Catalogue().AddItem(missile, item);
    CCarConfig config;
    // One place each for the first two mounts. The first gun fills its own, the second finds that
    // full and takes mount 1, and the missile gets -1 because nothing is left.
    config.mounts = {1, 1, 0};
    EXPECT_EQ(config.AddWeapon(gun), 0);
    EXPECT_EQ(config.AddWeapon(gun), 1);
    EXPECT_EQ(config.weapons[1].mount, 1);
    EXPECT_EQ(config.AddWeapon(missile), -1);
}

}  // namespace
}  // namespace tarmavox
