/*
 * Runs an ammunition manager as host and as guest, and checks which packs lie in the city and what
 * the player's car holds. Packs enter through Update, a wreck, a direct spawn, a posted event or a
 * snapshot; they leave through host-side claims or removal events. The tests switch roles through
 * the shared rules object, which the manager consults while it runs. Packs are compared by value,
 * so place, kind and amount together tell which one is meant.
 */
#include "game/weapons/ammo/ammo_manager.h"

#include "game/world/course/course.h"
#include "game/world/mover_flags.h"
#include "tests/stand_ins/quiet_world.h"
#include "tests/weapons/range.h"

namespace tarmavox {
namespace {

constexpr UniqueId kPeas{{1, 1, 1, 1, 1, 1}}, kBeans{{2, 2, 2, 2, 2, 2}};
// Each size starts with its amount and the number of such packs the city should have. That makes 2
// + 1 + 0 = 3 packs of peas; the size of 200 isn't placed by Update, but a wreck can drop it.
constexpr AmmoTypeDesc kPeaType{kPeas, "Pea", "", 0, 400, 3, {{25, 2, 406}, {100, 1, 406}, {200, 0, 406}}};

struct GameRules : QuietCourseHost {
    bool IsGuest() const override { return guest; }
    int GetPackageInterval() const override { return interval; }
    bool guest = false;
    int interval = 0;
};

class AmmoTest : public Range {
protected:
    AmmoTest() {
        SetCourseHost(&rules);
        Course().Build();
        // The type must be known before the car gets its slots, because Peas() takes the last slot
        // to be that of the peas.
        ammo.RegisterAmmoType(kPeaType);
        ammo.CreateAmmoSlots(*player);
    }
    // The rules die with the fixture, so the global host must stop pointing to them.
    ~AmmoTest() override { SetCourseHost(&quietCourseHost); }

    int& Peas() { return player->ammoSlots.back().count; }
    int Count() const { return static_cast<int>(ammo.Packs().size()); }
    static AmmoPack PackAt(Tile tile, int amount = 25, UniqueId const& kind = kPeas) {
        return {TileCentre(tile), kind, amount};
    }
    // As posted by the car's own driver.
    void Hear(EventKind kind, AmmoPack const& pack, int driverId, Poster poster) {
        ServerEvent event = PackEvent{pack, driverId}.ToEvent(kind);
        event.origin = static_cast<std::uint32_t>(driverId);
        ammo.HandleEvent(event, poster);
    }

