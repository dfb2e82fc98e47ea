/*
 * Checks which vertices of a model a Glade marks as giving way between an eye and a car. The
 * ground is laid first and trees are appended after it, so the tests know a part by its vertex
 * number. A Glade is opened with both positions, then ThingsOf returns flags indexed by vertex.
 */
#include "game/engine/glade.h"

#include <gtest/gtest.h>

#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

constexpr int kGroundVertices = 3, kTreeVertices = 6;

// A trunk and a crown, each a single triangle.
void Plant(Model& wood, int x, int z) {
    for (auto const& [low, high] : {std::pair{0, 8}, {6, 24}}) {
        auto const first = static_cast<int>(wood.vertices.size());
        wood.vertices.insert(wood.vertices.end(), {At(x - 1, low, z), At(x, high, z), At(x + 1, low, z)});
        wood.faces.push_back(Face({first, first + 1, first + 2}, 1));
    }
}

// Replaces the vertices instead of appending, so it has to run before Plant; a tree planted
// earlier would lose its corners.
void LayGround(Model& wood) {
    wood.vertices = {At(-32, 0, -32), At(0, 0, 32), At(32, 0, -32)};
    wood.faces.push_back(Face({0, 1, 2}, 1));
}

TEST(GladeTest, OnlyTreesBetweenTheEyeAndTheCarGiveWay) {
    Model model;
    LayGround(model);
    Plant(model, 0, 0);
    Plant(model, 20, 0);
    model.radius = 32_fx;
    ObjectPtr const wood = CreateObject(model);
    // In the second case the line of sight is 10.5 high at the first tree, inside the crown's 6 to
    // 24. In the fifth it is still about 105 high there.
    struct {
        char const* who;
        Vector3 eye, car;
        bool first, second;
    } const cases[] = {
        {"looks past both", At(-30, 18, -40), At(-30, 3, 40), false, false},
        {"looks through one", At(0, 18, -40), At(0, 3, 40), true, false},
        {"looks across both", At(-40, 18, 0), At(40, 3, 0), true, true},
        {"has both behind the car", At(0, 18, -90), At(0, 3, -40), false, false},
        {"looks over them", At(0, 150, -40), At(0, 3, 90), false, false},
        {"sits in the car", At(0, 3, 0), At(0, 3, 0), false, false},
    };
    for (auto const& c : cases) {
        Glade glade;
        glade.Open(c.eye, c.car);
        auto const trees = glade.ThingsOf(*wood, {}, 1000_fx);
        // An empty result means that nothing gives way, so it mustn't be indexed.
        auto const givesWay = [&](int vertex) { return !trees.empty() && trees[vertex]; };
        for (int i = 0; i < 2 * kTreeVertices; ++i)
            EXPECT_EQ(givesWay(kGroundVertices + i), i < kTreeVertices ? c.first : c.second)
                << "vertex " << i << " for who " << c.who;
        EXPECT_FALSE(givesWay(0)) << "the ground for who " << c.who;
    }
}

TEST(GladeTest, APillarGivesWayWithoutItsDeck) {
    Model model;
    LayGround(model);
    Plant(model, 0, 0);
    for (Vector3 const& corner : {At(-32, 32, -32), At(0, 32, 32), At(32, 32, -32)})
        model.vertices.push_back(corner);
    int const deck = kGroundVertices + kTreeVertices;
    model.faces.push_back(Face({deck, deck + 1, deck + 2}, 1));
    model.radius = 48_fx;
    ObjectPtr const highway = CreateObject(model);
    Glade glade;
    glade.Open(At(0, 18, -40), At(0, 3, 40));
    // The 27 lies between the tree's top at 24 and the deck at 32.
    auto const things = glade.ThingsOf(*highway, {}, 27_fx);
    ASSERT_FALSE(things.empty());
    EXPECT_TRUE(things[kGroundVertices]);
    EXPECT_FALSE(things[deck]);
}

}  // namespace
}  // namespace tarmavox
