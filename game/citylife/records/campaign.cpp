/*
 * Holds the one current campaign and works out its levels, goals and bonuses. A campaign starts
 * from StartSingleCityCampaign, or from ReadSavedCampaign, which returns one without making it
 * current. Both fall back on the table careerCities, whose values arrive through the pointers that
 * RegisterCityTableTweaks hands out, so the table has to be filled before they run. Money and
 * points change through AddMoney and AddPoints, and CareerGoalReached compares the points with the
 * goal.
 */
#include "game/citylife/records/campaign.h"

#include <algorithm>
#include <string>

#include "game/formats/city_values.h"
#include "game/formats/kiff.h"
#include "game/formats/preferences.h"
#include "game/formats/tweaks.h"
#include "game/world/city_grids.h"
#include "game/world/world_settings.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr int kCareerCities = 30;
constexpr std::uint32_t kLevelsRecord = 0x5EEEEEE;

struct CareerCity {
    CityLevels levels;
    std::int32_t pointsGoal = 0;
    std::int32_t bonus = 0;
};
std::array<CareerCity, kCareerCities> careerCities;

bool IsDaytime() {
    int const hour = platform::Now().hour;
    // Both ends count as day, so night begins at 19:00 and lasts until 5:59.
    return hour >= 6 && hour <= 18;
}

CityLevels ReadLevels(ByteReader& in) {
    CityLevels read;
    for (std::int32_t& level : read.levels) level = in.I32Le();
    read.night = in.I32Le();
    return read;
}

// Takes 88 bytes in this fixed order. A short record isn't noticed here; the caller asks in.Ok()
// afterwards.
PlayerRecord ReadPlayer(ByteReader& in) {
    PlayerRecord player;
    in.Skip(64);  // a name
    player.money = in.I32Le();
    player.equipment = in.I32Le();
    player.flags = in.I32Le();
    in.Skip(4);
    player.points = in.I32Le();
    player.supplies = in.I32Le();
    return player;
}

CareerCity const& CurrentCareerCity() {
    Campaign const& campaign = CurrentCampaign();
    // Outside a career this is city 0, from which GetPointsGoal and GetCityBonus then start.
    return careerCities[campaign.kind == CampaignKind::kCareer ? campaign.careerCity : 0];
}

}  // namespace

Campaign& CurrentCampaign() {
    static Campaign campaign;
    return campaign;
}

void StartSingleCityCampaign(std::filesystem::path const& cityFile) {
    Campaign campaign;
    campaign.kind = CampaignKind::kSingleCity;
    campaign.cityFile = cityFile;
    campaign.levels = careerCities[0].levels;
    campaign.player = {.money = 1000, .equipment = 16, .flags = 3};
    // 36 bytes are the nine words that ReadLevels takes. With a record of another size the levels
    // of city 0 stay.
    if (auto const stored = Preferences().GetItemData(kLevelsRecord); stored && stored->size() == 36) {
        ByteReader in(*stored);
        campaign.levels = ReadLevels(in);
    }
    CurrentCampaign() = campaign;
    CitySettings().night = !IsDaytime();
}

std::optional<Campaign> ReadSavedCampaign(KIFF const& saved) {
    Campaign campaign;
    // A file of any other type is read as a career. In neither case is cityFile set here.
    if (saved.Header().type == "USER"_tag) {
        auto const record = saved.Find("UINF"_tag);
        if (!record) return std::nullopt;
        ByteReader in(*record);
        campaign.kind = CampaignKind::kSingleCity;
        campaign.levels = ReadLevels(in);
        in.Skip(4);
        campaign.player = ReadPlayer(in);
        return in.Ok() ? std::optional(campaign) : std::nullopt;
    }
    auto const record = saved.Find("CINF"_tag);
    if (!record) return std::nullopt;
    ByteReader in(*record);
    campaign.kind = CampaignKind::kCareer;
    in.Skip(12);
    campaign.careerCity = in.I32Le();
    in.Skip(4);
    campaign.player = ReadPlayer(in);
    // The city number comes from the file and is used as an index on the next line, so it is
    // checked first.
    if (!in.Ok() || campaign.careerCity < 0 || campaign.careerCity >= kCareerCities) return std::nullopt;
    campaign.levels = careerCities[campaign.careerCity].levels;
    // Levels kept in the saved game take precedence over those of the table.
    if (auto const levels = saved.Find("CSET"_tag)) {
        ByteReader settings(*levels);
        campaign.levels = ReadLevels(settings);
    }
    return campaign;
}

