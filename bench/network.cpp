// Rooms: game_net
// What the transports add to a record's way, what the server thread costs, and how long a city travels.
// Run it through tools/offline.
#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>
#include <fstream>
#include <set>

#include "game/net/file_transfer/comm_file.h"
#include "tests/network/peer.h"

namespace {

using namespace tarmavox;

constexpr int kGuests = 7;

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
        if (!IsOffline() || !host.Host(transport)) {
            state.SkipWithError(kNotOffline);
            return;
        }
        std::ranges::set_difference(Threads(), earlierThreads, std::back_inserter(hostsThreads));
        std::optional<platform::FoundSession> session;
        if (transport == Transport::kService) session = SearchSessions().at(0);
        for (Peer& guest : guests) guest.Join(session);
        Await([this] { host.Listen(); }, [this] { return host.heard.size() == kGuests; });
    }
    void Frame() {
        RunPostedCalls();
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

void RecordFromGuestToGuest(benchmark::State& state) {
    Game game(state);
    for (auto _ : state) {
        game.guests.back().Forget();
        Game::Report(game.guests.front());
        while (game.guests.back().records.empty()) game.Frame();
    }
}
BENCHMARK(RecordFromGuestToGuest)
    ->Arg(0)
    ->Arg(1)
    ->Iterations(500)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// The threads of all eight players run in this one program.
void NetworkThreadsOfEightPlayers(benchmark::State& state) {
    Game game(state);
    auto const otherThreads = [] {
        return SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - SecondsOf(CLOCK_THREAD_CPUTIME_ID);
    };
    double const before = otherThreads(), start = SecondsOf(CLOCK_MONOTONIC);
    double const hostBefore = game.HostsThreadSeconds();
    int frame = 0;
    for (auto _ : state) {
        for (int i = 0; i < kGuests; ++i)
            if (state.range(1) && (frame + i) % 3 == 0) Game::Report(game.guests[i]);
        ++frame;
        game.Frame();
        platform::SleepMs(16);
    }
    double const seconds = SecondsOf(CLOCK_MONOTONIC) - start;
    state.counters["all, % of a core"] = 100 * (otherThreads() - before) / seconds;
    state.counters["host, % of a core"] = 100 * (game.HostsThreadSeconds() - hostBefore) / seconds;
}
BENCHMARK(NetworkThreadsOfEightPlayers)
    ->ArgsProduct({{0, 1}, {0, 1}})
    ->ArgNames({"", "driving"})
    ->Iterations(180);

struct Downloader final : ICommFileOwner {
    void SendFileMessage(ConnectionId to, ConnBuf const& message) override {
        peer->link->SendMsg(message, to);
    }
    CommFileTransfer::Stream PrepareOutgoingFile(std::uint32_t) override {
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
        for (std::size_t done = 0; done < kGuests;) {
            for (Downloader& guest : guests) done += guest.Frame();
            platform::SleepMs(8);
            host.Frame();
            platform::SleepMs(8);
        }
    }
}
BENCHMARK(LargestCityToSevenGuests)
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
