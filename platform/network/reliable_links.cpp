#include "platform/network/reliable_links.h"

#include <enet/enet.h>
#include <fcntl.h>

namespace platform {
namespace {

// ENet looks at this only when a resend is due, and those come at doubling distances: a silent link ends
// after five to ten seconds.
constexpr enet_uint32 kSilenceMs = 5000;
constexpr int kResendCheckMs = 25;
constexpr std::size_t kMostBytesWaiting = 8 << 20;

// ENet's callback carries nothing of ours.
thread_local ReliableLinks* serviced = nullptr;

}  // namespace

ReliableLinks::ReliableLinks(std::uint16_t port, std::size_t mostLinks, Doorman doorman)
    : doorman_(std::move(doorman)), underWay_(mostLinks) {
    static bool const started = enet_initialize() == 0;
    ENetAddress const everywhere{ENET_HOST_ANY, port};
    if (started) host_ = enet_host_create(port ? &everywhere : nullptr, mostLinks, 1, 0, 0);
    if (!host_) return;
    socketHandle_ = host_->socket;
    fcntl(socketHandle_, F_SETFD, FD_CLOEXEC);
    host_->maximumPacketSize = kLongestSessionMessage + 16;
    host_->maximumWaitingData = kMostBytesWaiting;
    if (doorman_) host_->intercept = [](ENetHost*, ENetEvent*) { return serviced->AnswerAtDoor() ? 1 : 0; };
}

ReliableLinks::~ReliableLinks() {
    if (!host_) return;
    for (Link link = 0; link < host_->peerCount; ++link) Close(link);
    enet_host_destroy(host_);
}

bool ReliableLinks::AnswerAtDoor() {
    session_wire::Datagram answer =
        doorman_(std::as_bytes(std::span(host_->receivedData, host_->receivedDataLength)));
    if (answer.empty()) return false;
    ENetBuffer const buffer{answer.data(), answer.size()};
    enet_socket_send(host_->socket, &host_->receivedAddress, &buffer, 1);
    return true;
}

void ReliableLinks::Open(IpAddress address, std::uint16_t port) {
    ENetAddress const peer{static_cast<enet_uint32>(address), port};
    enet_host_connect(host_, &peer, 1, 0);
}

void ReliableLinks::Close(Link link) {
    enet_peer_disconnect_now(&host_->peers[link], 0);
}

bool ReliableLinks::Send(Link link, std::span<const std::byte> bytes, Link onBehalfOf) {
    ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
    if (!packet) return false;
    underWay_[onBehalfOf] += bytes.size();
    packet->userData = &underWay_[onBehalfOf];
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
    if (enet_host_service(host_, &event, 0) <= 0) return std::nullopt;
    auto const link = static_cast<Link>(event.peer - host_->peers);
    if (event.type == ENET_EVENT_TYPE_DISCONNECT) return Event{Event::Kind::kClosed, link};
    if (event.type == ENET_EVENT_TYPE_CONNECT) {
        enet_peer_timeout(event.peer, 0, kSilenceMs, kSilenceMs);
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
