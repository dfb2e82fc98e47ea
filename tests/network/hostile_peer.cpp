// Another player's program that means harm: `hostile_peer tcp|service DEED [ADDRESS]` does it to the game on
// this machine, and joins again whenever he is thrown out, until he is ended. Scene.hostile plays beside him.
#include <cstdio>
#include <cstring>
#include <functional>

#include "game/net/file_transfer/comm_file_message.h"
#include "game/net/session/session_messages.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/weapons/ammo/pack_events.h"
#include "game/weapons/ammo/pack_kinds.h"
#include "game/weapons/objects/weapon_events.h"
#include "platform/network/reliable_links.h"
#include "tests/network/peer.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

using enum EventKind;

constexpr Vector3 kDowntown{-4000_fx, 40_fx, 4000_fx};

struct Guest {
    Peer peer;
    std::uint32_t id = 0, said = 0;
    Vector3 victim = kDowntown;

    void LookWhereTheyAre() {
        for (ServerEvent const& record : peer.records)
            if (record.kind == kVehiclePosition && record.data[0] != id)
                if (auto const seen = VehiclePositionEvent::From(record)) victim = seen->position;
    }

    // One of a stream that doesn't end.
    void Post(ServerEvent record) {
        record.origin = record.sender = id;
        peer.link->QueueOutgoingEvent(record);
        if (++said % 1000 == 0) peer.link->FlushSoon(), platform::SleepMs(1);
    }
    void Say(ConnBuf const& message) {
        peer.Say(message);
        if (++said % 100 == 0) platform::SleepMs(1);
    }
    PackEvent Pack() const {
        Fixed const x = kDowntown.x + Fixed::FromRaw(static_cast<std::int32_t>(said) << 8);
        return {{{x, kDowntown.z}, BuiltInPickUps().front().id, 150}, static_cast<int>(id)};
    }
};

ServerEvent Kind(EventKind kind, std::uint32_t first) {
    return {.kind = kind, .data = {first}};
}

