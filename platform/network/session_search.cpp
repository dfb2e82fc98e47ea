// Looking for sessions: a question to every address, repeated in case it gets lost.
#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>

#include "platform/clock.h"
#include "platform/network/session_wire.h"

namespace platform {
namespace {

constexpr Guid kUdpProvider = {0x7B, 0x1D, 0x64, 0xC2, 0x90, 0x3E, 0x4F, 0x58,
                               0xA6, 0x27, 0x0D, 0xE1, 0x85, 0x4C, 0x39, 0xF0};
constexpr std::uint32_t kSearchMs = 2000, kAfterFirstAnswerMs = 600, kAskEveryMs = 250;
constexpr std::size_t kMostSessions = 64;

// The address is in network order already; only the port has to be turned. A failed send is passed
// over, as the question is soon asked again.
void Ask(Descriptor const& udp, session_wire::Datagram const& question, IpAddress address) {
    sockaddr_in const to{AF_INET, htons(kSessionPort), {static_cast<std::uint32_t>(address)}, {}};
    sendto(udp.Handle(), question.data(), question.size(), 0, reinterpret_cast<sockaddr const*>(&to),
           sizeof to);
}

// Reads until nothing waits, but at most 64 datagrams a call, so a flood can't hold up the search.
// A host answers each repetition, so offers are told apart by their instance. His address is the
// one the datagram came from.
void TakeAnswers(Descriptor const& udp, std::vector<FoundSession>& found) {
    for (std::size_t i = 0; i < kMostSessions && found.size() < kMostSessions; ++i) {
        std::array<std::byte, 256> datagram;
        sockaddr_in from{};
        socklen_t fromSize = sizeof from;
        ssize_t const size = recvfrom(udp.Handle(), datagram.data(), datagram.size(), 0,
                                      reinterpret_cast<sockaddr*>(&from), &fromSize);
        if (size < 0) return;
        auto const offer = session_wire::ReadOffer(std::span(datagram).first(static_cast<std::size_t>(size)));
        if (offer && std::ranges::find(found, offer->instance, &FoundSession::instance) == found.end())
            found.push_back({offer->instance, offer->name, IpAddress{from.sin_addr.s_addr}});
    }
}

}  // namespace

std::vector<Guid> SessionProviders() {
    return {kUdpProvider};
}

std::optional<std::vector<FoundSession>> FindSessions(Guid const& application,
                                                      std::span<IpAddress const> addresses,
                                                      KeepWaiting const& keepWaiting) {
    Descriptor const udp(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    int const yes = 1;
    // Without this option the system refuses to send to a broadcast address.
    if (!udp || setsockopt(udp.Handle(), SOL_SOCKET, SO_BROADCAST, &yes, sizeof yes) != 0)
        return std::nullopt;

    session_wire::Datagram const question = session_wire::WriteQuestion(application);
    std::vector<FoundSession> found;
    Doorbell silent;
    std::uint32_t const start = Milliseconds();
    // With askMs at 0 the first question goes out at once.
    std::uint32_t endMs = kSearchMs, askMs = 0;
    for (std::uint32_t goneMs = 0; goneMs < endMs; goneMs = Milliseconds() - start) {
        if (goneMs >= askMs) {
            for (IpAddress const address : addresses) Ask(udp, question, address);
            // Counted from the present pass, so a late one causes no burst: asked at 270 ms, it
            // asks again from 520 ms on.
            askMs = goneMs + kAskEveryMs;
        }
        // Giving up also drops the sessions found so far.
        if (!keepWaiting()) return std::nullopt;
        silent.Wait(kMsBetweenQuestions, udp.Handle());
        bool const first = found.empty();
        TakeAnswers(udp, found);
        // Only the first answer moves the end. Found in a pass that began at 300 ms, it ends the
        // search at 900 ms; at 1900 ms, it extends it to 2500 ms.
        if (first && !found.empty()) endMs = goneMs + kAfterFirstAnswerMs;
    }
    // Empty when nobody answered, which is not the same as having failed to ask.
    return found;
}

}  // namespace platform
