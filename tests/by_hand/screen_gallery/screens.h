// The screens of the gallery. Each is opened once the game has its window and before it has a mode or a city.
#pragma once

#include "game/app/command_line.h"

namespace tarmavox::gallery {

// Enters the city that the command line names, or one of the game's own. No drive has begun yet.
void EnterCity(CommandLine const& line);

void OpenCockpit(CommandLine const& line);
void OpenGarage(CommandLine const& line);
void OpenCarLot(CommandLine const& line);
void OpenFactory(CommandLine const& line);
void OpenCheckupOfWreck(CommandLine const& line);
void OpenAliens(CommandLine const& line);
void OpenImport(CommandLine const& line);

void OpenRaceMenu(CommandLine const& line);
void OpenNameAndCarMenu(CommandLine const& line);

}  // namespace tarmavox::gallery
