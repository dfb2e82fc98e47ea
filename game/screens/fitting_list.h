// A list for names that the player must read to their end.
#pragma once

#include <optional>
#include <vector>

#include "game/display/widgets/list_box.h"

namespace tarmavox {

// A row that is too long for it is written in narrower letters.
class FittingListBoxWindow : public ListBoxWindow {
public:
    using ListBoxWindow::ListBoxWindow;

protected:
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override;
    void OnRowsChanged() override;

private:
    int Room() const;
    // Nothing when the usual letters do, or none.
    std::optional<MFont> NarrowFontFor(std::string const& text) const;

    std::vector<std::optional<MFont>> narrowFonts_;  // by row
};

}  // namespace tarmavox
