#include "platform/network/socket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>

#include <cerrno>
#include <cstring>

#include "platform/clock.h"

namespace platform {
namespace {

constexpr int kWaitingCallers = 16;  // all players may call in the same picture
// The system's own limit counts from a loss that a bad line may never quite get over: it must not be reached.
constexpr int kNeverMs = 3'600'000;
constexpr int kQuietSeconds = 1;  // until a link is asked whether it still lives
// Between two tries. Systems before Linux 6.15 don't know the option, nor does the C library.
constexpr int kLongestPauseMs = 1000, kLongestPauseOption = 44;
constexpr int kSendBufferBytes = 200'000;

void SetOption(int handle, int level, int option, int value) {
    setsockopt(handle, level, option, &value, sizeof value);
}

sockaddr_in Endpoint(IpAddress address, std::uint16_t port) {
    sockaddr_in endpoint{};
    endpoint.sin_family = AF_INET;
    endpoint.sin_addr.s_addr = static_cast<std::uint32_t>(address);
    endpoint.sin_port = htons(port);
    return endpoint;
}

Socket::Moved Judge(ssize_t count) {
    using enum Socket::Outcome;
    if (count > 0) return {kDone, static_cast<std::size_t>(count)};
    if (count == 0) return {kClosed};
    if (errno == EAGAIN || errno == EINTR) return {kWouldBlock};
    return {errno == ECONNRESET || errno == EPIPE ? kReset : kFailed};
}

// The error with which a connection that was begun has ended, 0 for none.
int AwaitConnection(int handle, int longestMs, KeepWaiting const& keepWaiting) {
    std::uint32_t const start = Milliseconds();
    for (pollfd awaited{handle, POLLOUT, 0}; poll(&awaited, 1, kMsBetweenQuestions) <= 0;) {
        if (static_cast<int>(Milliseconds() - start) >= longestMs) return ETIMEDOUT;
        if (!keepWaiting()) return ECANCELED;
    }
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(handle, SOL_SOCKET, SO_ERROR, &error, &size);
    return error;
}

}  // namespace

Socket Socket::Open() {
    return Socket(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
}

// Small messages leave at once, and a peer gives a sign of life even while nothing is sent.
void Socket::SetUpLink() const {
    SetOption(Handle(), IPPROTO_TCP, TCP_NODELAY, 1);
    SetOption(Handle(), SOL_SOCKET, SO_SNDBUF, kSendBufferBytes);
    SetOption(Handle(), SOL_SOCKET, SO_KEEPALIVE, 1);
    SetOption(Handle(), IPPROTO_TCP, TCP_KEEPIDLE, kQuietSeconds);
    SetOption(Handle(), IPPROTO_TCP, TCP_KEEPINTVL, kQuietSeconds);
    SetOption(Handle(), IPPROTO_TCP, TCP_USER_TIMEOUT, kNeverMs);
    SetOption(Handle(), IPPROTO_TCP, kLongestPauseOption, kLongestPauseMs);
}

Socket Socket::Listen(std::uint16_t port) {
    Socket listener = Open();
    if (!listener) return {};
    SetOption(listener.Handle(), SOL_SOCKET, SO_REUSEADDR, 1);
    sockaddr_in const everywhere = Endpoint(IpAddress{INADDR_ANY}, port);
    if (bind(listener.Handle(), reinterpret_cast<sockaddr const*>(&everywhere), sizeof everywhere) != 0 ||
        listen(listener.Handle(), kWaitingCallers) != 0)
        return {};
    return listener;
}

Socket Socket::Connect(IpAddress address, std::uint16_t port, int longestMs, KeepWaiting const& keepWaiting) {
    Socket link = Open();
    if (!link) return {};
    sockaddr_in const peer = Endpoint(address, port);
    if (connect(link.Handle(), reinterpret_cast<sockaddr const*>(&peer), sizeof peer) != 0) {
        if (errno == EINPROGRESS) errno = AwaitConnection(link.Handle(), longestMs, keepWaiting);
        if (errno != 0) return {};
    }
    link.SetUpLink();
    return link;
}

Socket Socket::Accept() const {
    Socket link(accept4(Handle(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
    if (link) link.SetUpLink();
    return link;
}

bool Socket::HasLostPeer() const {
    tcp_info info{};
    socklen_t size = sizeof info;
    getsockopt(Handle(), IPPROTO_TCP, TCP_INFO, &info, &size);
    return info.tcpi_last_ack_recv > kLongestSilenceMs;
}

IpAddress Socket::PeerAddress() const {
    sockaddr_in peer{};
    socklen_t size = sizeof peer;
    getpeername(Handle(), reinterpret_cast<sockaddr*>(&peer), &size);
    return IpAddress{peer.sin_addr.s_addr};
}

Socket::Moved Socket::Read(std::span<std::byte> into) const {
    return Judge(recv(Handle(), into.data(), into.size(), 0));
}

Socket::Moved Socket::Write(std::span<const std::byte> bytes) const {
    return Judge(send(Handle(), bytes.data(), bytes.size(), MSG_NOSIGNAL));
}

int LastSocketError() {
    return errno;
}

char const* ErrorName(int error) {
    char const* const name = error > 0 ? strerrorname_np(error) : nullptr;
    return name ? name : "NULL";
}

}  // namespace platform
