// The city as a film set, drawn by the game's own engine.
//
// There is one engine, so there is one stage at a time.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "content/paint/painting.h"
#include "content/textures/sky.h"
#include "game/engine/scene.h"
#include "game/formats/city_maps.h"
#include "game/vehicles/car/car_model.h"

namespace content {

// In feet and degrees. x goes east, z north and y up from the middle of the main crossing. A heading of 0
// looks north, 90 east; a pitch above 0 looks up.
struct Place {
    double x = 0, y = 0, z = 0;
    double heading = 0, pitch = 0, roll = 0;
};
// Between two places, from 0 to 1.
Place Between(Place const& from, Place const& to, double part);

// One car of the film.
class StageCar {
public:
    // A model of the game's cars. Without a skin it has its own paint.
    explicit StageCar(int model, std::string const& skin = "");

private:
    friend class Stage;
    void StandInCity(Place const& place, double wheelTurn);
    void StandBeforeCamera(Place const& place, double jump);

    tarmavox::CCarModel model_;
};

class Stage {
public:
    // Loads the models and textures of a finished data folder.
    explicit Stage(std::string const& dataFolder);
    ~Stage();
    void SetHour(Hour hour);
    // The stage opens in the films' own town. It can move to a city of the game, and back.
    void VisitCity(std::string const& file);
    void ReturnToTown();

    // What stands in the next picture, and only there: a car, whose wheels turn by the way that it has
    // come...
    void Add(StageCar& car, Place const& place, double wheelTurn = 0);
    // ...any other model of the game...
    void Add(int model, Place const& place, double size = 1);
    // ...a picture of its texture library, which always faces the camera...
    void AddSprite(int texture, Place const& place, double width, double height);
    // ...and an explosion around a place, from its flash (age 0) to its last smoke (age 1).
    void AddBlast(Place const& place, double size, double age);

    Picture Shoot(Place const& camera, int width, int height);
    // Draw one car or any model over a picture. Places are seen from the camera: z goes into the picture.
    // A car that jumps leaves its shadow on the ground.
    void ShootCar(Picture& picture, StageCar& car, Place const& place, double jump = 0) const;
    // Of smoke and flames, one of their sprites.
    void ShootModel(Picture& picture, int model, Place const& place, std::optional<int> sprite = {}) const;

private:
    struct Prop;
    void Build(tarmavox::CityGrids const& city);
    void Add(tarmavox::ObjectPtr object, Place const& place, double size);
    void DrawSky(Picture& picture, Place const& camera) const;

    Hour hour_ = Hour::Day;
    Picture sky_;
    std::vector<std::unique_ptr<Prop>> props_;
    std::vector<StageCar*> cars_;
};

}  // namespace content
