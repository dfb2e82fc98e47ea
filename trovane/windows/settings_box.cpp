/*
 * Shows the settings of a race in fields and reads them back as RaceSettings. Show fills the
 * fields with showing_ set, so that only the user's edits reach onChange, whose owner then fetches
 * the new values through Settings. Limits are kept by the fields themselves, through validators,
 * lengths and ranges, and the title is converted on its way in and out.
 */
#include "trovane/windows/settings_box.h"

#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QScopedValueRollback>
#include <QSpinBox>

#include "platform/text.h"

namespace trovane {
namespace {

QString FromWestern(std::string const& text) {
    return QString::fromStdString(platform::ToUtf8(text));
}

std::string ToWestern(QString const& text) {
    return platform::FromUtf8(text.toStdString());
}

// Takes only what the game can show.
class WesternLetters : public QValidator {
public:
    using QValidator::QValidator;

    State validate(QString& text, int&) const override {
        bool const hasControls = std::ranges::any_of(text, [](QChar letter) { return letter < u' '; });
        // A letter that the game's encoding lacks doesn't survive the way there and back, so the
        // comparison fails. Invalid, unlike Intermediate, makes the field refuse the key at once.
        return !hasControls && FromWestern(ToWestern(text)) == text ? Acceptable : Invalid;
    }
};

// The largest number is all nines.
QLineEdit* DigitField(int largest) {
    auto* const field = new QLineEdit;
    // The length alone keeps the range: if the largest is 999, three digits can't exceed it.
    field->setMaxLength(QString::number(largest).size());
    // The pattern lets the field be empty, and Settings then reads 0.
    field->setValidator(new QRegularExpressionValidator(QRegularExpression("[0-9]*"), field));
    field->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);  // as wide as its column
    return field;
}

QSpinBox* Spin(int least, int most) {
    auto* const spin = new QSpinBox;
    spin->setRange(least, most);
    // The number changes only in steps, so no half-typed value is reported, such as the 1 on the
    // way to 12.
    spin->findChild<QLineEdit*>()->setReadOnly(true);
    return spin;
}

}  // namespace

SettingsBox::SettingsBox()
    : QGroupBox("Race Specifications"),
      title_(new QLineEdit),
      limit_(DigitField(RaceSettings::kMostSeconds)),
      bonus_(DigitField(RaceSettings::kMostBonusSeconds)),
      laps_(Spin(1, RaceSettings::kMostLaps)),
      racers_(Spin(0, RaceSettings::kMostRacers)),
      difficulty_(new QComboBox) {
    title_->setValidator(new WesternLetters(title_));
    // The entries must stand in the order of Difficulty's values, because Settings and Show cast
    // between index and value.
    difficulty_->addItems({"Easy", "Medium", "Hard"});

    auto* const grid = new QGridLayout(this);
    int row = 0;
    auto const add = [&](QString const& text, QWidget* field, int columns = 1) {
        auto* const label = new QLabel(text);
        label->setBuddy(field);
        grid->addWidget(label, row, 0);
        grid->addWidget(field, row++, 1, 1, columns);
    };
    add("Race &Title", title_, 2);
    add("Time L&imit", limit_);
    // add has already moved on to the next row, so the unit goes into the one before.
    grid->addWidget(new QLabel("Seconds"), row - 1, 2);
    add("Checkpoint Time &Bonus", bonus_);
    grid->addWidget(new QLabel("Seconds"), row - 1, 2);
    add("La&ps", laps_);
    add("&Racers", racers_);
    add("Race Di&fficulty", difficulty_);
    grid->setColumnStretch(2, 1);
    grid->setRowStretch(row, 1);
    title_->setMinimumWidth(fontMetrics().horizontalAdvance('r') * (RaceSettings::kLongestTypedTitle + 4));

    auto const changed = [this] {
        // Qt sends these signals for changes made by code too. Without the test, Show would report
        // a race of which half the fields are still old.
        if (!showing_) onChange();
    };
    for (QLineEdit* const field : {title_, limit_, bonus_})
        connect(field, &QLineEdit::textChanged, this, changed);
    for (QSpinBox* const spin : {laps_, racers_}) connect(spin, &QSpinBox::valueChanged, this, changed);
    connect(difficulty_, &QComboBox::currentIndexChanged, this, changed);
}

RaceSettings SettingsBox::Settings() const {
    return {.title = ToWestern(title_->text()),
            .limitSeconds = limit_->text().toInt(),
            .bonusSeconds = bonus_->text().toInt(),
            .laps = laps_->value(),
            .racers = racers_->value(),
            .difficulty = Difficulty{difficulty_->currentIndex()}};
}

void SettingsBox::Show(RaceSettings const& settings) {
    // The flag gets its former value back when Show returns, by which time every field has been
    // set.
    QScopedValueRollback const showing(showing_, true);
    // The length must be set before the text, which would otherwise be cut. A longer title from a
    // file is thus kept whole, and the next race shown sets the limit anew.
    title_->setMaxLength(std::max<int>(RaceSettings::kLongestTypedTitle, settings.title.size()));
    title_->setText(FromWestern(settings.title));
    title_->setCursorPosition(0);
    limit_->setText(QString::number(settings.limitSeconds));
    bonus_->setText(QString::number(settings.bonusSeconds));
    laps_->setValue(settings.laps);
    racers_->setValue(settings.racers);
    difficulty_->setCurrentIndex(static_cast<int>(settings.difficulty));
}

}  // namespace trovane
