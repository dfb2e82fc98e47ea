// All drawers by name. Which one paints what is said in drawer_tables.cpp.
#pragma once

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

// One colour, or a palette index that runs from corner to corner.
void FlatDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedFlatDrawer(DrawView const& view, PolygonHeader const& polygon);
void DitheredGouraudDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedDitheredGouraudDrawer(DrawView const& view, PolygonHeader const& polygon);

// Textures without perspective. "Tiled" ones repeat.
void AffineTextureDrawer(DrawView const& view, PolygonHeader const& polygon);
void SkinDrawer(DrawView const& view, PolygonHeader const& polygon);
void TiledTextureDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedTextureDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedTiledTextureDrawer(DrawView const& view, PolygonHeader const& polygon);

// Textures in perspective: "fine" ones are exact every 16 pixels, the others every 32, the edge ones only at
// the ends of each row.
void FinePerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon);
void PerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon);
void FinePerspectiveTiledDrawer(DrawView const& view, PolygonHeader const& polygon);
void PerspectiveTiledDrawer(DrawView const& view, PolygonHeader const& polygon);
void EdgePerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon);

// Upright walls, column by column. Their textures lie on their side: a stored row is a column of the wall.
void ColumnQuadDrawer(DrawView const& view, PolygonHeader const& polygon);
void KeyedColumnQuadDrawer(DrawView const& view, PolygonHeader const& polygon);
void ColumnPolygonDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedColumnDrawer(DrawView const& view, PolygonHeader const& polygon);
void KeyedFoggedColumnDrawer(DrawView const& view, PolygonHeader const& polygon);

void SpriteDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedSpriteDrawer(DrawView const& view, PolygonHeader const& polygon);
// Cows and people, which have no light of their own.
void SkinSpriteDrawer(DrawView const& view, PolygonHeader const& polygon);
void FoggedSkinSpriteDrawer(DrawView const& view, PolygonHeader const& polygon);

void LineDrawer(DrawView const& view, PolygonHeader const& polygon);
void FlashingLineDrawer(DrawView const& view, PolygonHeader const& polygon);
void RemapPolygonDrawer(DrawView const& view, PolygonHeader const& polygon);

// What is left of a column quad that was cut at the view's edge and is no upright wall any more: rows, as
// exact as its columns were.
enum class Texel0 { Shown, Transparent };
void DrawCutWall(DrawView const& view, PolygonHeader const& polygon, Texel0 texel0);

}  // namespace tarmavox
