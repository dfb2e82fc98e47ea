// TCP sockets that never block and never raise a signal.
#pragma once

#include <cstddef>
#include <span>

#include "platform/network/addresses.h"

namespace platform {

class Socket {
public:
    // Of a read or a write.
    enum class Outcome { kDone, kWouldBlock, kClosed, kReset, kFailed };
    struct Moved {
        Outcome outcome;
        std::size_t count = 0;  // at least 1 when it is done
    };

    Socket() = default;
    // These three give no socket when they fail; LastSocketError tells why.
    static Socket Listen(std::uint16_t port);
    static Socket Connect(IpAddress address, std::uint16_t port, int longestMs,
                          KeepWaiting const& keepWaiting);
    Socket Accept() const;
    IpAddress PeerAddress() const;
    // His machine has given no sign of life for a long time: no read and no write will tell.
    bool HasLostPeer() const;

    Moved Read(std::span<std::byte> into) const;
    Moved Write(std::span<const std::byte> bytes) const;

    explicit operator bool() const { return static_cast<bool>(descriptor_); }
    int Handle() const { return descriptor_.Handle(); }

private:
    explicit Socket(int handle) : descriptor_(handle) {}
    static Socket Open();
    void SetUpLink() const;

    Descriptor descriptor_;
};

// Of the calling thread.
int LastSocketError();
// Such as "ECONNREFUSED"; "NULL" for a number that is no error.
char const* ErrorName(int error);

}  // namespace platform
