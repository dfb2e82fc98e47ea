// The whole kit at 1920 x 1080, silent, with its colours at rest, in a player's folder of its own. Without a
// display its windows are painted into memory.
#pragma once

#include <benchmark/benchmark.h>

#include <cstdio>
#include <QTemporaryDir>

#include "bench/seconds.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/main_frame.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {

// For main: starts the kit, has its windows prepared, and runs the benchmarks.
inline void MeasureKit(int count, char** arguments, void (*prepare)(winkivraApp& kit)) {
    if (qEnvironmentVariableIsEmpty("DISPLAY")) qputenv("QT_QPA_PLATFORM", "offscreen");
    benchmark::Initialize(&count, arguments);
    QApplication const qt(count, arguments);
    QTemporaryDir const home;
    DeviceSpeaker speaker;
    auto const kit =
        std::make_unique<winkivraApp>(ToPath(home.path()), platform::ProgramFolder() / "../data", speaker);
    kit->mSoundOn = false;
    double const start = Seconds([&] {
        kit->InitMainWindow();
        QApplication::processEvents();
    });
    std::printf("The frame stands after %.0f ms\n", 1000 * start);
    kit->Frame()->showNormal();
    kit->Frame()->resize(1920, 1080);
    kit->mClient->RunTimer(false);
    QApplication::processEvents();
    prepare(*kit);
    QApplication::processEvents();
    benchmark::RunSpecifiedBenchmarks();
}

}  // namespace winkivra
