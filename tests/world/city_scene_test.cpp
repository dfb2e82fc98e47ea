#include "game/world/view/city_scene.h"

#include <gtest/gtest.h>

#include <set>

#include "game/engine/clipping.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "game/world/mover_flags.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class CitySceneTest : public testing::Test {
protected:
    CitySceneTest() : city_(FlatCity()) {}

    void Build() {
        SetCity(*city_);
        BuildTerrain();
        BuildCellGrid();
        scene_.Prepare();
    }
    // From the middle of a tile toward higher x.
    std::span<SceneTile const> LookEast(Tile from, CellItem const* playerCar = nullptr, int height = 10) {
        SetViewport({.width = 640, .height = 480, .rowPitch = 640, .rows = 480});
        SetupViewFrustum();
        SetFarClip(576_fx);
        GroundPoint const centre = TileCentre(from);
        seen_.eye.position = {centre.x, Fixed::FromInt(Land().Height(from.x, from.y) + height), centre.z};
        seen_.eye.direction = {1_fx, 0_fx, 0_fx};
        seen_.eye.heightAboveGround = height;
        seen_.eye.windowSide = 25;
        Matrix4 toCamera{};
        toCamera.m[0][2] = -1_fx;  // right is toward lower z
        toCamera.m[1][1] = toCamera.m[2][0] = toCamera.m[3][3] = 1_fx;
        SetCamera(seen_.eye.position, MatrixCopyMoveLocal(toCamera, -seen_.eye.position));
        ListVisibleTiles(seen_.eye, seen_.tiles);
        return scene_.Compose(seen_, {playerCar, true});
    }
    static CellItem Mover(GroundPoint at, VRObject* object, std::uint16_t flags = 0) {
        CellItem item;
        item.object = object;
        item.flags = flags;
        item.radius = 6_fx;
        item.position = {at.x, 160_fx, at.z};
        return item;
    }
    static bool IsDrawnWith(CellItem const& item, CityCell const& cell) {
        for (CellItem const* drawn = cell.drawChain; drawn; drawn = drawn->nextDrawn) {
            if (drawn == &item) return true;
        }
        return false;
    }

    TestModels models_;
    std::unique_ptr<CityGrids> city_;
    CityViewState seen_;
    CityScene scene_;
};

TEST_F(CitySceneTest, OnlyWhatIsInThePictureIsDrawn) {
    PlaceBuilding(*city_, {55, 58}, 201, 4);
    Build();
    auto const scene = LookEast({50, 60});
    auto const shows = [&](Tile tile) {
        return std::ranges::any_of(scene,
                                   [&](SceneTile const& entry) { return entry.cell == &CellAt(tile); });
    };
    EXPECT_TRUE(shows({55, 58}));
    EXPECT_TRUE(shows({54, 60}));
    EXPECT_FALSE(shows({48, 60})) << "behind the camera";
    EXPECT_FALSE(shows({62, 60})) << "beyond the far clip";
    EXPECT_EQ(scene.back().row, 12);
    EXPECT_EQ(CellAt({55, 58}).visitCounter, 1);
}

// A hole at the edge of the picture would show the sky.
TEST_F(CitySceneTest, GroundIsDrawnUpToTheEdgesOfThePicture) {
    Build();
    LookEast({60, 60});
    for (int heading = 0; heading < 3600; heading += 7) {
        Matrix4 const turn = MakeRotationMatrix(Fixed::FromInt(heading), 240_fx, Angle());
        SetCamera(seen_.eye.position, MatrixCopyMoveLocal(turn, -seen_.eye.position));
        seen_.eye.direction = {turn.m[2][0], turn.m[2][1], turn.m[2][2]};
        ListVisibleTiles(seen_.eye, seen_.tiles);
        std::set<CityCell const*> drawn;
        for (SceneTile const& entry : scene_.Compose(seen_, {})) drawn.insert(entry.cell);
        for (int x = 50; x < 70; ++x) {
            for (int y = 50; y < 70; ++y) {
                Vector3 const corner{Fixed::FromInt(64 * x - 8192), Fixed::FromInt(Land().Height(x, y)),
                                     Fixed::FromInt(8192 - 64 * y)};
                if (LookAt(View(), TransformPoint(corner, View().cameraMatrix)).beyond != 0) continue;
                for (Tile const tile : {Tile{x, y}, Tile{x - 1, y}, Tile{x, y - 1}, Tile{x - 1, y - 1}})
                    ASSERT_TRUE(drawn.contains(&CellAt(tile)))
                        << tile.x << ", " << tile.y << " at " << heading;
            }
        }
    }
}

