// Both transports between real sockets, without a game.
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <list>
#include <random>
#include <thread>

#include "game/weapons/objects/weapon_events.h"
#include "platform/network/callers.h"
#include "platform/network/reliable_links.h"
#include "tests/net/written_bytes.h"
#include "tests/network/peer.h"

namespace tarmavox {
namespace {

using Kind = NetworkEvent::Kind;

ConnBuf Numbered(std::uint32_t number, std::size_t size = 4) {
    ByteWriter out;
    out.U32Le(number);
    out.Zeros(size - 4);
    return {MessageCode::kChat, out.Release()};
}

class Network : public testing::Test {
protected:
    void SetUp() override {
        if (!IsOffline()) GTEST_SKIP() << kNotOffline;
    }
    void Open(Transport transport, int places = 7) {
        ASSERT_TRUE(host.Host(transport, places));
        if (transport == Transport::kService) session = OpenSession();
    }
    Peer& AddGuest() {
        int const before = host.Count(Kind::kPeerJoined);
        Peer& guest = guests.emplace_back();
        EXPECT_TRUE(guest.Join(session));
        EXPECT_TRUE(Until([&] { return host.Count(Kind::kPeerJoined) > before; }));
        return guest;
    }
    bool Until(auto done) {
        auto const listen = [this] {
            host.Listen();
            for (Peer& guest : guests) guest.Listen();
        };
        return Await(listen, done);
    }
    int Departures() const { return host.Count(Kind::kPeerLeft) + host.Count(Kind::kConnectionFailed); }

    Peer host;
    std::list<Peer> guests;
    std::optional<platform::FoundSession> session;
};

class TransportTest : public Network, public testing::WithParamInterface<Transport> {};
INSTANTIATE_TEST_SUITE_P(Both, TransportTest, testing::Values(Transport::kTcp, Transport::kService),
                         [](auto const& one) { return one.param == Transport::kTcp ? "Tcp" : "Service"; });

TEST_P(TransportTest, MessagesOfEverySizeArriveWholeAndInOrder) {
    Open(GetParam());
    Peer &first = AddGuest(), &second = AddGuest();
    for (Peer& guest : guests) guest.Say(Numbered(76));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 2; }));
    std::size_t const sizes[] = {4, 1400, 70'000, 4, 1 << 20, 52};
    for (std::uint32_t i = 0; i < std::size(sizes); ++i) host.Say(Numbered(i, sizes[i]));
    second.Say(Numbered(77));
    ASSERT_TRUE(Until([&] {
        return first.heard.size() == 6 && second.heard.size() == 6 && host.Count(Kind::kMessage) == 3;
    }));
    for (std::uint32_t i = 0; i < std::size(sizes); ++i)
        EXPECT_TRUE(first.heard[i].message.payload == Numbered(i, sizes[i]).payload) << i;
    EXPECT_EQ(host.heard.back().message.peerId, host.heard[1].peer) << "it came from the second guest";
}

TEST_P(TransportTest, APlaceThatIsGivenUpIsFreeAgainButItsIdIsNot) {
    Open(GetParam(), 2);
    AddGuest().Say(Numbered(1));
    Peer& leaver = AddGuest();
    leaver.Say(Numbered(2));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 2; }));
    Peer& late = guests.emplace_back();
    EXPECT_TRUE(!late.Join(session) || Until([&] { return late.Count(Kind::kHostLost) == 1; }));
    leaver.link.reset();
    ASSERT_TRUE(Until([&] { return Departures() == 1; }));
    AddGuest();

    ConnectionId const firstId = GetParam() == Transport::kTcp ? 1 : 2;
    std::vector<std::pair<Kind, ConnectionId>> told;
    for (NetworkEvent const& event : host.heard)
        if (event.kind != Kind::kMessage) told.emplace_back(event.kind, event.peer - firstId);
    EXPECT_EQ(
        told,
        (decltype(told){
            {Kind::kPeerJoined, 0}, {Kind::kPeerJoined, 1}, {Kind::kPeerLeft, 1}, {Kind::kPeerJoined, 2}}));
}

TEST_P(TransportTest, AGuestHearsWhenHeIsRemovedAndWhenTheHostGoes) {
    Open(GetParam());
    Peer &removed = AddGuest(), &other = AddGuest();
    host.link->RemoveConnection(host.heard[0].peer);
    ASSERT_TRUE(Until([&] { return removed.Count(Kind::kHostLost) == 1; }));
    EXPECT_TRUE(other.heard.empty());
    host.link.reset();
    EXPECT_TRUE(Until([&] { return other.Count(Kind::kHostLost) == 1; }));
}

