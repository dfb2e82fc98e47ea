/*
 * Shows a failure in a system message and, where the game can't go on, ends the process with
 * _Exit, which runs no destructors or exit handlers.
 */
#include "game/base/fatal.h"

#include <cstdlib>

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "platform/system.h"
#include "platform/text.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr int kExitCode = 3;
constexpr int kErrorCaption = 666;

void Show(int captionId, std::string const& message) {
    platform::ShowSystemMessage(platform::ToUtf8(LocalText(captionId)), platform::ToUtf8(message));
}

}  // namespace

void FatalAppError(std::string const& message) {
    Show(text::kGameTitle, message);
    std::_Exit(kExitCode);
}

void FatalErrorBox(std::int32_t code, AfterBox after) {
    if (code >= 0) return;
    // Clears the top bit to leave the text's id: -2147483643 gives 5. If that text is empty, a
    // general message is filled with the id.
    int const id = code & INT32_MAX;
    std::string const known = LoadLongString(id);
    Show(kErrorCaption, known.empty() ? FormatText(LocalText(text::kErrorCode), id) : known);
    if (after == AfterBox::kTerminate) std::_Exit(kExitCode);
}

}  // namespace tarmavox
