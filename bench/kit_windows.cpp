// Rooms: winkivra_app
// The kit's windows in the densest city at 1920 x 1080, each step also as a multiple of the engine's drawing
// of the whole view: scrolling and zooming (under 16 ms), the colours, the outline and a drag (under 2 ms).
// Build "data" first. Without a display the windows are painted into memory.
#include <benchmark/benchmark.h>

#include <QTemporaryDir>

#include "bench/seconds.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/main_frame.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/engine/scrolling.h"

namespace winkivra {
namespace {

template <class Step>
void Measure(benchmark::State& state, Step step) {
    CityCanvas& canvas = gKivraApplication->mClient->GetPlaceWindow()->Canvas();
    auto const show = [&canvas] {
        canvas.Refresh();
        QApplication::processEvents();
    };
    double drawing = 0, stepping = 0;
    for (int turn = 0; auto _ : state) {
        drawing += Seconds([&] { canvas.View().DrawHouse(); });
        show();
        double const seconds = Seconds([&] {
            step(canvas, turn++);
            show();
        });
        state.SetIterationTime(seconds);
        stepping += seconds;
    }
    state.counters["whole views"] = stepping / drawing;
}

void ScrollStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) { ScrollTheWorld(canvas.View(), turn % 2 ? 64 : -64, 0); });
}

void ZoomStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) { turn % 2 ? canvas.View().ScaleIn() : canvas.View().ScaleOut(); });
}

void ColourStep(benchmark::State& state) {
    Measure(state, [](CityCanvas&, int) { gKivraApplication->mClient->GetPlaceWindow()->ColorsChanged(); });
}

void OutlineStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) {
        canvas.Tools().toolValue = CityTools::kStreets;
        canvas.Tools().MaintainCursor({800 + turn % 8 * 32, 500});
    });
}

// A zone of 30 x 30 tiles grows and shrinks by a row.
void DragStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) {
        std::vector<Tile> tiles;
        for (int i = 0; i < 30 * (30 + turn % 2); ++i) tiles.push_back({45 + i / 30, 45 + i % 30});
        canvas.View().SetOutline(tiles);
    });
}

void Turns(benchmark::internal::Benchmark* steps) {
    steps->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK(ScrollStep)->Apply(Turns);
BENCHMARK(ZoomStep)->Apply(Turns);
BENCHMARK(ColourStep)->Apply(Turns);
BENCHMARK(OutlineStep)->Apply(Turns);
BENCHMARK(DragStep)->Apply(Turns);

struct NoSpeaker : Speaker {
    void Play(int, platform::Path const&) override {}
};

}  // namespace
}  // namespace winkivra

int main(int count, char** arguments) {
    using namespace winkivra;
    if (qEnvironmentVariableIsEmpty("DISPLAY")) qputenv("QT_QPA_PLATFORM", "offscreen");
    benchmark::Initialize(&count, arguments);
    QApplication const qt(count, arguments);
    QTemporaryDir const home;
    NoSpeaker speaker;
    platform::Path const data = platform::ProgramFolder() / "../data";
    auto const kit = std::make_unique<winkivraApp>(ToPath(home.path()), data, speaker);
    std::printf("The frame stands after %.0f ms\n", 1000 * Seconds([&] {
                                                        kit->InitMainWindow();
                                                        QApplication::processEvents();
                                                    }));
    kit->Frame()->showNormal();
    kit->Frame()->resize(1920, 1080);
    kit->mClient->OpenFromCommandLine(data / "cities/fivebars.pvx");
    kit->mClient->RunTimer(false);
    for (int step = 0; step < 2; ++step) kit->mClient->GetPlaceWindow()->Canvas().View().ScaleIn();
    QApplication::processEvents();
    benchmark::RunSpecifiedBenchmarks();
}
