/*
 * Builds a small town out of computed textures and simple models and draws it from a given camera.
 * The constructor makes the palette, textures, ground and cells in that order, then lights the
 * objects and sets the fog; Look afterwards aims the camera, collects the tiles in sight, sorts
 * them from far to near and hands them to RenderScene. The objects belong to objects_, while the
 * cells reach them through linked lists of plain pointers. Textures, ground, light and fog are set
 * in the engine itself, not kept per Street, so Look relies on what the constructor left there.
 */
#include "tests/by_hand/engine_viewer/street.h"

#include <algorithm>
#include <cmath>

#include "game/base/random.h"
#include "game/engine/ground_grid.h"
#include "game/engine/light_points.h"
#include "game/engine/lighting.h"
#include "game/engine/textures/texture_file.h"
#include "game/engine/view.h"
#include "tests/engine/shapes.h"

namespace tarmavox {

namespace {

using namespace shapes;

// Textures by number.
constexpr int kTree = 0, kFogByDay = 1, kHousePage = 3, kShopFront = 4, kGroundPage = 5, kFogByNight = 41,
              kFlash = 51;
// One more than the highest number that MakeTextures fills, 52.
constexpr int kTextureCount = 53;
// Tiles of the house page are walls of different colours; those of the ground page:
constexpr int kGrass = 0, kRoadAlongZ = 1, kRoadAlongX = 2, kCrossing = 3;

constexpr std::int32_t kWallPolygon = 18, kShopPolygon = 13, kSpritePolygon = 1;
// Palette indices: 175 is the brightest shade of run 10, and 10 lies in run 0.
constexpr int kHaze = 175, kNightHaze = 10;

int ShadeOf(double brightness) {
    return std::clamp(static_cast<int>(brightness), 0, 15);
}

// Sixteen runs of sixteen colours from dark to bright.
platform::Palette MakePalette() {
    constexpr double kHues[16][3] = {{.5, .6, .8},  {1, .5, .2},   {.2, .4, 1},  {.75, .75, .8},
                                     {1, .95, .85}, {.4, .85, .3}, {1, .25, .2}, {1, .85, .2},
                                     {.2, .8, .75}, {.5, .75, .9}, {.6, .85, 1}, {.8, .4, .3},
                                     {.7, .4, .9},  {.75, .6, .4}, {1, .6, .6},  {1, 1, 1}};
    platform::Palette palette;
    for (int i = 0; i < 256; ++i) {
        // Shades go from 1/16 to 16/16 of the hue, so even the darkest is not black. Index 86 is
        // run 5, shade 6: 7/16 of full light, which makes it (44, 94, 33).
        double const light = (i % 16 + 1) / 16.0 * 255;
        double const* const hue = kHues[i / 16];
        palette[i] = {static_cast<std::uint8_t>(hue[0] * light), static_cast<std::uint8_t>(hue[1] * light),
                      static_cast<std::uint8_t>(hue[2] * light)};
    }
    return palette;
}

// 32 rows that lead every colour to the haze.
TextureFilePicture MakeFog(platform::Palette const& palette, int haze) {
    TextureFilePicture fog{256, 32, 0, {}};
    for (int level = 0; level < 32; ++level) {
        for (platform::Color const& colour : palette) {
            auto const mix = [&](int from, int to) {
                // Level 0 keeps the colour and level 31 reaches the haze exactly. From 200 to 100
                // at level 10 the result is 200 - 32 = 168.
                return static_cast<std::uint8_t>(from + (to - from) * level / 31);
            };
            platform::Color const& end = palette[haze];
            fog.texels.push_back(platform::NearestColor(
                palette,
                {mix(colour.red, end.red), mix(colour.green, end.green), mix(colour.blue, end.blue)}));
        }
    }
    return fog;
}

// Fills a page of 8 by 8 tiles, numbered row by row, by asking texelAt for each texel with the
// tile's number and the place inside it. Page texel (70, 40) is asked for as tile 10 at (6, 8).
TextureFilePicture MakePage(auto texelAt) {
    TextureFilePicture page{256, 256, 0, {}};
    for (int y = 0; y < 256; ++y) {
        for (int x = 0; x < 256; ++x) {
            page.texels.push_back(static_cast<std::uint8_t>(texelAt(y / 32 * 8 + x / 32, x % 32, y % 32)));
        }
    }
    return page;
}

// One storey and one window.
int HouseTexel(int tile, int x, int y, Daytime daytime) {
    // The eight wall colours are the runs from 64 to 176; tiles of one column share a colour.
    int const wall = 64 + tile % 8 * 16;
    bool const window = x >= 8 && x < 24 && y >= 7 && y < 25;
    // The rim of the window and a bar at x = 15. It is tested before the glass, which covers the
    // same area.
    bool const frame = window && (x == 8 || x == 23 || y == 7 || y == 24 || x == 15);
    if (frame) return 64 + 12;
    // By night the glass is one bright yellow; by day it lightens towards the lower right, from
    // 152 to 155.
    if (window) return daytime == Daytime::Night ? 112 + 13 : 144 + 6 + (x + y) / 8;
    if (y == 25 && x > 6 && x < 26) return wall + 3;
    // The darker row at y = 0 separates the storeys when the tile repeats up a wall. The last term
    // is 1 for a remainder of 4 and otherwise 0, which gives a light speckle.
    return wall + (y == 0 ? 5 : 8) + (x * 7 + y * 13) % 5 / 4;
}

int GroundTexel(int tile, int x, int y) {
    // 1 for the remainders 5 and 6, else 0.
    int const grain = (x * 31 + y * 17) % 7 / 5;
    if (tile == kGrass) return 80 + 6 + grain;
    // Dashes of 8 texels with gaps of 8, so the pattern continues across neighbouring tiles of 32.
    bool const line = (tile == kRoadAlongZ && (x == 15 || x == 16) && y % 16 < 8) ||
                      (tile == kRoadAlongX && (y == 15 || y == 16) && x % 16 < 8);
    bool const kerb =
        (tile == kRoadAlongZ && (x < 3 || x > 28)) || (tile == kRoadAlongX && (y < 3 || y > 28));
    if (line) return 112 + 12;
    return kerb ? 64 + 9 + grain : 48 + 5 + grain;
}

bool IsRoad(int i) {
    return i % 4 == 0;
}

}  // namespace

// The order matters: MakeTextures reads the palette and the daytime, MakeCells takes its origins
// from the ground, and textures can be assigned only once both the objects and the library exist.
Street::Street(Daytime daytime) : daytime_(daytime), palette_(MakePalette()) {
    InitRenderView();
    SetPixelAspect(1_fx);
    MakeTextures();
    MakeGround();
    MakeCells();
    AssignTexturesToGroup(objects_, *GameTextures());
    bool const night = daytime == Daytime::Night;
    if (night)
        SetLightLevels({0.1_fx, 0.2_fx, 0.1_fx, 0.3_fx});
    else
        SetLightLevels({});
    // Runs after the light levels are set and the textures assigned, as it works from both.
    for (ObjectPtr const& object : objects_) {
        LightObjectFaces(*object);
        for (VRFace& face : object->faces) SetFaceColourFromTexture(face);
    }
    SetLightTime({.worldStep = 1, .night = night});

    // Half the grid less three tiles, so a camera in the middle does not see as far as the edge.
    Fixed const distance = kTileLength * (kTiles / 2 - 3);
    Fixed const fog = Fixed::FromDouble(distance.ToDouble() * 0.15);
    Texture const* const fogTable = GetTexture(*GameTextures(), night ? kFogByNight : kFogByDay);
    SetFarClip(distance);
    // The fog takes the last 15 percent of the view: for a far clip of 1000 the two values are 850
    // and 151.
    SetFog({fogTable->texels, 32 * 256}, distance - fog, fog + 1_fx);
    // 70 percent of the far clip, but at least 600 units.
    SetFlatColourDepth(Max(600_fx, distance - fog * 2));
    SetFlashTable({GetTexture(*GameTextures(), kFlash)->texels, 32 * 256});
}

void Street::MakeTextures() {
    // Numbers without a picture of their own keep this single texel, so that every index up to the
    // last exists. The vector must not grow later, as references into it are held below.
    std::vector<TextureFilePicture> pictures(kTextureCount, {1, 1, 0, {0}});
    TextureFilePicture& tree = pictures[kTree] = {64, 64, 0, {}};
    for (int i = 0; i < 64 * 64; ++i) {
        int const x = i % 64 - 32, y = i / 64 - 24;
        // The remainder takes the sign of its operand, so the squared radius varies from 517 to
        // 635 and the crown gets a ragged edge about 23 to 25 texels from its centre.
        bool const crown = x * x + y * y < 24 * 24 - (x * 7 + y * 5) % 60;
        bool const trunk = y > 0 && std::abs(x) < 4;
        // The crown is tested first, so the trunk shows only below it. The shade rises to the
        // upper left: (-16, -16) gives 12.
        tree.texels.push_back(static_cast<std::uint8_t>(crown   ? 80 + ShadeOf(8 - (x + y) / 8.0)
                                                        : trunk ? 208 + 6
                                                                : 0));
    }
    pictures[kFogByDay] = MakeFog(palette_, kHaze);
    pictures[kFogByNight] = pictures[kFlash] = pictures[52] = MakeFog(palette_, kNightHaze);
    pictures[kHousePage] = MakePage([&](int tile, int x, int y) { return HouseTexel(tile, x, y, daytime_); });
    pictures[kGroundPage] = MakePage(GroundTexel);
    TextureFilePicture& shop = pictures[kShopFront] = {128, 64, 0, {}};
    for (int i = 0; i < 128 * 64; ++i) {
        int const x = i % 128, y = i / 128;
        bool const awning = y < 16;
        // A post 3 texels wide every 32 texels, and a sill in the bottom five rows.
        bool const frame = x % 32 < 3 || y > 58;
        shop.texels.push_back(static_cast<std::uint8_t>(awning  ? (x / 8 % 2 ? 96 + 10 : 64 + 14)
                                                        : frame ? 208 + 5
                                                                : 144 + 4 + y / 12));
    }

    // The pictures go through the file format and its loader. Both pages are then split at 32
    // texels, the tile size that MakePage drew.
    SetGameTextures(LoadTextureLibrary(WriteTextureFile(pictures)));
    SplitTexturePage(*GameTextures(), TileSize::Side32, kHousePage);
    SplitTexturePage(*GameTextures(), TileSize::Side32, kGroundPage);
    PrepareForDistance(*GameTextures());
}

void Street::MakeGround() {
    SetGroundGridSize(kTiles);
    Ground().position = {};
    // Corners, not tiles, carry heights, so there is one more of them each way.
    for (int row = 0; row <= kTiles; ++row) {
        for (int column = 0; column <= kTiles; ++column) {
            // Hills begin behind the last houses.
            int const outside =
                std::max(0, std::max(std::abs(row - kTiles / 2), std::abs(column - kTiles / 2)) - 12);
            // A corner 15 from the middle is 3 outside; with a pattern value of 2 it rises to 18.
            // Up to 12 the ground stays at 0.
            Ground().Height(row, column) = Fixed::FromInt(outside * ((row * 5 + column * 3) % 4) * 3);
        }
    }
}

void Street::MakeCells() {
    cells_.resize(kTiles * kTiles);
    for (int row = 0; row < kTiles; ++row) {
        for (int column = 0; column < kTiles; ++column) {
            CityCell& cell = CellAt(row, column);
            // The middle of a tile of 64 units. Rows advance towards smaller z, hence the minus
            // below.
            cell.originX = static_cast<std::int16_t>(Ground().CornerX(column).Floor() + 32);
            cell.originZ = static_cast<std::int16_t>(Ground().CornerZ(row).Floor() - 32);
            bool const town = std::max(std::abs(row - kTiles / 2), std::abs(column - kTiles / 2)) <= 12;
            // Cells out of town stay empty but keep their origin, which Look needs for every tile.
            if (!town) continue;
            if (IsRoad(row) || IsRoad(column))
                Furnish(row, column);
            else
                Build(row, column);
        }
    }
}

// Puts the object at the head of the cell's list, so the last one added comes first. The cell
// keeps the link's address, so links_ must not move its elements as it grows. The model's
// coordinates are relative to the cell's middle.
void Street::Stand(CityCell& cell, ObjectPtr object) {
    cell.objects = &links_.emplace_back(cell.objects, object.get(), 0u);
    objects_.push_back(std::move(object));
}

// Like Stand, but for movers, which have a position in the world and an orientation of their own.
// The cell points into items_, whose elements must stay in place too.
void Street::Put(CityCell& cell, ObjectPtr object, Vector3 const& position, int headingTenths) {
    SetObjectState(*object, ObjectState::OwnMatrix);
    CellItem& item = items_.emplace_back();
    item.next = cell.movers;
    item.object = object.get();
    item.position = position;
    MatrixRotateY(Fixed::FromInt(headingTenths), item.orientation);
    cell.movers = &item;
    objects_.push_back(std::move(object));
}

// A house with a shop below and a smaller block on its roof, on a plot that replaces the ground.
void Street::Build(int row, int column) {
    CityCell& cell = CellAt(row, column);
    int const number = row * 7 + column * 13;
    // From 2 to 6 storeys, and 8 more for multiples of 11: number 33 gives 2 + 3 + 8 = 13 storeys
    // and a height of 224.
    int const storeys = 2 + number % 5 + (number % 11 == 0 ? 8 : 0);
    int const height = 16 + storeys * 16;

    Model plot;
    plot.vertices = {At(-32, 0, 32), At(32, 0, 32), At(32, 0, -32), At(-32, 0, -32)};
    plot.faces = {Textured(Face({0, 1, 2, 3}, 80 + 6), 17, PageTile(kGroundPage, kGrass))};
    plot.faces[0].flags |= FaceFlag::kFirstLayer;
    Stand(cell, CreateObject(plot));

    Model house = Box(0, 52, height, 52, 48 + 6);
    for (int side = 0; side < 4; ++side) {
        // The height is 16 * (storeys + 1), so each repeat of the wall tile is 16 units high.
        house.faces[side] =
            Textured(house.faces[side], kWallPolygon, PageTile(kHousePage, number % 8), 3, storeys + 1);
    }
    Stand(cell, CreateObject(house));

    // Two units wider and deeper than the house, which keeps its walls out of the planes of the
    // house walls.
    Model shop = Box(0, 54, 14, 54, 208 + 6);
    shop.faces.pop_back();  // the house stands on it
    for (int side = 0; side < 4; ++side)
        shop.faces[side] = Textured(shop.faces[side], kShopPolygon, kShopFront);
    Stand(cell, CreateObject(shop));

    Model tank = Box(0, 16, 12, 16, 176 + 8);
    for (Vector3& vertex : tank.vertices) vertex += At(number % 20 - 10, height, 8);
    Stand(cell, CreateObject(tank));
    cell.flags |= CityCell::kCoversGround;
}

// Cars, trees, lamps and wires along the roads.
void Street::Furnish(int row, int column) {
    CityCell& cell = CellAt(row, column);
    Vector3 const middle = At(cell.originX, 0, cell.originZ);
    int const number = row * 5 + column * 3;
    // Crossings stay empty; past this point exactly one of the two directions is a road.
    if (IsRoad(row) && IsRoad(column)) return;
    bool const alongZ = IsRoad(column);

    Model tree;
    tree.vertices = {At(alongZ ? 29 : 10, 14, alongZ ? 10 : 29), At(alongZ ? 39 : 20, 28, alongZ ? 10 : 29)};
    tree.faces = {Textured(Face({0, 1}, 80), kSpritePolygon, kTree)};
    tree.faces[0].flags |= FaceFlag::kSprite;
    tree.faces[0].corners[1].texture = {1_fx, 1_fx};
    Stand(cell, CreateObject(tree));

    Model lamp;
    int const x = alongZ ? -28 : 0, z = alongZ ? 0 : -28;
    // Foot, head and the far end of the wire, one tile of 64 units further on, where the next lamp
    // stands.
    lamp.vertices = {At(x, 0, z), At(x, 24, z), At(x + (alongZ ? 0 : 64), 22, z + (alongZ ? 64 : 0))};
    for (auto const& [from, to] : {std::pair(0, 1), {1, 2}}) {
        ModelFace line = Face({from, to}, 48 + 2);
        line.flags = FaceFlag::kDrawable | FaceFlag::kLine;
        line.polygonType = kLinePolygon;
        lamp.faces.push_back(line);
    }
    // A single corner at the head of the lamp. Its polygon type selects the callback for halos by
    // night or blinking by day.
    ModelFace light = Face({1}, daytime_ == Daytime::Night ? 8 : 249);
    light.flags = FaceFlag::kDrawable | FaceFlag::kPoint;
    light.polygonType = static_cast<int>(daytime_ == Daytime::Night ? PolygonCallback::LightHalos
                                                                    : PolygonCallback::BlinkingLights);
    lamp.faces.push_back(light);
    Stand(cell, CreateObject(lamp));

    if (number % 2) return;
    constexpr int kPaints[] = {96, 112, 128, 32, 192};
    Model car = Box(0, 12, 7, 26, kPaints[number % 5] + 8);
    car.flags |= ObjectFlag::kRelit;
    Model cabin = Box(0, 10, 5, 12, 144 + 4);
    // Taken before the cabin's vertices are appended: the cabin's corners count from 0 and must be
    // shifted by the number of vertices in the body.
    auto const firstVertex = static_cast<std::uint16_t>(car.vertices.size());
    for (Vector3 const& vertex : cabin.vertices) car.vertices.push_back(vertex + At(0, 7, -1));
    for (ModelFace face : cabin.faces) {
        for (ModelCorner& corner : face.corners) corner.vertex += firstVertex;
        car.faces.push_back(face);
    }
    Vector3 const lane = alongZ ? At(10, 1, number % 30 - 15) : At(number % 30 - 15, 1, 10);
    // Headings are in tenths of a degree: 900 turns the car along x, and the rest skews it by 0 to
    // 6 degrees. Number 44 gives 2 degrees.
    Put(cell, CreateObject(car), middle + lane, (alongZ ? 0 : 900) + number % 7 * 10);
}

void Street::Look(Frame& frame, Vector3 const& from, int headingTenths, int pitchTenths) {
    frame.pixels.resize(frame.width * frame.height);
    // What no tile covers shows the haze, the same colour in which the fog ends.
    std::fill(frame.pixels.begin(), frame.pixels.end(), daytime_ == Daytime::Night ? kNightHaze : kHaze);
    SetViewport(
        {.width = frame.width, .height = frame.height, .rowPitch = frame.width, .rows = frame.height});
    // Comes after the resize, which may move the pixels.
    SetFrameBuffer(frame.pixels.data());
    SetupViewFrustum();
    Matrix4 const turn =
        MakeRotationMatrix(Fixed::FromInt(headingTenths), Fixed::FromInt(pitchTenths), Angle());
    // The position is undone before the turn, so the camera becomes the origin of the view.
    SetCamera(from, MatrixCopyMoveLocal(turn, -from));
    for (CellItem& item : items_) PlaceObject(*item.object, {item.position, {}, item.orientation});

    // Every tile before those that it may hide.
    int const cameraRow = (Ground().CornerZ(0) - from.z).Floor() / 64;
    int const cameraColumn = (from.x - Ground().CornerX(0)).Floor() / 64;
    // Tiles point into movers_, so both lists are emptied together and rebuilt for each view.
    tiles_.clear();
    movers_.clear();
    for (int row = 0; row < kTiles; ++row) {
        for (int column = 0; column < kTiles; ++column) {
            Vector3 const seen = TransformDirection(
                At(CellAt(row, column).originX, 0, CellAt(row, column).originZ) - from, turn);
            // Judges a tile by its middle, with 100 units to spare, more than the 45 from the
            // middle to a corner. At a depth of 300 it admits up to 500 to either side.
            bool const inSight = seen.z > -100_fx && Abs(seen.x) * 0.8_fx < seen.z + 100_fx;
            if (!inSight) continue;
            int const ground = IsRoad(row)      ? (IsRoad(column) ? kCrossing : kRoadAlongX)
                               : IsRoad(column) ? kRoadAlongZ
                                                : kGrass;
            SceneTile& tile = tiles_.emplace_back();
            tile.cell = &CellAt(row, column);
            tile.cell->visitCounter = 1;
            for (CellItem const* item = tile.cell->movers; item; item = item->next)
                tile.movers = &movers_.emplace_back(SceneMover{.next = tile.movers, .item = item});
            tile.row = row;
            tile.column = column;
            tile.ground = GetTexture(*GameTextures(), PageTile(kGroundPage, ground));
            tile.groundColours[0] = tile.groundColours[1] = tile.ground->mainColour;
        }
    }
    // Distance in rows decides and distance in columns breaks ties: with the camera in row 10, row
    // 7 is drawn before row 8 whatever the columns. Sorting moves the tiles only, so their mover
    // chains stay valid.
    std::ranges::stable_sort(tiles_, std::greater{}, [&](SceneTile const& tile) {
        return std::pair(std::abs(tile.row - cameraRow), std::abs(tile.column - cameraColumn));
    });
    RenderScene(tiles_);
}

}  // namespace tarmavox
