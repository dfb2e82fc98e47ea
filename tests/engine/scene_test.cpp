/*
 * Draws small scenes into a 640 x 480 picture of palette colours and judges the renderer by what
 * can be seen. Faces get colours of their own, and the tests count the pixels of a colour, look at
 * the one in the middle or compare two whole pictures. SetUp prepares view, ground and camera,
 * which are shared state; a test then fills cells with linked objects or tiles with movers and
 * hands the tiles to Draw. The scenes concentrate on order: which face, tile or moving thing hides
 * another, and whether gaps open between them.
 */
#include "game/engine/scene.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "game/engine/ground_grid.h"
#include "game/engine/polygon_queue.h"
#include "game/engine/view.h"
#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

constexpr int kWidth = 640, kHeight = 480;
// Draw clears the picture with kNothing, so a pixel that still has this value afterwards was
// painted by nothing.
constexpr std::uint8_t kGround = 80, kNothing = 0;

class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        InitRenderView();
        SetPixelAspect(1_fx);
        SetViewport({.width = kWidth, .height = kHeight, .rowPitch = kWidth, .rows = kHeight});
        // The picture belongs to the fixture, which is new for each test, so the renderer has to
        // be given its address each time.
        SetFrameBuffer(picture_.data());
        SetGroundGridSize(kSmallestGround);
        Ground().position = {};
        LookFrom(At(0, 0, 0), 0, 0);
    }
    // The switch for the ground outlives the test that turns it off. Putting it back here works
    // even if that test ends early.
    void TearDown() override { SetGroundDrawn(true); }

    // Angles are in tenths of a degree: a heading of 900 is a quarter turn and a pitch of 900
    // looks straight down, while a negative pitch looks up. Moving by -eye within the rotated axes
    // makes the matrix take the eye to the origin.
    static void LookFrom(Vector3 const& eye, int headingTenths, int pitchTenths) {
        Matrix4 const turn =
            MakeRotationMatrix(Fixed::FromInt(headingTenths), Fixed::FromInt(pitchTenths), Angle());
        SetCamera(eye, MatrixCopyMoveLocal(turn, -eye));
    }

    // Clears the picture, renders the tiles in the order given, and first tells each cell how many
    // of them it has. Clearing and counting need separate loops: a cell may occur in several
    // tiles, and a single loop would set its count back to 0 at the second one. The renderer needs
    // the count to recognise a cell's last tile.
    void Draw(std::vector<SceneTile> const& tiles) {
        std::ranges::fill(picture_, kNothing);
        for (SceneTile const& tile : tiles) {
            if (tile.cell) tile.cell->visitCounter = 0;
        }
        for (SceneTile const& tile : tiles) {
            if (tile.cell) ++tile.cell->visitCounter;
        }
        RenderScene(tiles);
    }

    int PixelsOf(std::uint8_t colour) const { return static_cast<int>(std::ranges::count(picture_, colour)); }
    std::uint8_t Middle() const { return picture_[kHeight / 2 * kWidth + kWidth / 2]; }

    // A wall of 20 x 20 that stands `distance` in front of the camera.
    static Model Wall(int distance, int colour) {
        // Its corners run clockwise as seen from the origin, so its front is turned to a camera
        // that stands there. It reaches from -10 to 10 in both directions and thus covers the
        // middle of the screen.
        Model wall;
        wall.vertices = {At(-10, 10, distance), At(10, 10, distance), At(10, -10, distance),
                         At(-10, -10, distance)};
        wall.faces = {Face({0, 1, 2, 3}, colour)};
        return wall;
    }

    Texture PlainTexture(std::uint8_t colour) {
        // The texture only points to the texels, which the fixture owns. A second call would
        // overwrite those of the first texture, so a test can use one colour at a time.
        constexpr int kSide = 16;
        texels_.assign(kSide * kSide, colour);
        Texture texture;
        texture.texels = texels_.data();
        texture.width = texture.height = texture.pitch = kSide;
        return texture;
    }

    std::vector<std::uint8_t> texels_;
    std::vector<std::uint8_t> picture_ = std::vector<std::uint8_t>(kWidth * kHeight);
};

