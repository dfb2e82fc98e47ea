// Rooms: game_app tile_city
// The game itself in the heaviest drive there is: the densest street on the hardest level, the greatest view
// distance, the cockpit with mirror and map, all guns linked and held down, and explosions ahead. Wanted: a
// frame's whole work, step and sound included, takes at most 8 ms in 99 frames of 100, and never over 12.
//
// Each figure stands with the least and the greatest of its rounds: where they lie far apart, the machine has
// other work. Everything is measured after a pause, as in the game, since others use the processor's caches
// meanwhile.
//
// `bench_worst_case 60` plays for an hour, goes from city to city, and tells the memory: it must not grow.
#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <thread>

#include "bench/densest_street.h"
#include "game/app/city_files.h"
#include "game/app/drive/view_distance.h"
#include "game/app/start_up.h"
#include "game/base/step.h"
#include "game/career/player.h"
#include "game/citylife/effects/explosions.h"
#include "game/dashboard/dashboard.h"
#include "game/display/modal_loop.h"
#include "game/display/screen_buffer.h"
#include "game/engine/camera.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "platform/clock.h"
#include "platform/messages.h"
#include "tests/weapon_scenes/battlefield.h"

namespace tarmavox {
namespace {

constexpr int kStepsInAMinute = 60'000 / kStepMs, kStepsInACity = kStepsInAMinute * 5 / 2;
constexpr int kStepsInARound = kStepsInAMinute / 6;

// How long each picture took, round by round.
using Rounds = std::vector<std::vector<float>>;

// Of all threads. Waiting for the display, or for the machine's other work, doesn't count.
double WorkMs(auto action) {
    auto const now = [] {
        timespec time;
        clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
        return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
    };
    double const start = now();
    action();
    return now() - start;
}

double Percentile(std::vector<float> times, int percent) {
    auto const place = times.begin() + (times.size() - 1) * percent / 100;
    std::ranges::nth_element(times, place);
    return *place;
}

void Tell(char const* name, Rounds const& rounds, int percent) {
    std::vector<float> all, each;
    for (std::vector<float> const& round : rounds) {
        if (round.empty()) continue;
        all.insert(all.end(), round.begin(), round.end());
        each.push_back(Percentile(round, percent));
    }
    auto const [least, greatest] = std::ranges::minmax(each);
    std::printf("%-15s %6.2f ms  (%.2f to %.2f)\n", name, Percentile(all, percent), least, greatest);
}

void TimeStreetPicture(Street const& street) {
    CityFlight flight(Hour::kDay);
    flight.Enter(*street.city);
    Rounds rounds(6, std::vector<float>(100));
    for (std::vector<float>& round : rounds) {
        for (float& time : round) {
            std::this_thread::sleep_for(std::chrono::milliseconds(12));
            time = WorkMs([&] { flight.Draw(street.view); });
        }
    }
    Tell("street picture", rounds, 50);
}

// Drives the player's car about.
class Chauffeur : private CAIDriver {
public:
    Chauffeur() {
        SetVehicle(PlayerVehicle());
        TakeStrategy(std::make_unique<Ramble>(static_cast<CAIDriver&>(*this)));
    }
    void TakeWheel() {
        NoteProgress(throttle > 0);
        if (!PlayerVehicle()->airborne) Navigate();
        PlayerDriver()->throttle = throttle;
    }

private:
    struct Ramble : AIStrategyType {
        explicit Ramble(CAIDriver& owner) : AIStrategyType(owner, kSpeederSkills) {}
        void Think() override { owner_.SetRoute(Roam(4)); }
        void Tick() override {}
        int GetTargetSpeed() const override { return 40; }
    };
};

void BeginDrive(std::filesystem::path const& city) {
    Player().CreateCareer("Kim", GameKind::kSundayDrive);
    LoadCityFile(city);
    GameServer().RestartPlay(PlayLevel::kCrushHour);
    LeaveMode(GameMode::MainMenu);
    EnterMode(GameMode::Driving);

    SetFogLevel(24);
    while (GameCamera().CurrentView().kind != ViewKind::Cockpit) GameCamera().NextView();
    DashDecorator()->SetDashStyle(CLumetraBufferDecorator::DashStyle::kCockpit);
    Rules().playerDamage = false;
    GameServer().MaxOutPlayerCar();
    PlayerVehicle()->SelectWeapon(0);
    PlayerVehicle()->weaponsLinked = true;
    Keyboard().Press(platform::kKeySpace);
    PlayMode().controls.KeyDown(platform::kKeySpace, Keyboard());
    PumpMessageOnce();  // fades in
}

// Each round begins at the start, if there is one.
void Drive(int steps, std::optional<Viewpoint> const& start, Rounds& rounds) {
    std::optional<Chauffeur> chauffeur;
    std::uint32_t const beginMs = platform::Milliseconds();
    for (int step = 0; step < steps; ++step) {
        IVehicle& car = *PlayerVehicle();
        if (step % kStepsInARound == 0) {
            rounds.emplace_back().reserve(2000);
            if (start) Battlefield::Put(car, start->x, start->y, static_cast<int>(start->headingTenths));
            Ammo().DebugCommand("ammo full");
            chauffeur.emplace();
        }
        chauffeur->TakeWheel();
        if (step % 10 == 0) {
            auto const [sine, cosine] = SinCos(Fixed::FromInt(car.heading));
            SpawnExplosion(car.Position() + Vector3{sine * 150, 8_fx, cosine * 150}, 4);
        }
        while (static_cast<int>(platform::Milliseconds() - beginMs) < (step + 1) * kStepMs)
            rounds.back().push_back(WorkMs(PumpMessageOnce));
    }
}

void Play(int minutes, Street const& densest) {
    auto const cities = ListFiles(DirCities, "*.pvx");
    Rounds rounds;
    EnterMode(GameMode::MainMenu);
    for (int done = 0, visit = 0; done < minutes * kStepsInAMinute; ++visit) {
        bool const isDensest = visit % 2 == 0;
        platform::Path const city = isDensest ? densest.file : cities[visit / 2 % cities.size()].path;
        int const steps = std::min(kStepsInACity, minutes * kStepsInAMinute - done);
        BeginDrive(city);
        Drive(steps, isDensest ? std::optional(densest.view) : std::nullopt, rounds);
        if (visit == 0)
            platform::SaveBitmap(platform::ProgramFolder() / "worst_case.bmp", CurrentScreen()->Pixels(),
                                 ScreenColors());
        LeaveMode(GameMode::Driving);
        EnterMode(GameMode::MainMenu);
        done += steps;
        auto const heap = mallinfo2();
        std::printf("minute %4.1f, after %-18s %6zu KB in use, %6zu KB taken from the system\n",
                    double(done) / kStepsInAMinute, city.filename().c_str(),
                    (heap.uordblks + heap.hblkhd) / 1024, (heap.arena + heap.hblkhd) / 1024);
        std::fflush(stdout);
    }

    for (auto const& [name, percent] : {std::pair("median frame", 50), {"99 of 100", 99}, {"longest", 100}})
        Tell(name, rounds, percent);
    platform::PostQuit();
}

}  // namespace
}  // namespace tarmavox

int main(int count, char** arguments) {
    using namespace tarmavox;
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    setenv("TARMAVOX_SEED", "1", true);
    Street const street = FindDensestStreet(platform::ShippedFolder());
    if (!street.city) return std::puts("The game's data must have been made."), 1;
    TimeStreetPicture(street);

    platform::Path const newPlayer = platform::ProgramFolder() / "bench/player";
    std::filesystem::remove_all(newPlayer);
    SetDataRoots(newPlayer, platform::ShippedFolder());
    int const minutes = count > 1 ? std::max(1, std::atoi(arguments[1])) : 1;
    return RunGame(CommandLine({"-w", "-b"}), [&] { Play(minutes, street); });
}
