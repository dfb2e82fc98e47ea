// The course editor.
#include <QApplication>

#include "trovane/windows/main_dialog.h"
#include "trovane/windows/pictures.h"

namespace trovane {

class CTrovaneApp : public QApplication {
public:
    using QApplication::QApplication;

    int InitInstance() {
        setWindowIcon(ProgramIcon());
        CTrovaneDlg dialog(platform::ProgramFolder(), platform::ShippedFolder());
        dialog.show();
        // The dialog is a local of this method and must outlive the event loop: exec returns once
        // the last window has closed, and only then is the dialog destroyed.
        return exec();
    }
};

}  // namespace trovane

int main(int count, char** arguments) {
    trovane::CTrovaneApp theApp(count, arguments);
    return theApp.InitInstance();
}
