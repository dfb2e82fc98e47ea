/*
 * Lets the user choose a magnification and the pages to print, on a small map of the city. The
 * map's picture is drawn once, in the constructor, while the page outlines are painted over it
 * each time from pages_ and marks_, two lists that run in step. Choosing a scale refills both
 * through mSetScale(), and a click on a page flips its mark. The caller reads Scale() and
 * PageMarks() after the dialog is accepted, and must use them together, since the marks fit only
 * that scale.
 */
#include "winkivra/app/print/print_city_dialog.h"

#include <QGroupBox>
#include <QRadioButton>
#include <QShortcut>

#include "texts/kit/city.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/help_window.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/print/printer.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {
namespace {

// How many pixels of the large size make one of the tiny size, and one of the dialog's map.
constexpr int kTinyShrink = 4, kMapShrink = 8;

// The result stays fractional because pages don't always divide evenly: a 4x page is 600 by 750,
// which gives 75 by 93.75 on the map.
QRectF CellOf(platform::Rect const& page) {
    return {QPointF(page.left, page.top) / kMapShrink, QPointF(page.right, page.bottom) / kMapShrink};
}

}  // namespace

cPrintCityDialog::cPrintCityDialog(CityView const& view, TKivraPrinter& printer)
    : QDialog(MainWindow()), printer_(printer), city_(kSheetWidth / kTinyShrink, kSheetHeight / kTinyShrink) {
    setWindowTitle(gKivraLoadString(text::kPrintsOfTheCity));
    // The surface is 1200 by 750, twice the map's size each way, and is scaled down when painted.
    // The origin becomes (512, 137), as the division drops the half.
    view.DrawInto(city_, {kSheetOrigin.x / kTinyShrink, kSheetOrigin.y / kTinyShrink}, kTinyView);
    map_->setObjectName("pages");
    map_->setFixedSize(kSheetWidth / kMapShrink, kSheetHeight / kMapShrink);
    // The map is a plain QWidget, so its painting and its clicks are handled in eventFilter().
    map_->installEventFilter(this);
    gKivraApplication->mClient->RepaintWithColors(map_);
    printerLine_->setTextFormat(Qt::PlainText);
    printerLine_->setText(printer.mGetPrinterString());

    auto* const grid = new QGridLayout(this);
    grid->setSizeConstraint(QLayout::SetFixedSize);
    grid->addWidget(map_, 0, 0, 1, 2, Qt::AlignHCenter);
    grid->addWidget(MakeScaleBox(), 1, 0);
    grid->addWidget(MakeChoiceBox(), 1, 1);
    grid->addWidget(printerLine_, 2, 0, 1, 2);
    grid->addWidget(MakeButtons(), 3, 0, 1, 2);
    // This finds only buttons that exist by now, so it has to follow the three boxes; the grid has
    // made them children of the dialog.
    for (QAbstractButton* const button : findChildren<QAbstractButton*>())
        connect(button, &QAbstractButton::pressed, [] { gKivraApplication->mKivraSound(kSoundClick); });
    scales_.checkedButton()->setFocus();
    // Fills pages_ before the first paint, which reads pages_.back() and so needs at least one
    // page.
    mSetScale(Scale());
}

QWidget* cPrintCityDialog::MakeScaleBox() {
    auto* const box = new QGroupBox(gKivraLoadString(text::kMagnification));
    auto* const row = new QHBoxLayout(box);
    for (int scale = 0; scale < 3; ++scale) {
        auto* const button = new QRadioButton(gKivraLoadString(text::kTimes, {QString::number(1 << scale)}));
        button->setChecked(scale == 0);
        // The scale doubles as the button's id, which is what Scale() and idClicked give back. The
        // label shows 1 << scale: 1, 2 or 4.
        scales_.addButton(button, scale);
        row->addWidget(button);
    }
    connect(&scales_, &QButtonGroup::idClicked, this, &cPrintCityDialog::mSetScale);
    return box;
}

