/*
 * Connects the message log to the dashboard: Init sets the number of lines and registers
 * ShowMessage as listener, which drops a text while there is no dashboard.
 */
#include "game/dashboard/writing/message_display.h"

#include <algorithm>

#include "game/citylife/records/message_log.h"
#include "game/dashboard/dashboard.h"

namespace tarmavox {

void MessageDisplayManager::Init(std::optional<int> lineCount) {
    if (lineCount) DashDecorator()->SetMessageLineCount(std::clamp(*lineCount, 3, 12));
    GameLog().SetListener(ShowMessage);
}

void MessageDisplayManager::ShowMessage(std::string const& text) {
    if (DashDecorator()) DashDecorator()->ShowMessageText(kPlainMessage, text);
}

}  // namespace tarmavox
