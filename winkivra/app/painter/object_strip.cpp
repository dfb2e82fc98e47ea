/*
 * Shows eight objects of a group at a time and reports a click on one of them through the callback
 * given to the constructor. Painting and clicking both go through ObjectIn and SlotRect, so what
 * is drawn in a slot is what a click there chooses. The strip keeps no selection: it reads the
 * framed object from the canvas at each paint, and so must be told to repaint when that changes.
 */
#include "winkivra/app/painter/object_strip.h"

#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/object_cells.h"

namespace winkivra {
namespace {

constexpr int kSlots = 8, kPitch = 74;

}  // namespace

ObjectStrip::ObjectStrip(Canvas const& canvas, std::function<void(int)> choose)
    : canvas_(canvas), choose_(std::move(choose)) {
    setFixedSize(kSlots * kPitch, kListTileSide + kShadowWidth);
}

void ObjectStrip::ShowGroup(int group) {
    group_ = G_zones[group];
    mPage = 0;
    update();
}

bool ObjectStrip::TurnPage(int pages) {
    // With 20 objects the pages are 0 to 2: page 2 starts at 16, while page 3 would start at 24
    // and is refused. An empty group refuses every turn.
    if (mPage + pages < 0 || (mPage + pages) * kSlots >= group_.count) return false;
    mPage += pages;
    update();
    return true;
}

QRect ObjectStrip::SlotRect(int slot) {
    return {slot * kPitch, 0, kListTileSide, kListTileSide};
}

std::optional<int> ObjectStrip::ObjectIn(int slot) const {
    int const place = mPage * kSlots + slot;
    return place < group_.count ? std::optional(group_.first + place) : std::nullopt;
}

void ObjectStrip::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    mShowButtons(painter, canvas_.Object());
}

void ObjectStrip::mShowButtons(QPainter& painter, int framedObject) const {
    for (int slot = 0; slot < kSlots; ++slot) {
        QPoint const at = SlotRect(slot).topLeft();
        if (auto const object = ObjectIn(slot))
            DrawObjectCell(painter, at, gKivraApplication->mWorkingSet, *object,
                           object == framedObject ? 2 : 0);
        else
            DrawEmptyCell(painter, at);
    }
}

void ObjectStrip::mousePressEvent(QMouseEvent* event) {
    // Dividing by the pitch also assigns the gap beside a cell to a slot; the test against
    // SlotRect then drops clicks in that gap or in the shadow.
    int const slot = event->pos().x() / kPitch;
    auto const object = ObjectIn(slot);
    if (event->button() == Qt::LeftButton && object && SlotRect(slot).contains(event->pos()))
        choose_(*object);
}

}  // namespace winkivra
