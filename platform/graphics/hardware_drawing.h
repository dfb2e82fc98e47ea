// One small set of 3D drawing operations on OpenGL, for both hardware back ends of the game.
#pragma once

#include <cstdint>
#include <span>

#include "platform/geometry.h"
#include "platform/palette.h"

namespace platform {

class Surface;

struct HardwareVertex {
    float x = 0, y = 0;  // pixels of the picture
    float oneOverW = 1;  // 1 / depth: textures and fog follow it
    float s = 0, t = 0;  // 0..1 across the texture, which repeats beyond
    float red = 255, green = 255, blue = 255, alpha = 255;
};

enum class HardwareFill {
    Color,  // the vertices' colours
    Texture,
    TintedTexture,  // texture times the vertices' colours
    KeyedTexture,   // texture without its colour key; thin smoke stays thin from afar
    Blend,          // texture and colour, mixed by alpha
    Darken,         // what is there, times alpha
    Brighten,       // what is there, plus colour times alpha
};

class HardwareDrawing {
public:
    virtual ~HardwareDrawing() = default;

    virtual void BeginFrame(Color background) = 0;
    virtual void EndFrame() = 0;  // presents

    // Textures have numbers of the caller's choice. A picture of any size is fitted to what the device takes.
    // Indices become colours at this moment; colorKey -1 for none. Sending the same once more costs little.
    virtual void UploadTexture(int number, std::uint8_t const* texels, int width, int height, int pitch,
                               Palette const& palette, int colorKey) = 0;
    virtual bool HasTexture(int number) const = 0;

    // A convex polygon with any number of corners, either way round.
    virtual void DrawPolygon(std::span<HardwareVertex const> corners, HardwareFill fill,
                             int texture = -1) = 0;
    virtual void DrawLine(HardwareVertex const& from, HardwareVertex const& to, float width = 1) = 0;
    virtual void DrawPoint(HardwareVertex const& at, float size = 1) = 0;
    // An 8-bit picture laid over the frame, without its colour key.
    virtual void DrawPicture(Surface const& picture, Rect const& from, Rect const& to, Palette const& palette,
                             int colorKey) = 0;

    virtual void SetClip(Rect const& area) = 0;
    // Fog grows from the first depth to the second; equal depths switch it off.
    virtual void SetFog(Color color, float startDepth, float endDepth) = 0;
};

}  // namespace platform
