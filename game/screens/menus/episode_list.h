// The episodes of a channel under the television's picture, coloured by how the player has done in them.
#pragma once

#include "game/career/channel.h"
#include "game/display/widgets/list_box.h"

namespace tarmavox {

// What it tells besides kActivated, the list's message for another highlight.
enum EpisodeListMessage : int {
    kEpisodeTouched = 0x20001,  // the mouse is over the list, or a key was pressed there
    kEpisodeTaken = 0x20002,    // a click on the highlight
};

class EpisodeListBoxWindow : public ListBoxWindow {
public:
    using ListBoxWindow::ListBoxWindow;

    void AddEpisode(std::string_view name, EpisodeResult result);
    void RemoveAll();

    bool OnMouseMove(Point at) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    // The menu has the keys.
    bool OnKeyDown(int, int) override { return false; }

protected:
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override;
    int VisibleRows() const override;

private:
    int RowAt(Point at) const;  // kNoRow below the last one

    std::vector<EpisodeResult> results_;
};

}  // namespace tarmavox
