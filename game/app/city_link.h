// What the world tells and asks the program about its city.
#pragma once

#include "game/world/city_world.h"

namespace tarmavox {

class CityLink : public CityHost {
public:
    std::filesystem::path GetCityFileName() const override;
    void SetCityFileName(std::filesystem::path const& file) override;
    void CellsBuilt() override;
    void LogCity(Travel travel, std::string_view cityName, std::string_view fileName) override;
    bool EnterCityFile(std::filesystem::path const& file) override;
    void HostsCityMissing() override;
};

}  // namespace tarmavox
