// The game's one window: an indexed picture of a few fixed sizes, shown crisp at any window size.
#pragma once

#include <memory>
#include <string>

#include "platform/palette.h"
#include "platform/surface.h"

namespace platform {

class HardwareDrawing;

class Window {
public:
    // Nothing is thrown: IsOpen tells. Title in UTF-8.
    Window(std::string const& title, int pictureWidth, int pictureHeight, bool fullScreen);
    ~Window();
    Window(Window const&) = delete;
    Window& operator=(Window const&) = delete;

    bool IsOpen() const;
    bool IsFullScreen() const;
    void SetFullScreen(bool fullScreen);
    // Pixels of the colour key are holes. The pointer's tip is its upper left corner; it grows with the
    // picture.
    void SetIcon(Surface const& picture, Palette const& palette, int colorKey);
    void SetPointer(Surface const& picture, Palette const& palette, int colorKey);
    void ShowCursor(bool shown);
    // While captured, mouse messages arrive from outside the window too.
    void CaptureMouse(bool captured);
    // Hidden and minimised windows present nothing.
    bool IsVisible() const;

    // Shows the picture in these colours and waits for the display's refresh. Presenting the same picture
    // again with other colours is a palette step. A vertical offset in rows shakes the picture.
    void Present(Surface const& picture, Palette const& palette, int offsetRows = 0);

    // The 3D hardware drawing into this window, or null when there is no usable OpenGL. Between its
    // BeginFrame and EndFrame it presents in place of Present.
    HardwareDrawing* Hardware();

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

// What the desktop offers. Its pictures are palettised by this layer, so it always has 8 bits.
struct Desktop {
    int width = 0, height = 0, bitsPerPixel = 8;
};
Desktop DesktopSize();

}  // namespace platform