// What he says over and over.
struct Deed {
    char const* name;
    std::function<void(Guest&)> act;
};
Deed const kDeeds[] = {
    {"models",
     [](Guest& guest) {
         int const number = static_cast<int>(guest.said / 2 % 10'000);
         int const id = ObjectIdOf(static_cast<int>(guest.id), number);
         guest.Post(ObjectCreatedEvent{id, number % 530}.ToEvent());
         guest.Post(ObjectStateEvent{id, guest.victim, {1_fx, 0_fx, 0_fx}}.ToEvent());
     }},
    // As many as he may have, all in one place; and then he says nothing that would get him thrown out.
    {"heap",
     [](Guest& guest) {
         int const number = static_cast<int>(guest.said / 2);
         if (number == 1900 || guest.victim == kDowntown) return platform::SleepMs(1);
         int const id = ObjectIdOf(static_cast<int>(guest.id), number);
         guest.Post(ObjectCreatedEvent{id, kMissileLauncher.trace}.ToEvent());
         guest.Post(ObjectStateEvent{id, guest.victim, {1_fx, 0_fx, 0_fx}}.ToEvent());
     }},
    {"packs",
     [](Guest& guest) {
         bool const claims = guest.said > 33'000;
         guest.Post(guest.Pack().ToEvent(claims ? kAmmoPackClaim : kAmmoPackPlaced));
     }},
    {"chat", [](Guest& guest) { guest.Say(ChatMessage{"Buy \x1b[31mred\n paint"}.ToMessage()); }},
    {"names",
     [](Guest& guest) {
         guest.Say(
             PlayerNameMessage{static_cast<int>(guest.id), "\x1b]0;Mallory\a", TextEnd::kZero}.ToMessage());
     }},
    {"files",
     [](Guest& guest) {
         CommFileMessage ask{CommFileMessage::Kind::kCanIReceive,
                             static_cast<std::uint8_t>(1 + guest.said % 200)};
         ask.descriptor.fileKind = guest.said / 2 % 2;
         if (guest.said % 2) ask = {CommFileMessage::Kind::kErrorCF, ask.senderId, 1};
         guest.Say(ask.ToMessage());
     }},
    {"looks",
     [](Guest& guest) {
         guest.Post(BodyReport{static_cast<int>(guest.id), guest.said % 2 ? 422 : 418}.ToEvent());
     }},
    {"hits",
     [](Guest& guest) {
         guest.Post({.kind = kVehicleHit, .data = {0, 18, 1, 0, 1 << 16}});
     }},
    {"explosions",
     [](Guest& guest) {
         guest.Post(ExplosionEvent{kDowntown, 64, 64, 32}.ToEvent());
     }},
    {"sounds", [](Guest& guest) { guest.Post(Kind(kStopSound, 0)); }},
    // A life in every step, and at its end a wreck before the others' cars.
    {"deaths",
     [](Guest& guest) {
         guest.Post(VehiclePositionEvent{.driverId = static_cast<int>(guest.id),
                                         .lifeclock = static_cast<int>(guest.said / 2 % 10'000),
                                         .state = {.life = guest.said % 2 ? Life::kDead : Life::kDriving},
                                         .position = guest.victim}
                        .ToEvent());
         guest.peer.link->FlushSoon();
         platform::SleepMs(25);
     }},
    // These say nothing at all: they only take the places of others.
    {"silence", nullptr},
    {"knocks", nullptr},
    {"hellos", nullptr},
};

void KnockForEver() {
    platform::Descriptor const udp(socket(AF_INET, SOCK_DGRAM, 0));
    sockaddr_in const host{AF_INET, htons(platform::kSessionPort), {htonl(INADDR_LOOPBACK)}, {}};
    for (std::uint32_t call = 1;; ++call) {
        Bytes const datagram = Knock(call);
        sendto(udp.Handle(), datagram.data(), datagram.size(), 0, reinterpret_cast<sockaddr const*>(&host),
               sizeof host);
        platform::SleepMs(5);
    }
}

// Each is welcomed, and makes room for the next.
void GreetForEver() {
    using namespace platform;
    constexpr std::size_t kAtOnce = 64;
    FoundSession const session = OpenSession();
    session_wire::Datagram hello = session_wire::WriteName({"Tesk", "Client"});
    auto const instance = std::as_bytes(std::span(session.instance));
    hello.insert(hello.begin(), instance.begin(), instance.end());
    hello = session_wire::WritePacket({session_wire::Kind::kHello, 0, hello});
    ReliableLinks links(0, kAtOnce);
    for (std::size_t i = 0; i < kAtOnce; ++i) links.Open(session.host, kSessionPort);
    for (std::uint32_t said = 0;;) {
        auto const event = links.NextEvent();
        if (!event) continue;
        if (event->kind == ReliableLinks::Event::Kind::kOpened) {
            links.Send(event->link, hello);
            if (++said % 10'000 == 0) std::printf("%u hellos\n", said);
        }
        if (event->kind == ReliableLinks::Event::Kind::kClosed) links.Open(session.host, kSessionPort);
    }
}

void KeepSilentForEver() {
    std::vector<platform::Socket> places;
    while (true) {
        platform::Socket place = platform::Socket::Connect(Loopback(), kGamePort, 1000, Patiently);
        if (place) places.push_back(std::move(place));
        if (places.size() > 100) places.erase(places.begin());
        platform::SleepMs(100);
    }
}

void Misbehave(Transport transport, Deed const& deed) {
    Guest guest;
    std::optional<platform::FoundSession> session;
    if (transport == Transport::kService) session = OpenSession();
    if (!guest.peer.Join(session)) return;
    Await([&] { guest.peer.Listen(); },
          [&] { return guest.peer.Count(kStartPlay) + guest.peer.Count(NetworkEvent::Kind::kHostLost); });
    auto const identity = std::ranges::find(guest.peer.records, kIdentifyPlayer, &ServerEvent::kind);
    if (identity == guest.peer.records.end()) return;
    guest.id = identity->data[1];
    guest.Say(PlayerNameMessage{static_cast<int>(guest.id), "Mallory", TextEnd::kZero}.ToMessage());
    std::printf("joined as %u\n", guest.id);
    while (guest.peer.Count(NetworkEvent::Kind::kHostLost) == 0) {
        for (int i = 0; i < 100; ++i) deed.act(guest);
        guest.peer.link->FlushSoon();
        RunPostedCalls();
        guest.peer.Forget();
        guest.peer.Listen();
        guest.LookWhereTheyAre();
    }
    std::printf("thrown out after %u messages\n", guest.said);
}

}  // namespace
}  // namespace tarmavox

int main(int count, char** words) {
    using namespace tarmavox;
    std::string const wanted = count > 2 ? words[2] : "";
    auto const deed = std::ranges::find(kDeeds, wanted, &Deed::name);
    if (!IsOffline() || deed == std::end(kDeeds)) return 1;
    if (count > 3) hostAddress = words[3];
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    if (wanted == "knocks") KnockForEver();
    if (wanted == "hellos") GreetForEver();
    if (wanted == "silence") KeepSilentForEver();
    while (true) {
        Misbehave(std::strcmp(words[1], "tcp") == 0 ? Transport::kTcp : Transport::kService, *deed);
        platform::SleepMs(500);
    }
}
