/*
 * Clips polygons, open lines and single points against a 640 by 480 view and checks how many
 * corners come back, where they lie and which texture coordinates they carry. The fixture's Clip
 * turns points into view vertices, gives each corner its view x and z as texture coordinates, and
 * leaves the clipped screen corners in seen_. Each call empties seen_, so a test that compares two
 * results has to copy the first. The last two tests also feed PaintingOrder, with extreme
 * coordinates and with a large heap of overlapping faces.
 */
#include "game/engine/clipping.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <random>
#include <set>

#include "game/engine/painting_order.h"
#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using shapes::At;

class ClippingTest : public testing::Test {
protected:
    void SetUp() override {
        InitRenderView();
        SetPixelAspect(1_fx);
        // Tests below take 640 * kPixel for the right edge, so they have to change along with this
        // size.
        SetViewport({.width = 640, .height = 480});
    }

    PolygonClipper::Result Clip(std::vector<Vector3> const& points, ClipRules rules = {}) {
        std::vector<ViewVertex> vertices;
        for (Vector3 const& point : points) vertices.push_back(LookAt(View(), point));
        std::vector<ViewCorner> polygon;
        // The corners point into vertices, so that vector must be complete first: a later
        // push_back could move its elements and leave the pointers dangling.
        for (ViewVertex const& vertex : vertices)
            polygon.push_back({&vertex, {vertex.position.x, vertex.position.z}});
        seen_.clear();
        return clipper_.Clip(View(), polygon, rules, seen_);
    }

    PolygonClipper clipper_;
    std::vector<ScreenVertex> seen_;
};

// A point on the near or far plane counts as outside: a triangle wholly at depth 3 gives nothing,
// and one with a single corner there loses it. Cutting off one corner of three puts two new ones
// in its place, hence 4.
TEST_F(ClippingTest, ThePlanesCutPolygons) {
    SetFarClip(100_fx);
    struct {
        char const* what;
        std::vector<Vector3> points;
        int corners;
    } const cases[] = {
        {"in sight", {At(-1, 1, 10), At(1, 1, 10), At(0, -1, 10)}, 3},
        {"one corner on the near plane", {At(-1, 1, 10), At(1, 1, 10), At(0, 0, 3)}, 4},
        {"all on the near plane", {At(-1, 1, 3), At(1, 1, 3), At(0, -1, 3)}, 0},
        {"one corner on the far plane", {At(-1, 1, 10), At(1, 1, 10), At(0, 5, 100)}, 4},
        {"beyond the far plane", {At(-1, 1, 100), At(1, 1, 100), At(0, -1, 120)}, 0},
        {"beyond the left edge", {At(-9, 1, 10), At(-8, 1, 10), At(-8, -1, 10)}, 0},
        {"one corner beyond the right edge", {At(0, 1, 10), At(9, 0, 10), At(0, -1, 10)}, 4},
        {"larger than the view", {At(-90, 90, 10), At(90, 90, 10), At(90, -90, 10), At(-90, -90, 10)}, 4},
        {"around a corner of the view, not in it", {At(0, 19, 10), At(29, 0, 10), At(29, 19, 10)}, 0},
    };
    for (auto const& c : cases) EXPECT_EQ(Clip(c.points).count, c.corners) << c.what;
    // Without the distance limit a triangle at depth 120 keeps its three corners, although the far
    // plane is at 100.
    EXPECT_EQ(Clip({At(-1, 1, 120), At(1, 1, 120), At(0, -1, 120)}, {.anyDistance = true}).count, 3);
}

TEST_F(ClippingTest, LinesKeepTheirPartInSight) {
    struct {
        char const* what;
        Vector3 from, to;
        int corners;
    } const cases[] = {{"in sight", At(0, 0, 10), At(1, 1, 10), 2},
                       {"over the left edge", At(-20, 0, 10), At(1, 1, 10), 2},
                       {"over both edges", At(-20, 0, 10), At(20, 1, 10), 2},
                       {"from a corner zone into the view", At(-20, 20, 10), At(0, 0, 10), 2},
                       {"from behind", At(0, 0, -10), At(0, 1, 10), 2},
                       {"outside", At(-20, 0, 10), At(-10, 9, 10), 0}};
    for (auto const& c : cases) {
        EXPECT_EQ(Clip({c.from, c.to}, {.open = true}).count, c.corners) << c.what;
        // Reversed, the cut falls on the other end of the line, so both ends get tested.
        EXPECT_EQ(Clip({c.to, c.from}, {.open = true}).count, c.corners) << c.what << ", reversed";
    }
    // One corner alone is a point, which is either kept or dropped.
    EXPECT_EQ(Clip({At(0, 0, 10)}, {.open = true}).count, 1);
    EXPECT_EQ(Clip({At(20, 0, 10)}, {.open = true}).count, 0);
}