    GameRules rules;
    AmmoManager ammo;
};

TEST_F(AmmoTest, ATypeKeepsItsFirstRegistrationAndOnlySizesThatHoldSomething) {
    ammo.RegisterAmmoType({kPeas, "Other", "", 0, 7, 0, {}});
    // Only {4, 1} and {6, 1} survive: 0 and -3 hold nothing, and the second size of 4 repeats the
    // first. Had {4, 5} won, beans would add 6 packs to the count below instead of 2.
    ammo.RegisterAmmoType(
        {kBeans, nullptr, nullptr, 0, 9, 77, {{0, 1, 1}, {-3, 1, 1}, {4, 1, 1}, {4, 5, 1}, {6, 1, 1}}});
    EXPECT_EQ(ammo.GetAmmoMaximum(kPeas), 400);
    ASSERT_EQ(ammo.Kinds().size(), 5u);
    EXPECT_EQ(ammo.Kinds()[1].id, kBeans);
    EXPECT_EQ(ammo.Kinds()[1].sizes.size(), 2u);
    EXPECT_EQ(ammo.CountAmmoPacks(), 3 + 2 + 13 + 12 + 11);
}

TEST_F(AmmoTest, EachStrategyMakesUpForMissingPacksAtItsOwnPace) {
    // A share is rounded up: 0.3 of two packs is 0.6 and 0.3 of one is 0.3, and both become one
    // pack. A size with no packs stays at none.
    ammo.DebugCommand("ammo frequency 0.3");
    // Peas 1 + 1, armour 3 + 1 + 1, wrenches 3 + 1, gas 3 + 1.
    constexpr int kAll = 15;
    for (auto const& [strategy, inOnePass] : {std::pair{0, 0}, {1, 1}, {2, 4}, {7, 4}, {3, kAll}}) {
        ammo.RemoveAllAmmoPacks();
        ammo.SetStrategy(strategy);
        ammo.Update();
        // The integer division allows no deviation for 0, 1 and 4, and one pack for 15. The
        // further updates after the loop must make up for a pack that this pass missed.
        EXPECT_NEAR(Count(), inOnePass, inOnePass / 8) << strategy;
    }
    for (int step = 0; step < 20; ++step) ammo.Update();
    EXPECT_EQ(Count(), kAll);
}

TEST_F(AmmoTest, PacksComeAfterTheIntervalAndNeverFromAGuest) {
    rules.interval = 2;
    // An interval of 2 takes forty updates, and the fortieth places the first packs. The guest
    // below gets fifty, so it isn't just too early for him.
    for (int step = 0; step < 39; ++step) ammo.Update();
    EXPECT_EQ(Count(), 0);
    ammo.Update();
    EXPECT_GT(Count(), 0);
    EXPECT_EQ(std::ssize(server.Of(EventKind::kAmmoPackPlaced)), Count());
    ammo.RemoveAllAmmoPacks();
    rules.guest = true;
    for (int step = 0; step < 50; ++step) ammo.Update();
    EXPECT_EQ(Count(), 0);
}

TEST_F(AmmoTest, AWreckScattersItsAmmunitionInTheLargestPacks) {
    // 370 is 200 + 100 + 25 + 25 with 20 left over, which is less than the smallest pack and is
    // lost.
    Peas() = 370;
    ammo.DropVehicleAmmo(*player);
    std::vector<int> amounts;
    for (AmmoPack const& pack : ammo.Packs()) {
        amounts.push_back(pack.amount);
        for (Fixed const off : {pack.place.x - player->Position().x, pack.place.z - player->Position().z})
            EXPECT_TRUE(Abs(off) >= 20_fx && Abs(off) <= 80_fx);
    }
    EXPECT_EQ(amounts, (std::vector{200, 100, 25, 25}));
}

TEST_F(AmmoTest, TheHostGivesAPackOnceAndOnlyWhatItHolds) {
    ammo.SpawnAmmoPack(PackAt({30, 40}, 25));
    ammo.SpawnAmmoPack(PackAt({30, 40}, 100));
    auto const claim = [&](AmmoPack const& pack, int driverId, Poster poster) {
        Hear(EventKind::kAmmoPackClaim, pack, driverId, poster);
    };
    claim(PackAt({30, 40}, 200), IdOf(player), Poster::kThisProgram);
    claim(PackAt({31, 40}, 100), IdOf(player), Poster::kThisProgram);
    // This claim doesn't go through Hear, so its origin isn't set to the driver it names, and it
    // must fail although the pack exists.
    ammo.HandleEvent(PackEvent{PackAt({30, 40}, 100), 777}.ToEvent(EventKind::kAmmoPackClaim),
                     Poster::kGuest);
    EXPECT_EQ(Count(), 2);
    claim(PackAt({30, 40}, 100), IdOf(player), Poster::kThisProgram);
    // The pack is gone by now, and the one of 25 in the same place mustn't be given instead.
    claim(PackAt({30, 40}, 100), 777, Poster::kGuest);
    EXPECT_EQ(Peas(), 100);
    EXPECT_EQ(ammo.Packs(), std::vector{PackAt({30, 40}, 25)});
    claim(PackAt({30, 40}, 25), 777, Poster::kGuest);
    EXPECT_EQ(Peas(), 100);
    ASSERT_EQ(server.Of(EventKind::kAmmoPackCollected).size(), 2u);
    EXPECT_EQ(PackEvent::From(server.Of(EventKind::kAmmoPackCollected)[1]).driverId, 777);
    EXPECT_EQ(server.Of(EventKind::kAmmoPackRemoved).size(), 2u);
}

TEST_F(AmmoTest, AGuestBelievesOnlyTheHostAndOnlyOfPacksThatExist) {
    rules.guest = true;
    AmmoPack const pack = PackAt({30, 40});
    // One pack remains of all these postings: 26 is no size of peas, beans aren't registered and
    // column 400 is off the map. The first pack is posted again below and mustn't lie there twice.
    for (AmmoPack const& placed :
         {pack, PackAt({30, 40}, 26), PackAt({30, 40}, 25, kBeans), PackAt({400, 40})})
        Hear(EventKind::kAmmoPackPlaced, placed, 5, Poster::kGuest);
    Hear(EventKind::kAmmoPackPlaced, pack, IdOf(player), Poster::kThisProgram);
    Hear(EventKind::kAmmoPackClaim, pack, IdOf(player), Poster::kThisProgram);
    Hear(EventKind::kAmmoPackCollected, pack, IdOf(player), Poster::kGuest);
    Hear(EventKind::kAmmoPackCollected, PackAt({30, 40}, 399), IdOf(player), Poster::kHost);
    Hear(EventKind::kAmmoPackRemoved, pack, 5, Poster::kGuest);
    EXPECT_EQ(Count(), 1);
    EXPECT_EQ(Peas(), 0);

    // 390 + 25 would be 415, so the slot stops at its maximum of 400.
    Peas() = 390;
    Hear(EventKind::kAmmoPackCollected, pack, IdOf(player), Poster::kHost);
    Hear(EventKind::kAmmoPackRemoved, pack, IdOf(player), Poster::kHost);
    EXPECT_EQ(Count(), 0);
    EXPECT_EQ(Peas(), 400);
}

TEST_F(AmmoTest, NoTwoPacksShareASerial) {
    ammo.SpawnAmmoPack(PackAt({30, 40}));
    // So many packs come and go that the serials can come round to that of the first pack, which
    // still lies there. The new pack must then get another one, or PickUpAmmoPack would find the
    // wrong pack.
    for (int i = 0; i < 0x7FFF; ++i) {
        ammo.SpawnAmmoPack(PackAt({31, 40}));
        Hear(EventKind::kAmmoPackRemoved, PackAt({31, 40}), 5, Poster::kHost);
    }
    ASSERT_TRUE(ammo.SpawnAmmoPack(PackAt({31, 40}, 100)));
    for (Tile const tile : {Tile{30, 40}, Tile{31, 40}}) {
        CellItem const& item = *CellAt(tile).movers;
        EXPECT_TRUE(item.flags & MoverFlag::kAmmoPack);
        ammo.PickUpAmmoPack(item.owner, *player);
        EXPECT_EQ(PackEvent::From(server.events.back()).pack.place, TileCentre(tile));
    }
}

TEST_F(AmmoTest, ASnapshotGivesAnotherManagerTheSamePacksAndACutOneSomeOfThem) {
    ammo.RegisterAmmoType({kBeans, "Bean", "", 0, 9, 1, {{4, 1, 404}}});
    std::vector const known{PackAt({30, 40}), PackAt({30, 40}), PackAt({33, 41}, 200),
                            PackAt({35, 40}, 50, KindOfItem(PackItem::kGasCan))};
    ammo.SpawnAmmoPack(PackAt({20, 40}, 4, kBeans));
    for (AmmoPack const& pack : known) ammo.SpawnAmmoPack(pack);
    ByteWriter out;
    ammo.SendAmmoPacks(out);

    AmmoManager other;  // it knows no beans
    other.RegisterAmmoType(kPeaType);
    // Every cut is read into the same manager, so each snapshot has to replace the packs of the
    // one before. What arrives must be the beginning of the known list, in order and with both
    // equal packs kept.
    for (std::size_t length = 0; length <= out.Size(); ++length) {
        ByteReader in(std::span(out.Data()).first(length));
        other.ReceiveAmmoPacks(in);
        EXPECT_EQ(in.Ok(), length == out.Size());
        std::vector const packs = other.Packs();
        ASSERT_LE(packs.size(), known.size());
        EXPECT_TRUE(std::equal(packs.begin(), packs.end(), known.begin())) << length;
    }
    EXPECT_EQ(other.Packs(), known);
}

}  // namespace
}  // namespace tarmavox
