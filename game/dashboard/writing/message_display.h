// Where the program's general messages go: onto the dashboard's lines.
#pragma once

#include <optional>
#include <string>

namespace tarmavox {

struct MessageDisplayManager {
    // From now on the message log is shown. The dashboard exists; without a count it keeps its own.
    static void Init(std::optional<int> lineCount);
    static void ShowMessage(std::string const& text);
};

}  // namespace tarmavox
