/*
 * Checks how InputMap turns keys into held actions and commands, which bindings are valid, and how
 * a raw joystick axis is scaled. Player joins a keyboard state to a map with the usual bindings,
 * and its Press and Release pass each key through both.
 */
#include "game/input/input_map.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

struct Player {
    KeyState keyboard;
    InputMap map;
    Player() { map.SetBindings(DefaultDrivingBindings()); }
    InputMap::KeyMeaning Press(int key) {
        // The keyboard is changed first because the map is handed its state and must see this key
        // and the modifiers as they now are.
        keyboard.Press(key);
        return map.KeyDown(key, keyboard);
    }
    void Release(int key) {
        keyboard.Release(key);
        map.KeyUp(key, keyboard);
    }
};

TEST(InputMapTest, AcceleratingGoesOnWhenShiftJoinsButNotWithAlt) {
    Player player;
    player.Press(platform::kKeyUp);
    player.Press(platform::kKeyShift);
    EXPECT_TRUE(player.map.IsHeld(Action::Accelerate));
    player.Press(platform::kKeyAlt);
    EXPECT_FALSE(player.map.IsHeld(Action::Accelerate));
    player.Release(platform::kKeyAlt);
    // The up key was down all along, so letting go of Alt is enough to bring the action back.
    EXPECT_TRUE(player.map.IsHeld(Action::Accelerate));
    player.Release(platform::kKeyUp);
    EXPECT_FALSE(player.map.IsHeld(Action::Accelerate));
}

TEST(InputMapTest, ATapBetweenTwoStepsIsNotMissed) {
    Player player;
    player.Press(platform::kKeyLeft);
    player.Release(platform::kKeyLeft);
    // The key is already up again, but the press is remembered until EndStep so that a step can
    // act on it.
    EXPECT_TRUE(player.map.IsHeldInStep(Action::TurnLeft));
    player.map.EndStep();
    EXPECT_FALSE(player.map.IsHeldInStep(Action::TurnLeft));
}

TEST(InputMapTest, ALaterBindingOfTheSameKeyWins) {
    BindingList list = DefaultDrivingBindings();
    Binding space{0, static_cast<int>(Action::NextWeapon), platform::kKeySpace, 0, 0, 0};
    ASSERT_TRUE(IsValidBinding(space));
    // The usual binding of the space bar stays in the list; being later is what makes this one
    // win.
    list.push_back(space);
    Player player;
    player.map.SetBindings(list);
    auto const meaning = player.Press(platform::kKeySpace);
    EXPECT_EQ(meaning.action, Action::NextWeapon);
    EXPECT_TRUE(meaning.isCommand);
}

TEST(InputMapTest, BindingsThatNoPlayerCouldMakeAreRefused) {
    // Each row has one thing wrong. For the keyboard, device 0, these are reserved keys, numbers
    // outside 0 to 255, a fourth value that is not zero, and an action that cannot be bound. The
    // rest have an unknown device or a joystick control out of range.
    Binding const cases[] = {
        {0, 5, platform::kKeyEscape, 0, 0, 0},
        {0, 5, platform::kKeyF1, 0, 0, 0},
        {0, 5, 256, 0, 0, 0},
        {0, 5, -1, 0, 0, 0},
        {0, 5, 65, 1, 0, 0},
        {0, 1, 65, 0, 0, 0},
        {5, 5, 0, 0, 0, 0},
        {1, 5, 14, 0, 0, 0},
        {1, 5, -1, 0, 0, 0},
    };
    for (Binding binding : cases)
        EXPECT_FALSE(IsValidBinding(binding)) << binding.device << ' ' << binding.control;
}

TEST(JoysticksTest, AnAxisReachesItsEndsAroundTheDeadZone) {
    struct {
        int raw, deadZone, value;
    } const cases[] = {
        {0, 20, -100}, {65535, 20, 100}, {32768, 20, 0}, {39000, 20, 0}, {52428, 20, 50}, {52428, 0, 60},
    };
    for (auto const& c : cases) EXPECT_EQ(ScaleAxis(c.raw, c.deadZone), c.value) << c.raw;
}

}  // namespace
}  // namespace tarmavox
