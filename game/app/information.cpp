/*
 * Shows the help and a box about the system, and writes version, machine and desktop data to the
 * debug lines. Both windows hang below the screen root and are looked up there by their id, which
 * keeps a second one from being opened; without a root nothing is shown.
 */
#include "game/app/information.h"

#include <string>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/base/program_data.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/help_window.h"
#include "game/screens/options/key_names.h"
#include "platform/system.h"
#include "platform/window.h"
#include "texts/game/general.h"

namespace tarmavox {

void ShowHelp() {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    auto const text = platform::ReadFile(GetPath(DirHelp, "tarmavox.hlp"));
    if (!root || !text) return;
    // Asking again while the help is open closes it, so one command serves as a switch.
    if (GraphicWindow* const open = root->FindChild(HelpWindow::kId)) return open->Close();
    // Only a view of the bytes in text, which therefore has to live until the help has been
    // converted below.
    std::string_view const help(reinterpret_cast<char const*>(text->data()), text->size());
    // The key names are filled in from the bindings as they are now; a window opened after a
    // change of keys gets the new ones.
    root->Add<HelpWindow>(FillInKeys(platform::FromUtf8(help), PlayMode().controls.Bindings())).Initialize();
}

void ShowSystemInfo() {
    GraphicWindow const* const root = WindowManager().ScreenRoot();
    // The id is that of the general notice box, so another notice that is already open also keeps
    // this one away.
    if (!root || root->FindChild(kNoticeBox)) return;
    platform::Machine const machine = platform::DescribeMachine();
    std::string const text =
        std::string(LocalText(text::kGameTitle)) + '\n' +
        FormatText(LocalText(text::kVersion), kGameVersion) + platform::FromUtf8(machine.system) + '\n' +
        FormatText(LocalText(text::kMemory), machine.totalMemoryMb) + platform::FromUtf8(machine.processor);
    ShowMessageBox(kNoticeBox, text, kOk);
}

void ReportVersion() {
    platform::Machine const machine = platform::DescribeMachine();
    platform::Desktop const desktop = platform::DesktopSize();
    DebugPrintf("%s", LocalText(text::kGameTitle));
    DebugPrintf("Version: %s", kGameVersion);
    DebugPrintf("OS Version: %s", machine.system.c_str());
    DebugPrintf("Current screen mode: %d x %d, with %d bit color", desktop.width, desktop.height,
                desktop.bitsPerPixel);
    DebugPrintf("Total physical memory: %ld MB", machine.totalMemoryMb);
    DebugPrintf("Free  physical memory: %ld MB", machine.freeMemoryMb);
}

}  // namespace tarmavox
