// The names of those who made the game roll over a film, four times, while music plays.
#pragma once

#include <string>
#include <vector>

#include "game/display/movie_image.h"
#include "game/display/window.h"
#include "game/sound/digital_sound.h"

namespace tarmavox {

// Tells kCreditsOver at the end, or as soon as the player has seen enough.
class ScrollingCreditWindow : public GraphicWindow {
public:
    static constexpr int kId = 2018, kCreditsOver = 1001;

    ScrollingCreditWindow();
    void Initialize() override;
    // Returns when the music has faded.
    void FadeMusic();

    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;

    struct Line {
        std::uint8_t color;  // a palette entry
        std::string text;
    };

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void DrawLines(CBackBuffer& target, Rect const& area, int rolled) const;

    std::vector<Line> lines_;
    SmackerBackBuffer film_;
    DigitalSound music_;
    MFont font_{"Arial", 24};
    std::uint32_t startMs_ = 0;
};

// The first character of each line gives its colour, and what follows the last line end isn't shown.
std::vector<ScrollingCreditWindow::Line> BuildLines(std::string_view text);

}  // namespace tarmavox
