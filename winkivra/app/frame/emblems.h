// The kit's icon, and the picture that shows while it starts.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

QIcon ProgramIcon();
QPixmap SplashPicture();

}  // namespace winkivra
