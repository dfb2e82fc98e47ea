// "Grid Settings": the width and the height of the painter's grid.
#pragma once

#include "platform/geometry.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

inline constexpr int kLargestGrid = 65;

class cGridDialog : public QDialog {
public:
    // OK changes the grid.
    cGridDialog(QWidget* parent, platform::Point& grid);
};

}  // namespace winkivra
