/*
 * Uses the game's own engine as a film studio. A stage loads the engine's resources and builds a
 * city; cars, models and sprites are then added to its cells, and `Shoot` draws sky and city and
 * takes them out again, so they are placed anew for the next picture. `ShootCar` and `ShootModel`
 * leave the city aside and draw one thing over a picture that already exists. Viewport, frame
 * buffer and camera belong to the engine and are shared by all of these, so they are set again
 * before drawing.
 */
#include "content/movies/stage.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "content/models/model_file.h"
#include "content/movies/film_city.h"
#include "content/textures/library.h"
#include "game/base/directories.h"
#include "game/citylife/effects/sprites.h"
#include "game/display/sky_image.h"
#include "game/engine/ground_grid.h"
#include "game/engine/models/object_group.h"
#include "game/engine/textures/texture.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/city_import.h"
#include "game/world/city_services.h"
#include "game/world/engine_resources.h"
#include "game/world/land/terrain.h"
#include "game/world/view/city_models.h"
#include "game/world/view/city_view.h"
#include "game/world/world_settings.h"

namespace content {
namespace {

using namespace tarmavox;

// The engine counts tenths of a degree: 90 becomes 900.
Angle Tenths(double degrees) {
    return Fixed::FromDouble(10 * degrees);
}

// From the world to what stands or looks there.
Matrix4 Turn(Place const& place) {
    // The camera uses this matrix as it is. What stands in the world needs the way back, which for
    // a rotation is the transpose.
    return MakeRotationMatrix(Tenths(place.heading), Tenths(-place.pitch), Tenths(place.roll));
}

Vector3 Before(Place const& place) {
    return {Fixed::FromDouble(place.x), Fixed::FromDouble(place.y), Fixed::FromDouble(place.z)};
}

// Nothing but what is placed before the camera.
void LookInto(Picture& picture) {
    // The engine draws straight into the picture's own texels, over what is there. The camera sits
    // at the origin and isn't turned, so a place is measured from the eye.
    SetViewport({.width = picture.width,
                 .height = picture.height,
                 .rowPitch = picture.width,
                 .rows = picture.height});
    SetupViewFrustum();
    SetFrameBuffer(picture.texels.data());
    SetCamera({}, Matrix4::Identity());
}

Vector3 InWorld(Place const& place) {
    // Places are measured from the middle of the main crossing and from the ground there, not from
    // the ground under the thing itself.
    GroundPoint const middle = TileCentre(kMainCrossing);
    return {middle.x + Fixed::FromDouble(place.x),
            Fixed::FromInt(GroundHeight(kMainCrossing)) + Fixed::FromDouble(place.y),
            middle.z + Fixed::FromDouble(place.z)};
}

}  // namespace

Place Between(Place const& from, Place const& to, double part) {
    // `part` isn't limited: above 1 the result goes on past `to`. Headings are mixed as plain
    // numbers, so halfway from 350 to 10 is 180, the long way round.
    auto const mix = [part](double a, double b) { return a + part * (b - a); };
    return {mix(from.x, to.x),         mix(from.y, to.y),
            mix(from.z, to.z),         mix(from.heading, to.heading),
            mix(from.pitch, to.pitch), mix(from.roll, to.roll)};
}

StageCar::StageCar(int model, std::string const& skin) {
    model_.Create(model);
    model_.SetShieldShown(false);
    if (!skin.empty()) model_.SetSkin(skin);
}

void StageCar::StandInCity(Place const& place, double wheelTurn) {
    // Must be read before the car is moved, since the wheels turn by the distance from the last
    // place. A way of 1.7, the radius, gives 57 degrees; longer ones stop at 60.
    Vector3 const before = model_.Position();
    model_.SetPosition(InWorld(place));
    model_.SetOrientation(MatrixTranspose(Turn(place)));
    model_.SetSteering(static_cast<int>(20 * wheelTurn));
    double const way = FixedDistance(before, model_.Position()).ToDouble();
    constexpr double kWheelRadius = 1.7;
    model_.SetWheelSpin(std::min(60, static_cast<int>(way / kWheelRadius * 180 / std::numbers::pi)));
    model_.UpdatePlacement();
    model_.Link();
}

void StageCar::StandBeforeCamera(Place const& place, double jump) {
    Vector3 const ground = Before(place);
    // The jump lifts the car, while its shadow is set back on the ground below.
    model_.SetPosition({ground.x, ground.y + Fixed::FromDouble(jump), ground.z});
    model_.SetOrientation(MatrixTranspose(Turn(place)));
    model_.UpdatePlacement();
    constexpr int kParts = 7, kShadow = 5;
    std::span<CellItem, kParts> const parts(model_.Parts(), kParts);
    parts[kShadow].position = ground;
    for (CellItem& part : parts) {
        // Chains the parts into a list that ends with the last one, as the drawing follows `next`.
        part.next = &part == &parts.back() ? nullptr : &part + 1;
        PlaceObject(*part.object, {.position = part.position, .orientation = part.orientation});
    }
}

// Something that stands in a cell of the city for as long as this exists. Cell items are joined by
// pointers, so a prop must stay at one address; the stage holds it by `unique_ptr`. The destructor
// unlinks the item before the object it points to is freed.
struct Stage::Prop {
    ObjectPtr object;
    CellItem item;
    Tile tile;

