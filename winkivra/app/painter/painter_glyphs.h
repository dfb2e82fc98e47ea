// The painter's buttons, cursors and icon.
#pragma once

#include "winkivra/app/shared/glyphs.h"

namespace winkivra::glyph {

// The working end of these lies at kToolTip.
void Brush(QPainter& p);
void Eraser(QPainter& p);
inline constexpr QPoint kToolTip{3, 28};

void Line(QPainter& p);
// Figures are drawn with the painter's brush: hollow unless Filled gives them one.
void Diamond(QPainter& p);
void WestWall(QPainter& p);
void EastWall(QPainter& p);
void Circle(QPainter& p);
void Square(QPainter& p);
Glyph Filled(Glyph figure);

void Bucket(QPainter& p);
void Eyedropper(QPainter& p);
void SmallerDrawing(QPainter& p);
void LargerDrawing(QPainter& p);
void Copy(QPainter& p);
void Paste(QPainter& p);
Glyph Pen(int pen);

void Cross(QPainter& p);
void PasteCorner(QPainter& p);
void PainterIcon(QPainter& p);

// The mover has them too.
void ArrowUp(QPainter& p);
void ArrowDown(QPainter& p);

}  // namespace winkivra::glyph
