// Entering and leaving a city: its file becomes the world that is driven in.
#pragma once

#include <filesystem>
#include <string_view>

namespace tarmavox {

// What cities ask the floors above, and tell them. The program hands the answers down at start-up.
class CityHost {
public:
    virtual ~CityHost() = default;

    // The file that the player has chosen; empty for a world without a city.
    virtual std::filesystem::path GetCityFileName() const = 0;
    virtual void SetCityFileName(std::filesystem::path const&) = 0;

    // The cells have been built: buildings get their strength, streets their debris.
    virtual void CellsBuilt() = 0;

    // For the log of the player's travels.
    enum class Travel { kEnters, kLeaves };
    virtual void LogCity(Travel, std::string_view cityName, std::string_view fileName) = 0;

    // Chooses the file, starts or restarts the world with it, builds its course and puts the player at the
    // start.
    virtual bool EnterCityFile(std::filesystem::path const&) = 0;
};
CityHost& AboveCity();
void SetCityHost(CityHost* host);

// Reads the chosen city, or the game's own when that can't be read, and builds its world. False when
// neither can be read: then the present world stays as it is.
bool LoadCityWorld();

void LogCurrentCity();

}  // namespace tarmavox
