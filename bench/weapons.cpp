// Rooms: game_app tile_city
// What a fight costs, in the game's own step in a town of dense streets. Wanted: a contact test under 2 us,
// the heaviest step under 1 ms, and no allocation by firing once a drive has settled.
#include <benchmark/benchmark.h>

#include "bench/allocations.h"
#include "bench/seconds.h"
#include "game/formats/tile_codes.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/world_objects.h"
#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/weapon_scenes/battlefield.h"

namespace tarmavox {
namespace {

constexpr int kEast = 900;

// In the middle of the town, where a street runs east.
Tile MainStreet() {
    Tile tile{61, 56};
    while (City().BuildMap[tile.x][tile.y] != 30) ++tile.y;
    return tile;
}

struct Town : Battlefield {
    Town() : Battlefield(platform::ProgramFolder().parent_path() / "data", Hour::kDay) {
        Enter(*TownCity());
        Put(*PlayerVehicle(), MainStreet().x + 0.5, MainStreet().y + 0.5, kEast);
        PlayerVehicle()->weaponsLinked = true;
        Step(20);
    }
};

void ContactTest(benchmark::State& state) {
    Town town;
    PlainObject bullet;
    RealVector const muzzle = ToReal(PlayerVehicle()->Position()) + RealVector{20, 3, 0};
    int stride = 0;
    for (auto _ : state) {
        SetPositionOf(bullet, muzzle + RealVector{5. * (++stride % 60), 0, 0});
        HitRecord* records;
        benchmark::DoNotOptimize(WeaponHost().HitTest(&bullet, &records));
    }
}
BENCHMARK(ContactTest);

// 150 slicks, 10 missiles, six linked guns that miss and 300 packs, against a step with none of them.
void HeaviestStep(benchmark::State& state) {
    Town town;
    IVehicle& car = *PlayerVehicle();
    Tile const street = MainStreet();
    constexpr int kSteps = 20;
    double const quiet = Seconds([&] { town.Step(kSteps); });

    for (int i = 0; i < 300; ++i)
        AboveCourse().SpawnAmmoPack(PackItem::kGasCan, 50,
                                    TileCentre({street.x - 50 + i % 100, 20 + i / 100}));
    auto const fire = [&](WeaponIdentity const& identity, int mounts, RealVector const& offset) {
        IWeaponSystem& weapon = **std::ranges::find(LoadedWeaponSystems(), identity.id,
                                                    [](auto* system) { return *system->GetWeaponTypeId(); });
        WeaponContextPtr const context(weapon.CreateContext());
        weapon.SetMountCount(mounts);
        context->SetLinked(1);
        context->SetDirection(1, 0, 0);
        SetPositionOf(*context, ToReal(car.Position()) + offset);
        weapon.Fire(context.get(), 0, mounts);
    };
    town.Arm(kMachineGun, 6);

    double heavy = 0;
    long allocated = 0;
    for (auto _ : state) {
        ResetWeaponSystems();
        Ammo().DebugCommand("ammo full");
        for (int i = 0; i < 150; ++i) fire(kOilSlick, 1, {40. + 4 * i, 0, 0});
        fire(kMissileLauncher, 10, {0, 6, 0});
        long const before = allocations;
        heavy += Seconds([&] { town.Fire(kSteps); });
        allocated = allocations - before;
    }
    state.counters["ms a step"] = 1000 * heavy / kSteps / state.iterations();
    state.counters["times a quiet one"] = heavy / state.iterations() / quiet;
    state.counters["objects"] = WorldObjects().Count();
    state.counters["allocations in the last second"] = allocated;
}
BENCHMARK(HeaviestStep)->Unit(benchmark::kMillisecond);

// A street full of oil, with a rival under fire on it, against the empty street. Half a core has 8 ms.
void PictureOfAFight(benchmark::State& state) {
    Town town;
    IVehicle& car = *PlayerVehicle();
    Tile const street = MainStreet();
    town.Look();
    double const quiet = Seconds([&] { town.Look(); });

    town.Arm(kOilSlick, 3);
    for (int step = 0; step < 75; ++step) {
        town.Put(car, street.x + 1 + step / 12., street.y + 0.5, kEast);
        town.Fire(1);
    }
    town.Put(car, street.x + 0.5, street.y + 0.5, kEast);
    town.Put(*CreateNewCar(CarFactory(), ComputerDriverFactory()), street.x + 2.5, street.y + 0.5, kEast);
    town.Arm(kMachineGun, 6);
    double fight = 0;
    for (auto _ : state) {
        town.Fire(1);
        fight += Seconds([&] { town.Look(); });
    }
    state.counters["ms a picture"] = 1000 * fight / state.iterations();
    state.counters["times a quiet one"] = fight / state.iterations() / quiet;
    state.counters["objects"] = WorldObjects().Count();
}
BENCHMARK(PictureOfAFight)->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
