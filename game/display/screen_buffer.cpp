/*
 * Keeps the one current screen and sends drawing either to its pixels in memory or to the
 * hardware's frame. The drawing overrides look at screen.hardware: when it is null the base class
 * draws into the picture, otherwise the device gets the shape with colours from palette_. Present
 * then ends the hardware frame or hands the picture to the window. SelectRenderMode only notes a
 * wish; SetHardwareRendering acts on it and needs a standing ScreenBuffer to switch on.
 */
#include "game/display/screen_buffer.h"

#include <algorithm>
#include <utility>

#include "platform/graphics/hardware_drawing.h"
#include "platform/window.h"

namespace tarmavox {

namespace {

struct Screen {
    ScreenBuffer* buffer = nullptr;
    RenderMode mode = RenderMode::Software;
    platform::HardwareDrawing* hardware = nullptr;  // while it draws
    std::function<void(platform::HardwareDrawing*)> onSwitch;
};

Screen screen;

platform::HardwareVertex VertexAt(int x, int y, Color color) {
    return {.x = static_cast<float>(x),
            .y = static_cast<float>(y),
            .red = static_cast<float>(color.red),
            .green = static_cast<float>(color.green),
            .blue = static_cast<float>(color.blue)};
}

// Both ends of the range are included, hence the + 1. Entries outside it keep the system colours
// that palette_ and shown_ start with.
void CopyFreeColors(Palette const& from, Palette& to) {
    std::copy(from.begin() + platform::kFirstFreeColor, from.begin() + platform::kLastFreeColor + 1,
              to.begin() + platform::kFirstFreeColor);
}

}  // namespace

ScreenBuffer::ScreenBuffer(platform::Window& window, int width, int height)
    : CBackBuffer(width, height), window_(window), palette_(platform::SystemPalette()), shown_(palette_) {
    screen.buffer = this;
}

ScreenBuffer::~ScreenBuffer() {
    // The listener hears of the end while CurrentScreen still gives this screen.
    SetHardwareRendering(false);
    screen.buffer = nullptr;
}

void ScreenBuffer::Present(int offsetRows) {
    // In a window the player still needs the pointer, if only to find his way out.
    window_.ShowCursor(!screen.hardware || !window_.IsFullScreen());
    if (screen.hardware)
        screen.hardware->EndFrame();
    else
        window_.Present(Pixels(), shown_, offsetRows);
}

void ScreenBuffer::Clear(std::uint8_t color) {
    platform::Fill(Pixels(), Bounds(), color);
    if (!screen.hardware) Present();
}

void ScreenBuffer::SetPalette(Palette const& colors) {
    CopyFreeColors(colors, palette_);
    // Taking over the whole palette also ends a fade that ShowIn left in shown_.
    shown_ = palette_;
}

void ScreenBuffer::ShowIn(Palette const& colors, int offsetRows) {
    // Only shown_ changes, so ScreenColors gives the same colours throughout a fade.
    CopyFreeColors(colors, shown_);
    Present(offsetRows);
}

// A mirrored part comes with left and right exchanged: {32, 0, 0, 16} goes to the device as {0, 0,
// 32, 16}.
void ScreenBuffer::Receive(CBackBuffer const& source, Rect const& to, Rect const& from) {
    if (!screen.hardware) return CBackBuffer::Receive(source, to, from);
    // The hardware draws mirrored parts as they stand.
    Rect const upright{std::min(from.left, from.right), from.top, std::max(from.left, from.right),
                       from.bottom};
    screen.hardware->DrawPicture(source.Pixels(), upright, to, palette_, source.ColorKey());
}

void ScreenBuffer::FillRect(Rect const& area, std::uint8_t color) {
    if (!screen.hardware) return CBackBuffer::FillRect(area, color);
    Color const c = palette_[color];
    platform::HardwareVertex const corners[] = {
        VertexAt(area.left, area.top, c), VertexAt(area.right, area.top, c),
        VertexAt(area.right, area.bottom, c), VertexAt(area.left, area.bottom, c)};
    screen.hardware->DrawPolygon(corners, platform::HardwareFill::Color);
}

void ScreenBuffer::DrawLine(Point from, Point to, std::uint8_t color, int thickness) {
    if (!screen.hardware) return CBackBuffer::DrawLine(from, to, color, thickness);
    Color const c = palette_[color];
    screen.hardware->DrawLine(VertexAt(from.x, from.y, c), VertexAt(to.x, to.y, c),
                              static_cast<float>(thickness));
}

void ScreenBuffer::DrawText(std::string_view text, Rect const& area, MFont const& font, Color color,
                            TextAlign align) {
    if (!screen.hardware) return CBackBuffer::DrawText(text, area, font, color, align);
    Rect const seen = area.Cut(Bounds());
    if (seen.Empty()) return;
    // The text is drawn in memory and handed on as a picture, with the untouched pixels keyed out.
    // Its area is moved but not cut, so the layout holds: for an area from x = -5 to 95 the
    // overlay is 95 wide and the area still starts at -5 in it.
    CBackBuffer overlay(seen.Width(), seen.Height());
    overlay.SetColorKey(StandardColors::transparent);
    overlay.FillRect(overlay.Bounds(), StandardColors::transparent);
    overlay.DrawText(text, area.Moved(-seen.left, -seen.top), font, color, align);
    overlay.Blt(*this, {seen.left, seen.top});
}

ScreenBuffer* CurrentScreen() {
    return screen.buffer;
}

Palette const& ScreenColors() {
    return screen.buffer ? screen.buffer->GetPalette() : platform::SystemPalette();
}

void SelectRenderMode(RenderMode mode) {
    screen.mode = mode;
}

RenderMode GetRenderMode() {
    return screen.mode;
}

void SetHardwareRendering(bool on) {
    // Software mode or a missing screen turns the request into off, so even a call with true can
    // end hardware drawing.
    if (screen.mode == RenderMode::Software || !screen.buffer) on = false;
    if (on == (screen.hardware != nullptr)) return;
    screen.hardware = on ? screen.buffer->window_.Hardware() : nullptr;
    // The refusal is kept in the mode, so later calls do not ask for the device again until
    // another mode is selected.
    if (on && !screen.hardware) screen.mode = RenderMode::Software;
    if (screen.onSwitch) screen.onSwitch(screen.hardware);
}

bool IsHardwareRendering() {
    return screen.hardware != nullptr;
}

// There is one listener: a new one replaces the old and hears nothing until the next switch.
void OnHardwareSwitch(std::function<void(platform::HardwareDrawing*)> listener) {
    screen.onSwitch = std::move(listener);
}

}  // namespace tarmavox