TEST_P(TransportTest, ThePortServesOneHostAndIsFreeWhenHeHasGone) {
    Open(GetParam());
    EXPECT_FALSE(Peer().Host(GetParam()));
    for (int round = 1; round <= 100; ++round) {
        Peer& guest = AddGuest();
        guest.link->QueueOutgoingEvent({.kind = EventKind::kKill});
        guest.link->FlushSoon();
        ASSERT_TRUE(Until([&] { return host.Count(EventKind::kKill) == round; }));
        host.link.reset();
        Open(GetParam());
        guests.clear();
    }
}

TEST_P(TransportTest, WhoFloodsTheHostIsDroppedAndTheOthersAreStillHeard) {
    Open(GetParam());
    Peer &flooder = AddGuest(), &other = AddGuest();
    ConnectionId const otherId = host.heard[1].peer;
    ASSERT_TRUE(Until([&] {
        for (int i = 0; i < 4; ++i) flooder.Say(Numbered(1, 30'000));
        if (flooder.Count(Kind::kHostLost) > 0) flooder.link.reset(), flooder.Forget(), flooder.Join(session);
        return Departures() > 0;
    }));
    other.Say(Numbered(2));
    EXPECT_TRUE(Until([&] { return std::ranges::count(host.heard, otherId, &NetworkEvent::peer) == 2; }));
    EXPECT_EQ(other.Count(Kind::kHostLost), 0);
}

TEST_P(TransportTest, AStrangersFirstMessageIsShort) {
    Open(GetParam());
    AddGuest().Say(Numbered(1, 100'000));
    Peer& guest = AddGuest();
    guest.Say(Numbered(2));
    guest.Say(Numbered(3, 100'000));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 2; }));
    EXPECT_EQ(host.Messages(MessageCode::kChat)[0].payload, Numbered(2).payload);
}

TEST_P(TransportTest, SilentCallersFromManyAddressesKeepNobodyOut) {
    // Before anybody calls: on a busy machine it takes longer than a caller may be silent.
    ASSERT_EQ(std::system("for n in $(seq 40); do ip address add 10.0.1.$n dev lo || exit 1; done"), 0);
    Open(GetParam());
    Peer& guest = AddGuest();
    for (int caller = 1; caller <= 40; ++caller) {
        hostAddress = "10.0.1." + std::to_string(caller);
        if (session) session->host = Loopback();
        AddGuest();
    }
    hostAddress = "127.0.0.1";
    guest.Say(Numbered(1));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; }));
}

TEST_P(TransportTest, ALinkSurvivesTenDeadSecondsAndNoLongSilence) {
    Open(GetParam());
    Peer& guest = AddGuest();
    guest.Say(Numbered(1));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; }));
    ASSERT_EQ(std::system("ip link set lo down"), 0);
    host.Say(Numbered(1));
    platform::SleepMs(10'000);
    ASSERT_EQ(std::system("ip link set lo up"), 0);
    guest.Say(Numbered(2));
    ASSERT_TRUE(Until([&] { return guest.Count(Kind::kMessage) == 1 && host.Count(Kind::kMessage) == 2; }));
    EXPECT_EQ(Departures(), 0);

    ASSERT_EQ(std::system("ip link set lo down"), 0);
    EXPECT_TRUE(Until([&] { return Departures() == 1 && guest.Count(Kind::kHostLost) == 1; }));
    ASSERT_EQ(std::system("ip link set lo up"), 0);
}

using TcpTest = Network;

TEST_F(TcpTest, AStrangersProgramGetsAndSendsExactlyTheseBytes) {
    Open(Transport::kTcp);
    auto const stranger = platform::Socket::Connect(Loopback(), 2586, 60'000, Patiently);
    Bytes const sent = Written("00 00000001 00000002 0000007b ffffffff 00000000 'hi");
    stranger.Write(std::span(sent).first(10));
    ASSERT_TRUE(Until([&] { return host.heard.size() == 1; }));
    AddGuest().Say(Numbered(1));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; })) << "half a header holds up nobody";
    stranger.Write(std::span(sent).subspan(10));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 2; }));
    EXPECT_EQ(host.heard.back().message.payload, Written("'hi"));

    host.link->SendMsg({MessageCode::kChat}, 1);  // an empty one isn't sent, nor its header
    host.link->SendMsg({MessageCode::kPlayerName, Written("'abc")}, 1);
    Bytes got(100);
    ASSERT_TRUE(Until([&] { return stranger.Read(got).count == 24; }));
    got.resize(24);
    std::fill_n(got.begin() + 9, 4, std::byte{0});  // the time
    EXPECT_EQ(got, Written("00 00000003 00000003 00000000 ffffffff 00000000 'abc"));
}

