// The boxes with which the game speaks to the player. While one waits for an answer the world stands still.
#pragma once

#include <string>
#include <string_view>

#include "game/display/widgets/message_box.h"

namespace tarmavox {

// The answers to a box reach the program under the box's id.
enum BoxId : int {
    kOpenNotice = 1,  // the player has closed a notice himself
    kFileErrorBox = 2009,
    kNoticeBox = 2010,
    kCityFailureBox = 2011,
    kDriveFailureBox = 2012,
    kQuitBox = 2014,
    kMessageWindow = 2212,
    kEpisodeEndBox = 2022,
    kMissingCityBox = 2023,
    kNoSessionsBox = 2024,
    kMissingEpisodeCityBox = 2215,
};

// Return at once; the program resumes the game when it hears the answer. Null without a screen.
MessageBoxWindow* ShowMessageBox(int boxId, std::string_view text, int buttons);
MessageBoxWindow* ShowMessageBoxById(int boxId, int textId, int buttons);

// Wait for the answer and give it.
int RunMessageBox(int boxId, std::string_view text, int buttons);
int RunMessageBoxById(int boxId, int textId, int buttons);

// Asks for a line of text. kOk when the player has confirmed it. Without `mostCharacters` it takes a name in
// the menus, and a sentence elsewhere.
int ShowMessageWindow(std::string_view title, std::string& text, int mostCharacters = 0);

// A text without buttons, which stays until it is closed or another one comes. The game goes on behind it.
void ShowNoticeById(int textId);
void CloseNotice();
// How far the work has come that the notice speaks of.
void SetNoticeProgress(double value);

}  // namespace tarmavox
