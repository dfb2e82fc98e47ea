// The editor's own pictures, drawn at the size at which they are shown.
#pragma once

#include <QIcon>
#include <QImage>

namespace trovane {

QImage TitlePicture(int sidePixels);
QIcon ProgramIcon();

}  // namespace trovane
