// One race or mission as its file describes it: the city, the computer's cars, what lies on the roads, and
// the events that decide it.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "game/base/bytes.h"
#include "game/formats/city_tile.h"

namespace tarmavox {

// What a scenario says about the player's money and car, in the order of the file.
struct EpisodeSettings {
    static constexpr int kNoMoney = -1;

    int m_carLotLocked = 0;
    int m_replacesCash = 0;  // the start money stands in for the player's own
    int m_startMoney = 0;
    int m_keepsEpisodeCash = 1;
    int m_keepsCar = 1;
    int m_carKind = 0;  // 1 to 5: that stock car is lent

    bool operator==(EpisodeSettings const&) const = default;
};

// Computer drivers who are all alike and come at once.
struct ScenarioAIGroup {
    static constexpr int kAnywhere = -1;  // as m_startX
    enum Trigger : std::uint32_t { kByTime = 0, kByEventGroup = 1 };

    std::uint32_t m_count = 0;
    std::uint32_t m_respawn = 0;
    std::uint32_t m_strategyType =
        0;  // 0 cop, 1 hunter, 2 racer, 3 rogue, 4 speeder, 5 courier, 6 boss, 7 ally
    std::int16_t m_startX = 0, m_startY = 0;
    std::uint32_t m_chaseDelta = 0;  // how many tiles they stray; 0 for any number
    Trigger m_trigger = kByTime;
    std::uint32_t m_timeOrGroup = 0;                    // seconds, or the group whose completion brings them
    std::int32_t m_cruiseSpeed = 0, m_secondSpeed = 0;  // mph
    std::int16_t m_homeX = 0, m_homeY = 0;
    std::uint32_t m_skillLevel = 0;
    std::uint32_t m_bodyModel = 0;  // 0: the one of their type

    bool operator==(ScenarioAIGroup const&) const = default;
};

struct ScenarioEvent {
    // With the arguments of each.
    enum Trigger : std::uint32_t {
        kKills = 0,      // how many, of which type
        kArea = 1,       // one that isn't used, x and y of a corner, and of the other corner if there is one
        kDropOffs = 2,   // how many
        kCash = 3,       // dollars
        kRogueHome = 4,  // none
    };
    static constexpr int kEveryTime = 0;  // as m_firingCount

    std::int32_t m_group = 0;
    Trigger m_trigger = kKills;
    std::int32_t m_timeBonus = 0;  // seconds
    std::int32_t m_cashReward = 0;
    std::vector<std::int32_t> m_triggerArgs;
    std::int32_t m_firingCount = kEveryTime;
    std::string m_message0, m_message1;  // a message line and a banner
    std::string m_sound;
    std::string m_label;  // on the progress panel

    bool operator==(ScenarioEvent const&) const = default;
};

// Something that lies on a road.
struct ScenarioPackage {
    static constexpr int kAtStart = -1;  // as m_group

    std::uint32_t m_kind = 0;  // of a course's pickup
    std::int32_t m_value = 0;
    std::uint16_t m_tileX = 0, m_tileY = 0;
    std::uint16_t m_tile2X = 0, m_tile2Y = 0;  // its address
    std::int32_t m_group = 0;                  // whose completion brings it
    std::array<std::string, 6> m_texts;

    bool operator==(ScenarioPackage const&) const = default;
};

// It is completed when the last of its events has fired for the last time.
struct ScenarioEventGroup {
    enum Kind : std::uint32_t { kGoal = 0, kFail = 1, kUndecisive = 2 };

    Kind m_kind = kGoal;
    std::uint16_t m_blast = 0;
    std::string m_message0, m_message1;  // a message line and a banner
    std::string m_sound;                 // no file holds it

    bool operator==(ScenarioEventGroup const&) const = default;
};

struct CScenario {
    // False, and no change, for a file that is no scenario, lacks items of a list, or has tiles off the map.
    bool Read(std::filesystem::path const& path);
    enum class StrayCheckpoints { kRefuse, kDrop };  // those off the map
    bool Read(Bytes file, StrayCheckpoints strays = StrayCheckpoints::kRefuse);
    Bytes Write() const;
    // On failure the old file stays.
    bool Save(std::filesystem::path const& path) const;

    bool operator==(CScenario const&) const = default;

    std::string m_city;  // a file name
    std::string m_introMovie, m_introText;
    std::string m_winMovie, m_winText;
    std::string m_loseMovie, m_loseText;
    std::string m_name;
    std::uint32_t m_timeLimit = 0;  // seconds; 0 for none
    std::int32_t m_completionAward = 0;
    std::uint32_t m_packagePercent = 0, m_ammoPercent = 0;  // of the road tiles
    std::uint32_t m_startX = 0, m_startY = 0;               // a race starts on its first checkpoint
    std::uint32_t m_laps = 0;                               // 0: it is no race
    std::uint32_t m_checkpointBonus = 0;                    // seconds
    std::uint32_t m_packageInterval = 0;                    // seconds
    EpisodeSettings m_episodeSettings;
    std::vector<ScenarioAIGroup> m_aiGroups;
    std::vector<ScenarioEvent> m_events;
    std::vector<Tile> m_checkpoints;
    std::vector<ScenarioPackage> m_packages;
    std::map<std::int32_t, ScenarioEventGroup> m_eventGroups;
};

}  // namespace tarmavox
