/*
 * Checks the list of tiles that CityScene composes for one view, with the movers attached to each
 * entry. A test edits city_, calls Build once, then LookEast, which sets up the camera, lists the
 * visible tiles in seen_ and returns the composed entries. Entries run from far to near, so their
 * order decides what is painted over what, and many checks are about position in the list. Movers
 * are stack objects hung into global cells, so a test takes them out again before it ends.
 */
#include "game/world/view/city_scene.h"

#include <gtest/gtest.h>

#include <set>

#include "game/engine/clipping.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/mover_flags.h"
#include "game/world/tile_models.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class CitySceneTest : public testing::Test {
protected:
    CitySceneTest() : city_(FlatCity()) {}

    // Edits to city_ count only if made before this call. Prepare comes last because it needs the
    // finished cells.
    void Build() {
        SetCity(*city_);
        BuildTerrain();
        BuildCellGrid();
        scene_.Prepare();
    }
    // From the middle of a tile toward higher x.
    std::span<SceneTile const> LookEast(Tile from, CellItem const* playerCar = nullptr, int height = 10) {
        // Viewport, frustum and far clip are set before the tiles are listed. The far clip of 576
        // is nine tiles of 64. The returned span owns nothing, so use it, and the pointers PartsOf
        // takes from it, before composing again.
        SetViewport({.width = 640, .height = 480, .rowPitch = 640, .rows = 480});
        SetupViewFrustum();
        SetFarClip(576_fx);
        GroundPoint const centre = TileCentre(from);
        // The height counts from the land at the tile's corner, so a caller who wants an absolute
        // height must subtract that land height first.
        seen_.eye.position = {centre.x, Fixed::FromInt(Land().Height(from.x, from.y) + height), centre.z};
        seen_.eye.direction = {1_fx, 0_fx, 0_fx};
        seen_.eye.heightAboveGround = height;
        // A window of 25 tiles puts the eye in column 12 and row 12, numbers that later tests rely
        // on.
        seen_.eye.windowSide = 25;
        Matrix4 toCamera{};
        // World z falls as tile y grows, so right in the picture is toward higher tile y. World x
        // becomes the depth.
        toCamera.m[0][2] = -1_fx;  // right is toward lower z
        toCamera.m[1][1] = toCamera.m[2][0] = toCamera.m[3][3] = 1_fx;
        // The shift by the negated position brings the eye to the camera's origin.
        SetCamera(seen_.eye.position, MatrixCopyMoveLocal(toCamera, -seen_.eye.position));
        ListVisibleTiles(seen_.eye, seen_.tiles);
        return scene_.Compose(seen_, {playerCar, true});
    }
    static CellItem Mover(GroundPoint at, VRObject* object, std::uint16_t flags = 0) {
        // The caller hangs the returned item into a cell by its address, so it must stay in place
        // until it is taken out.
        CellItem item;
        item.object = object;
        item.flags = flags;
        item.radius = 6_fx;
        item.position = {at.x, 160_fx, at.z};
        return item;
    }
    struct Part {
        SceneTile const* entry;
        SceneMover const* mover;
    };
    // From far to near.
    static std::vector<Part> PartsOf(CellItem const& item, std::span<SceneTile const> scene) {
        // A thing that reaches over a tile border has a part in more than one entry. Parts come
        // out in scene order, so the first is the farthest and back() the nearest.
        std::vector<Part> parts;
        for (SceneTile const& entry : scene) {
            for (SceneMover const* mover = entry.movers; mover; mover = mover->next) {
                if (mover->item == &item) parts.push_back({&entry, mover});
            }
        }
        return parts;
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
    // The eye is in the middle of tile 50, so tile 62 begins 11.5 tiles or 736 units ahead, past
    // the clip at 576.
    EXPECT_FALSE(shows({62, 60})) << "beyond the far clip";
    EXPECT_EQ(scene.back().row, 12);
    // The building covers sixteen tiles, but one composed view leaves its counter at 1.
    EXPECT_EQ(CellAt({55, 58}).visitCounter, 1);
}

