// The small pictures of objects, with their names, that the painter and the mover lay out in rows.
#pragma once

#include "winkivra/app/shared/qt.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

// The set's own name for the object, or else the language module's, or else the English one.
QString LongNameOf(cEditableTileSet const& set, int object);
QString ShortNameOf(cEditableTileSet const& set, int object);

inline constexpr int kShadowWidth = 3;
// To the right of the rectangle and below it.
void mDrawDropShadow(QPainter& painter, QRect const& rect);

// `frameWidth` pixels of green lie inside its edge.
void DrawObjectCell(QPainter& painter, QPoint at, cEditableTileSet const& set, int object,
                    int frameWidth = 0);
void DrawEmptyCell(QPainter& painter, QPoint at);
// Whether its cell has to be painted again when the colours move.
bool HasMovingColors(cEditableTileSet const& set, int object);

}  // namespace winkivra
