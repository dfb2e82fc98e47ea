/*
 * Sorts the files a player opens into new cities and saved games, and enters the city they lead
 * to. Both ways load the city, make its campaign the current one and only then enter it, because
 * PlayInEnteredCity reads the city file from the campaign. Failures come back as a FileError,
 * which ShowFileError turns into a message box.
 */
#include "game/app/city_files.h"

#include <fstream>
#include <optional>
#include <string_view>

#include "game/app/drive/graduation.h"
#include "game/app/start_world.h"
#include "game/base/file_dialog.h"
#include "game/base/language.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/display/boxes.h"
#include "game/formats/kiff.h"
#include "game/input/key_state.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/world/city_import.h"
#include "game/world/course/course.h"
#include "game/world/world_settings.h"
#include "texts/game/general.h"
#include "texts/game/network.h"

namespace tarmavox {

namespace {

// Error 1 has the first text, hence the -1: kCannotOpen, which is 3, shows kFirstFileError + 2.
// The numbers in FileError must therefore keep step with the texts.
constexpr int kFirstErrorText = text::kFirstFileError - 1;

// The ammunition packs have gone with the old city's cells.
void ResetCourseAndPlayer() {
    Course().Build();
    PlacePlayerAtStart();
}

void PlayInEnteredCity() {
    std::filesystem::path const& file = CurrentCampaign().cityFile;
    // A file whose signature can't be computed is announced with a default one, and play goes on.
    GameServer().SetSessionCity(file.filename().string(),
                                ComputeFileSignature(file).value_or(FileSignature{}));
    ForgetGraduation();
    ResetCourseAndPlayer();
}

bool IsCityFile(std::filesystem::path const& file) {
    return ValidateCityFile(file) || IsNetworkCityFile(file) || IsCourseFile(file);
}

// kNone means that the city was loaded and its campaign begun, even when EnterLoadedCity then
// refuses. Another error here would bring up a second box.
FileError EnterNewCity(std::filesystem::path const& file) {
    if (!LoadCity(file)) return FileError::kCorrupt;
    StartSingleCityCampaign(file);
    if (EnterLoadedCity()) PlayInEnteredCity();  // otherwise a box tells the player
    return FileError::kNone;
}

// What moved in the city comes back only with the city as it was then, and not when Ctrl is held.
bool RestoresWorld(KIFF const& saved, std::filesystem::path const& cityFile) {
    auto const sum = saved.Find("CSUM"_tag);
    if (saved.Find("BOMB"_tag) || !sum || Keyboard().IsDown(platform::kKeyControl)) return false;
    std::uint32_t const expected = ByteReader(*sum).U32Le();
    auto const city = platform::ReadFile(cityFile);
    // A stored sum of 0 counts as none. Otherwise the bytes of the present city file must add up
    // to the stored sum, so an edited city normally starts afresh.
    return expected != 0 && city && ByteSum(*city) == expected;
}

FileError LoadSavedCityGame(std::filesystem::path const& file) {
    auto const saved = KIFF::Open(file);
    // A file that can be read but isn't a KIFF has the wrong type; only one that can't even be
    // read gets kCannotOpen.
    if (!saved) return std::ifstream(file) ? FileError::kWrongType : FileError::kCannotOpen;
    KiffHeader const& header = saved->Header();
    if (header.creator != "HVRN"_tag || (header.type != "USER"_tag && header.type != "CRER"_tag))
        return FileError::kWrongType;
    if (!saved->IsComplete()) return FileError::kCorrupt;
    // The header's type decides which record must be there: UINF for USER, CINF for CRER.
    Tag const record = header.type == "USER"_tag ? "UINF"_tag : "CINF"_tag;
    if (!saved->Find("CFIL"_tag) || !saved->Find(record)) return FileError::kIncomplete;
    auto campaign = ReadSavedCampaign(*saved);
    if (!campaign) return FileError::kBadSavedGame;
    // The city lies beside the saved game.
    auto const cityFile =
        platform::FindFile(std::filesystem::absolute(file).parent_path(), file.stem().string() + ".pvx");
    if (!cityFile) return FileError::kNoCityFile;
    campaign->cityFile = *cityFile;
    if (!LoadCity(campaign->cityFile)) return FileError::kNoCityFile;

    // The old log and campaign are given up only now, after the last check that can return an
    // error.
    GameLog().Clear();
    CurrentCampaign() = *campaign;
    CitySettings().night = campaign->levels.night;
    bool const restores = RestoresWorld(*saved, campaign->cityFile);
    // The log comes back under the same condition as the world, so that the two agree; otherwise
    // it stays empty.
    if (restores) GameLog().LoadFromFile(*saved);
    if (EnterLoadedCity(restores ? &*saved : nullptr)) PlayInEnteredCity();
    return FileError::kNone;
}

}  // namespace

void ShowFileError(FileError error) {
    if (error == FileError::kNone || error == FileError::kCancelled) return;
    ShowMessageBoxById(kFileErrorBox, kFirstErrorText + static_cast<int>(error), kOk);
}

// Whatever is no city goes to the saved game loader, which finds the fitting error for unusable
// files.
FileError LoadCityFile(std::filesystem::path const& file) {
    return IsCityFile(file) ? EnterNewCity(file) : LoadSavedCityGame(file);
}

bool EnterEpisodeCity(std::filesystem::path const& file) {
    return IsCityFile(file) && EnterNewCity(file) == FileError::kNone;
}

FileError ChooseAndLoadCity() {
    FileQuestion question;
    question.title = LocalText(text::kCityFile);
    question.filters = {{LocalText(text::kCityFiles), "*.pvx"}, {LocalText(text::kCourseFiles), "*.tvc"}};
    question.kind = DirCities;
    // The filters don't bind the choice, so the file is tested again below. A saved game is
    // refused here with kWrongType, as this is for new games only.
    auto const chosen = ShowOpenFileDialog(question);
    if (!chosen) return FileError::kCancelled;
    return IsCityFile(*chosen) ? EnterNewCity(*chosen) : FileError::kWrongType;
}

}  // namespace tarmavox
