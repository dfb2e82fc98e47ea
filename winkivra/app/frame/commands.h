// The commands of the frame's menus. Where each stands is in menus.cpp; what it does, whoever offers it says.
#pragma once

#include <functional>

namespace winkivra {

// A command's number is also that of its hint.
enum class CommandId {
    kExportTile = 104,
    kLoadCity = 110, kLoadSource, kLoadWorking,
    kSaveCity = 120, kSaveWorking,
    kExportCity = 123,
    kSaveCityAs = 130, kSaveWorkingAs,
    kNewCity = 140, kNewWorking,
    kResidential = 202, kCommercial, kIndustrial, kSpecial, kPower, kTransportation, kMisc, kAnimated1,
    kAnimated2, kConstruction, kAllObjects,
    kCopySelected = 310, kCopyAll,
    kUndo = 410, kCopy, kPaste, kClear, kRevert, kRotate, kFlipHorz, kFlipVert, kRename, kRevertName,
    kGridSettings = 510, kSnapToGrid, kShowGrid, kShowClipRegion, kCycleColors, kIncrementCycle, kSound,
    kAbout = 2009,
    kExit = 24310,
    kHelpContents = 24341,
    kUsingHelp = 24345,
    kCascade = 24361,
    kPrintSetup = 26006, kPrintCity,
};

struct Command {
    std::function<void()> run;
    std::function<bool()> isEnabled = {};  // without it always
    std::function<bool()> isChecked = {};  // without it the item has no check mark
};

// Which tool window's menus stand in the frame.
enum class MenuId { kPlace = 200, kMover = 300, kEdit = 400 };

}  // namespace winkivra
