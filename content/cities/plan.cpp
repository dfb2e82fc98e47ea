/*
 * Turns a recorded plan into a city file. The calls of a design only note down lines, landmarks,
 * rows and areas; Build does the work: it shapes the land to the lines and lots, lays the lines,
 * sets the buildings and plants the woods last. These steps share city_, and each relies on what
 * the ones before have left there, so their order matters. Lines, tunnels, landmarks and rows that
 * can't be built end in Fail.
 */
#include "content/cities/plan.h"

#include <algorithm>

#include "game/formats/city_file.h"
#include "winkivra/engine/buildings.h"

namespace content {

using namespace winkivra;

CityPlan::CityPlan(std::string name, std::uint32_t seed) : random_(seed) {
    city_.CityStr = std::move(name);
    city_.random.Seed(seed);
    city_.SetValue(tarmavox::kMiscFormat, tarmavox::kCityFormat);
    city_.SetValue(tarmavox::kMiscSeaLevel, kSea);
}

void CityPlan::Blocks(Area const& area, int width, int height) {
    auto const [left, top, right, bottom] = area;
    Street({{left, top}, {right, top}, {right, bottom}, {left, bottom}, {left, top}});
    bool shifted = false;
    // Rows take turns between a whole and a half offset, and short streets keep at least half a
    // width from the right edge. Blocks({24, 17, 37, 45}, 7, 7) gets one at x = 31 in the first
    // row, and at 27 and 34 in the next. The height must be above 0, or y never moves on.
    for (int y = top; y < bottom; y += height) {
        int const end = std::min(y + height, bottom);
        if (end < bottom) Street({{left, end}, {right, end}});
        for (int x = left + (shifted ? width / 2 : width); x + width / 2 <= right; x += width)
            Street({{x, y}, {x, end}});
        shifted = !shifted;
    }
}

void CityPlan::Landmark(Tile corner, int code, std::string_view sign, int surroundings) {
    marks_.push_back({corner, code, std::string(sign), surroundings});
}

void CityPlan::Front(Tile from, Tile toward, std::initializer_list<int> left,
                     std::initializer_list<int> right) {
    Tile const on = Toward(from, toward);
    for (auto const& [codes, aside] : {std::pair{left, Tile{on.y, -on.x}}, {right, Tile{-on.y, on.x}}}) {
        Tile near = from + aside;
        for (int const code : codes) {
            // near is the tile by the street, far the opposite corner; the lower x and y of both
            // make the corner that Landmark wants. Going from {74, 59} to lower y, a left building
            // of 2 tiles has near {73, 59} and far {72, 58}, and the next starts at {73, 57}.
            int const size = tarmavox::GetTileFootprint(code), reach = size - 1;
            Tile const far = near + Tile{reach * (on.x + aside.x), reach * (on.y + aside.y)};
            Landmark({std::min(near.x, far.x), std::min(near.y, far.y)}, code);
            near = near + Tile{size * on.x, size * on.y};
        }
    }
}

// Lines climb along their axis only, and are level where they turn or meet.
void CityPlan::LevelLines(LandShaper& land) const {
    // On which sides each tile is joined to the next one of its line.
    std::vector<int> sides(kCitySide * kCitySide);
    auto const sidesAt = [&](Tile tile) -> int& { return sides[tile.x * kCitySide + tile.y]; };
    auto const join = [&](Tile from, Tile to) {
        int const direction = DirectionOf(Toward(from, to));
        sidesAt(from) |= 1 << direction;
        sidesAt(to) |= 1 << ((direction + 2) & 3);
    };
    for (auto const* lines : {&streets_, &railways_, &subways_, &wires_}) {
        for (Path const& line : *lines) {
            Path const tiles = TilesOf(line);
            for (std::size_t i = 1; i < tiles.size(); ++i) join(tiles[i - 1], tiles[i]);
        }
    }
    for (auto const& [from, to] : tunnels_) {
        land.PileOver(from, to);
        for (auto const& [mouth, inward] : {std::pair{from, Toward(from, to)}, {to, Toward(to, from)}}) {
            Tile const before{mouth.x - inward.x, mouth.y - inward.y};
            // The street ends one tile before the mouth. Marking its side toward the tunnel makes
            // it count as passed through, not as an end to be levelled: along y it gets 1 + 4 = 5.
            sidesAt(before) |= 1 << DirectionOf(inward);
            land.Join(mouth, before);
        }
    }
    // Bits 1 and 3 make 10, bits 0 and 2 make 5: a tile joined to both neighbours on one axis,
    // free to slope along it. Ends, bends and crossings give other sums and get a level square.
    constexpr int kAlongX = 10, kAlongY = 5;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            int const joined = sidesAt({x, y});
            if (joined != 0 && joined != kAlongX && joined != kAlongY) land.JoinSquare({x, y}, kRoadside);
            for (int across = -kRoadside; across <= kRoadside; ++across) {
                if (joined == kAlongX) land.Join({x, y}, {x, y + across});
                if (joined == kAlongY) land.Join({x, y}, {x + across, y});
            }
        }
    }
    for (Path const& line : highways_) {
        for (Tile const tile : TilesOf(line)) {
            // Wet tiles stay out, so that the ground under a highway's bridge isn't joined to the
            // highway's level.
            if (land.IsWater(tile)) continue;
            land.Join(line.front(), tile);
            land.JoinSquare(tile, 2);
            land.JoinSquare(tile + Tile{1, 1}, 2);
        }
    }
}

