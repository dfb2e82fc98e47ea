/*
 * Plays the intro and the films after an episode, one at a time, and chooses the mode that
 * follows. A start function stores what is to come and enters its mode; FilmFrame then plays the
 * current film until it ends, and SkipFilm, which also serves for the normal end, goes on to the
 * next film or out of the mode. The film, the waiting names and the startup file are shared by all
 * of them.
 */
#include "game/app/modes/films.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "game/app/city_files.h"
#include "game/app/modes/episodes.h"
#include "game/app/start_world.h"
#include "game/base/directories.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/display/boxes.h"
#include "game/display/screen_buffer.h"
#include "game/display/smacker_buffer.h"
#include "game/events/game_modes.h"
#include "game/screens/background.h"
#include "game/screens/menus/name_plate.h"
#include "game/vehicles/drivers/player_start.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr Point kIntroPlace{31, 26};

std::optional<SmackerBuffer> film;
int filmsShown = 0;
std::filesystem::path startupFile;
int startupWarning = 0;
std::vector<std::string> episodeFilms;  // still to come

SmackerBuffer& ShowFilm(std::string_view fileName) {
    ++filmsShown;
    // Filling the optional again destroys a film that was still in it, so no two are open
    // together.
    return film.emplace(GetPath(DirMovies, fileName));
}

// The player's own career goes on at the television.
bool OpenCareer(std::filesystem::path const& file) {
    if (!ContinueCareer(file)) return false;
    // What the main menu would have done on the way.
    ScenarioRegistry().Build();
    // The world is set up before the player is placed in it.
    InitWorldOnFirstMenu();
    PlacePlayerAtStart();
    EnterMode(GameMode::StationMenu);
    return true;
}

void OpenCity(std::filesystem::path const& file) {
    FileError const error = LoadCityFile(file);
    EnterMode(error == FileError::kNone ? GameMode::Driving : GameMode::MainMenu);
    ShowFileError(error);
}

void EndIntro() {
    LeaveMode(GameMode::Intro);
    // Taken out and cleared in one move, so that the startup file is opened once only. It is tried
    // as a career first and as a city if that fails.
    auto const file = std::exchange(startupFile, {});
    if (file.empty())
        EnterMode(GameMode::MainMenu);
    else if (!OpenCareer(file))
        OpenCity(file);
    if (startupWarning) ShowMessageBoxById(kNoticeBox, startupWarning, kOk);
}

void PlayNextEpisodeMovie() {
    // Also the way out for an episode without films: the mode is entered and left again at once.
    if (episodeFilms.empty()) {
        LeaveMode(GameMode::EpisodeEnd);
        return EnterMode(GameMode::StationMenu);
    }
    ShowFilm(episodeFilms.front()).CenterIn(CurrentScreen()->Bounds());
    // Erased only after ShowFilm, which was given a view of this very string.
    episodeFilms.erase(episodeFilms.begin());
}

}  // namespace

void StartIntro(std::filesystem::path cityFile, int warningTextId) {
    startupFile = std::move(cityFile);
    startupWarning = warningTextId;
    EnterMode(GameMode::Intro);
    ShowBackground("tvIntro.bmp");
    NamePlate(text::kIntroPlate, NamePlate::kGold).Draw(*CurrentScreen());
    ShowFilm("intro.smk").SetPosition(kIntroPlace);
}

void StartEpisodeFilms(std::vector<std::string> fileNames) {
    episodeFilms = std::move(fileNames);
    std::erase(episodeFilms, "");
    EnterMode(GameMode::EpisodeEnd);
    PlayNextEpisodeMovie();
}

int FilmsShown() {
    return filmsShown;
}

void FilmFrame() {
    if (!film) return;
    film->PlayToWindow();
    if (film->IsFinished()) SkipFilm();
}

void SkipFilm() {
    if (!film) return;
    // Must come before the next step, which may put a new film in the same place; a reset
    // afterwards would destroy that one.
    film.reset();
    CurrentMode() == GameMode::Intro ? EndIntro() : PlayNextEpisodeMovie();
}

}  // namespace tarmavox
