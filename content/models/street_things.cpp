// What stands about in the city until a car comes: it flies, and it is counted.
#include "content/models/catalogue.h"
#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

Model LetterBox() {
    Model m;
    m.Box({-.9, 1.2, -.7}, {.9, 4, .7}, {Ramp::Blue, 1});
    m.Box({-.2, 0, -.2}, {.2, 1.2, .2}, {Ramp::Asphalt, -2});
    m.Box({-.6, 3.1, -.8}, {.6, 3.4, -.7}, {Ramp::Asphalt, -7});
    return m;
}
Model OilDrum() {
    Model m;
    m.Lathe({}, {{1.2, 0}, {1.2, 1}}, {Ramp::Red, 0}, 7);
    m.Lathe({0, 1, 0}, {{1.2, 0}, {1.2, .8}}, {Ramp::Yellow, 2}, 7);
    m.Lathe({0, 1.8, 0}, {{1.2, 0}, {1.2, 1.4}, {0, 1.41}}, {Ramp::Red, 0}, 7);
    return m;
}
Model Stump() {
    Model m;
    m.Lathe({}, {{1.6, 0}, {1.2, 1.6}}, {Ramp::Earth, -3}, 6);
    m.Lathe({0, 1.6, 0}, {{1.2, 0}, {0, .05}}, {Ramp::Earth, 3}, 6);
    return m;
}
Model TrafficCone() {
    Model m;
    m.Box({-1.1, 0, -1.1}, {1.1, .3, 1.1}, {Ramp::Fire, 0});
    m.Lathe({0, .3, 0}, {{.8, 0}, {.5, 1.2}}, {Ramp::Fire, 2}, 6);
    m.Lathe({0, 1.5, 0}, {{.5, 0}, {.32, .7}}, kCream, 6);
    m.Lathe({0, 2.2, 0}, {{.32, 0}, {0, .9}}, {Ramp::Fire, 2}, 6);
    return m;
}
Model Cow() {
    Model m;
    m.Sprite({}, 14, 14, TextureNumber::Cow);
    return m;
}
Model Hydrant() {
    Model m;
    m.Lathe({}, {{.8, 0}, {.7, 2.2}, {0, 3}}, {Ramp::Red, 1}, 7);
    m.Box({-1.2, 1.4, -.3}, {1.2, 2, .3}, {Ramp::Yellow, 2});
    return m;
}
Model ParkingMeter() {
    Model m;
    m.Box({-.2, 0, -.2}, {.2, 3.6, .2}, {Ramp::Asphalt, 1});
    m.Box({-.7, 3.6, -.4}, {.7, 5, .4}, {Ramp::Glass, 1});
    m.Box({-.4, 4.1, -.5}, {.4, 4.7, -.4}, kCream);
    return m;
}
Model NewsStand() {
    Model m;
    m.Box({-1.3, 0, -1}, {1.3, 3.6, 1}, {Ramp::Teal, 0});
    m.Box({-1, 1.8, -1.1}, {1, 3.2, -1}, kCream);
    return m;
}
Model Bin() {
    Model m;
    m.Lathe({}, {{1, 0}, {1.3, 2.8}}, {Ramp::Glass, 0}, 8);
    m.Lathe({0, 2.8, 0}, {{1.4, 0}, {0, .7}}, {Ramp::Glass, 2}, 8);
    return m;
}
Model SausageStand() {
    Model m;
    m.Box({-2.4, 1, -1.4}, {2.4, 3.2, 1.4}, {Ramp::Red, 1});
    m.Box({-.15, 3.2, -.15}, {.15, 6.5, .15}, {Ramp::Asphalt, 2});
    m.Lathe({0, 6, 0}, {{3.2, 0}, {0, 1.6}}, {Ramp::Yellow, 3}, 8);
    for (double const x : {-1.6, 1.6}) m.Box({x - .2, 0, -1.6}, {x + .2, 1.6, 1.6}, {Ramp::Asphalt, -6});
    return m;
}
Model PhoneBox() {
    Model m;
    m.Box({-1.5, 0, -1.5}, {1.5, 1, 1.5}, {Ramp::Red, 0});
    m.Box({-1.4, 1, -1.4}, {1.4, 6.4, 1.4}, {Ramp::Glass, 0});
    for (double const x : {-1.5, 1.2})
        for (double const z : {-1.5, 1.2}) m.Box({x, 1, z}, {x + .3, 6.4, z + .3}, {Ramp::Red, 0});
    m.Box({-1.6, 6.4, -1.6}, {1.6, 7.4, 1.6}, {Ramp::Red, 1});
    return m;
}
Model ParkedCar(int number) {
    Ramp const ramp = kCarPaints[2 * number];
    Model m;
    Saloon(m, 18, {ramp, 0}, {ramp, 2});
    return m;
}

}  // namespace

void AddStreetThings(Catalogue& catalogue) {
    catalogue.Add(501, LetterBox);
    catalogue.Add(502, OilDrum);
    catalogue.Add(503, Stump);
    catalogue.Add(504, TrafficCone);
    catalogue.Add(505, Cow);
    catalogue.Add(506, Hydrant);
    catalogue.Add(507, ParkingMeter);
    catalogue.Add(508, NewsStand);
    catalogue.Add(509, Bin);
    catalogue.Add(525, Bin);
    catalogue.Add(526, SausageStand);
    catalogue.Add(527, PhoneBox);
    for (int car = 0; car < 3; ++car) catalogue.Add(528 + car, [car] { return ParkedCar(car); });
}

}  // namespace content
