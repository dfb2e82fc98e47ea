#include "game/screens/loading.h"

#include <atomic>
#include <exception>
#include <thread>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/display/modal_loop.h"
#include "game/display/screen_buffer.h"
#include "platform/clock.h"
#include "platform/movie.h"

namespace tarmavox {

namespace {

constexpr Point kClipPlace{31, 27};  // the television's picture
constexpr int kWaitMs = 30;

bool Try(std::function<bool()> const& work) {
    try {
        return work();
    } catch (std::exception const& error) {
        DebugPrintf("Loading failed: %s", error.what());
        return false;
    }
}

}  // namespace

bool RunBehindLoadingClip(std::function<bool()> work) {
    platform::Movie clip(GetPath(DirMovies, "tire.smk"));
    CBackBuffer const television = LoadGameBitmap("tvMenu1.bmp");
    television.Blt(*CurrentScreen(), {0, 0});

    std::atomic<bool> done = false;
    bool succeeded = false;
    std::jthread const worker([&] {
        succeeded = Try(work);
        done = true;
    });
    while (!done) {
        if (clip.IsOpen() && clip.FrameDue()) {
            clip.DrawFrame(CurrentScreen()->Pixels(), kClipPlace, CurrentScreen()->GetPalette());
            clip.Advance();
        }
        if (!PumpMessageOnce()) platform::SleepMs(kWaitMs);
    }
    return succeeded;
}

}  // namespace tarmavox
