/*
 * Checks the stack of states that lets a person be interrupted, and the search for a figure's
 * animation.
 */
#include "game/base/person_states.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

TEST(PersonStatesTest, AnInterruptedPersonRemembersWhomItWasAbout) {
    // The leading 3 is the most states the stack may hold, so the third push below fails and
    // leaves it unchanged.
    PersonStates person{3, {{1, 4, 77, {5, 6}, 9}}};
    ASSERT_TRUE(PushPersonState(person, 909, 0, {7, 8}));
    EXPECT_EQ(person.stack[1].subject, 77u);
    // A pushed param of 0 takes over the 9 from the state below; the 7 further down replaces it.
    EXPECT_EQ(person.stack[1].param, 9);
    EXPECT_EQ(person.stack[1].step, 0);
    ASSERT_TRUE(PushPersonState(person, 910, 7, {}));
    EXPECT_EQ(person.stack[2].param, 7);
    EXPECT_FALSE(PushPersonState(person, 911, 0, {}));
    EXPECT_EQ(person.stack.size(), 3u);
}

TEST(PersonStatesTest, AFigureShowsTheFirstLoadedAnimationOfItsCode) {
    struct Animation {
        std::int32_t id;
    } walk{3}, run{4};
    FigureAnimation const figure[] = {{"WALK"_tag, 3}, {"RUNS"_tag, 5}, {"WALK"_tag, 4}};
    Animation* const loaded[] = {&run, &walk};
    auto const find = [&](Tag code) { return FindFigureAnimation<Animation>(figure, code, loaded); };
    // The figure's order decides, not that of the loaded list, which has run first.
    EXPECT_EQ(find("WALK"_tag), &walk);
    EXPECT_EQ(find("RUNS"_tag), nullptr);
    EXPECT_EQ(find("JUMP"_tag), nullptr);
}

}  // namespace
}  // namespace tarmavox
