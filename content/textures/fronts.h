// Facades with one purpose: public buildings, clean industry, building sites and ruins.
#pragma once

#include "content/textures/wall.h"

namespace content {

void Temple(Wall& wall);
void Villa(Wall& wall);
void Ward(Wall& wall);
void Cells(Wall& wall);
void Gates(Wall& wall);
void Lab(Wall& wall);
void Decks(Wall& wall);
void Frame(Wall& wall);
void Netting(Wall& wall);
void Boarded(Wall& wall);

void RollerDoor(Wall& wall);

}  // namespace content
