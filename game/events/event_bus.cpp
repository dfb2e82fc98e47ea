/*
 * Two lists change places at each Dispatch, so a handler can post without disturbing the loop over
 * the records being handed out.
 */
#include "game/events/event_bus.h"

#include <utility>

namespace tarmavox {

void EventBus::RegisterHandler(EventKind kind, Handler handler) {
    auto const place = static_cast<std::size_t>(kind);
    if (handlers_.size() <= place) handlers_.resize(place + 1);
    handlers_[place] = std::move(handler);
}

void EventBus::Dispatch(Handler const& passOn) {
    if (!present_.empty()) return;  // a handler's own box runs the game's frames
    present_.swap(waiting_);
    for (ServerEvent& event : present_) {
        auto const kind = static_cast<std::size_t>(event.kind);
        if (kind < handlers_.size() && handlers_[kind]) handlers_[kind](event);
        passOn(event);
    }
    // Until this is empty, further calls of Dispatch return at once.
    present_.clear();
}

}  // namespace tarmavox
