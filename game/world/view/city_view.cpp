/*
 * Keeps the drawn part of the city in step with the camera, through one state that the functions
 * here share. ResetCityView comes first in each world. UpdateViewWindow then runs once per step,
 * for the water and the size of the ground grid; before each picture BuildVisibleCellList records
 * the eye and lists the tiles, which DrawCityCells draws. The grid's size settles how far one
 * sees, so the view distance is set after each change of it.
 */
#include "game/world/view/city_view.h"

#include <algorithm>

#include "game/base/step.h"
#include "game/engine/glade.h"
#include "game/engine/ground_grid.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/engine/textures/texture.h"
#include "game/engine/view.h"
#include "game/world/land/terrain.h"
#include "game/world/view/city_scene.h"
#include "game/world/view/houses_in_the_way.h"
#include "game/world/world_settings.h"

namespace tarmavox {
namespace {

constexpr int kGroundSide = 25;
constexpr int kSmallGroundSide = 17;
// SightOrder has room for the states of 61 by 61 tiles; a wider grid would run past them.
constexpr int kLargestGroundSide = 61;
constexpr int kWaterPictures = 5;

CityViewState view;
CityScene scene;
HousesInTheWay housesInTheWay;

// The ground grid follows the camera tile by tile.
void CopyGroundWindow(Tile camera) {
    GroundGrid& ground = Ground();
    GroundPoint const centre = TileCentre(camera);
    ground.position = {centre.x - 32_fx, Fixed(), centre.z + 32_fx};
    Tile const first = camera + Tile{-(ground.size / 2), -(ground.size / 2)};
    // Heights belong to the corners of tiles, so 25 tiles take 26 in each direction.
    for (int row = 0; row <= ground.size; ++row) {
        for (int column = 0; column <= ground.size; ++column) {
            ground.Height(row, column) = Fixed::FromInt(Land().Height(first.x + column, first.y + row));
        }
    }
    view.filledFor = camera;
    view.filledSide = ground.size;
}

// More ground is drawn from high up; only when the camera keeps rising or falling, so that it doesn't
// flicker.
void FitGroundToHeight(int height, int rise) {
    view.risingSteps = rise > 0 ? view.risingSteps + 1 : 0;
    view.fallingSteps = rise < 0 ? view.fallingSteps + 1 : 0;
    // At height 200 this is 2 * 5 + 17 = 27 tiles, and from 880 up it stays at 61. The side is
    // odd, so that the camera's tile lies in the middle.
    int const side = std::clamp(2 * (height / 40) + kSmallGroundSide, kSmallGroundSide, kLargestGroundSide);
    if (side == Ground().size || std::max(view.risingSteps, view.fallingSteps) <= 10) return;
    view.risingSteps = view.fallingSteps = 0;
    SetGroundGridSize(side);
    SetViewDistance(ViewDistanceOfGround());
}

int HeightAboveGround(Vector3 const& position) {
    Tile const tile = WorldToTile(position);
    return std::max(0, position.y.Floor() - Land().Height(tile.x, tile.y));
}

}  // namespace

void ResetCityView() {
    view = CityViewState();
    housesInTheWay.Forget();
    scene.Prepare();
    SetGroundDrawn(!CitySettings().simpleCells);
    SetGroundGridSize(CitySettings().growingView ? kSmallGroundSide : kGroundSide);
    SetViewDistance(ViewDistanceOfGround());
}

void LookAnewForHousesInTheWay() {
    housesInTheWay.LookAnew();
}

Fixed ViewDistanceOfGround() {
    // Ends three tiles short of the grid's edge: with a side of 25 one sees 12 - 3 = 9 tiles far.
    return kTileSize * (Ground().size / 2 - 3);
}

void SetViewDistance(Fixed distance) {
    constexpr int kDayFog = 1, kNightFog = 41;  // textures of 256 colours a row
    Fixed const fogBand = distance / 100_fx * 15_fx;
    SetFarClip(distance);
    SetFogDistance(distance);
    // At a distance of 1000 the fog band is 150, and the flat colours begin at 700; in short views
    // they begin at 600.
    SetFlatColourDepth(Max(distance - fogBand * 2, 600_fx));
    TextureLibrary* const textures = GameTextures();
    Texture const* const fog =
        textures ? GetTexture(*textures, CitySettings().night ? kNightFog : kDayFog) : nullptr;
    if (!fog) return;
    std::size_t const size = static_cast<std::size_t>(fog->width) * fog->height;
    SetFog({fog->texels, size}, distance - fogBand, fogBand + 1_fx);
}

void UpdateViewWindow(Fixed elapsed) {
    int const height = HeightAboveGround(View().cameraPosition);
    if (CitySettings().growingView) FitGroundToHeight(height, height - view.heightAtStep);
    view.heightAtStep = height;
    ++view.step;

    view.sinceWaterPicture += elapsed;
    if (view.sinceWaterPicture >= kStepSeconds) {
        view.sinceWaterPicture = Fixed();
        view.waterPicture = (view.waterPicture + 1) % kWaterPictures;
    }
    // The eye is still that of the last picture. If the camera has entered another tile since,
    // BuildVisibleCellList copies the ground once more.
    if (AnimateWater(elapsed)) CopyGroundWindow(view.eye.CameraTile());
}

void BuildVisibleCellList() {
    Matrix4 const& camera = View().cameraMatrix;
    view.eye.position = View().cameraPosition;
    view.eye.direction = {camera.m[2][0], camera.m[2][1], camera.m[2][2]};
    view.eye.heightAboveGround = HeightAboveGround(view.eye.position);
    view.eye.windowSide = Ground().size;
    Tile const tile = view.eye.CameraTile();
    if (tile != view.filledFor || Ground().size != view.filledSide) CopyGroundWindow(tile);
    ListVisibleTiles(view.eye, view.tiles);
}

void DrawCityCells(CityViewer const& viewer) {
    bool const looksAtCar = viewer.playerCar && !viewer.seated;
    SceneGlade().Open(view.eye.position, looksAtCar ? viewer.playerCar->position : view.eye.position);
    // Before LeaveOut, which drops houses from its list without clearing their cells, and also
    // when nobody looks at a car from outside: otherwise houses would stay away.
    housesInTheWay.PutBack();
    if (looksAtCar) housesInTheWay.LeaveOut(view.eye.position, viewer.playerCar->position, view.step);
    RenderScene(scene.Compose(view, viewer));
}

}  // namespace tarmavox
