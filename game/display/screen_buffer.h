// The screen's picture and colours, and the choice between software and hardware 3D drawing.
#pragma once

#include <functional>

#include "game/display/image.h"

namespace platform {
class HardwareDrawing;
class Window;
}  // namespace platform

namespace tarmavox {

// What all windows and the 3D view draw into. While hardware drawing is on, what is drawn here goes into
// the hardware's frame instead of the picture.
class ScreenBuffer : public CBackBuffer {
public:
    ScreenBuffer(platform::Window& window, int width, int height);
    ~ScreenBuffer() override;
    ScreenBuffer(ScreenBuffer const&) = delete;
    ScreenBuffer& operator=(ScreenBuffer const&) = delete;

    // Once a frame. An offset in rows shakes the picture.
    void Present(int offsetRows = 0);
    // Fills the picture and shows it.
    void Clear(std::uint8_t color = StandardColors::black);

    // The colours of the pictures to come, from the next Present on. Only entries 10 to 245 are taken.
    void SetPalette(Palette const& colors);
    Palette const& GetPalette() const { return palette_; }
    // Shows the picture as it stands in other colours, until the next SetPalette: one step of a fade.
    void ShowIn(Palette const& colors, int offsetRows = 0);

    void FillRect(Rect const& area, std::uint8_t color) override;
    void DrawLine(Point from, Point to, std::uint8_t color, int thickness = 1) override;
    void DrawText(std::string_view text, Rect const& area, MFont const& font, Color color,
                  TextAlign align = TextAlign::Left) override;

private:
    void Receive(CBackBuffer const& source, Rect const& to, Rect const& from) override;

    friend void SetHardwareRendering(bool on);

    platform::Window& window_;
    Palette palette_, shown_;
};

// The screen that stands, or null. There is at most one.
ScreenBuffer* CurrentScreen();
// Its colours; without a screen the system's.
Palette const& ScreenColors();

// By the numbers that players choose them with. A 3D board and OpenGL are one device here.
enum class RenderMode { Software, Board, OpenGl };

void SelectRenderMode(RenderMode mode);
RenderMode GetRenderMode();

// On only while the driving view runs. When the device refuses, the game stays with software drawing.
void SetHardwareRendering(bool on);
bool IsHardwareRendering();
// Called with the device when hardware drawing begins and with null when it ends; the 3D engine draws with
// it.
void OnHardwareSwitch(std::function<void(platform::HardwareDrawing*)> listener);

}  // namespace tarmavox
