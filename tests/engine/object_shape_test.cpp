/*
 * Asks small objects how high they are under a point, where their walls stand and what a movement
 * runs into. The shapes are simple enough to work out each answer by hand: a sloping deck over
 * flat ground, two triangles that fill one square, and plain boxes. Margins matter in most of the
 * searches, so several points lie just inside or just outside one.
 */
#include "game/engine/models/object_shape.h"

#include <gtest/gtest.h>

#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

// A deck from x -10 to 10 that rises from 20 to 40, the underside of a roof at 60, and flat ground.
ObjectPtr Bridge(bool roofed) {
    Model model;
    model.radius = 100_fx;
    model.vertices = {At(-10, 20, 10), At(10, 40, 10), At(10, 40, -10), At(-10, 20, -10),
                      At(-50, 2, 50),  At(50, 2, 50),  At(50, 2, -50),  At(-50, 2, -50),
                      At(-10, 30, 10), At(10, 30, 10), At(10, 30, -10), At(-10, 30, -10)};
    // The order of the corners decides which way a face looks. The roof's are listed the other way
    // round from the deck's, so it looks down and acts as a ceiling.
    model.faces = {Face({0, 1, 2, 3}, 11), Face({4, 5, 6, 7}, 12)};
    if (roofed) model.faces.push_back(Face({11, 10, 9, 8}, 13));
    return CreateObject(model);
}

TEST(ObjectShapeTest, TheHighestSurfaceUnderAPoint) {
    ObjectPtr const bridge = Bridge(false);
    struct {
        int x, z;
        int height, colour;
        char const* where;
    } const cases[] = {{0, 0, 30, 11, "on the slope"},
                       {12, 0, 30, 11, "beside the deck: half its height"},
                       {20, 0, 2, 12, "on the ground"},
                       {60, 0, 0, 0, "outside"}};
    // The deck rises 20 over a width of 20, so its middle is at 30. The margin of 3 lets x = 12
    // still count as the deck, which ends at 10, but not x = 20. At 60 even the ground, which ends
    // at 50, is out of reach, and height and colour are 0.
    for (auto const& c : cases) {
        SurfaceHit const hit = GetObjectSurfaceHeight(*bridge, At(c.x, 0, c.z), SurfaceSearch::Highest, 3_fx);
        EXPECT_NEAR(hit.height.ToDouble(), c.height, 0.01) << c.where;
        EXPECT_EQ(hit.colour, c.colour) << c.where;
    }
    // The ground ends at 50. A point at 30 is well inside, while 49 is nearer to the edge than the
    // margin of 3.
    EXPECT_TRUE(GetObjectSurfaceHeight(*bridge, At(30, 0, 0), SurfaceSearch::Highest, 3_fx).inside);
    EXPECT_FALSE(GetObjectSurfaceHeight(*bridge, At(49, 0, 0), SurfaceSearch::Highest, 3_fx).inside);
    EXPECT_EQ(GetObjectSurfaceHeight(*bridge, At(0, 206, 0), SurfaceSearch::Highest, 3_fx).height, 12.5_fx)
        << "far above the model";
}

TEST(ObjectShapeTest, ATurnedObjectSlopesTheWayThatItIsTurned) {
    ObjectPtr const bridge = Bridge(false);
    Matrix4 turned = Matrix4::Identity();
    MatrixRotateY(kQuarterTurn, turned);  // its x now runs along z
    // After the quarter turn z = 5 in the world is x = 5 on the deck: 20 + 15 = 35. A step along
    // the world's x doesn't climb at all, so the height stays 30.
    EXPECT_NEAR(GetObjectHeightAt(*bridge, turned, At(0, 0, 5), Fixed()).ToDouble(), 35, 0.01);
    EXPECT_NEAR(GetObjectHeightAt(*bridge, turned, At(5, 0, 0), Fixed()).ToDouble(), 30, 0.01);
}

