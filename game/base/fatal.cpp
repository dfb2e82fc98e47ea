#include "game/base/fatal.h"

#include <cstdlib>

#include "game/base/language.h"
#include "platform/system.h"
#include "platform/text.h"
#include "texts/game/general.h"

namespace tarmavox {

void FatalAppError(std::string const& message) {
    constexpr int kExitCode = 3;
    platform::ShowSystemMessage(platform::ToUtf8(LocalText(text::kGameTitle)), platform::ToUtf8(message));
    std::_Exit(kExitCode);
}

}  // namespace tarmavox
