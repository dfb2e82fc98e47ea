// The tile kit: winkivra [city or object set]
#include <QFileInfo>
#include <QSplashScreen>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/emblems.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/texts.h"

namespace {

// The last argument, if there is one.
std::optional<platform::Path> gComposeFileName(int count, char** arguments) {
    if (count < 2) return std::nullopt;
    return winkivra::ToPath(QFileInfo(QFile::decodeName(arguments[count - 1])).absoluteFilePath());
}

}  // namespace

int main(int count, char** arguments) {
    // Pictures of pixels are enlarged by whole numbers only.
    QApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::RoundPreferFloor);
    QApplication qt(count, arguments);
    QApplication::setWindowIcon(winkivra::ProgramIcon());

    winkivra::DeviceSpeaker speaker;
    auto const kit =
        std::make_unique<winkivra::winkivraApp>(platform::PlayerFolder(), platform::ShippedFolder(), speaker);
    QSplashScreen splash(winkivra::SplashPicture());
    splash.show();
    kit->InitMainWindow();
    splash.close();
    if (auto const file = gComposeFileName(count, arguments)) kit->mClient->OpenFromCommandLine(*file);
    return QApplication::exec();
}
