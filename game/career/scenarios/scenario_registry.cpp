#include "game/career/scenarios/scenario_registry.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/language.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

constexpr std::pair<int, std::string_view> kChannelFolders[] = {
    {2, "Galahad"}, {1, "Doofus"}, {0, "Movie"}, {3, "Granny"}, {4, "Race"}};

}  // namespace

CScenarioRegistry& ScenarioRegistry() {
    static CScenarioRegistry registry;
    return registry;
}

void LoadScenarioFolder(ScenarioList& list, std::string_view folder) {
    for (FoundFile const& file : ListFiles(DirRoot, "scenarios\\" + std::string(folder) + "\\*.scn")) {
        if (CScenario scenario; scenario.Read(file.path))
            list.try_emplace(std::string(scenario.m_name), std::move(scenario));
        else
            DebugPrintf("No scenario: %s", file.name.c_str());
    }
}

void CScenarioRegistry::Build() {
    if (!channels_.empty()) return;
    for (auto const& [channel, folder] : kChannelFolders) LoadScenarioFolder(channels_[channel], folder);
}

ScenarioList const* CScenarioRegistry::GetChannelScenarios(int channel) const {
    auto const found = channels_.find(channel);
    return found == channels_.end() ? nullptr : &found->second;
}

CScenario const* CScenarioRegistry::GetScenarioAt(int channel, int index) const {
    ScenarioList const* const list = GetChannelScenarios(channel);
    if (!list || index < 0 || index >= std::ssize(*list)) return nullptr;
    return &std::next(list->begin(), index)->second;
}

std::string CScenarioRegistry::GetScenarioIntroTextAt(int channel, int index) const {
    CScenario const* const scenario = GetScenarioAt(channel, std::max(index, 0));
    return scenario && !scenario->m_introText.empty() ? scenario->m_introText
                                                      : LocalText(text::kToBeAnnounced);
}

}  // namespace tarmavox