TEST_F(TcpTest, AGuestWhoNeverReadsIsDroppedAndTheOthersMissNothing) {
    Open(Transport::kTcp);
    auto const deaf = platform::Socket::Connect(Loopback(), 2586, 60'000, Patiently);
    ASSERT_TRUE(Until([&] { return host.heard.size() == 1; }));
    Peer& listener = AddGuest();
    std::size_t sent = 0;
    ASSERT_TRUE(Until([&] {
        if (listener.heard.size() == sent) host.Say(Numbered(static_cast<std::uint32_t>(sent++), 20'000));
        return Departures() == 1;
    }));
    EXPECT_EQ(host.heard.back().peer, 1u);
    EXPECT_TRUE(Until([&] { return listener.Count(Kind::kMessage) == static_cast<int>(sent); }));
}

TEST_F(TcpTest, AHundredMessagesWaitForAGuestAndNoMore) {
    NetworkLink owner(NetworkLink::Side::kHost);
    auto made = std::make_unique<NPServerMgr>(owner);
    NPServerMgr& manager = *made;  // the server thread leaves it alone while there are no records to send
    ASSERT_EQ(manager.Init(1), ComStatus::kOk);
    owner.StartServerThread(std::move(made));
    platform::Socket const deaf = platform::Socket::Connect(Loopback(), kGamePort, kPatienceMs, Patiently);
    ASSERT_TRUE(Await([] {}, [&] { return manager.GetNumConnections() == 1; }));

    ComStatus status = ComStatus::kOk;
    for (int sent = 0; sent < 1000 && status == ComStatus::kOk; ++sent)
        status = manager.SendMsg({MessageCode::kChat, Bytes(50'000)}, 1);
    EXPECT_EQ(status, ComStatus::kQueueFull);
    EXPECT_EQ(manager.GetNumQueuedSendMsg(1), 100u);
    EXPECT_EQ(manager.RemoveConnection(1), ComStatus::kOk);
    EXPECT_EQ(manager.GetNumConnections(), 0u);
    EXPECT_FALSE(manager.GetNumQueuedSendMsg(1));
}

TEST_F(TcpTest, WhoNeverSaysAWordTakesNobodysPlace) {
    Open(Transport::kTcp, 1);
    std::vector<platform::Socket> mutes;
    for (int count = 1; count <= 40; ++count) {
        mutes.push_back(platform::Socket::Connect(Loopback(), kGamePort, kPatienceMs, Patiently));
        ASSERT_TRUE(Until([&] { return host.Count(Kind::kPeerJoined) == count; }));
    }
    Peer& guest = AddGuest();
    guest.Say(Numbered(1));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1 && Departures() == 40; }));
    EXPECT_EQ(guest.Count(Kind::kHostLost), 0);
}

TEST_F(TcpTest, WithoutAHostConnectingFails) {
    NetworkLink link(NetworkLink::Side::kGuest);
    NPClientMgr manager(link);
    for (char const* const address : {"", "127.0.0.1", "1.2.3.4.5"})
        EXPECT_EQ(manager.Connect(address, Patiently), ComStatus::kNoHost) << address;
}

using ServiceTest = Network;

TEST_F(ServiceTest, ASessionIsListedOnceForItsOwnGameAndNotWhenItIsFull) {
    Open(Transport::kService, 1);
    std::vector const twice{Loopback(), platform::BroadcastAddresses().at(0)};
    EXPECT_EQ(DPComMgr::EnumSessions(twice, Patiently)->size(), 1u);
    EXPECT_EQ(session->name, "DirectPlay Netplay Session");
    EXPECT_TRUE(platform::FindSessions({1, 2, 3}, twice, Patiently)->empty());
    EXPECT_FALSE(DPComMgr::EnumSessions(twice, [] { return false; })) << "given up";
    AddGuest().Say(Numbered(1));
    ASSERT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; }));
    EXPECT_TRUE(SearchSessions().empty());
}

