// Writes the records of a saved game byte by byte, without the help of the code that reads them.
#pragma once

#include <vector>

#include "game/citylife/roads/road_cursor.h"
#include "game/formats/kiff.h"
#include "tests/world/test_city.h"

namespace tarmavox {

// Gives every street tile the piece that joins it to its neighbours.
inline void JoinStreets(CityGrids& city) {
    // Bit n of the index is set where the neighbour in way n is a street. Opposite exits give a
    // straight piece: 5 (bits 0 and 2) is 29, 10 (bits 1 and 3) is 30. A dead end gets the same
    // piece as the straight street along it, and 15 is the crossing, 43.
    constexpr std::uint8_t kByExits[] = {29, 29, 30, 35, 29, 29, 36, 40, 30, 38, 30, 39, 37, 42, 41, 43};
    // Neighbours are looked up in this copy. The loop overwrites street tiles with codes such as
    // 43, which isStreet does not recognise, so reading the changing map would lose the streets
    // already joined.
    TileMap const laid = city.BuildMap;
    auto const isStreet = [&](Tile tile) { return IsOnMap(tile) && (laid[tile.x][tile.y] + 1) / 2 == 15; };
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            int exits = 0;
            for (int way = 0; way < 4; ++way) exits |= isStreet(Neighbour({x, y}, way)) << way;
            if (isStreet({x, y})) city.BuildMap[x][y] = kByExits[exits];
        }
    }
}

// Streets along x and y = 20, 30 and 40. From (40, 30) a dead end leads to the fire station, at (46, 30).
inline constexpr Tile kFireExit{45, 30}, kPoliceExit{20, 24}, kHospitalExit{34, 40};
inline constexpr Tile kHouse{25, 31};
inline std::unique_ptr<CityGrids> SmallTown() {
    auto city = FlatCity();
    for (int k = 20; k <= 40; k += 10) {
        LayRoad(*city, {20, k}, {40, k});
        LayRoad(*city, {k, 20}, {k, 40});
    }
    LayRoad(*city, {40, 30}, {46, 30});
    // Pieces depend on the neighbours, so this has to wait until the last road is down.
    JoinStreets(*city);
    PlaceBuilding(*city, {44, 31}, 211, 3);
    PlaceBuilding(*city, {17, 23}, 210, 3);
    PlaceBuilding(*city, {33, 41}, 209, 3);
    city->BuildMap[kHouse.x][kHouse.y] = 112;
    return city;
}

class RecordBytes {
public:
    explicit RecordBytes(std::size_t size) : bytes(size) {}

    RecordBytes& Byte(std::size_t place, int value) { return bytes[place] = std::byte(value), *this; }
    // Lowest byte first: 300 becomes 2C 01 00 00. Byte keeps the low eight bits of each shifted
    // value, so -1 becomes four bytes of FF.
    RecordBytes& Word(std::size_t place, std::int32_t value) {
        for (int i = 0; i < 4; ++i) Byte(place + i, value >> 8 * i);
        return *this;
    }
    RecordBytes& Word(std::size_t place, Fixed value) { return Word(place, value.Raw()); }
    RecordBytes& At(std::size_t place, Tile tile) { return Byte(place, tile.x).Byte(place + 1, tile.y); }

    Bytes bytes;
};

// Places in a road vehicle's record.
namespace SavedCar {
// Offsets in bytes, many of them not multiples of four. A tile takes two bytes. The route has the
// bytes from 427 up to 683, which is room for 256 entries of one byte.
inline constexpr std::size_t kFlags = 0, kRun = 108, kStepInRun = 112, kTile = 116, kExit = 118,
                             kDirection = 122, kSegmentLength = 126, kSlope = 146, kNode = 151,
                             kBlockedTime = 157, kCruiseSpeed = 177, kSpeed = 213, kEntered = 217,
                             kTurn = 221, kDistance = 225, kStep = 229, kJobCountdown = 245, kBurnTimer = 249,
                             kIncident = 261, kAttention = 267, kModel = 291, kMood = 295, kCruiseTimer = 303,
                             kHome = 315, kTarget = 317, kJob = 319, kRoute = 427, kRoutePosition = 683,
                             kRouteLength = 687, kState = 691, kStation = 695, kRouted = 715;
}

class SavedTown {
public:
    SavedTown() : cars(5, RecordBytes(918)), flames(140, RecordBytes(160)) {}

    // On a straight street of the city whose road graph has been built, at 40 units a second.
    RecordBytes& Car(int index, Tile tile, Direction heading, int flags = 0) {
        using namespace SavedCar;
        constexpr int kModels[] = {125, 285, 284, 287, 286};
        RoadPlace const place = LocateRoadTile(tile);
        RoadCursor cursor = *place.first;
        // The cursor may face either way along the street, and one reversal gives the other. A
        // heading across the street would not be reached.
        if (cursor.direction != heading) cursor.Reverse();
        // The stored record is filled in place, so a field that is not set here, such as
        // kBlockedTime, keeps what was written to it before.
        RecordBytes& car = cars[index];
        car.Word(kFlags, 3 | flags).Word(kModel, kModels[index]).Word(kIncident, -1);
        car.At(kNode, cursor.node->tile).Word(kExit, cursor.exit).Word(kRun, cursor.run);
        car.Word(kStepInRun, cursor.stepInRun)
            .At(kTile, tile)
            .Word(kDirection, heading)
            .Word(kEntered, heading);
        // Distance 32 in a segment of 64 puts the car in the middle of its tile.
        car.Word(kSlope, 1).Word(kStep, 10).Word(kSegmentLength, 64_fx).Word(kDistance, 32_fx);
        car.Word(kSpeed, 40_fx).Word(kCruiseSpeed, 40_fx).Word(kCruiseSpeed + 4, 44_fx);
        return car.At(kHome, {255, 255}).At(kTarget, {255, 255}).Word(kState, 1).Word(kStation, -1);
    }
    // Here the tile takes two whole words, not the two bytes of At. The word at 156 is the last
    // that fits into the 160 bytes.
    RecordBytes& Flame(int index, Tile tile, Fixed seconds) {
        RecordBytes& flame = flames[index].Word(0, 1).Word(4, seconds).Word(12, 32_fx).Word(68, 16_fx);
        return flame.Word(140, tile.x).Word(144, tile.y).Word(148, -1).Word(152, index).Word(156, -1);
    }

    // Unused cars and flames are written too, as zeros, so that the others keep their place in the
    // order.
    void AddTo(KiffWriter& file) const {
        for (RecordBytes const& car : cars) file.Add("AUTO"_tag, car.bytes);
        for (RecordBytes const& flame : flames) file.Add("FIRE"_tag, flame.bytes);
        for (std::size_t i = 0; i < flames.size(); ++i) file.Add("CFID"_tag, Bytes(12));
        for (auto const& [id, record] : others) file.Add(id, record.bytes);
    }
    Bytes ToBytes() const {
        KiffWriter file({"HVRN"_tag, "USER"_tag, 1});
        AddTo(file);
        return file.Finish();
    }

    std::vector<RecordBytes> cars, flames;
    std::vector<std::pair<Tag, RecordBytes>> others;
};

}  // namespace tarmavox
