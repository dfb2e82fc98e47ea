/*
 * Turns presses, moves and releases of the mouse into work on the city. Some tools act at once on
 * each tile they reach, while those built on Selector remember a start and an end and build when
 * the button is released. The ToolHand passed to each call brings the city, the window and the
 * keys held, and it also carries the zone that a Zoner leaves there for ObjectTool. The functions
 * at the end hand out the tools as shared pointers.
 */
#include "winkivra/engine/tools.h"

#include <algorithm>
#include <utility>

#include "winkivra/engine/buildings.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/objects.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

// Works on each tile as a drag enters it. The altitude under the press is kept as the goal for
// levelling, and an empty level_ also means that no drag is going on, so moves are ignored until
// the next press.
class Dozer : public CityTool {
public:
    explicit Dozer(Dozing mode) : mode_(mode) {}

    void Press(ToolHand& hand, Tile at) override {
        level_ = hand.city.Altitude(at);
        // Without this a second press on the same tile would look like a mouse that hasn't moved,
        // and do nothing.
        last_.reset();
        Move(hand, at);
    }
    // A drag that leaves the map is over.
    void Move(ToolHand& hand, std::optional<Tile> at) override {
        if (!at) level_.reset();
        if (!level_ || at == last_) return;
        last_ = at;
        hand.window.mKivraSound(kSoundDirt);
        switch (mode_) {
            case Dozing::kDemolish:
                DozerDemolish(hand.city, *at, {hand.isUnderground, hand.isCmdDown});
                break;
            case Dozing::kLevel:
                // Each visit is worth one level: in a drag begun at 5, a tile at 8 goes to 7 and
                // needs two more visits.
                PayLevelDirt(hand.city, *at, *level_);
                break;
            case Dozing::kRaise:
                AddDirt(hand.city, *at);
                break;
            case Dozing::kLower:
                SubDirt(hand.city, *at);
                break;
        }
    }

private:
    Dozing mode_;
    std::optional<int> level_;  // where the drag began
    std::optional<Tile> last_;
};

// What is selected by a drag, and done when the button comes up. Shift gives up.
class Selector : public CityTool {
public:
    void Press(ToolHand& hand, Tile at) override {
        start_ = end_ = at;
        isSelecting_ = CanBegin(hand.city, at);
        // A refused press is answered here, and as isSelecting_ stays false the release that
        // follows neither builds nor answers again.
        if (!isSelecting_) Tell(hand, false);
    }
    void Move(ToolHand& hand, std::optional<Tile> at) override {
        if (hand.isShiftDown) return GiveUp(hand);
        // Off the map the last tile inside remains the end.
        end_ = at.value_or(end_);
    }
    void Release(ToolHand& hand, std::optional<Tile> at) override {
        // Going through Move first lets Shift held at the release cancel: GiveUp clears
        // isSelecting_, and the next line then builds nothing.
        Move(hand, at);
        if (std::exchange(isSelecting_, false)) Tell(hand, Build(hand));
    }
    void GiveUp(ToolHand& hand) override {
        if (std::exchange(isSelecting_, false)) Tell(hand, false);
    }
    std::vector<Tile> Selection(City const& city) const override {
        return isSelecting_ ? Selected(city) : std::vector<Tile>();
    }

protected:
    // What a derived tool supplies. CanBegin judges the pressed tile alone, Selected lists the
    // tiles to show between start_ and end_, and Build does the work for the same two ends and
    // returns whether it succeeded.
    virtual bool CanBegin(City const& city, Tile at) const = 0;
    virtual std::vector<Tile> Selected(City const& city) const = 0;
    virtual bool Build(ToolHand& hand) = 0;
    virtual void Tell(ToolHand& hand, bool done) const { hand.Answer(done, kSoundBuilt); }

    Tile start_, end_;

private:
    bool isSelecting_ = false;
};

class Zoner : public Selector {
public:
    Zoner(int zone, ToolSound sound) : zone_(zone), sound_(sound) {}

