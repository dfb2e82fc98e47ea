// Land to build on, and a builder who never asks.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "winkivra/engine/bridges.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {

constexpr int kSeaLevel = 4;

inline std::unique_ptr<City> FlatCity(int level = 5) {
    auto city = std::make_unique<City>();
    city->SetValue(tarmavox::kMiscFormat, tarmavox::kCityFormat);
    city->SetValue(tarmavox::kMiscSeaLevel, kSeaLevel);
    for (auto& row : city->AltMap) row.fill(static_cast<std::uint16_t>(level));
    return city;
}

// Takes the kind it was given when that is allowed, else the last allowed one.
struct TestBuilder : BridgeBuilder {
    std::optional<BridgeKind> wanted;
    int length = 0;
    unsigned allowed = 0;
    int report = 0;

    std::optional<BridgeKind> BridgeDialog(int newLength, unsigned kinds) override {
        length = newLength;
        allowed = kinds;
        if (wanted && (kinds >> *wanted & 1)) return wanted;
        for (int kind = kReinforced; kind >= 0; --kind) {
            if (kinds >> kind & 1) return static_cast<BridgeKind>(kind);
        }
        return std::nullopt;
    }
    void EngineerMessage(BridgeReport why) override { report = why; }
};

// A channel along y whose water covers the columns from..to, with shores on both sides.
inline void DigChannel(City& city, int from, int to) {
    for (int x = from; x <= to; ++x) {
        for (int y = 0; y < kCitySide; ++y) city.SetAltitude({x, y}, kSeaLevel - 1);
    }
    for (int x = from - 1; x <= to + 1; ++x) {
        for (int y = 0; y < kCitySide; ++y) SetTerrainTile(city, {x, y});
    }
}

// The codes of a row of tiles.
template <typename Get>
std::vector<int> Row(Tile from, Tile step, int count, Get get) {
    std::vector<int> codes;
    for (int i = 0; i < count; ++i, from = from + step) codes.push_back(get(from));
    return codes;
}
inline std::vector<int> Codes(City const& city, Tile from, Tile step, int count) {
    return Row(from, step, count, [&](Tile at) { return city.Code(at); });
}

}  // namespace winkivra
