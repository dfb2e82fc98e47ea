// The way of everything that all players must learn: posted in one step, handled before the next.
#pragma once

#include <functional>
#include <vector>

#include "game/events/server_event.h"

namespace tarmavox {

class EventBus {
public:
    // The other players get the record as its handler leaves it.
    using Handler = std::function<void(ServerEvent&)>;

    // One for each kind; records without one are only passed on.
    void RegisterHandler(EventKind kind, Handler handler);
    void Post(ServerEvent const& event) { waiting_.push_back(event); }
    // Hands out what has been posted so far, in that order; `passOn` gets each record after its handler. What
    // the handlers post waits for the next call.
    void Dispatch(Handler const& passOn);

private:
    std::vector<Handler> handlers_;  // by kind
    std::vector<ServerEvent> waiting_, present_;
};

}  // namespace tarmavox