// Every pixel of a landscape seen from above belongs to one of its triangles or to a plot on it.
TEST_F(SceneTest, NoGapsBetweenTheGroundAndWhatStandsOnIt) {
    // With a fixed seed the same landscapes come up in each run, so a round that fails can be
    // repeated.
    std::mt19937 random(5);
    auto const any = [&](int least, int greatest) {
        return std::uniform_int_distribution<int>(least, greatest)(random);
    };
    Model plot;
    plot.vertices = {At(-32, 0, 32), At(32, 0, 32), At(32, 0, -32), At(-32, 0, -32)};
    plot.faces = {Face({0, 1, 2, 3}, 112)};
    // One kind of plot is whole, the other has corners within the edges of its neighbours.
    Model strips;
    for (int x : {-32, -19, 7, 32}) {
        strips.vertices.push_back(At(x, 0, 32));
        strips.vertices.push_back(At(x, 0, -32));
    }
    // Each x has added two vertices, first the one at z = 32. A strip therefore joins the pairs of
    // two neighbouring values: the second one, from -19 to 7, has the corners 2, 4, 5 and 3.
    strips.faces = {Face({0, 2, 3, 1}, 114), Face({2, 4, 5, 3}, 116), Face({4, 6, 7, 5}, 118)};
    ObjectPtr const plots[] = {CreateObject(plot), CreateObject(strips)};
    CellObject links[] = {{nullptr, plots[0].get()}, {nullptr, plots[1].get()}};

    for (int round = 0; round < 60; ++round) {
        std::vector<CityCell> cells(kSmallestGround * kSmallestGround);
        std::vector<SceneTile> tiles;
        for (int row = 0; row < kSmallestGround; ++row) {
            for (int column = 0; column < kSmallestGround; ++column) {
                SceneTile& tile = tiles.emplace_back();
                tile.row = row;
                tile.column = column;
                tile.groundColours[0] = tile.groundColours[1] = kGround;
                // Two of the three possible numbers skip the rest, so about one tile in three gets
                // a plot and the others stay bare ground.
                if (any(0, 2)) continue;
                tile.cell = &cells[row * kSmallestGround + column];
                // The plot takes the place of the ground on this tile. Where it doesn't reach its
                // border exactly, the background would show through.
                tile.cell->flags = CityCell::kCoversGround;
                // A tile is 64 wide and its corner is at the smallest x and the greatest z, so 32
                // to the east and 32 to the south lies its middle, around which the plots are
                // built.
                tile.cell->originX = static_cast<std::int16_t>(Ground().CornerX(column).Floor() + 32);
                tile.cell->originZ = static_cast<std::int16_t>(Ground().CornerZ(row).Floor() - 32);
                tile.cell->objects = &links[any(0, 1)];
            }
        }
        if (round % 2) {
            // Raw numbers put the eye between whole units. It looks down at 60 to 90 degrees, so
            // that the ground fills the picture.
            LookFrom({Fixed::FromRaw(any(-900'000, 900'000)), Fixed::FromInt(any(20, 100)),
                      Fixed::FromRaw(any(-900'000, 900'000))},
                     any(0, 3600), any(600, 900));
        } else {
            // From here many lines run exactly along the borders of pixels.
            LookFrom(At(any(-20, 20), any(4, 24), any(-20, 20)), any(0, 3) * 900, 0);
        }
        Draw(tiles);
        // In the level view the ground fills the lowest part alone.
        if (round % 2 == 0) std::fill_n(picture_.begin(), 300 * kWidth, kGround);
        // In the level rounds rows 0 to 299 have just been painted over, so only rows 300 to 479
        // are really checked there.
        EXPECT_EQ(PixelsOf(kNothing), 0) << round;
    }
}

TEST_F(SceneTest, NearFacesHideFarOnes) {
    ObjectPtr const walls[] = {CreateObject(Wall(100, 96)), CreateObject(Wall(50, 32)),
                               CreateObject(Wall(200, 64))};
    // The list gives the walls at 100, 50 and 200, which is neither order of depth. The renderer
    // has to sort them itself.
    CellObject links[] = {
        {&links[1], walls[0].get()}, {&links[2], walls[1].get()}, {nullptr, walls[2].get()}};
    CityCell cell;
    cell.objects = &links[0];
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 32);
    walls[2]->faces[0].flags |= FaceFlag::kFirstLayer;
    // With the nearest wall hidden and the farthest put into the first layer, the one at 100 has
    // to be on top.
    walls[1]->faces[0].Show(false);
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 96);
}

TEST_F(SceneTest, WhereAHouseIsLeftOutItsYardStays) {
    constexpr std::uint32_t kHouse = 4;
    constexpr int kWall = 32, kWheel = 64, kYard = 96;
    // Vertices 0 to 3 are the wall, 4 to 7 the yard and 8 to 11 the wheel. The wall is raised by
    // 10 so that it stands on the level of the yard.
    Model house = Wall(50, kWall);
    for (Vector3& corner : house.vertices) corner.y += 10_fx;
    house.vertices.insert(house.vertices.end(),
                          {At(-30, 0, 80), At(30, 0, 80), At(30, 0, 30), At(-30, 0, 30),  //
                           At(20, 1, 60), At(23, 1, 60), At(23, 0, 60), At(20, 0, 60)});
    house.faces.push_back(Face({4, 5, 6, 7}, kYard));
    house.faces.push_back(Face({8, 9, 10, 11}, kWheel));
    ObjectPtr const object = CreateObject(house);
    CellObject link{nullptr, object.get(), kHouse};
    CityCell cell;
    cell.objects = &link;
    // The eye has to be above the yard, since at height 0 the flat face would be seen from its
    // edge and have no pixels.
    LookFrom(At(0, 12, 0), 0, 0);
    for (bool const isLeftOut : {false, true}) {
        // A link is left out when its kind, here 4, is named in leftOut. That takes away the faces
        // that stand up, even a wheel that is just 1 high, while the flat yard at height 0 is
        // still drawn.
        cell.leftOut = isLeftOut ? kHouse : 0;
        Draw({{.cell = &cell}});
        EXPECT_EQ(PixelsOf(kWall) > 0, !isLeftOut);
        EXPECT_EQ(PixelsOf(kWheel) > 0, !isLeftOut) << "of a car that is parked there";
        EXPECT_GT(PixelsOf(kYard), 0);
    }
}