TEST_F(ServiceTest, AGuestReachesTheHostAlone) {
    using namespace platform::session_wire;
    Open(Transport::kService);
    auto const guest = platform::Session::Join(*session, {"a", "A"}, Patiently);
    ASSERT_TRUE(guest);
    EXPECT_EQ(guest->Players().size(), 2u);
    for (platform::PlayerId const to : {platform::kAllPlayers, guest->LocalId(), guest->LocalId() + 1})
        EXPECT_FALSE(guest->Send(to, *Numbered(5).ForTheWire()));

    // A program of another make may try it all the same.
    platform::ReliableLinks links(0, 1);
    links.Open(session->host, platform::kSessionPort);
    links.Welcome(0);
    auto const instance = std::as_bytes(std::span(session->instance));
    Datagram hello = WriteName({"Quarnel", "Tarmavox Server"});
    hello.insert(hello.begin(), instance.begin(), instance.end());
    ASSERT_TRUE(Until([&] { return links.NextEvent(); }));
    links.Send(0, WritePacket({platform::session_wire::Kind::kHello, 0, hello}));
    for (platform::PlayerId const to : {platform::kAllPlayers, guest->LocalId(), platform::kHostId})
        links.Send(0, WritePacket({platform::session_wire::Kind::kData, to, *Numbered(to).ForTheWire()}));
    ASSERT_TRUE(Until([&] { return links.NextEvent(), host.Count(Kind::kMessage) > 0; }));
    EXPECT_EQ(host.heard.back().message.payload, Numbered(platform::kHostId).payload);
    host.Say(Numbered(6));
    std::optional<platform::SessionMessage> got;
    ASSERT_TRUE(Until([&] {
        while (!got || got->kind != platform::SessionMessage::Kind::kData)
            if (!(got = guest->Receive())) return false;
        return true;
    }));
    EXPECT_EQ(got->player, platform::kHostId);
}

TEST_F(ServiceTest, ALineThatIsBackIsUsedAtOnce) {
    Open(Transport::kService);
    Peer& guest = AddGuest();
    std::uint32_t said = 0;
    auto const talkFor = [&](std::uint32_t ms) {
        for (std::uint32_t const start = platform::Milliseconds(); platform::Milliseconds() - start < ms;
             platform::SleepMs(50)) {
            host.Say(Numbered(++said));
            guest.Say(Numbered(said));
        }
    };
    std::uint32_t waitedMs = 0;
    for (std::uint32_t const brokenMs : {3000, 4000, 5000}) {
        talkFor(1000);
        ASSERT_EQ(std::system("ip link set lo down"), 0);
        talkFor(brokenMs);
        ASSERT_EQ(std::system("ip link set lo up"), 0);
        std::uint32_t const back = platform::Milliseconds();
        int const all = static_cast<int>(said);
        ASSERT_TRUE(
            Until([&] { return guest.Count(Kind::kMessage) == all && host.Count(Kind::kMessage) == all; }));
        waitedMs += platform::Milliseconds() - back;
    }
    EXPECT_LT(waitedMs, 3000u) << "of twelve seconds without a line";
}

// Whoever knows both addresses can send it from anywhere; here it even leaves from the guest's own port.
TEST_F(ServiceTest, AForgedGoodbyeEndsNoLink) {
    Open(Transport::kService);
    Peer& guest = AddGuest();
    sockaddr_in const port{AF_INET, htons(platform::kSessionPort), {htonl(INADDR_LOOPBACK)}, {}};
    Bytes const goodbye = Written("44ff0000 00000000");
    for (int session = 0; session < 4; ++session) {
        Bytes const header{std::byte(session << 4), std::byte(0)};
        Bytes unsummed = header;
        unsummed.insert(unsummed.end(), goodbye.begin(), goodbye.end());
        for (Bytes const& datagram : {unsummed, LinkDatagram(header, goodbye)})
            for (int handle = 3; handle < 100; ++handle)
                sendto(handle, datagram.data(), datagram.size(), 0, reinterpret_cast<sockaddr const*>(&port),
                       sizeof port);
    }
    guest.Say(Numbered(1));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1 || Departures() > 0; }));
    EXPECT_EQ(Departures(), 0);
}

