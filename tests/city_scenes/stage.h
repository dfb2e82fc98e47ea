// A city in which the world steps as in the game, with the player's car or a camera of its own, and chance
// that always comes out the same.
//
// With SCENE_PICTURES naming a folder the scenes leave their pictures there. SCENE_LOOK may hold "night" and
// "opengl". The latter is for looking only: pixels are counted in the software picture, so those checks fail.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/formats/city_maps.h"
#include "game/vehicles/car/car.h"
#include "tests/by_hand/city_flight/flight.h"

namespace tarmavox {

class Stage {
public:
    Stage();
    ~Stage();

    void Enter(CityGrids const& city);
    void EnterShippedCity(std::string const& name);
    void SetSinglePlayer(bool single);

    // On whatever lies there. The camera follows it.
    CCar& PutCar(Vector3 const& place, int headingTenths);
    // Without a car.
    void PutCamera(Vector3 const& eye, Vector3 const& target);

    void Step(int count = 1);
    // False when it hasn't happened within that time.
    template <class Condition>
    bool StepUntil(double seconds, Condition happened) {
        for (int step = 0; step < seconds * 20 && !happened(); ++step) Step();
        return happened();
    }

    void Draw();
    // Only if pictures are asked for. From the camera, or from elsewhere.
    void Photograph(std::string const& name);
    void Photograph(std::string const& name, Vector3 const& eye, Vector3 const& target);
    // How many pixels of the picture are different with and without what moves in the cells.
    int CountPixelsOfMovers();
    int CountPixelsChangedBy(std::function<void()> const& change);

    // Of all cells.
    static int CountMovers();
    // The middle of a tile, so high above what lies there.
    static Vector3 Above(Tile tile, int height = 0);

    CCar* car = nullptr;

private:
    struct Backstage;
    std::unique_ptr<Backstage> backstage_;
};

}  // namespace tarmavox
