#include "winkivra/app/painter/edit_window.h"

#include "texts/kit/frame.h"
#include "texts/kit/painter.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/painter/clipboard.h"
#include "winkivra/app/painter/grid_dialog.h"
#include "winkivra/app/painter/hidden_show.h"
#include "winkivra/app/painter/object_strip.h"
#include "winkivra/app/painter/paint_window.h"
#include "winkivra/app/painter/painter_glyphs.h"
#include "winkivra/app/painter/pickers.h"
#include "winkivra/app/shared/file_dialogs.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/tool_box.h"

namespace winkivra {
namespace {

constexpr TextId kPenLabels[kPenCount] = {text::kPen1, text::kPen2, text::kPen3,      text::kPen4,
                                          text::kPen5, text::kPen6, text::kRoundPen3, text::kRoundPen4};

void Click() {
    gKivraApplication->mKivraSound(kSoundClick);
}

void UpdateAll(std::vector<QWidget*> const& views) {
    for (QWidget* const view : views) view->update();
}

}  // namespace

struct winkivraEditWindow::Tool {
    enum Options { kNone, kPen, kPenAndFilling };

    int button;
    TextId name;
    Glyph glyph;
    Options options;
    std::shared_ptr<PaintTool> tool = {};  // the zoom buttons have none
    QCursor cursor = GlyphCursor(glyph::Cross, {15, 15});
};

// In the order of their buttons.
std::vector<winkivraEditWindow::Tool> winkivraEditWindow::MakeTools() {
    using enum Tool::Options;
    using std::make_shared;
    auto const figure = [](auto... form) { return make_shared<FigureTool>(form...); };
    return {
        {kToolDraw, text::kPaintbrush, glyph::Brush, kPen, make_shared<BrushTool>(),
         GlyphCursor(glyph::Brush, glyph::kToolTip)},
        {kToolErase, text::kEraser, glyph::Eraser, kPen, make_shared<EraserTool>(),
         GlyphCursor(glyph::Eraser, glyph::kToolTip)},
        {kToolLine, text::kLineTool, glyph::Line, kPen, figure(mDoLine)},
        {kToolRoofFloor, text::kDiamondTool, glyph::Diamond, kPenAndFilling, figure(DiamondFigure)},
        {kToolWestWall, text::kLeftWallTool, glyph::WestWall, kPenAndFilling, figure(WestWallFigure)},
        {kToolEastWall, text::kRightWallTool, glyph::EastWall, kPenAndFilling, figure(EastWallFigure)},
        {kToolCircle, text::kCircleTool, glyph::Circle, kPenAndFilling,
         figure(mDoOval, FigureTool::FilledRim::kNone)},
        {kToolRect, text::kSquareTool, glyph::Square, kPenAndFilling, figure(RectFigure)},
        {kToolFill, text::kFillTool, glyph::Bucket, kNone, make_shared<FillTool>()},
        {kToolAcquire, text::kEyedropper, glyph::Eyedropper, kNone, make_shared<EyedropperTool>()},
        {kToolZoomOut, text::kPaneZoomOut, glyph::SmallerDrawing, kNone},
        {kToolZoomIn, text::kPaneZoomIn, glyph::LargerDrawing, kNone},
        {kToolCut, text::kCopyToBuffer, glyph::Copy, kNone, make_shared<CopyTool>()},
        {kToolPaste, text::kPasteFromBuffer, glyph::Paste, kNone, make_shared<PasteTool>(),
         GlyphCursor(glyph::PasteCorner, {0, 0})},
    };
}

winkivraEditWindow::Tool& winkivraEditWindow::ToolOf(int button) {
    return tools_[button - kToolDraw];
}

winkivraEditWindow::winkivraEditWindow(winkivraMDIClient& client)
    : winkivraMDIChild(client, text::kEditTitle, MenuId::kEdit, HelpContext::kPainter),
      easel_(gKivraApplication->mWorkingSet),
      tools_(MakeTools()),
      mPaintWindow(new cPaintWindow(easel_)),
      mToolBox(new cKivraToolBox(2)),
      mPenBox(new cKivraToolBox(2)),
      strip_(new ObjectStrip(easel_.canvas, [this](int object) { ChooseObject(object); })),
      show_(new HiddenShow(this)) {
    setWindowIcon(GlyphIcon(glyph::PainterIcon));
    mPaintWindow->setObjectName("pane");
    auto* const contents = new QWidget;
    auto* const layout = new QGridLayout(contents);
    layout->addLayout(LayOutPickers(), 0, 0);
    layout->addLayout(LayOutTools(), 0, 1);
    layout->addWidget(mPaintWindow, 0, 2);
    layout->addLayout(LayOutStrip(), 1, 0, 1, 3);
    layout->setColumnStretch(2, 1);
    layout->setRowStretch(0, 1);
    contents->setFocusProxy(mPaintWindow);
    setWidget(contents);

    easel_.canvas.onChanged = [this](platform::Rect const& area) {
        mPaintWindow->viewport()->update(mPaintWindow->mDibToScreen(area));
        UpdateAll(drawingViews_);
    };
    easel_.onInkChanged = [this] { UpdateAll(inkViews_); };
    easel_.onCopied = [this](platform::Surface const& part) {
        PutOnClipboard(part, gKivraApplication->mGetPalette());
        BeginPasting();
    };
    OfferCommands();
    ReadPreferences();
    mToolBox->Button(kToolPaste)->setEnabled(false);
    mPressTool(kToolDraw);
    mSetPenSize(1);
    SetZoom(0);
    ShowName();
}

// The panes go before the easel that they look at.
winkivraEditWindow::~winkivraEditWindow() {
    delete widget();
}

QLayout* winkivraEditWindow::LayOutPickers() {
    for (int const divisor : {1, 2, 4}) drawingViews_.push_back(NewDrawingView(easel_.canvas, divisor));
    inkViews_ = {new cPatternWindow(easel_), NewPatternPreview(easel_), new cPaletteWindow(easel_)};
    inkViews_.back()->setObjectName("colors");
    auto const column = [](QWidget* upper, QWidget* lower) {
        auto* const both = new QVBoxLayout;
        both->setSpacing(0);
        both->addWidget(upper, 0, Qt::AlignHCenter);
        both->addStretch();
        both->addWidget(lower);
        return both;
    };
    auto* const layout = new QGridLayout;
    layout->addWidget(drawingViews_[0], 0, 0);
    layout->addLayout(column(drawingViews_[2], drawingViews_[1]), 0, 1, Qt::AlignHCenter);
    layout->addLayout(column(inkViews_[0], inkViews_[1]), 0, 2, Qt::AlignRight);
    layout->addWidget(inkViews_[2], 1, 0, 1, 3);
    layout->setRowStretch(2, 1);
    return layout;
}

QLayout* winkivraEditWindow::LayOutTools() {
    for (Tool const& tool : tools_)
        mToolBox->Add(tool.button, tool.glyph, tool.name,
                      [this, button = tool.button] { ClickTool(button); });
    for (int pen = 1; pen <= kPenCount; ++pen) {
        mPenBox->Add(kFirstPen + pen - 1, glyph::Pen(pen), kPenLabels[pen - 1], [this, pen] {
            Click();
            mSetPenSize(pen);
        });
    }
    auto* const layout = new QVBoxLayout;
    layout->addWidget(mToolBox);
    layout->addWidget(mPenBox);
    layout->addStretch();
    return layout;
}

QLayout* winkivraEditWindow::LayOutStrip() {
    auto const turn = [this](int pages) {
        return [this, pages] {
            gKivraApplication->mKivraSound(strip_->TurnPage(pages) ? kSoundClick : kSoundRefused);
        };
    };
    auto* const pageBox = new cKivraToolBox(1);
    pageBox->Add(kPageUp, glyph::ArrowUp, text::kPreviousObjects, turn(-1));
    pageBox->Add(kPageDown, glyph::ArrowDown, text::kNextObjects, turn(1));
    auto* const layout = new QHBoxLayout;
    layout->addWidget(strip_);
    layout->addWidget(pageBox);
    layout->addStretch();
    return layout;
}

void winkivraEditWindow::OfferCommands() {
    using enum CommandId;
    Canvas& canvas = easel_.canvas;
    cPaintWindow& pane = *mPaintWindow;
    auto const onBuffer = [&](void (PasteBuffer::*change)()) {
        return Command{[&, change] {
                           (easel_.buffer.*change)();
                           pane.viewport()->update();
                       },
                       [this] { return mCurrentTool == kToolPaste; }};
    };
    auto const toggle = [&](bool& isOn) {
        return Command{.run =
                           [&] {
                               isOn = !isOn;
                               pane.viewport()->update();
                           },
                       .isChecked = [&] { return isOn; }};
    };
    mClient.Offer(kExportTile, {[this] { mSaveTileAsBMP(); }});
    mClient.Offer(kUndo, {[&] { canvas.mRecoverFromUndoBuffer(); }, [&] { return canvas.mCanUndo(); }});
    mClient.Offer(kCopy, {[this] { mPutTileOnClipboard(); }});
    mClient.Offer(kPaste, {[this] { mGetBMPFromClipboard(); }, ClipboardHasPicture});
    mClient.Offer(kClear, {[&] { canvas.mClearTile(); }});
    mClient.Offer(kRevert, {[this] { mRevertTile(); }});
    mClient.Offer(kRotate, onBuffer(&PasteBuffer::mRotate));
    mClient.Offer(kFlipHorz, onBuffer(&PasteBuffer::mFlipHorz));
    mClient.Offer(kFlipVert, onBuffer(&PasteBuffer::mFlipVert));
    mClient.Offer(kRename, {[&] { mClient.CmRenameTile(canvas.Object()); }});
    mClient.Offer(kRevertName, {[&] { mClient.CmRevertObjectName(canvas.Object()); }});
    mClient.Offer(kGridSettings, {[this] { mAdjustGrid(); }});
    mClient.Offer(kSnapToGrid, toggle(pane.mSnap));
    mClient.Offer(kShowGrid, toggle(pane.mDrawGridOn));
    mClient.Offer(kShowClipRegion, {.run = [&] { canvas.mShowClipGrid(!canvas.mShowingClipGrid()); },
                                    .isChecked = [&] { return canvas.mShowingClipGrid(); }});
}

void winkivraEditWindow::ReadPreferences() {
    KitPreferences const& preferences = gKivraApplication->mPreferences;
    auto const gridSize = [&](QString const& name, int usual) {
        int const size = preferences.mGetIniValue(name, usual);
        return size >= 1 && size <= kLargestGrid ? size : usual;
    };
    cPaintWindow& pane = *mPaintWindow;
    pane.mSnap = preferences.mGetIniPreference("SnapToGrid");
    pane.mDrawGridOn = preferences.mGetIniPreference("ShowDrawGrid");
    pane.mGrid = {gridSize("GridWidth", pane.mGrid.x), gridSize("GridHeight", pane.mGrid.y)};
    easel_.canvas.mShowClipGrid(preferences.mGetIniPreference("ShowClipRegion"));
}

void winkivraEditWindow::StorePreferences() {
    KitPreferences& preferences = gKivraApplication->mPreferences;
    preferences.mSetIniPreference("SnapToGrid", mPaintWindow->mSnap);
    preferences.mSetIniPreference("ShowDrawGrid", mPaintWindow->mDrawGridOn);
    preferences.mSetIniPreference("ShowClipRegion", easel_.canvas.mShowingClipGrid());
    preferences.mSetIniValue("GridWidth", mPaintWindow->mGrid.x);
    preferences.mSetIniValue("GridHeight", mPaintWindow->mGrid.y);
}

void winkivraEditWindow::ClickTool(int button) {
    Click();
    Tool& tool = ToolOf(button);
    if (!tool.tool) return SetZoom(mPaintWindow->Zoom() + (button == kToolZoomIn ? 1 : -1));
    if (button == mCurrentTool && tool.options == Tool::kPenAndFilling) return mPopupMenu(tool);
    mPressTool(button);
}

void winkivraEditWindow::mPressTool(int button) {
    mToolBox->SetDown(mCurrentTool, false);
    mToolBox->SetDown(button, true);
    mCurrentTool = button;
    mPaintWindow->SetTool(*ToolOf(button).tool, ToolOf(button).cursor);
    mGenerateToolText();
}

void winkivraEditWindow::mPopupMenu(Tool& tool) {
    bool& isFilled = static_cast<FigureTool&>(*tool.tool).mFilled;
    QMenu popup(this);
    for (bool const fills : {false, true}) {
        QAction* const item = popup.addAction(gKivraLoadString(fills ? text::kFilled : text::kHollow),
                                              [&isFilled, fills] { isFilled = fills; });
        item->setCheckable(true);
        item->setChecked(fills == isFilled);
    }
    popup.exec(QCursor::pos());
    mToolBox->Button(tool.button)->setIcon(GlyphIcon(isFilled ? glyph::Filled(tool.glyph) : tool.glyph));
}

void winkivraEditWindow::mSetPenSize(int pen) {
    mPenBox->SetDown(kFirstPen + easel_.pen - 1, false);
    mPenBox->SetDown(kFirstPen + pen - 1, true);
    easel_.pen = pen;
    mGenerateToolText();
}

void winkivraEditWindow::mGenerateToolText() {
    Tool const& tool = ToolOf(mCurrentTool);
    TextId const pen = tool.options == Tool::kNone ? TextId::kNone : kPenLabels[easel_.pen - 1];
    mPaintWindow->SetToolText(gKivraLoadString(tool.name) + gKivraLoadString(pen));
}

void winkivraEditWindow::SetZoom(int zoom) {
    mPaintWindow->SetZoom(zoom);
    mToolBox->Button(kToolZoomOut)->setEnabled(mPaintWindow->Zoom() > 0);
    mToolBox->Button(kToolZoomIn)->setEnabled(mPaintWindow->Zoom() < kLargestZoom);
}

void winkivraEditWindow::BeginPasting() {
    mToolBox->Button(kToolPaste)->setEnabled(true);
    ClickTool(kToolPaste);
}

void winkivraEditWindow::keyPressEvent(QKeyEvent* event) {
    constexpr struct {
        QKeyCombination key;
        int button;
    } kKeys[] = {{Qt::Key_Home, kToolZoomIn},
                 {Qt::Key_End, kToolZoomOut},
                 {Qt::KeypadModifier | Qt::Key_7, kToolZoomIn},
                 {Qt::KeypadModifier | Qt::Key_1, kToolZoomOut},
                 {Qt::Key_B, kToolPaste}};
    for (auto const& [key, button] : kKeys) {
        bool const isPressed = event->key() == key.key() &&
                               (event->modifiers() & key.keyboardModifiers()) == key.keyboardModifiers();
        if (isPressed && mToolBox->Button(button)->isEnabled()) ClickTool(button);
    }
    show_->mEasterEgg(event->text());
    winkivraMDIChild::keyPressEvent(event);
}

void winkivraEditWindow::mSelectSet(int group) {
    mSelectedSet = group;
    strip_->ShowGroup(group);
}

void winkivraEditWindow::ChooseObject(int object) {
    Click();
    if (object == easel_.canvas.Object()) return;
    mEncodeShape();
    easel_.canvas.Choose(object);
    ShowName();
}

void winkivraEditWindow::mSetTile() {
    easel_.canvas.Reload();
    ShowName();
}

void winkivraEditWindow::ShowName() {
    constexpr int kTileWidth = 32;
    QString const name = FromWestern(gKivraApplication->mWorkingSet.mGetLongName(easel_.canvas.Object()));
    QString const lots = QString::number(easel_.canvas.Width() / kTileWidth);
    setWindowTitle(gKivraLoadString(text::kEditCaption, {name, lots, lots}));
    strip_->update();
}

void winkivraEditWindow::mEncodeShape() {
    if (!easel_.canvas.Store()) return;
    strip_->update();
    mClient.mUpdateDib(easel_.canvas.Object());
}

void winkivraEditWindow::mRevertTile() {
    easel_.canvas.mRevertTile();
    mEncodeShape();
}

void winkivraEditWindow::mPutTileOnClipboard() {
    PutOnClipboard(easel_.canvas.Drawing(), mCreateDeadPalette());
}

void winkivraEditWindow::mGetBMPFromClipboard() {
    if (auto picture = TakeFromClipboard()) easel_.buffer.Take(std::move(*picture));
    BeginPasting();
}

void winkivraEditWindow::mAdjustGrid() {
    cGridDialog(this, mPaintWindow->mGrid).exec();
    mPaintWindow->viewport()->update();
}

void winkivraEditWindow::mSaveTileAsBMP() {
    auto const file = AskPictureToExport();
    if (file && !platform::SaveBitmap(*file, easel_.canvas.Drawing(), KitPalette()))
        gErrorOut(gKivraLoadString(text::kErrorWritingFile));
}

void winkivraEditWindow::EvMDIActivate(bool isActive) {
    if (!isActive) return mEncodeShape();
    mSetTile();
    mGenerateToolText();
    mPaintWindow->setFocus();
}

void winkivraEditWindow::ColorsChanged() {
    UpdateAll(inkViews_);
    strip_->update();
    platform::Surface const& drawing = easel_.canvas.Drawing();
    if (mCurrentTool != kToolPaste && std::none_of(drawing.Row(0), drawing.Row(drawing.Height()), IsCycling))
        return;
    easel_.canvas.onChanged(drawing.Bounds());
}

void winkivraEditWindow::SetChanged(WhichSet set) {
    if (set == WhichSet::kWorking) mSetTile();
}

void winkivraEditWindow::ObjectRenamed(int) {
    ShowName();
}

}  // namespace winkivra