TEST_F(SceneTest, AWreckThatIsStuckInTheYardOfSuchAHouseIsSeen) {
    constexpr std::uint32_t kHouse = 4;
    constexpr int kYard = 96, kWreck = 32;
    Model yard;
    yard.vertices = {At(-60, 0, 130), At(60, 0, 130), At(60, 0, 10), At(-60, 0, 10)};
    yard.faces = {Face({0, 1, 2, 3}, kYard)};
    ObjectPtr const house = CreateObject(yard), wreck = CreateObject(Box(1, 8, 14, 2, kWreck));
    SetObjectState(*wreck, ObjectState::OwnMatrix);
    CellObject link{nullptr, house.get(), kHouse};
    LookFrom(At(0, 60, 0), 0, 300);
    CellItem item;
    item.object = wreck.get();
    // The box begins 6 below the yard and is tipped by 70 degrees, so a part of it is lower than
    // the face it is stuck in.
    item.position = At(0, -6, 60);
    MatrixRotateX(700_fx, item.orientation);
    PlaceObject(*wreck, {item.position, {}, item.orientation});
    CityCell cell;
    cell.leftOut = kHouse;
    SceneMover const mover{.item = &item};
    // The first picture has the wreck without the yard and gives the number of pixels to expect.
    // With the yard added the number must stay the same, so the yard may not be painted over any
    // part of the wreck.
    Draw({{.cell = &cell, .movers = &mover}});
    int const whole = PixelsOf(kWreck);
    cell.objects = &link;
    Draw({{.cell = &cell, .movers = &mover}});
    EXPECT_GT(whole, 0);
    EXPECT_EQ(PixelsOf(kWreck), whole);
}

// Its far end lies behind whatever stands at its middle.
TEST_F(SceneTest, ALongWallHidesWhatStandsBehindIt) {
    constexpr int kLong = 32, kShort = 96;
    Model wall;
    // The wall runs from depth 20 at x = -60 to 200 at x = 60. Behind the short wall's width it
    // goes from 95 to 125, so one at 90 is in front of it and those at 130 and 190 are behind,
    // although its far end at 200 is deeper than both.
    wall.vertices = {At(-60, 30, 20), At(60, 30, 200), At(60, -30, 200), At(-60, -30, 20)};
    wall.faces = {Face({0, 1, 2, 3}, kLong)};
    ObjectPtr const longWall = CreateObject(wall);
    struct {
        int distance, seen;
    } const cases[] = {{90, kShort}, {130, kLong}, {190, kLong}};
    for (auto const& c : cases) {
        ObjectPtr const shortWall = CreateObject(Wall(c.distance, kShort));
        // The long wall comes first in the list and the short one second, in all three cases. The
        // result must follow from where they stand.
        CellObject first{nullptr, shortWall.get()}, second{&first, longWall.get()};
        CityCell cell;
        cell.objects = &second;
        Draw({{.cell = &cell}});
        EXPECT_EQ(Middle(), c.seen) << "at " << c.distance;
    }
}

// No plane divides the two: the hedge begins in front of the wall's and the wall rises above the hedge.
TEST_F(SceneTest, AWallHidesTheHedgeThatGoesRoundItsCorner) {
    constexpr int kWall = 32, kHedge = 96;
    Model model;
    // The wall goes from depth 60 to 160 and the hedge from 48 to 140. By its nearest and by its
    // farthest point alike the hedge would count as the nearer one and be painted over the wall,
    // which is the wrong order here.
    model.vertices = {At(-40, 10, 160), At(20, 10, 60),   At(20, -30, 60), At(-40, -30, 160),
                      At(30, -22, 140), At(36, -22, 140), At(28, -22, 48), At(22, -22, 48)};
    model.faces = {Face({0, 1, 2, 3}, kWall), Face({4, 5, 6, 7}, kHedge)};
    ObjectPtr const corner = CreateObject(model);
    CellObject link{nullptr, corner.get()};
    CityCell cell;
    cell.objects = &link;
    Draw({{.cell = &cell}});
    EXPECT_GT(PixelsOf(kHedge), 0);
    // Some of the hedge may be seen, so a count can't settle the order. This pixel, right of the
    // middle and below it, has to be the wall's.
    EXPECT_EQ(picture_[337 * kWidth + 464], kWall);
}

// A pipe lies on three posts, and one looks along its side: that seems to be behind the second post and
// before the first, whose top is before the second.
TEST_F(SceneTest, APostHidesTheNextOneBelowAPipe) {
    constexpr int kPost = 32, kNext = 96, kPipe = 64;
    auto const at = [](double x, double y, double z) {
        return Vector3{Fixed::FromDouble(x), Fixed::FromDouble(y), Fixed::FromDouble(z)};
    };
    Model model;
    auto const add = [&](std::initializer_list<Vector3> corners, int colour) {
        // The number has to be taken before the corners are added, since it becomes the index of
        // the first of them.
        int const first = static_cast<int>(model.vertices.size());
        model.vertices.insert(model.vertices.end(), corners);
        model.faces.push_back(Face({first, first + 1, first + 2, first + 3}, colour));
    };
    constexpr double kTop = -52, kFoot = -72, kLeft = 31.52, kRight = 23.52;
    // These become faces 0 and 1. The top of the first post follows as face 2, in the same colour
    // as face 0, and the pipe as face 3.
    for (auto const& [x, colour] : {std::pair(154.52, kPost), {194.52, kNext}})
        add({at(x, kTop, kLeft), at(x, kTop, kRight), at(x, kFoot, kRight), at(x, kFoot, kLeft)}, colour);
    add({at(114.52, kTop, kLeft), at(116.52, kTop, kLeft), at(116.52, kTop, kRight),
         at(114.52, kTop, kRight)},
        kPost);
    add({at(103.52, -50, 28.92), at(207.52, -50, 28.92), at(207.52, -51.386, 29.72),
         at(103.52, -51.386, 29.72)},
        kPipe);
    ObjectPtr const posts = CreateObject(model);
    CellObject link{nullptr, posts.get()};
    CityCell cell;
    cell.objects = &link;
    LookFrom({}, 748, 351);
    Draw({{.cell = &cell}});
    int const seen = PixelsOf(kPost);
    // Face 1 is the next post. If hiding it uncovered more pixels of kPost, it had been painted
    // over a post that stands in front of it.
    posts->faces[1].Show(false);
    Draw({{.cell = &cell}});
    EXPECT_GT(seen, 0);
    EXPECT_EQ(PixelsOf(kPost), seen) << "the next one is painted over it";
}

