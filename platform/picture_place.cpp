/*
 * Fits the picture into the window with its proportions kept, and turns points of the window back
 * into points of the picture.
 */
#include "platform/picture_place.h"

#include <cmath>

namespace platform {

PicturePlace PicturePlace::Fit(int pictureWidth, int pictureHeight, int windowWidth, int windowHeight) {
    // The full width is tried first. For 640x480 in 1920x1080 the height would be 1440, so the
    // height becomes 1080, the width 1440 and the left edge 240.
    int width = windowWidth, height = windowWidth * pictureHeight / pictureWidth;
    if (height > windowHeight) width = windowHeight * pictureWidth / pictureHeight, height = windowHeight;
    return {Rect::Sized((windowWidth - width) / 2, (windowHeight - height) / 2, std::max(width, 1),
                        std::max(height, 1)),
            pictureWidth, pictureHeight};
}

Point PicturePlace::ToPicture(Point p) const {
    auto const scaled = [](int distance, int from, int to) {
        // Rounds down, not towards zero: at double size, one pixel left of the picture gives -1
        // and not column 0.
        return static_cast<int>(std::floor(static_cast<double>(distance) * to / from));
    };
    return {scaled(p.x - inWindow.left, inWindow.Width(), pictureWidth),
            scaled(p.y - inWindow.top, inWindow.Height(), pictureHeight)};
}

PicturePlace& CurrentPicturePlace() {
    static PicturePlace place;
    return place;
}

}  // namespace platform
