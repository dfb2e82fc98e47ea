// Vazu & Divu, the mover: copies objects from the source set, above, into the working set, below.
#pragma once

#include "winkivra/app/frame/mdi_child.h"
#include "winkivra/app/mover/selection.h"

namespace winkivra {

class cShowTileWindow;

// The numbers of the rail's buttons.
enum MoverButton { kRowUp = 22100, kRowDown };

class winkivraMoverWindow : public winkivraMDIChild {
public:
    explicit winkivraMoverWindow(winkivraMDIClient& client);

    cShowTileWindow& SourceView() const { return *mSourceView; }
    cShowTileWindow& WorkingView() const { return *mWorkingView; }
    ObjectSelection const& Selection() const { return selection_; }

    void mSelectSet(int group) override;
    void ColorsChanged() override;
    void SetChanged(WhichSet) override { widget()->update(); }
    void ObjectChanged(int) override { widget()->update(); }
    void ObjectRenamed(int) override { widget()->update(); }

private:
    void wheelEvent(QWheelEvent* event) override;
    QLayout* mMoveButtons();
    QWidget* NewArrow(MoverButton button);
    void Scroll(int rows);
    void mMoveSelected();
    void mMoveAll();
    bool mConfirmTransfer();
    void mTransferSelected(std::vector<int> const& objects);

    ObjectSelection selection_;
    cShowTileWindow *mWorkingView, *mSourceView;
    int wheelTurn_ = 0;  // what is left of less than a notch
};

}  // namespace winkivra
