// The rear-view mirror: the city behind the car, with its left on the left as in a mirror.
#pragma once

#include "game/display/image.h"

namespace tarmavox {

struct CityViewer;

class RearMirror {
public:
    RearMirror();
    // With the engine's camera in the driver's seat.
    void Draw(CBackBuffer& target, CityViewer const& viewer);

private:
    void Render(CityViewer const& viewer);

    CBackBuffer frame_, view_;
    bool isFresh_ = false;  // drawn for the last picture
};

}  // namespace tarmavox
