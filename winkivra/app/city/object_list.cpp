/*
 * Shows one group of objects as a row of pictures with a scroll bar, each step of which moves by a
 * full row of eight. A change of group or of the working set renders the group's pictures into a
 * cache, and painting takes them from there. The row is a plain widget: its painting and mouse
 * input are handled in the event filter, where a click is turned into an object number for the
 * callback.
 */
#include "winkivra/app/city/object_list.h"

#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/object_cells.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {

TPlaceTileListDlg::TPlaceTileListDlg(QWidget& area, std::function<void(int)> onPick)
    : FloatingPanel(area, CloseBox::kNone), onPick_(std::move(onPick)) {
    row_->setObjectName("objects");
    row_->setFixedSize(kPerRow * kPictureSide, kPictureSide);
    row_->installEventFilter(this);
    scrollBar_->setPageStep(1);
    connect(scrollBar_, &QScrollBar::valueChanged, row_, qOverload<>(&QWidget::update));

    auto* const contents = new QWidget;
    auto* const layout = new QHBoxLayout(contents);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(row_);
    layout->addWidget(scrollBar_);
    SetContents(contents);
}

void TPlaceTileListDlg::m_changeTileSet(int group) {
    // The same group again keeps the scroll position.
    if (mGroup.first == G_zones[group].first && mGroup.count == G_zones[group].count) return;
    mGroup = G_zones[group];
    // Scroll values count rows: 8 objects give (8 - 1) / 8 = 0, so nothing to scroll, and 9 give
    // 1.
    scrollBar_->setRange(0, (mGroup.count - 1) / kPerRow);
    scrollBar_->setValue(0);
    // Until this call mGroup has the new count and mPictures the old one. The scroll bar's
    // update() merely schedules a paint, so none comes in between.
    ShowWorkingSet();
}

void TPlaceTileListDlg::ShowWorkingSet() {
    cEditableTileSet const& set = gKivraApplication->mWorkingSet;
    mPictures.assign(mGroup.count, platform::Surface(kPictureSide, kPictureSide));
    for (int place = 0; place < mGroup.count; ++place)
        set.mRenderShapeToTile(mPictures[place], mGroup.first + place);
    if (mChosenObject >= 0) SetCaption(LongNameOf(set, mChosenObject));
    row_->update();
}

bool TPlaceTileListDlg::eventFilter(QObject* watched, QEvent* event) {
    if (watched != row_) return FloatingPanel::eventFilter(watched, event);
    switch (event->type()) {
        case QEvent::Paint:
            PaintRow();
            return true;
        case QEvent::MouseButtonPress:
            Pick(static_cast<QMouseEvent*>(event)->pos().x() / kPictureSide);
            return true;
        case QEvent::Wheel:
            return QApplication::sendEvent(scrollBar_, event);
        case QEvent::MouseButtonDblClick:
        case QEvent::MouseMove:
            return true;  // or the panel would follow
        default:
            return false;
    }
}

void TPlaceTileListDlg::PaintRow() {
    QPainter painter(row_);
    for (int column = 0; column < kPerRow; ++column) {
        int const place = PlaceOf(column);
        QRect const cell(column * kPictureSide, 0, kPictureSide, kPictureSide);
        if (place < mGroup.count) {
            DrawPicture(painter, cell.topLeft(), mPictures[place]);
        } else {
            DrawEmptyCell(painter, cell.topLeft());
        }
        // The chosen object is kept when the group changes, so its frame is back when its group
        // is.
        if (place >= mGroup.count || mGroup.first + place != mChosenObject) continue;
        painter.setPen(QPen(Qt::green, 2, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        // A pen 2 wide reaches 1 to either side of its line, so the inset of 1 keeps the frame
        // inside its cell.
        painter.drawRect(cell.adjusted(1, 1, -1, -1));
    }
}

void TPlaceTileListDlg::Pick(int column) {
    if (PlaceOf(column) >= mGroup.count) return gKivraApplication->mKivraSound(kSoundRefused);
    // With the bar at 2 and a click in column 3, the place is 2 * 8 + 3 = 19, counted from the
    // group's first object.
    mChosenObject = mGroup.first + PlaceOf(column);
    ShowWorkingSet();
    onPick_(mChosenObject);
    gKivraApplication->mKivraSound(kSoundClick);
}

}  // namespace winkivra
