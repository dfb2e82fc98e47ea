// The fields for a race's title and numbers.
#pragma once

#include <functional>
#include <QGroupBox>

#include "trovane/course/race.h"

class QComboBox;
class QLineEdit;
class QSpinBox;

namespace trovane {

class SettingsBox : public QGroupBox {
public:
    SettingsBox();

    RaceSettings Settings() const;
    void Show(RaceSettings const& settings);

    // Only for what the player changes.
    std::function<void()> onChange;

private:
    QLineEdit *title_, *limit_, *bonus_;
    QSpinBox *laps_, *racers_;
    QComboBox* difficulty_;
    bool showing_ = false;
};

}  // namespace trovane
