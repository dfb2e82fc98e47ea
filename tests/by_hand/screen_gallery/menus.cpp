// The two menus that the main menu has no item for.
#include "game/career/player.h"
#include "game/events/game_modes.h"
#include "tests/by_hand/screen_gallery/screens.h"

namespace tarmavox::gallery {
namespace {

// It starts the world and finds the episodes.
void PassMainMenu() {
    EnterMode(GameMode::MainMenu);
    LeaveMode(GameMode::MainMenu);
}

}  // namespace

void OpenRaceMenu(CommandLine const&) {
    PassMainMenu();
    Player().CreateCareer("Visitor", GameKind::kSundayDrive);
    EnterMode(GameMode::RaceMenu);
}

void OpenNameAndCarMenu(CommandLine const&) {
    PassMainMenu();
    Player().CreateCareer("Visitor", GameKind::kCareer);
    EnterMode(GameMode::NameAndCarMenu);
}

}  // namespace tarmavox::gallery
