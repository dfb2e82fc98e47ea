/*
 * Builds the whole dialog in its constructor: a scroll bar with a live number for each dimension,
 * and the buttons below. Moving a bar changes only the bar and its label. The caller's Point is
 * written when the dialog is accepted, through references kept since construction, so it must
 * outlive the dialog; Cancel leaves it as it was.
 */
#include "winkivra/app/painter/grid_dialog.h"

#include "texts/kit/painter.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {

cGridDialog::cGridDialog(QWidget* parent, platform::Point& grid) : QDialog(parent) {
    setWindowTitle(gKivraLoadString(text::kGridSettings));
    auto* const layout = new QGridLayout(this);
    layout->setSizeConstraint(QLayout::SetFixedSize);
    auto const addRow = [&](int row, TextId label, int& size) {
        auto* const bar = new QScrollBar(Qt::Horizontal);
        // The lower end is 1 because the painter steps from one grid line to the next by this
        // size, and a step of 0 would get nowhere. The range comes before the value, which is
        // clamped to it.
        bar->setRange(1, kLargestGrid);
        bar->setPageStep(kLargestGrid / 2);
        bar->setValue(size);
        bar->setInvertedControls(false);  // or the right arrow key would go left
        bar->setFocusPolicy(Qt::StrongFocus);
        bar->setMinimumWidth(30 * fontMetrics().averageCharWidth());
        auto* const number = new QLabel(QString::number(size));
        number->setMinimumWidth(fontMetrics().horizontalAdvance("000"));
        connect(bar, &QScrollBar::valueChanged, number, qOverload<int>(&QLabel::setNum));
        // Capturing the reference parameter binds to the caller's number itself, so this still
        // works after addRow has returned. The bar pointer is local and has to be captured by
        // value.
        connect(this, &QDialog::accepted, bar, [bar, &size] { size = bar->value(); });
        layout->addWidget(new QLabel(gKivraLoadString(label)), row, 0);
        layout->addWidget(bar, row, 1);
        layout->addWidget(number, row, 2);
    };
    addRow(0, text::kGridWidth, grid.x);
    addRow(1, text::kGridHeight, grid.y);
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
    layout->addWidget(buttons, 2, 0, 1, 3);
}

}  // namespace winkivra
