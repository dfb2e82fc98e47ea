// Brings pictures of pixels to the screen: in the kit's present colours, enlarged by whole numbers.
#pragma once

#include "platform/surface.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

enum class Backing { kOpaque, kSeeThrough };  // whether the transparent index is left out

// The picture's upper left corner comes to `at`. Only what lies in `wanted`, the rectangle of a paint event,
// is turned into colours.
void DrawPicture(QPainter& painter, QPoint at, platform::Surface const& picture, int zoom = 1,
                 Backing backing = Backing::kOpaque, std::optional<QRect> wanted = {});

// An indexed copy.
QImage ToImage(platform::Surface const& picture, QList<QRgb> const& colors);

inline QRect ToQt(platform::Rect const& r) {
    return {r.left, r.top, r.Width(), r.Height()};
}
inline QPoint ToQt(platform::Point p) {
    return {p.x, p.y};
}
inline platform::Rect FromQt(QRect const& r) {
    return platform::Rect::Sized(r.x(), r.y(), r.width(), r.height());
}
inline platform::Point FromQt(QPoint p) {
    return {p.x(), p.y()};
}

}  // namespace winkivra
