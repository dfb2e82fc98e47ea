/*
 * Writes zones, tile codes and label texts into the city while keeping the counts in MiscInfo true
 * to the maps. A tile is counted by its code, or in the separate base counts when its zone is
 * military, so SetZone moves a count and PlaceTile exchanges one. ResetTileCounts rebuilds the
 * ordinary counts from the maps.
 */
#include "winkivra/engine/city.h"

#include <algorithm>

namespace winkivra {
namespace {

using namespace tarmavox;

// The counts of a military base have an order of their own.
int BaseCount(int code) {
    // The place in this list is the place of the count: 222 goes to 2, and a code that isn't
    // listed goes to 0.
    constexpr int kCodes[16] = {0, 221, 222, 239, 242, 234, 227, 228, 229, 241, 224, 226, 231, 232, 246, 249};
    auto const found = std::ranges::find(kCodes, code);
    return found == std::end(kCodes) ? 0 : static_cast<int>(found - kCodes);
}

std::uint32_t& CountOf(City& city, int code, bool onBase) {
    return city.MiscInfo[onBase ? kMiscBaseCounts + BaseCount(code) : kMiscTileCounts + code];
}

}  // namespace

void City::SetZone(Tile t, int kind) {
    bool const wasBase = Zone(t) == kZoneMilitary, isBase = kind == kZoneMilitary;
    if (wasBase != isBase) {
        --CountOf(*this, Code(t), wasBase);
        ++CountOf(*this, Code(t), isBase);
        // Subway under a base isn't counted: the total falls by one when the tile becomes military
        // and rises by one when it stops being so.
        if (IsSubway(Under(t))) MiscInfo[kMiscSubwayCount] += wasBase - isBase;
    }
    ZoneMap[t.x][t.y] = static_cast<std::uint8_t>(Corners(t) | kind);
}

void PlaceTile(City& city, Tile tile, int code) {
    if (!IsOnMap(tile)) return;
    city.DirtyTile(tile);
    bool const onBase = city.Zone(tile) == kZoneMilitary;
    --CountOf(city, city.Code(tile), onBase);
    ++CountOf(city, code, onBase);
    city.BuildMap[tile.x][tile.y] = static_cast<std::uint8_t>(code);
}

void PlaceUnder(City& city, Tile tile, int code) {
    if (!IsOnMap(tile)) return;
    if (city.Zone(tile) != kZoneMilitary) {
        // Only a change of kind counts, so replacing one subway piece with another adds 0.
        city.MiscInfo[kMiscSubwayCount] += IsSubway(code) - IsSubway(city.Under(tile));
    }
    city.UnderMap[tile.x][tile.y] = static_cast<std::uint8_t>(code);
    city.DirtyTile(tile);
}

void ResetTileCounts(City& city) {
    auto const counts = city.MiscInfo.begin() + kMiscTileCounts;
    std::fill_n(counts, 256, 0);
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (city.Zone({x, y}) != kZoneMilitary) ++counts[city.Code({x, y})];
        }
    }
}

void SetLabelText(City& city, int label, std::string_view text) {
    tarmavox::CityLabel& field = city.LabelArray[label];
    // Leaves room for the length in the first byte and a zero after the text.
    text = text.substr(0, field.size() - 2);
    field = {static_cast<std::uint8_t>(text.size())};
    std::ranges::copy(text, field.begin() + 1);
}

}  // namespace winkivra
