// Looks around in cities, from all streets, highways and hills, for what is wrong in a picture:
//   city_search FOLDER day|night CITY...
// A crack shows what lies behind the ground. In a wrong order something farther is painted over something
// nearer. Flicker is a point that shows something else when the camera moves by a hair. Each finding is told
// with its worst view, in the words of city_flight, and that view is written into the folder.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <string>

#include "game/base/random.h"
#include "game/engine/ground_grid.h"
#include "game/engine/models/object.h"
#include "game/engine/polygon_queue.h"
#include "game/engine/view.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/city_import.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/roads/roads.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/by_hand/city_search/layered_picture.h"
#include "tests/by_hand/city_search/parked_cars.h"

namespace {

using namespace tarmavox;
using Picture = LayeredPicture;

// Fewer points than this nobody sees.
constexpr int kSeen = 12;

// One kind of flaw in a city: in how many views it was large enough to count, and the view where
// it covered most points.
struct Finding {
    int views = 0, mostPoints = 0;
    Viewpoint worst;
};

// Searches one city after another with the same flight. Through places the camera, Look draws each
// view twice and counts flaws by name, and Tell draws the worst views again. The pictures and
// highestLand_ belong to the view at hand, modelOf_ and findings_ to the city. random_ runs on
// from city to city, so the views of a city depend on those searched before it.
class Search {
public:
    explicit Search(Hour hour) : flight_(hour) {}

    void Through(CityGrids const& city, std::string const& pictures) {
        flight_.Enter(city);
        // Woods and parks on its slopes have models of their own.
        modelOf_.clear();
        ForEachObject([&](VRObject& object) {
            for (VRFace const& face : object.faces) modelOf_[&face] = object.id;
        });
        // NameOf calls a face that is not in the map a car, so the map has to be filled before the
        // cars come.
        cars_.Park();
        int views = 0;
        // Takes every second tile of a row. The next row starts at the parity of the row just
        // left: row 1 at 0, row 2 at 1, row 3 at 0 again.
        for (Tile tile; tile.y < kCitySide;
             tile = tile.x + 2 < kCitySide ? tile + Tile{2, 0} : Tile{tile.y % 2, tile.y + 1}) {
            int const code = CodeAt(tile);
            // Roads get 12 headings, 300 tenths of a degree apart, and SomewhereOn adds up to 299
            // at random, so together they cover the circle. Other tiles without a building get 3
            // headings, 1200 tenths apart.
            int const directions = IsRoadTile(code) ? 12 : IsBuilding(code) ? 0 : 3;
            for (int i = 0; i < directions; ++i) {
                Viewpoint const from = SomewhereOn(tile, 3600 * i / directions);
                if (!IsInTheOpen(from)) continue;
                Look(from);
                ++views;
            }
        }
        std::printf("%d views\n", views);
        // The worst views are drawn once more here, so the cars must still stand. They leave
        // afterwards, before another city is entered.
        Tell(pictures);
        findings_.clear();
        cars_.Leave();
    }

private:
    // As a driver sees it, or one of the cameras that chase a car, or down from anywhere above the streets.
    Viewpoint SomewhereOn(Tile tile, int headingTenths) {
        // Equal pitches mean a fixed one, as the remainder by 1 is 0. The row {40, 270, 900} gives
        // any pitch from 27 to 90 degrees.
        struct {
            int height, pitchTenths, mostPitchTenths;
        } constexpr kEyes[]{{9, 0, 0},       {18, 200, 200}, {50, 210, 210},  {24, 60, 60},
                            {150, 270, 270}, {40, 270, 900}, {120, 270, 900}, {200, 450, 900}};
        auto const& [height, pitchTenths, mostPitchTenths] = kEyes[random_.Next() % std::size(kEyes)];
        // From .30 to .70 of the tile, in steps of .01.
        auto const inLane = [&] { return .3 + random_.Next() % 41 * .01; };
        double const x = tile.x + inLane(), y = tile.y + inLane();
        double const heading = headingTenths + random_.Next() % 300;
        double const pitch = pitchTenths + random_.Next() % (mostPitchTenths - pitchTenths + 1);
        return {x, y, double(height), heading, pitch};
    }

