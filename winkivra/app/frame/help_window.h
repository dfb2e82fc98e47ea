// The kit's help: pages with links, from texts/kit/help/.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

enum class HelpContext { kContents, kPainter, kUsingHelp, kMover, kCity, kPrinting };

// A modal dialog names itself as the owner, or the help couldn't be worked while it is open.
void ShowHelp(HelpContext context, QWidget* owner = nullptr);

}  // namespace winkivra
