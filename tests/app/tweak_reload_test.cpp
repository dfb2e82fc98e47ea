/*
 * Checks that a signal makes the game read its tweak file again, though not before the next call
 * of ReloadTweaksIfAsked.
 */
#include "game/app/tweak_reload.h"

#include <gtest/gtest.h>

#include <csignal>

#include "game/base/directories.h"
#include "game/formats/tweaks.h"
#include "platform/messages.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(TweakReloadTest, ASignalChangesAValueAtTheNextFrame) {
    TemporaryFolder const folder;
    SetDataRoots(folder / "player", folder / "shipped");
    std::int32_t value = 1;
    RegisterTweakGroup("Test Parms", {&value});
    folder.Make("player/tweak/zor3d.twk", "[Test Parms]\nNumCtrl=1\nCtrl0_Value=7\n");
    ListenForTweaks();
    ReloadTweaksIfAsked();
    std::raise(SIGUSR1);
    while (auto const message = platform::NextMessage()) message->call();
    // Neither the signal nor the handled message touches the value; they only leave a request for
    // the next frame.
    EXPECT_EQ(value, 1);
    ReloadTweaksIfAsked();
    EXPECT_EQ(value, 7);
    InitTweaks();
}

}  // namespace
}  // namespace tarmavox
