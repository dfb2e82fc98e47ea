/*
 * Builds the form and holds the user in it until CmOk accepts the name. The radio buttons carry
 * the final year and level as their numbers in the two groups, so Execute reads the answers
 * without any table. Escape leads to reject(), which this class leaves empty, so accept() is the
 * way out.
 */
#include "winkivra/app/city/city_start_dialog.h"

#include <QGroupBox>
#include <QRadioButton>

#include "texts/kit/city.h"
#include "texts/kit/frame.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

// A name of 32 characters passes CmOk, but Execute keeps just its first 31.
constexpr int kLongestName = 32, kLongestKeptName = 31;

QRadioButton* AddChoice(QButtonGroup& group, int number, QString const& label) {
    auto* const button = new QRadioButton(label);
    // This has to come before addButton: the group is still empty only for its first button, which
    // becomes the default. As one button is thus checked from the start, checkedId() has a real
    // number to give.
    button->setChecked(group.buttons().isEmpty());
    group.addButton(button, number);
    return button;
}

}  // namespace

TCityStartDlg::TCityStartDlg() : QDialog(MainWindow(), Qt::CustomizeWindowHint | Qt::WindowTitleHint) {
    setWindowTitle(gKivraLoadString(text::kProgramTitle));
    // The field takes far more than is allowed, so that CmOk can tell the user about a long name
    // instead of the field cutting it silently.
    name_->setMaxLength(254);
    auto* const nameLabel = new QLabel(gKivraLoadString(text::kCityName));
    nameLabel->setBuddy(name_);

    auto* const levelBox = new QGroupBox(gKivraLoadString(text::kDifficulty));
    auto* const levelRows = new QGridLayout(levelBox);
    constexpr std::pair<TextId, TextId> kLevels[] = {{text::kEasy, text::kEasyFunds},
                                                     {text::kMedium, text::kMediumFunds},
                                                     {text::kHard, text::kHardFunds}};
    for (int row = 0; auto const& [name, funds] : kLevels) {
        // Rows count from 0 and levels from 1: the first row, easy, is level 1. The row moves on
        // only after the funds are placed beside the name.
        levelRows->addWidget(AddChoice(levels_, row + 1, gKivraLoadString(name)), row, 0);
        levelRows->addWidget(new QLabel(gKivraLoadString(funds)), row++, 1);
    }

    auto* const yearBox = new QGroupBox(gKivraLoadString(text::kStartingYear));
    auto* const yearRows = new QVBoxLayout(yearBox);
    for (int const year : {1900, 1950, 2000, 2050})
        yearRows->addWidget(AddChoice(years_, year, QString::number(year)));

    auto* const buttons = new QDialogButtonBox;
    buttons->addButton(gKivraLoadString(text::kDone), QDialogButtonBox::AcceptRole);
    connect(buttons, &QDialogButtonBox::accepted, this, [this] { CmOk(); });

    auto* const grid = new QGridLayout(this);
    grid->setSizeConstraint(QLayout::SetFixedSize);
    grid->addWidget(nameLabel, 0, 0, 1, 2);
    grid->addWidget(name_, 1, 0, 1, 2);
    grid->addWidget(levelBox, 2, 0);
    grid->addWidget(yearBox, 2, 1);
    grid->addWidget(buttons, 3, 0, 1, 2);
}

void TCityStartDlg::CmOk() {
    // Either error returns without accept(), so the dialog stays open with the text as typed.
    if (name_->text().size() > kLongestName) return gErrorOut(gKivraLoadString(text::kCityNameTooLong));
    if (name_->text().isEmpty()) return gErrorOut(gKivraLoadString(text::kCityNameMissing));
    accept();
}

NewCityDetails TCityStartDlg::Execute() {
    // The result of exec() needs no check, as there is no cancelled outcome to tell apart.
    exec();
    return {ToWestern(name_->text()).substr(0, kLongestKeptName), years_.checkedId(), levels_.checkedId()};
}

}  // namespace winkivra
