// The objects of one group, eight at a time: the one that is clicked is built next.
#pragma once

#include "platform/surface.h"
#include "winkivra/app/city/floating_panel.h"
#include "winkivra/engine/objects.h"

namespace winkivra {

class TPlaceTileListDlg : public FloatingPanel {
public:
    static constexpr int kPerRow = 8, kPictureSide = 64;

    TPlaceTileListDlg(QWidget& area, std::function<void(int object)> onPick);

    void m_changeTileSet(int group);
    // The pictures and the caption anew, from the working set.
    void ShowWorkingSet();
    void ColorsChanged() { row_->update(); }

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void PaintRow();
    void Pick(int column);
    // In the group; it may lie past the last object.
    int PlaceOf(int column) const { return scrollBar_->value() * kPerRow + column; }

    std::function<void(int)> onPick_;
    QWidget* row_ = new QWidget;
    QScrollBar* scrollBar_ = new QScrollBar;
    ObjectGroup mGroup{};
    std::vector<platform::Surface> mPictures;
    int mChosenObject = -1;
};

}  // namespace winkivra
