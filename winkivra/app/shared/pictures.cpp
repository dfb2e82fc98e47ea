/*
 * Turns indexed pixels into Qt pictures. DrawPicture cuts the picture down to the wanted part,
 * looks up each index in the application's present colours and lets the painter enlarge the
 * result; ToImage keeps the indices and attaches a colour table instead.
 */
#include "winkivra/app/shared/pictures.h"

#include "winkivra/app/frame/application.h"

namespace winkivra {

void DrawPicture(QPainter& painter, QPoint at, platform::Surface const& picture, int zoom, Backing backing,
                 std::optional<QRect> wanted) {
    platform::Rect area = picture.Bounds();
    if (wanted) {
        QRect const part = wanted->translated(-at);
        // QRect's right and bottom are inclusive, those of the platform's Rect are not, hence the
        // + 1. At zoom 2, window columns 5 to 8 become 2 to 5, which is pixels 2, 3 and 4.
        area = area.Cut(
            {part.left() / zoom, part.top() / zoom, part.right() / zoom + 1, part.bottom() / zoom + 1});
    }
    if (area.Empty()) return;

    std::array<QRgb, 256> colors;
    std::ranges::copy(gKivraApplication->mColors.Table(), colors.begin());
    bool const isOpaque = backing == Backing::kOpaque;
    if (!isOpaque) colors[kTransparent] = 0;

    // In bands that stay in the processor's cache on their way to the window.
    constexpr int kBandRows = 32;
    QImage band(area.Width(), std::min(kBandRows, area.Height()),
                isOpaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    // Enlarged pixels keep their hard edges.
    painter.setRenderHint(QPainter::SmoothPixmapTransform, false);
    for (int top = area.top; top < area.bottom; top += kBandRows) {
        // The last band may be shorter: 70 rows go out as 32, 32 and 6.
        int const rows = std::min(kBandRows, area.bottom - top);
        for (int y = 0; y < rows; ++y) {
            std::uint8_t const* const from = picture.Row(top + y) + area.left;
            std::transform(from, from + area.Width(), reinterpret_cast<QRgb*>(band.scanLine(y)),
                           [&colors](std::uint8_t index) { return colors[index]; });
        }
        painter.drawImage(QRect(at + QPoint(area.left, top) * zoom, QSize(area.Width(), rows) * zoom), band,
                          QRect(0, 0, area.Width(), rows));
    }
}

QImage ToImage(platform::Surface const& picture, QList<QRgb> const& colors) {
    QImage image(picture.Width(), picture.Height(), QImage::Format_Indexed8);
    image.setColorTable(colors);
    // Copied row by row, since QImage pads its lines to four bytes.
    for (int y = 0; y < picture.Height(); ++y)
        std::copy_n(picture.Row(y), picture.Width(), image.scanLine(y));
    return image;
}

}  // namespace winkivra
