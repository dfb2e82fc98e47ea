/*
 * Fits items to a car, removes them again and checks the mounts, the ammunition, the cash and the
 * prices of service and repairs that result. The fixture adds a few weapons and one kind of round
 * with known prices to the shared catalogue, and replaces the weapon host by one with a known ammo
 * maximum. Each test then works on a fresh car, but the player, the catalogue and the mode stack
 * outlive it, so a test that depends on them sets or restores them itself.
 */
#include "game/career/car_service.h"

#include <gtest/gtest.h>

#include "game/career/player.h"
#include "game/catalogue/item_catalogue.h"
#include "game/events/game_modes.h"
#include "game/vehicles/upper_floors.h"
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {
namespace {

constexpr UniqueId kGun{{8, 8, 8, 8, 8, 1}}, kOtherGun{{8, 8, 8, 8, 8, 2}}, kMissiles{{8, 8, 8, 8, 8, 3}};
constexpr UniqueId kRounds{{8, 8, 8, 8, 8, 4}}, kLooseWeapon{{8, 8, 8, 8, 8, 5}};

// Each gun makes room for 100 rounds, so a car with both guns holds 200.
struct Weapons : QuietWeaponHost {
    int GetAmmoMaximum(UniqueId const& type) const override { return type == kRounds ? 100 : 0; }
};

class CarServiceTest : public testing::Test {
protected:
    CarServiceTest() {
        // The catalogue is built once for the whole program. From the second test on, the add
        // calls below find their ids taken and leave the first items as they are.
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        auto const add = [](UniqueId const& id, ItemCategory category, int kind, int price) {
            ItemRecord item;
            item.price = price;
            item.category = category;
            item.kind = kind;
            // Ties every weapon added here to the same rounds, so two different guns share one
            // ammo entry.
            if (category == kWeaponItem) item.relatedId = kRounds;
            Catalogue().AddItem(id, item);
        };
        add(kGun, kWeaponItem, kAnyFrontMount, 500);
        add(kOtherGun, kWeaponItem, kAnyFrontMount, 500);
        add(kMissiles, kWeaponItem, kMissileMount, 900);
        add(kLooseWeapon, kWeaponItem, kNoMount, 100);
        add(kRounds, kAmmoItem, 0, 3);
        // The previous host is kept for the destructor to put back. Otherwise the global pointer
        // would outlive weapons_ and point at a destroyed object.
        before_ = Above().weapons;
        Above().weapons = &weapons_;
        // Two places in all: the test with the loose weapons fits two of them and is refused the
        // third.
        car.mounts = {1, 1, 0};
    }
    ~CarServiceTest() override { Above().weapons = before_; }

    CCarConfig car;

private:
    Weapons weapons_;
    IVehicleWeaponHost* before_;
};

// The two guns fill both front places, so the missiles are refused until the second gun goes, and
// then take mount 1.
TEST_F(CarServiceTest, AMountIsFreeAgainWhenItsWeaponGoes) {
    EXPECT_TRUE(AddItem(car, kGun));
    EXPECT_TRUE(AddItem(car, kOtherGun));
    EXPECT_FALSE(AddItem(car, kMissiles));
    RemoveItem(car, kOtherGun);
    EXPECT_TRUE(AddItem(car, kMissiles));
    EXPECT_EQ(car.weapons.back().mount, 1);
}

TEST_F(CarServiceTest, NoCarHasMoreWeaponsThanMountsOrAnEngineAmongThem) {
    EXPECT_EQ(car.AddWeapon(Catalogue().FindFirst(kEngineItem)), -1);
    for (bool const fits : {true, true, false}) EXPECT_EQ(AddItem(car, kLooseWeapon), fits);
}

TEST_F(CarServiceTest, MoreThanACarHoldsMakesNoServiceCheaper) {
    car.tankSize = 200;
    // 900 in a tank of 200 would make the missing amount negative. The price has to stop at 0
    // instead of becoming a refund, and likewise for 150 rounds where 100 fit.
    car.gas = 900;
    EXPECT_EQ(GetServiceCost(car), 0);
    EXPECT_EQ(GetAmmoRefillPrice({.id = kRounds, .capacity = 100, .count = 150}), 0);
}

TEST_F(CarServiceTest, RoundsThatNoLongerFitAreSold) {
    Player().SetCash(0);
    AddItem(car, kGun);
    AddItem(car, kOtherGun);
    // Of 1000 rounds asked for, 200 fit. Each gun that goes leaves 100 too many, sold at 3 apiece,
    // so the cash rises from 0 to 300 and then to 600.
    AddItem(car, kRounds, 1000);
    EXPECT_EQ(car.ammo.front().count, 200);
    RemoveItem(car, kGun);
    EXPECT_EQ(car.ammo.front().count, 100);
    EXPECT_EQ(Player().GetCash(), 300);
    RemoveItem(car, kOtherGun);
    EXPECT_EQ(car.ammo.front().count, 0);
    EXPECT_EQ(Player().GetCash(), 600);
}

TEST_F(CarServiceTest, ARepairCostsItsShareOfThePriceAndALittleMore) {
    UniqueId const body = Catalogue().FindFirst(kBodyItem);
    int const price = Catalogue().FindItem(body)->price;
    struct {
        int maximum;
        std::array<int, kZoneCount> damage;
        int percent, cost;
    } const cases[] = {{50, {10, 20}, 10, static_cast<int>(price * 1.11 * 30 / 300)},
                       {50, {2}, 0, 0},
                       {0, {5}, 0, 0},
                       {1, {600'000}, 10'000'000, static_cast<int>(price * 1.11)}};
    for (auto const& c : cases) {
        CCarConfig::ZonedPart const frame{body, c.maximum, c.damage};
        EXPECT_EQ(GetDamagePercent(frame), c.percent);
        EXPECT_EQ(GetRepairPrice(frame), c.cost);
    }
}

TEST_F(CarServiceTest, AServicedCarNeedsNothing) {
    car.tankSize = 200;
    car.gas = 50;
    // The 150 missing from the tank cost 30, so whatever comes on top further down is the price of
    // the worn tires.
    EXPECT_EQ(GetServiceCost(car), 30);
    AddItem(car, Catalogue().FindFirst(kTiresItem));
    car.tires.damage = car.tires.maximum;
    EXPECT_GT(GetServiceCost(car), 30);
    int const wornValue = car.value;
    ServiceAll(car);
    EXPECT_EQ(GetServiceCost(car), 0);
    EXPECT_GE(car.value, wornValue);
}

TEST_F(CarServiceTest, ABodyIsChosenOnlyWhereCarsAreMade) {
    UniqueId const body = Catalogue().FindFirst(kBodyItem);
    EXPECT_FALSE(SetFrame(car, body));
    EXPECT_FALSE(AddItem(car, body));
    // The same call that was refused above succeeds while the factory is the current mode. The
    // mode is popped again because the stack is shared with other tests.
    ModeStack().push_back(GameMode::CarFactory);
    EXPECT_TRUE(SetFrame(car, body));
    ModeStack().pop_back();
    EXPECT_TRUE(HasItem(car, body));
    EXPECT_GT(GetWeaponCapacity(car), 0);
}

}  // namespace
}  // namespace tarmavox
