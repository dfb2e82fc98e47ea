/*
 * Hits a car with hand-made damage records and compares what is left of its parts, its driver's
 * life and the events that reached the server. The first two tests need no world: they check the
 * arithmetic of a single part and of the split between zones. CarDamageTest sends shots through
 * TakeDamage or through ReportDamage, whose event can be delivered again. CarMakingTest checks the
 * numbers that a car gets from its parts, and its gears.
 */
#include "game/vehicles/parts/damage_events.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

TEST(WeaponTargetTest, WhatDoesNotFitIsPassedOn) {
    CWeaponTargetInterface target;
    target.SetMaxDamage(100);
    target.SetDamage(90);
    // From 90 only 10 fit below the maximum of 100, so 15 come back. Repair likewise returns the
    // 90 it had no use for.
    EXPECT_EQ(target.AddDamage(25), 15);
    EXPECT_EQ(target.GetDamage(), 100);
    target.SetDamage(30);
    EXPECT_EQ(target.Repair(120), 90);
    EXPECT_EQ(target.GetDamage(), 0);
    // With a maximum of zero nothing fits, and the percentage is 0 instead of a division by zero.
    target.SetMaxDamage(0);
    EXPECT_EQ(target.AddDamage(5), 5);
    EXPECT_EQ(target.GetDamagePercent(), 0);
}

TEST(CarPartsTest, AHitFallsOnTheSideThatItCameFrom) {
    // A car heading along +x (900), hit from a direction given relative to it.
    struct {
        int relative;
        int zone, share, otherZone, otherShare;
    } const cases[] = {
        {0, 0, 50, 5, 50},    {300, 0, 100, 1, 0},  {601, 1, 51, 2, 49},
        {1800, 3, 50, 2, 50}, {3590, 5, 100, 0, 0},
    };
    for (auto const& c : cases) {
        // Angles are tenths of a degree from +z towards +x, so adding the heading of 900 turns a
        // relative direction into one of the world. The two shares in each row add up to 100. Dead
        // ahead is the border of zones 0 and 5, while at 3590, one degree away, all of it falls on
        // 5.
        auto const [s, cosine] = SinCos(Fixed::FromInt(c.relative + 900));
        DamageRecord record;
        record.amount = 100;
        record.impact = {s.ToDouble(), 0, cosine.ToDouble()};
        EXPECT_EQ(ComputeZoneShare(900, record, c.zone), c.share) << c.relative;
        EXPECT_EQ(ComputeZoneShare(900, record, c.otherZone), c.otherShare) << c.relative;
    }
}

class CarDamageTest : public ProvingGround {
protected:
    CarDamageTest() {
        Build();
        PutCar({40, kRoadRow}, 0);
    }
    // From straight ahead, clear of the border of two zones.
    DamageRecord Shot(int amount) {
        auto const [s, c] = SinCos(300_fx);
        DamageRecord record;
        record.damageClass = DamageClass::kWeapon;
        record.cause = DamageCause::kMachineGun;
        record.amount = amount;
        record.victim = driver.driverId;
        record.attacker = 99;
        record.impact = {s.ToDouble(), 0, c.ToDouble()};
        return record;
    }
};

TEST_F(CarDamageTest, ArmourThenFrameThenEngineTakeAShot) {
    DamageRecord shot = Shot(30);
    car->TakeDamage(shot);
    EXPECT_EQ(car->frame.ZoneDamage(0), 15) << "a frame wears half of what it absorbs";
    EXPECT_EQ(car->engine.GetDamage(), 0);

    // The frame has room for 10 more: it takes 10 of the 30 and wears 5, which makes 95, and the
    // other 20 reach the engine.
    car->frame.SetZoneDamage(0, 90);
    shot = Shot(30);
    car->TakeDamage(shot);
    EXPECT_EQ(car->frame.ZoneDamage(0), 95);
    EXPECT_EQ(car->engine.GetDamage(), 20);

    car->SetArmorItem(Catalogue().FindFirst(kArmorItem));
    shot = Shot(30);
    car->TakeDamage(shot);
    EXPECT_EQ(car->armor.ZoneDamage(0), 10);
    EXPECT_EQ(car->frame.ZoneDamage(0), 95);
}

