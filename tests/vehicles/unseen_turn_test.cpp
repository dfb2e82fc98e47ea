/*
 * Turns a heading by up to 40 degrees a step and checks that the offset which UnseenTurn reports
 * stays within 45 degrees, then fades within a second.
 */
#include "game/vehicles/unseen_turn.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace tarmavox {
namespace {

TEST(UnseenTurnTest, WhoSpinsOnOilIsSeenToPointNearlyWhereHeDoes) {
    for (int const turn : {200, 300, 400, -400}) {
        SCOPED_TRACE(turn);
        UnseenTurn unseen;
        int heading = 0;
        for (int step = 0; step < 40; ++step) {
            // The heading is not wrapped: at 400 a step it reaches 16000.
            unseen.Follow(heading += turn, true);
            EXPECT_LE(std::abs(unseen.Tenths()), 450);
        }
        for (int step = 0; step < 20; ++step) unseen.Follow(heading, true);
        EXPECT_NEAR(unseen.Tenths(), 0, 2) << "a second after it";
    }
}

}  // namespace
}  // namespace tarmavox