// A hole at the edge of the picture would show the sky.
TEST_F(CitySceneTest, GroundIsDrawnUpToTheEdgesOfThePicture) {
    Build();
    // Sets viewport, frustum and eye position; the loop then changes only the heading.
    LookEast({60, 60});
    for (int heading = 0; heading < 3600; heading += 7) {
        Matrix4 const turn = MakeRotationMatrix(Fixed::FromInt(heading), 240_fx, Angle());
        SetCamera(seen_.eye.position, MatrixCopyMoveLocal(turn, -seen_.eye.position));
        // The third row of the matrix is the camera's depth axis. Direction and matrix have to
        // agree, because the tile list is made from the eye and the scene is composed for the
        // camera.
        seen_.eye.direction = {turn.m[2][0], turn.m[2][1], turn.m[2][2]};
        ListVisibleTiles(seen_.eye, seen_.tiles);
        std::set<CityCell const*> drawn;
        for (SceneTile const& entry : scene_.Compose(seen_, {})) drawn.insert(entry.cell);
        for (int x = 50; x < 70; ++x) {
            for (int y = 50; y < 70; ++y) {
                Vector3 const corner{Fixed::FromInt(64 * x - 8192), Fixed::FromInt(Land().Height(x, y)),
                                     Fixed::FromInt(8192 - 64 * y)};
                // Only corners inside the picture count. Four tiles meet at such a corner, and
                // each of them must have been drawn, or a gap would show there.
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
    // The eye is over the building itself, which covers x 48 to 51 and y 58 to 61. Its middle
    // already lies half a tile behind the eye, so a test of the middle alone would drop it.
    auto const scene = LookEast({50, 60}, nullptr, 66);
    EXPECT_TRUE(std::ranges::any_of(scene, [](SceneTile const& tile) {
        return tile.cell == &CellAt({48, 58});
    }));
}

TEST_F(CitySceneTest, ACarBetweenTwoTilesIsCutAtTheirBorder) {
    city_->BuildMap[53][60] = 112;
    Build();
    Fixed const border = TileCentre({54, 60}).x - 32_fx;
    // With radius 6 and its centre 2 past the border, the car spans from 4 units before it to 8
    // beyond. It hangs only in the cell of {54, 60}, yet must also appear with {53, 60}.
    CellItem car = Mover({border + 2_fx, TileCentre({54, 60}).z}, FindObject(418), MoverFlag::kCar);
    CellAt({54, 60}).movers = &car;
    auto const parts = PartsOf(car, LookEast({50, 60}));
    ASSERT_EQ(parts.size(), 2u);
    auto const [far, near] = std::pair(parts[0], parts[1]);
    EXPECT_EQ(far.entry->cell, &CellAt({54, 60}));
    EXPECT_EQ(near.entry->cell, &CellAt({53, 60}));
    EXPECT_TRUE(far.mover->west.cuts && near.mover->east.cuts);
    // Both parts are cut at the same x, so they meet without gap or overlap.
    EXPECT_EQ(far.mover->west.at, border);
    EXPECT_EQ(near.mover->east.at, border);
    EXPECT_FALSE(far.mover->east.cuts || far.mover->north.cuts || near.mover->west.cuts);
    EXPECT_TRUE(near.mover->showsThin);
    EXPECT_FALSE(far.mover->showsThin);

    // Now the car stands in the middle of tile 54, 26 units clear of each border, and needs no
    // cut.
    car.position.x += 30_fx;
    auto const whole = PartsOf(car, LookEast({50, 60}));
    ASSERT_EQ(whole.size(), 1u);
    EXPECT_FALSE(whole[0].mover->west.cuts);
    CellAt({54, 60}).movers = nullptr;
}

TEST_F(CitySceneTest, ALongThingIsNotPaintedOverByTheTileThatItLiesOn) {
    // Roads keep these tiles as single cells, so the tracer's parts can be told apart by cell.
    for (int y = 39; y <= 41; ++y) LayRoad(*city_, {10, y}, {60, y});
    Build();
    CellItem tracer = Mover(TileCentre({20, 40}), FindObject(479));
    // From the middle of its tile a radius of 60 reaches 28 units past each edge. The eye stands
    // on the same tile, so the tracer's last part must belong to that tile.
    tracer.radius = 60_fx;
    LinkObjectToCell({20, 40}, tracer);
    auto const parts = PartsOf(tracer, LookEast({20, 40}));
    ASSERT_FALSE(parts.empty());
    EXPECT_TRUE(parts.back().mover->showsThin);
    EXPECT_EQ(parts.back().entry->cell, &CellAt({20, 40}));
    UnlinkObjectFromCell({20, 40}, tracer);
}

// What lies beside the junction must come before it, and what lies before it after it.
TEST_F(CitySceneTest, AHighwayJunctionIsDrawnWithTheCarsOnIt) {
    PlaceBuilding(*city_, {53, 60}, 105, 2);
    Build();
    CityCell& junction = CellAt({54, 61});
    ASSERT_EQ(junction.size, 2);
    junction.flags &= static_cast<std::uint16_t>(~CellFlag::kBuilding);  // it stands on pillars
    GroundPoint const far = TileCentre({54, 60});
    // Higher z means lower tile y: 28 plus the radius of 6 is 34, which is 2 units past the edge
    // at 32 and onto {54, 59}. That gives the second part expected below.
    CellItem car = Mover({far.x, far.z + 28_fx}, FindObject(418), MoverFlag::kCar);
    junction.movers = &car;
    for (Tile const from : {Tile{50, 57}, Tile{50, 60}}) {
        auto const scene = LookEast(from);
        auto const isJunction = [&](SceneTile const& entry) { return entry.cell == &junction; };
        auto const first = std::ranges::find_if(scene, isJunction);
        // Guards the reads of first[3] when the junction has too few entries or none.
        ASSERT_LE(first + 4, scene.end());
        EXPECT_TRUE(std::all_of(first, first + 4, isJunction)) << "its ground lies on four tiles";
        auto const parts = PartsOf(car, scene);
        // The car goes with the last of the four entries, so that no part of the junction is
        // painted over it.
        EXPECT_EQ(std::ranges::count(parts, &first[3], &Part::entry), 1);
        EXPECT_EQ(parts.size(), 2u) << "the other one lies on the tile beside it";
    }
    junction.movers = nullptr;
}

// All open land in a square of 16 tiles is one cell.
TEST_F(CitySceneTest, OnOpenLandACarIsDrawnWithItsTile) {
    Build();
    CellItem car = Mover(TileCentre({150, 60}), FindObject(418));
    CellAt({150, 60}).movers = &car;
    auto const parts = PartsOf(car, LookEast({146, 60}));
    ASSERT_EQ(parts.size(), 1u);
    // The eye's tile 146 and the car's 150 belong to the same cell, x 144 to 159, so only column
    // and row can tell the right entry: four columns ahead of 12.
    EXPECT_EQ(parts[0].entry->column, 12 + 4);
    EXPECT_EQ(parts[0].entry->row, 12);
    CellAt({150, 60}).movers = nullptr;
}

TEST_F(CitySceneTest, WoodsAndParksOnASlopeStandOnTheGroundUnderThem) {
    constexpr int kWood = 8, kPark = 13;
    for (int const x : {53, 54}) city_->BuildMap[x][60] = kWood;
    city_->BuildMap[53][61] = kPark;
    // Raising the column at x 52 tilts the tiles at x 53 and leaves x 54 level.
    for (int y = 50; y < 70; ++y) city_->AltMap[52][y] = 5;
    Build();
    for (int const y : {60, 61}) {
        CityCell const& slope = CellAt({53, y});
        ASSERT_FALSE(IsFlatTile({53, y}));
        // The fitted model keeps the id of the one it came from, so FindObject still returns the
        // level model to compare with.
        VRObject const &green = *slope.objects->object, &level = *FindObject(green.id);
        for (std::size_t i = 0; i < green.vertices.size(); ++i) {
            Vector3 const foot = green.vertices[i] + CellOrigin(slope);
            // Points at height 0 in the level model are its feet; only these must meet the ground.
            if (level.vertices[i].y == Fixed()) {
                EXPECT_EQ(foot.y, GetTerrainHeight(foot.x, foot.z)) << i;
            }
            // Moving the feet lengthens some vertices, and the radius has to grow with them to
            // enclose the whole model.
            EXPECT_LE(FixedLength(green.vertices[i]), green.radius) << i;
        }
    }
    CellObject const& onLevelGround = *CellAt({54, 60}).objects;
    EXPECT_EQ(onLevelGround.object, FindObject(onLevelGround.object->id)) << "level woods share one model";
}

TEST_F(CitySceneTest, RailsShowTheirBankWhereTheLandFallsAway) {
    constexpr int kRails = 44, kRailsToASlope = 60;
    city_->BuildMap[53][60] = kRailsToASlope;
    city_->BuildMap[54][60] = kRails;
    for (int y = 50; y < 70; ++y) city_->AltMap[52][y] = 3;
    // Hidden on the registered model before Build, so that the face can be visible afterwards only
    // where Build shows it. The level tile must keep it hidden.
    FindObject(kRails)->faces[0].Show(false);
    Build();
    EXPECT_FALSE(CellAt({53, 60}).objects->object->faces[0].IsHidden());
    EXPECT_TRUE(CellAt({54, 60}).objects->object->faces[0].IsHidden());
}

TEST_F(CitySceneTest, PillarsOfAClimbingHighwayStandOnTheGroundUnderThem) {
    constexpr int kClimbsToTheWest = 97;
    for (int x = 53; x < 55; ++x)
        for (int y = 60; y < 62; ++y) city_->BuildMap[x][y] = kClimbsToTheWest;
    for (int y = 50; y < 70; ++y) city_->AltMap[52][y] = 5;
    Build();
    CityCell const& slope = CellAt({53, 60});
    ASSERT_EQ(slope.size, 2);
    VRObject const &highway = *slope.objects->object, &level = *FindObject(highway.id);
    int feet = 0;
    for (std::size_t i = 0; i < highway.vertices.size(); ++i) {
        Vector3 const at = highway.vertices[i] + CellOrigin(slope);
        if (level.vertices[i].y != Fixed()) {
            EXPECT_EQ(highway.vertices[i], level.vertices[i]) << "the road stays";
        } else {
            EXPECT_EQ(at.y, GetTerrainHeight(at.x, at.z)) << i;
            ++feet;
        }
    }
    // Without any foot the ground check above would never have run.
    EXPECT_GT(feet, 0);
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
        // Seen along its own lane, the tunnel comes right after the hill and is painted over it.
        // From the next row it comes right before, and the hill covers it.
        auto const tunnel = from.y == 60 ? hill + 1 : hill - 1;
        ASSERT_TRUE(tunnel->cell->objects);
        EXPECT_EQ(tunnel->cell->objects->object->id, 399u) << from.y;
        // The tunnel has a cell of its own, based at street level and not at the height of the
        // hill.
        EXPECT_EQ(tunnel->cell->baseHeight, 160);
    }

    // LookEast adds the land height back, so the eye ends at 180, which is 20 above the tunnel's
    // base and inside the hill.
    LookEast({55, 60}, nullptr, 180 - Land().Height(55, 60));
    // Only the direction changes; Compose runs again on the tiles listed before. The vector has
    // length 1, as 0.36 + 0.64 shows.
    seen_.eye.direction = {0.6_fx, -0.8_fx, 0_fx};
    auto const isTunnel = [](SceneTile const& entry) {
        return entry.cell && entry.cell->objects && entry.cell->objects->object->id == 399;
    };
    EXPECT_TRUE(std::ranges::any_of(scene_.Compose(seen_, {nullptr, true}), isTunnel)) << "under its ceiling";
    LookEast({50, 60}, nullptr, 120);
    seen_.eye.direction = {0.8_fx, -0.6_fx, 0_fx};
    EXPECT_TRUE(std::ranges::any_of(scene_.Compose(seen_, {nullptr, true}), isTunnel))
        << "through its mouth, from above";
}

}  // namespace
}  // namespace tarmavox
