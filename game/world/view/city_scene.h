// One frame of the city: the seen tiles with their ground, their cells, and what moves in them.
#pragma once

#include <span>
#include <vector>

#include "game/engine/textures/texture.h"
#include "game/world/view/city_view.h"
#include "game/world/view/city_view_state.h"
#include "game/world/view/tunnel_cells.h"

namespace tarmavox {

class CityScene {
public:
    // The models and textures of a newly loaded world.
    void Prepare();

    // Far to near. Valid until the next call.
    std::span<SceneTile const> Compose(CityViewState const& seen, CityViewer const& viewer);

private:
    static constexpr int kNone = -1;

    void InitGroundTextureIds();
    void AddTile(Tile tile);
    void AddEntry(Tile tile, CityCell& cell);
    void AddTunnel(Tile tile, CityCell& tunnel);
    SceneTile GroundOf(Tile tile) const;
    bool IsFar(CityCell const& cell, Tile tile) const;
    int PlaceInWindow(Tile tile) const;
    void NoteEntry(Tile tile, CityCell const& cell);

    void AddMovers();
    void AddMover(CellItem const& item);
    int EntryFor(Tile tile, CellItem const& item) const;

    CityViewState const* seen_ = nullptr;
    CityViewer viewer_;
    std::vector<SceneTile> scene_;
    std::vector<int> entries_;        // by place in the ground grid: the entry of its cell
    std::vector<int> tunnelEntries_;  // the same for the tunnels below them
    struct Part {
        int entry;
        SceneMover mover;
    };
    std::vector<Part> movers_;
    TunnelCells tunnels_;
    std::vector<Texture const*> ground_;
};

}  // namespace tarmavox
