// A list whose rows are pictures.
#pragma once

#include "game/display/widgets/list_box.h"

namespace tarmavox {

class GraphicListBoxWindow : public ListBoxWindow {
public:
    GraphicListBoxWindow(Rect const& rect, int id);

    void AddPicture(std::string_view bitmap);
    // A marked row has a frame of its own colour while it isn't selected.
    void SetMarked(int row, bool marked) { pictures_.at(row).marked = marked; }

protected:
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override;
    int RowHeight() const override { return 122; }

private:
    struct Picture {
        CBackBuffer image;
        bool marked = false;
    };
    std::vector<Picture> pictures_;
};

}  // namespace tarmavox
