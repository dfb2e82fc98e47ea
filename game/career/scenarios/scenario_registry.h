// The scenarios of the television's five channels: one folder each, read once.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "game/formats/scenario.h"

namespace tarmavox {

// By name.
using ScenarioList = std::map<std::string, CScenario>;

// Adds the scenarios of a folder below "scenarios". Of two with the same name the first stays.
void LoadScenarioFolder(ScenarioList& list, std::string_view folder);

class CScenarioRegistry {
public:
    // Only the first call reads the folders.
    void Build();
    // Null for a channel that there isn't.
    ScenarioList const* GetChannelScenarios(int channel) const;
    // In the order of the names; null outside the list.
    CScenario const* GetScenarioAt(int channel, int index) const;
    // "To Be Announced" when there is none.
    std::string GetScenarioIntroTextAt(int channel, int index) const;

private:
    std::map<int, ScenarioList> channels_;
};

CScenarioRegistry& ScenarioRegistry();

}  // namespace tarmavox
