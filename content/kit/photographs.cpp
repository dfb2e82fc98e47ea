/*
 * Renders the game's models into the small pictures of the tile kit. PhotographCity goes through
 * the tile codes, lets ModelsOf gather a scene by way of the game's city maps, and hands it to
 * Photograph for each zoom level. Photograph draws it several times too large in the game's
 * palette and averages squares of samples down to kit pixels. At the tiny level networks also get
 * ground beneath them, taken from shapes that the set must hold already.
 */
#include "content/kit/photographs.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/kit/diagrams.h"
#include "content/kit/kit_palette.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "content/sheet/view.h"
#include "game/formats/buildings.h"
#include "game/world/city_grids.h"
#include "game/world/tile_models.h"
#include "winkivra/engine/tile_painter.h"

namespace content {
namespace {

using tarmavox::Tile;

constexpr double kTileFeet = 64;
// Pixels of a picture along each side of a kit pixel, by zoom level.
constexpr int kSamples[3] = {8, 5, 3};
// The kit draws a level of land higher than its angle would have it.
constexpr double kStretch = 1.2247;

// Works on a copy, so that the next zoom level starts again from the unstretched model.
Model Stretched(Model scene) {
    for (Face& face : scene.faces) {
        for (Vec& point : face.points) point.y *= kStretch;
    }
    return scene;
}

// Starts at zero, so a scene that lies wholly below the ground counts as flat.
double HeightOf(Model const& scene) {
    double height = 0;
    for (Face const& face : scene.faces) {
        for (Vec const& point : face.points) height = std::max(height, point.y);
    }
    return height;
}

// The mean colour of a square of samples; transparent where most of them are.
std::uint8_t MeanColour(Picture const& picture, int left, int top, int samples, Surface surface) {
    constexpr int kFirstAsphalt = 48, kLastAsphalt = 63;
    Rgb sum{};
    int seen = 0, asphalt = 0;
    for (int y = top; y < top + samples; ++y) {
        for (int x = left; x < left + samples; ++x) {
            std::uint8_t const entry = picture.At(x, y);
            if (entry == kHole) continue;
            Rgb const colour = Palette()[entry];
            sum = {sum.red + colour.red, sum.green + colour.green, sum.blue + colour.blue};
            asphalt += entry >= kFirstAsphalt && entry <= kLastAsphalt;
            ++seen;
        }
    }
    // Half is enough to be seen: 32 of 64 samples, or 5 of 9. This also keeps the divisions below
    // from dividing by zero.
    if (2 * seen < samples * samples) return winkivra::kTransparent;
    constexpr std::uint8_t kRoadSurface = 161;
    // With nine samples seen, one that isn't asphalt is enough to fail: 80 is not above 81.
    // NearestInKit can't give this entry, as its search leaves 161 out.
    if (surface == Surface::kRoad && 10 * asphalt > 9 * seen) return kRoadSurface;
    return NearestInKit({sum.red / seen, sum.green / seen, sum.blue / seen});
}

// The models that the game puts on a tile of that code.
Model ModelsOf(int code, int zone) {
    constexpr Tile kCorner{2, 2};
    bool const isJunction = tarmavox::IsHighwayJunction(code);
    Model scene;
    for (Tile const of : {Tile{0, 0}, Tile{1, 0}, Tile{0, 1}, Tile{1, 1}}) {
        Tile const tile = kCorner + of;
        tarmavox::City().BuildMap[tile.x][tile.y] = static_cast<std::uint8_t>(code);
        tarmavox::City().ZoneMap[tile.x][tile.y] = static_cast<std::uint8_t>(zone);
        tarmavox::TilePiece const piece = tarmavox::PieceOfTile(tile);
        // The four tiles of a junction lie around the origin. The map's y runs against z, so tile
        // (0, 1) goes to (-32, 0, -32).
        Vec const place = isJunction ? Vec{kTileFeet * (of.x - .5), 0, kTileFeet * (.5 - of.y)} : Vec{};
        // The plot comes after the building that stands on it.
        for (int i = piece.modelCount - 1; i >= 0; --i)
            scene.Put(AllModels().Make(piece.models[i].id), place);
        if (!isJunction) break;
    }
    // Hidden faces must go before the scene is measured. They would add to its height, and a scene
    // of nothing else would not count as empty.
    std::erase_if(scene.faces, [](Face const& face) { return face.flags & tarmavox::FaceFlag::kHidden; });
    return scene;
}

bool IsRoad(int code) {
    return tarmavox::IsRoadTile(code) && !tarmavox::IsTunnelMouth(code);
}

}  // namespace

winkivra::Shape Photograph(Model const& model, int tiles, int zoomLevel, Surface surface) {
    Model const scene = Stretched(model);
    // Zoom levels 0, 1 and 2 make a tile 8, 16 and 32 pixels wide; kSamples has no entry beyond
    // them.
    int const samples = kSamples[zoomLevel], width = tiles * (8 << zoomLevel);
    // Seen cornerwise, a tile is as wide as its diagonal, about 90.5 feet. At level 0 a foot is
    // thus 8 / 90.5 = .088 pixels.
    double const pixelsToFoot = width / (std::numbers::sqrt2 * kTileFeet * tiles);
    // Looking down by 30 degrees shortens heights by the cosine and halves the depth of the
    // ground, hence width / 2 below.
    double const rise = std::cos(std::numbers::pi / 6) * pixelsToFoot;
    // A flat scene on one tile at level 2 gets 16 + 0 + 1 = 17 rows. Beyond 255 rows a scene loses
    // its top, not its foot.
    int const height = std::min(255, width / 2 + static_cast<int>(HeightOf(scene) * rise) + 1);

    View view(DayTextures(), width * samples, height * samples, kHole);
    // The nearest corner of the ground lies on the lowest row.
    double const middle = (height / 2. - width / 4.) / rise;
    // The ground's middle belongs width / 4 above the lowest row, the picture's middle at height /
    // 2. The camera aims higher by the difference, turned into feet.
    view.LookFrom({0, middle, 0, -45, 30, pixelsToFoot * samples, true});
    view.Draw(ToEngine(scene, 1), 0, 0, 0);

    platform::Surface picture(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            picture.Row(y)[x] = MeanColour(view.Result(), x * samples, y * samples, samples, surface);
        }
    }
    return winkivra::mEncodeShape(picture, winkivra::mDetermineShapeHeight(picture), 0, width);
}

