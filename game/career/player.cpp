/*
 * Keeps the state of the game being played and takes it through its life: a career is created or
 * loaded, its episodes start and end, and the record goes to its file. Starting a drive or an
 * episode sets carPending_, and the next PrepareScenarioCar fits out the car and clears it. The
 * channel and the scenario's settings have to be set before StartEpisode, which uses both and
 * copies the whole record. EndEpisode goes back to that copy unless the episode was won.
 */
#include "game/career/player.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/career/car_service.h"
#include "game/display/boxes.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/vehicles/vehicle_command.h"
#include "platform/text.h"
#include "texts/game/general.h"
#include "texts/game/menus.h"

namespace tarmavox {
namespace {

// The cars of a free drive; the third is the first to be driven.
constexpr int kStockCars = 5, kFirstChoice = 2;

}  // namespace

CPlayer& Player() {
    // Never destroyed: what still drives when the program ends may ask for it.
    static CPlayer& player = *new CPlayer;
    return player;
}

void CPlayer::Reset() {
    *this = CPlayer();
}

bool CPlayer::CreateCareer(std::string const& playerName, GameKind kind) {
    Reset();
    record_.playerName = playerName;
    kind_ = kind;
    UniqueId id = MakeUniqueId();
    switch (kind) {
        case GameKind::kCareer:
            // SaveCareer refuses every other kind and the file is named after the player, so kind
            // and name have to be set before this. On failure both are cleared again.
            if (!CreateCareerFile()) return Reset(), false;
            break;
        case GameKind::kSundayDrive:
            for (int car = 1; car <= kStockCars; ++car) {
                // The steps add up: the five ids lie 0, 1, 3, 6 and 10 above the one made, so no
                // two cars share one.
                id.words.back() += car - 1;
                Channel().AddStockCar(car, CChannel::Arms::kNone, playerName + std::to_string(car), id);
            }
            // AddStockCar selects each car it makes, so the choice has to come after the loop.
            Channel().SelectCar(kFirstChoice);
            carPending_ = true;
            break;
        case GameKind::kNetworkGame:
            Channel().AddStockCar(1, CChannel::Arms::kEveryWeapon, playerName + "1", id);
            ResetDriveSwitches();
            carPending_ = true;
            break;
        default:
            return false;
    }
    if (PlayerVehicle()) PlayerVehicle()->ClearPlacementRequest();
    return true;
}

bool CPlayer::CreateCareerFile() {
    std::string const name = platform::ToUtf8(Name());
    if (!platform::IsPlainFileName(name)) {
        RunMessageBoxById(kNoticeBox, text::kNameNeeded, kOk);
        return false;
    }
    careerFile_ = GetSavePath(DirRoot, "games/careers/" + name + ".tmv");
    if (std::filesystem::exists(careerFile_) &&
        RunMessageBoxById(kNoticeBox, text::kRestartCareer, kYes | kNo) != kYes)
        return false;
    if (SaveCareer()) return true;
    RunMessageBoxById(kFileErrorBox, text::kWriteError, kOk);  // before the name is asked for again
    return false;
}

void CPlayer::CreateTestDrive(CCarConfig const& car) {
    Reset();
    kind_ = GameKind::kTestDrive;
    CCarConfig refuelled = car;
    FillTank(refuelled);
    Channel().AddCar(refuelled);
    carPending_ = true;
}

bool CPlayer::LoadCareer(std::filesystem::path const& file) {
    auto career = ReadCareerFile(file);
    if (!career) return false;
    kind_ = GameKind::kCareer;
    record_ = std::move(*career);
    careerFile_ = file;
    unsaved_ = false;
    return true;
}

bool CPlayer::SaveCareer() {
    if (kind_ != GameKind::kCareer) return false;
    unsaved_ = !WriteCareerFile(record_, careerFile_);
    return !unsaved_;
}

void CPlayer::SelectChannel(int index) {
    record_.channel = kind_ == GameKind::kCareer && index >= 0 && index < kChannelCount ? index : 0;
}

void CPlayer::PrepareScenarioCar() {
    if (std::exchange(carPending_, false)) Channel().FitOutPlayerCar();
}

// --- Episodes ---

void CPlayer::SetScenarioSettings(ScenarioSettings const& settings) {
    settings_ = settings;
    // A start amount of 0 still counts as one: the test is whether there is a value.
    settings_.keepsEpisodeCash = settings.keepsEpisodeCash && settings.startMoney;
    // The kind has to be settled before the two lines that build on it. With carKind 7 it becomes
    // 0, keepsCar falls with it and the lot is locked; with carKind 3 and keepsCar the lot is open
    // unless the scenario locks it.
    if (settings.carKind < 1 || settings.carKind > kStockCars) settings_.carKind = 0;
    settings_.keepsCar = settings.keepsCar && settings_.carKind > 0;
    // Only who may keep a lent car may buy another.
    settings_.carLotLocked = settings.carLotLocked || !settings_.keepsCar;
}

void CPlayer::StartEpisode(std::string const& name) {
    if (kind_ != GameKind::kCareer) return;
    DebugPrintf("Starting Episode");
    beforeEpisode_ = record_;
    Channel().StartEpisode(name, settings_);
    carPending_ = true;
    if (PlayerVehicle()) PlayerVehicle()->ClearPlacementRequest();
}

void CPlayer::EndEpisode() {
    DebugPrintf("Ending Episode");
    if (kind_ != GameKind::kCareer) return;
    Channel().EndEpisode(settings_);
    if (!Channel().episode.won) {
        // Putting the record back overwrites the episode too, so it is copied out first and put in
        // again. RecordEpisode can then note the result, and the choice of films can still read
        // how it ended.
        CEpisode const played = Channel().episode;
        record_ = beforeEpisode_;  // not from the file, which lacks a win that couldn't be saved
        Channel().episode = played;
        Channel().RecordEpisode();
    }
    SaveCareer();
    settings_ = {};
}

}  // namespace tarmavox
