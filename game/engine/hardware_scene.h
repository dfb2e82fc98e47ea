// Paints the scene's polygons with a graphics device.
#pragma once

#include <vector>

#include "game/engine/polygon_queue.h"
#include "platform/hardware_drawing.h"

namespace tarmavox {

class HardwareScene final : public HardwarePolygons {
public:
    HardwareScene(platform::HardwareDrawing& device, platform::Palette const& palette)
        : device_(device), palette_(palette) {}

    // Left and right exchanged, and moved to the mirror's place.
    void SetMirrored(bool mirrored) { mirrored_ = mirrored; }

    void DrawCellPolygon(PolygonHeader const& polygon) override;
    void DrawFacePolygon(VRFace const& face, PolygonHeader const& polygon) override;

private:
    platform::HardwareVertex At(ScreenVertex const& corner, platform::Color color) const;
    // Fills corners_, the texture stretched over it.
    void SetRectangle(ScreenVertex const& centre, int halfWidth, int halfHeight, platform::Color color);
    void DrawSprite(PolygonHeader const& polygon);
    void DrawPoint(VRFace const& face, PolygonHeader const& polygon);
    void DrawHalo(ScreenVertex const& light, int kind);
    void DrawRemapPolygon(VRFace const& face, PolygonHeader const& polygon);
    void DrawTextured(VRFace const& face, PolygonHeader const& polygon);
    void DrawPlain(PolygonHeader const& polygon, bool smooth);
    int DeviceTexture(TextureView const& texture);

    platform::HardwareDrawing& device_;
    platform::Palette palette_;
    bool mirrored_ = false;
    TextureView const* lentPlace_ = nullptr;  // the texture without a place of its own that was shown last
    std::vector<platform::HardwareVertex> corners_;
};

}  // namespace tarmavox
