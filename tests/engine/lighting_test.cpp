/*
 * Checks how light moves a face's palette colour along the run it belongs to: first the ramp
 * lookup alone, then flat faces, an object that has been turned, and smooth corners. The light
 * levels are shared state that outlives an object, so each test that sets them puts the defaults
 * back at its end.
 */
#include "game/engine/lighting.h"

#include <gtest/gtest.h>

#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

TEST(LightingTest, BrightnessPicksAColourOfTheSameRun) {
    // Colour 20 lies in the run from 16 to 31: brightness 0.5 gives 24, and 1 stays on 31 instead
    // of running into the next colours. Colour 5 comes back unchanged at either brightness.
    struct {
        int colour;
        Fixed brightness;
        int shade;
    } const cases[] = {{20, 0.5_fx, 24}, {20, 1_fx, 31}, {20, 0_fx, 16},   {12, 0.99_fx, 15},
                       {5, 0.3_fx, 5},   {5, 2_fx, 5},   {240, 0_fx, 234}, {255, 0.5_fx, 255}};
    for (auto const& c : cases) EXPECT_EQ(FindShadeRamp(c.colour)->Shade(c.brightness), c.shade) << c.colour;
    EXPECT_EQ(FindShadeRamp(256), nullptr);
    EXPECT_EQ(FindShadeRamp(-1), nullptr);
}

TEST(LightingTest, AModelIsLitFromAboveAndFromTheSides) {
    SetLightLevels({0.125_fx, 0.5_fx, 0.25_fx, 0_fx});
    // The last corners make a face that looks down.
    Model model = Box(1, 2, 2, 2, 20);
    model.faces.push_back(Face({0, 1, 2, 3}, 20));
    model.faces.push_back(Face({7, 6, 5, 4}, 236));
    ObjectPtr const box = CreateObject(model);
    // front: 0.125 + 0.75 x 0.43; left: 0.125 + 0.5 x 0.75; roof: 0.125 + 0.75 x 0.5; floor: 0.125
    int const colours[] = {16 + 7, 16 + 5, 16 + 2, 16 + 8, 16 + 8, 16 + 2, 479 - (234 + 6)};
    // The second pass shows that lighting can be repeated: a face that is already lit must get the
    // same shade again and not drift.
    for (int times = 0; times < 2; ++times) {
        LightObjectFaces(*box);
        for (int face = 0; face < 7; ++face) EXPECT_EQ(box->faces[face].colour, colours[face]) << face;
    }
    SetLightLevels({});
}

TEST(LightingTest, AThingThatTurnsIsLitAnew) {
    SetLightLevels({0_fx, 0_fx, 0_fx, 0.75_fx});
    Model model = Box(1, 2, 2, 2, 20);
    ObjectPtr const still = CreateObject(model);
    model.flags = ObjectFlag::kRelit;
    ObjectPtr const turning = CreateObject(model);
    Matrix4 orientation = Matrix4::Identity();
    MatrixRotateY(kQuarterTurn, orientation);
    LightPlacedObject(*still, MatrixTranspose(orientation));
    LightPlacedObject(*turning, MatrixTranspose(orientation));
    EXPECT_EQ(still->faces[0].colour, 20);
    EXPECT_EQ(turning->faces[0].colour, 16) << "turned away";
    // The sum leaves open which side has come round: the lit one gets 16 + 0.75 x 16 = 28 and the
    // other stays at 16.
    EXPECT_EQ(turning->faces[1].colour + turning->faces[3].colour, 16 + 28)
        << "one side has come to the front";
    SetLightLevels({});
}

TEST(LightingTest, SmoothFacesShareTheShadeOfACorner) {
    SetLightLevels({0_fx, 1_fx, 0_fx, 0_fx});
    Model model = Box(1, 2, 2, 2, 20);
    for (ModelFace& face : model.faces) face.flags |= FaceFlag::kSmooth;
    ObjectPtr const box = CreateObject(model);
    // A smooth face keeps the shade of each corner in the u of its texture point, hence the search
    // for the corner that uses the vertex.
    auto const shadeAt = [&](int face, int vertex) {
        VRFace const& f = box->faces[face];
        for (int i = 0; i < f.vertexCount; ++i) {
            if (f.vertices[i] == vertex) return f.texturePoints[i].u;
        }
        return Fixed();
    };
    EXPECT_EQ(shadeAt(0, 4), shadeAt(3, 4));
    EXPECT_EQ(shadeAt(0, 4), shadeAt(4, 4));
    EXPECT_GT(shadeAt(0, 4), shadeAt(0, 5));
    SetLightLevels({});
}

}  // namespace
}  // namespace tarmavox
