/*
 * Carries the player's setup between the live state of the game and a preferences store of
 * numbered items. CreatePreferences reads fixed arrays of 32-bit words and hands them to the view,
 * the camera, the language and Settings(); SavePreferences gathers the same values back from those
 * places. The array positions are the stored format, so reading and writing must agree on them.
 * CheckJoystickPreferences compares the joysticks of the last save with those present now.
 */
#include "game/app/settings.h"

#include <array>

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/citylife/camera_parms.h"
#include "game/display/boxes.h"
#include "game/engine/view.h"
#include "game/formats/preferences.h"
#include "game/input/joysticks.h"
#include "game/screens/drive/view_settings.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr char kFile[] = "tarmavox.cfg";

constexpr std::uint32_t kProgram = 0x2FFFFFF, kDisplay = 0x3FFFFFF, kCamera = 0x5FFFFFF;
constexpr std::uint32_t kJoystickCount = 0x4EEEEEE, kFirstJoystickName = 0xEEEEEE;

// Words of the two records.
enum ProgramWord {
    // The values are positions in the stored record. Words 3 and 5 have no name here, and
    // SavePreferences writes them as 0 because it starts from a zeroed record.
    kViewDetail,
    kPaletteGrid,
    kDebugWindow,
    kWindowed = 4,
    kPriority = 6,
    kLanguage,
    kProgramWords
};
enum DisplayWord { kObjectTextures, kGroundTextures, kSky, kDashboard, kDisplayWords };

using ProgramRecord = std::array<std::int32_t, kProgramWords>;
using DisplayRecord = std::array<std::int32_t, kDisplayWords>;

Textures ToTextures(std::int32_t word) {
    return word ? Textures::On : Textures::Off;
}

}  // namespace

ProgramSettings& Settings() {
    static ProgramSettings settings;
    return settings;
}

void CreatePreferences() {
    Preferences().OpenFile(GetPath(DirSettings, kFile));
    Preferences().OpenFile(GetSavePath(DirSettings, kFile));

    ProgramRecord program{};
    program[kViewDetail] = static_cast<int>(DrivingView().detail);
    Preferences().GetWords(kProgram, program);
    // Checked before the cast: a stored 3 or -1 leaves the detail as it was.
    if (program[kViewDetail] >= 0 && program[kViewDetail] <= 2)
        DrivingView().detail = static_cast<ViewDetail>(program[kViewDetail]);
    Settings().paletteGrid = program[kPaletteGrid];
    Settings().debugWindow = program[kDebugWindow];
    Settings().windowed = program[kWindowed];
    Settings().priority = program[kPriority];
    // Zero stands for no stored choice, so the language set before this call stays.
    if (program[kLanguage]) SetLanguage(program[kLanguage]);

    DisplayRecord display{1, 1, 1, 1};
    Preferences().GetWords(kDisplay, display);
    ViewTextures() = {ToTextures(display[kObjectTextures]), ToTextures(display[kGroundTextures])};
    DrivingView().sky = display[kSky];

    // The bytes are taken only when the size matches CameraPrefs exactly; otherwise the camera
    // keeps what it has.
    if (auto const stored = Preferences().GetItemData(kCamera);
        stored && stored->size() == sizeof(CameraPrefs)) {
        CameraPrefs camera;
        Preferences().GetWords(kCamera, camera);
        SetCameraPrefs(camera);
    }
}

bool SavePreferences() {
    ProgramRecord program{};
    program[kViewDetail] = static_cast<int>(DrivingView().detail);
    program[kPaletteGrid] = Settings().paletteGrid;
    program[kDebugWindow] = Settings().debugWindow;
    program[kWindowed] = Settings().windowed;
    program[kPriority] = Settings().priority;
    program[kLanguage] = CurrentLanguage();
    Preferences().SetWords(kProgram, program);

    DisplayRecord display{1, 1, 1, 1};
    Preferences().GetWords(kDisplay, display);  // the dashboard's word stays
    display[kObjectTextures] = ViewTextures().objects == Textures::On;
    display[kGroundTextures] = ViewTextures().ground == Textures::On;
    display[kSky] = DrivingView().sky;
    Preferences().SetWords(kDisplay, display);

    Preferences().SetWords(kCamera, GetCameraPrefs());

    std::int32_t const joysticks = GameJoysticks().Count();
    Preferences().SetWords(kJoystickCount, {&joysticks, 1});
    // One key per joystick: the second goes to 0xEEEEEF. Names beyond the count may remain from an
    // earlier save, but CheckJoystickPreferences doesn't read past the count.
    for (int i = 0; i < joysticks; ++i)
        Preferences().SetText(kFirstJoystickName + i, GameJoysticks().GetJoystickOEMName(i));
    return Preferences().Save();
}

void SavePreferencesOrTell() {
    if (!SavePreferences()) ShowMessageBoxById(kNoticeBox, text::kSettingsNotSaved, kOk);
}

bool CheckJoystickPreferences() {
    std::int32_t known = 0;
    Preferences().GetWords(kJoystickCount, {&known, 1});
    // An impossible count is taken as 0, so one joystick present is enough to report a change.
    if (known < 0 || known > platform::kMostJoysticks) known = 0;
    // Fewer joysticks than before is no change in itself: with 2 known and 1 present, only the
    // first name is compared.
    if (GameJoysticks().Count() > known) return true;
    for (int i = 0; i < GameJoysticks().Count(); ++i) {
        std::string const name = Preferences().GetText(kFirstJoystickName + i);
        if (!name.empty() && name != GameJoysticks().GetJoystickOEMName(i)) return true;
    }
    return false;
}

}  // namespace tarmavox
