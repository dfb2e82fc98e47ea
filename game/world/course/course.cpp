/*
 * Builds the course from the scenario's checkpoints, joining them by road searches into one route
 * and then giving each step its direction and look-ahead. It also keeps the marks on the player's
 * map and passes the ammo packs of a joining player on to the host. SetCourseHost has to come
 * before Build.
 */
#include "game/world/course/course.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/course/course_host.h"
#include "game/world/land/surface.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kCheckpointMesh = 477;

CourseHost* courseHost = nullptr;

class CourseCommand : public debug_command {
public:
    CourseCommand() : debug_command("course", "course [checkpoints] [learn]") {}
    void Run(std::string const& line) override { Course().ListCheckpoints(line); }
};

// Compares y before x, so a step from 5,5 to 6,4 counts as 0. Equal tiles would give 3, which is
// why the caller leaves them out.
int DirectionTo(Tile from, Tile to) {
    return to.y < from.y ? 0 : to.x > from.x ? 1 : to.y > from.y ? 2 : 3;
}

}  // namespace

CourseHost& AboveCourse() {
    return *courseHost;
}
void SetCourseHost(CourseHost* host) {
    courseHost = host;
}

CCourse& Course() {
    // Never destroyed: its markers belong to a world that ends before the program does.
    static CCourse& course = *new CCourse;
    return course;
}

CCourse::CCourse() {
    // Static, so that the address given to the console stays valid after the constructor has
    // ended.
    static CourseCommand command;
    DebugWindow::AddCommand(&command);
}

bool CCourse::Build() {
    // Comes before LoadCheckpoints, as it also clears the checkpoint markers that LoadCheckpoints
    // then sets up anew.
    RemoveAllPickups();
    roadTileCount_ = CountRoadTiles();
    // Lets the first package be tried in the very next step of the world.
    untilNextPackageMs_ = 0;
    route_.clear();
    LoadCheckpoints();
    for (std::size_t i = 1; i < checkpoints_.size(); ++i) {
        if (!AppendLeg(checkpoints_[i - 1].tile, checkpoints_[i].tile)) return false;
    }
    // Only a single player's race of two or more laps needs the way back from the last checkpoint
    // to the first.
    bool const goesRound = AboveCourse().IsSinglePlayerGame() && AboveCourse().LapCount() >= 2;
    if (goesRound && !checkpoints_.empty() &&
        !AppendLeg(checkpoints_.back().tile, checkpoints_.front().tile)) {
        return false;
    }
    ComputeRouteDirections(route_);
    AboveCourse().SetPackMultiplier(AboveCourse().GetCoursePackageDensity());
    return true;
}

void CCourse::LoadCheckpoints() {
    checkpoints_.clear();
    for (Tile const tile : AboveCourse().Checkpoints()) {
        // The list's size before the insertion serves as the number: 0, 1, 2 and so on.
        checkpoints_.push_back({tile, static_cast<int>(checkpoints_.size())});
    }
    if (!AboveCourse().IsSinglePlayerGame() || AboveCourse().LapCount() == 0) return;
    for (RouteStep const& checkpoint : checkpoints_) {
        // Two panels that cross each other.
        for (Angle const turn : {450_fx, -450_fx}) {
            Vector3 position = CellOrigin(CellAt(checkpoint.tile));
            position.y = GetSurfaceHeightAt(position.x, position.z);
            Matrix4 orientation = Matrix4::Identity();
            MatrixRotateY(turn, orientation);
            checkpointMarkers_.emplace_back(kCheckpointMesh, position, 0, orientation);
        }
    }
}

bool CCourse::AppendLeg(Tile from, Tile to) {
    RoadPath const leg = SearchRoadPath(from, to);
    // Checked before the route is touched, so a failed search leaves the earlier legs whole.
    if (leg.empty()) return false;
    // The checkpoint where two legs meet is there once.
    if (!route_.empty()) route_.pop_back();
    route_.insert(route_.end(), leg.begin(), leg.end());
    return true;
}

void ComputeRouteDirections(RoadPath& path) {
    int const count = static_cast<int>(path.size());
    for (int i = 0; i + 1 < count; ++i) {
        if (path[i].tile != path[i + 1].tile) path[i].direction = DirectionTo(path[i].tile, path[i + 1].tile);
    }
    // The last step has no successor and takes over the direction before it. A path of one step
    // keeps the direction it came with.
    if (count > 1) path[count - 1].direction = path[count - 2].direction;
    for (int i = 0; i < count; ++i) {
        path[i].lookAhead = 0;
        for (int ahead = 0; ahead < 4; ++ahead) {
            // Packs four directions of two bits each, this step's in the lowest. Directions 0, 1,
            // 1, 2 give 0 + 4 + 16 + 128 = 148. Past the end the last direction is repeated, so
            // the loop above must have filled in all of them first.
            path[i].lookAhead |= path[std::min(i + ahead, count - 1)].direction << 2 * ahead;
        }
    }
}

void CCourse::MarkRouteTiles(Tile from, Tile to, StartLevel level) {
    bool const onRoad =
        IsOnMap(from) && (IsRoadTile(CodeAt(from)) || DeckField(City().AltMap[from.x][from.y]) != 0);
    // Leaves the earlier marks as they are when the start is neither a road nor under a deck
    // field.
    if (!onRoad) return;
    ResetMapMarks();
    for (RouteStep const& step : SearchRoadPath(from, to, level)) mapMarks_[step.tile.x][step.tile.y] = 1;
}

void CCourse::ResetMapMarks() {
    mapMarks_ = {};
    // Packages are marked again from the list, so what disappears is the marked route.
    for (PlacedPickup const& pickup : pickups_) mapMarks_[pickup.record.tile.x][pickup.record.tile.y] = 1;
}

void CCourse::ListCheckpoints(std::string const& line) const {
    std::vector<std::string> words;
    if (SplitWords(line, words) < 2 || words[1] != "checkpoints") return;
    for (RouteStep const& checkpoint : checkpoints_) {
        DebugPrintf("%d - %d,%d", checkpoint.step, checkpoint.tile.x, checkpoint.tile.y);
    }
}

void CCourse::SendCityInitPack(ByteWriter& out) const {
    DebugPrintf("Network event: SendCityInitPack");
    AboveCourse().SendAmmoPacks(out);
}

void CCourse::GetCityInitPack(ByteReader& in) const {
    DebugPrintf("Network event: GetCityInitPack");
    AboveCourse().ReceiveAmmoPacks(in);
}

}  // namespace tarmavox
