// The host's city on its way to a guest, and where the guest keeps it.
#pragma once

#include "game/net/session/session_messages.h"

namespace tarmavox {

// Its length and its bytes, compressed. Nothing when it can't be read.
std::optional<Bytes> PackCity(std::filesystem::path const& file);

// Whether a host's city can be kept under that name.
bool IsCityName(std::string_view name);

// Checks that it is the announced city and writes it among the player's own, never over another one: where
// its name is taken, it also gets the host's. Nothing when it is anything else, or can't be written anywhere.
std::optional<std::filesystem::path> StoreReceivedCity(std::span<const std::byte> packed,
                                                       SessionInfo const& info, std::string const& hostName);

}  // namespace tarmavox
