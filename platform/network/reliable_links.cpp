#include "platform/network/reliable_links.h"

#include <enet/enet.h>
#include <fcntl.h>

#include <algorithm>
#include <cstring>
#include <random>

#include "platform/clock.h"
#include "platform/network/callers.h"

namespace platform {
namespace {

constexpr std::uint32_t kWelcomeWithinMs = 2000;
constexpr std::uint32_t kLongestLookMs = 100;  // a longer time between two looks is this program's own pause
// ENet would judge by what it has sent, before it reads the answers that wait, and count every pause.
constexpr enet_uint32 kNeverMs = 3'600'000;
constexpr int kResendCheckMs = 25;
constexpr std::uint32_t kSilentMs = 600;  // a living end gives a sign twice a second
constexpr std::uint32_t kAskAgainMs = 200;
constexpr enet_uint32 kLeastLimitMs = 200;
constexpr int kMostHurries = 20;  // a line that is dead for ten seconds takes thirteen
constexpr std::uint32_t kGoodbyeMs = 250;
constexpr enet_uint32 kGoodbyeAgainMs = 50;
constexpr std::size_t kWrappingSize = 64;  // what a message of the game gets around it

// ENet's callback carries nothing of ours.
thread_local ReliableLinks* serviced = nullptr;

// The link that a datagram names, which need not be its own: a false one is refused afterwards.
ReliableLinks::Link SenderOf(std::span<std::uint8_t const> datagram) {
    return datagram.size() < 2 ? ENET_PROTOCOL_MAXIMUM_PEER_ID
                               : (datagram[0] << 8 | datagram[1]) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
}

// A message comes in pieces of nearly a datagram's size. ENet makes a list of as many as one announces,
// before it has any of them; and nobody here sends in another way than these two.
bool IsCutLikeOurs(std::span<std::uint8_t const> datagram) {
    constexpr std::uint32_t kShortestPiece = 256;
    bool const hasTime = !datagram.empty() && datagram[0] & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME >> 8;
    std::size_t at = (hasTime ? 4 : 2) + sizeof(enet_uint32);  // with the checksum
    while (at < datagram.size()) {
        ENetProtocol command{};
        std::memcpy(&command, &datagram[at], std::min(sizeof command, datagram.size() - at));
        at += std::max<std::size_t>(enet_protocol_command_size(command.header.command), 1);
        switch (command.header.command & ENET_PROTOCOL_COMMAND_MASK) {
            case ENET_PROTOCOL_COMMAND_SEND_FRAGMENT: {
                auto const& piece = command.sendFragment;
                if (ntohl(piece.fragmentCount) > ntohl(piece.totalLength) / kShortestPiece + 1) return false;
                at += ntohs(piece.dataLength);
                break;
            }
            case ENET_PROTOCOL_COMMAND_SEND_RELIABLE:
                at += ntohs(command.sendReliable.dataLength);
                break;
            case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE:
            case ENET_PROTOCOL_COMMAND_SEND_UNSEQUENCED:
            case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT:
                return false;
        }
    }
    return true;
}

// Nothing waits longer until it is said again. But what an end leaves unanswered all the same, though it
// gives signs, is left to ENet's growing waits.
void HurryUp(ENetPeer& peer, enet_uint32 longestMs) {
    ENetList& underWay = peer.sentReliableCommands;
    for (auto* one = enet_list_begin(&underWay); one != enet_list_end(&underWay); one = enet_list_next(one)) {
        auto& said = *reinterpret_cast<ENetOutgoingCommand*>(one);
        if (said.sendAttempts <= kMostHurries)
            said.roundTripTimeout = std::min(said.roundTripTimeout, longestMs);
    }
    peer.nextTimeout = peer.host->serviceTime;
}

}  // namespace

ReliableLinks::ReliableLinks(std::uint16_t port, std::size_t mostLinks, Doorman doorman)
    : doorman_(std::move(doorman)), underWay_(mostLinks), places_(mostLinks), lookedAtMs_(Milliseconds()) {
    static bool const started = enet_initialize() == 0;
    ENetAddress const everywhere{ENET_HOST_ANY, port};
    if (started) host_ = enet_host_create(port ? &everywhere : nullptr, mostLinks, 1, 0, 0);
    if (!host_) return;
    socketHandle_ = host_->socket;
    fcntl(socketHandle_, F_SETFD, FD_CLOEXEC);
    LimitMessages(kLongestSessionMessage);
    // Covers a number that only the two ends of a link know: nobody else can speak or hang up in their names.
    host_->checksum = enet_crc32;
    host_->randomSeed = std::random_device()();
    if (!doorman_) return;
    host_->intercept = [](ENetHost* host, ENetEvent*) {
        std::span const datagram(host->receivedData, host->receivedDataLength);
        if (serviced->AnswerAtDoor() || !IsCutLikeOurs(datagram)) return 1;
        serviced->MakeRoom();
        Link const sender = SenderOf(datagram);
        bool const mayTalk = sender < host->peerCount && serviced->LookAt(sender).mayTalk;
        serviced->LimitMessages(mayTalk ? kLongestSessionMessage : kLongestFirstWord);
        return 0;
    };
}

// As long again may wait in pieces.
void ReliableLinks::LimitMessages(std::size_t longest) {
    host_->maximumPacketSize = host_->maximumWaitingData = longest + kWrappingSize;
}

ReliableLinks::~ReliableLinks() {
    if (!host_) return;
    SayGoodbye();
    enet_host_destroy(host_);
}

// It gets lost as easily as any other word, so it is said until all have heard it; but nobody who leaves is
// kept for long by an end that doesn't answer.
void ReliableLinks::SayGoodbye() {
    host_->intercept = nullptr;
    host_->duplicatePeers = 0;  // nobody may call any more
    std::span const peers(host_->peers, host_->peerCount);
    for (ENetPeer& peer : peers) enet_peer_disconnect(&peer, 0);
    auto const isGone = [](ENetPeer const& peer) { return peer.state == ENET_PEER_STATE_DISCONNECTED; };
    Doorbell silent;
    for (std::uint32_t const start = Milliseconds(); Milliseconds() - start < kGoodbyeMs;) {
        for (ENetPeer& peer : peers) HurryUp(peer, kGoodbyeAgainMs);
        for (ENetEvent event; enet_host_service(host_, &event, 0) > 0;)
            if (event.packet) enet_packet_destroy(event.packet);
        if (std::ranges::all_of(peers, isGone)) return;
        silent.Wait(kResendCheckMs, socketHandle_);
    }
}

bool ReliableLinks::AnswerAtDoor() {
    session_wire::Datagram answer =
        doorman_(std::as_bytes(std::span(host_->receivedData, host_->receivedDataLength)),
                 IpAddress{host_->receivedAddress.host});
    if (answer.empty()) return false;
    ENetBuffer const buffer{answer.data(), answer.size()};
    enet_socket_send(host_->socket, &host_->receivedAddress, &buffer, 1);
    return true;
}

// The datagram may be a call.
void ReliableLinks::MakeRoom() {
    std::optional<Link> oldest;
    for (Link link = 0; link < host_->peerCount; ++link) {
        if (host_->peers[link].state == ENET_PEER_STATE_DISCONNECTED) return;
        Place const& place = LookAt(link);
        if (place.isStranger && (!oldest || place.heardAtMs < places_[*oldest].heardAtMs)) oldest = link;
    }
    if (oldest) enet_peer_reset(&host_->peers[*oldest]);
}

ReliableLinks::Place& ReliableLinks::LookAt(Link link) {
    ENetPeer const& peer = host_->peers[link];
    Place& place = places_[link];
    if (place.call != peer.connectID) place = {peer.connectID, peer.lastReceiveTime, listenedMs_};
    if (std::exchange(place.receivedAt, peer.lastReceiveTime) != peer.lastReceiveTime && !place.isStranger)
        place.heardAtMs = listenedMs_;
    return place;
}

// ENet doubles the wait before each repetition, without a limit: what was said on a dead line would be said
// again long after the line is back. Here it never waits longer than some round trips, or a fifth of a
// second. A silent end is asked for a sign, which costs a thin line little, and when it gives one, all is due
// at once.
void ReliableLinks::KeepWaitsShort(Link link) {
    ENetPeer& peer = host_->peers[link];
    Place& place = places_[link];
    bool const wasSilent = std::exchange(place.isSilent, SilentMs(link) >= kSilentMs);
    if (place.isSilent) {
        if (listenedMs_ - place.askedAtMs < kAskAgainMs) return;
        place.askedAtMs = listenedMs_;
        return enet_peer_ping(&peer);
    }
    enet_uint32 const firstWaitMs = peer.roundTripTime + 4 * peer.roundTripTimeVariance;
    HurryUp(peer, wasSilent ? firstWaitMs : std::max(4 * firstWaitMs, kLeastLimitMs));
}

std::optional<ReliableLinks::Event> ReliableLinks::EndSilentLink() {
    std::uint32_t const now = Milliseconds();
    listenedMs_ += std::min(now - std::exchange(lookedAtMs_, now), kLongestLookMs);
    for (Link link = 0; link < host_->peerCount; ++link) {
        if (host_->peers[link].state == ENET_PEER_STATE_DISCONNECTED) continue;
        Place const& place = LookAt(link);
        std::uint32_t const bearableMs = place.isStranger ? kWelcomeWithinMs : kLongestSilenceMs;
        if (SilentMs(link) <= bearableMs) {
            KeepWaitsShort(link);
            continue;
        }
        Close(link);
        return Event{Event::Kind::kClosed, link};
    }
    return std::nullopt;
}

void ReliableLinks::Open(IpAddress address, std::uint16_t port) {
    ENetAddress const peer{static_cast<enet_uint32>(address), port};
    if (ENetPeer const* const called = enet_host_connect(host_, &peer, 1, 0)) {
        auto const link = static_cast<Link>(called - host_->peers);
        LookAt(link);
        Welcome(link);
    }
}

void ReliableLinks::Close(Link link) {
    places_[link] = {};
    enet_peer_disconnect_now(&host_->peers[link], 0);
}

IpAddress ReliableLinks::AddressOf(Link link) const {
    return IpAddress{host_->peers[link].address.host};
}

bool ReliableLinks::Send(Link link, std::span<const std::byte> bytes) {
    ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
    if (!packet) return false;
    underWay_[link] += bytes.size();
    packet->userData = &underWay_[link];
    packet->freeCallback = [](ENetPacket* done) {
        *static_cast<std::size_t*>(done->userData) -= done->dataLength;
    };
    if (enet_peer_send(&host_->peers[link], 0, packet) != 0) {
        enet_packet_destroy(packet);
        return false;
    }
    enet_host_flush(host_);
    return true;
}

std::optional<ReliableLinks::Event> ReliableLinks::NextEvent() {
    serviced = this;
    ENetEvent event;
    // An error is no more than a datagram that couldn't be taken.
    int const result = enet_host_service(host_, &event, 0);
    LimitMessages(kLongestSessionMessage);  // again, for what is sent
    if (result <= 0) return EndSilentLink();
    auto const link = static_cast<Link>(event.peer - host_->peers);
    if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
        places_[link] = {};
        return Event{Event::Kind::kClosed, link};
    }
    if (event.type == ENET_EVENT_TYPE_CONNECT) {
        enet_peer_timeout(event.peer, 0, kNeverMs, kNeverMs);
        LookAt(link).heardAtMs = listenedMs_;
        return Event{Event::Kind::kOpened, link};
    }
    auto const bytes = std::as_bytes(std::span(event.packet->data, event.packet->dataLength));
    Event received{Event::Kind::kReceived, link, {bytes.begin(), bytes.end()}};
    enet_packet_destroy(event.packet);
    return received;
}

void ReliableLinks::Sleep(Doorbell& bell) const {
    bell.Wait(kResendCheckMs, socketHandle_);
}

}  // namespace platform
