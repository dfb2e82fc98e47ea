// What the player typed to start the game: switches and a city or game file.
//
// A switch is an argument of its own: /w, -w or \w. Its value follows at once or as the next argument:
// -o2, -l german.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace tarmavox {

class CommandLine {
public:
    explicit CommandLine(std::vector<std::string> arguments) : arguments_(std::move(arguments)) {}

    // Letters match in either case.
    bool Has(char letter) const;
    // Nothing without the switch; empty when it has no value.
    std::optional<std::string> Value(char letter) const;
    // The first argument that names an existing file of a kind that the game opens.
    std::filesystem::path File() const;

private:
    std::vector<std::string> arguments_;
};

}  // namespace tarmavox
