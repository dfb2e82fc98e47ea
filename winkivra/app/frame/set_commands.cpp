/*
 * Loads and saves the object sets and sees to it that changes to the working set aren't dropped
 * unasked. asFiled_ keeps the set's contents in file form from the last load or save, and
 * MaySetAside() compares a new image with it to find out whether there is anything to save. Load()
 * asks for a file and hands it to Read(), which can also be called with a path already known. Both
 * ways of saving end in Write().
 */
#include "winkivra/app/frame/set_commands.h"

#include <QFile>

#include "texts/kit/frame.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/mover/mover_window.h"
#include "winkivra/app/shared/file_dialogs.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

constexpr int kDosShapes = 686;

}  // namespace

FileType mGetFileType(platform::Path const& file) {
    std::error_code error;
    QFile in(FromPath(file));
    if (!is_regular_file(file, error) || !in.open(QFile::ReadOnly)) return FileType::kCity;
    // The kind is told by the first bytes and not by the extension; nine are enough for the longer
    // mark. What is missing, unreadable or unknown passes for a city.
    QByteArray const start = in.read(9);
    return start.startsWith("KIFF") ? FileType::kObjectSet
           : start == "LARGE.DAT"   ? FileType::kDosSet
                                    : FileType::kCity;
}

bool ReadInstalledSet(cEditableTileSet& set) {
    platform::Path const file = gKivraApplication->FindData("kit/tiles.db");
    if (!gOpenHFile(file)) return false;
    bool const isRead = set.mReadFromFile(file, gUpdateWaitWindow);
    if (!isRead) gErrorOut(FromPath(file), text::kFileErrorOn);
    return isRead;
}

platform::Path mAttachKif(platform::Path file) {
    return file.replace_extension("KIF");
}

// The client is still being built when this runs, so it may be stored here but not yet used. The
// working set as it stands counts as filed.
SetCommands::SetCommands(winkivraMDIClient& client)
    : client_(client), mKiffFolder(gKivraApplication->OwnFolder("TileSets", "kit")) {
    NoteFiled();
}

void SetCommands::NoteFiled(bool isNameMadeUp) {
    // True when the set's file name was derived and not chosen by the user; CmFileSaveWorking()
    // then takes more care.
    isNameMadeUp_ = isNameMadeUp;
    asFiled_ = gKivraApplication->mWorkingSet.MakeKIFF();
}

void SetCommands::CmFileLoadSource() {
    Load(WhichSet::kSource, text::kLoadSourceTitle);
}

void SetCommands::CmFileLoadWorking() {
    if (MaySetAside()) Load(WhichSet::kWorking, text::kLoadWorkingTitle);
}

void SetCommands::CmFileNewWorking() {
    if (!MaySetAside() || !ReadInstalledSet(gKivraApplication->mWorkingSet)) return;
    NoteFiled();
    client_.mDoDibs();
}

bool SetCommands::MaySetAside() {
    // Must come before the comparison, or changes that a window still holds would go unnoticed.
    client_.StoreWork();
    if (gKivraApplication->mWorkingSet.MakeKIFF() == asFiled_) return true;
    auto const answer =
        gKivraMessage(text::kAskSaveSet, {}, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    // Yes counts only if the save went through: leaving the file dialog without a name keeps the
    // set, just as Cancel does.
    return answer == QMessageBox::No || (answer == QMessageBox::Yes && CmFileSaveWorking());
}

void SetCommands::Load(WhichSet which, TextId title) {
    auto const file = mGetOpenFileName(title, text::kSetFilter, mKiffFolder);
    if (!file) return;
    mKiffFolder = file->parent_path();
    Read(which, *file);
}

void SetCommands::Read(WhichSet which, platform::Path const& file) {
    if (!gOpenHFile(file)) return;
    // No other command may start on the sets while one is being read.
    winkivraMDIClient::Busy const busy(client_);
    bool const isWorking = which == WhichSet::kWorking, isDos = mGetFileType(file) == FileType::kDosSet;
    cEditableTileSet& set = isWorking ? gKivraApplication->mWorkingSet : gKivraApplication->mSourceSet;
    if (!(isDos ? mReadFromTILFile(set, file) : mReadFromKIFFile(set, file)))
        return gErrorOut(gKivraLoadString(text::kNotAKif));
    // The working set is always saved as KIFF, so one read from a DOS file gets a new name:
    // OLD.TIL becomes OLD.KIF. A source set keeps the name it was read from.
    set.SetFile(isDos && isWorking ? mAttachKif(file) : file);
    if (isWorking) NoteFiled(isDos);
    client_.mDoDibs(which);
}

bool SetCommands::mReadFromKIFFile(cEditableTileSet& set, platform::Path const& file) {
    WaitCursor const hourglass;
    return set.mReadFromKIFFFile(file);
}

bool SetCommands::mReadFromTILFile(cEditableTileSet& set, platform::Path const& file) {
    gBeginWaitWindow(kDosShapes, gKivraLoadString(text::kTranslatingFromDos),
                     gKivraLoadString(text::kProgramTitle));
    bool const isRead = set.mReadFromDOSFile(file, gUpdateWaitWindow);
    gEndWaitWindow();
    return isRead;
}

bool SetCommands::CmFileSaveWorking() {
    platform::Path const file = gKivraApplication->mWorkingSet.File();
    // Without a file yet, or with one that came with the program, the user has to choose a name.
    if (file.empty() || gKivraApplication->IsShipped(file)) return CmFileSaveWorkingAs();
    // The user never chose the derived name, and a file may already bear it, so MayReplace() must
    // agree first.
    if (isNameMadeUp_ && !MayReplace(file)) return CmFileSaveWorkingAs();
    return Write(file, file.filename());
}

bool SetCommands::CmFileSaveWorkingAs() {
    winkivraApp const& app = *gKivraApplication;
    // The dialog shouldn't start in a folder that came with the program, so the user's own folder
    // takes its place.
    platform::Path const folder = app.IsShipped(mKiffFolder) ? app.OwnFolder("TileSets", "kit") : mKiffFolder;
    auto const file = AskFileToSave(text::kSaveWorkingTitle, text::kSetFilter,
                                    folder / app.mWorkingSet.File().filename(), "kif");
    if (!file) return false;
    mKiffFolder = file->parent_path();
    return Write(*file, *file);
}

bool SetCommands::Write(platform::Path const& file, platform::Path const& shownName) {
    client_.StoreWork();
    if (!gKivraApplication->mWorkingSet.mWriteToKIFFFile(file)) {
        gErrorOut(gKivraLoadString(text::kErrorWritingFile));
        // NoteFiled() is left out here, so changes still count as unsaved after a failed write.
        return false;
    }
    NoteFiled();
    client_.GetMoverWindow()->SetChanged(WhichSet::kWorking);  // it shows the file's name
    gKivraMessage(gKivraLoadString(text::kSetSavedAs, {FromPath(shownName)}));
    return true;
}

}  // namespace winkivra