// As on a curved ramp.
TEST(ObjectShapeTest, OfTwoFacesThatShareABoxTheOneUnderThePointCounts) {
    Model model;
    model.radius = 100_fx;
    // Both triangles have the same bounding box and meet on the line x + z = 0. The one at height
    // 0 holds (5, 5), the one at height 20 holds (-5, -5).
    model.vertices = {At(-10, 0, 10),  At(10, 0, 10),    At(10, 0, -10),
                      At(10, 20, -10), At(-10, 20, -10), At(-10, 20, 10)};
    model.faces = {Face({0, 1, 2}, 1), Face({3, 4, 5}, 2)};
    ObjectPtr const steps = CreateObject(model);
    auto const height = [&](int x, int z) {
        return GetObjectSurfaceHeight(*steps, At(x, 0, z), SurfaceSearch::Highest, Fixed()).height;
    };
    EXPECT_EQ(height(5, 5), Fixed());
    EXPECT_EQ(height(-5, -5), 20_fx);
    EXPECT_EQ(height(0, 0), 20_fx) << "on the seam the higher one";
}

TEST(ObjectShapeTest, UnderABridgeTheDeckCountsUnlessACeilingHangsBelowIt) {
    // At x = 4 the deck is at 20 + 14 = 34. The roof's underside at 30 is lower than that, so with
    // it the answer falls back to the ground at 2.
    Vector3 const below = At(4, 5, 0);
    EXPECT_NEAR(GetObjectSurfaceHeight(*Bridge(false), below, SurfaceSearch::Layered, 3_fx).height.ToDouble(),
                34, 0.01);
    EXPECT_EQ(GetObjectSurfaceHeight(*Bridge(true), below, SurfaceSearch::Layered, 3_fx).height, 2_fx);
}

TEST(ObjectShapeTest, AWallIsMetHalfWayUp) {
    ObjectPtr const box = CreateObject(Box(1, 20, 30, 20, 9));
    SurfaceHit const hit = GetObjectSurfaceAt(*box, At(0, 10, -11), SurfaceSearch::Layered, 3_fx, 5_fx);
    EXPECT_EQ(hit.height, 20_fx);
    EXPECT_EQ(hit.offset, At(0, 0, 1)) << "its normal";
}

TEST(ObjectShapeTest, FacesAcrossAnAxis) {
    ObjectPtr const box = CreateObject(Box(1, 20, 30, 40));
    // The search along z takes x and then the height, the one along x takes the height and then z.
    // The direction picks the side: going towards positive z one meets the face at -20.
    EXPECT_EQ(FindFacingFaceZ(*box, 0_fx, 5_fx, 1, 1_fx), -20_fx);
    EXPECT_EQ(FindFacingFaceZ(*box, 0_fx, 5_fx, -1, 1_fx), 20_fx);
    EXPECT_EQ(FindFacingFaceX(*box, 5_fx, 0_fx, 1, 1_fx), -10_fx);
    // 0 also stands for "nothing found", so a face that lies exactly at 0 couldn't be told from
    // it.
    EXPECT_EQ(FindFacingFaceX(*box, 35_fx, 0_fx, 1, 1_fx), 0_fx) << "above it";
}

TEST(ObjectShapeTest, AMovementMeetsTheWallInItsWay) {
    ObjectPtr const box = CreateObject(Box(1, 20, 30, 20));
    Vector3 const position = At(100, 0, 100), start = At(100, 10, 50);
    // The front of the box is at z = 100 - 10 = 90, which is 40 from the start. A wall at the very
    // end of the reach still counts.
    auto const hit = IntersectObjectFaces(start, At(0, 0, 1), 40_fx, position, *box);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->face, &box->faces[0]);
    EXPECT_EQ(hit->distance, 40_fx);
    EXPECT_FALSE(IntersectObjectFaces(start, At(0, 0, 1), 34_fx, position, *box)) << "too far away";
    EXPECT_FALSE(IntersectObjectFaces(At(120, 10, 50), At(0, 0, 1), 90_fx, position, *box))
        << "passes beside it";
}

TEST(ObjectShapeTest, TheTopMovesWithTheObject) {
    ObjectPtr const box = CreateObject(Box(1, 2, 30, 2));
    TranslateObject(*box, At(0, 5, 0));
    EXPECT_EQ(GetObjectTop(*box), 35_fx);
    // An object without vertices has the lowest possible top, so it never wins when the highest of
    // several is sought.
    EXPECT_EQ(GetObjectTop(*CreateObject({})).Raw(), INT32_MIN);
}

}  // namespace
}  // namespace tarmavox
