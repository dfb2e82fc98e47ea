// Rooms: winkivra_app
// The kit's windows in the densest city at 1920 x 1080, each step also as a multiple of the engine's drawing
// of the whole view: scrolling and zooming (under 16 ms), the colours, the outline and a drag (under 2 ms).
// Build "data" first.
#include "bench/kit_on_screen.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/engine/scrolling.h"

namespace winkivra {
namespace {

template <class Step>
void Measure(benchmark::State& state, Step step) {
    CityCanvas& canvas = gKivraApplication->mClient->GetPlaceWindow()->Canvas();
    auto const show = [&canvas] {
        canvas.houseWindowUpdate();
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
    Measure(state,
            [](CityCanvas& canvas, int turn) { ScrollTheWorld(canvas.View(), turn % 2 ? 64 : -64, 0); });
}

void ZoomStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) {
        turn % 2 ? canvas.View().ScaleIn() : canvas.View().ScaleOut();
    });
}

void ColourStep(benchmark::State& state) {
    Measure(state, [](CityCanvas&, int) { gKivraApplication->mClient->GetPlaceWindow()->ColorsChanged(); });
}

void OutlineStep(benchmark::State& state) {
    Measure(state, [](CityCanvas& canvas, int turn) {
        canvas.Tools().Take(MakeLine(Network::kRoad));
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

}  // namespace
}  // namespace winkivra

int main(int count, char** arguments) {
    using namespace winkivra;
    MeasureKit(count, arguments, [](winkivraApp& kit) {
        kit.mClient->OpenFromCommandLine(kit.ShippedFolder() / "cities/fivebars.pvx");
        for (int step = 0; step < 2; ++step) kit.mClient->GetPlaceWindow()->Canvas().View().ScaleIn();
    });
}
