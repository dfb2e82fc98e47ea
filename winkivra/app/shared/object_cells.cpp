/*
 * Draws one cell of an object list and finds the names of its object. A cell is built in layers:
 * the rendered shape, the green frame, the name over both, and the shadow outside the edge. Names
 * come from the object set or the loaded texts, whichever Translated picks.
 */
#include "winkivra/app/shared/object_cells.h"

#include "winkivra/app/shared/colors.h"
#include "winkivra/app/shared/pictures.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {
namespace {

constexpr QSize kCellSize{kListTileSide, kListTileSide};
// Long and short names alternate, hence the step of two: object 0 has 32001 and 32002, object 5
// has 32011 and 32012.
constexpr int kFirstLongName = 32001, kFirstShortName = 32002;

// In white with a shadow, on as many lines as it needs.
void WriteName(QPainter& painter, QRect const& cell, QString const& name) {
    constexpr int kLetterHeight = 10;
    QFont letters = painter.font();
    letters.setPixelSize(kLetterHeight);
    painter.save();
    painter.setFont(letters);
    // Keeps a long name inside its cell, and within any clip the painter already has.
    painter.setClipRect(cell, Qt::IntersectClip);
    painter.setPen(Qt::black);
    // One pixel right of the white copy and one below. Both rectangles are equally wide, so that
    // both copies break their lines at the same words.
    painter.drawText(QRectF(cell.adjusted(3, 1, 1, 0)), name);
    painter.setPen(Qt::white);
    painter.drawText(QRectF(cell.adjusted(2, 0, 0, 0)), name);
    painter.restore();
}

QString Translated(cEditableTileSet const& set, int object, int firstText, std::string const& name) {
    QString const translation = gKivraLoadString(firstText + 2 * object);
    return set.HasOwnName(object) || translation.isEmpty() ? FromWestern(name) : translation;
}

}  // namespace

QString LongNameOf(cEditableTileSet const& set, int object) {
    return Translated(set, object, kFirstLongName, set.mGetLongName(object));
}

QString ShortNameOf(cEditableTileSet const& set, int object) {
    return Translated(set, object, kFirstShortName, set.mGetShortName(object));
}

void mDrawDropShadow(QPainter& painter, QRect const& rect) {
    QColor const shade(0, 0, 0, 110);
    QRect const shadow = rect.translated(kShadowWidth, kShadowWidth);
    // Taking the rectangle out leaves a strip on the right and one below. The parts of a region
    // don't overlap, so the translucent shade is nowhere laid on twice.
    for (QRect const& part : QRegion(shadow) - rect) painter.fillRect(part, shade);
}

void DrawObjectCell(QPainter& painter, QPoint at, cEditableTileSet const& set, int object, int frameWidth) {
    platform::Surface picture(kListTileSide, kListTileSide);
    set.mRenderShapeToTile(picture, object);
    DrawPicture(painter, at, picture);
    QRect const cell(at, kCellSize);
    // A frame width of 0 leaves no parts, and so no frame.
    for (QRect const& part : QRegion(cell) - cell.adjusted(frameWidth, frameWidth, -frameWidth, -frameWidth))
        painter.fillRect(part, Qt::green);
    WriteName(painter, cell, ShortNameOf(set, object));
    mDrawDropShadow(painter, cell);
}

void DrawEmptyCell(QPainter& painter, QPoint at) {
    // Made at the first call and shared by all empty cells after it.
    static platform::Surface const empty = GroundPicture(kListTileSide, kListTileSide, {14, 15, 13});
    DrawPicture(painter, at, empty);
    mDrawDropShadow(painter, {at, kCellSize});
}

// A count that looks like such a colour costs no more than a needless repaint.
bool HasMovingColors(cEditableTileSet const& set, int object) {
    return std::ranges::any_of(set.mGetTile(kShapeBank + G_tiles()[object].tile).runs, IsCycling);
}

}  // namespace winkivra