    // Looks at four points 6 units around the eye rather than at the eye itself, so a wall or
    // trunk close by rules the view out as well.
    static bool IsInTheOpen(Viewpoint const& from) {
        constexpr Fixed kAround = 6_fx;
        // A tile is 64 units wide, the middle of the city is at 0, and z runs against y. So x =
        // 100.5 becomes 6432 - 8192 = -1760, and y = 10 becomes 8192 - 640 = 7552.
        Fixed const x = Fixed::FromDouble(64 * from.x - 8192), z = Fixed::FromDouble(8192 - 64 * from.y);
        Fixed const y = GetSurfaceTopAt(x, z) + Fixed::FromDouble(from.height);
        for (Vector3 const& eye :
             {Vector3{x - kAround, y, z}, {x + kAround, y, z}, {x, y, z - kAround}, {x, y, z + kAround}})
            if (!OpenSpaceAt(eye).Holds(eye.y) || HasTreeOrMast(eye)) return false;
        return true;
    }

    void Tell(std::string const& pictures) {
        for (auto const& [what, finding] : findings_) {
            Viewpoint const& at = finding.worst;
            std::printf("  %s: %d views, at most %d points: %.2f %.2f %g %g %g\n", what.c_str(),
                        finding.views, finding.mostPoints, at.x, at.y, at.height, at.headingTenths,
                        at.pitchTenths);
            flight_.Look(at);
            flight_.WritePicture(pictures + what + ".ppm");
        }
        std::fflush(stdout);
    }

    // Both checks in the first pass, for water and for ground, read View(). They therefore have to
    // be done before the second drawing moves the camera.
    void Look(Viewpoint const& from) {
        Draw(from, picture_);
        highestLand_ = HighestLandInSight();
        std::map<std::string, int> points;
        for (int y = 0; y < Picture::kHeight; ++y) {
            for (int x = 0; x < Picture::kWidth; ++x) {
                Picture::Point const& point = picture_.At(x, y);
                // A painted point can only be in a wrong order and an unpainted one can only be a
                // crack. The key names both parties, as in "model 418 over ground", so each pair
                // is counted by itself.
                if (point.IsWrong() && !StandsInWater(x, y))
                    ++points[NameOf(point.shown) + " over " + NameOf(point.nearest)];
                else if (!point.IsPainted() && HitsGround(x, y))
                    ++points["crack"];
            }
        }
        Viewpoint moved = from;
        // That is 0.002 degrees, far less than the width of a point.
        moved.headingTenths += .02;
        Draw(moved, after_);
        for (int y = 1; y + 1 < Picture::kHeight; ++y) {
            for (int x = 1; x + 1 < Picture::kWidth; ++x) {
                // Borders between faces may shift by a point when the camera turns, so a point
                // counts only where its eight neighbours show the same face in both pictures. The
                // loops leave out the rim because IsInside reads those neighbours.
                if (picture_.At(x, y).shown != after_.At(x, y).shown && IsInside(picture_, x, y) &&
                    IsInside(after_, x, y))
                    ++points["flicker of " + NameOf(picture_.At(x, y).shown) + " and " +
                             NameOf(after_.At(x, y).shown)];
            }
        }
        for (auto const& [what, count] : points) {
            // The limit holds for each name in each view: 11 points are dropped, 12 make a
            // finding. Of two views that are equally bad the earlier one stays the worst.
            if (count < kSeen) continue;
            Finding& finding = findings_[what];
            ++finding.views;
            if (count <= finding.mostPoints) continue;
            finding.mostPoints = count;
            finding.worst = from;
        }
    }

    void Draw(Viewpoint const& from, Picture& picture) {
        picture.Clear();
        // The picture listens for this one frame only. Otherwise the views that Tell draws later
        // would be painted into it too.
        SetHardwarePolygons(&picture);
        flight_.Draw(from);
        SetHardwarePolygons(nullptr);
    }

    // Null stands for ground, but also for a point on which nothing was painted.
    std::string NameOf(VRFace const* face) const {
        if (!face) return "ground";
        auto const found = modelOf_.find(face);
        return found == modelOf_.end() ? "car" : "model " + std::to_string(found->second);
    }