// The bridge reaches farther than the car, so that its depth alone would put it behind.
TEST_F(SceneTest, ABridgeHidesWhatIsOnItsOtherSide) {
    constexpr int kTop = 32, kUnderside = 64, kCar = 96;
    Model bridge;
    for (int const y : {20, 15}) {
        for (auto const& [x, z] : {std::pair(-30, 100), {30, 100}, {30, 40}, {-30, 40}})
            bridge.vertices.push_back(At(x, y, z));
    }
    // The top is listed clockwise as seen from above and the underside the other way round, so
    // from a given height one looks at one of the two.
    bridge.faces = {Face({0, 1, 2, 3}, kTop), Face({7, 6, 5, 4}, kUnderside)};
    ObjectPtr const deck = CreateObject(bridge), car = CreateObject(Box(1, 10, 4, 10, kCar));
    SetObjectState(*car, ObjectState::OwnMatrix);
    CellObject link{nullptr, deck.get()};
    CellItem item;
    item.object = car.get();
    CityCell cell;
    cell.objects = &link;
    // This is the height of the top. A car at 20 stands on the deck and one at 2 is below it,
    // which decides whether it comes before or after the bridge.
    cell.deckHeight = 20;
    SceneMover const mover{.item = &item};
    // From 60 above, looking 30 degrees down, the deck hides the car at 2 but not the one at 20.
    // From 20 below, looking up, it is the other way round.
    struct {
        int eye, pitch, car;
        bool seen;
    } const cases[] = {
        {60, 300, 2, false}, {60, 300, 20, true}, {-20, -300, 2, true}, {-20, -300, 20, false}};
    for (auto const& c : cases) {
        LookFrom(At(0, c.eye, 0), 0, c.pitch);
        item.position = At(0, c.car, 65);
        PlaceObject(*car, {item.position, {}, item.orientation});
        Draw({{.cell = &cell, .movers = &mover}});
        EXPECT_EQ(PixelsOf(kCar) > 0, c.seen) << "from " << c.eye << " at " << c.car;
    }
}

// Hundreds of puddles, each of which would cover the gleam of the next one.
TEST_F(SceneTest, AGleamRunsAlongTheWholeTrailOfOilAndTheCarOnItIsSeenWhole) {
    constexpr int kRoad = 32, kOil = 64, kGleam = 96, kCar = 112, kPuddles = 400;
    Model bridge, puddle;
    bridge.vertices = {At(-60, 0, 200), At(60, 0, 200), At(60, 0, 10), At(-60, 0, 10)};
    bridge.faces = {Face({0, 1, 2, 3}, kRoad)};
    auto const add = [&](Fixed halfWidth, Fixed height, Fixed halfLength) {
        for (auto const& [x, z] : {std::pair(-1, 1), {1, 1}, {1, -1}, {-1, -1}})
            puddle.vertices.push_back({halfWidth * x, height, halfLength * z});
    };
    // A puddle is 12 x 12 and has a gleam 2 wide and 14 long just above it. The gleam is longer
    // than its puddle, so it reaches over the neighbours, which in turn lie over parts of it.
    add(6_fx, 0.15_fx, 6_fx);
    add(1_fx, 0.3_fx, 7_fx);
    puddle.faces = {Face({0, 1, 2, 3}, kOil), Face({4, 5, 6, 7}, kGleam)};
    ObjectPtr const deck = CreateObject(bridge), car = CreateObject(Box(1, 4, 4, 8, kCar));
    CellObject link{nullptr, deck.get()};
    CityCell cell;
    cell.objects = &link;

    std::vector<ObjectPtr> puddles;
    // Both lists get their full size at once, because movers point to items and to each other.
    // Growing would move the elements and leave those pointers dangling.
    std::vector<CellItem> items(kPuddles + 1);
    std::vector<SceneMover> movers(kPuddles + 1);
    LookFrom(At(0, 40, 0), 0, 250);
    auto const place = [&](int number, VRObject& object, Vector3 const& position) {
        SetObjectState(object, ObjectState::OwnMatrix);
        items[number].object = &object;
        items[number].position = position;
        PlaceObject(object, {position, {}, items[number].orientation});
        movers[number].item = &items[number];
        // Each mover leads to the one with the number below, so the chain is entered at the
        // highest number and ends at the car, which is number 0.
        movers[number].next = number > 0 ? &movers[number - 1] : nullptr;
    };
    place(0, *car, At(15, 4, 90));
    // The car alone on the road gives the number of pixels that must still be there when the oil
    // is added.
    Draw({{.cell = &cell, .movers = &movers[0]}});
    int const seenOfCar = PixelsOf(kCar);
    for (int i = 1; i <= kPuddles; ++i) {
        VRObject& oil = *puddles.emplace_back(CreateObject(puddle));
        for (VRFace& face : oil.faces) face.flags |= FaceFlag::kFirstLayer;
        // The puddles follow each other at an eighth of a unit, from about 60 to 110. Odd ones lie
        // around x = 0, in the middle of the view, and even ones around x = 12, where they reach
        // from 6 to 18 and so under the car at 15.
        place(i, oil, {i % 2 ? 0_fx : 12_fx, Fixed(), 60_fx + Fixed::FromInt(i) / 8});
    }
    Draw({{.cell = &cell, .movers = &movers[kPuddles]}});

    std::vector<std::uint8_t> middle;
    for (int row = 0; row < kHeight; ++row) middle.push_back(picture_[row * kWidth + kWidth / 2]);
    // The middle column looks along x = 0, where each odd puddle has its gleam. A single pixel of
    // plain oil there would mean that a puddle was painted over the gleam of another.
    EXPECT_GT(std::ranges::count(middle, kGleam), 50);
    EXPECT_EQ(std::ranges::count(middle, kOil), 0);
    EXPECT_EQ(PixelsOf(kCar), seenOfCar);
}

