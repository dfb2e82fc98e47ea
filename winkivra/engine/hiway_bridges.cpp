// Bridges for highways, which cross the water in blocks of 2 x 2 tiles.
#include "winkivra/engine/bridges.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/trace.h"

namespace winkivra {
namespace {

using tarmavox::kTileTurned;

// The tiles of a highway block, by the kind of their ground: bits as in kBlockTiles.
struct BlockGround {
    // A tile sets its bit in just one of the masks, so the four together make 15.
    int sloped = 0, flat = 0;  // land
    int slopedWater = 0, flatWater = 0;
};
BlockGround GroundOfBlock(City const& city, Tile block) {
    BlockGround ground;
    for (int i = 0; i < 4; ++i) {
        int const terrain = city.Terrain(block + kBlockTiles[i]);
        // Land is below 16. Terrain 20, 32 or 48 is flat water, while 35 is sloped water.
        int& kind = terrain == 0                                     ? ground.flat
                    : terrain < 16                                   ? ground.sloped
                    : terrain < 32 || terrain == 32 || terrain == 48 ? ground.flatWater
                                                                     : ground.slopedWater;
        kind |= 1 << i;
    }
    return ground;
}

bool IsBuiltUp(City const& city, Tile block) {
    for (Tile const step : kBlockTiles) {
        if (!IsBareLand(city.Code(block + step))) return true;
    }
    return false;
}

// The piece of the ramp before a reinforced bridge, on a block as high as the shore or one higher. `uphill`
// is the direction toward the bridge.
std::optional<int> ApproachPiece(City const& city, Tile block, int shoreLevel, int uphill) {
    // The map's edge is tested first, because the tests after it read all four tiles.
    if (!IsBlockOnMap(block) || IsBuiltUp(city, block)) return std::nullopt;
    BlockGround const tiles = GroundOfBlock(city, block);
    if (tiles.flatWater || tiles.slopedWater) return std::nullopt;
    int const ground = FatTerrain(city, block), level = FatAltitude(city, block);
    // This has to come before FitsSlope: -1 has every bit set, so any slope would seem to fit.
    if (ground == kBlockedGround) return std::nullopt;
    // A reinforced bridge runs one step above its ground, so the ramp has to end at shoreLevel +
    // 1. A block already that high takes a straight piece; flat ground at 4 beside a shore at 4
    // takes a slope from 4 to 5.
    if (level == shoreLevel + 1) return StraightAlong(uphill);
    int const slope = SlopeToward(uphill);
    return level == shoreLevel && FitsSlope(ground, slope) ? std::optional(slope) : std::nullopt;
}

// Whether one gets from the block before a plain bridge onto its deck, perhaps by a slope that is still to
// come.
bool MeetsDeck(City const& city, Tile block, int deck, int uphill) {
    if (!IsBlockOnMap(block)) return false;
    // A highway that is there already must itself meet the deck on the side toward the bridge. A
    // slope that lies crosswise has no level there and so fails.
    if (HiwayPiece const piece = GetHiwayTile(city, block))
        return LevelOfHiway(city, block, piece, uphill) == deck;
    int const level = FatAltitude(city, block);
    // Ground one step above the deck needs a slope that climbs away from the bridge, hence the
    // opposite direction.
    return level == deck ||
           (level == deck + 1 && FitsSlope(FatTerrain(city, block), SlopeToward(Opposite(uphill))));
}

}  // namespace

// All checks and the choice of a kind come before the first change to the city, so a refusal or a
// dialog without a choice leaves the land as it was. True means that the bridge has been laid.
bool AddHiwayBridge(City& city, Tile shore, std::optional<int> direction, BridgeBuilder& builder,
                    IfNone ifNone) {
    Tile const start = BlockOf(shore);
    auto const refuse = [&](BridgeReport why) {
        if (ifNone == IfNone::kReport) builder.EngineerMessage(why);
        return false;
    };
    if (IsBuiltUp(city, start)) return refuse(kShorelineNeedsClearing);
    if (!direction) {
        BlockGround const ground = GroundOfBlock(city, start);
        if (ground.sloped) return refuse(kShorelineTooSteep);
        // By the tiles that are land, or else sloped water.
        constexpr int kWaysOut[16] = {0, 6, 12, 4, 9, 0, 8, 12, 3, 2, 0, 6, 1, 3, 9, 0};
        // Land on tiles 0 and 3 is mask 9, whose entry 2 is the bit of direction 1: away from the
        // land, toward higher x.
        direction = ChooseWayOut(city, kWaysOut[ground.flat ? ground.flat : ground.slopedWater]);
        if (!direction) return false;
    }
    Tile const step = BlockBeside({}, *direction), back = BlockBeside({}, Opposite(*direction));

    int length = 0;
    Tile end = start;
    BlockGround ground;
    do {
        // The shore block counts and the far one does not: with a single block of water between
        // start and end, length is 2.
        ++length;
        end = end + step;
        // This must precede the reads below, and it ends the search where water reaches the edge
        // of the map.
        if (!IsBlockOnMap(end)) return refuse(kCannotCrossOcean);
        if (IsBuiltUp(city, end)) return refuse(kHiwayBlockedByCrossing);
        ground = GroundOfBlock(city, end);
        if (ground.sloped) return refuse(kOppositeShoreTooSteep);
    } while (ground.flatWater || ground.slopedWater);

    int const level = FatAltitude(city, start);
    auto const approach = ApproachPiece(city, start + back, level, *direction);
    auto const descent = ApproachPiece(city, end, level, Opposite(*direction));
    // A straight piece has a level on every side, so there is a value to read. If the shore block
    // holds water, it is the water's level.
    int const deck = *LevelOfHiway(city, start, StraightAlong(*direction), *direction);
    // The bit is set only if both ramps exist; the code that lays them relies on that when it
    // reads their values.
    unsigned kinds = length >= 3 && approach && descent ? 1 << kReinforced : 0;
    bool const meetsStart = MeetsDeck(city, start + back, deck, *direction);
    if (meetsStart && MeetsDeck(city, end, deck, Opposite(*direction))) kinds |= 1 << kHiwayBridge;
    // If the near end meets the deck, the far end is to blame.
    if (!kinds) return refuse(meetsStart ? kOppositeShoreTooSteep : kShorelineTooSteep);
    auto const kind = builder.BridgeDialog(length, kinds);
    if (!kind) return false;
    if (*kind == kReinforced) {
        PutHiwayTile(city, start + back, *approach);
        PutHiwayTile(city, end, *descent);
    }
    Tile block = start;
    for (int i = 0; i < length; ++i, block = block + step) {
        // The two bridge pieces alternate, beginning with kBridgePiece + 1 on the shore block.
        if (*kind == kReinforced) PutHiwayTile(city, block, i % 2 ? kBridgePiece : kBridgePiece + 1);
        for (Tile const of : kBlockTiles) {
            Tile const tile = block + of;
            // HasArm reads this flag to tell which way a bridge piece runs, so it is cleared along
            // y as well as set along x.
            if (*kind == kReinforced) {
                *direction & 1 ? city.Set(tile, kTileTurned) : city.Clear(tile, kTileTurned);
            } else {
                // PutHiwayTile would turn the low tiles, water among them, into raised land;
                // placing the piece directly keeps the terrain under the deck.
                PlaceTile(city, tile, StraightAlong(*direction));
                city.SetCorners(tile, kAllCorners);
            }
            city.DirtyTile(tile);
        }
    }
    return true;
}

}  // namespace winkivra
