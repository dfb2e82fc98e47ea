// Rooms: game_app tile_city
// What the transports add to a record's way (wanted: under 1 ms) and what a driving host adds (under 20 ms,
// and under 50 ms in 99 of 100), what the server thread costs (under 1 % of a core, 2 % with guests driving),
// how long a city travels (under 2 s) and a search takes (under 1 s). Run it through tools/offline.
#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

#include "bench/seconds.h"
#include "game/net/file_transfer/comm_file.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/driver_events.h"
#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/network/peer.h"
#include "tests/weapon_scenes/battlefield.h"

namespace {

using namespace tarmavox;

// Runs a host and his guests inside one program and measures what passes between them: single
// records, directly and through the game's own server, a search for hosts, the processor time of
// the network threads, and a large file. Game connects all the peers in its constructor, and the
// benchmarks built on it then move both ends themselves, turn by turn, from the benchmark's
// thread. Hosting is tried only if IsOffline agrees, otherwise the benchmark is skipped. The seven
// guests and the host make eight players.
constexpr int kGuests = 7;

// Linux keeps a directory here for each thread of the process, so the difference between two calls
// shows which threads were started in between.
std::set<std::filesystem::path> Threads() {
    std::filesystem::directory_iterator const threads("/proc/self/task");
    return {begin(threads), end(threads)};
}

// A host who passes on every record at once, and his guests.
struct Game {
    explicit Game(benchmark::State& state) {
        auto const transport = static_cast<Transport>(state.range(0));
        state.SetLabel(transport == Transport::kTcp ? "TCP" : "service");
        auto const earlierThreads = Threads();
        // A constructor can't end the benchmark that called it. SkipWithError makes the loop run
        // zero times instead, so code after the loop must cope with having no results.
        if (!IsOffline() || !host.Host(transport)) {
            state.SkipWithError(kNotOffline);
            return;
        }
        // This has to stand between hosting and the first Join, or threads started for the guests
        // would be counted as the host's. The sets are sorted, as set_difference requires.
        std::ranges::set_difference(Threads(), earlierThreads, std::back_inserter(hostsThreads));
        std::optional<platform::FoundSession> session;
        if (transport == Transport::kService) session = OpenSession();
        for (Peer& guest : guests) guest.Join(session);
        Await([this] { host.Listen(); }, [this] { return host.heard.size() == kGuests; });
    }
    void Frame() {
        RunPostedCalls();
        // Without this, records heard in earlier frames would be queued for the guests again.
        host.Forget();
        host.Listen();
        for (ServerEvent const& record : host.records) host.link->QueueOutgoingEvent(record);
        host.link->FlushSoon();
        for (Peer& guest : guests) guest.Listen();
    }
    static void Report(Peer& guest) {
        guest.Forget();
        guest.link->QueueOutgoingEvent({.kind = EventKind::kVehiclePosition});
        guest.link->FlushSoon();
    }
    // The first number in schedstat is the time the thread has spent on a core, in nanoseconds. If
    // the file can't be opened, the number stays zero and the thread adds nothing.
    double HostsThreadSeconds() const {
        double seconds = 0;
        for (std::filesystem::path const& thread : hostsThreads) {
            double nanoseconds = 0;
            std::ifstream(thread / "schedstat") >> nanoseconds;
            seconds += nanoseconds / 1e9;
        }
        return seconds;
    }