TEST_F(CarDamageTest, ShieldsAndCheatsKeepThePartsWhole) {
    Rules().playerDamage = false;
    DamageRecord shot = Shot(50);
    car->TakeDamage(shot);
    // The rule is put back before the second half, or the shield there would have nothing to
    // prove.
    Rules().playerDamage = true;
    EXPECT_EQ(car->frame.GetDamage(), 0);

    car->InstallModById(Catalogue().FindItemIdByName("shield"));
    car->shields.Activate();
    shot = Shot(50);
    car->TakeDamage(shot);
    EXPECT_EQ(car->frame.GetDamage(), 0);
}

TEST_F(CarDamageTest, ACarWithoutAnEngineDiesAndComesBack) {
    DamageRecord shot = Shot(5000);
    car->TakeDamage(shot);
    EXPECT_EQ(car->life, Life::kDying);
    ASSERT_EQ(server.Count(EventKind::kKill), 1);
    EXPECT_EQ(server.events.back().data[2], 99u);
    shot = Shot(10);
    car->TakeDamage(shot);
    EXPECT_EQ(server.Count(EventKind::kKill), 1) << "nobody dies twice";

    Drive(5);
    EXPECT_EQ(car->life, Life::kDead);
    // Firing is how a dead driver gets his next life. The 3 left in the tank shows that he starts
    // it with a full one.
    car->fuel = 3;
    car->FireCurrentWeapon();
    EXPECT_TRUE(car->IsAlive());
    EXPECT_EQ(driver.lifeclock, 1);
    EXPECT_EQ(car->engine.GetDamage(), 0);
    EXPECT_EQ(car->fuel, car->tankSize);
    EXPECT_EQ(car->GetTile(), Above().career->StartTile());
    driver.throttle = 50;
    Drive(40);
    EXPECT_GT(car->speed, 40);
}

TEST_F(CarDamageTest, TheKillerIsNamed) {
    struct {
        // The driver's own id is 7, so a hit by 7 is his own and names 0 as the killer.
        int attacker, killer;
        KillKind kind;
    } const cases[] = {{42, 42, KillKind::kByOther}, {7, 0, KillKind::kOwnHit}};
    for (auto const& c : cases) {
        PutCar({40, kRoadRow}, 0);
        DamageRecord shot = Shot(5000);
        shot.attacker = c.attacker;
        car->ReportDamage(shot);
        ASSERT_EQ(server.events.back().kind, EventKind::kKill);
        EXPECT_EQ(server.events.back().data[1], 7u);
        EXPECT_EQ(server.events.back().data[2], static_cast<std::uint32_t>(c.killer));
        EXPECT_EQ(server.events.back().data[3], static_cast<std::uint32_t>(c.kind));
    }
}

TEST_F(CarDamageTest, AHitOnAnEarlierLifeDoesNotCount) {
    car->ReportDamage(Shot(40));
    int const damage = car->frame.GetDamage();
    EXPECT_EQ(damage, 20);
    ServerEvent late = server.events.back();
    // The event was sent in the life before. With the clock one further, its delivery must change
    // nothing.
    ++driver.lifeclock;
    ReceiveVehicleHit(late);
    EXPECT_EQ(car->frame.GetDamage(), damage);
}

TEST_F(CarDamageTest, RepairsGoToTheEngineFirst) {
    car->engine.SetDamage(10);
    car->tires.SetDamage(5);
    car->frame.SetZoneDamage(2, 40);
    // Ten go to the engine, five to the tires and the last fifteen to the frame, from 40 down to
    // 25. The next 30 find only those 25 and hand back 5.
    EXPECT_EQ(car->Repair(30), 0);
    EXPECT_EQ(car->engine.GetDamage(), 0);
    EXPECT_EQ(car->tires.GetDamage(), 0);
    EXPECT_EQ(car->frame.GetDamage(), 25);
    EXPECT_EQ(car->Repair(30), 5);
}

