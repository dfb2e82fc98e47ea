#include "platform/sdl_parts.h"

#include <SDL2/SDL.h>

#include <mutex>

#if defined(__SANITIZE_ADDRESS__)
// SDL asks the desktop's message bus about input methods; the bus library keeps what it reads.
extern "C" char const* __lsan_default_suppressions() {
    return "leak:libdbus-1";
}
#endif

namespace platform {

bool StartSdl(std::uint32_t parts) {
    static std::mutex lock;
    std::lock_guard const guard(lock);
    if ((SDL_WasInit(parts) & parts) == parts) return true;
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");         // Ctrl+C has rules of its own
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // closing is a wish, told once
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");   // a window drawn in software needs no texture
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEODRIVER,
                "x11,wayland,KMSDRM");  // no others that nobody would see, unless asked for
    return SDL_InitSubSystem(parts) == 0;
}

}  // namespace platform
