// Glyphs, icons and cursors are drawn by code on a square of 32 units, and so are sharp at any size.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

inline constexpr int kGlyphSide = 32;

// The painter comes with smoothing on and a round pen of ink, so that every filled shape has an outline, and
// stands out on a light desktop and on a dark one.
using Glyph = std::function<void(QPainter&)>;

namespace hue {
inline constexpr QColor kInk{34, 32, 44}, kCream{246, 236, 208}, kWhite{255, 255, 255}, kGrey{150, 152, 160};
inline constexpr QColor kAsphalt{84, 86, 98}, kEarth{166, 116, 66}, kSky{84, 170, 236},
    kTangerine{244, 132, 40};
// The five bars.
inline constexpr QColor kYellow{250, 204, 40}, kTeal{30, 180, 172}, kGreen{92, 184, 60},
    kViolet{146, 92, 204}, kRed{226, 58, 50};
inline constexpr QColor kBars[] = {kYellow, kTeal, kGreen, kViolet, kRed};
}  // namespace hue

void DrawGlyph(QPainter& painter, QRectF const& square, Glyph const& glyph);
QIcon GlyphIcon(Glyph glyph);
QCursor GlyphCursor(Glyph const& glyph, QPoint hotSpot);

// For use inside a glyph.
void Polygon(QPainter& painter, QColor fill, std::initializer_list<QPointF> corners);
void Box(QPainter& painter, QColor fill, QRectF const& box, double rounding = 0);
void Disc(QPainter& painter, QColor fill, QPointF centre, double radius);
void Stroke(QPainter& painter, QColor color, double width, std::initializer_list<QPointF> points);
// A small arrow for cursors.
void Pointer(QPainter& painter, QPointF tip);

}  // namespace winkivra
