/*
 * Connects the lower layers to the running game through interfaces, so that they needn't know the
 * game server. CourseLink serves the course and CareerLink the vehicles; neither has fields, and
 * nearly every call is passed straight on. AnswerFloorsBelow installs both, and must run before
 * anything uses the server, career or weapons of Above().
 */
#include "game/net/links.h"

#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/display/movie_image.h"
#include "game/net/game_server.h"
#include "game/weapons/demolition.h"
#include "game/weapons/weapon_link.h"
#include "game/world/course_host.h"

namespace tarmavox {
namespace {

class CourseLink : public CourseHost {
public:
    bool IsSinglePlayer() const override { return GameServer().IsSinglePlayer(); }
    bool IsGuest() const override { return GameServer().Role() == NetworkRole::kGuest; }
    void PostEvent(ServerEvent const& event) override { GameServer().PostEvent(event); }
    int GetPackageDensity() const override { return GameServer().GetPackageDensity(); }
    int GetCoursePackageDensity() const override { return GameServer().GetCoursePackageDensity(); }
    void SetPackMultiplier(double percent) override { Above().weapons->SetPackMultiplier(percent); }
    // The qualified name picks the free function; a bare DemolishArea would find this member and
    // call itself without end.
    void DemolishArea(Tile centre, int halfSide) override { tarmavox::DemolishArea(centre, halfSide); }
    Texture const* PickupAnimation() override {
        // Opened at the first call and kept until the program ends, so callers share one animation
        // and don't own the texture.
        static VRBmpSmackerBuffer waving(GetPath(DirRoot, "x/ups/wave.smk"));
        waving.UpdateFrame();
        return waving.GetTexture();
    }
};

class CareerLink : public IVehicleCareer {
public:
    void CountFrag() override { ++Player().Channel().episode.frags; }
    void CountPickup() override { ++Player().Channel().episode.pickups; }
    void AddCash(int amount) override { Player().Channel().AddCash(amount); }
    void PrepareScenarioCar() override { Player().PrepareScenarioCar(); }
    Tile StartTile() const override { return GameServer().GetStartTile(); }
    // There is no garage yet to come out of again.
    bool MayEnterGarage() const override { return false; }
};

}  // namespace

void AnswerFloorsBelow() {
    // Static because only the addresses are handed out, and they are used after this function has
    // returned.
    static CourseLink course;
    static CareerLink career;
    SetCourseHost(&course);
    Above().server = &GameServer();
    Above().career = &career;
    Above().weapons = &WeaponLink();
}

}  // namespace tarmavox
