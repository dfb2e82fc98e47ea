/*
 * Fits a picture into a window and remembers the result in one shared variable. Placing a picture
 * replaces it, and mouse positions are turned into picture points through it.
 */
#include "platform/graphics/picture_place.h"

#include <SDL2/SDL_video.h>

#include <cmath>

namespace platform {

namespace {

PicturePlace currentPlace;

}  // namespace

PicturePlace PicturePlace::Fit(int pictureWidth, int pictureHeight, int windowWidth, int windowHeight) {
    int width = windowWidth, height = windowWidth * pictureHeight / pictureWidth;
    // For 640x480 in 1920x1080 the full width would need 1440 rows, so the height decides:
    // 1440x1080, with 240 columns free on each side.
    if (height > windowHeight) width = windowHeight * pictureWidth / pictureHeight, height = windowHeight;
    return {Rect::Sized((windowWidth - width) / 2, (windowHeight - height) / 2, std::max(width, 1),
                        std::max(height, 1)),
            pictureWidth, pictureHeight};
}

Point PicturePlace::ToPicture(Point p) const {
    // Rounding down, not towards zero, keeps a point just left of the picture at -1 instead of 0.
    auto const scaled = [](int distance, int from, int to) {
        return static_cast<int>(std::floor(static_cast<double>(distance) * to / from));
    };
    return {scaled(p.x - inWindow.left, inWindow.Width(), pictureWidth),
            scaled(p.y - inWindow.top, inWindow.Height(), pictureHeight)};
}

PicturePlace const& CurrentPicturePlace() {
    return currentPlace;
}

PicturePlace const& PlacePictureIn(SDL_Window* window, int pictureWidth, int pictureHeight) {
    int windowWidth = 0, windowHeight = 0;
    SDL_GetWindowSize(window, &windowWidth, &windowHeight);
    return currentPlace = PicturePlace::Fit(pictureWidth, pictureHeight, windowWidth, windowHeight);
}

}  // namespace platform
