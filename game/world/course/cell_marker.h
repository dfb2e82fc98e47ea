// A model that stands on a tile for a while: a package, a bomb, the sign of a checkpoint.
#pragma once

#include <cstdint>

#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

class CellMarker {
public:
    // The number by which contact tests know a package or a bomb.
    static constexpr std::int16_t kPackageOwner = 668;

    CellMarker(std::uint32_t meshId, Vector3 const& position, std::int16_t owner = 0,
               Matrix4 const& orientation = Matrix4::Identity());
    ~CellMarker();
    CellMarker(CellMarker const&) = delete;
    CellMarker& operator=(CellMarker const&) = delete;

    Vector3 const& Position() const { return item_.position; }
    void SetTexture(Texture const& texture);

private:
    std::uint32_t meshId_;
    CellItem item_;
};

}  // namespace tarmavox