void DeriveCityLevels() {
    auto const value = [](int place) { return static_cast<std::int32_t>(City().MiscInfo[place]); };
    std::int32_t const population = value(29) / 10;
    // The population is a divisor below; without one the levels stay as they were.
    if (population <= 0) return;
    auto const share = [&](int place) {
        return static_cast<std::int32_t>(City().MiscInfo[place] / static_cast<std::uint32_t>(population));
    };
    int const difficulty = static_cast<std::int16_t>(value(8));
    auto& level = CurrentCampaign().levels.levels;
    level[0] = std::clamp(difficulty / 2, 0, 3);
    level[1] = std::clamp(difficulty * 20 - value(kMiscTileCounts + 211), 0, 100);
    // The low four bits times 6 give 0 to 90. A word of 65000 with a population of 5000 gives a
    // share of 13 and a level of 78.
    level[2] = (share(11) & 15) * 6;
    level[5] = std::clamp(share(12) - 10, 0, 20) * 5;
    // Falls from 100 to 0 as the value rises from 50 to 100: 70 gives (50 - 20) * 2 = 60.
    level[6] = (50 - std::clamp(value(18) - 50, 0, 50)) * 2;
    level[7] = std::clamp(value(19) - 50, 0, 100);
    // Levels 3 and 4 come last because they build on the others. A value(19) of 80 makes level 7
    // 30 and level 3 70; with 60 and 78 from above, level 4 is 208 / 5 = 41.
    level[3] = 100 - level[7];
    level[4] = (level[6] + level[2] + level[3]) / 5;
}

// Sums are made in 64 bits and cut to 0 up to INT32_MAX, so a loss of 500 from 300 leaves 0 and a
// large gain can't wrap round.
static int Counted(std::int64_t amount) {
    return static_cast<int>(std::clamp<std::int64_t>(amount, 0, INT32_MAX));
}

void AddMoney(int amount) {
    PlayerRecord& player = CurrentCampaign().player;
    player.money = Counted(std::int64_t{player.money} + amount);
}

void AddPoints(int amount) {
    PlayerRecord& player = CurrentCampaign().player;
    player.points = Counted(std::int64_t{player.points} + amount);
}

int GetPointsGoal() {
    std::int64_t goal = CurrentCareerCity().pointsGoal;
    if (CurrentCampaign().kind != CampaignKind::kCareer) {
        // Between the goals of the first and the last city.
        int const last = careerCities.back().pointsGoal;
        // Multiplied before it is divided, to keep the thirds. With goals of 1000 and 4000, level
        // 1 gives 1000 + 3000 * 1 / 3 = 2000, and level 3 the last city's goal.
        goal += (last - goal) * Counted(CurrentCampaign().levels.levels[0]) / 3;
    }
    // With a goal of 0 a career would be won before the first point.
    return std::max(Counted(goal), 1);
}

bool CareerGoalReached() {
    return CurrentCampaign().kind == CampaignKind::kCareer &&
           CurrentCampaign().player.points >= GetPointsGoal();
}

int GetCityBonus() {
    return std::max(CurrentCareerCity().bonus, 1);
}

std::string BuildCareerFileName(CareerFile kind, std::string_view cityName) {
    constexpr char const* kEndings[] = {".pvx", "_s.smk", "_b.smk"};
    // The kinds count from 1, the endings from 0.
    return std::string(cityName) + kEndings[static_cast<int>(kind) - 1];
}

void RegisterCityTableTweaks() {
    for (int i = 0; i < kCareerCities; ++i) {
        CareerCity& city = careerCities[i];
        std::vector<TweakVariable> values;
        for (std::int32_t& level : city.levels.levels) values.push_back(&level);
        // The group lists eleven values in this order: eight levels, night, goal, bonus.
        values.insert(values.end(), {&city.levels.night, &city.pointsGoal, &city.bonus});
        RegisterTweakGroup("city" + std::to_string(i), std::move(values));
    }
}

}  // namespace tarmavox
