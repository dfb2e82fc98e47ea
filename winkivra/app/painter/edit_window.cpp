/*
 * Builds the painter's window around one easel, which the pane, the pickers, the strip and the
 * tools share. Clicks and keys go through ClickTool, which zooms, opens the filling menu or hands
 * the chosen tool to the pane. The easel's callbacks bring changes of drawing and ink back to the
 * views. Painting stays on the canvas until mEncodeShape stores it in the set, which happens
 * before another object is chosen, after a revert and when the window is left. Since Choose does
 * not store, that order must be kept.
 */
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
#include "winkivra/app/shared/object_cells.h"
#include "winkivra/app/shared/tool_box.h"

namespace winkivra {
namespace {

// By their sizes.
constexpr struct {
    // The place in the table is the pen's size less one, so pen 3 is kPens[2]. LayOutTools,
    // mSetPenSize and mGenerateToolText count on this.
    PainterButton button;
    TextId label;
} kPens[kPenCount] = {{mToolPen1, text::kPen1},      {mToolPen2, text::kPen2},     {mToolPen3, text::kPen3},
                      {mToolPen4, text::kPen4},      {mToolPen5, text::kPen5},     {mToolPen6, text::kPen6},
                      {mToolPen7, text::kRoundPen3}, {mToolPen8, text::kRoundPen4}};

constexpr struct {
    PainterButton item;
    TextId label;
} kFillings[] = {{mSelectHollow, text::kHollow}, {mSelectFilled, text::kFilled}};

void Click() {
    gKivraApplication->mKivraSound(kSoundClick);
}

// update() only asks for a repaint, and Qt joins several requests into one, so this may be called
// for every pixel of a stroke.
void UpdateAll(std::vector<QWidget*> const& views) {
    for (QWidget* const view : views) view->update();
}

}  // namespace

struct winkivraEditWindow::Tool {
    // With kPen the pen's label joins the tool's text. With kPenAndFilling a second click on the
    // button also opens the menu of fillings, and then the tool must be a FigureTool, as Figure()
    // casts without a check.
    enum Options { kNone, kPen, kPenAndFilling };

    int button;
    TextId name;
    Glyph glyph;
    Options options;
    // Shared and not unique, because MakeTools returns a braced list, whose elements are copied
    // into the vector.
    std::shared_ptr<PaintTool> tool = {};  // the zoom buttons have none
    QCursor cursor = GlyphCursor(glyph::Cross, {15, 15});