TEST_F(SceneTest, AWallHidesTheCeilingBehindItFromAnyHeight) {
    constexpr int kWall = 32, kCeiling = 64;
    Model mouth;
    // The ceiling at height 28 begins 4 behind the wall and is narrower than it. The wall reaches
    // up to 32, so from these heights no part of the ceiling can be seen past it.
    mouth.vertices = {At(-30, 32, 60),  At(30, 32, 60),  At(30, 0, 60),  At(-30, 0, 60),
                      At(-28, 28, 120), At(28, 28, 120), At(28, 28, 64), At(-28, 28, 64)};
    mouth.faces = {Face({0, 1, 2, 3}, kWall), Face({7, 6, 5, 4}, kCeiling)};
    ObjectPtr const object = CreateObject(mouth);
    CellObject link{nullptr, object.get()};
    CityCell cell;
    cell.objects = &link;
    cell.deckHeight = 32;
    // Just below 28 the ceiling is almost edge-on and its order is hardest to tell. At 30 the eye
    // is above it and its front is turned away.
    for (Fixed const height : {10_fx, 26_fx, 27.1_fx, 27.5_fx, 30_fx}) {
        LookFrom({0_fx, height, 0_fx}, 0, 0);
        Draw({{.cell = &cell}});
        EXPECT_GT(PixelsOf(kWall), 0);
        EXPECT_EQ(PixelsOf(kCeiling), 0) << "from " << height.ToDouble();
    }
}

TEST_F(SceneTest, ARidgeHidesWhatStandsBehindItOnTheSameTile) {
    constexpr int kRow = kSmallestGround / 2, kTree = 96;
    // Two opposite corners of the tile are raised, so a ridge 24 high crosses it diagonally. The
    // camera looks from the south-east towards the north-west, square to the ridge.
    Ground().Height(kRow, kRow + 1) = Ground().Height(kRow + 1, kRow) = 24_fx;
    LookFrom(At(120, 12, -120), 3150, 0);
    struct {
        int height, at;
        bool seen;
    } const cases[] = {{6, -18, false}, {60, -18, true}, {20, 18, true}};
    for (auto const& c : cases) {
        Model tree = Box(1, 4, c.height, 4, kTree);
        // A negative offset puts the tree to the north-west of the ridge, behind it, and a
        // positive one in front. So the tree of 6 at -18 is hidden, the one of 60 rises above the
        // ridge, and the one at 18 stands free.
        for (Vector3& corner : tree.vertices) corner += At(c.at, 0, -c.at);
        ObjectPtr const object = CreateObject(tree);
        CellObject link{nullptr, object.get()};
        CityCell cell;
        cell.originX = 32, cell.originZ = -32;
        cell.objects = &link;
        Draw({{.cell = &cell, .row = kRow, .column = kRow, .groundColours = {kGround, kGround}}});
        EXPECT_EQ(PixelsOf(kTree) > 0, c.seen) << c.height << " feet high";
    }
}

TEST_F(SceneTest, ACellIsDrawnWithItsLastTile) {
    Model wide = Wall(90, 96);  // one that is covered isn't queued at all
    // One corner is pulled out to x = 40, so that the far wall shows beside the near one and isn't
    // dropped as covered.
    wide.vertices[1] = At(40, 10, 90);
    ObjectPtr const near = CreateObject(Wall(50, 32)), far = CreateObject(wide);
    CellObject nearLink{nullptr, near.get()}, farLink{nullptr, far.get()};
    CityCell large, small;
    large.objects = &nearLink;
    small.objects = &farLink;
    // The large cell has the first and the last tile. If it were drawn with its first, the wall at
    // 90 would be painted over the one at 50.
    Draw({{.cell = &large}, {.cell = &small}, {.cell = &large}});
    EXPECT_EQ(Middle(), 32) << "not hidden by the cell between its tiles";
    EXPECT_GT(PixelsOf(96), 0);
    // One polygon for each wall: a cell with two tiles is still drawn just once.
    EXPECT_EQ(PolygonQueueCounters().queued, 2);
}

