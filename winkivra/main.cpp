// The tile kit: winkivra [city or object set]
#include <QFileInfo>
#include <QSplashScreen>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/emblems.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/texts.h"

int main(int count, char** arguments) {
    // Pictures of pixels are enlarged by whole numbers only.
    QApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::RoundPreferFloor);
    QApplication qt(count, arguments);
    QApplication::setWindowIcon(winkivra::ProgramIcon());

    winkivra::DeviceSpeaker speaker;
    auto const kit =
        std::make_unique<winkivra::winkivraApp>(platform::PlayerFolder(), platform::ShippedFolder(), speaker);
    std::optional<platform::Path> file;
    if (count > 1)
        file = winkivra::ToPath(QFileInfo(QFile::decodeName(arguments[count - 1])).absoluteFilePath());
    QSplashScreen splash(winkivra::SplashPicture());
    splash.show();
    kit->InitMainWindow();
    splash.close();
    if (file) kit->mClient->OpenFromCommandLine(*file);
    return QApplication::exec();
}
