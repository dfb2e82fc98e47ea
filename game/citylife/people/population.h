// The people who would board, leave and flee from the city's vehicles. Nobody lives in this city, so every
// question has the answer of an empty town; the one walker is in figure.h.
#pragma once

#include <optional>

#include "game/world/tiles.h"

namespace tarmavox {

struct CellItem;

struct Person {
    constexpr void Kill() {}
};

constexpr void PeopleInitHook() {}
// How many were made.
constexpr int SpawnWaitingPassengers(int /*count*/) {
    return 0;
}
constexpr void SpawnCityPeople() {}
constexpr void ReleaseCarriedPeople() {}
constexpr void ReverseSpecialPerson() {}
constexpr bool CanEjectPassenger(int /*person*/) {
    return false;
}
constexpr void EjectPassenger(int /*person*/) {}
constexpr void KillCarrierPassengers(CellItem const& /*carrier*/) {}
constexpr void PanicPeople(CellItem const& /*plane*/) {}
constexpr void PersonReactToEffect(int /*effectKind*/, CellItem const& /*person*/) {}
constexpr void StopPersonSounds() {}
constexpr std::optional<Tile> GetGroupCentre(int /*group*/) {
    return std::nullopt;
}
constexpr Person* FindPersonByItem(CellItem const& /*carrier*/) {
    return nullptr;
}
constexpr Person* FindPersonBySeatItem(CellItem const& /*followed*/) {
    return nullptr;
}
constexpr Person* FindPersonOfKind(int /*kind*/) {
    return nullptr;
}

}  // namespace tarmavox
