/*
 * Builds the about dialog in its constructor: icon, title and version above, a read-only field
 * with the notes below them, and an OK button that closes it.
 */
#include "winkivra/app/frame/about_box.h"

#include <QPlainTextEdit>

#include "texts/kit/frame.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/emblems.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {

winkivraAboutDlg::winkivraAboutDlg(QWidget* owner) : QDialog(owner) {
    setWindowTitle(gKivraLoadString(text::kAboutTitle));

    auto* const icon = new QLabel;
    // Rendered for the screen's pixel ratio, so that the icon is sharp on a dense display.
    icon->setPixmap(ProgramIcon().pixmap({64, 64}, devicePixelRatio()));
    auto* const title = new QLabel(gKivraLoadString(text::kProgramTitle));
    QFont large = title->font();
    large.setPointSizeF(large.pointSizeF() * 2);
    large.setBold(true);
    title->setFont(large);
    auto* const version =
        new QLabel(KIT_PRODUCT_NAME " " + gKivraLoadString(text::kVersion) + " " KIT_PRODUCT_VERSION);

    auto* const notes = new QPlainTextEdit;
    notes->setReadOnly(true);
    // The Tab key passes the notes by, but a click still lets the user select and copy text.
    notes->setFocusPolicy(Qt::ClickFocus);
    notes->setMinimumSize(60 * fontMetrics().averageCharWidth(), 12 * fontMetrics().height());
    // Without the file the field stays empty and the dialog opens all the same.
    if (auto const bytes = platform::ReadFile(gKivraApplication->FindData("kit/sversion.inf")))
        notes->setPlainText(QString::fromUtf8(*bytes));

    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);

    auto* const grid = new QGridLayout(this);
    grid->addWidget(icon, 0, 0, 2, 1);
    grid->addWidget(title, 0, 1);
    grid->addWidget(version, 1, 1);
    grid->addWidget(notes, 2, 0, 1, 2);
    grid->addWidget(buttons, 3, 0, 1, 2);
    grid->setColumnStretch(1, 1);
    // Extra height goes to the notes, while the rows around them keep theirs.
    grid->setRowStretch(2, 1);
}

}  // namespace winkivra
