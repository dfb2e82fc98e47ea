/*
 * Looks up a description and its bitmap once, then draws lines by turning each character into a
 * cell index and copying that cell. The constructor cuts the cells to the bitmap, so measuring and
 * drawing need no checks of their own. Both go through the same lookup, which keeps measured and
 * drawn widths equal.
 */
#include "game/display/bitmapped_font.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "game/formats/ini_file.h"
#include "platform/files.h"

namespace tarmavox {

BitmappedFont::BitmappedFont(std::filesystem::path const& descriptionFile) {
    IniFile const description = IniFile::Open(descriptionFile);
    char const* const section = "Detail 1";
    startCharacter_ = std::clamp(description.Integer(section, "StartCharacter", 0), 0, 256);
    std::istringstream cells(description.Find(section, "RectChars").value_or(""));
    for (std::string cell; cells >> cell;) {
        // The cell is added before it is parsed, so an unreadable entry still takes its place and
        // later characters keep their index.
        Rect& rect = cells_.emplace_back();
        std::sscanf(cell.c_str(), "%d,%d,%d,%d", &rect.left, &rect.top, &rect.right, &rect.bottom);
    }

    auto const imageName = description.Find(section, "FontImageFileName").value_or("");
    if (auto const imageFile = platform::FindFile(descriptionFile.parent_path(), imageName))
        image_ = CBackBuffer(*imageFile);
    if (image_.HasPicture()) image_.SetColorKey(image_.Pixels().Row(0)[0]);
    // Right is clamped against the corrected left, so no width is negative. Without a bitmap all
    // cells shrink to nothing.
    for (Rect& cell : cells_) {
        cell.left = std::clamp(cell.left, 0, image_.Width());
        cell.right = std::clamp(cell.right, cell.left, image_.Width());
        cell.top = std::clamp(cell.top, 0, image_.Height());
        cell.bottom = std::clamp(cell.bottom, cell.top, image_.Height());
    }
}

Rect BitmappedFont::CellOf(char character) const {
    // With start 32, 'A' (65) gives index 33. A character below the start turns into a huge index
    // and gets the empty cell.
    auto const index = static_cast<std::size_t>(static_cast<unsigned char>(character) - startCharacter_);
    return index < cells_.size() ? cells_[index] : Rect{};
}

int BitmappedFont::TextWidth(std::string_view text) const {
    int width = 0;
    for (char const character : text) width += CellOf(character).Width();
    return width;
}

void BitmappedFont::DrawTextInRect(CBackBuffer& target, Rect const& area, std::string_view text,
                                   TextAlign align) const {
    int x = area.left;
    if (align != TextAlign::Left) {
        while (!text.empty() && (text.back() == ' ' || CellOf(text.back()).Empty())) text.remove_suffix(1);
        // With an area 100 wide and a text of 60, centring moves x by 20 and right alignment by
        // 40. A text that is too wide gives negative room and starts left of the area.
        int const room = area.Width() - TextWidth(text);
        x += align == TextAlign::Center ? room / 2 : room;
    }
    for (char const character : text) {
        Rect const cell = CellOf(character);
        image_.Blt(target, {x, area.top}, cell);
        x += cell.Width();
    }
}

}  // namespace tarmavox
