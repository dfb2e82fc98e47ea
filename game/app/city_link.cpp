/*
 * Keeps the city's file name in the current campaign, so that the world and the saved game code
 * share one value, and passes the world's other news on to the log, the demolitions and the
 * message boxes.
 */
#include "game/app/city_link.h"

#include "game/app/city_files.h"
#include "game/citylife/campaign.h"
#include "game/citylife/message_log.h"
#include "game/display/boxes.h"
#include "game/weapons/demolition.h"

namespace tarmavox {

namespace {

// The text asked in the box for a missing city.
constexpr int kFetchCityFromHost = 50357;

}  // namespace

std::filesystem::path CityLink::GetCityFileName() const {
    return CurrentCampaign().cityFile;
}

void CityLink::SetCityFileName(std::filesystem::path const& file) {
    CurrentCampaign().cityFile = file;
}

void CityLink::CellsBuilt() {
    ClearDemolitions();
    InitBuildingStrength();
}

void CityLink::LogCity(Travel travel, std::string_view cityName, std::string_view fileName) {
    // Stored as a number: 1 for leaving, 0 for any other travel.
    std::int32_t const left = travel == Travel::kLeaves;
    GameLog().Add({LogKind::kCity, 0, {left}, std::string(cityName), std::string(fileName)});
}

bool CityLink::EnterCityFile(std::filesystem::path const& file) {
    FileError const error = OpenCityFile(file);
    ShowFileError(error);
    return error == FileError::kNone;
}

void CityLink::HostsCityMissing() {
    ShowMessageBoxById(kMissingCityBox, kFetchCityFromHost, kYes | kNo);
}

}  // namespace tarmavox
