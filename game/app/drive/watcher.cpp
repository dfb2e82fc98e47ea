/*
 * Sends the tile of the player's vehicle to a local listener, once for each change, and nothing
 * while there is no vehicle.
 */
#include "game/app/drive/watcher.h"

#include <utility>

#include "game/base/bytes.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/tiles.h"
#include "platform/outside_tools.h"

namespace tarmavox {

void BroadcastWatchedCell() {
    static Tile last{-1, -1};
    if (!PlayerVehicle()) return;
    Tile const cell = WorldToTile(PlayerVehicle()->Position());
    if (std::exchange(last, cell) == cell) return;
    ByteWriter message;
    message.U32Le(0xFEEDBEEF);
    // x fills the high half and y is added below: tile (3, 5) gives 0x00030005.
    message.U32Le((static_cast<std::uint32_t>(cell.x) << 16) + cell.y);
    platform::TellLocalListener("Plovnar Watcher ID", message.Data());
}

}  // namespace tarmavox