TEST_F(ServiceTest, WhoseProgramDiedFindsHisFullGameAndTakesHisOwnPlace) {
    Open(Transport::kService, 2);
    auto const slow = platform::Session::Join(*session, {"a", "A"}, Patiently);
    auto const dead = platform::Session::Join(*session, {"b", "B"}, Patiently);
    ASSERT_TRUE(slow && dead);
    for (auto const* const guest : {&slow, &dead})
        (*guest)->Send(platform::kHostId, *Numbered(1).ForTheWire());
    ASSERT_TRUE(Until([&] { return slow->Receive(), dead->Receive(), host.Count(Kind::kMessage) == 2; }));
    EXPECT_TRUE(SearchSessions().empty()) << "both live";
    ASSERT_TRUE(Until([&] { return slow->Receive(), !SearchSessions().empty(); }));
    EXPECT_EQ(Departures(), 0);
    std::this_thread::sleep_for(std::chrono::seconds(5));  // a bad moment of the other's line
    AddGuest().Say(Numbered(2));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 3; }));
    EXPECT_EQ(Departures(), 1);
    EXPECT_EQ(std::ranges::find(host.heard, Kind::kPeerLeft, &NetworkEvent::kind)->peer, dead->LocalId());
}

TEST_F(ServiceTest, WhoSaysNothingButHelloTakesNobodysPlace) {
    Open(Transport::kService, 1);
    for (int mute = 0; mute < 20; ++mute) AddGuest();
    Peer& guest = AddGuest();
    guest.Say(Numbered(1));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; }));
    EXPECT_EQ(guest.Count(Kind::kHostLost), 0);
}

TEST(CallersTest, WhoeverCallsMostMakesRoomFirst) {
    constexpr platform::IpAddress kFriend{1}, kPest{2}, kNewcomer{3};
    std::vector<platform::IpAddress> waiting(16, kPest);
    waiting.insert(waiting.begin(), kFriend);
    EXPECT_EQ(platform::WhoMakesRoom(waiting, kNewcomer), std::nullopt);
    EXPECT_EQ(platform::WhoMakesRoom(waiting, kPest), 1u);
    for (std::uint32_t other = 4; waiting.size() < 256; ++other)
        waiting.push_back(platform::IpAddress{other});
    EXPECT_EQ(platform::WhoMakesRoom(waiting, kNewcomer), 1u);
}

// A program of another make, down to its bytes.
struct StrangeCaller {
    StrangeCaller() {
        sockaddr_in const port{AF_INET, htons(platform::kSessionPort), {htonl(INADDR_LOOPBACK)}, {}};
        EXPECT_EQ(connect(udp.Handle(), reinterpret_cast<sockaddr const*>(&port), sizeof port), 0);
        Send(Knock(kSecret));
    }
    void Send(Bytes const& datagram) { send(udp.Handle(), datagram.data(), datagram.size(), 0); }
    void Tell(Bytes const& commands) { Send(LinkDatagram(Written("80000000"), commands, kSecret)); }
    // Empty when there is nothing.
    Bytes Hear() {
        Bytes datagram(2000);
        datagram.resize(
            std::max<ssize_t>(recv(udp.Handle(), datagram.data(), datagram.size(), MSG_DONTWAIT), 0));
        return datagram;
    }
    void TakeWelcome(Bytes const& answer) {
        ByteWriter welcomed;
        welcomed.Put(Written("01ff0000 0001"));
        welcomed.Put(std::span(answer).subspan(2, 2));  // the host's time
        Tell(welcomed.Release());
    }

    static constexpr std::uint32_t kSecret = 0x07070707;
    platform::Descriptor udp{socket(AF_INET, SOCK_DGRAM, 0)};
};

// Each of them is one byte long, and announced in a million pieces.
TEST_F(ServiceTest, MessagesThatAreNeverFinishedHoldNoMemory) {
    Open(Transport::kService);
    StrangeCaller caller;
    platform::Doorbell().Wait(kPatienceMs, caller.udp.Handle());
    Bytes const answer = caller.Hear();
    ASSERT_FALSE(answer.empty());
    caller.TakeWelcome(answer);

    auto const megabytes = [] {
        long pages = 0;
        std::ifstream("/proc/self/statm") >> pages >> pages;
        return pages * sysconf(_SC_PAGESIZE) >> 20;
    };
    long const before = megabytes();
    for (std::uint32_t number = 2; number < 3000; ++number) {
        ByteWriter piece;
        piece.U32Be(0x88000000 | number);
        piece.U32Be(number << 16 | 1);
        piece.Put(Written("00100000 00000000 00000001 00000000 'x"));
        caller.Tell(piece.Release());
        if (number % 100 == 0) platform::SleepMs(5);
    }
    AddGuest();
    EXPECT_LT(megabytes(), before + 50);
}

