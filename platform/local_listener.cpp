#include <sys/socket.h>
#include <sys/un.h>

#include "platform/outside_tools.h"

namespace platform {

void TellLocalListener(std::string_view socketName, std::span<std::byte const> message) {
    static int const sender = socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sockaddr_un address{};
    address.sun_family = AF_UNIX;
    // An abstract name begins with a zero and has none at its end.
    std::size_t const length = 1 + socketName.copy(address.sun_path + 1, sizeof address.sun_path - 1);
    sendto(sender, message.data(), message.size(), MSG_NOSIGNAL, reinterpret_cast<sockaddr const*>(&address),
           static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + length));
}

}  // namespace platform
