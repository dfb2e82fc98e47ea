// "Prints of the City": how large to print it, and which of its pages.
#pragma once

#include <QButtonGroup>

#include "winkivra/app/print/printout.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

class TKivraPrinter;

class cPrintCityDialog : public QDialog {
public:
    cPrintCityDialog(CityView const& view, TKivraPrinter& printer);

    int Scale() const { return scales_.checkedId(); }
    std::vector<bool> const& PageMarks() const { return marks_; }

private:
    QWidget* MakeScaleBox();
    QWidget* MakeChoiceBox();
    QWidget* MakeButtons();
    bool eventFilter(QObject* watched, QEvent* event) override;
    void CmSetupPrinter();
    void CmHelp();
    // All pages are marked then.
    void mSetScale(int scale);
    void mDrawRectangles();
    void EvLButtonDown(QPoint point);

    TKivraPrinter& printer_;
    platform::Surface city_;  // the sheet at the tiny size
    QWidget* map_ = new QWidget;
    QLabel* printerLine_ = new QLabel;
    QButtonGroup scales_;
    QAbstractButton* entireMap_ = nullptr;
    std::vector<platform::Rect> pages_;
    std::vector<bool> marks_;
};

}  // namespace winkivra