// A highway's cell has several tiles, and its pillars stand on both sides of the hill.
TEST_F(SceneTest, AHillHidesThePillarBehindItsTop) {
    constexpr int kPillar = 32, kNorth = 4, kSouth = 5, kColumn = 6;
    // The hill is the edge between the two tiles, at z = 64. The pillar stands either at 96, on
    // the far tile, or at 20, on the near one.
    for (int const column : {kColumn, kColumn + 1}) Ground().Height(kSouth, column) = 30_fx;
    ObjectPtr const pillar = CreateObject(Box(1, 4, 20, 4, kPillar));
    CellObject link{nullptr, pillar.get()};
    CityCell cell;
    cell.objects = &link;
    cell.originX = 32;
    SceneTile const behind{.cell = &cell,
                           .row = kNorth,
                           .column = kColumn,
                           .ground = nullptr,
                           .groundColours = {kGround, kGround}};
    SceneTile before = behind;
    before.row = kSouth;
    LookFrom(At(32, 10, -60), 0, 0);
    // Both tiles belong to the same cell. If all its objects were drawn with the last tile, the
    // pillar at 96 would come after the hill and be painted over it.
    for (auto const& [distance, isSeen] : {std::pair(96, false), {20, true}}) {
        cell.originZ = static_cast<std::int16_t>(distance);
        cell.baseHeight = isSeen ? 10 : 0;
        Draw({behind, before});
        EXPECT_EQ(PixelsOf(kPillar) > 0, isSeen) << distance;
    }
}

TEST_F(SceneTest, WhatIsLeftOutAsCoveredWouldntHaveBeenSeen) {
    std::mt19937 random(3);
    auto const any = [&](int least, int greatest) {
        return std::uniform_int_distribution<int>(least, greatest)(random);
    };
    // Towers of several storeys, one row behind the other.
    std::vector<ObjectPtr> towers;
    for (int i = 0; i < 12; ++i) {
        Model tower;
        for (int storey = 0; storey < 4; ++storey) {
            // Each storey of each tower has a colour of its own, from 10 up to 10 + 55 + 3 = 68,
            // so a wrong face shows in the comparison even where another tower stands.
            Model const box = Box(1, any(10, 40), any(5, 20), any(10, 40), 10 + 5 * i + storey);
            int const first = static_cast<int>(tower.vertices.size());
            for (Vector3 const& at : box.vertices) tower.vertices.push_back(at + At(0, storey * 10, 0));
            for (ModelFace face : box.faces) {
                // The corners of a box count from 0. They are moved on by the number of vertices
                // that the lower storeys have already added to the tower.
                for (ModelCorner& corner : face.corners) corner.vertex += first;
                tower.faces.push_back(face);
            }
        }
        towers.push_back(CreateObject(tower));
    }
    for (int round = 0; round < 30; ++round) {
        std::vector<CellObject> links(60);
        std::vector<CityCell> cells(links.size());
        std::vector<SceneTile> tiles;
        for (std::size_t i = 0; i < links.size(); ++i) {
            links[i].object = towers[any(0, 11)].get();
            cells[i].objects = &links[i];
            // Six cells in a row, 50 apart from -150 to 100. The rows go from depth 700 down to
            // 160, so the far tiles come first.
            cells[i].originX = static_cast<std::int16_t>((static_cast<int>(i) % 6 - 3) * 50);
            cells[i].originZ = static_cast<std::int16_t>(700 - static_cast<int>(i) / 6 * 60);
            tiles.push_back({.cell = &cells[i]});
        }
        LookFrom(At(any(-60, 60), any(5, 40), 0), any(-200, 200), any(-50, 50));
        Draw(tiles);
        // Picture and counter have to be kept here, because the next Draw overwrites both.
        auto const seen = picture_;
        int const drawn = PolygonQueueCounters().drawn;
        // Without the search whatever is queued gets painted, which makes this the reference. The
        // search may save work, as the smaller count shows, but it mustn't change a pixel.
        SetVisibilityPass(false);
        Draw(tiles);
        SetVisibilityPass(true);
        EXPECT_TRUE(seen == picture_) << round;
        EXPECT_LT(drawn, PolygonQueueCounters().drawn) << round;
    }
}

TEST_F(SceneTest, FarCellsShowSimplerModels) {
    ObjectPtr const model = CreateObject(Wall(50, 32)), simple = CreateObject(Wall(50, 96));
    CellObject link{nullptr, model.get()};
    CityCell cell;
    cell.flags = CityCell::kFar;
    cell.objects = &link;
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 32) << "nothing simpler is known";
    model->farSubstitute = simple.get();
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 96);
    // The simpler model is still set at this point, so being absent has to win over it.
    model->absentWhenFar = true;
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), kNothing);
}

TEST_F(SceneTest, MovingThingsAreDrawnWhereTheyWerePlaced) {
    ObjectPtr const car = CreateObject(Box(1, 10, 10, 10, 32));
    SetObjectState(*car, ObjectState::OwnMatrix);
    CellItem item;
    item.object = car.get();
    // The box is 10 high and begins at -5, so its middle is level with the eye, which stands 60 in
    // front of it.
    item.position = At(1000, -5, 2000);
    MatrixRotateY(300_fx, item.orientation);
    LookFrom(At(1000, 0, 1940), 0, 0);
    PlaceObject(*car, {item.position, {}, item.orientation});

    SceneMover const mover{.item = &item};
    Draw({{.movers = &mover}});
    EXPECT_EQ(Middle(), 32);
    SetObjectState(*car, ObjectState::Hide);
    Draw({{.movers = &mover}});
    EXPECT_EQ(Middle(), kNothing);

    // The picture is empty after the hidden car and isn't cleared again, so what is seen next
    // comes from RenderObjectList, which draws the item without any tile.
    SetObjectState(*car, ObjectState::Show);
    RenderObjectList(&item);
    EXPECT_EQ(Middle(), 32);
}

