// Hardware drawing on OpenGL: its first calls only, so that any card and Mesa's software take them.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/graphics/frame_pacer.h"
#include "platform/graphics/hardware_drawing.h"
#include "platform/graphics/kept_pictures.h"

struct SDL_Window;

namespace platform {

// Owns the OpenGL context and deletes it at its end. The window and the pacer are only referred to
// and must outlive the object.
class GlDrawing : public HardwareDrawing {
public:
    // Null without a usable OpenGL.
    static std::unique_ptr<HardwareDrawing> Make(SDL_Window* window, FramePacer& pacer);
    ~GlDrawing() override;

    void BeginFrame(Color background) override;
    void EndFrame() override;
    void UploadTexture(int number, std::uint8_t const* texels, int width, int height, int pitch,
                       Palette const& palette, int colorKey) override;
    // True from the first UploadTexture of that number on, as entries are never taken out.
    bool HasTexture(int number) const override { return textures_.contains(number); }
    void DrawPolygon(std::span<HardwareVertex const> corners, HardwareFill fill, int texture) override;
    void DrawLine(HardwareVertex const& from, HardwareVertex const& to, float width) override;
    void DrawPoint(HardwareVertex const& at, float size) override;
    void DrawPicture(Surface const& picture, Rect const& from, Rect const& to, Palette const& palette,
                     int colorKey) override;
    void SetClip(Rect const& area) override;
    void SetFog(Color color, float startDepth, float endDepth) override;

private:
    using Context = void*;
    // Takes over the context, which must be current already.
    GlDrawing(SDL_Window* window, Context context, FramePacer& pacer);
    // Needed by UploadTexture as well as BeginFrame, since a texture may be sent while another
    // context is current.
    void MakeCurrent();
    void SetFill(HardwareFill fill, bool textured);
    // Into colors_.
    void TakeColors(std::uint8_t const* texels, int width, int height, int pitch, Palette const& palette,
                    int colorKey);

    SDL_Window* window_;
    Context context_;
    FramePacer& pacer_;
    struct Texture {
        unsigned name = 0;  // OpenGL's
        // FingerprintOf the pixels last sent; it means nothing while name is 0.
        std::uint64_t content = 0;
    };
    std::unordered_map<int, Texture> textures_;
    KeptPictures pictures_;
    // Filled anew before each glTexImage2D, which copies it. Kept between calls so that its memory
    // is used again.
    std::vector<std::uint32_t> colors_;
    // Set by SetFog and read by SetFill.
    bool fog_ = false;
};

}  // namespace platform
