// The program's name and version, and the notes in kit/sversion.inf.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

class winkivraAboutDlg : public QDialog {
public:
    explicit winkivraAboutDlg(QWidget* owner);
};

}  // namespace winkivra
