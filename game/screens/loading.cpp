/*
 * Runs the work on a second thread while the calling thread repeats a film clip and handles window
 * messages, then hands back the work's result.
 */
#include "game/screens/loading.h"

#include <atomic>
#include <exception>
#include <thread>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/display/modal_loop.h"
#include "game/display/smacker_buffer.h"
#include "game/screens/background.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr Point kClipPlace{31, 27};  // the television's picture
constexpr int kWaitMs = 30;

// An exception that left the thread's function would end the program, so a std::exception is
// logged and becomes an ordinary failure.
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
    SmackerBuffer clip(GetPath(DirMovies, "tire.smk"), SmackerBuffer::End::Repeat);
    clip.SetPosition(kClipPlace);
    ShowBackground("tvMenu1.bmp");

    std::atomic<bool> done = false;
    bool succeeded = false;
    std::jthread const worker([&] {
        // Must be written before done is set: the other thread reads it only after it has seen
        // done, so a plain bool is enough.
        succeeded = Try(work);
        done = true;
    });
    while (!done) {
        clip.PlayToWindow();
        if (!PumpMessageOnce()) platform::SleepMs(kWaitMs);
    }
    return succeeded;
}

}  // namespace tarmavox