    // The zone stays in the hand after this tool is laid down, and ObjectTool passes it on to
    // AddBuilding.
    void TakeUp(ToolHand& hand) override { hand.zone = zone_; }

protected:
    bool CanBegin(City const& city, Tile at) const override {
        return !city.Has(at, tarmavox::kTileWater) && city.Code(at) != 5;
    }
    std::vector<Tile> Selected(City const& city) const override {
        std::vector<Tile> tiles;
        // The corners may come in either order: a drag from (5, 9) to (3, 4) covers x 3 to 5 and y
        // 4 to 9, 18 tiles. Those that can't be zoned are left out of the preview.
        for (int x = std::min(start_.x, end_.x); x <= std::max(start_.x, end_.x); ++x) {
            for (int y = std::min(start_.y, end_.y); y <= std::max(start_.y, end_.y); ++y)
                if (CanBeZoned(city, {x, y})) tiles.push_back({x, y});
        }
        return tiles;
    }
    bool Build(ToolHand& hand) override {
        AddZone(hand.city, start_, end_, zone_);
        return true;
    }
    void Tell(ToolHand& hand, bool done) const override { hand.Answer(done, sound_); }

private:
    int zone_;
    ToolSound sound_;
};

// A Zoner with no zone to give. It leaves the zone in the hand as it was, and sounds at the press
// instead of at the end, so its Tell is silent.
class Dezoner : public Zoner {
public:
    Dezoner() : Zoner(kZoneNone, kSoundDirt) {}
    void TakeUp(ToolHand&) override {}
    void Press(ToolHand& hand, Tile at) override {
        hand.window.mKivraSound(kSoundDirt);
        Zoner::Press(hand, at);
    }

private:
    void Tell(ToolHand&, bool) const override {}
};

class LineTool : public Selector {
public:
    explicit LineTool(Network network) : network_(network) {}

private:
    // There it is a bridge alone.
    bool IsShore(City const& city, Tile at) const {
        // Underground lines have no shore, and terrain from 64 up doesn't count as one even when
        // it holds water.
        return !IsUnderground(network_) && city.Has(at, tarmavox::kTileWater) && city.Terrain(at) < 64;
    }
    bool CanBegin(City const& city, Tile at) const override {
        // Tracing from the tile to itself asks whether the network could lie on this one tile.
        return IsShore(city, at) || !TraceLine(city, network_, at, at).tiles.empty();
    }
    std::vector<Tile> Selected(City const& city) const override {
        // A line begun on water has no preview, though Build still gets both ends.
        if (IsShore(city, start_)) return {};
        std::vector<Tile> tiles;
        for (TracedTile const& traced : TraceLine(city, network_, start_, end_).tiles)
            tiles.push_back(traced.tile);
        return tiles;
    }
    bool Build(ToolHand& hand) override { return AddLine(hand.city, network_, start_, end_, hand.window); }
    void Tell(ToolHand& hand, bool done) const override {
        // Wires make their own sound whether or not the line was built; other networks answer by
        // the result.
        network_ == Network::kWire ? hand.window.mKivraSound(kSoundWires) : Selector::Tell(hand, done);
    }

    Network network_;
};

// Lays highways in blocks of tiles instead of single ones. BlockOf finds the block that a tile
// belongs to, and kBlockTiles holds the steps from there to its tiles, for the footprint as well
// as the preview.
class HighwayTool : public Selector {
public:
    std::vector<Tile> Footprint(Tile at) const override {
        std::vector<Tile> tiles;
        for (Tile const of : kBlockTiles) tiles.push_back(BlockOf(at) + of);
        return tiles;
    }

private:
    static bool IsShore(City const& city, Tile at) {
        // One tile of water is enough to make the whole block a shore.
        return std::ranges::any_of(kBlockTiles,
                                   [&](Tile of) { return city.Has(BlockOf(at) + of, tarmavox::kTileWater); });
    }
    bool CanBegin(City const& city, Tile at) const override {
        return IsShore(city, at) || FatTerrain(city, BlockOf(at)) != kBlockedGround;
    }
    std::vector<Tile> Selected(City const& city) const override {
        if (IsShore(city, start_)) return {};
        std::vector<Tile> tiles;
        for (TracedBlock const& traced : TraceHiway(city, start_, end_).blocks)
            for (Tile const of : kBlockTiles) tiles.push_back(traced.block + of);
        return tiles;
    }
    bool Build(ToolHand& hand) override { return AddHiway(hand.city, start_, end_, hand.window); }
};

// Works on wherever the mouse moves, also on the same tile.
class Sprinkler : public CityTool {
public:
    Sprinkler(bool (*drop)(ToolHand&, Tile), ToolSound sound) : drop_(drop), sound_(sound) {}