// A tree in the near tile hides the car's head, and a post in the far one stands before its tail.
TEST_F(SceneTest, ACarOnABorderIsCutThereWithoutAGap) {
    constexpr int kCar = 32, kWall = 96;
    ObjectPtr const car = CreateObject(Box(1, 30, 10, 30, kCar)), wall = CreateObject(Wall(100, kWall));
    SetObjectState(*car, ObjectState::OwnMatrix);
    CellItem item;
    item.object = car.get();
    item.position = At(0, -5, 100);
    CellObject link{nullptr, wall.get()};
    CityCell between;
    between.objects = &link;
    SceneMover const whole{.item = &item};
    for (int heading = 0; heading < 3600; heading += 130) {
        item.orientation = Matrix4::Identity();
        MatrixRotateY(Fixed::FromInt(heading), item.orientation);
        LookFrom(At(3, 4, 0), heading % 90 - 45, 0);
        PlaceObject(*car, {item.position, {}, item.orientation});
        // The uncut car is the reference for the four pieces. Its mover has no border switched on.
        Draw({{.movers = &whole}});
        auto const uncut = picture_;
        // The borders wander with the heading: x from -5 to 5 and z from 95 to 101, so they cut
        // the car, which has its middle at (0, 100), in a different place each time.
        Fixed const x = Fixed::FromInt(heading % 11 - 5), z = Fixed::FromInt(95 + heading % 7);
        // A border takes part only when its second value is true. Each piece has two, and
        // neighbours share the same number, so together they make up the car without overlapping.
        // North is the far side here.
        SceneMover const farLeft{.item = &item, .east = {x, true}, .south = {z, true}},
            farRight{.item = &item, .west = {x, true}, .south = {z, true}},
            nearLeft{.item = &item, .east = {x, true}, .north = {z, true}},
            nearRight{.item = &item, .west = {x, true}, .north = {z, true}};
        Draw({{.movers = &farLeft}, {.movers = &farRight}, {.movers = &nearLeft}, {.movers = &nearRight}});
        int gaps = 0;
        for (std::size_t i = 0; i < uncut.size(); ++i) gaps += picture_[i] != uncut[i];
        // One pixel may differ, as the cut adds corners that have to be rounded to the screen.
        EXPECT_LE(gaps, 1) << heading;
        // The wall stands at 100, in the middle of the car. It comes after the far pieces and
        // before the near one, and as the near right piece is missing, there is room to see it.
        Draw({{.movers = &farLeft}, {.movers = &farRight}, {.cell = &between}, {.movers = &nearLeft}});
        EXPECT_GT(PixelsOf(kWall), 0) << heading;
        EXPECT_GT(PixelsOf(kCar), 0) << heading;
    }
}

// Beyond the city many tiles share a cell without a model, and hills rise behind water.
TEST_F(SceneTest, OpenLandLooksTheSameWhereSomethingMovesOnIt) {
    constexpr int kMiddle = kSmallestGround / 2;
    ObjectPtr const hidden = CreateObject(Wall(0, 32));
    // Being hidden, the object adds no pixels. It still makes its tile one with a mover, which may
    // be handled differently from an empty one.
    SetObjectState(*hidden, ObjectState::Hide);
    CellItem item;
    item.object = hidden.get();
    SceneMover const mover{.item = &item};
    CityCell land;
    std::mt19937 random(5);
    LookFrom(At(32, 45, -20), 0, 0);
    for (int view = 0; view < 20; ++view) {
        for (Fixed& height : Ground().heights) height = Fixed::FromInt(random() % 40);
        std::vector<SceneTile> tiles;
        for (int row = 0; row < kMiddle; ++row) {
            // The columns go from the outside to the middle one, above which the camera stands,
            // and the rows from far to near, so that later tiles lie in front.
            for (int const aside : {-2, 2, -1, 1, 0}) {
                // The colour depends on the number of tiles so far: 10, 15 and so on up to 155.
                // Each tile thus has its own, and two that change places alter the picture.
                auto const colour = static_cast<std::uint8_t>(10 + 5 * tiles.size());
                tiles.push_back({.cell = &land,
                                 .row = row,
                                 .column = kMiddle + aside,
                                 .groundColours = {colour, colour},
                                 .isWater = random() % 2 == 0});
            }
        }
        Draw(tiles);
        auto const empty = picture_;
        // A single tile gets the mover. If it were drawn earlier or later than the rest of the
        // land, a hill would cover something else than before.
        tiles[random() % tiles.size()].movers = &mover;
        Draw(tiles);
        EXPECT_EQ(picture_, empty) << view;
    }
}

