// Reliable, ordered links over one UDP socket: all that the session service needs of ENet.
#pragma once

#include "platform/network/session_wire.h"

struct _ENetHost;

namespace platform {

class ReliableLinks {
public:
    // A place in the table of links; it is given out again when its link has ended.
    using Link = std::size_t;

    struct Event {
        enum class Kind { kOpened, kReceived, kClosed };

        Kind kind;
        Link link;
        session_wire::Datagram bytes = {};
    };

    // Sees every datagram before the links do. What it gives back is sent to the datagram's sender.
    using Doorman = std::function<session_wire::Datagram(std::span<const std::byte>)>;

    // Port 0 is any, and takes no callers.
    ReliableLinks(std::uint16_t port, std::size_t mostLinks, Doorman doorman = {});
    // Tells the other ends.
    ~ReliableLinks();
    ReliableLinks(ReliableLinks const&) = delete;
    ReliableLinks& operator=(ReliableLinks const&) = delete;

    explicit operator bool() const { return host_ != nullptr; }

    // An event tells how it went.
    void Open(IpAddress address, std::uint16_t port);
    // No event follows.
    void Close(Link link);

    // Until they are acknowledged, the bytes count for the link `onBehalfOf`.
    bool Send(Link link, std::span<const std::byte> bytes, Link onBehalfOf);
    std::size_t BytesUnderWay(Link onBehalfOf) const { return underWay_[onBehalfOf]; }

    std::optional<Event> NextEvent();
    void Sleep(Doorbell& bell) const;

private:
    bool AnswerAtDoor();

    _ENetHost* host_ = nullptr;
    int socketHandle_ = -1;
    Doorman doorman_;
    std::vector<std::size_t> underWay_;
};

}  // namespace platform
