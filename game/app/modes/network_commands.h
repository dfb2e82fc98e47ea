// What the choices in the network's menus and boxes do: the ways into a game as its host and as a guest.
#pragma once

namespace tarmavox {

class GraphicWindow;

// False for other windows.
bool HandleNetworkCommand(GraphicWindow& sender, int senderId, int message, int value);

// Asks for a line, and says it to the other players.
void OpenChatBox();

// From wherever a joining player is, whatever stands open.
void ReturnToMainMenu();

}  // namespace tarmavox
