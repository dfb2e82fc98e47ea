/*
 * Lists the long names of the given objects above an OK and a Cancel button. The answer is the
 * dialog's result, which the mover compares with Accepted before it copies.
 */
#include "winkivra/app/mover/confirm_copy_dialog.h"

#include <QListWidget>

#include "texts/kit/mover.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/object_cells.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {

cConfirmCopyDialog::cConfirmCopyDialog(QWidget* parent, std::vector<int> const& objects) : QDialog(parent) {
    setWindowTitle(gKivraLoadString(text::kConfirmObjectCopy));
    auto* const list = new QListWidget;
    // The list is only for reading: it marks nothing and takes no keyboard focus from the buttons.
    list->setSelectionMode(QListWidget::NoSelection);
    list->setFocusPolicy(Qt::NoFocus);
    // Named after the working set, because the objects there are the ones that get lost.
    for (int const object : objects) list->addItem(LongNameOf(gKivraApplication->mWorkingSet, object));
    auto* const layout = new QVBoxLayout(this);
    layout->addWidget(new QLabel(gKivraLoadString(text::kTileToCopy)), 0, Qt::AlignHCenter);
    layout->addWidget(list);
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    layout->addWidget(buttons);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
}

}  // namespace winkivra
