// Entering and leaving a city: its file becomes the world that is driven in.
#pragma once

#include <filesystem>
#include <string_view>

namespace tarmavox {

// What cities ask the floors above, and tell them. One of them hands its part down at start-up; until then
// the silence of this base class stands in.
class CityHost {
public:
    virtual ~CityHost() = default;

    // The file that the player has chosen; empty for a world without a city.
    virtual std::filesystem::path GetCityFileName() const { return {}; }
    virtual void SetCityFileName(std::filesystem::path const&) {}

    // The cells have been built: buildings get their strength, streets their debris.
    virtual void CellsBuilt() {}

    // For the log of the player's travels.
    enum class Travel { kEnters, kLeaves };
    virtual void LogCity(Travel, std::string_view /*cityName*/, std::string_view /*fileName*/) {}

    // Chooses the file, starts or restarts the world with it, builds its course and puts the player at the
    // start.
    virtual bool EnterCityFile(std::filesystem::path const&) { return false; }

    // A guest looked for the city of the host: it has been entered, or the player must be asked whether to
    // fetch it from the host.
    virtual void HostsCityFound() {}
    virtual void HostsCityMissing() {}
};
CityHost& AboveCity();
void SetCityHost(CityHost* host);

// Reads the chosen city, or the game's own when that can't be read, and builds its world. False when
// neither can be read: then the present world stays as it is.
bool LoadCityWorld();

void LogCurrentCity();

}  // namespace tarmavox
