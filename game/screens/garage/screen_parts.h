// What the screens of garage, car lot and factory are put together from.
#pragma once

#include <string>
#include <string_view>

#include "game/display/widgets/buttons.h"

namespace tarmavox {

// What a screen that lies over another tells when it has finished.
inline constexpr int kScreenDone = 1001;
inline constexpr char kGarageScrollBar[] = "garage_s.bmp";

// "$12", or with a gap "$ 12".
std::string Dollars(int amount, char const* gap = "");

// A window whose picture is painted when something has changed, and only copied in between.
class PaintedWindow : public GraphicWindow {
public:
    PaintedWindow(std::string_view imageName, Point at, int id, GraphicWindowOwner* owner = nullptr);

protected:
    struct Pen {
        int height;
        Color color;
        TextAlign align = TextAlign::Left;
    };
    void SetBackground(std::string_view imageName);
    // Back to the bare background.
    void Wipe() { image_ = background_; }
    // In bold letters, which get smaller until the text fits.
    void Write(std::string_view text, Rect const& area, Pen const& pen);
    SoundButtonWindow& AddKey(Point at, int id, int textId, std::string_view imageName = "garButn.bmp");

private:
    CBackBuffer background_;
};

void SetEnabled(ButtonWindow& button, bool enabled);

}  // namespace tarmavox