    Prop(ObjectPtr made, Place const& place, double size) : object(std::move(made)) {
        SetObjectState(*object, ObjectState::OwnMatrix);
        item.object = object.get();
        item.position = InWorld(place);
        item.orientation = MatrixTranspose(Turn(place));
        Fixed const scale = Fixed::FromDouble(size);
        // The size goes into the matrix, and the radius has to grow with it to match.
        MatrixScaleColumns({scale, scale, scale}, item.orientation);
        item.radius = object->radius * scale;
        // Kept, because the item must be unlinked from the same tile later.
        tile = WorldToTile(item.position);
        LinkObjectToCell(tile, item);
    }
    ~Prop() { UnlinkObjectFromCell(tile, item); }
};

Stage::Stage(std::string const& dataFolder) {
    SetDataRoots(dataFolder, dataFolder);
    InitRenderView();
    SetPixelAspect(1_fx);
    LoadEngineResources();
    ReturnToTown();
}

Stage::~Stage() {
    // Members would be destroyed only after this body, when the engine's resources are already
    // gone, so the props are cleared first.
    props_.clear();
    FreeEngineResources();
}

void Stage::VisitCity(std::string const& file) {
    auto const city = LoadCity(GetPath(DirCities, file));
    // Throws before anything is built, so the city that stood here stays.
    if (!city) throw std::runtime_error("no city " + file);
    Build(*city);
}

void Stage::ReturnToTown() {
    Build(FilmCity());
}

void Stage::Build(CityGrids const& city) {
    SetCity(city);
    BuildTerrain();
    BuildCellGrid();
    // A new city needs its light, sky and view set up again; the hour stays as it was last chosen.
    SetHour(hour_);
}

void Stage::SetHour(Hour hour) {
    hour_ = hour;
    bool const night = hour == Hour::Night;
    CitySettings().night = night;
    night ? SetNightLightsOn() : SetNightLightsOff();
    SkyImage const sky(night);
    sky_ = BlankPicture(sky.Width(), sky.Height());
    // Copied, because `sky` lives only in this function while `DrawSky` needs the pixels for later
    // pictures.
    for (int y = 0; y < sky_.height; ++y) std::copy_n(sky.Pixels().Row(y), sky_.width, &sky_.At(0, y));
    SetCityLightLevels();
    ResetCityView();
    constexpr int kWideGround = 41;
    SetGroundGridSize(kWideGround);
    SetViewDistance(ViewDistanceOfGround());
}

void Stage::Add(StageCar& car, Place const& place, double wheelTurn) {
    car.StandInCity(place, wheelTurn);
    // Only a pointer is kept: the car must live until the next `Shoot`, which unlinks it.
    cars_.push_back(&car);
}

void Stage::Add(ObjectPtr object, Place const& place, double size) {
    props_.push_back(std::make_unique<Prop>(std::move(object), place, size));
}

void Stage::Add(int model, Place const& place, double size) {
    // A clone, so that a prop can be scaled and freed without touching the shared model.
    Add(CloneObject(*FindObject(static_cast<std::uint32_t>(model))), place, size);
}

void Stage::AddSprite(int texture, Place const& place, double width, double height) {
    content::Model sprite;
    sprite.Sprite({}, width, height, static_cast<TextureNumber>(texture));
    ObjectGroup made;
    made.push_back(CreateObject(ToEngine(sprite, 0)));
    AssignTexturesToGroup(made, *GameTextures());
    Add(std::move(made[0]), place, 1);
}

void Stage::AddBlast(Place const& place, double size, double age) {
    // Textures in the order of the blast's life. An age of .5 gives 4.5, so the fifth, 25; an age
    // of 1 would be past the end and is turned away below.
    constexpr int kAges[]{15, 16, 17, 18, 25, 26, 27, 28, 29};
    if (age < 0 || age >= 1) return;
    Place foot = place;
    // A sprite stands on its foot, so half the size is taken off to put the blast's middle at the
    // place.
    foot.y -= size / 2;
    AddSprite(kAges[static_cast<int>(age * std::size(kAges))], foot, size, size);
}

// The sky's foot lies on the horizon, and it turns with the camera.
void Stage::DrawSky(Picture& picture, Place const& camera) const {
    // Half the width times the root of 3 means a view 60 degrees wide, which is why the heading is
    // divided by 60 below. In a picture of 320 by 200, a pitch of -7 puts the horizon at row 66
    // instead of 100.
    double const focal = picture.width / 2. * 1.732;
    double const horizon = picture.height / 2. + std::tan(camera.pitch * std::numbers::pi / 180) * focal;
    int const left = static_cast<int>(std::lround(camera.heading / 60 * picture.width)) % sky_.width;
    for (int y = 0; y < picture.height; ++y) {
        // The sky's last row comes just above the horizon. Below it there is haze, and above the
        // sky's top its first row is repeated.
        int const row = static_cast<int>(std::floor(sky_.height - horizon + y));
        for (int x = 0; x < picture.width; ++x) {
            picture.At(x, y) = row >= sky_.height
                                   ? (hour_ == Hour::Night ? kNightHaze : kDayHaze)
                                   : sky_.At((x + left + sky_.width) % sky_.width, std::max(row, 0));
        }
    }
}

Picture Stage::Shoot(Place const& camera, int width, int height) {
    // The engine draws in steps of eight pixels.
    int const drawnWidth = (width + 7) / 8 * 8, drawnHeight = (height + 7) / 8 * 8;
    Picture drawn = BlankPicture(drawnWidth, drawnHeight);
    DrawSky(drawn, camera);
    SetViewport({.width = drawnWidth, .height = drawnHeight, .rowPitch = drawnWidth, .rows = drawnHeight});
    SetupViewFrustum();
    SetFrameBuffer(drawn.texels.data());
    // The camera's matrix turns the world and also moves it by `-from`, so that the eye becomes
    // the origin.
    Vector3 const from = InWorld(camera);
    SetCamera(from, MatrixCopyMoveLocal(Turn(camera), -from));
    UpdateViewWindow(0.1_fx);
    BuildVisibleCellList();
    DrawCityCells({});
    // Only after the drawing: the props unlink themselves as they are destroyed, while the cars
    // belong to others and are just unlinked.
    props_.clear();
    for (StageCar* const car : cars_) car->model_.Unlink();
    cars_.clear();

    Picture picture = BlankPicture(width, height);
    // Cuts out the middle: for a width of 100 the engine draws 104, and 2 columns are dropped on
    // either side.
    for (int y = 0; y < height; ++y)
        std::copy_n(&drawn.At((drawnWidth - width) / 2, y + (drawnHeight - height) / 2), width,
                    &picture.At(0, y));
    return picture;
}

void Stage::ShootCar(Picture& picture, StageCar& car, Place const& place, double jump) const {
    LookInto(picture);
    car.StandBeforeCamera(place, jump);
    RenderObjectList(car.model_.Parts());
}

void Stage::ShootModel(Picture& picture, int model, Place const& place, std::optional<int> sprite) const {
    LookInto(picture);
    // Cloned because choosing the sprite and placing the object change it. The clone must live
    // until the list has been drawn.
    ObjectPtr const object = CloneObject(*FindObject(static_cast<std::uint32_t>(model)));
    if (sprite) ShowSprite(*object, static_cast<unsigned>(*sprite));
    CellItem item;
    item.object = object.get();
    item.orientation = MatrixTranspose(Turn(place));
    PlaceObject(*object, {.position = Before(place), .orientation = item.orientation});
    RenderObjectList(&item);
}

}  // namespace content
