// Streets, rails, wires and highways, laid from corner to corner over land and water.
#pragma once

#include <string>
#include <vector>

#include "winkivra/engine/networks.h"

namespace content {

using winkivra::Tile;

using Path = std::vector<Tile>;  // the corners of a line, or all its tiles
// All tiles of a line, with each corner once.
Path TilesOf(Path const& corners);

// One step along an axis, and its direction.
constexpr Tile Toward(Tile from, Tile to) {
    return {(to.x > from.x) - (to.x < from.x), (to.y > from.y) - (to.y < from.y)};
}
constexpr int DirectionOf(Tile step) {
    return step.y < 0 ? 0 : step.x > 0 ? 1 : step.y > 0 ? 2 : 3;
}

// A design that can't be built ends the build, and says where.
[[noreturn]] void Fail(winkivra::City const& city, std::string const& what, Tile tile);

class LineLayer : private winkivra::BridgeBuilder {
public:
    explicit LineLayer(winkivra::City& city) : city_(city) {}

    void Lay(winkivra::Network network, Path const& corners);
    void LayHighway(Path const& corners);
    void LayHighBridge(Tile block);
    // Comes up beside the railways at both ends.
    void LaySubway(Path const& corners);
    // On both sides of a street, by its tile beside a highway.
    void AddRamps(Tile street);

private:
    std::optional<winkivra::BridgeKind> BridgeDialog(int length, unsigned allowedKinds) override;

    winkivra::City& city_;
    int bridges_ = 0;
};

}  // namespace content
