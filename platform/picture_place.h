// Where the window shows the picture: for turning points of the window into points of the picture.
#pragma once

#include "platform/geometry.h"

namespace platform {

struct PicturePlace {
    Rect inWindow = {0, 0, 640, 480};
    int pictureWidth = 640, pictureHeight = 480;

    // The largest place of the picture's proportions in the middle of a window.
    static PicturePlace Fit(int pictureWidth, int pictureHeight, int windowWidth, int windowHeight);
    Point ToPicture(Point inWindowPoint) const;
};

// Of the one window; kept by it, read by the messages.
PicturePlace& CurrentPicturePlace();

}  // namespace platform
