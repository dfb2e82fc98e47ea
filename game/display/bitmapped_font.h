// Lines of text from a bitmap of drawn characters: the read-outs of the dashboard.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "game/display/image.h"

namespace tarmavox {

class BitmappedFont {
public:
    // A description lists the cells of consecutive characters and names the bitmap, which lies beside it.
    // The bitmap's top left pixel is the background. Without the files nothing is drawn.
    explicit BitmappedFont(std::filesystem::path const& descriptionFile);

    // Characters without a cell take no room.
    int TextWidth(std::string_view text) const;
    // One line at the top of the area. Blanks at the end don't count for centred and right-aligned texts.
    void DrawTextInRect(CBackBuffer& target, Rect const& area, std::string_view text,
                        TextAlign align = TextAlign::Left) const;

private:
    Rect CellOf(char character) const;

    CBackBuffer image_;
    int startCharacter_ = 0;
    std::vector<Rect> cells_;
};

}  // namespace tarmavox
