// Rooms: game_app tile_city
// All the oil that eight players may have, in a street and in a meadow, against the same places when dry.
// Wanted: 45 pictures a second from everywhere, that is 22 ms for a picture and what it bears of the steps.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

#include "game/app/drive/smooth_motion.h"
#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/weapons/objects/world_objects.h"
#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/weapon_scenes/battlefield.h"

namespace tarmavox {
namespace {

constexpr int kPlayers = 8, kPuddlesOfEach = 400, kEast = 900;

// The machine's other work doesn't count.
double WorkMs(auto action) {
    auto const now = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
    };
    double const start = now();
    action();
    return now() - start;
}

// In the middle of the town, where a street runs east.
Tile MainStreet() {
    Tile tile{61, 56};
    while (City().BuildMap[tile.x][tile.y] != 30) ++tile.y;
    return tile;
}
constexpr Tile kMeadow{50, 8};

struct Costs {
    double step = 0, picture = 0;
};

class Fight : public Battlefield {
public:
    Fight() : Battlefield(platform::ProgramFolder().parent_path() / "data", Hour::kDay) {
        Enter(*TownCity());
        for (int i = 1; i < kPlayers; ++i)
            cars_.push_back(CreateNewCar(CarFactory(), ComputerDriverFactory()));
    }

    void Begin(Tile start) {
        ResetWeaponSystems();
        WorldObjects().Clear();
        start_ = start;
        LineUp();
        Step(20);
    }

    // Everybody has driven eastward with two nozzles open, each in a lane of his own.
    void LayOil() {
        LineUp();
        RealVector const start = ToReal(PlayerVehicle()->Position());
        for (int player = 0; player < kPlayers; ++player) {
            for (int i = 0; i < kPuddlesOfEach; ++i) {
                RealVector const place =
                    start + RealVector{3. * (i / 2), 0, 4. * (player - kPlayers / 2) + 3 * (i % 2)};
                player == 0 ? LayOwn(place) : LayFor(player, i, place);
            }
        }
        Step(20);
    }

    // Seen by the game's camera, or from somewhere else. Most pictures lie between two steps, as in the game.
    Costs Measure(int view, std::optional<Viewpoint> const& from) {
        GameCamera().SetView(view);
        LineUp();
        Step(30);
        LineUp();
        std::vector<double> steps, pictures;
        for (int i = 0; i < 30; ++i) {
            steps.push_back(WorkMs([&] {
                Step();
                motion_.NoteStep();
            }));
            for (Fixed const share : {0.3_fx, 0.8_fx})
                pictures.push_back(
                    WorkMs([&] { motion_.DrawBetween(share, [&] { from ? flight.Look(*from) : Look(); }); }));
        }
        auto const median = [](std::vector<double>& times) {
            std::ranges::nth_element(times, times.begin() + times.size() / 2);
            return times[times.size() / 2];
        };
        return {median(steps), median(pictures)};
    }

private:
    // The player last, and the others before him.
    void LineUp() {
        Put(*PlayerVehicle(), start_.x + .5, start_.y + .5, kEast);
        for (std::size_t i = 0; i < cars_.size(); ++i)
            Put(*cars_[i], start_.x + 1.2 + .5 * i, start_.y + .35 + .3 * (i % 2), kEast);
    }
    static void LayOwn(RealVector const& place) {
        IWeaponSystem& weapon = **std::ranges::find(LoadedWeaponSystems(), kOilSlick.id,
                                                    [](auto* system) { return *system->GetWeaponTypeId(); });
        WeaponContextPtr const context(weapon.CreateContext());
        weapon.SetMountCount(1);
        context->SetDirection(1, 0, 0);
        SetPositionOf(*context, place);
        weapon.Fire(context.get(), 0, 1);
    }
    static void LayFor(int player, int number, RealVector const& place) {
        int const id = ObjectIdOf(player, number);
        WorldObjects().RegisterWorldObject({id, kOilSlick.trace});
        WorldObjects().Follow(ObjectStateEvent{id, ToFixed(place), {1_fx, {}, {}}});
    }

    Tile start_;
    std::vector<IVehicle*> cars_;
    SmoothMotion motion_;
};

void Compare(Fight& fight, char const* name, Tile start) {
    fight.Begin(start);
    struct {
        char const* name;
        int view = 0;
        std::optional<Viewpoint> from = {};
    } const places[] = {
        {"cockpit", 0},
        {"chase", 1},
        {"farther chase", 2},
        {"farthest chase", 3},
        {"terrace", 0, Viewpoint{start.x + .1, start.y + .1, 40, 1000, 150}},
    };
    std::vector<Costs> dry;
    for (auto const& place : places) dry.push_back(fight.Measure(place.view, place.from));
    fight.LayOil();
    std::printf("%s, %d things      dry    full of oil\n", name, WorldObjects().Count());
    for (std::size_t i = 0; i < std::size(places); ++i) {
        Costs const oily = fight.Measure(places[i].view, places[i].from);
        double const pictures = (1000 - oily.step * 1000 / kStepMs) / oily.picture;
        std::printf("%-15s picture %6.2f ms %6.2f ms   step %5.2f ms %5.2f ms   %4.0f pictures a second\n",
                    places[i].name, dry[i].picture, oily.picture, dry[i].step, oily.step, pictures);
    }
}

}  // namespace
}  // namespace tarmavox

int main() {
    using namespace tarmavox;
    Fight fight;
    Compare(fight, "street", MainStreet());
    Compare(fight, "meadow", kMeadow);
}
