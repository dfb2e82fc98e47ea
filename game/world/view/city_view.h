// The part of the world around the camera, and drawing it.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

// After a new world has been built.
void ResetCityView();
// After the viewer has been put elsewhere: no house stays away for what it hid there.
void LookAnewForHousesInTheWay();

// How far one sees: the far clip, the fog before it, and the distance from which textures are left out.
// To be called after each change of the ground grid's size and between day and night.
void SetViewDistance(Fixed distance);
// The distance that goes with the ground grid.
Fixed ViewDistanceOfGround();

// Lets the water move and the view grow with the camera's height. Once per step of the world, after the
// camera has moved.
void UpdateViewWindow(Fixed elapsed);
// Looks around from where the engine's camera stands. Before every picture.
void BuildVisibleCellList();

struct CityViewer {
    CellItem const* playerCar = nullptr;  // or the one that he follows: its body; never left out
    bool driving = false;
    bool seated = false;  // in that car; else no tree or house hides it
};
// Draws the tiles that were found.
void DrawCityCells(CityViewer const& viewer);

}  // namespace tarmavox