TEST_F(SceneTest, ABuildingInPiecesLooksWhole) {
    ObjectPtr const house = CreateObject(Box(1, 60, 40, 60, 96)), tree = CreateObject(Box(1, 5, 90, 5, 32));
    CellObject links[] = {{nullptr, house.get()}, {nullptr, tree.get()}};
    constexpr int kMiddle = kSmallestGround / 2;
    CityCell building{.flags = CityCell::kCoversGround, .originX = 64, .originZ = -64, .size = 2},
        garden{.flags = CityCell::kCoversGround, .originX = -32, .originZ = 32};
    building.objects = &links[0], garden.objects = &links[1];
    std::vector<SceneTile> tiles;
    for (auto const& [row, column] : {std::pair(1, 1), {0, 1}, {1, 0}, {0, 0}})
        tiles.push_back({.cell = &building, .row = kMiddle + row, .column = kMiddle + column});
    // The garden goes between the second and the third tile of the building, so that the pieces
    // can't be drawn in one go. It also becomes tiles[2], which the reference picture relies on.
    tiles.insert(tiles.begin() + 2, {.cell = &garden, .row = kMiddle - 1, .column = kMiddle - 1});
    for (int heading = 0; heading < 3600; heading += 130) {
        LookFrom(At(20, 300, -30), heading, 800);
        // The round before has added kInPieces, so the flags are set anew to get the building in
        // one piece first.
        building.flags = CityCell::kCoversGround;
        Draw({tiles[2], tiles[0]});
        auto const whole = picture_;
        EXPECT_GT(PixelsOf(96), 1000);
        building.flags |= CityCell::kInPieces;
        Draw(tiles);
        int gaps = 0;
        for (std::size_t i = 0; i < whole.size(); ++i) gaps += picture_[i] != whole[i];
        // A few pixels along the cuts may differ through rounding. A missing piece would cost far
        // more than 4.
        EXPECT_LE(gaps, 4) << heading;
    }
}

TEST_F(SceneTest, VeryFarFacesLoseTheirTexture) {
    Texture const texture = PlainTexture(33);
    Model model = Wall(300, 96);
    model.faces[0] = Textured(model.faces[0], 13, 0);
    ObjectPtr const wall = CreateObject(model);
    SetFaceTexture(wall->faces[0], texture);
    CellObject link{nullptr, wall.get()};
    CityCell cell;
    cell.objects = &link;
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 33);
    // The wall stands exactly at this depth, and that is already enough for the plain colour.
    SetFlatColourDepth(300_fx);
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 96);
    // The limit is moved beyond the wall again, so that the loss of the texture in the next
    // picture comes from the switch alone.
    SetFlatColourDepth(600_fx);
    ViewTextures().objects = Textures::Off;
    Draw({{.cell = &cell}});
    EXPECT_EQ(Middle(), 96);

    CellItem shown;
    shown.object = wall.get();
    PlaceObject(*wall, {});
    // This paints over the last picture, where the middle was 96. It uses textures in spite of the
    // switch and has to leave the switch as it found it.
    RenderFrameTextured(&shown);
    EXPECT_EQ(Middle(), 33) << "screens show their models with textures";
    EXPECT_EQ(ViewTextures().objects, Textures::Off);
    ViewTextures().objects = Textures::On;
}

TEST_F(SceneTest, SmokeAroundTheDriverDoesntFillHisWindscreen) {
    Texture const texture = PlainTexture(33);
    // The smoke at 16 is too near and is left out altogether, while at 30 it is drawn as usual.
    // The limit lies somewhere between the two.
    for (auto const& [distance, seen] : {std::pair(16, false), {30, true}}) {
        Model model;
        // A sprite needs just two vertices. The first is straight ahead and so falls on the middle
        // of the screen.
        model.vertices = {At(0, 0, distance), At(5, 5, distance)};
        ModelFace puff = Textured(Face({0, 1}, 0), 24, 0);
        puff.flags |= FaceFlag::kSprite;
        puff.corners[1].texture = {1_fx, 1_fx};
        model.faces = {puff};
        ObjectPtr const smoke = CreateObject(model);
        SetFaceTexture(smoke->faces[0], texture);
        CellObject link{nullptr, smoke.get()};
        CityCell cell;
        cell.objects = &link;
        Draw({{.cell = &cell}});
        EXPECT_EQ(Middle() == 33, seen) << distance;
    }
}

TEST_F(SceneTest, TheGroundHasItsLimits) {
    SetGroundGridSize(5);
    // A size below the smallest is raised to 13. Tiles are 64 wide, so the corners go from -6 x 64
    // = -384 to 7 x 64 = 448, and tile 6 begins at 0.
    EXPECT_EQ(Ground().size, 13);
    EXPECT_EQ(Ground().CornerX(0), -384_fx);
    EXPECT_EQ(Ground().CornerX(13), 448_fx);
    EXPECT_EQ(Ground().CornerZ(13), -448_fx);
    SetGroundGridSize(61);
    SetGroundGridSize(62);
    EXPECT_EQ(Ground().size, 61) << "a larger one is refused";
    // Heights belong to the corners, of which each direction has one more than it has tiles. The
    // refused call mustn't have changed their number either.
    EXPECT_EQ(Ground().heights.size(), 62u * 62u);
}

TEST_F(SceneTest, TheGroundCanBeLeftOut) {
    // The eye is right above the middle of tile (6, 6), which reaches from 0 to 64 in x and from 0
    // to -64 in z, and looks straight down.
    LookFrom(At(32, 20, -32), 0, 900);
    SceneTile const tile{
        .cell = nullptr, .row = 6, .column = 6, .ground = nullptr, .groundColours = {kGround, kGround}};
    Draw({tile});
    EXPECT_EQ(Middle(), kGround);
    SetGroundDrawn(false);
    Draw({tile});
    EXPECT_EQ(Middle(), kNothing);
}

}  // namespace
}  // namespace tarmavox
