// The picture that the paste tool stamps. Its transparent pixels leave the drawing as it is.
#pragma once

#include "platform/surface.h"

namespace winkivra {

class PasteBuffer {
public:
    // Without a single pixel until something is taken.
    platform::Surface const& Picture() const { return mPasteDib; }
    void Take(platform::Surface picture);

    void mFlipHorz();
    void mFlipVert();
    void mRotate();  // a quarter turn to the left

private:
    void mDoMask();

    platform::Surface mPasteDib;
};

}  // namespace winkivra
