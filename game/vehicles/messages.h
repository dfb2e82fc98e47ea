// The lines that the driver of the player's car reads on the dashboard.
#pragma once

#include <string>

namespace tarmavox {

// Ids of the English texts.
enum class MessageText : int {
    kWeaponsLinked = 50362,
    kWeaponsUnlinked = 50363,
    kWeaponSelected = 50703,  // with its name
    kNoWeaponSelected = 50704,
    kPackageTimedOut = 50706,  // with its payment
    kFireToContinue = 50712,
};

void ShowMessage(MessageText text);
void ShowMessage(MessageText text, char const* value);
void ShowMessage(MessageText text, int value, int style);

}  // namespace tarmavox
