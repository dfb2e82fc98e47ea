/*
 * Runs the city's file commands through document_, which calls back into this class, as its
 * CityDialogs, for each question and report. Commands that may save go through ReadyToSave, so
 * that the document has the view's present zoom. After a change of city, CityChanged brings the
 * window and its caption up to date.
 */
#include "winkivra/app/city/city_commands.h"

#include "game/base/debug.h"
#include "texts/kit/frame.h"
#include "winkivra/app/city/city_start_dialog.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/file_dialogs.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

platform::Path OwnCities() {
    return gKivraApplication->OwnFolder("Cities", "cities");
}

}  // namespace

// document_ receives *this, and is declared last so that window_ and view_ are already set when it
// is built.
CityCommands::CityCommands(winkivraPlaceWindow& window, City& city, CityView const& view)
    : window_(window), view_(view), document_(city, *this) {
    document_.mMayorName =
        ToWestern(gKivraApplication->mPreferences.mGetIniString("REGISTRATION", "Mayor Name"));
    document_.mCityFolder = OwnCities();
}

bool CityCommands::mFileLoadCityFile(platform::Path const& file) {
    // OpenFile isn't reached when gOpenHFile refuses the file; ChooseFileToOpen applies the same
    // test to a file picked by the user.
    return gOpenHFile(file) && document_.OpenFile(file);
}

bool CityCommands::CmFileNewCity() {
    return ReadyToSave().StartNewCity(gKivraApplication->FindData("kit/default.pvx"));
}

// The document can't see the view, so the zoom is copied at each command. Returning the document
// lets callers chain their command and not forget this step.
CityDocument& CityCommands::ReadyToSave() {
    document_.zoomLevel = view_.ZoomLevel();
    return document_;
}

void CityCommands::CmExportCity() {
    if (auto const file = AskPictureToExport()) mExportCity(*file);
}

// The whole map at the smallest size, whatever the window shows.
void CityCommands::mExportCity(platform::Path const& file) const {
    platform::Surface picture(1024, 768);
    // Drawing goes into a picture of its own through a const view, so the window's place and zoom
    // stay as they are.
    view_.DrawInto(picture, {508, 100}, kTinyView);
    if (!platform::WriteFile(file, platform::EncodeBitmap(picture, gKivraApplication->mGetPalette())))
        gErrorOut(gKivraLoadString(text::kErrorWritingFile));
}

CityDialogs::Answer CityCommands::AskToSaveCity() {
    auto const answer =
        gKivraMessage(text::kAskSaveCity, {}, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    // Whatever isn't a clear yes or no counts as cancel, which keeps the city from being dropped
    // by accident.
    return answer == QMessageBox::Yes  ? Answer::kYes
           : answer == QMessageBox::No ? Answer::kNo
                                       : Answer::kCancel;
}

std::optional<platform::Path> CityCommands::ChooseFileToOpen(platform::Path const& folder) {
    auto const file =
        mGetOpenFileName(text::kLoadCityTitle, text::kCityFilter, folder,
                         {{text::kOwnCities, OwnCities()},
                          {text::kShippedCities, gKivraApplication->ShippedFolder() / "cities"}});
    // A cancelled dialog and a file that gOpenHFile refuses both give an empty result, so the
    // caller treats them alike.
    return file && gOpenHFile(*file) ? file : std::nullopt;
}

std::optional<platform::Path> CityCommands::ChooseFileToSave(platform::Path const& folder,
                                                             std::string const& name) {
    // A city opened from a shipped folder is offered under the same name in the player's own
    // folder instead.
    return AskFileToSave(text::kSaveCityTitle, text::kCityFilter,
                         (MayWrite(folder) ? folder : OwnCities()) / name, "pvx");
}

NewCityDetails CityCommands::AskNewCityDetails() {
    return TCityStartDlg().Execute();
}

// Rests on IsShipped alone, and is asked about folders as well as files.
bool CityCommands::MayWrite(platform::Path const& file) const {
    return !gKivraApplication->IsShipped(file);
}

void CityCommands::ShowNotLoaded(platform::Path const& file, LoadFailure failure) {
    // There is no default case, so a compiler that checks enum switches can point out a new kind
    // of failure without a message.
    switch (failure.kind) {
        case LoadFailure::kCannotOpen:
            return gErrorOut(gKivraLoadString(text::kErrorOpeningFile, {FromPath(file)}), text::kErrorTitle);
        case LoadFailure::kNotIff:
            return gErrorOut(gKivraLoadString(text::kNotAnIffFile));
        case LoadFailure::kNotACity:
            return gErrorOut(gKivraLoadString(text::kNotACityFile));
        case LoadFailure::kOldVersion:
            return gErrorOut(gKivraLoadString(text::kOldFileVersion, {QString::number(failure.version)}));
        case LoadFailure::kDamaged:
            return gErrorOut(gKivraLoadString(text::kFailedDecompression));
    }
}

void CityCommands::ShowNotSaved() {
    gErrorOut(gKivraLoadString(text::kErrorWritingFile));
}

void CityCommands::ShowSaved(platform::Path const& file, bool hasNewName) {
    // The caption comes first because the message waits for the user, and the old name would stay
    // visible behind it.
    ShowCaption();
    gKivraMessage(gKivraLoadString(text::kGameSavedAs) + FromPath(file),
                  hasNewName ? text::kShortTitle : text::kProgramTitle);
}

void CityCommands::CityChanged() {
    ShowCaption();
    window_.GenerateGameStuff();
    tarmavox::DebugPrintf("City: %s", document_.File().filename().c_str());
}

void CityCommands::ShowCaption() {
    QString const title = gKivraLoadString(text::kPlaceTitle), name = FromPath(document_.File().filename());
    // Only the file's name is shown, without its folder. A city that has no file yet gets the bare
    // title, with no dash after it.
    window_.setWindowTitle(name.isEmpty() ? title : title + " - " + name);
}

}  // namespace winkivra