class LinkToStrangerTest : public Network {
protected:
    void SetUp() override {
        Network::SetUp();
        if (!IsOffline()) return;
        links.emplace(platform::kSessionPort, 1);
        caller.emplace();
        Bytes answer;
        ASSERT_TRUE(Await([&] { links->NextEvent(); }, [&] { return !(answer = caller->Hear()).empty(); }));
        caller->TakeWelcome(answer);
        ASSERT_TRUE(Await([] {}, [&] { return links->NextEvent(); }));
        links->Welcome(0);
    }

    std::optional<platform::ReliableLinks> links;
    std::optional<StrangeCaller> caller;
};

TEST_F(LinkToStrangerTest, WhoGivesSignsAndAcknowledgesNothingIsntToldTheSameAgainAndAgain) {
    links->Send(0, Bytes(1000));
    int times = 0;
    for (std::uint32_t const start = platform::Milliseconds(); platform::Milliseconds() - start < 2000;
         platform::SleepMs(1)) {
        caller->Tell(Written("85ff0002"));  // a ping
        links->NextEvent();
        times += caller->Hear().size() > 1000;
    }
    EXPECT_GT(times, 1);
    EXPECT_LT(times, 20);
}

TEST_F(LinkToStrangerTest, AGoodbyeIsSaidMoreThanOnceToWhoDoesntAnswer) {
    links.reset();
    int goodbyes = 0;
    for (Bytes heard = caller->Hear(); !heard.empty(); heard = caller->Hear()) {
        bool const hasTime = (heard[0] & std::byte{0x80}) != std::byte{0};
        goodbyes += (heard.at(hasTime ? 8 : 6) & std::byte{0x0F}) == std::byte{4};
    }
    EXPECT_GT(goodbyes, 1);
}

TEST(CallersTest, TheirNumbersComeRoundBeforeThoseOfWhatTheyDrop) {
    std::uint32_t id = 0;
    auto const isTaken = [](std::uint32_t one) { return one == 2; };
    for (int call = 0; call < 300'000; ++call) {
        id = platform::NextCallersId(id, isTaken);
        ASSERT_TRUE(id != 0 && id != 2 && ObjectIdOf(static_cast<int>(id), kObjectIdsPerDriver - 1) > 0)
            << id;
    }
}

// Each is one datagram, which may come from anywhere.
TEST_F(ServiceTest, CallsThatLeadToNothingTakeNobodysPlace) {
    Open(Transport::kService, 1);
    platform::Descriptor const udp(socket(AF_INET, SOCK_DGRAM, 0));
    sockaddr_in const port{AF_INET, htons(2586), {htonl(INADDR_LOOPBACK)}, {}};
    for (std::uint32_t number = 1; number <= 2000; ++number) {
        Bytes const call = Knock(number);
        sendto(udp.Handle(), call.data(), call.size(), 0, reinterpret_cast<sockaddr const*>(&port),
               sizeof port);
        if (number % 100 == 0) platform::SleepMs(1);
    }
    AddGuest();
}

TEST_F(ServiceTest, JunkDatagramsDisturbNobody) {
    Open(Transport::kService);
    Peer& guest = AddGuest();
    platform::Descriptor const udp(socket(AF_INET, SOCK_DGRAM, 0));
    sockaddr_in const port{AF_INET, htons(2586), {htonl(INADDR_LOOPBACK)}, {}};
    std::mt19937 chance(1);
    for (int i = 0; i < 10'000; ++i) {
        std::vector<std::uint8_t> junk(chance() % (i % 50 ? 120 : 5000));
        for (std::uint8_t& byte : junk) byte = static_cast<std::uint8_t>(chance() % 3 ? chance() : 0xFF);
        sendto(udp.Handle(), junk.data(), junk.size(), 0, reinterpret_cast<sockaddr const*>(&port),
               sizeof port);
        if (i % 100 == 0) platform::SleepMs(1);
    }
    guest.Say(Numbered(1));
    EXPECT_TRUE(Until([&] { return host.Count(Kind::kMessage) == 1; }));
    AddGuest();
    EXPECT_EQ(Departures(), 0);
}

}  // namespace
}  // namespace tarmavox
