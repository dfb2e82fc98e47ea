// How other programs on this machine nudge the game, and overhear it.
#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string_view>

namespace platform {

// From now on SIGUSR1 becomes a message that makes this call.
void OnUserSignal(std::function<void()> call);

// One datagram to an abstract local socket. It is never waited for, and nobody need listen.
void TellLocalListener(std::string_view socketName, std::span<std::byte const> message);

}  // namespace platform
