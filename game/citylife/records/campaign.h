// The city that is being played, and what the player has earned in it.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace tarmavox {

class KIFF;

// The eight levels of the city's settings, and its hour.
struct CityLevels {
    std::array<std::int32_t, 8> levels{};
    std::int32_t night = 0;

    bool operator==(CityLevels const&) const = default;
};

// The player's share of a saved city.
struct PlayerRecord {
    std::int32_t money = 0;
    std::int32_t equipment = 0;  // a bit for each of the player's vehicles
    std::int32_t flags = 0;      // bit 3: may buy tear gas
    std::int32_t points = 0;
    std::int32_t supplies = 0;  // what was bought of the third kind at the check-up

    bool operator==(PlayerRecord const&) const = default;
};

enum class CampaignKind { kNone = 0, kSingleCity = 1, kCareer = 2 };

struct Campaign {
    CampaignKind kind = CampaignKind::kNone;
    std::filesystem::path cityFile;  // empty: the game's own city
    CityLevels levels;
    PlayerRecord player;
    int careerCity = 0;  // 0 to 29
};
Campaign& CurrentCampaign();

// Begins to play in one city. It is night there when it is night here.
void StartSingleCityCampaign(std::filesystem::path const& cityFile);

// Reads the campaign of a saved game that has been played in a city file. Nothing when it is damaged.
std::optional<Campaign> ReadSavedCampaign(KIFF const& saved);

// A single city's levels follow from the values in its file.
void DeriveCityLevels();

void AddMoney(int amount);
void AddPoints(int amount);
// At least 1.
int GetPointsGoal();
bool CareerGoalReached();
// What the player gets for reaching the goal; at least 1.
int GetCityBonus();

// The files that go with a career's city.
enum class CareerFile { kCity = 1, kSmallFilm, kBigFilm };
std::string BuildCareerFileName(CareerFile kind, std::string_view cityName);

// Goals, bonuses and levels of the thirty cities of a career come from the tweak file.
void RegisterCityTableTweaks();

}  // namespace tarmavox
