/*
 * Joins the canvas, the file commands, the tool palette and the object list into one window around
 * a single city. A pick in the list becomes the tool in hand, and the menu commands act through
 * handlers offered to the client. The palette and the list float over the client area rather than
 * inside this window, so they have to be shown, placed and hidden from here as the window is
 * activated, moved, resized or minimized.
 */
#include "winkivra/app/city/place_window.h"

#include "texts/kit/city.h"
#include "texts/kit/frame.h"
#include "winkivra/app/city/button_palette.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/city_glyphs.h"
#include "winkivra/app/city/object_list.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/print/printer.h"

namespace winkivra {

// Members are built in the order of their declaration, whatever the order here: city_ comes first,
// from its default initializer, since the canvas and the file commands refer to it, and canvas_
// must precede files_ and mPalette, which use it.
winkivraPlaceWindow::winkivraPlaceWindow(winkivraMDIClient& client)
    : winkivraMDIChild(client, text::kPlaceTitle, MenuId::kPlace, HelpContext::kCity),
      canvas_(std::make_unique<CityCanvas>(client, *city_)),
      files_(*this, *city_, canvas_->View()),
      mPalette(std::make_unique<TButtonPalette>(client, *canvas_)),
      mTileList(std::make_unique<TPlaceTileListDlg>(client, [this](int object) { TakeUpObject(object); })),
      printer_(std::make_unique<TKivraPrinter>()) {
    auto* const contents = new QWidget;
    auto* const grid = new QGridLayout(contents);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(0);
    // The layout makes contents the Qt parent of the canvas, but canvas_ stays its owner. It is
    // destroyed with the members, before the base class deletes the remaining children, and so is
    // not deleted twice.
    grid->addWidget(canvas_.get(), 0, 0);
    grid->addWidget(canvas_->vertical, 0, 1);
    grid->addWidget(canvas_->horizontal, 1, 0);
    setWidget(contents);
    setWindowIcon(GlyphIcon(glyph::Bulldozer));
    canvas_->onClick = [this] { ShowTools(); };

    OfferCommands();
    mSelectSet(kGroupResidential);
    files_.CmFileNewCity();
}

// With the flag down, event() no longer calls ShowTools, so a move or resize that arrives while
// the members are being destroyed can't reach a panel that is gone.
winkivraPlaceWindow::~winkivraPlaceWindow() {
    isActive_ = false;
}

void winkivraPlaceWindow::OfferCommands() {
    using enum CommandId;
    mClient.Offer(CmFileLoadCity, {[this] {
                      if (files_.CmFileLoadCity()) mClient.Activate(*this);
                  }});
    mClient.Offer(CmFileSaveCity, {[this] { files_.CmFileSaveCity(); }});
    mClient.Offer(CmFileSaveCityAs, {[this] { files_.CmFileSaveCityAs(); }});
    mClient.Offer(CmFileNewCity, {[this] {
                      // A false result leaves the tool and the active window as they were.
                      if (!files_.CmFileNewCity()) return;
                      mPalette->mSelect(CmCenterTool);
                      mClient.Activate(*this);
                  }});
    mClient.Offer(CmExportCity, {[this] { files_.CmExportCity(); }});
    mClient.Offer(CmPrintSetup, {[this] { printer_->Setup(window()); }});
    mClient.Offer(CmPrintCity, {[this] {
                      mClient.StoreWork();
                      // Lives to the end of the handler, and so for the whole of the printing.
                      winkivraMDIClient::Busy const printing(mClient);
                      printer_->CmPrintCity(canvas_->View(), city_->CityStr);
                  }});
}

void winkivraPlaceWindow::GenerateGameStuff() {
    canvas_->Tools().KillCursor();
    canvas_->View().CenterWorld();
    canvas_->View().DrawHouse();
    mPalette->ShowState();
}

void winkivraPlaceWindow::mSelectSet(int group) {
    mSelectedSet = group;
    mTileList->m_changeTileSet(group);
}

// The palette's choice is cleared because the object has replaced that tool in hand.
void winkivraPlaceWindow::TakeUpObject(int object) {
    canvas_->Tools().Take(MakeObject(object));
    canvas_->Tools().KillCursor();
    canvas_->mSetToolText(text::kToolBuilding, glyph::Cursor{glyph::Crane}.Make());
    mPalette->mClearCurrentTool();
}

void winkivraPlaceWindow::EvMDIActivate(bool isActive) {
    // The flag goes first, as ShowTools reads it to decide between showing and hiding.
    isActive_ = isActive;
    ShowTools();
    if (isActive) canvas_->ShowToolText();
}

bool winkivraPlaceWindow::event(QEvent* event) {
    // The base class comes first, so that ShowTools measures the window after the change.
    bool const result = winkivraMDIChild::event(event);
    QEvent::Type const type = event->type();
    if (isActive_ && (type == QEvent::Move || type == QEvent::Resize || type == QEvent::WindowStateChange))
        ShowTools();
    return result;
}

// The palette stands in the city's upper left corner and the list at its foot, until the user moves them.
void winkivraPlaceWindow::ShowTools() {
    if (!isActive_ || isMinimized()) return mHideTools();
    constexpr int kGap = 8;
    // In the client's coordinates, which are those the panels are placed in.
    QRect const city(canvas_->mapTo(&mClient, QPoint()), canvas_->size());
    mPalette->ShowAt(city.topLeft() + QPoint(kGap, kGap));
    // Centred, with a gap below: over an 800 x 600 canvas at the client's origin, a list 530 wide
    // and 90 high goes to x = 399 - 265 = 134 and y = 599 - 90 - 8 = 501.
    mTileList->ShowAt(
        {city.center().x() - mTileList->width() / 2, city.bottom() - mTileList->height() - kGap});
}

void winkivraPlaceWindow::mHideTools() {
    mPalette->hide();
    mTileList->hide();
}

void winkivraPlaceWindow::ColorsChanged() {
    canvas_->update();
    mTileList->ColorsChanged();
}

void winkivraPlaceWindow::SetChanged(WhichSet set) {
    // A change of the source set alters neither the list nor the city.
    if (set != WhichSet::kWorking) return;
    mTileList->ShowWorkingSet();
    canvas_->View().DrawHouse();
    canvas_->houseWindowUpdate();
}

void winkivraPlaceWindow::ObjectRenamed(int) {
    // The name stands in the list's caption; the city needs no redrawing for it.
    mTileList->ShowWorkingSet();
}

}  // namespace winkivra
