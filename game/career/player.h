// Who is playing, which kind of game, with what money and which cars, and how every episode ended.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/career/career_file.h"

namespace tarmavox {

enum class GameKind : int { kNone = 0, kCareer = 1, kSundayDrive = 2, kNetworkGame = 3, kTestDrive = 4 };

class CPlayer {
public:
    // --- The game ---
    // The player has left his game for the main menu.
    void Reset();
    // Sets up a new game. False when the player refuses, or his career can't be written.
    bool CreateCareer(std::string const& playerName, GameKind kind);
    // Sets up a test drive in a new car.
    void CreateTestDrive(CCarConfig const& car);
    // A file that can't be read whole leaves everything as it is.
    bool LoadCareer(std::filesystem::path const& file);
    // False outside a career, and when the file can't be written: the old one then stays.
    bool SaveCareer();
    // Tries again what SaveCareer failed to do. False when it fails again.
    bool RetrySave() { return !unsaved_ || SaveCareer(); }
    GameKind Kind() const { return kind_; }
    std::string const& Name() const { return record_.playerName; }

    // --- Money and cars of the current channel ---
    int GetCash() const { return record_.channels[record_.channel].GetCash(); }
    void SetCash(int amount) { Channel().SetCash(amount); }
    // The current one. Only a career has more than the first.
    CChannel& Channel() { return record_.channels[record_.channel]; }
    int ChannelIndex() const { return record_.channel; }
    void SelectChannel(int index);
    // Fits the player's car out once after each start, from the selected car.
    void PrepareScenarioCar();

    // --- Episodes of a career ---
    // Before an episode starts.
    void SetScenarioSettings(ScenarioSettings const& settings);
    ScenarioSettings const& GetScenarioSettings() const { return settings_; }
    void StartEpisode(std::string const& name);
    // Saves a won episode. After any other the career is again what it was before; only the result is noted.
    void EndEpisode();
    // What is shown after an episode: one movie, or two when all scenarios of its channel have been won.
    // Outside the story channels a word of the scenario's own decides.
    std::vector<std::string> GetEpisodeMovies(std::vector<std::string> const& scenariosOfChannel,
                                              std::string const& scenarioMovie);

private:
    bool CreateCareerFile();
    bool HasWonAll(std::vector<std::string> const& scenarios) const;

    GameKind kind_ = GameKind::kNone;
    CareerRecord record_;
    std::filesystem::path careerFile_;
    bool unsaved_ = false;
    CareerRecord beforeEpisode_;
    ScenarioSettings settings_;
    bool carPending_ = false;
};

CPlayer& Player();

}  // namespace tarmavox
