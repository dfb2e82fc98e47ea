/*
 * Shoots with the weapons of a computer driver and reads what came of it from the events that the
 * server of Range has recorded. Fire makes one shot from the rival's place, by default along x
 * toward the player; StepsUntil then drives weapon.Update until an event appears. Events pile up
 * during a test, so a later check sees the earlier ones too unless they are cleared.
 */
#include "game/weapons/ai_weapon.h"

#include "tests/weapons/range.h"

namespace tarmavox {
namespace {

// The rival shoots; he stands a little west of the player.
class AIWeaponTest : public Range {
protected:
    void Fire(ComputerWeapon with, Vector3 const& direction = {1_fx, Fixed(), Fixed()}) {
        weapon.AutoFire({rival->GetDriver()->driverId, with, 25, rival->Position(), direction});
    }
    // Looks before each update, so 0 means the event was there already and n means that n updates
    // brought it. It gives -1 after most + 1 updates, and what the last of them raises goes
    // unseen.
    int StepsUntil(EventKind kind, int most) {
        for (int step = 0; step <= most; ++step) {
            if (!server.Of(kind).empty()) return step;
            weapon.Update();
        }
        return -1;
    }
    int Victim() const { return static_cast<int>(server.Of(EventKind::kVehicleHit).at(0).data[0]); }
    int Points() const { return static_cast<int>(server.Of(EventKind::kVehicleHit).at(0).data[2]); }

    CAIWeapon weapon;
};

TEST_F(AIWeaponTest, TheGunHitsAtOnceWhatStandsInItsWay) {
    Fire(ComputerWeapon::kMachineGun);
    EXPECT_EQ(Victim(), player->GetDriver()->driverId);
    EXPECT_EQ(Points(), 10);
    EXPECT_EQ(server.Of(EventKind::kSmokePuff).size(), 1u);
    server.events.clear();
    Fire(ComputerWeapon::kMachineGun, {Fixed(), Fixed(), 1_fx});
    EXPECT_TRUE(server.Of(EventKind::kVehicleHit).empty());
}

TEST_F(AIWeaponTest, AMissileFliesTenFeetInAStepAndExplodes) {
    Put(*player, {50, 40});
    Fire(ComputerWeapon::kDumbfireMissile);
    WorldObjects().Step();
    EXPECT_EQ(WorldObjects().CountAt({42, 40}) + WorldObjects().CountAt({43, 40}), 1);
    int const steps = StepsUntil(EventKind::kExplosion, 60);
    // 36 to 46 steps pass, which at ten feet each is 360 to 460 feet of flight.
    EXPECT_GT(steps, 35);
    EXPECT_LT(steps, 47);
    EXPECT_EQ(Victim(), player->GetDriver()->driverId);
    EXPECT_EQ(Points(), 25);
    EXPECT_EQ(server.Of(EventKind::kObjectRemoved).size(), 1u);
    EXPECT_EQ(std::ssize(server.Of(EventKind::kObjectState)), steps) << "the others see it fly";
}

TEST_F(AIWeaponTest, ATrackingMissileFollowsThePlayer) {
    Fire(ComputerWeapon::kTrackingMissile, {Fixed(), Fixed(), 1_fx});
    Put(*player, {43, 37});
    EXPECT_GT(StepsUntil(EventKind::kVehicleHit, 200), 0);
}

TEST_F(AIWeaponTest, AMineSparesWhoDroppedItAndWaitsForOthers) {
    Fire(ComputerWeapon::kMine);
    // Here -1 is the wanted result: eleven updates pass without an explosion while the rival is
    // still beside his mine.
    EXPECT_EQ(StepsUntil(EventKind::kExplosion, 10), -1);
    Put(*rival, {70, 40});
    EXPECT_EQ(StepsUntil(EventKind::kExplosion, 100), -1);
    WorldObjects().Step();
    EXPECT_EQ(WorldObjects().CountAt({41, 40}) + WorldObjects().CountAt({42, 40}), 1);
    Put(*player, {42, 40});
    EXPECT_GE(StepsUntil(EventKind::kVehicleHit, 3), 0);
    EXPECT_EQ(Victim(), player->GetDriver()->driverId);
}

TEST_F(AIWeaponTest, NobodyFillsTheCityWithMines) {
    for (int i = 0; i < 120; ++i) Fire(ComputerWeapon::kMine, {Fixed(), Fixed(), -1_fx});
    // Twenty of the 120 shots create nothing.
    EXPECT_EQ(server.Of(EventKind::kObjectCreated).size(), 100u);
}

}  // namespace
}  // namespace tarmavox
