/*
 * Decides which records a guest may send, by a table of kinds that also tells what a record must
 * name as his own and where. Both public functions search this one table, so a kind without a row
 * is refused by MayGuestSay and is no guest's kind to IsGuestsKind either.
 */
#include "game/net/session/guest_records.h"

#include <algorithm>

#include "game/weapons/objects/weapon_events.h"

namespace tarmavox {
namespace {

using enum EventKind;

// What a record must name as the guest's own, and in which word of its data.
enum class Names { kNothing, kPlayer, kObject };
struct Right {
    EventKind kind;
    Names names = Names::kNothing;
    std::size_t word = 0;
};

// A row with a kind alone makes no claim on the data. {kKill, Names::kPlayer, 1} wants the guest's
// id in data[1]; where no word is given, it is data[0].
constexpr Right kRights[] = {
    {kDriverState, Names::kPlayer},
    {kVehiclePosition, Names::kPlayer},
    {kPickupRequest, Names::kPlayer},
    {kDeliveryReport, Names::kPlayer},
    {kApplyVehicleSpec, Names::kPlayer},
    {kSmokePuff},
    {kExplosion},
    {kObjectCreated, Names::kObject, 2},
    {kObjectState, Names::kObject},
    {kObjectRemoved, Names::kObject},
    {kVehicleHit},
    {kVehicleModel, Names::kPlayer},
    {kVehicleSkin, Names::kPlayer},
    {kAmmoPackPlaced},
    {kAmmoPackClaim, Names::kPlayer},
    {kKill, Names::kPlayer, 1},
    {kWeaponFlash},
    {kPlaySoundAt},
    {kStopSound},
    {kWreckAtRest, Names::kPlayer},
};

Right const* FindRight(EventKind kind) {
    auto const found = std::ranges::find(kRights, kind, &Right::kind);
    return found == std::end(kRights) ? nullptr : found;
}

}  // namespace

bool IsGuestsKind(EventKind kind) {
    return FindRight(kind) != nullptr;
}

bool MayGuestSay(ServerEvent const& event, std::uint32_t guestId) {
    Right const* const right = FindRight(event.kind);
    // A position may come without an origin, but it still has to name the guest: from guest 5,
    // origin 0 with data[0] = 5 passes, and with data[0] = 7 it doesn't.
    bool const hasNoOrigin = event.kind == kVehiclePosition && event.origin == 0;
    if (!right || (event.origin != guestId && !hasNoOrigin)) return false;
    std::uint32_t const named = event.data[right->word];
    if (right->names == Names::kPlayer) return named == guestId;
    return right->names == Names::kNothing || IsObjectOf(static_cast<int>(guestId), static_cast<int>(named));
}

}  // namespace tarmavox
