// Didad Idi Zive, the painter: one object of the working set, and everything to paint it with.
#pragma once

#include "winkivra/app/frame/mdi_child.h"
#include "winkivra/app/painter/document/paint_tools.h"

namespace winkivra {

class cKivraToolBox;
class cPaintWindow;
class HiddenShow;
class ObjectStrip;

// The numbers of the painter's buttons.
enum PainterButton {
    kPageDown = 1,
    kPageUp,
    kToolDraw = 20000,
    kToolErase,
    kToolLine,
    kToolRoofFloor,
    kToolWestWall,
    kToolEastWall,
    kToolCircle,
    kToolRect,
    kToolFill,
    kToolAcquire,
    kToolZoomOut,
    kToolZoomIn,
    kToolCut,
    kToolPaste,
    kFirstPen = 21000,
};

class winkivraEditWindow : public winkivraMDIChild {
public:
    explicit winkivraEditWindow(winkivraMDIClient& client);
    ~winkivraEditWindow() override;

    Easel& GetEasel() { return easel_; }
    cPaintWindow& Pane() const { return *mPaintWindow; }

    void mSelectSet(int group) override;
    void EvMDIActivate(bool isActive) override;
    void ColorsChanged() override;
    void SetChanged(WhichSet set) override;
    void ObjectRenamed(int object) override;
    void StoreWork() override { mEncodeShape(); }
    void StorePreferences() override;

private:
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
    void mPopupMenu(Tool& tool);
    void mSetPenSize(int pen);
    void mGenerateToolText();
    void SetZoom(int zoom);
    void BeginPasting();

    void ChooseObject(int object);
    void mSetTile();
    void ShowName();
    void mEncodeShape();
    void mRevertTile();
    void mPutTileOnClipboard();
    void mGetBMPFromClipboard();
    void mAdjustGrid();
    void mSaveTileAsBMP();

    Easel easel_;
    std::vector<Tool> tools_;
    int mCurrentTool = kToolDraw;
    cPaintWindow* mPaintWindow;
    cKivraToolBox *mToolBox, *mPenBox;
    ObjectStrip* strip_;
    HiddenShow* show_;
    std::vector<QWidget*> drawingViews_, inkViews_;
};

}  // namespace winkivra
