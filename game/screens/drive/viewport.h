// Where a picture of the driving view is drawn: straight into the screen, or smaller and then stretched.
#pragma once

namespace tarmavox {

class CBackBuffer;
class SkyImage;

class DrivingViewport {
public:
    // Chooses the target, clears it and hands it to the engine. False: there is nothing to draw into.
    bool SelectViewport(CBackBuffer& viewBuffer, SkyImage const& sky);
    // Puts what was drawn onto the screen.
    void PresentFrame(CBackBuffer const& viewBuffer);

private:
    bool WantsBuffer() const;

    bool inBuffer_ = false;
};

}  // namespace tarmavox
