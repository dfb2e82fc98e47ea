// Where the window shows the picture: for turning points of the window into points of the picture.
#pragma once

#include "platform/geometry.h"

struct SDL_Window;

namespace platform {

struct PicturePlace {
    Rect inWindow = {0, 0, 640, 480};
    int pictureWidth = 640, pictureHeight = 480;

    // The largest place of the picture's proportions in the middle of a window.
    static PicturePlace Fit(int pictureWidth, int pictureHeight, int windowWidth, int windowHeight);
    Point ToPicture(Point inWindowPoint) const;
};

// In the one window, as it was when a picture was last placed.
PicturePlace const& CurrentPicturePlace();
// As the window is now, for a picture about to be shown.
PicturePlace const& PlacePictureIn(SDL_Window* window, int pictureWidth, int pictureHeight);

}  // namespace platform
