// The course of the city that is played in: its checkpoints with the road between them, and what lies on the
// roads for the players to take and deliver.
#pragma once

#include <array>
#include <list>
#include <memory>
#include <optional>
#include <string>

#include "game/base/bytes.h"
#include "game/world/city_grids.h"
#include "game/world/course/bombs.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

enum PickupKind : std::uint32_t {
    kSpecialPickup = 2,  // an item pack for values 1 to 12, else a bomb
    kCashPackage = 3,
};

struct CoursePickup {
    Tile tile;
    Tile destination;  // the same tile until a player has taken it and learned where to bring it
    Fixed carrySeconds;
    std::uint32_t timeLimitMs = 0;  // 0: none
    std::uint32_t kind = 0;         // PickupKind
    std::int32_t value = 0;         // dollars, or the item

    // The third is shown on delivery, the fourth with the money; the sixth names a sound.
    std::array<std::string, 6> texts;
};

class CCourse {
public:
    CCourse();

    // Makes the course of the present city and scenario. False when some checkpoint can't be reached by road.
    bool Build();
    // Once per step of the world.
    void UpdatePickups();
    // At the end of the world.
    void RemoveAllPickups();

    // In the scenario's order; a step's number counts them from 0.
    RoadPath const& Checkpoints() const { return checkpoints_; }
    // The road through all checkpoints, with directions.
    RoadPath const& Route() const { return route_; }
    int RoadTileCount() const { return roadTileCount_; }

    // Tiles to be seen on the player's map: 1 for each package and for the marked route.
    TileMap const& MapMarks() const { return mapMarks_; }
    void MarkRouteTiles(Tile from, Tile to, StartLevel level);
    void ResetMapMarks();

    // A package of a worth that is the same for all players.
    void AddPickupAt(Tile tile);
    // A pickup as a scenario describes it; item packs don't stay with the course.
    void PlacePickupMarker(CoursePickup const& pickup);
    bool HasPickupAt(Tile tile) const;
    bool HasPickupKindAt(Tile tile) const;
    // Whether one lies within a car's reach.
    bool FindPickupAt(Tile tile, Vector3 const& position) const;
    // An empty record when there is none.
    CoursePickup TakePickupAt(Tile tile);
    std::list<CoursePickup> Pickups() const;

    // Marks a random road tile as the place to bring something to.
    Tile SpawnDropOff();
    // The package has been delivered, or its time is over.
    void FinishDelivery(CoursePickup const& pickup);

    std::optional<Tile> PickRandomRoadTile() const;
    // A free road tile, a junction if possible.
    std::optional<Tile> FindSpawnTile() const;

    // A joining player gets what lies in the city along with the city itself.
    void SendCityInitPack(ByteWriter& out) const;
    void GetCityInitPack(ByteReader& in) const;

    // The console command "course".
    void ListCheckpoints(std::string const& line) const;

private:
    struct PlacedPickup {
        CoursePickup record;
        std::unique_ptr<CellMarker> marker;
    };

    void LoadCheckpoints();
    void ClearCheckpointMarkers() { checkpointMarkers_.clear(); }
    bool AppendLeg(Tile from, Tile to);
    void PlaceItemPack(CoursePickup const& pickup);
    void PlacePackage(CoursePickup const& pickup);
    void SpawnPickups();
    std::list<PlacedPickup>::const_iterator PickupAt(Tile tile) const;
    void PlaceDropOffMarker(Tile tile);
    void RemoveDropOffMarker(Tile tile);

    std::list<PlacedPickup> pickups_;
    RoadPath checkpoints_;
    RoadPath route_;
    TileMap mapMarks_{};
    int roadTileCount_ = 0;
    int untilNextPackageMs_ = 0;

    std::list<CellMarker> checkpointMarkers_;
    std::list<CellMarker> dropOffMarkers_;
    ArmedBombs bombs_;
};

CCourse& Course();

// Fills in the direction and look-ahead of every step.
void ComputeRouteDirections(RoadPath& path);

}  // namespace tarmavox