// At the tiny zoom level the kit draws no ground below networks: their pictures bring it along.
winkivra::Shape OnGround(winkivra::cEditableTileSet const& set, int code, winkivra::Shape const& piece) {
    constexpr int kLand = 256, kWater = 270, kHalfTile = 4;  // pixels
    // A slope with code 32 takes ground 256 + 2 = 258.
    int const slope = tarmavox::IsSlopedRoad(code) ? code - 30 : 0;
    winkivra::Shape const& ground = set.mGetTile(tarmavox::IsBridge(code) ? kWater : kLand + slope);
    int const tiles = piece.width / ground.width;
    platform::Surface picture(piece.width, std::max(piece.height, tiles * ground.height));
    platform::Fill(picture, picture.Bounds(), winkivra::kTransparent);
    winkivra::ShapeDrawer const drawer(picture, picture.Bounds());
    for (int x = 0; x < tiles; ++x) {
        for (int y = 0; y < tiles; ++y) {
            // The order runs from the far corner to the near one, so nearer ground covers farther.
            // For two by two, tile (0, 0) has 4 rows below it and (1, 1) none.
            int const rowsBelow = (2 * tiles - 2 - x - y) * kHalfTile / 2;
            drawer.Draw(ground, (x - y + tiles - 1) * kHalfTile,
                        picture.Height() - ground.height - rowsBelow);
        }
    }
    drawer.Draw(piece, 0, picture.Height() - piece.height);
    return winkivra::mEncodeShape(picture, winkivra::mDetermineShapeHeight(picture), 0, picture.Width());
}

void PhotographCity(winkivra::cEditableTileSet& set) {
    auto const photograph = [&set](int code, int tiles, int zone) {
        Model const scene = ModelsOf(code, zone);
        // Without faces the set keeps the shape that it has.
        if (scene.faces.empty()) return;
        for (int zoom = 0; zoom <= winkivra::kLargeView; ++zoom) {
            auto picture = Photograph(scene, tiles, zoom, IsRoad(code) ? Surface::kRoad : Surface::kAny);
            // What is too thin to be seen keeps its diagram.
            if (picture.height <= 2) continue;
            // The ground comes after the test of the height, because with ground beneath it even a
            // picture too thin to be seen would pass.
            bool const isNetwork = winkivra::IsBetween(code, 29, 111);
            if (zoom == winkivra::kTinyView && isNetwork) picture = OnGround(set, code, picture);
            set.SetShape(winkivra::kShapeBank * zoom + code, std::move(picture));
        }
    };
    for (int code = 1; code < tarmavox::kFirstBuildingCode; ++code) {
        // Trees are passed over and keep their shapes in the set.
        if (winkivra::IsBetween(code, kFirstTrees, kLastTrees)) continue;
        photograph(code, winkivra::IsLargeHighwayPiece(code) ? 2 : 1, 0);
    }
    for (winkivra::EditableObject const& object : winkivra::G_tiles()) {
        // The upper bound keeps the code within the byte that the city's map has for it.
        if (!winkivra::IsBetween(object.tile, tarmavox::kFirstBuildingCode, 255)) continue;
        photograph(object.tile, tarmavox::GetTileFootprint(object.tile), object.zone);
    }
}

}  // namespace content
