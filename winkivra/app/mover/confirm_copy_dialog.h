// "Confirm Object Copy": lists the objects of the working set that are about to be replaced.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

class cConfirmCopyDialog : public QDialog {
public:
    cConfirmCopyDialog(QWidget* parent, std::vector<int> const& objects);
};

}  // namespace winkivra
