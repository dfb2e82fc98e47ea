// Asks for a new city's name, difficulty and year. It can't be left without a name.
#pragma once

#include <QButtonGroup>
#include <QLineEdit>

#include "winkivra/app/shared/qt.h"
#include "winkivra/engine/city_files.h"

namespace winkivra {

class TCityStartDlg : public QDialog {
public:
    TCityStartDlg();
    NewCityDetails Execute();

private:
    void CmOk();
    void reject() override {}

    QLineEdit* name_ = new QLineEdit;
    QButtonGroup levels_, years_;  // their numbers are those of the details
};

}  // namespace winkivra
