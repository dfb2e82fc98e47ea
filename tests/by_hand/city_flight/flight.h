// The city of the game as somebody sees it who may be anywhere.
#pragma once

#include <filesystem>
#include <memory>

#include "game/display/sky_image.h"
#include "game/formats/city_maps.h"
#include "game/world/view/city_view.h"
#include "platform/graphics/hardware_drawing.h"
#include "platform/palette.h"

namespace tarmavox {

enum class Hour { kDay, kNight };

// In tiles, whole units above what stands there, and tenths of a degree: 0 looks north, 900 east; a pitch
// looks down.
struct Viewpoint {
    double x = 0, y = 0;
    double height = 0;
    double headingTenths = 0, pitchTenths = 0;
};

class CityFlight {
public:
    // With a device, pictures go to it.
    explicit CityFlight(Hour hour, platform::HardwareDrawing* device = nullptr);
    ~CityFlight();

    void Enter(CityGrids const& city);
    void Look(Viewpoint const& from);
    // `turn` leads from the world's axes to the viewer's.
    void Look(Vector3 const& eye, Matrix4 const& turn, CityViewer const& viewer = {});
    // The same, but the device doesn't show it yet.
    void Draw(Viewpoint const& from);

    // The last picture of the software drawers.
    platform::Surface const& Picture() const { return picture_.Pixels(); }
    platform::Palette const& Colours() const { return colours_; }
    bool WritePicture(std::filesystem::path const& file) const;

private:
    void Draw(Vector3 const& eye, Matrix4 const& turn, CityViewer const& viewer);
    void Show();

    platform::Palette colours_;
    platform::HardwareDrawing* device_;
    std::unique_ptr<SkyImage> sky_;
    CBackBuffer picture_;
};

}  // namespace tarmavox