void CityPlan::LevelLots(LandShaper& land) const {
    constexpr int kMarina = 248;
    for (Mark const& mark : marks_) {
        if (mark.code == kMarina || tarmavox::StandsOnOpenGround(mark.code)) continue;
        // A building of 3 tiles with 1 around it runs from -1 to 3, so 5 by 5 tiles become level.
        int const low = -mark.surroundings, high = tarmavox::GetTileFootprint(mark.code) + mark.surroundings;
        for (int x = low; x < high; ++x) {
            for (int y = low; y < high; ++y) land.Join(mark.corner, mark.corner + Tile{x, y});
        }
    }
    for (TileRow const& row : rows_) {
        for (Tile const tile : TilesOf({row.from, row.to})) {
            land.Join(row.from, tile);
            land.JoinSquare(tile, 1);
        }
    }
}

void CityPlan::ShapeLand() {
    LandShaper land(level_);
    LevelLines(land);
    LevelLots(land);
    land.ApplyTo(city_);
}

void CityPlan::LayLines() {
    // Ramps need their street and highway in place, and a subway comes up beside railways, so both
    // are laid after those.
    LineLayer layer(city_);
    for (Tile const block : highBridges_) layer.LayHighBridge(block);
    for (Path const& line : highways_) layer.LayHighway(line);
    for (Path const& line : streets_) layer.Lay(Network::kRoad, line);
    for (auto const& tunnel : tunnels_) {
        if (!AddTunnel(city_, tunnel.first)) Fail(city_, "no tunnel", tunnel.first);
    }
    for (Path const& line : railways_) layer.Lay(Network::kRail, line);
    for (Tile const tile : ramps_) layer.AddRamps(tile);
    for (Path const& line : wires_) layer.Lay(Network::kWire, line);
    for (Path const& line : subways_) layer.LaySubway(line);
}

void CityPlan::Build(Mark const& mark) {
    int const size = tarmavox::GetTileFootprint(mark.code);
    if (!MakeBuilding(city_, LotOf(mark.corner, size), mark.code)) {
        Fail(city_, "no room for " + std::to_string(mark.code), mark.corner);
    }
    if (mark.sign.empty()) return;
    constexpr std::size_t kLongestSign = 23;
    if (mark.sign.size() > kLongestSign) Fail(city_, "too long a sign", mark.corner);
    // An entry is free while its first character is 0, so each text is set before the next sign
    // looks for its place. Entry 0 is passed over.
    int label = 1;
    while (city_.LabelArray[static_cast<std::size_t>(label)][0] != 0) ++label;
    SetLabelText(city_, label, mark.sign);
    city_.SetLabel(mark.corner + Tile{size - 1, size - 1}, label);  // in front of the building
}

void CityPlan::Build(TileRow const& row) {
    for (Tile const tile : TilesOf({row.from, row.to})) {
        if (!MakeBuilding(city_, tile, row.code))
            Fail(city_, "no room for " + std::to_string(row.code), tile);
        if (row.from.y == row.to.y) city_.Set(tile, tarmavox::kTileTurned);
    }
}

tarmavox::Bytes CityPlan::Build() {
    ShapeLand();
    LayLines();
    for (Mark const& mark : marks_) Build(mark);
    for (TileRow const& row : rows_) Build(row);
    LotBuilder lots(city_, random_);
    // quarters_ keeps only the address of each Quarter, which must live until here, as the
    // constants in quarters do; a temporary would be gone.
    for (auto const& [area, quarter] : quarters_) lots.Fill(area, *quarter);
    for (Wood const& wood : woods_) lots.Plant(wood.area, wood.density, wood.blotch);
    ResetTileCounts(city_);
    return tarmavox::WriteCityImage(city_);
}

}  // namespace content
