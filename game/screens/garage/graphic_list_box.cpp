/*
 * Shows a list of pictures, kept in pictures_ under the same index as their rows.
 */
#include "game/screens/garage/graphic_list_box.h"

namespace tarmavox {

GraphicListBoxWindow::GraphicListBoxWindow(Rect const& rect, int id) : ListBoxWindow(rect, id) {
    SetSelectionColor(StandardColors::white);
    FitHeightToRows();
}

void GraphicListBoxWindow::AddPicture(std::string_view bitmap) {
    // Picture and row are added together, since DrawRow looks up the picture by row number.
    pictures_.push_back({LoadGameBitmap(bitmap)});
    InsertRow(bitmap);
}

void GraphicListBoxWindow::DrawRow(CBackBuffer& target, Rect const& area, int index) {
    Picture const& picture = pictures_[index];
    // The fill goes under the picture, which starts 3 to the right and 4 down, so the colour shows
    // around it.
    if (picture.marked && index != GetSelected()) target.FillRect(area, StandardColors::darkGreen);
    picture.image.Blt(target, {area.left + 3, area.top + 4});
}

}  // namespace tarmavox
