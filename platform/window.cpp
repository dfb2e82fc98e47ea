/*
 * Owns the SDL window and all that draws into it. The constructor makes window, presenter and
 * pacer in this order, and a failure leaves the window closed, which the other methods check
 * through IsOpen. Present places the picture anew for each frame, shows it, fits the pointer to
 * its size and then waits. Hardware makes the OpenGL drawing only when it is first asked for.
 */
#include "platform/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <optional>
#include <utility>

#include "platform/graphics/frame_pacer.h"
#include "platform/graphics/gl_drawing.h"
#include "platform/graphics/picture_place.h"
#include "platform/graphics/presenter.h"
#include "platform/sdl_parts.h"
#include "platform/tell_once.h"

namespace platform {

namespace {

struct WindowDestroyer {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
using WindowHandle = std::unique_ptr<SDL_Window, WindowDestroyer>;

WindowHandle MakeWindow(std::string const& title, int width, int height, bool fullScreen) {
    // The version that SDL's own drawing asks for too: it would make the window again for another.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    // Attributes must be set before the window is made, since SDL reads them while creating an
    // OpenGL window.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
    std::uint32_t const flags = SDL_WINDOW_RESIZABLE | (fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    constexpr int kCentered = SDL_WINDOWPOS_CENTERED;
    WindowHandle window(
        SDL_CreateWindow(title.c_str(), kCentered, kCentered, width, height, flags | SDL_WINDOW_OPENGL));
    // Without OpenGL a plain window is still tried, so the result is null only when both attempts
    // fail.
    if (!window) window.reset(SDL_CreateWindow(title.c_str(), kCentered, kCentered, width, height, flags));
    return window;
}

int RefreshesPerSecond(SDL_Window* window) {
    SDL_DisplayMode mode;
    // SDL answers with a negative index on failure; the first display stands in then. A refresh
    // rate of 0 means that it is unknown, hence the 60.
    int const display = std::max(0, SDL_GetWindowDisplayIndex(window));
    return SDL_GetDesktopDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

using Image = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Each pixel becomes a block of scale by scale: at scale 2, columns 6 and 7 both read column 3 of
// the picture. The result is null when SDL can't make the surface.
Image MakeImage(Surface const& picture, Palette const& palette, int colorKey, int scale) {
    Image image(SDL_CreateRGBSurfaceWithFormat(0, picture.Width() * scale, picture.Height() * scale, 32,
                                               SDL_PIXELFORMAT_ARGB8888),
                SDL_FreeSurface);
    for (int y = 0; image && y < image->h; ++y) {
        // The pitch counts bytes and may include padding, so rows are found by it and not by the
        // width.
        auto* const row = static_cast<std::uint32_t*>(image->pixels) + y * (image->pitch / 4);
        for (int x = 0; x < image->w; ++x) {
            std::uint8_t const entry = picture.Row(y / scale)[x / scale];
            auto const [red, green, blue] = palette[entry];
            // Zero has no alpha and is a hole; SDL_MapRGB gives full alpha. A key outside 0 to 255
            // matches no pixel.
            row[x] = entry == colorKey ? 0 : SDL_MapRGB(image->format, red, green, blue);
        }
    }
    return image;
}

// Keeps picture and palette so that the cursor can be made again whenever the scale changes.
class Pointer {
public:
    Pointer(Surface const& picture, Palette const& palette, int colorKey)
        : picture_(picture), palette_(palette), colorKey_(colorKey) {}
    Pointer(Pointer const&) = delete;
    ~Pointer() { SDL_FreeCursor(cursor_); }

    void SetScale(int scale) {
        // The new scale is stored even if making the cursor fails, so a failure isn't tried again
        // on each frame and the former cursor stays.
        if (std::exchange(scale_, scale) == scale) return;
        Image const image = MakeImage(picture_, palette_, colorKey_, scale);
        SDL_Cursor* const cursor = image ? SDL_CreateColorCursor(image.get(), 0, 0) : nullptr;
        if (!cursor) return;
        SDL_SetCursor(cursor);
        // The old cursor is freed only after the new one has replaced it on the screen.
        SDL_FreeCursor(std::exchange(cursor_, cursor));
    }

private:
    Surface picture_;
    Palette palette_;
    int colorKey_, scale_ = 0;
    SDL_Cursor* cursor_ = nullptr;
};

}  // namespace

// Members are destroyed from last to first, so the window outlives the presenter and the hardware
// drawing that were made for it.
struct Window::Impl {
    WindowHandle window;
    std::optional<Pointer> pointer;
    std::unique_ptr<Presenter> presenter;
    FramePacer pacer;
    std::unique_ptr<HardwareDrawing> hardware;
};

Window::Window(std::string const& title, int pictureWidth, int pictureHeight, bool fullScreen)
    : impl_(std::make_unique<Impl>()) {
    if (StartSdl(SDL_INIT_VIDEO)) impl_->window = MakeWindow(title, pictureWidth, pictureHeight, fullScreen);
    if (impl_->window) impl_->presenter = MakePresenter(impl_->window.get());
    // Also true when there is no window. Dropping the window here keeps the rule that an open
    // window has a presenter, on which Present relies.
    if (!impl_->presenter) {
        TellOnce(std::string("no window: ") + SDL_GetError());
        impl_->window.reset();
        return;
    }
    impl_->pacer = FramePacer(RefreshesPerSecond(impl_->window.get()));
    PlacePictureIn(impl_->window.get(), pictureWidth, pictureHeight);
}

// Defined here because the unique_ptr needs the complete Impl to delete it.
Window::~Window() = default;

bool Window::IsOpen() const {
    return impl_->window != nullptr;
}

bool Window::IsFullScreen() const {
    return IsOpen() && (SDL_GetWindowFlags(impl_->window.get()) & SDL_WINDOW_FULLSCREEN);
}

void Window::SetFullScreen(bool fullScreen) {
    if (IsOpen() && fullScreen != IsFullScreen())
        SDL_SetWindowFullscreen(impl_->window.get(), fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::SetIcon(Surface const& picture, Palette const& palette, int colorKey) {
    if (!IsOpen() || picture.Bounds().Empty()) return;
    if (Image const image = MakeImage(picture, palette, colorKey, 1))
        SDL_SetWindowIcon(impl_->window.get(), image.get());
}

void Window::SetPointer(Surface const& picture, Palette const& palette, int colorKey) {
    // No cursor is made yet: the scale starts at 0, so the next visible Present makes it.
    if (IsOpen() && !picture.Bounds().Empty()) impl_->pointer.emplace(picture, palette, colorKey);
}

void Window::ShowCursor(bool shown) {
    if (IsOpen()) SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE);
}

void Window::CaptureMouse(bool captured) {
    if (IsOpen()) SDL_CaptureMouse(captured ? SDL_TRUE : SDL_FALSE);
}

bool Window::IsVisible() const {
    return IsOpen() &&
           !(SDL_GetWindowFlags(impl_->window.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
}

void Window::Present(Surface const& picture, Palette const& palette, int offsetRows) {
    if (IsVisible()) {
        Rect const place = PlacePictureIn(impl_->window.get(), picture.Width(), picture.Height()).inWindow;
        impl_->presenter->Show(picture, palette, offsetRows, place);
        // Whole steps only: a picture of 480 rows shown 1080 high gives 2, and one shown smaller
        // than itself still gives 1.
        if (impl_->pointer) impl_->pointer->SetScale(std::max(1, place.Height() / picture.Height()));
    }
    // Called for a hidden or closed window as well, so a caller's loop keeps its wait.
    impl_->pacer.WaitForRefresh();
}

HardwareDrawing* Window::Hardware() {
    // A failed attempt leaves null and is repeated at the next call. The window keeps ownership of
    // the result.
    if (IsOpen() && !impl_->hardware) impl_->hardware = GlDrawing::Make(impl_->window.get(), impl_->pacer);
    return impl_->hardware.get();
}

Desktop DesktopSize() {
    SDL_DisplayMode mode;
    if (!StartSdl(SDL_INIT_VIDEO) || SDL_GetDesktopDisplayMode(0, &mode) != 0) return {};
    return {.width = mode.w, .height = mode.h};
}

}  // namespace platform
