// What the floors below want to know of the running game, answered by the game server and the player's
// record.
#pragma once

namespace tarmavox {

void AnswerFloorsBelow();

}  // namespace tarmavox