TEST_F(CitySceneTest, TheRoofBelowTheCameraIsDrawn) {
    PlaceBuilding(*city_, {48, 58}, 201, 4);
    Build();
    auto const scene = LookEast({50, 60}, nullptr, 66);
    EXPECT_TRUE(std::ranges::any_of(scene, [](SceneTile const& tile) {
        return tile.cell == &CellAt({48, 58});
    }));
}

TEST_F(CitySceneTest, ACarBetweenTwoCellsIsDrawnWithTheNearerOne) {
    city_->BuildMap[53][60] = 112;
    Build();
    CellItem car =
        Mover({TileCentre({54, 60}).x - 30_fx, TileCentre({54, 60}).z}, FindObject(418), MoverFlag::kCar);
    CellItem wheels[4];
    CellItem* before = &car;
    for (CellItem& wheel : wheels) {
        wheel = Mover({car.position.x, car.position.z}, FindObject(419));
        before->next = &wheel;
        before = &wheel;
    }
    CellAt({54, 60}).movers = &car;
    LookEast({50, 60});
    EXPECT_TRUE(IsDrawnWith(car, CellAt({53, 60})));
    EXPECT_TRUE(IsDrawnWith(wheels[3], CellAt({53, 60})));
    EXPECT_TRUE(car.flags & CellItem::kDrawnElsewhere);

    // Away from the border it stays where it is.
    for (CellItem* part = &car; part; part = part->next) part->position.x += 30_fx;
    LookEast({50, 60});
    EXPECT_FALSE(car.flags & CellItem::kDrawnElsewhere);
    EXPECT_FALSE(IsDrawnWith(car, CellAt({53, 60})));
}

TEST_F(CitySceneTest, ALongThingIsNotPaintedOverByTheTileThatItLiesOn) {
    for (int y = 39; y <= 41; ++y) LayRoad(*city_, {10, y}, {60, y});
    Build();
    CellItem tracer = Mover(TileCentre({20, 40}), FindObject(479));
    tracer.radius = 60_fx;
    LinkObjectToCell({20, 40}, tracer);
    LookEast({20, 40});
    EXPECT_FALSE(tracer.flags & CellItem::kDrawnElsewhere);
    UnlinkObjectFromCell({20, 40}, tracer);
}

TEST_F(CitySceneTest, AHighwayJunctionIsNotDrawnOverTheCarsOnIt) {
    PlaceBuilding(*city_, {53, 60}, 105, 2);
    Build();
    CityCell& junction = CellAt({54, 61});
    ASSERT_EQ(junction.size, 2);
    junction.flags &= static_cast<std::uint16_t>(~CellFlag::kBuilding);  // it stands on pillars
    // With its tail over the edge, beside the far half of the junction: the near half is drawn later.
    GroundPoint const far = TileCentre({54, 60});
    CellItem car = Mover({far.x, far.z + 28_fx}, FindObject(418), MoverFlag::kCar);
    junction.movers = &car;
    LookEast({50, 57});
    EXPECT_TRUE(!(car.flags & CellItem::kDrawnElsewhere) || IsDrawnWith(car, junction));
    junction.movers = nullptr;
}

// All open land in a square of 16 tiles is one cell, which is drawn with its last tile.
TEST_F(CitySceneTest, OnOpenLandACarIsDrawnWithItsTile) {
    Build();
    CellItem car = Mover(TileCentre({150, 60}), FindObject(418));
    CityCell& land = CellAt({150, 60});
    land.movers = &car;
    auto const scene = LookEast({146, 60});
    int const listed = static_cast<int>(std::ranges::count(scene, &land, &SceneTile::cell));
    EXPECT_EQ(land.visitCounter, listed);
    auto const own =
        std::ranges::find_if(scene, [&](SceneTile const& entry) { return IsDrawnWith(car, *entry.cell); });
    ASSERT_NE(own, scene.end());
    EXPECT_EQ(own->column, 12 + 4);
    EXPECT_EQ(own->row, 12);
}

TEST_F(CitySceneTest, ATunnelIsDrawnOverItsHillOnlyWhenOneLooksAlongIt) {
    for (int x = 53; x < 58; ++x) {
        for (int y = 56; y < 65; ++y) city_->AltMap[x][y] = 9;
    }
    city_->BuildMap[52][60] = 65;
    city_->BuildMap[58][60] = 63;
    Build();
    for (Tile const from : {Tile{50, 60}, Tile{50, 61}}) {
        auto const scene = LookEast(from);
        auto const hill = std::ranges::find(scene, &CellAt({54, 60}), &SceneTile::cell);
        ASSERT_NE(hill, scene.end());
        auto const tunnel = from.y == 60 ? hill + 1 : hill - 1;
        ASSERT_TRUE(tunnel->cell->objects);
        EXPECT_EQ(tunnel->cell->objects->object->id, 399u) << from.y;
        EXPECT_EQ(tunnel->cell->baseHeight, 160);
    }
}

}  // namespace
}  // namespace tarmavox
