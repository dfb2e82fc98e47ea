// A drawn keyboard whose keys show what they are bound to.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "game/display/hot_spots.h"
#include "game/display/window.h"
#include "platform/keys.h"

namespace tarmavox {

// Tells kActivated with each key that is pressed or clicked. A held key counts once.
class KeyboardWindow : public GraphicWindow {
public:
    KeyboardWindow(Point at, int id);
    void Initialize() override;

    // Palette entries by key; kNoFill leaves a key as it is drawn.
    using KeyColors = std::array<int, platform::kKeyCount>;
    void SetKeyColors(KeyColors const& colors) { colors_ = colors; }

    bool OnKeyDown(int key, int modifiers) override;
    bool OnKeyUp(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    struct Key {
        HotSpot spot;
        std::string name;
        MFont font;  // in which the name fits
    };
    static std::vector<Key> LoadKeys(int mapId);
    // The number pad depends on Num Lock.
    std::vector<Key> const& NumberPad() const;
    void DrawKey(CBackBuffer& target, Rect const& area, Key const& key) const;

    std::vector<Key> keys_, digits_, arrows_;
    KeyColors colors_;
    CBackBuffer lamps_, symbols_;
    int heldKey_ = 0;
};

}  // namespace tarmavox
