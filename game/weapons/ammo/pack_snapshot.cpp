// The packs that lie in the city, for a player who joins: kind by kind and size by size, where each lies.
#include <ranges>

#include "game/base/debug.h"
#include "game/weapons/ammo/ammo_manager.h"

namespace tarmavox {

void AmmoManager::SendAmmoPacks(ByteWriter& out) const {
    DebugPrintf("Network event:     SendAmmoPacks");
    out.U16Le(static_cast<std::uint32_t>(kinds_.size()));
    for (AmmoTypeRecord const& kind : kinds_) {
        for (std::uint32_t const word : kind.id.words) out.U32Le(word);
        out.U16Le(static_cast<std::uint32_t>(kind.sizes.size()));
        for (PackSize const& size : kind.sizes) {
            out.U16Le(static_cast<std::uint32_t>(size.amount));
            out.U16Le(static_cast<std::uint32_t>(size.placed));
            for (PlacedPack const& placed : packs_ | std::views::values) {
                if (placed.pack.kind != kind.id || placed.pack.amount != size.amount) continue;
                out.U32Le(static_cast<std::uint32_t>(placed.pack.place.x.Raw()));
                out.U32Le(static_cast<std::uint32_t>(placed.pack.place.z.Raw()));
            }
        }
    }
}

// Kinds that this machine doesn't know are passed over.
void AmmoManager::ReceiveAmmoPacks(ByteReader& in) {
    DebugPrintf("Network event:     ReceiveAmmoPacks");
    RemoveAllAmmoPacks();
    AmmoPack pack;
    for (int kinds = in.U16Le(); kinds > 0 && in.Ok(); --kinds) {
        for (std::uint32_t& word : pack.kind.words) word = in.U32Le();
        for (int sizes = in.U16Le(); sizes > 0 && in.Ok(); --sizes) {
            pack.amount = in.U16Le();
            for (int packs = in.U16Le(); packs > 0 && in.Ok(); --packs) {
                pack.place = {Fixed::FromRaw(in.I32Le()), Fixed::FromRaw(in.I32Le())};
                if (in.Ok()) SpawnAmmoPack(pack);
            }
        }
    }
}

}  // namespace tarmavox
