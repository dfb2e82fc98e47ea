/*
 * Draws a city through the game's own engine into a picture of 640 by 480 palette indexes, and
 * hands frames to a device if there is one. The constructor prepares the engine, Enter gives it a
 * city, which must happen before the first Look, and both kinds of Look end in the same Draw. The
 * engine's settings belong to the whole program, so two flights can't differ in them at the same
 * time.
 */
#include "tests/by_hand/city_flight/flight.h"

#include <fstream>

#include "game/base/directories.h"
#include "game/engine/ground_grid.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/engine/models/model_file.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/city_services.h"
#include "game/world/engine_resources.h"
#include "game/world/land/solid.h"
#include "game/world/land/terrain.h"
#include "game/world/view/city_models.h"
#include "game/world/view/city_view.h"
#include "game/world/world_settings.h"

namespace tarmavox {
namespace {

constexpr int kWidth = 640, kHeight = 480;
constexpr std::uint8_t kHaze = 175, kNightHaze = 10;

platform::Palette LoadColours() {
    auto const models = platform::ReadFile(GetPath(DirModels, "ZOR3D1.MAX"));
    // Without the file or its palette the system's colours serve.
    auto const triples = models ? ReadModelPalette(*models, "CMAP") : std::nullopt;
    return triples ? ColoursOf(*triples) : platform::SystemPalette();
}

}  // namespace

CityFlight::CityFlight(Hour hour, platform::HardwareDrawing* device)
    : colours_(LoadColours()), device_(device), picture_(kWidth, kHeight) {
    // Set first, because the sky and the lights below depend on it.
    CitySettings().night = hour == Hour::kNight;
    InitRenderView();
    SetPixelAspect(1_fx);
    LoadEngineResources();
    sky_ = std::make_unique<SkyImage>(CitySettings().night);
    CitySettings().night ? SetNightLightsOn() : SetNightLightsOff();
    SetRenderBackEnd(device, colours_);
}

CityFlight::~CityFlight() {
    // The device belongs to the caller, so the engine lets go of it here.
    SetRenderBackEnd(nullptr, colours_);
    FreeEngineResources();
}

void CityFlight::Enter(CityGrids const& city) {
    SetCity(city);
    BuildTerrain();
    BuildCellGrid();
    ResetCityView();
}

void CityFlight::Look(Viewpoint const& from) {
    Draw(from);
    Show();
}

void CityFlight::Look(Vector3 const& eye, Matrix4 const& turn, CityViewer const& viewer) {
    Draw(eye, turn, viewer);
    Show();
}

void CityFlight::Show() {
    if (device_) device_->EndFrame();
}

void CityFlight::Draw(Viewpoint const& from) {
    // From higher up than any camera that chases a car one sees farther than a driver does.
    int const groundSide = from.height < 160 ? 25 : 61;
    // The view distance follows from the grid, so both change together. A Look from an eye doesn't
    // set them and takes them as they are.
    if (Ground().size != groundSide) {
        SetGroundGridSize(groundSide);
        SetViewDistance(ViewDistanceOfGround());
    }
    // A tile is 64 units wide and the world's zero is at tile 64, with z growing as y falls: tile
    // (10, 20) becomes x -7552, z 6912.
    Fixed const x = Fixed::FromDouble(64 * from.x - 8192), z = Fixed::FromDouble(8192 - 64 * from.y);
    Draw({x, GetSurfaceTopAt(x, z) + Fixed::FromDouble(from.height), z},
         MakeRotationMatrix(Fixed::FromDouble(from.headingTenths), Fixed::FromDouble(from.pitchTenths),
                            Angle()),
         {});
}

void CityFlight::Draw(Vector3 const& eye, Matrix4 const& turn, CityViewer const& viewer) {
    platform::Surface& pixels = picture_.Pixels();
    SetViewport({.width = kWidth, .height = kHeight, .rowPitch = pixels.Pitch(), .rows = kHeight});
    SetupViewFrustum();
    SetFrameBuffer(pixels.Row(0));
    // Sky above and haze below cover the old picture, so they come before the city.
    sky_->DrawSky(picture_);
    picture_.FillRect({0, sky_->Height(), kWidth, kHeight}, CitySettings().night ? kNightHaze : kHaze);
    SetCamera(eye, MatrixCopyMoveLocal(turn, -eye));
    // This frame stays open until Show ends it.
    if (device_) BeginHardwareFrame(CitySettings().night);
    BuildVisibleCellList();
    DrawCityCells(viewer);
}

bool CityFlight::WritePicture(std::filesystem::path const& file) const {
    std::ofstream out(file, std::ios::binary);
    out << "P6 " << kWidth << ' ' << kHeight << " 255\n";
    for (int row = 0; row < kHeight; ++row) {
        for (int column = 0; column < kWidth; ++column) {
            platform::Color const colour = colours_[Picture().Row(row)[column]];
            out.put(static_cast<char>(colour.red));
            out.put(static_cast<char>(colour.green));
            out.put(static_cast<char>(colour.blue));
        }
    }
    // A failed opening or write leaves its mark on the stream, so one test at the end is enough.
    return static_cast<bool>(out.flush());
}

}  // namespace tarmavox
