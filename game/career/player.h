// Who is playing, which kind of game, with what money and which cars, and how every episode ended.
#pragma once

#include <array>
#include <string>

#include "game/career/channel.h"

namespace tarmavox {

enum class GameKind : int { kNone = 0, kCareer = 1, kSundayDrive = 2, kNetworkGame = 3, kTestDrive = 4 };

class CPlayer {
public:
    static constexpr int kChannelCount = 5;  // 1 to 4 tell the stories

    // --- The game ---
    // The player has left his game for the main menu.
    void Reset();
    // Sets up a new game. False when the player refuses, or a career can't be written.
    bool CreateCareer(std::string const& playerName, GameKind kind);
    GameKind Kind() const { return kind_; }
    std::string const& Name() const { return name_; }

    // --- Money and cars of the current channel ---
    int GetCash() const { return channels_[channel_].GetCash(); }
    void SetCash(int amount) { Channel().SetCash(amount); }
    // The current one. Only a career has more than the first.
    CChannel& Channel() { return channels_[channel_]; }
    int ChannelIndex() const { return channel_; }
    void SelectChannel(int index);
    // Fits the player's car out once after each start, from the selected car.
    void PrepareScenarioCar();

    CStatistics totals;

private:
    GameKind kind_ = GameKind::kNone;
    std::string name_ = "Player";
    std::array<CChannel, kChannelCount> channels_;
    int channel_ = 0;
    ScenarioSettings settings_;
    bool carPending_ = false;
};

CPlayer& Player();

}  // namespace tarmavox
