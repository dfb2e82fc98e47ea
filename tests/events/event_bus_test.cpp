/*
 * Tests that an EventBus hands out in one Dispatch only what was posted before it, and that the
 * function given to Dispatch sees events as their handlers left them.
 */
#include "game/events/event_bus.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

ServerEvent Event(EventKind kind, std::uint32_t value = 0) {
    ServerEvent event;
    event.kind = kind;
    event.data[0] = value;
    return event;
}

TEST(EventBusTest, WhatAHandlerPostsWaitsForTheNextStep) {
    EventBus bus;
    int handled = 0;
    bus.RegisterHandler(EventKind::kKill, [&](ServerEvent const& event) {
        // The handler posts its own event again. If that were handled in the same Dispatch, the
        // first step would not end; instead the count grows by one a step.
        ++handled;
        bus.Post(event);
    });
    bus.Post(Event(EventKind::kKill));
    for (int step = 1; step <= 3; ++step) {
        bus.Dispatch([](ServerEvent&) {});
        EXPECT_EQ(handled, step);
    }
}

TEST(EventBusTest, TheOthersGetWhatTheHandlerMakesOfAnEvent) {
    EventBus bus;
    std::vector<ServerEvent> passedOn;
    // Only the kind is changed, through the reference, so the 5 must arrive with the new kind.
    bus.RegisterHandler(EventKind::kPickupRequest,
                        [](ServerEvent& event) { event.kind = EventKind::kPickupGranted; });
    bus.Post(Event(EventKind::kPickupRequest, 5));
    bus.Post(Event(static_cast<EventKind>(4'000'000'000u)));  // without a handler it is passed on as it is
    bus.Dispatch([&](ServerEvent& event) { passedOn.push_back(event); });
    EXPECT_EQ(passedOn, (std::vector{Event(EventKind::kPickupGranted, 5),
                                     Event(static_cast<EventKind>(4'000'000'000u))}));
}

}  // namespace
}  // namespace tarmavox
