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
    using Doorman = std::function<session_wire::Datagram(std::span<const std::byte>, IpAddress)>;

    // Port 0 is any, and takes no callers.
    ReliableLinks(std::uint16_t port, std::size_t mostLinks, Doorman doorman = {});
    // Tells the other ends, which takes a quarter of a second at most.
    ~ReliableLinks();
    ReliableLinks(ReliableLinks const&) = delete;
    ReliableLinks& operator=(ReliableLinks const&) = delete;

    explicit operator bool() const { return host_ != nullptr; }

    // An event tells how it went.
    void Open(IpAddress address, std::uint16_t port);
    // No event follows.
    void Close(Link link);
    // A caller who isn't welcomed within two seconds goes, and earlier when all places are taken: a call is
    // one datagram, whose sender may be made up.
    void Welcome(Link link) { places_[link].isStranger = false; }
    // Until then his messages have to be short.
    void LetTalk(Link link) { places_[link].mayTalk = true; }

    IpAddress AddressOf(Link link) const;
    // Since its other end was heard last: a living one gives a sign twice a second.
    std::uint32_t SilentMs(Link link) const { return listenedMs_ - places_[link].heardAtMs; }

    bool Send(Link link, std::span<const std::byte> bytes);
    // That haven't been acknowledged.
    std::size_t BytesUnderWay(Link link) const { return underWay_[link]; }

    std::optional<Event> NextEvent();
    void Sleep(Doorbell& bell) const;

private:
    // As it was seen last.
    struct Place {
        std::uint32_t call = 0;  // the number of the call that has taken it
        std::uint32_t receivedAt = 0;
        std::uint32_t heardAtMs = 0, askedAtMs = 0;  // on the clock below
        bool isStranger = true, mayTalk = false, isSilent = false;
    };

    void SayGoodbye();
    bool AnswerAtDoor();
    void MakeRoom();
    void LimitMessages(std::size_t longest);
    Place& LookAt(Link link);
    void KeepWaitsShort(Link link);
    std::optional<Event> EndSilentLink();

    _ENetHost* host_ = nullptr;
    int socketHandle_ = -1;
    Doorman doorman_;
    std::vector<std::size_t> underWay_;
    std::vector<Place> places_;
    // Stands still while this program does: nobody is silent whom it hasn't listened to.
    std::uint32_t listenedMs_ = 0, lookedAtMs_ = 0;
};

}  // namespace platform
