// What a scenario needs around it when nothing is drawn: somebody to hear what the player would see.
#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "game/app/wiring.h"
#include "game/career/scenarios/scenario_host.h"
#include "game/net/game_server.h"
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {

// Message texts, the marker, blasts and boxes are recorded for the test to read, while the
// countdown and its end go to the real server.
struct ScenarioStage : QuietDashboard, ScenarioHost {
    // The rest is wired as in the game.
    explicit ScenarioStage(std::function<bool(std::filesystem::path const&)> enterCity)
        : enterCity_(std::move(enterCity)) {
        WireGame(*this);
        SetScenarioHost(this);
    }
    ~ScenarioStage() override { Above() = QuietFloors(); }

    bool EnterCity(std::filesystem::path const& file) override { return enterCity_(file); }
    void SetStartCountdown(int seconds) override { GameServer().SetStartCountdown(seconds); }
    bool IsScenarioTimeUp() const override { return GameServer().IsScenarioTimeUp(); }
    void PlayBlastEffect() override { ++blasts; }
    void ShowEndBox(std::string const& text) override { boxes.push_back(text); }

    void ShowMessageText(int, std::string const& text) override { messages.push_back(text); }
    void SetMapMarker(std::optional<Tile> goal) override { marker = goal; }

    // Counts whole texts that match exactly, not parts of them.
    int Count(std::string const& message) const {
        return static_cast<int>(std::ranges::count(messages, message));
    }

    // Both keep the order of arrival; the fixture's Start empties only messages, so boxes add up
    // over several starts.
    std::vector<std::string> messages, boxes;
    std::optional<Tile> marker;
    int blasts = 0;

private:
    std::function<bool(std::filesystem::path const&)> enterCity_;
};

}  // namespace tarmavox