    std::vector<std::filesystem::path> hostsThreads;
    Peer host;
    std::array<Peer, kGuests> guests;
};

// On a busy machine the mean tells how long threads wait for a core; the median hardly does.
void RecordFromGuestToGuest(benchmark::State& state) {
    Game game(state);
    std::vector<double> ways;
    for (auto _ : state) {
        // Done before the timing starts, else a record from the iteration before would end the
        // wait at once.
        game.guests.back().Forget();
        ways.push_back(Seconds([&] {
            Game::Report(game.guests.front());
            while (game.guests.back().records.empty()) game.Frame();
        }));
    }
    std::ranges::sort(ways);
    if (!ways.empty()) state.counters["median ms"] = 1000 * ways[ways.size() / 2];
}
BENCHMARK(RecordFromGuestToGuest)
    ->Arg(0)
    ->Arg(1)
    ->Iterations(500)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// The game itself is the host: it steps and draws a town with eight cars, sixty pictures a second. Every
// position carries the time at which it left its guest, and the host stamps the message in which he passes it
// on.
void RecordThroughADrivingHost(benchmark::State& state) {
    using namespace std::chrono_literals;
    // The driving thread writes the time of sending into this word, and the loop below reads it
    // back. Positions with zero there are taken as unstamped and left out.
    constexpr std::size_t kSpareWord = 9;
    bool const overTcp = static_cast<Transport>(state.range(0)) == Transport::kTcp;
    state.SetLabel(overTcp ? "TCP" : "service");
    Battlefield town(platform::ProgramFolder().parent_path() / "data", Hour::kDay);
    town.Enter(*TownCity());
    town.Put(*PlayerVehicle(), 61.5, 60.5, 0);
    CGameServer& server = GameServer();
    if (!IsOffline() || !(overTcp ? server.HostTcpGame() : server.HostDirectPlayGame(kGuests + 1)))
        return state.SkipWithError(kNotOffline);
    std::array<Peer, kGuests> guests;
    for (Peer& guest : guests) {
        guest.Join(overTcp ? std::nullopt : std::optional(OpenSession()));
        Await([&] { server.HandleMessages(), guest.Listen(); },
              [&] { return guest.Count(EventKind::kStartPlay); });
    }

    // One guest reports every 50 / 7 ms, about 7.1, so each has his turn every 50 ms. Guest 2 uses
    // the local player's id plus 3 and stands 120 from the start, which takes the guests' ids to
    // follow the host's in the order of joining. Id and start are copied, so the thread doesn't
    // read the town while it steps. Declared after the guests, it is stopped and joined before
    // they are destroyed.
    std::jthread driving([&guests, firstId = server.LocalPlayerId() + 1,
                          start = PlayerVehicle()->Position()](std::stop_token end) {
        for (int turn = 0; !end.stop_requested(); turn = (turn + 1) % kGuests) {
            ServerEvent record =
                VehiclePositionEvent{.driverId = firstId + turn,
                                     .position = start + Vector3{0_fx, 0_fx, 40_fx * (turn + 1)}}
                    .ToEvent();
            record.data[kSpareWord] = platform::Milliseconds();
            guests[turn].link->QueueOutgoingEvent(record);
            guests[turn].link->FlushSoon();
            std::this_thread::sleep_for(50'000us / kGuests);
        }
    });
    std::vector<std::uint32_t> waysMs;
    int frame = 0;
    for (auto _ : state) {
        // Taken before the work of the frame, so that the sleep at the end only fills what is left
        // of a sixtieth of a second.
        auto const nextPicture = std::chrono::steady_clock::now() + 16'667us;
        RunPostedCalls();
        server.HandleMessages();
        // Frames 0, 3, 6 and so on step the town, twenty steps a second under sixty pictures.
        if (frame++ % 3 == 0) town.Step(1);
        town.Look();
        // A record stamped 1000 in a message sent at 1012 counts as 12 ms, so the last stretch
        // from the host to the guest is not included.
        for (Peer& guest : guests)
            for (NetworkEvent const& event : guest.link->TakeNetworkEvents())
                for (ServerEvent const& record : UnpackEvents(event.message))
                    if (record.kind == EventKind::kVehiclePosition && record.data[kSpareWord] != 0)
                        waysMs.push_back(event.message.sendTimeMs - record.data[kSpareWord]);
        std::this_thread::sleep_until(nextPicture);
    }
    server.EndNetworkSession();
    if (waysMs.empty()) return state.SkipWithError("nothing was passed on");
    std::ranges::sort(waysMs);
    state.counters["median ms"] = waysMs[waysMs.size() / 2];
    // For 1000 ways this is index 990, with nine behind it. The index stays below the size even
    // for a single way.
    state.counters["99 of 100 within ms"] = waysMs[waysMs.size() * 99 / 100];
}
BENCHMARK(RecordThroughADrivingHost)->Arg(0)->Arg(1)->Iterations(300)->Unit(benchmark::kMillisecond);

void ListingAHost(benchmark::State& state) {
    Peer host;
    if (!IsOffline() || !host.Host(Transport::kService)) return state.SkipWithError(kNotOffline);
    for (auto _ : state)
        if (!GameServer().JoinDirectPlayGame("") || !GameServer().ListSessions() ||
            GameServer().FoundSessions().empty())
            state.SkipWithError("he wasn't found");
}
BENCHMARK(ListingAHost)->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);

double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// The threads of all eight players run in this one program.
void NetworkThreadsOfEightPlayers(benchmark::State& state) {
    Game game(state);
    // The whole process less the calling thread, which plays the host and guests in Frame; what
    // remains is the work of the threads behind them.
    auto const otherThreads = [] {
        return SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - SecondsOf(CLOCK_THREAD_CPUTIME_ID);
    };
    double const before = otherThreads(), start = SecondsOf(CLOCK_MONOTONIC);
    double const hostBefore = game.HostsThreadSeconds();
    int frame = 0;
    for (auto _ : state) {
        // When driving, guests 0, 3 and 6 report in frame 0, guests 2 and 5 in frame 1, guests 1
        // and 4 in frame 2. Each reports about twenty times a second, and never all at once.
        for (int i = 0; i < kGuests; ++i)
            if (state.range(1) && (frame + i) % 3 == 0) Game::Report(game.guests[i]);
        ++frame;
        game.Frame();
        platform::SleepMs(16);
    }
    double const seconds = SecondsOf(CLOCK_MONOTONIC) - start;
    // Processor time over elapsed time: 0.03 seconds of work in 3 seconds make 1 %.
    state.counters["all, % of a core"] = 100 * (otherThreads() - before) / seconds;
    state.counters["host, % of a core"] = 100 * (game.HostsThreadSeconds() - hostBefore) / seconds;
}
BENCHMARK(NetworkThreadsOfEightPlayers)
    ->ArgsProduct({{0, 1}, {0, 1}})
    ->ArgNames({"", "driving"})
    ->Iterations(180);

// Ties a CommFile to one Peer: what the transfer wants sent leaves through the peer's link, and
// Frame hands it what has arrived. It serves host and guests alike, and peer must be set before
// the first Frame.
struct Downloader final : ICommFileOwner {
    void SendFileMessage(ConnectionId to, ConnBuf const& message) override {
        peer->link->SendMsg(message, to);
    }
    CommFileTransfer::Stream PrepareOutgoingFile(ConnectionId, std::uint32_t) override {
        // Whichever file is asked for, 45 blocks are made up in memory, so no reading from disk
        // enters the time.
        return std::make_shared<Bytes const>(45 * CommFileMessage::kBlockSize);
    }
    ConnectionId GetLocalId() override { return peer->link->GetLocalId(); }
    std::uint32_t NowMs() const override { return platform::Milliseconds(); }
    std::size_t Frame() {
        RunPostedCalls();
        for (NetworkEvent const& event : peer->link->TakeNetworkEvents()) files.Dispatch(event.message);
        files.TickAll();
        return files.TakeEnded().size();
    }

    Peer* peer = nullptr;
    CommFile files{*this};
};

// Host and guests each look at their messages sixty times a second.
void LargestCityToSevenGuests(benchmark::State& state) {
    Game game(state);
    Downloader host;
    std::array<Downloader, kGuests> guests;
    host.peer = &game.host;
    for (auto _ : state) {
        for (int i = 0; i < kGuests; ++i) {
            guests[i].peer = &game.guests[i];
            guests[i].files.StartReceive({}, 0, CommFileTransfer::Content::kKeep);
        }
        // Each guest has one transfer, so the sum reaches seven when all have ended. The two
        // sleeps set the host half a turn after the guests, and each side looks about every 16 ms.
        for (std::size_t done = 0; done < kGuests;) {
            for (Downloader& guest : guests) done += guest.Frame();
            platform::SleepMs(8);
            host.Frame();
            platform::SleepMs(8);
        }
    }
}
// Real time is what counts here, since the thread sleeps for most of the transfer and its
// processor time would say little.
BENCHMARK(LargestCityToSevenGuests)
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
