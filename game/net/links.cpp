#include "game/net/links.h"

#include "game/career/player.h"
#include "game/net/game_server.h"

namespace tarmavox {

bool CourseLink::IsSinglePlayer() const { return GameServer().IsSinglePlayer(); }
bool CourseLink::IsGuest() const { return GameServer().Role() == NetworkRole::kGuest; }
void CourseLink::PostEvent(ServerEvent const& event) { GameServer().PostEvent(event); }
int CourseLink::GetPackageDensity() const { return GameServer().GetPackageDensity(); }
int CourseLink::GetPackageInterval() const { return 0; }  // only scenarios name one
int CourseLink::GetCoursePackageDensity() const { return GameServer().GetCoursePackageDensity(); }
void CourseLink::SetPackMultiplier(double percent) { Above().weapons->SetPackMultiplier(percent); }

void CareerLink::CountFrag() { ++Player().Channel().episode.frags; }
void CareerLink::CountPickup() { ++Player().Channel().episode.pickups; }
void CareerLink::AddCash(int amount) { Player().Channel().AddCash(amount); }
void CareerLink::PrepareScenarioCar() { Player().PrepareScenarioCar(); }
Tile CareerLink::StartTile() const { return GameServer().GetStartTile(); }

}  // namespace tarmavox
