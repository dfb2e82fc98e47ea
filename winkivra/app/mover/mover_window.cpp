/*
 * Builds the mover's window from two panes and a rail of arrows, and carries out the copying. Both
 * panes share one selection, which the source pane changes and the working pane only shows; group,
 * scrolling and colour changes are passed to both, so that they stay side by side. A drop, the
 * command for the selected objects and the one for a whole group all end in mTransferSelected,
 * after a question to the user.
 */
#include "winkivra/app/mover/mover_window.h"

#include <numeric>

#include "texts/kit/frame.h"
#include "texts/kit/mover.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/mover/confirm_copy_dialog.h"
#include "winkivra/app/mover/fittings.h"
#include "winkivra/app/mover/show_tile_window.h"
#include "winkivra/app/painter/painter_glyphs.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/tool_box.h"

namespace winkivra {

// The working pane is declared, and so made, before the source pane, which takes it as its
// partner. Swapping the two members would hand over a pointer that isn't set yet.
winkivraMoverWindow::winkivraMoverWindow(winkivraMDIClient& client)
    : winkivraMDIChild(client, text::kMoverTitle, MenuId::kMover, HelpContext::kMover),
      mWorkingView(new cShowTileWindow(gKivraApplication->mWorkingSet, selection_)),
      mSourceView(new PickFromPane(gKivraApplication->mSourceSet, selection_, *mWorkingView,
                                   [this] { mMoveSelected(); })) {
    setWindowIcon(GlyphIcon(MoverIcon));
    mSourceView->setObjectName("source");
    mWorkingView->setObjectName("working");
    auto* const panes = new QVBoxLayout;
    panes->addWidget(new CaptionPlate(text::kSourceObjectSet, gKivraApplication->mSourceSet), 0,
                     Qt::AlignHCenter);
    panes->addWidget(mSourceView, 1);
    panes->addWidget(new CaptionPlate(text::kWorkingObjectSet, gKivraApplication->mWorkingSet), 0,
                     Qt::AlignHCenter);
    // Both panes go into the same layout of the wall and so get the same parent, which
    // PickFromPane needs to tell whether the mouse is over its partner.
    panes->addWidget(mWorkingView, 1);

    auto* const wall = new WorkshopWall;
    wall->setMinimumSize(512, 256);
    auto* const layout = new QHBoxLayout(wall);
    layout->addLayout(panes, 1);
    layout->addLayout(mMoveButtons());
    setWidget(wall);

    mClient.Offer(CommandId::mMoverMoveSelected, {[this] { mMoveSelected(); }});
    mClient.Offer(CommandId::mMoverMoveAll, {[this] { mMoveAll(); }});
}

// The rail reaches from the middle of one pane to that of the other.
QLayout* winkivraMoverWindow::mMoveButtons() {
    auto* const rail = new QVBoxLayout;
    // The stretches 1, 2 and 1 give the rail the middle half of the height, from about a quarter
    // to three quarters.
    rail->addStretch(1);
    rail->addWidget(new ArrowRail(NewArrow(kRowUp), NewArrow(kRowDown)), 2);
    rail->addStretch(1);
    return rail;
}

QWidget* winkivraMoverWindow::NewArrow(MoverButton button) {
    bool const isUp = button == kRowUp;
    auto* const box = new cKivraToolBox(1);
    box->Add(button, isUp ? glyph::ArrowUp : glyph::ArrowDown, isUp ? text::kOneRowUp : text::kOneRowDown,
             [=, this] {
                 Scroll(isUp ? -1 : 1);
                 gKivraApplication->mKivraSound(kSoundClick);
             });
    return box;
}

void winkivraMoverWindow::mSelectSet(int group) {
    mSelectedSet = group;
    for (cShowTileWindow* const pane : {mSourceView, mWorkingView}) pane->mSelectSet(group);
}

void winkivraMoverWindow::Scroll(int rows) {
    for (cShowTileWindow* const pane : {mSourceView, mWorkingView}) pane->mScroll(rows);
}

void winkivraMoverWindow::wheelEvent(QWheelEvent* event) {
    // Fine wheels send less than a notch at a time, so the turns are added up. With 120 to a
    // notch, -180 scrolls one row down and leaves -60 for the next event. Division and remainder
    // both round towards zero, so nothing is lost in either direction.
    wheelTurn_ += event->angleDelta().y();
    Scroll(-wheelTurn_ / QWheelEvent::DefaultDeltasPerStep);
    wheelTurn_ %= QWheelEvent::DefaultDeltasPerStep;
}

void winkivraMoverWindow::ColorsChanged() {
    for (cShowTileWindow* const pane : {mSourceView, mWorkingView}) pane->RepaintMovingColors();
}

void winkivraMoverWindow::mMoveSelected() {
    // The selection may hold objects of groups that aren't on view. They are copied too, and the
    // dialog lists them.
    if (mConfirmTransfer()) mTransferSelected(selection_.Objects());
}

bool winkivraMoverWindow::mConfirmTransfer() {
    return cConfirmCopyDialog(this, selection_.Objects()).exec() == QDialog::Accepted;
}

void winkivraMoverWindow::mMoveAll() {
    if (gKivraMessage(text::kAskCopyGroup, {}, QMessageBox::Yes | QMessageBox::No) != QMessageBox::Yes)
        return;
    // A group is a run of consecutive object numbers: with first 20 and count 3 this gives 20, 21
    // and 22. The selection plays no part here.
    std::vector<int> objects(G_zones[mSelectedSet].count);
    std::iota(objects.begin(), objects.end(), G_zones[mSelectedSet].first);
    mTransferSelected(objects);
}

void winkivraMoverWindow::mTransferSelected(std::vector<int> const& objects) {
    // StoreWork comes before the first object is replaced, and mDoDibs once after the last, not
    // after each one.
    mClient.StoreWork();
    for (int const object : objects)
        gKivraApplication->mWorkingSet.mAcquireShape(gKivraApplication->mSourceSet, object);
    mClient.mDoDibs();
    gKivraApplication->mKivraSound(kSoundPlaced);
}

}  // namespace winkivra
