/*
 * Loads bitmaps with transparent parts and lays them over a target in the order of their places.
 */
#include "game/dashboard/cockpit/cockpit_picture.h"

#include "game/base/directories.h"

namespace tarmavox {

CBackBuffer LoadCutOut(std::string const& name) {
    CBackBuffer image(GetPath(DirRoot, name));
    image.SetColorKey(StandardColors::transparent);
    return image;
}

void CComposite::Load(std::string const& name, std::span<Point const> places) {
    // File numbers come from the count of layers so far, so a second load must start empty.
    layers_.clear();
    for (Point const place : places)
        layers_.push_back({place, LoadCutOut(name + std::to_string(layers_.size()) + ".bmp")});
}

void CComposite::Draw(CBackBuffer& target) const {
    for (Layer const& layer : layers_) layer.image.Blt(target, layer.at);
}

}  // namespace tarmavox
