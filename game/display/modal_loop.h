// How a window waits for its answer while the game goes on: it runs the application's main loop step by step.
#pragma once

#include <functional>

namespace tarmavox {

// One step handles a waiting message or lets the game do its frame. It gives false once the program is to
// end. The application sets it at start.
void SetMessagePump(std::function<bool()> step);
bool PumpMessageOnce();
// Whether a step has said so: a question that insists on its answer must give up then.
bool HasPumpEnded();

}  // namespace tarmavox
