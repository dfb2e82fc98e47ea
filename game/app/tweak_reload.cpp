/*
 * The signal only raises a flag; the next ReloadTweaksIfAsked clears it and reads the tweak file,
 * so several signals before that call make one reload.
 */
#include "game/app/tweak_reload.h"

#include <utility>

#include "game/base/debug.h"
#include "game/formats/tweaks.h"
#include "platform/outside_tools.h"

namespace tarmavox {

namespace {

bool asked = false;

}  // namespace

void ListenForTweaks() {
    platform::OnUserSignal([] { asked = true; });
}

void ReloadTweaksIfAsked() {
    if (!std::exchange(asked, false)) return;
    LoadTweakFile(kTweakFile);
    DebugPrintf("Read %s again", kTweakFile);
}

}  // namespace tarmavox
