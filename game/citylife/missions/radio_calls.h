// The dispatcher's announcement of an incident, put together from phrases. Phrases are numbered sounds; one
// without a recording is passed over.
#pragma once

#include <cstdint>

#include "game/formats/city_tile.h"

namespace tarmavox {

inline constexpr int kNoPhrase = -1;
inline constexpr Tile kNowhere{-1, -1};

// The phrase for the ninth of the city in which a tile lies.
int GetDistrict(Tile tile);

struct RadioPhrases {
    int incident = kNoPhrase;
    int district = kNoPhrase;
    int signOff = kNoPhrase;
};
RadioPhrases ChooseRadioPhrases(Tile tile, std::uint32_t missionKind);

void RadioCall(Tile tile, std::uint32_t missionKind);

}  // namespace tarmavox
