/*
 * Gives the city's ordinary cars their model and body colour. One table serves the weighted pick,
 * the membership test and the repainting.
 */
#include "game/citylife/traffic/car_models.h"

#include <algorithm>

namespace tarmavox {
namespace {

constexpr int kPaintedPolygon = 15;
constexpr int kShades = 16;  // of each colour in the palette

struct OrdinaryCar {
    int model;
    int upTo;   // of 110 cars, those before it included
    int paint;  // the first shade of its body
};
constexpr OrdinaryCar kCars[] = {{122, 10, 128}, {125, 50, 80}, {126, 60, 160},
                                 {298, 70, 128}, {299, 90, 48}, {300, 110, 80}};

}  // namespace

bool IsOrdinaryCarModel(int model) {
    return std::ranges::count(kCars, model, &OrdinaryCar::model) != 0;
}

int PickOrdinaryCarModel(ClassicRandom& random) {
    // The first entry whose upTo exceeds the roll wins: 9 still gives 122, 10 already gives 125,
    // so upTo must rise down the table.
    return std::ranges::upper_bound(kCars, random.Next() % 110, {}, &OrdinaryCar::upTo)->model;
}

void Repaint(VRObject& car, int model, ClassicRandom& random) {
    OrdinaryCar const* const kind = std::ranges::find(kCars, model, &OrdinaryCar::model);
    if (kind == std::end(kCars)) return;
    constexpr int kNoPaint = 3;
    int colour = random.Next() % 13 + 1;
    if (colour == kNoPaint) colour += random.Next() % 5 + 1;
    for (VRFace& face : car.faces) {
        // The shade is kept: for model 122, colour 133 lies in band 8 and turns into 85 if the new
        // colour is 5.
        if (face.polygonType == kPaintedPolygon && face.colour / kShades == kind->paint / kShades)
            SetFaceColour(face, colour * kShades + face.colour % kShades);
    }
}

}  // namespace tarmavox
