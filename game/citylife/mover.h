// A thing that moves through the city: it owns its model, and stands in the cell of its position or in none.
#pragma once

#include <cstdint>

#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

class Mover : public CellItem {
public:
    Mover() = default;
    Mover(Mover const&) = delete;
    Mover& operator=(Mover const&) = delete;
    ~Mover() { Leave(); }

    // Takes a copy of a model, with its radius and top. False when there is no such model.
    bool SetModel(std::uint32_t id);
    void SetModel(ObjectPtr model);
    void FreeModel();

    // Is suddenly there: no picture shows it on its way from where it last was.
    void Appear(Vector3 const& at);
    // Goes on from where it is. Outside the city only the position changes.
    void MoveTo(Vector3 const& to);
    void Leave();

    bool IsInCity() const { return inCity_; }
    Tile GetTile() const { return WorldToTile(position); }

private:
    ObjectPtr model_;
    Tile linkedTo_;
    bool inCity_ = false;
};

}  // namespace tarmavox
