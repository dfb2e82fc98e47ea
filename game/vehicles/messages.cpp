#include "game/vehicles/messages.h"

#include "game/base/language.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

// The texts say with %s or %d where their value goes.
void Show(MessageText text, std::string const& value, int style) {
    std::string line = LocalText(static_cast<int>(text));
    if (auto const at = line.find('%'); at != std::string::npos) line.replace(at, 2, value);
    Above().dashboard->AddMessage(style, line);
}

}  // namespace

void ShowMessage(MessageText text) {
    Show(text, "", 0);
}
void ShowMessage(MessageText text, char const* value) {
    Show(text, value, 0);
}
void ShowMessage(MessageText text, int value, int style) {
    Show(text, std::to_string(value), style);
}

}  // namespace tarmavox
