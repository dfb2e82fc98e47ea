// IPv4 addresses: of other machines, of this one, and of all its neighbours.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/network/descriptor.h"

namespace platform {

// In the order of the wire, as the system wants it.
enum class IpAddress : std::uint32_t {};

// A dotted address, or the first address of a name.
std::optional<IpAddress> ResolveAddress(std::string const& name, KeepWaiting const& keepWaiting);

// One for each interface that is up, loopback included.
std::vector<IpAddress> BroadcastAddresses();

// Dotted; that of a real interface if there is one. Empty without any.
std::string LocalAddressText();

}  // namespace platform