QWidget* cPrintCityDialog::MakeChoiceBox() {
    auto* const box = new QGroupBox(gKivraLoadString(text::kPrintWhat));
    auto* const row = new QHBoxLayout(box);
    entireMap_ = new QRadioButton(gKivraLoadString(text::kEntireMap));
    auto* const selected = new QRadioButton(gKivraLoadString(text::kSelectedPages));
    row->addWidget(entireMap_);
    row->addWidget(selected);
    selected->setChecked(true);
    // Choosing the entire map marks all pages again, so the marks alone tell the caller what to
    // print. They stay that way on going back to selected pages.
    connect(entireMap_, &QRadioButton::clicked, this, [this] { mSetScale(Scale()); });
    return box;
}

QWidget* cPrintCityDialog::MakeButtons() {
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Cancel | QDialogButtonBox::Help);
    buttons->addButton(gKivraLoadString(text::kPrint), QDialogButtonBox::AcceptRole);
    auto* const setup =
        buttons->addButton(gKivraLoadString(text::kPrinterSetup), QDialogButtonBox::ActionRole);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
    connect(buttons, &QDialogButtonBox::helpRequested, this, &cPrintCityDialog::CmHelp);
    new QShortcut(Qt::Key_F1, this, [this] { CmHelp(); });
    connect(setup, &QPushButton::clicked, this, &cPrintCityDialog::CmSetupPrinter);
    return buttons;
}

void cPrintCityDialog::CmSetupPrinter() {
    printer_.Setup(this);
    // The setup may have changed the printer, so its name is read again.
    printerLine_->setText(printer_.mGetPrinterString());
}

void cPrintCityDialog::CmHelp() {
    ShowHelp(HelpContext::kPrinting, this);
}

void cPrintCityDialog::mSetScale(int scale) {
    pages_ = PagesAtScale(scale);
    // Marks made at another scale are dropped, as the same index would mean a different part of
    // the city.
    marks_.assign(pages_.size(), true);
    map_->update();
}

bool cPrintCityDialog::eventFilter(QObject* watched, QEvent* event) {
    if (watched != map_) return QDialog::eventFilter(watched, event);
    if (event->type() == QEvent::Paint) mDrawRectangles();
    // Qt reports the second of two quick presses as a double click, so without it a fast second
    // click would not flip the page back.
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
        EvLButtonDown(static_cast<QMouseEvent*>(event)->pos());
    return false;
}

void cPrintCityDialog::mDrawRectangles() {
    constexpr QColor kGrey(192, 192, 192);
    QPainter painter(map_);
    // The map has room for the widest scale, but the pages may cover less: at 4x they end at 4200,
    // so the map is drawn only up to 525 of its 600 pixels.
    painter.setClipRect(CellOf({0, 0, pages_.back().right, pages_.back().bottom}));
    painter.drawImage(map_->rect(), ToImage(city_, gKivraApplication->mColors.Table()));
    for (std::size_t index = 0; index < pages_.size(); ++index) {
        // The outline is drawn one pixel beyond the rectangle's width and height, so taking off 2
        // there leaves one free pixel on each side of the page.
        QRect const cell = CellOf(pages_[index]).toRect().adjusted(1, 1, -2, -2);
        painter.setPen(marks_[index] ? Qt::darkGray : kGrey);
        // A marked page has no brush and lets the city show through; an unmarked one is covered in
        // grey.
        painter.setBrush(marks_[index] ? QBrush() : kGrey);
        painter.drawRect(cell);

        QString const number = QString::number(index + 1);
        QRect const tag(cell.topLeft(), fontMetrics().size(0, number) + QSize(8, 2));
        painter.fillRect(tag, Qt::darkGray);
        painter.setPen(Qt::white);
        painter.drawText(tag, Qt::AlignCenter, number);
    }
}

void cPrintCityDialog::EvLButtonDown(QPoint point) {
    if (entireMap_->isChecked()) return gKivraApplication->mKivraSound(kSoundRefused);
    for (std::size_t index = 0; index < pages_.size(); ++index) {
        // At 4x a click at (100, 10) becomes (800, 80), which lies in the second column. With four
        // pages to a column, that is index 4.
        if (!pages_[index].Contains(FromQt(point * kMapShrink))) continue;
        marks_[index].flip();
        map_->update();
        gKivraApplication->mKivraSound(kSoundClick);
    }
}

}  // namespace winkivra
