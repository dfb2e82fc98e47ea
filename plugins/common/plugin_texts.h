// A library's own texts. They are built into it from its folder in texts/.
#pragma once

#include <span>
#include <string>

#include "weapon_api/host.h"
#include "weapon_api/text_entry.h"

namespace tarmavox {

enum class PluginText : int { kWeaponName = 2, kWeaponDescription, kAmmoName, kAmmoDescription };

std::span<TextEntry const> PluginTexts();

// In the player's language. Where that lacks it, the English text with a mark.
std::string LoadPluginString(IWeaponTarmavoxInterface& host, PluginText text);

}  // namespace tarmavox
