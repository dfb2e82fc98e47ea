#include "game/weapons/ai_weapon.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/world_objects.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

struct Server : QuietServer {
    void PostEvent(ServerEvent const& event) override { events.push_back(event); }
    IDriver* FindPlayer(int) override { return nullptr; }
    std::vector<ServerEvent> Of(EventKind kind) const {
        std::vector<ServerEvent> found;
        std::ranges::copy_if(events, std::back_inserter(found),
                             [&](auto const& e) { return e.kind == kind; });
        return found;
    }
    std::vector<ServerEvent> events;
};

// The player's car stands on a road, the shooter a little west of it.
class AIWeaponTest : public testing::Test {
protected:
    AIWeaponTest() : before_(Above().server) {
        Above().server = &server;
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        auto city = FlatCity();
        LayRoad(*city, {10, 40}, {80, 40});
        SetCity(*city);
        BuildTerrain();
        BuildCellGrid();
        player = CreateNewCar(CarFactory(), PlayerDriverFactory());
        shooter = CreateNewCar(CarFactory(), ComputerDriverFactory());
        Put(*player, {44, 40});
        Put(*shooter, {42, 40});
        server.events.clear();
    }
    ~AIWeaponTest() override {
        WorldObjects().Clear();
        DestroyVehicle(shooter);
        DestroyVehicle(player);
        Above().server = before_;
    }
    static void Put(IVehicle& car, Tile tile) {
        car.UnlinkFromCell();
        PlaceVehicleOnTile(car, tile);
        car.LinkToCell();
    }
    void Fire(ComputerWeapon with, Vector3 const& direction = {1_fx, Fixed(), Fixed()}) {
        weapon.Fire({shooter->GetDriver()->driverId, with, 25, shooter->Position(), direction});
    }
    int StepsUntil(EventKind kind, int most) {
        for (int step = 0; step <= most; ++step) {
            if (!server.Of(kind).empty()) return step;
            weapon.Update();
        }
        return -1;
    }
    int Victim() const { return static_cast<int>(server.Of(EventKind::kVehicleHit).at(0).data[0]); }
    int Points() const { return static_cast<int>(server.Of(EventKind::kVehicleHit).at(0).data[2]); }

    TestModels models;
    Server server;
    CAIWeapon weapon;
    IVehicle* player;
    IVehicle* shooter;

private:
    IVehicleServer* before_;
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
    EXPECT_EQ(WorldObjects().CountAt({42, 40}) + WorldObjects().CountAt({43, 40}), 1);
    int const steps = StepsUntil(EventKind::kExplosion, 60);
    EXPECT_GT(steps, 35);
    EXPECT_LT(steps, 47);
    EXPECT_EQ(Victim(), player->GetDriver()->driverId);
    EXPECT_EQ(Points(), 25);
    EXPECT_EQ(server.Of(EventKind::kObjectRemoved).size(), 1u);
}

TEST_F(AIWeaponTest, ATrackingMissileFollowsThePlayer) {
    Fire(ComputerWeapon::kTrackingMissile, {Fixed(), Fixed(), 1_fx});
    Put(*player, {43, 37});
    EXPECT_GT(StepsUntil(EventKind::kVehicleHit, 200), 0);
}

TEST_F(AIWeaponTest, AMineSparesWhoDroppedItAndWaitsForOthers) {
    Fire(ComputerWeapon::kMine);
    EXPECT_EQ(StepsUntil(EventKind::kExplosion, 10), -1);
    Put(*shooter, {70, 40});
    EXPECT_EQ(StepsUntil(EventKind::kExplosion, 100), -1);
    EXPECT_EQ(WorldObjects().CountAt({41, 40}) + WorldObjects().CountAt({42, 40}), 1);
    Put(*player, {42, 40});
    EXPECT_GE(StepsUntil(EventKind::kVehicleHit, 3), 0);
    EXPECT_EQ(Victim(), player->GetDriver()->driverId);
}

TEST_F(AIWeaponTest, NobodyFillsTheCityWithMines) {
    for (int i = 0; i < 120; ++i) Fire(ComputerWeapon::kMine, {Fixed(), Fixed(), -1_fx});
    EXPECT_EQ(server.Of(EventKind::kObjectCreated).size(), 100u);
}

TEST(WorldObjectsTest, TheWorldIsARing) {
    CTarmavoxObjectInterface& object = WorldObjects().Create(174);
    double x, y, z;
    object.SetPosition(4096.5, 10, -4097);
    object.GetPosition(&x, &y, &z);
    EXPECT_EQ(x, -12287.5);
    EXPECT_EQ(z, 12287);
    object.SetRadius(-2);
    object.GetRadius(&x);
    EXPECT_GE(x, 0);
    object.Destroy();
    EXPECT_EQ(WorldObjects().Find(0), nullptr);
}

}  // namespace
}  // namespace tarmavox
