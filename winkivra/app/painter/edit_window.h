// Didad Idi Zive, the painter: one object of the working set, and everything to paint it with.
#pragma once

#include "winkivra/app/frame/mdi_child.h"
#include "winkivra/app/painter/document/paint_tools.h"

namespace winkivra {

class cKivraToolBox;
class cPaintWindow;
class HiddenShow;
class ObjectStrip;

// The numbers of the painter's buttons, and of the two items that a figure's button opens.
// clang-format off
enum PainterButton {
    // A name without a number follows the one before it, so the tools run from 20000 for mToolDraw
    // to 20013 for mToolPaste, and the pens from 21000 to 21007. A new name in the middle of a row
    // shifts every later one in that row.
    kPageDown = 1, kPageUp,
    mSelectHollow = 100, mSelectFilled,
    mToolDraw = 20000, mToolErase, mToolLine, mToolRoofFloor, mToolWestWall, mToolEastWall, mToolCircle,
    mToolRect, mToolFill, mToolAcquire, mToolZoomOut, mToolZoomIn, mToolCut, mToolPaste,
    mToolPen1 = 21000, mToolPen2, mToolPen3, mToolPen4, mToolPen5, mToolPen6, mToolPen7, mToolPen8,
};
// clang-format on

class winkivraEditWindow : public winkivraMDIChild {
public:
    explicit winkivraEditWindow(winkivraMDIClient& client);
    ~winkivraEditWindow() override;

    Easel& GetEasel() { return easel_; }
    // The const covers only the pointer: the caller may change the pane. The pointer has no
    // initial value here, so the constructor must set it before anyone asks for the pane.
    cPaintWindow& Pane() const { return *mPaintWindow; }

    void mSelectSet(int group) override;
    void EvMDIActivate(bool isActive) override;
    void ColorsChanged() override;
    void SetChanged(WhichSet set) override;
    void ObjectRenamed(int object) override;
    void StoreWork() override { mEncodeShape(); }
    void StorePreferences() override;

private:
    // Only declared here. A std::vector of an incomplete type may be a member, but whatever
    // builds, grows or destroys it needs the full definition, which is why the destructor cannot
    // be defaulted in this header.
    struct Tool;
    static std::vector<Tool> MakeTools();
    Tool& ToolOf(int button);

    void keyPressEvent(QKeyEvent* event) override;
    QLayout* LayOutPickers();
    QLayout* LayOutTools();
    QLayout* LayOutStrip();
    void OfferCommands();
    void ReadPreferences();

    void ClickTool(int button);
    void mPressTool(int button);
    void mActivateTool(int button, bool isEnabled);
    void mPopupMenu(Tool& tool);
    void mSetButtonFill(Tool& tool, bool isFilled);
    void mSetPenSize(int pen);
    void mGenerateToolText();
    void EnableZoomButtons();
    void BeginPasting();

    void ChooseObject(int object);
    void mSetTile();
    void ShowName();
    void mEncodeShape();
    void mUndoPaint();
    void mRevertTile();
    void mPutTileOnClipboard();
    void mGetBMPFromClipboard();
    void mAdjustGrid();
    void mSaveTileAsBMP();

    // cPaintWindow keeps a reference to its easel, and ObjectStrip one to its canvas, so what they
    // are given must outlive their last paint or mouse event.
    Easel easel_;
    std::vector<Tool> tools_;
    int mCurrentTool = mToolDraw;
    cPaintWindow* mPaintWindow;
    cKivraToolBox *mToolBox, *mPenBox;
    ObjectStrip* strip_;
    HiddenShow* show_;
    std::vector<QWidget*> drawingViews_, inkViews_;
};

}  // namespace winkivra
