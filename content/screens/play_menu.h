// The menu over a running drive, and its icons.
#pragma once

#include "content/paint/painting.h"

namespace content {

Picture PlayMenuFrame();
// Two columns of five: as they are, and lit.
Picture PlayMenuIcons();

}  // namespace content