    void Press(ToolHand& hand, Tile at) override { Move(hand, at); }
    void Move(ToolHand& hand, std::optional<Tile> at) override {
        // The sound follows only a drop that changed something, as far as the function reports it,
        // so resting on a finished tile stays quiet.
        if (at && drop_(hand, *at)) hand.window.mKivraSound(sound_);
    }

private:
    bool (*drop_)(ToolHand&, Tile);
    ToolSound sound_;
};

// Runs one function at the press and keeps its result for the release. Sound and report are each
// optional, and the report comes only after a failure.
class Builder : public CityTool {
public:
    Builder(bool (*build)(City&, Tile), std::optional<ToolSound> sound, std::optional<BridgeReport> report)
        : build_(build), sound_(sound), report_(report) {}

    void Press(ToolHand& hand, Tile at) override {
        isDone_ = build_(hand.city, at);
        if (sound_) hand.Answer(isDone_, *sound_);
    }
    // A report is read with the mouse free.
    void Release(ToolHand& hand, std::optional<Tile>) override {
        if (!isDone_ && report_) hand.window.EngineerMessage(*report_);
    }

private:
    bool (*build_)(City&, Tile);
    std::optional<ToolSound> sound_;
    std::optional<BridgeReport> report_;
    bool isDone_ = false;
};

class ObjectTool : public CityTool {
public:
    explicit ObjectTool(int object) : object_(object) {}

    void Press(ToolHand& hand, Tile at) override {
        constexpr int kFirstPlant = 144, kLastPlant = 154;
        last_ = at;
        // The press answers with a sound whether the object could be placed; objects 144 to 154
        // have a success sound of their own.
        hand.Answer(AddBuilding(hand.city, at, object_, hand.zone),
                    IsBetween(object_, kFirstPlant, kLastPlant) ? kSoundPlaced : kSoundBuilt);
    }
    void Move(ToolHand& hand, std::optional<Tile> at) override {
        // A drag places one more object on each new tile, without an answer, and only while
        // isInSight holds. The tile is remembered even if nothing could be placed, so it isn't
        // tried again until the mouse has left it.
        if (!at || at == last_ || !hand.isInSight) return;
        last_ = *at;
        AddBuilding(hand.city, *at, object_, hand.zone);
    }
    std::vector<Tile> Footprint(Tile at) const override {
        Lot const lot = LotAround(at, G_tiles()[object_].tile);
        std::vector<Tile> tiles;
        // Counts through the square lot: with size 3, i = 5 is the step (1, 2).
        for (int i = 0; i < lot.size * lot.size; ++i)
            tiles.push_back(lot.first + Tile{i / lot.size, i % lot.size});
        return tiles;
    }

private:
    int object_;
    Tile last_;
};

class CentreTool : public CityTool {
    void Press(ToolHand& hand, Tile at) override {
        hand.window.mKivraSound(kSoundClick);
        hand.window.CenterOn(at);
    }
    // Empty, since this tool moves the view and marks no tile.
    std::vector<Tile> Footprint(Tile) const override { return {}; }
};

}  // namespace

CityToolPtr MakeDozer(Dozing mode) {
    return std::make_shared<Dozer>(mode);
}
CityToolPtr MakeZoner(int zone, ToolSound sound) {
    return std::make_shared<Zoner>(zone, sound);
}
CityToolPtr MakeDezoner() {
    return std::make_shared<Dezoner>();
}
CityToolPtr MakeWater() {
    // The Sprinkler keeps a plain function pointer, so these lambdas can't capture anything; what
    // they need must come through the hand.
    return std::make_shared<Sprinkler>([](ToolHand& hand, Tile at) { return DropWater(hand.city, at); },
                                       kSoundWater);
}
CityToolPtr MakeTrees() {
    return std::make_shared<Sprinkler>(
        [](ToolHand& hand, Tile at) {
            // Shift is read at every drop, so one drag can switch between planting and removing.
            return hand.isShiftDown ? RemoveTrees(hand.city, at) : AddTree(hand.city, at);
        },
        kSoundPlaced);
}
CityToolPtr MakeLine(Network network) {
    return std::make_shared<LineTool>(network);
}
CityToolPtr MakeHighway() {
    return std::make_shared<HighwayTool>();
}
CityToolPtr MakeBuilder(bool (*build)(City&, Tile), std::optional<ToolSound> sound,
                        std::optional<BridgeReport> report) {
    return std::make_shared<Builder>(build, sound, report);
}
CityToolPtr MakeObject(int object) {
    return std::make_shared<ObjectTool>(object);
}
CityToolPtr MakeCentre() {
    return std::make_shared<CentreTool>();
}

}  // namespace winkivra
