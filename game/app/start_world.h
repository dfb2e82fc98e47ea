// Bringing a city up: the first one while the main menu waits, the others behind a film clip.
#pragma once

#include <filesystem>

namespace tarmavox {

class KIFF;

// Loads what all cities need, behind a notice. Later calls do nothing.
void InitWorldOnFirstMenu();

// Makes the campaign's city the running one (see CurrentCampaign). A saved game also restores what moved in
// it. False when there is no world to play in; the player has been told then.
bool EnterLoadedCity(KIFF const* saved = nullptr);

}  // namespace tarmavox