TEST_F(ClippingTest, TexturesFollowThePerspectiveOfACutEdge) {
    // A wall that runs from far left to near right; u is the place along x.
    Clip({At(0, 5, 50), At(20, 5, 10), At(20, -5, 10), At(0, -5, 50)});
    for (ScreenVertex const& corner : seen_) {
        if (corner.x != 640 * kPixel) continue;
        double const tangent = 320.0 * kPixel / View().focalX;
        // On the wall x = (50 - z) / 2 and on the view's edge x = tangent * z, which gives this
        // depth. Were the tangent 1, depth and u would both be 16.67.
        double const depth = 50 / (1 + 2 * tangent);  // where x = (50 - z) / 2 leaves the view
        EXPECT_NEAR(corner.z.ToDouble(), depth, 0.01);
        EXPECT_NEAR(corner.u.ToDouble(), (50 - depth) / 2, 0.01);
    }
}

// Neighbours share an edge in opposite directions; where the view cuts it they must get the same corner.
TEST_F(ClippingTest, NeighboursAreCutAtTheSamePoint) {
    std::mt19937 random(1);
    auto const any = [&](int least, int greatest) {
        // Raw values count 65536 to the unit, so corners also fall between whole coordinates.
        return Fixed::FromRaw(std::uniform_int_distribution<int>(least * 65536, greatest * 65536)(random));
    };
    int shared = 0;
    for (int i = 0; i < 2000; ++i) {
        auto const point = [&] { return Vector3{any(-60, 60), any(-60, 60), any(-20, 90)}; };
        Vector3 const a = point(), b = point(), c = point(), d = point();
        Clip({a, b, c});
        std::vector<ScreenVertex> const first = seen_;
        Clip({b, a, d});
        // The ends of the common edge in sight, found by clipping the edge alone.
        std::vector<ScreenVertex> const second = seen_;
        Clip({a, b}, {.open = true});
        for (ScreenVertex const& end : seen_) {
            // The match is exact, without tolerance, since even a small difference would part the
            // two neighbours.
            auto const isEnd = [&](ScreenVertex const& v) { return v.x == end.x && v.y == end.y; };
            EXPECT_TRUE(std::ranges::any_of(first, isEnd));
            EXPECT_TRUE(std::ranges::any_of(second, isEnd));
            ++shared;
        }
    }
    // An edge out of sight checks nothing, so this makes sure that enough ends were really
    // compared.
    EXPECT_GT(shared, 500);
}

// The sanitizers see an overflow.
TEST_F(ClippingTest, AFaceAsLargeAsTheWorldIsCutAndOrdered) {
    Clip({At(-32767, -32767, -32767), At(32767, -32767, 4), At(32767, 32767, 32767), At(-32767, 32767, 4)});
    for (ScreenVertex const& corner : seen_)
        EXPECT_TRUE(corner.x >= 0 && corner.x <= 640 * kPixel) << corner.x;
    // These corners lie 2^32 - 1 apart, more than an int32 can hold, so their difference needs a
    // wider type.
    ScreenVertex const corners[] = {{INT32_MIN, INT32_MIN, 9_fx, {}, {}},
                                    {INT32_MAX, INT32_MAX, 9_fx, {}, {}}};
    PaintingOrder order;
    order.Add(View(), corners, {});
    EXPECT_EQ(order.Find().size(), 1u);
}

// Each leans over the next. Whoever compared them all would take a minute, and the stack.
TEST_F(ClippingTest, AHeapOfFacesIsOrderedAtOnce) {
    constexpr int kFaces = 50'000;
    PaintingOrder order;
    for (int i = 0; i < kFaces; ++i) {
        // Each face lies one raw step, 1/65536, nearer than the last. Over 50,000 faces that adds
        // up to only 0.76 while each is 50 deep, so all depth ranges overlap and none can be told
        // apart by depth alone.
        Fixed const far = 100_fx - Fixed::FromRaw(i), near = far - 50_fx;
        order.Add(
            View(),
            std::array<ScreenVertex, 3>{{{0, 0, far}, {kPixel * 100, 0, near}, {0, kPixel * 100, near}}},
            {0_fx, 0_fx, 1_fx});
    }
    auto const begin = std::chrono::steady_clock::now();
    std::span<int const> const found = order.Find();
    // The clock is read before the set below is built, so only Find is timed.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(2));
    // A set drops repeated entries, so its size shows that no face was left out in favour of
    // another.
    EXPECT_EQ(std::set(found.begin(), found.end()).size(), std::size_t{kFaces});
}

}  // namespace
}  // namespace tarmavox
