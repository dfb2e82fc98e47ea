/*
 * Checks the building models for faults that would be visible in the city: faces that run through
 * each other, walls beyond the building's own land and towers with a gap beneath them. The first
 * test cuts a house made of two plates. The other two build a model for each row of the table and
 * name the row's code when one fails. The last works on the engine's form of the model, because it
 * needs its surface search and its test of free ways.
 */
#include "content/models/buildings.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <limits>

#include "content/models/cuts.h"
#include "content/models/model_file.h"
#include "game/engine/models/object.h"
#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"

namespace tarmavox {
namespace {

bool IsWall(VRFace const& face) {
    return face.polygonType == static_cast<int>(content::Drawn::Tiled) && face.normal.y == Fixed();
}

// The middle of its lowest edge, on the ground or not.
Vector3 FootOf(VRObject const& object, VRFace const& wall) {
    // The wall needs at least one corner, as the sum is divided by the number found. Corners count
    // as lowest only at exactly the same height.
    std::span const corners(wall.vertices, wall.vertexCount);
    Fixed lowest = Fixed::FromRaw(std::numeric_limits<std::int32_t>::max());
    for (std::uint16_t const corner : corners) lowest = Min(lowest, object.vertices[corner].y);
    Vector3 sum;
    int count = 0;
    for (std::uint16_t const corner : corners) {
        if (object.vertices[corner].y == lowest) sum += object.vertices[corner], ++count;
    }
    return sum * (1_fx / Fixed::FromInt(count));
}

TEST(BuildingsTest, AChimneyIsCutWhereItComesThroughTheRoof) {
    constexpr double kRoof = 10;
    content::Model house;
    house.Plate({-9, kRoof, -9}, {9, kRoof, 9}, content::kCream, 1);
    // An upright plate from 4 to 16 that passes through the roof at 10. The cut leaves the roof
    // whole and makes two pieces of the plate, hence three faces.
    house.Plate({-2, 4, 0}, {2, 16, 0}, content::kCream, -1);
    CutWhereFacesMeet(house);
    ASSERT_EQ(house.faces.size(), 3u);
    for (int const part : {1, 2}) {
        auto const isAbove = [](content::Vec point) { return point.y > kRoof; };
        auto const isBelow = [](content::Vec point) { return point.y < kRoof; };
        std::vector<content::Vec> const& corners = house.faces[part].points;
        EXPECT_EQ(corners.size(), 4u);
        // Exactly one of the two may hold. Corners at the height of the cut itself count as
        // neither above nor below.
        EXPECT_NE(std::ranges::any_of(corners, isAbove), std::ranges::any_of(corners, isBelow));
    }
}

// It would be painted over houses that stand before it.
TEST(BuildingsTest, NothingReachesOverTheNeighboursLand) {
    for (BuildingRow const& row : BuildingsTable()) {
        // Points are measured from the middle of the building, so one three tiles wide may reach a
        // tile and a half each way.
        double const half = content::kTile / 2 * GetTileFootprint(row.code);
        double farthest = 0;
        for (content::Face const& face : content::MakeBuilding(row).faces)
            for (content::Vec const& point : face.points)
                farthest = std::max({farthest, std::abs(point.x), std::abs(point.z)});
        EXPECT_LE(farthest, half) << row.code;
    }
}

// One would look through below it.
TEST(BuildingsTest, NoTowerFloatsAboveTheRoofThatItRisesFrom) {
    for (BuildingRow const& row : BuildingsTable()) {
        ObjectPtr const building = CreateObject(content::ToEngine(content::MakeBuilding(row), 1));
        int gaps = 0;
        for (VRFace const& wall : building->faces) {
            if (!IsWall(wall)) continue;
            // One unit from the foot, against the wall's normal; the roof is looked up there.
            Vector3 const foot = FootOf(*building, wall), before = foot - wall.normal;
            Fixed const roof = GetObjectSurfaceHeight(*building, before + Vector3{0_fx, 1_fx, 0_fx},
                                                      SurfaceSearch::Layered, 0_fx)
                                   .height;
            // A roof at 8 or lower is left out. Above it, a foot at 21 over a roof at 20 is
            // suspect, while one at 20.25 passes as resting on it and one at 24 is too high to
            // count.
            bool const mayFloat = roof > 8_fx && foot.y - roof > 0.5_fx && foot.y - roof < 3_fx;
            Vector3 const below{0_fx, -0.4_fx, 0_fx};
            // The way runs level through the wall's line, 0.4 below its foot and so still above
            // the roof, from one unit on one side to two on the other. If nothing blocks it, one
            // can see through.
            gaps +=
                mayFloat && FreeShareOfWay(*building, before + below, foot + wall.normal * 2_fx + below) == 1;
        }
        EXPECT_EQ(gaps, 0) << row.code;
    }
}

}  // namespace
}  // namespace tarmavox
