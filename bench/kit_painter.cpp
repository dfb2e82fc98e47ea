// Rooms: winkivra_app
// The painter on a screen of 1920 x 1080, from the mouse to the picture, each as a multiple of painting the
// whole window anew: a brush stamp and a step of a rubber band (under 2 ms), a fill and an oval (under 10
// ms). Build "data" first.
#include "bench/kit_on_screen.h"
#include "winkivra/app/painter/edit_window.h"
#include "winkivra/app/painter/paint_window.h"

namespace winkivra {
namespace {

winkivraEditWindow& Painter() {
    return *gKivraApplication->mClient->mGetEditWindow();
}

void Mouse(QEvent::Type type, int x, int y) {
    QWidget* const pane = Painter().Pane().viewport();
    QPoint const at = Painter().Pane().mDibToScreen({x, y, 0, 0}).topLeft();
    QMouseEvent event(type, at, pane->mapToGlobal(at), Qt::LeftButton, Qt::LeftButton, {});
    QApplication::sendEvent(pane, &event);
}

// The button is down when the steps begin.
void Measure(benchmark::State& state, PainterButton tool, void (*step)(int turn)) {
    Painter().findChild<QToolButton*>(QString::number(tool))->click();
    Painter().GetEasel().canvas.mClearTile();
    Mouse(QEvent::MouseButtonPress, 20, 100);
    double whole = 0, stepping = 0;
    for (int turn = 0; auto _ : state) {
        whole += Seconds([] { Painter().repaint(); });
        double const seconds = Seconds([&] {
            step(turn++);
            QApplication::processEvents();
        });
        state.SetIterationTime(seconds);
        stepping += seconds;
    }
    state.counters["whole windows"] = stepping / whole;
}

void Move(int turn) {
    Mouse(QEvent::MouseMove, 90 + turn % 16, 220);
}

void Drag(int) {
    Mouse(QEvent::MouseButtonPress, 20, 100);
    Mouse(QEvent::MouseButtonRelease, 110, 250);
}

void Turns(benchmark::internal::Benchmark* steps) {
    steps->Iterations(200)->UseManualTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(Measure, BrushStamp, mToolDraw, Move)->Apply(Turns);
BENCHMARK_CAPTURE(Measure, RubberBand, mToolWestWall, Move)->Apply(Turns);
BENCHMARK_CAPTURE(Measure, Fill, mToolFill, Drag)->Apply(Turns);
BENCHMARK_CAPTURE(Measure, Oval, mToolCircle, Drag)->Apply(Turns);

}  // namespace
}  // namespace winkivra

int main(int count, char** arguments) {
    using namespace winkivra;
    MeasureKit(count, arguments, [](winkivraApp&) { Painter().Pane().mZoomIn(); });
}
