/*
 * Exchanges pictures with the system clipboard. Outgoing pictures take their colour table along,
 * with the transparent entry made see-through. Incoming ones are cut to the drawing's size; if
 * their table is the kit's own, the pixel values are taken over as they are, otherwise each pixel
 * gets the nearest colour that doesn't move.
 */
#include "winkivra/app/painter/clipboard.h"

#include <QClipboard>
#include <QMimeData>

#include "winkivra/app/painter/document/color_cells.h"
#include "winkivra/app/shared/colors.h"
#include "winkivra/app/shared/pictures.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/shape.h"

namespace winkivra {
namespace {

// The moving entries may have any colour.
bool HasKitColors(QImage const& image) {
    if (image.format() != QImage::Format_Indexed8 || image.colorCount() != 256) return false;
    QList<QRgb> const own = ToColorTable(KitPalette());
    for (int entry = 0; entry < 256; ++entry) {
        // The transparent entry is left out as well, since PutOnClipboard changes its alpha and
        // the picture would not be known again.
        if (!IsCycling(entry) && entry != kTransparent && image.color(entry) != own[entry]) return false;
    }
    return true;
}

// Of the picker's, but not the road's: traffic would drive on it.
std::uint8_t NearestStillColor(QRgb color) {
    constexpr int kRoad = 161;
    if (qAlpha(color) < 128) return kTransparent;
    platform::Palette const& palette = KitPalette();
    std::uint8_t nearest = 0;
    int least = std::numeric_limits<int>::max();
    for (std::uint8_t const entry : std::span(CellColors()).first(kStillColors)) {
        int const red = palette[entry].red - qRed(color), green = palette[entry].green - qGreen(color),
                  blue = palette[entry].blue - qBlue(color);
        // Green counts most and blue least: a difference of 10 gives 400 in green, 300 in red and
        // 200 in blue. The largest possible sum, 9 * 255 * 255, is far within an int.
        int const distance = 3 * red * red + 4 * green * green + 2 * blue * blue;
        // At equal distance the earlier entry of the picker stays.
        if (distance >= least || entry == kRoad) continue;
        least = distance;
        nearest = entry;
    }
    return nearest;
}

}  // namespace

void PutOnClipboard(platform::Surface const& picture, platform::Palette const& colors) {
    QList<QRgb> table = ToColorTable(colors);
    // Clears the alpha and keeps the colour. If the table isn't recognised on the way back,
    // NearestStillColor still finds these pixels transparent.
    table[kTransparent] &= RGB_MASK;
    QApplication::clipboard()->setImage(ToImage(picture, table));
}

bool CeEditPaste() {
    QMimeData const* const offer = QApplication::clipboard()->mimeData();
    // Looks only at what is on offer. TakeFromClipboard may still come back empty if the picture
    // can't be had.
    return offer && offer->hasImage();
}

std::optional<platform::Surface> TakeFromClipboard() {
    QImage image = QApplication::clipboard()->image();
    if (image.isNull()) return std::nullopt;
    // Cut before the conversion, so a huge picture costs no more than a drawing. A smaller one
    // keeps its size.
    image = image.copy(image.rect() & QRect(0, 0, kDrawingWidth, kDrawingHeight));
    // Matching by colour could never give back a moving entry, so a picture of the kit's own has
    // to keep its indices.
    bool const keepsIndices = HasKitColors(image);
    if (!keepsIndices) image.convertTo(QImage::Format_ARGB32);
    platform::Surface picture(image.width(), image.height());
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            picture.Row(y)[x] =
                keepsIndices ? image.constScanLine(y)[x] : NearestStillColor(image.pixel(x, y));
    }
    return picture;
}

}  // namespace winkivra
