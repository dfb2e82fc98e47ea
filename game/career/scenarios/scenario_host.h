// What the running scenario asks of the floors above. The program hands the answers down at start-up.
#pragma once

#include <filesystem>
#include <string>

namespace tarmavox {

class ScenarioHost {
public:
    virtual ~ScenarioHost() = default;

    // Makes it the city that is played in. False when the file is no city.
    virtual bool EnterCity(std::filesystem::path const& file) = 0;

    // Nobody steers until the countdown is up.
    virtual void SetStartCountdown(int seconds) = 0;
    virtual bool IsScenarioTimeUp() const = 0;

    // The whole city shakes, and some of it comes down.
    virtual void PlayBlastEffect() = 0;
    // The box whose answer ends the episode.
    virtual void ShowEndBox(std::string const& text) = 0;
};

ScenarioHost& AboveScenario();
void SetScenarioHost(ScenarioHost* host);

}  // namespace tarmavox
