/*
 * Holds what the kit's windows share, and finds the files they ask for. The constructor publishes
 * the global pointer and loads the language before any window exists; InitMainWindow then reads
 * the object sets and builds the frame. Data files are sought in the player's folder first, so a
 * copy there takes the place of the shipped one.
 */
#include "winkivra/app/frame/application.h"

#include "game/base/debug.h"
#include "texts/kit/frame.h"
#include "winkivra/app/frame/main_frame.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {

winkivraApp* gKivraApplication = nullptr;

// mPreferences is declared ahead of playerFolder_, so it has used the parameter before that is
// moved from.
winkivraApp::winkivraApp(platform::Path playerFolder, platform::Path shippedFolder, Speaker& speaker)
    : mPreferences(playerFolder / "winkivra.ini"),
      mSoundOn(mPreferences.mGetIniPreference("Sound", true)),
      playerFolder_(std::move(playerFolder)),
      mHomePath(std::move(shippedFolder)),
      speaker_(speaker) {
    gKivraApplication = this;
    mPreferences.mSetIniString("Version", "KIVRA", "256");
    mLoadLanguageDLL();
}

winkivraApp::~winkivraApp() {
    // The frame goes first, while its windows can still reach the application through the global
    // pointer.
    frame_.reset();
    gKivraApplication = nullptr;
}

void winkivraApp::mLoadLanguageDLL() {
    SetLanguageModule({});
    QString const language = mPreferences.mGetIniString("Localize", "Language");
    // An empty preference means USA, and GER would give KIVRAGER.txt. A name that isn't a plain
    // file name is treated like a missing file.
    std::string const name = "KIVRA" + (language.isEmpty() ? "USA" : language.toStdString()) + ".txt";
    auto const lines =
        platform::IsPlainFileName(name) ? platform::ReadFile(FindData("kit/" + name)) : std::nullopt;
    if (lines) {
        SetLanguageModule(QString::fromUtf8(*lines));
    } else if (name != "KIVRAUSA.txt") {
        gErrorOut(gKivraLoadString(text::kNoLanguageModule), text::kErrorTitle);
    }
}

void winkivraApp::InitMainWindow() {
    // A step added below needs a higher count here.
    constexpr int kSteps = 15 + 3;  // of reading the database, and those below
    gBeginWaitWindow(kSteps, gKivraLoadString(text::kSettingUp), gKivraLoadString(text::kProgramTitle));
    ReadInstalledSet(mWorkingSet);
    mSourceSet = mWorkingSet;
    gUpdateWaitWindow();

    frame_ = std::make_unique<winkivraMDIFrame>();
    mClient = frame_->Client();
    gUpdateWaitWindow();
    mClient->SetupWindow();
    gUpdateWaitWindow();
    gEndWaitWindow();

    frame_->showMaximized();
    tarmavox::DebugPrintf("Kit: ready");
}

void winkivraApp::mKivraSound(int number) {
    std::string const name(SoundFileName(number));
    if (!mSoundOn || name.empty()) return;
    QString const folder = mPreferences.mGetIniString("Paths", "Music");
    // A folder named in the preferences replaces the search: a sound missing there is not looked
    // for elsewhere.
    speaker_.Play(number, folder.isEmpty() ? FindData("sound/kit/" + name) : ToPath(folder) / name);
}

platform::Path winkivraApp::FindData(std::string const& name) const {
    if (auto const own = platform::FindFile(playerFolder_, name)) return *own;
    // A file found nowhere still yields a path, so callers must expect the reading to fail.
    return platform::FindFile(mHomePath, name).value_or(mHomePath / name);
}

bool winkivraApp::IsShipped(platform::Path const& file) const {
    std::error_code error;
    platform::Path const way =
        weakly_canonical(file, error).lexically_relative(weakly_canonical(mHomePath, error));
    // With /kit as the shipped folder, /kit/sound/a.wav becomes sound/a.wav and counts as shipped;
    // /other/a.wav becomes ../other/a.wav and doesn't. The path is empty where no relative way
    // exists.
    return !way.empty() && *way.begin() != "..";
}

platform::Path winkivraApp::OwnFolder(QString const& preference, char const* usual) const {
    if (QString const named = mPreferences.mGetIniString("Paths", preference); !named.isEmpty())
        return ToPath(named);
    platform::Path const folder = platform::FindFile(playerFolder_, usual).value_or(playerFolder_ / usual);
    std::error_code error;
    // A failure is ignored here and shows when the folder is used.
    create_directories(folder, error);
    return folder;
}

}  // namespace winkivra
