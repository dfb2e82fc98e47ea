// Pictures to and from other programs.
#pragma once

#include "platform/surface.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

void PutOnClipboard(platform::Surface const& picture, platform::Palette const& colors);
bool CeEditPaste();
// In the kit's colours, and no larger than a drawing.
std::optional<platform::Surface> TakeFromClipboard();

}  // namespace winkivra