    static bool IsInside(Picture const& picture, int x, int y) {
        VRFace const* const face = picture.At(x, y).shown;
        for (int row = -1; row <= 1; ++row) {
            for (int column = -1; column <= 1; ++column) {
                if (picture.At(x + column, y + row).shown != face) return false;
            }
        }
        return true;
    }

    // What one sees on a point of the picture at a depth of 1.
    static Vector3 LookThrough(int x, int y) {
        // The middle of point x lies at 2x + 1 pixels, since a point is two pixels wide. The
        // transposed camera matrix undoes the camera's rotation and so turns the direction back
        // into the world's. As its depth is 1, multiplying it by a depth leads to the place seen
        // there.
        ViewState const& view = View();
        double const right = (2. * x + 1) * kPixel - view.centreX, up = view.centreY - (2. * y + 1) * kPixel;
        return TransformDirection(
            {Fixed::FromDouble(right / view.focalX), Fixed::FromDouble(up / view.focalY), 1_fx},
            MatrixTranspose(view.cameraMatrix));
    }

    // Piers and boats are seen down to their feet, which lie below the waves.
    bool StandsInWater(int x, int y) const {
        constexpr Fixed kHighestWave = 16_fx;
        Picture::Point const& point = picture_.At(x, y);
        // Only ground that should be seen can be water. The depth used below is that of the thing
        // painted over it, so the place found is on the pier or boat, not on the water.
        if (point.nearest) return false;
        Vector3 const at =
            View().cameraPosition + LookThrough(x, y) * Fixed::FromDouble(1. / point.closeness);
        Tile const tile = WorldToTile(at);
        int const ground = Land().Ground(tile.x, tile.y);
        return (ground == GroundClass::kWater || ground == GroundClass::kStillWater) &&
               GetTerrainHeight(at.x, at.z) - at.y < kHighestWave;
    }

    // An upper bound for HitsGround over all tiles within the size of the drawn ground, worked out
    // once per view.
    static Fixed HighestLandInSight() {
        Tile const eye = WorldToTile(View().cameraPosition);
        int const around = Ground().size / 2;
        int highest = 0;
        for (int y = eye.y - around; y <= eye.y + around; ++y)
            for (int x = eye.x - around; x <= eye.x + around; ++x)
                highest = std::max({highest, Land().Height(x, y), int{CellAt(Tile{x, y}).baseHeight}});
        return Fixed::FromInt(highest);
    }

    // Whether one looks at land that is near enough to be drawn, and not through a tunnel in it.
    bool HitsGround(int x, int y) const {
        Vector3 const look = LookThrough(x, y);
        constexpr Fixed kStep = 16_fx, kBelow = 8_fx;
        if (look.y > 0.1_fx) return false;
        // Walks along the line of sight in steps of 16 units and stops 100 short of the far plane.
        // A place has to lie 8 units deep in the land, so lines that graze a slope are no cracks.
        // The cheap comparison with the highest land comes first and spares the lookup for places
        // high above it.
        for (Fixed depth = kStep; depth < View().farClip - 100_fx; depth += kStep) {
            Vector3 const point = View().cameraPosition + look * depth;
            if (point.y + kBelow < highestLand_ && point.y + kBelow < OpenSpaceInLand(point).floor)
                return true;
        }
        return false;
    }

    CityFlight flight_;
    ClassicRandom random_;
    ParkedCars cars_;
    Picture picture_, after_;
    Fixed highestLand_;
    std::map<VRFace const*, std::uint32_t> modelOf_;
    std::map<std::string, Finding> findings_;
};

}  // namespace

// Any word but "night" means day. A city that cannot be loaded ends the run with 1, after those
// before it have been searched and told.
int main(int count, char** arguments) {
    if (count < 4) return std::puts("city_search FOLDER day|night CITY..."), 2;
    Search search(std::string(arguments[2]) == "night" ? Hour::kNight : Hour::kDay);
    for (int i = 3; i < count; ++i) {
        std::filesystem::path const file = arguments[i];
        auto const city = LoadCity(file);
        if (!city) return std::printf("no such city: %s\n", arguments[i]), 1;
        std::printf("%s: ", file.stem().c_str());
        // The name of the finding follows this beginning, so a crack in town ends up in
        // "FOLDER/town crack.ppm".
        search.Through(*city, std::string(arguments[1]) + "/" + file.stem().string() + " ");
    }
    return 0;
}
