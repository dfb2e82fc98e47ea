// The printer and its settings, kept from one job to the next. Where there is none, pages go into a PDF file.
#pragma once

#include "winkivra/app/print/printout.h"
#include "winkivra/app/shared/qt.h"

class QPagedPaintDevice;
class QPrinter;

namespace winkivra {

class TKivraPrinter {
public:
    TKivraPrinter();
    ~TKivraPrinter();

    void CmPrintCity(CityView const& view, std::string const& cityName);
    void Setup(QWidget* owner);
    QString mGetPrinterString();

private:
    enum class Outcome { kPrinted, kCancelled, kFailed };

    // Looking for printers takes a while, so it waits for the first need.
    QPrinter& Device();
    bool WritesPdf();
    Outcome PrintToFile(cKivraPrintout const& printout, std::string const& cityName);
    Outcome Print(cKivraPrintout const& printout, QString const& title, QPagedPaintDevice& paper);

    std::unique_ptr<QPrinter> device_;
};

}  // namespace winkivra
