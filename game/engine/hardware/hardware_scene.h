// Paints the scene's polygons with a graphics device.
#pragma once

#include <vector>

#include "game/engine/polygon_queue.h"
#include "platform/graphics/hardware_drawing.h"

namespace tarmavox {

class HardwareScene final : public HardwarePolygons {
public:
    HardwareScene(platform::HardwareDrawing& device, platform::Palette const& palette)
        : device_(device), palette_(palette) {}

    void BeginFrame();
    // Left and right exchanged, and moved to the mirror's place.
    void SetMirrored(bool mirrored) { mirrored_ = mirrored; }

    void DrawCellPolygonsHW(PolygonHeader const& polygon) override;
    void DrawFacePolygonsHW(VRFace const& face, PolygonHeader const& polygon) override;

private:
    platform::HardwareVertex At(ScreenVertex const& corner, platform::Color color) const;
    // Fills corners_, the texture stretched over it.
    void SetRectangle(ScreenVertex const& centre, int halfWidth, int halfHeight, platform::Color color);
    void DrawSpriteFaceHW(VRFace const& face, PolygonHeader const& polygon);
    void DrawPoint(VRFace const& face, PolygonHeader const& polygon);
    void DrawLightHalosHW(ScreenVertex const& light, int kind);
    void DrawRemapPolygon(VRFace const& face, PolygonHeader const& polygon);
    void DrawTextured(VRFace const& face, PolygonHeader const& polygon);
    void DrawPlain(PolygonHeader const& polygon, bool smooth);
    int DeviceTexture(TextureView const& texture, platform::Palette const& colours);
    // The palette as cars' skins show it at this hour.
    platform::Palette const& SkinColours();

    platform::HardwareDrawing& device_;
    platform::Palette palette_;
    bool mirrored_ = false;

    // A texture that belongs to other code and may change from frame to frame, as cars' skins do.
    struct LentTexture {
        TextureView const* texture = nullptr;
        bool isCurrent = false;  // sent in this frame
    };
    std::vector<LentTexture> lent_;
    platform::Palette skinColours_{};
    std::vector<platform::HardwareVertex> corners_;
};

}  // namespace tarmavox
