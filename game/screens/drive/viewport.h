// Where a picture of the driving view is drawn: straight into the screen, or smaller and then stretched.
#pragma once

#include "platform/geometry.h"

namespace tarmavox {

class CBackBuffer;
class SkyImage;

class DrivingViewport {
public:
    // Chooses the target, clears it and hands it to the engine. False: there is nothing to draw into.
    // The view begins at the top left corner of the screen.
    bool SelectViewport(CBackBuffer& viewBuffer, SkyImage const& sky, platform::Rect const& view);
    // Puts what was drawn onto the screen.
    void PresentFrame(CBackBuffer const& viewBuffer);

private:
    bool WantsBuffer() const;

    bool inBuffer_ = false;
    platform::Rect view_;
};

}  // namespace tarmavox
