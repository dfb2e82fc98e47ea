/*
 * Holds the three tool windows and stands between them and the menus. SetupWindow() has to follow
 * the constructor: it offers the client's own commands, makes the windows and chooses the first
 * active one. From then on a command comes in by its id through Run(), which finds what was last
 * offered for it. Changes to a set come in through mDoDibs(), mUpdateDib() or the two name
 * commands and go out to the windows in turn. The timer moves the cycling colours, and quitting
 * goes through CanClose(), which ends by writing the preferences.
 */
#include "winkivra/app/frame/mdi_client.h"

#include <QInputDialog>
#include <QLineEdit>
#include <QShortcut>
#include <QStyle>

#include "game/base/debug.h"
#include "texts/kit/frame.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/app/frame/about_box.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/main_frame.h"
#include "winkivra/app/mover/mover_window.h"
#include "winkivra/app/painter/edit_window.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/object_cells.h"

namespace winkivra {
namespace {

constexpr int kTickMs = 55;
// One step by command equals this many ticks of the timer: 5 * 55 ms, or 275 ms of cycling.
constexpr int kTicksPerIncrement = 5;
constexpr int kLongestObjectName = 22;

// OfferOwnCommands() turns each pair into a command that acts on whichever window is active when
// it runs.
constexpr std::pair<CommandId, ObjectGroupNumber> kGroupCommands[] = {
    {CommandId::CmTileGroupResidential, kGroupResidential},
    {CommandId::CmTileGroupCommercial, kGroupCommercial},
    {CommandId::CmTileGroupIndustrial, kGroupIndustrial},
    {CommandId::CmTileGroupSpecial, kGroupSpecial},
    {CommandId::CmTileGroupPower, kGroupPower},
    {CommandId::CmTileGroupTransportation, kGroupTransportMilitary},
    {CommandId::CmTileGroupMisc, kGroupMisc},
    {CommandId::CmTileGroupAnimatingI, kGroupAnimated1},
    {CommandId::CmTileGroupAnimatingII, kGroupAnimated2},
    {CommandId::CmTileGroupConstruction, kGroupConstruction},
    {CommandId::CmTileGroupAll, kGroupAll},
};

// For whoever plays the kit by script: fonts and styles differ, and with them where things are.
void LogPlaces(QWidget const& frame) {
    for (QWidget const* const widget : frame.findChildren<QWidget*>()) {
        // A widget without a name can't be told apart in the log, and names that start with "qt_"
        // are Qt's own.
        if (!widget->isVisible() || widget->objectName().isEmpty() || widget->objectName().startsWith("qt_"))
            continue;
        // Measured from the frame's corner, so the numbers stay the same wherever the frame stands
        // on the screen.
        QPoint const corner = widget->mapTo(&frame, QPoint());
        tarmavox::DebugPrintf("Place of %s: %d %d %d %d", qPrintable(widget->objectName()), corner.x(),
                              corner.y(), widget->width(), widget->height());
    }
}

}  // namespace

winkivraMDIClient::winkivraMDIClient(winkivraMDIFrame& frame)
    : mFrame(frame), mCyclingOn(gKivraApplication->mPreferences.mGetIniPreference("CycleColors", true)) {
    timer_.callOnTimeout(this, [this] { EvTimer(); });
}

winkivraMDIClient::~winkivraMDIClient() {
    // Deleting the active window could make Qt announce another one, and the handler would then
    // work on windows that are going. The windows are deleted here and not left to the base class,
    // which would do it after this class's members are gone, while the windows still refer to the
    // client. The exchange empties the list first, so nobody who loops over it meets a deleted
    // window.
    disconnect(this, &QMdiArea::subWindowActivated, this, nullptr);
    qDeleteAll(std::exchange(windows_, {}));
}

void winkivraMDIClient::SetupWindow() {
    // Offer() replaces an earlier entry, so a window that offers one of these ids later takes the
    // command over.
    OfferOwnCommands();
    mPlaceWindow = new winkivraPlaceWindow(*this);
    mMoverWindow = new winkivraMoverWindow(*this);
    mEditWindow = new winkivraEditWindow(*this);
    windows_ = {mPlaceWindow, mMoverWindow, mEditWindow};
    for (winkivraMDIChild* const window : windows_) addSubWindow(window, window->windowFlags());
    // The place window isn't given this group: its menu has no item for all objects.
    mMoverWindow->mSelectSet(kGroupAll);
    mEditWindow->mSelectSet(kGroupAll);

    // Qt also says "none" whenever the frame loses the focus, to a dialog too; for the kit nothing changes
    // then.
    connect(this, &QMdiArea::subWindowActivated, this, [this](QMdiSubWindow* window) {
        if (window) EvMDIActivate(static_cast<winkivraMDIChild*>(window));
    });
    // Called directly, without waiting for Qt's signal, so that active_ is set from here on. The
    // F1 key and the group commands use it without a check.
    EvMDIActivate(mEditWindow);
    RunTimer(true);
}

void winkivraMDIClient::OfferOwnCommands() {
    using enum CommandId;
    Offer(CmExit, {[this] { mFrame.close(); }});
    Offer(CmCascade, {[this] { Cascade(); }});
    Offer(CmHelpIndex, {[] { ShowHelp(HelpContext::kContents); }});
    Offer(CmHelpUsingHelp, {[] { ShowHelp(HelpContext::kUsingHelp); }});
    Offer(CmHelpAbout, {[this] { winkivraAboutDlg(this).exec(); }});
    // A plain shortcut that doesn't pass through Run(), so it isn't held up while the client is
    // busy.
    new QShortcut(Qt::Key_F1, this, [this] { ShowHelp(active_->help); });
    Offer(CmFileLoadSource, {[this] { sets_.CmFileLoadSource(); }});
    Offer(CmFileLoadWorking, {[this] { sets_.CmFileLoadWorking(); }});
    Offer(CmFileSaveWorking, {[this] { sets_.CmFileSaveWorking(); }});
    Offer(CmFileSaveWorkingAs, {[this] { sets_.CmFileSaveWorkingAs(); }});
    Offer(CmFileNewWorking, {[this] { sets_.CmFileNewWorking(); }});

    Offer(CmAnimateColors,
          {.run = [this] { mCyclingOn = !mCyclingOn; }, .isChecked = [this] { return mCyclingOn; }});
    Offer(CmStepColorAnimation, {[this] {
                                     // This calls mCycleColors() itself, because EvTimer() does
                                     // nothing while cycling is off.
                                     for (int tick = 0; tick < kTicksPerIncrement; ++tick) mCycleColors();
                                 },
                                 [this] { return !mCyclingOn; }});
    Offer(CmSound, {.run = [] { gKivraApplication->mSoundOn = !gKivraApplication->mSoundOn; },
                    .isChecked = [] { return gKivraApplication->mSoundOn; }});
    for (auto const& entry : kGroupCommands) {
        int const group = entry.second;
        Offer(entry.first, {.run = [this, group] { active_->mSelectSet(group); },
                            .isChecked = [this, group] { return active_->mGetSelectedSet() == group; }});
    }
}

void winkivraMDIClient::Run(CommandId id) {
    // Asked again here because menu items stay enabled while their menu is shut, so a key can
    // arrive at any time. It also makes sure that at() below finds the entry.
    if (!IsEnabled(id)) return;
    tarmavox::DebugPrintf("Command: %d", static_cast<int>(id));
    commands_.at(id).run();
}

bool winkivraMDIClient::IsEnabled(CommandId id) const {
    auto const found = commands_.find(id);
    // A command offered without a condition may run whenever nothing is busy.
    return !IsBusy() && found != commands_.end() && (!found->second.isEnabled || found->second.isEnabled());
}

std::optional<bool> winkivraMDIClient::IsChecked(CommandId id) const {
    auto const found = commands_.find(id);
    // No value means that the command isn't a switch, and its menu item then gets no check mark.
    if (found == commands_.end() || !found->second.isChecked) return std::nullopt;
    return found->second.isChecked();
}

void winkivraMDIClient::Activate(winkivraMDIChild& window) {
    if (window.isMinimized()) window.showNormal();
    setActiveSubWindow(&window);
    window.raise();
    // Qt's signal may already have brought us there. The second call then finds the window active
    // and returns.
    EvMDIActivate(&window);
}

void winkivraMDIClient::EvMDIActivate(winkivraMDIChild* window) {
    if (window == active_) return;
    // The window that goes hears of it while active_ still names it, the one that comes after
    // active_ has changed.
    if (active_) active_->EvMDIActivate(false);
    active_ = window;
    mFrame.AssignMenu(window->menu);
    SetStatusText({});
    window->EvMDIActivate(true);
    // Put off until the event loop runs again, so that layout work already waiting is done before
    // places are logged. The menu is copied, so the line names the window of this call even if
    // another has come to the front since.
    QTimer::singleShot(0, this, [this, menu = window->menu] {
        LogPlaces(mFrame);
        tarmavox::DebugPrintf("Window: %d", static_cast<int>(menu));
    });
}

void winkivraMDIClient::showEvent(QShowEvent* event) {
    QMdiArea::showEvent(event);
    // Only the first showing arranges the windows; later ones leave them where they are.
    if (cascaded_.isEmpty()) Cascade();
}

void winkivraMDIClient::resizeEvent(QResizeEvent* event) {
    QMdiArea::resizeEvent(event);
    auto const isInPlace = [this](QWidget const* window) { return cascaded_.contains(window->geometry()); };
    // A window the user has moved or resized no longer matches a remembered place, and then none
    // of them is touched.
    if (std::ranges::all_of(windows_, isInPlace)) Cascade();
}

// Each window shows its title above the next, and all take the room there is. The active one lies in front.
// Where they would be too small for what is in them, it takes all.
void winkivraMDIClient::Cascade() {
    // With no windows yet, the test in resizeEvent() holds for all of them, so a resize before
    // SetupWindow() gets here.
    if (!active_) return;
    auto order = windows_;
    // The active window goes last and the others keep their order: with the mover active, place,
    // mover, edit becomes place, edit, mover.
    std::ranges::stable_partition(order, [this](auto const* window) { return window != active_; });
    int const step = style()->pixelMetric(QStyle::PM_TitleBarHeight, nullptr, active_) + 4;
    // Three windows need two steps of room. With a title bar of 26 the step is 30, so a view of
    // 1000 by 700 gives windows of 940 by 640 at 0, 30 and 60, and the last ends exactly at the
    // view's edge.
    QRect place = viewport()->rect().adjusted(0, 0, -2 * step, -2 * step);
    bool const isRoomy = std::ranges::all_of(order, [size = place.size()](auto const* window) {
        // expandedTo() takes the larger width and the larger height, so the size stays equal only
        // if the window's minimum fits both ways.
        return size == size.expandedTo(window->minimumSizeHint());
    });
    cascaded_.clear();
    for (winkivraMDIChild* const window : order) {
        if (window->isMinimized() || window->isMaximized()) window->showNormal();
        window->setGeometry(place);
        window->raise();
        // Read back from the window, which may not have taken the exact size asked for;
        // resizeEvent() compares with what it really has.
        cascaded_.append(window->geometry());
        place.translate(step, step);
    }
    Activate(*order.back());
    // Done last, so that the window has its place in the cascade to return to when it is restored.
    if (!isRoomy) order.back()->showMaximized();
}

void winkivraMDIClient::RunTimer(bool isOn) {
    isOn ? timer_.start(kTickMs) : timer_.stop();
}

void winkivraMDIClient::EvTimer() {
    if (mCyclingOn) mCycleColors();
}

void winkivraMDIClient::mCycleColors() {
    if (!gKivraApplication->mColors.mCycleColors()) return;
    for (winkivraMDIChild* const window : windows_) window->ColorsChanged();
    // The pointers turn null when their widgets are deleted. They are dropped before the loop,
    // which would otherwise call through them.
    colored_.removeAll(nullptr);
    for (QWidget* const widget : colored_) widget->update();
}

void winkivraMDIClient::mDoDibs(WhichSet set) {
    for (winkivraMDIChild* const window : windows_) window->SetChanged(set);
}

void winkivraMDIClient::mUpdateDib(int object) {
    for (winkivraMDIChild* const window : windows_) window->ObjectChanged(object);
}

void winkivraMDIClient::StoreWork() {
    for (winkivraMDIChild* const window : windows_) window->StoreWork();
}

void winkivraMDIClient::CmRenameTile(int object) {
    cEditableTileSet& set = gKivraApplication->mWorkingSet;
    QInputDialog dialog(this);
    dialog.setWindowTitle(gKivraLoadString(text::kRenameObject));
    dialog.setLabelText(gKivraLoadString(text::kEnterObjectName));
    dialog.setTextValue(LongNameOf(set, object).left(kLongestObjectName));
    // The dialog has no setter for the length, so its line edit is fetched; setting the text value
    // has already made it.
    auto* const name = dialog.findChild<QLineEdit*>();
    name->setMaxLength(kLongestObjectName);
    name->setMinimumWidth(2 * kLongestObjectName * fontMetrics().averageCharWidth());
    if (dialog.exec() != QDialog::Accepted) return;
    set.mNameATile(object, ToWestern(dialog.textValue()));
    for (winkivraMDIChild* const window : windows_) window->ObjectRenamed(object);
}

void winkivraMDIClient::CmRevertObjectName(int object) {
    gKivraApplication->mWorkingSet.mRevertObjectName(object);
    for (winkivraMDIChild* const window : windows_) window->ObjectRenamed(object);
}

void winkivraMDIClient::OpenFromCommandLine(platform::Path const& file) {
    // A set named here becomes the working set, while a dropped one becomes the source. Nothing is
    // asked about unsaved work on this path.
    if (mGetFileType(file) != FileType::kCity) return sets_.Read(WhichSet::kWorking, file);
    if (mPlaceWindow->Files().mFileLoadCityFile(file)) Activate(*mPlaceWindow);
}

void winkivraMDIClient::AddFiles(platform::Path const& droppedFile) {
    if (IsBusy() || QApplication::activeModalWidget()) return;
    if (mGetFileType(droppedFile) != FileType::kCity) return sets_.Read(WhichSet::kSource, droppedFile);
    CityCommands& city = mPlaceWindow->Files();
    // The city now open must be free to go before the file is read; if the user refuses, the drop
    // has no effect.
    if (city.MaySetAside() && city.mFileLoadCityFile(droppedFile)) Activate(*mPlaceWindow);
}

bool winkivraMDIClient::CanClose() {
    // Once mConfirmSave() has gone through, a further close is let through without a second
    // question.
    if (gKivraApplication->mQuitConfirmed) return true;
    if (IsBusy()) return false;
    // Keeps commands, drops and a second close out while the questions are open. Saving from
    // within them still works, since it is called directly and not through Run().
    Busy const asking(*this);
    return gKivraMessage(text::kAskQuit, {}, QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes &&
           mConfirmSave();
}

bool winkivraMDIClient::mConfirmSave() {
    // Both the set and the city must be free to go before anything else happens; if either is
    // refused, the program stays and no preference is touched.
    if (!sets_.MaySetAside() || !mPlaceWindow->Files().MaySetAside()) return false;
    winkivraApp& app = *gKivraApplication;
    app.mQuitConfirmed = true;
    for (winkivraMDIChild* const window : windows_) window->StorePreferences();
    app.mPreferences.mSetIniPreference("CycleColors", mCyclingOn);
    app.mPreferences.mSetIniPreference("Sound", app.mSoundOn);
    // A failure is reported but doesn't hold up the quit.
    if (!app.mPreferences.Write()) gErrorOut(gKivraLoadString(text::kErrorWritingFile) + "\nwinkivra.ini");
    return true;
}

}  // namespace winkivra
