/*
 * Takes a bitmap's palette for both the screen and the game palette, so that the two agree, then
 * draws the picture from the top left corner.
 */
#include "game/screens/background.h"

#include "game/base/directories.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"

namespace tarmavox {

void TakeColorsOf(std::string_view bitmap) {
    auto const colors = LoadBitmapPalette(GetPath(DirBitmaps, bitmap));
    if (!colors) return;
    CurrentScreen()->SetPalette(*colors);
    GamePalette().colors = *colors;
}

void ShowBackground(std::string_view bitmap) {
    TakeColorsOf(bitmap);
    LoadGameBitmap(bitmap).Blt(*CurrentScreen(), {0, 0});
}

}  // namespace tarmavox