TEST_F(CarDamageTest, OilTakesTheGripUnlessTheTiresAreSpiked) {
    DamageRecord oil = Shot(1);
    oil.cause = DamageCause::kOilSlick;
    car->SetTireType(4);
    car->TakeDamage(oil);
    EXPECT_EQ(car->spinOutTimer, 0_fx);
    car->SetTireType(0);
    car->TakeDamage(oil);
    EXPECT_EQ(car->spinOutTimer, 5_fx);
    EXPECT_EQ(car->frame.GetDamage(), 0);
    driver.throttle = 50;
    // Five seconds are a hundred steps: after 99 the slide still lasts, after 101 it is over.
    Drive(99);
    EXPECT_GT(car->spinOutTimer, 0_fx);
    Drive(2);
    EXPECT_EQ(car->spinOutTimer, 0_fx);
}

TEST_F(CarDamageTest, ACarOnOilThrowsScrapOnlyWhenItsSlideBegins) {
    struct : QuietWeaponHost {
        void ThrowDebris(Vector3 const&, Vector3 const&, int, int) override { ++bursts; }
        int bursts = 0;
    } weapons;
    // The new host is a local object, so the former one has to be back in place before the test
    // ends.
    IVehicleWeaponHost* const silence = std::exchange(Above().weapons, &weapons);
    DamageRecord oil = Shot(1);
    oil.cause = DamageCause::kOilSlick;
    for (int step = 0; step < 3; ++step) car->TakeDamage(oil);
    EXPECT_EQ(weapons.bursts, 1);
    Above().weapons = silence;
}

TEST_F(CarDamageTest, ShieldsDrainABatteryAndGoOutWithIt) {
    car->ammoSlots.push_back({6, 100, 100, kBatteryPackId});
    car->InstallModById(Catalogue().FindItemIdByName("shield"));
    car->InstallModById(Catalogue().FindItemIdByName("shield"));
    EXPECT_EQ(car->mods.size(), 1u);
    car->shields.Activate();
    Drive(11);
    EXPECT_EQ(car->ammoSlots[0].count, 4);
    // The count ends at zero, and that is what takes the shields down.
    Drive(40);
    EXPECT_EQ(car->ammoSlots[0].count, 0);
    EXPECT_FALSE(car->shields.IsActive());
}

class CarMakingTest : public ProvingGround {
protected:
    CarMakingTest() {
        Build();
        PutCar({10, kRoadRow}, 900);
    }
};

TEST_F(CarMakingTest, PartsComeFromTheirTables) {
    EXPECT_EQ(car->baseGrip, 12);
    EXPECT_EQ(car->topSpeed, 160);
    EXPECT_EQ(car->gears.count, 5);
    EXPECT_EQ(car->weight, 2833);
    car->EquipStockParts(3);
    EXPECT_EQ(car->engineType, 9);
    EXPECT_EQ(car->tireType, 2);
    EXPECT_EQ(car->frame.carryCapacity, 20);
    EXPECT_EQ(car->weight, 6000);
    car->ApplySpec(NamedVehicleSpecs()[4]);
    EXPECT_EQ(car->baseGrip, 12) << "a description has no tires";
    EXPECT_EQ(car->name, "Delivery truck");
    EXPECT_EQ(car->GetModel()->ModelId(), 422);
}

// Each speed is the throttle's percentage of 160. A gear lasts up to and including the speed where
// it changes, so 80 is still gear 2. Above the first gear the numbers fit a climb from 2500 to
// 4500 within each: 32 is 2 of the 25 between 30 and 55, and 2500 + 2000 * 2 / 25 = 2660. The last
// gear has no next one and goes on past 4500.
TEST_F(CarMakingTest, TheGearFollowsTheSpeed) {
    // A car that does 160, its gears changing at 30, 55, 80, 100 and 120.
    struct {
        double throttle;
        int speed, gear, rpm;
    } const cases[] = {
        {100, 160, 4, 6500}, {50, 80, 2, 4500}, {20, 32, 1, 2660},
        {10, 16, 0, 2400},   {0, 0, 0, 1000},   {35, 56, 2, 2580},
    };
    for (auto const& c : cases) {
        driver.throttle = c.throttle;
        // Enough steps for the speed to settle, whether it rises or falls from the case before.
        Drive(110);
        car->UpdateEngine();
        EXPECT_EQ(car->speed, c.speed);
        EXPECT_EQ(car->GetGear(), c.gear) << c.speed;
        EXPECT_EQ(car->rpm, c.rpm) << c.speed;
    }
}

}  // namespace
}  // namespace tarmavox