    // Those with a filling are figures.
    FigureTool& Figure() const { return static_cast<FigureTool&>(*tool); }
};

// In the order of their buttons.
std::vector<winkivraEditWindow::Tool> winkivraEditWindow::MakeTools() {
    using enum Tool::Options;
    using std::make_shared;
    // Passes its arguments on to FigureTool, so that a rim is named only where it differs from the
    // usual one.
    auto const figure = [](auto... form) { return make_shared<FigureTool>(form...); };
    return {
        {mToolDraw, text::kPaintbrush, glyph::Brush, kPen, make_shared<BrushTool>(),
         GlyphCursor(glyph::Brush, glyph::kToolTip)},
        {mToolErase, text::kEraser, glyph::Eraser, kPen, make_shared<EraserTool>(),
         GlyphCursor(glyph::Eraser, glyph::kToolTip)},
        {mToolLine, text::kLineTool, glyph::Line, kPen, figure(mDoLine)},
        {mToolRoofFloor, text::kDiamondTool, glyph::Diamond, kPenAndFilling, figure(DiamondFigure)},
        {mToolWestWall, text::kLeftWallTool, glyph::WestWall, kPenAndFilling, figure(WestWallFigure)},
        {mToolEastWall, text::kRightWallTool, glyph::EastWall, kPenAndFilling, figure(EastWallFigure)},
        {mToolCircle, text::kCircleTool, glyph::Circle, kPenAndFilling,
         figure(mDoOval, FigureTool::FilledRim::kNone)},
        {mToolRect, text::kSquareTool, glyph::Square, kPenAndFilling, figure(RectFigure)},
        {mToolFill, text::kFillTool, glyph::Bucket, kNone, make_shared<FillTool>()},
        {mToolAcquire, text::kEyedropper, glyph::Eyedropper, kNone, make_shared<EyedropperTool>()},
        {mToolZoomOut, text::kPaneZoomOut, glyph::SmallerDrawing, kNone},
        {mToolZoomIn, text::kPaneZoomIn, glyph::LargerDrawing, kNone},
        {mToolCut, text::kCopyToBuffer, glyph::Copy, kNone, make_shared<CopyTool>()},
        {mToolPaste, text::kPasteFromBuffer, glyph::Paste, kNone, make_shared<PasteTool>(),
         GlyphCursor(glyph::PasteCorner, {0, 0})},
    };
}

// The button must be one from MakeTools, as the result of the search is used unchecked. A pen's
// button is not in the list.
winkivraEditWindow::Tool& winkivraEditWindow::ToolOf(int button) {
    return *std::ranges::find(tools_, button, &Tool::button);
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

    // Only the changed area of the pane is repainted, converted from pixels of the drawing to
    // those of the screen. The request goes to the viewport, since that is what a scrolling Qt
    // widget paints on. The small views are repainted whole.
    easel_.canvas.onChanged = [this](platform::Rect const& area) {
        mPaintWindow->viewport()->update(mPaintWindow->mDibToScreen(area));
        UpdateAll(drawingViews_);
    };
    easel_.onInkChanged = [this] { UpdateAll(inkViews_); };
    // Comes from the copy tool after the buffer has been filled. The part also goes to the
    // clipboard, and the paste tool is taken up at once.
    easel_.onCopied = [this](platform::Surface const& part) {
        PutOnClipboard(part, gKivraApplication->mGetPalette());
        BeginPasting();
    };
    OfferCommands();
    ReadPreferences();
    // There is nothing to paste yet. BeginPasting enables the button once something has been
    // copied or fetched from the clipboard.
    mActivateTool(mToolPaste, false);
    mPressTool(mToolDraw);
    mSetPenSize(1);
    EnableZoomButtons();
    ShowName();
}

// The panes go before the easel that they look at.
winkivraEditWindow::~winkivraEditWindow() {
    // Left to Qt, the children would go only in the base class's destructor, when the members of
    // this class are already destroyed.
    delete widget();
}

QLayout* winkivraEditWindow::LayOutPickers() {
    // Full, half and quarter size, in this order. The layout below picks the views by index and
    // puts the quarter above the half.
    for (int const divisor : {1, 2, 4}) drawingViews_.push_back(NewDrawingView(easel_.canvas, divisor));
    // The order matters here too: pattern, preview and palette are placed below by their index,
    // and back() is the palette.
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
        mPenBox->Add(kPens[pen - 1].button, glyph::Pen(pen), kPens[pen - 1].label, [this, pen] {
            // The sound is made here and not in mSetPenSize, which the constructor calls as well.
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
        // The inner function copies pages, since it runs at a click, long after turn has returned.
        // TurnPage tells whether there was a page to turn to, and that chooses the sound.
        return [this, pages] {
            gKivraApplication->mKivraSound(strip_->TurnPage(pages) ? kSoundClick : kSoundRefused);
        };
    };
    auto* const mScrollBox = new cKivraToolBox(1);
    mScrollBox->Add(kPageUp, glyph::ArrowUp, text::kPreviousObjects, turn(-1));
    mScrollBox->Add(kPageDown, glyph::ArrowDown, text::kNextObjects, turn(1));
    auto* const layout = new QHBoxLayout;
    layout->addWidget(strip_);
    layout->addWidget(mScrollBox);
    layout->addStretch();
    return layout;
}

void winkivraEditWindow::OfferCommands() {
    using enum CommandId;
    Canvas& canvas = easel_.canvas;
    cPaintWindow& pane = *mPaintWindow;
    // Wraps a change of the buffer as a command that is offered only while the paste tool is in
    // use. The pane is redrawn because its preview shows the buffer. The member pointer is
    // captured by copy, as the parameter is gone when the command runs.
    auto const onBuffer = [&](void (PasteBuffer::*change)()) {
        return Command{[&, change] {
                           (easel_.buffer.*change)();
                           pane.mInvalidate();
                       },
                       [this] { return mCurrentTool == mToolPaste; }};
    };
    // Makes a command that sets the opposite of what the getter says. The check mark asks the same
    // getter, so it follows the state even when something else has changed it.
    auto const toggle = [](auto& owner, auto isOn, auto turn) {
        return Command{.run = [&owner, isOn, turn] { (owner.*turn)(!(owner.*isOn)()); },
                       .isChecked = [&owner, isOn] { return (owner.*isOn)(); }};
    };
    mClient.Offer(CmFileExportTile, {[this] { mSaveTileAsBMP(); }});
    mClient.Offer(CmUndo, {[this] { mUndoPaint(); }, [&] { return canvas.mCanUndo(); }});
    mClient.Offer(CmEditCopy, {[this] { mPutTileOnClipboard(); }});
    mClient.Offer(CmEditPaste, {[this] { mGetBMPFromClipboard(); }, CeEditPaste});
    mClient.Offer(CmClearTile, {[&] { canvas.mClearTile(); }});
    mClient.Offer(CmRevertTile, {[this] { mRevertTile(); }});
    mClient.Offer(CmRotate, onBuffer(&PasteBuffer::mRotate));
    mClient.Offer(CmFlipHorz, onBuffer(&PasteBuffer::mFlipHorz));
    mClient.Offer(CmFlipVert, onBuffer(&PasteBuffer::mFlipVert));
    // The object is asked for when the command runs, so the name changed is that of the object
    // shown then, not of the one shown when the command was offered.
    mClient.Offer(CmRenameTile, {[&] { mClient.CmRenameTile(canvas.Object()); }});
    mClient.Offer(CmRevertObjectName, {[&] { mClient.CmRevertObjectName(canvas.Object()); }});
    mClient.Offer(CmAdjustGrid, {[this] { mAdjustGrid(); }});
    mClient.Offer(CmSnapToGrid, toggle(pane, &cPaintWindow::mGetSnap, &cPaintWindow::mSetSnap));
    mClient.Offer(CmShowDrawGrid,
                  toggle(pane, &cPaintWindow::mShowingDrawGrid, &cPaintWindow::mShowDrawGrid));
    mClient.Offer(CmShowClipGrid, toggle(canvas, &Canvas::mShowingClipGrid, &Canvas::mShowClipGrid));
}

void winkivraEditWindow::ReadPreferences() {
    KitPreferences const& preferences = gKivraApplication->mPreferences;
    auto const gridSize = [&](QString const& name, int usual) {
        int const size = preferences.mGetIniValue(name, usual);
        // A size out of range is replaced by the usual one and not by the nearest limit. This also
        // keeps out 0, by which mSnapToGrid could not divide.
        return size >= 1 && size <= kLargestGrid ? size : usual;
    };
    cPaintWindow& pane = *mPaintWindow;
    pane.mSetSnap(preferences.mGetIniPreference("SnapToGrid"));
    pane.mShowDrawGrid(preferences.mGetIniPreference("ShowDrawGrid"));
    // A reference into the pane, so the assignment below sets the pane's own grid. Its values
    // until then serve as the usual ones.
    platform::Point& grid = pane.mGetGrid();
    grid = {gridSize("GridWidth", grid.x), gridSize("GridHeight", grid.y)};
    easel_.canvas.mShowClipGrid(preferences.mGetIniPreference("ShowClipRegion"));
}

// The names must match those in ReadPreferences, or a setting is not found again. The tool, the
// pen and the colours are not kept.
void winkivraEditWindow::StorePreferences() {
    KitPreferences& preferences = gKivraApplication->mPreferences;
    preferences.mSetIniPreference("SnapToGrid", mPaintWindow->mGetSnap());
    preferences.mSetIniPreference("ShowDrawGrid", mPaintWindow->mShowingDrawGrid());
    preferences.mSetIniPreference("ShowClipRegion", easel_.canvas.mShowingClipGrid());
    preferences.mSetIniValue("GridWidth", mPaintWindow->mGetGrid().x);
    preferences.mSetIniValue("GridHeight", mPaintWindow->mGetGrid().y);
}

void winkivraEditWindow::ClickTool(int button) {
    Click();
    Tool& tool = ToolOf(button);
    // The zoom buttons act at once and leave the current tool as it is. The new zoom may be the
    // smallest or the largest, so both buttons are set afresh.
    if (!tool.tool) {
        button == mToolZoomIn ? mPaintWindow->mZoomIn() : mPaintWindow->mZoomOut();
        return EnableZoomButtons();
    }
    // A second click on the button of a figure that can be filled asks for the filling instead of
    // choosing the tool again.
    if (button == mCurrentTool && tool.options == Tool::kPenAndFilling) return mPopupMenu(tool);
    mPressTool(button);
}

// Makes no sound and opens no menu, so the constructor can use it too. The button must have a
// tool, which rules out the two for zooming.
void winkivraEditWindow::mPressTool(int button) {
    // Released before the new one is pressed, so that choosing the current tool again leaves its
    // button down.
    mToolBox->SetDown(mCurrentTool, false);
    mToolBox->SetDown(button, true);
    mCurrentTool = button;
    mPaintWindow->SetTool(*ToolOf(button).tool, ToolOf(button).cursor);
    mGenerateToolText();
}

void winkivraEditWindow::mActivateTool(int button, bool isEnabled) {
    mToolBox->Button(button)->setEnabled(isEnabled);
}

void winkivraEditWindow::mPopupMenu(Tool& tool) {
    QMenu popup(this);
    for (auto const& [item, label] : kFillings) {
        bool const fills = item == mSelectFilled;
        QAction* const action =
            popup.addAction(gKivraLoadString(label), [this, &tool, fills] { mSetButtonFill(tool, fills); });
        action->setCheckable(true);
        action->setChecked(fills == tool.Figure().mFilled);
    }
    // Returns only when the menu has closed, so the popup, a local object, lives until a choice
    // has been carried out.
    popup.exec(QCursor::pos());
}

// Each figure remembers its own filling, and its button shows it: a filled square does not make
// the circle filled.
void winkivraEditWindow::mSetButtonFill(Tool& tool, bool isFilled) {
    tool.Figure().mFilled = isFilled;
    mToolBox->Button(tool.button)->setIcon(GlyphIcon(isFilled ? glyph::Filled(tool.glyph) : tool.glyph));
}

void winkivraEditWindow::mSetPenSize(int pen) {
    // As in mPressTool, the old button is released first, so that setting the same size again, as
    // the constructor does with 1, leaves it down.
    mPenBox->SetDown(kPens[easel_.mPenSize - 1].button, false);
    mPenBox->SetDown(kPens[pen - 1].button, true);
    easel_.mPenSize = pen;
    mGenerateToolText();
}

void winkivraEditWindow::mGenerateToolText() {
    Tool const& tool = ToolOf(mCurrentTool);
    // Tools such as the bucket and the eyedropper use no pen, so no pen's label is looked up for
    // them.
    TextId const pen = tool.options == Tool::kNone ? TextId{} : kPens[easel_.mPenSize - 1].label;
    mPaintWindow->SetToolText(gKivraLoadString(tool.name) + gKivraLoadString(pen));
}

// Zoom runs from 0 to kLargestZoom. At either end the button is disabled, and since keyPressEvent
// asks the buttons, the keys stop there as well.
void winkivraEditWindow::EnableZoomButtons() {
    mActivateTool(mToolZoomOut, mPaintWindow->Zoom() > 0);
    mActivateTool(mToolZoomIn, mPaintWindow->Zoom() < kLargestZoom);
}

void winkivraEditWindow::BeginPasting() {
    // Enabled first, so that the button pressed next is not a disabled one. Pasting has no
    // filling, so ClickTool opens no menu even when the tool is already in use.
    mActivateTool(mToolPaste, true);
    ClickTool(mToolPaste);
}

void winkivraEditWindow::keyPressEvent(QKeyEvent* event) {
    constexpr struct {
        QKeyCombination key;
        int button;
    } kKeys[] = {{Qt::Key_Home, mToolZoomIn},
                 {Qt::Key_End, mToolZoomOut},
                 {Qt::KeypadModifier | Qt::Key_7, mToolZoomIn},
                 {Qt::KeypadModifier | Qt::Key_1, mToolZoomOut},
                 {Qt::Key_B, mToolPaste}};
    for (auto const& [key, button] : kKeys) {
        // Only the modifiers named in the table are compared, and others may be held as well. A 7
        // counts only from the keypad, while Home counts from anywhere.
        bool const isPressed = event->key() == key.key() &&
                               (event->modifiers() & key.keyboardModifiers()) == key.keyboardModifiers();
        // ClickTool does not look whether a button is enabled, so it is asked here. B does nothing
        // until there has been something to paste.
        if (isPressed && mToolBox->Button(button)->isEnabled()) ClickTool(button);
    }
    // Every key goes on to the hidden show and to the base class, even one that has just chosen a
    // tool.
    show_->mEasterEgg(event->text());
    winkivraMDIChild::keyPressEvent(event);
}

void winkivraEditWindow::mSelectSet(int group) {
    mSelectedSet = group;
    strip_->ShowGroup(group);
}

void winkivraEditWindow::ChooseObject(int object) {
    Click();
    // The object is on the canvas already. Choosing it again would replace the drawing, and what
    // was painted since the last store would be lost.
    if (object == easel_.canvas.Object()) return;
    // Must come before Choose, which replaces the drawing without storing it.
    mEncodeShape();
    easel_.canvas.Choose(object);
    ShowName();
}

// What the set holds wins here: the drawing on the canvas is not stored first.
void winkivraEditWindow::mSetTile() {
    easel_.canvas.Reload();
    ShowName();
}

void winkivraEditWindow::ShowName() {
    constexpr int kTileWidth = 32;
    QString const name = LongNameOf(gKivraApplication->mWorkingSet, easel_.canvas.Object());
    // Lots are square, so one number serves for both sides in the caption: an object 64 pixels
    // wide stands on 2 x 2 lots.
    QString const lots = QString::number(easel_.canvas.Width() / kTileWidth);
    setWindowTitle(gKivraLoadString(text::kEditCaption, {name, lots, lots}));
    strip_->mDoTileDibs();
}

void winkivraEditWindow::mEncodeShape() {
    // Without a change nothing is redrawn and nobody is told, so this can be called at every
    // occasion on which the drawing might be lost.
    if (!easel_.canvas.Store()) return;
    strip_->mDoTileDibs();
    mClient.mUpdateDib(easel_.canvas.Object());
}

void winkivraEditWindow::mUndoPaint() {
    easel_.canvas.mRecoverFromUndoBuffer();
}

void winkivraEditWindow::mRevertTile() {
    easel_.canvas.mRevertTile();
    // Stored at once, unlike a stroke or an undo, so that the strip and the other windows show the
    // reverted object too.
    mEncodeShape();
}

void winkivraEditWindow::mPutTileOnClipboard() {
    PutOnClipboard(easel_.canvas.Drawing(), mCreateDeadPalette());
}

void winkivraEditWindow::mGetBMPFromClipboard() {
    // If the clipboard yields no picture, the buffer keeps what it had, and the paste tool is
    // taken up all the same.
    if (auto picture = TakeFromClipboard()) easel_.buffer.Take(std::move(*picture));
    BeginPasting();
}

void winkivraEditWindow::mAdjustGrid() {
    cGridDialog(this, mPaintWindow->mGetGrid()).exec();
    // Comes after the dialog has closed, however it was closed, so that the pane shows the grid as
    // it is now.
    mPaintWindow->mInvalidate();
}

void winkivraEditWindow::mSaveTileAsBMP() {
    auto const file = AskPictureToExport();
    // No file means that the user gave up, which is no error. Only a failed attempt to write is
    // reported.
    if (file && !platform::SaveBitmap(*file, easel_.canvas.Drawing(), KitPalette()))
        gErrorOut(gKivraLoadString(text::kErrorWritingFile));
}

void winkivraEditWindow::EvMDIActivate(bool isActive) {
    // Other windows may change the set while this one is inactive. So the drawing is stored on
    // leaving, and on return it is fetched again.
    if (!isActive) return mEncodeShape();
    mSetTile();
    mGenerateToolText();
    mPaintWindow->setFocus();
}

void winkivraEditWindow::ColorsChanged() {
    UpdateAll(inkViews_);
    strip_->mDoTileDibs();
    platform::Surface const& drawing = easel_.canvas.Drawing();
    // Repainting the drawing at each step of the colours is spared when none of its pixels has a
    // cycling one. With the paste tool it is always repainted, since the preview may have such
    // pixels that the drawing lacks.
    if (mCurrentTool != mToolPaste && std::none_of(drawing.Row(0), drawing.Row(drawing.Height()), IsCycling))
        return;
    // Calls the canvas's own callback with the whole drawing, which repaints the pane and the
    // small views without a change to the canvas.
    easel_.canvas.onChanged(drawing.Bounds());
}

void winkivraEditWindow::SetChanged(WhichSet set) {
    // The canvas shows an object of the working set, so changes to other sets do not concern it.
    if (set == WhichSet::kWorking) mSetTile();
}

// Whichever object was renamed, the caption and the strip are made anew, as the strip may show it
// even if the canvas does not.
void winkivraEditWindow::ObjectRenamed(int) {
    ShowName();
}

}  // namespace winkivra
