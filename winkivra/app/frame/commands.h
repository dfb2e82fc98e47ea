// The commands of the frame's menus. Where each stands is in menus.cpp; what it does, whoever offers it says.
#pragma once

#include <functional>

namespace winkivra {

// A command's number is also that of its hint.
// clang-format off
enum class CommandId {
    CmFileExportTile = 104,
    CmFileLoadCity = 110, CmFileLoadSource, CmFileLoadWorking,
    CmFileSaveCity = 120, CmFileSaveWorking,
    CmExportCity = 123,
    CmFileSaveCityAs = 130, CmFileSaveWorkingAs,
    CmFileNewCity = 140, CmFileNewWorking,
    CmTileGroupResidential = 202, CmTileGroupCommercial, CmTileGroupIndustrial, CmTileGroupSpecial,
    CmTileGroupPower, CmTileGroupTransportation, CmTileGroupMisc, CmTileGroupAnimatingI,
    CmTileGroupAnimatingII, CmTileGroupConstruction, CmTileGroupAll,
    mMoverMoveSelected = 310, mMoverMoveAll,
    CmUndo = 410, CmEditCopy, CmEditPaste, CmClearTile, CmRevertTile, CmRotate, CmFlipHorz, CmFlipVert,
    CmRenameTile, CmRevertObjectName,
    CmAdjustGrid = 510, CmSnapToGrid, CmShowDrawGrid, CmShowClipGrid, CmAnimateColors, CmStepColorAnimation,
    CmSound,
    CmHelpAbout = 2009,
    CmExit = 24310,
    CmHelpIndex = 24341,
    CmHelpUsingHelp = 24345,
    CmCascade = 24361,
    CmPrintSetup = 26006, CmPrintCity,
};
// clang-format on

struct Command {
    std::function<void()> run;
    std::function<bool()> isEnabled = {};  // without it always
    std::function<bool()> isChecked = {};  // without it the item has no check mark
};

// Which tool window's menus stand in the frame.
enum class MenuId { kPlace = 200, kMover = 300, kEdit = 400 };

}  // namespace winkivra
