/*
 * Tests the two pieces of state that the whole program shares: the nested pause with its listener,
 * and the queue of thread codes that ProcessThreadCodes empties.
 */
#include <gtest/gtest.h>

#include <thread>
#include <vector>

#include "game/events/pause.h"
#include "game/events/thread_codes.h"

namespace tarmavox {
namespace {

TEST(PauseTest, TheWorldGoesOnAfterTheLastOfNestedPauses) {
    std::vector<bool> told;
    OnPause([&](bool paused) { told.push_back(paused); });
    Resume();  // one too many changes nothing
    Pause();
    Pause();
    Resume();
    EXPECT_TRUE(IsPaused());
    Resume();
    EXPECT_FALSE(IsPaused());
    // The listener hears only of real changes: two pauses and two resumes give one true and one
    // false.
    EXPECT_EQ(told, (std::vector<bool>{true, false}));
    // The listener refers to a local vector, so it must be gone before the test returns.
    OnPause(nullptr);
}

TEST(ThreadCodesTest, CodesOfOtherThreadsComeInTheirOrder) {
    // Joined at once, so that both codes are in the queue before it is read.
    std::thread([] {
        PostThreadCode({ThreadCode::CityRequested});
        PostThreadCode({ThreadCode::ConnectionLost});
    }).join();
    std::vector<ThreadCode> handled;
    ProcessThreadCodes([&](ThreadMessage const& message) { handled.push_back(message.code); });
    EXPECT_EQ(handled, (std::vector{ThreadCode::CityRequested, ThreadCode::ConnectionLost}));
}

// A code may load a city, which runs the game's frames and posts further codes.
TEST(ThreadCodesTest, WhatArrivesWhileACodeIsHandledWaitsForTheNextFrame) {
    PostThreadCode({ThreadCode::CityReceived});
    int handled = 0;
    auto const frame = [&](auto const& self) -> void {
        ProcessThreadCodes([&](ThreadMessage const&) {
            ++handled;
            // Posted while the first code is handled. The nested frame must leave it alone, so the
            // count stays 1 until the outer frame has returned.
            if (handled == 1) PostThreadCode({ThreadCode::JoinFailed});
            self(self);
        });
    };
    frame(frame);
    EXPECT_EQ(handled, 1);
    frame(frame);
    EXPECT_EQ(handled, 2);
}

}  // namespace
}  // namespace tarmavox
