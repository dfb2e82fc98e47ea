// Rooms: game_display
// A copy with a transparent colour runs at a quarter of a plain copy or better. A screen of forty widgets is
// drawn in under 1 ms.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "game/base/directories.h"
#include "game/display/widgets/buttons.h"
#include "game/display/widgets/list_box.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"

namespace tarmavox {
namespace {

// Half of the pixels are transparent, in runs of uneven length.
CBackBuffer Overlay() {
    CBackBuffer image(640, 480);
    for (int y = 0; y < image.Height(); ++y) {
        // In row 0 the pixels 0 to 4 yield 0, 7, 14, 21 and 28 and are transparent, 5 to 8 yield
        // 35 to 56 and take a colour, and 9 wraps round to 2 and is transparent again.
        for (int x = 0; x < image.Width(); ++x)
            image.Pixels().Row(y)[x] = (x * 7 + y * 13) % 61 < 30 ? StandardColors::transparent : x % 200;
    }
    return image;
}

void CopyPicture(benchmark::State& state, int colorKey) {
    CBackBuffer image = Overlay(), target(640, 480);
    image.SetColorKey(colorKey);
    for (auto _ : state) {
        image.Blt(target, {0, 0});
        // Nothing here reads the target, so the compiler is made to treat its memory as used after
        // each copy.
        benchmark::ClobberMemory();
    }
    // Counted as one byte a pixel, 307,200 an iteration, with the transparent pixels included, so
    // that the plain and the keyed rate can be compared directly.
    state.SetBytesProcessed(state.iterations() * 640 * 480);
}
BENCHMARK_CAPTURE(CopyPicture, plain, kNoColorKey);
BENCHMARK_CAPTURE(CopyPicture, keyed, StandardColors::transparent);

void DrawFortyWidgets(benchmark::State& state) {
    auto const folder = std::filesystem::temp_directory_path() / "tarmavox-bench-display";
    std::filesystem::create_directories(folder / "bmp");
    platform::SaveBitmap(folder / "bmp" / "button.bmp", platform::Surface(303, 31),
                         platform::SystemPalette());
    platform::SaveBitmap(folder / "bmp" / "back.bmp", platform::Surface(640, 480), platform::SystemPalette());
    // The pictures are on disk before the widgets are made, because back.bmp is asked for by its
    // name alone.
    SetDataRoots(folder, folder);
    CBackBuffer picture(640, 480);
    ScreenWindow root(picture);
    auto& screen = root.Add<GraphicWindow>("back.bmp", Point{0, 0}, 0);
    // Five columns 110 apart and four rows 40 apart: i = 7 puts a button at (220, 40) and its
    // label at (220, 210). These pairs are the forty widgets; the background and the list come on
    // top.
    for (int i = 0; i < 20; ++i) {
        screen.Add<ButtonWindow>(Point{i % 5 * 110, i / 5 * 40}, i).SetText("Service");
        screen.Add<TextWindow>(Rect::Sized(i % 5 * 110, 170 + i / 5 * 40, 100, 30), i,
                               "A label of some words");
    }
    auto& list = screen.Add<ListBoxWindow>(Rect{10, 340, 300, 470}, 50);
    for (int i = 0; i < 20; ++i) list.InsertRow("Eight cylinders, hardly used");
    for (auto _ : state) WindowManager().Draw();
}
BENCHMARK(DrawFortyWidgets)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
