// The picture of a cockpit: several bitmaps around the window that stays open.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "game/display/image.h"

namespace tarmavox {

class CComposite {
public:
    // Loads name0.bmp, name1.bmp ... of the root folder, one for each place. A missing one shows nothing.
    void Load(std::string const& name, std::span<Point const> places);
    // Later layers cover earlier ones.
    void Draw(CBackBuffer& target) const;

private:
    struct Layer {
        Point at;
        CBackBuffer image;
    };
    std::vector<Layer> layers_;
};

// A picture of the root folder with holes.
CBackBuffer LoadCutOut(std::string const& name);

}  // namespace tarmavox
