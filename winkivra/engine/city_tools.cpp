#include "winkivra/engine/city_tools.h"

#include <algorithm>

#include "winkivra/engine/buildings.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

// The zones in the order of their buttons.
constexpr int kZoneOfButton[9] = {kZoneLightResidential, kZoneDenseResidential, kZoneLightCommercial,
                                  kZoneDenseCommercial,  kZoneLightIndustrial,  kZoneDenseIndustrial,
                                  kZoneSeaport,          kZoneAirport,          kZoneMilitary};

}  // namespace

CityTools::CityTools(City& city, CityView& view, ToolWindow& window)
    : city_(city), view_(view), window_(window) {
    city_.watcher = this;
}
CityTools::~CityTools() {
    city_.watcher = nullptr;
}

void CityTools::Update() {
    constexpr int kDustFrameMs = 95;
    if (!dust_.empty()) window_.mKivraSound(kSoundDemolition);
    for (int frame = 0; auto const& tiles : std::exchange(dust_, {})) {
        view_.DrawClouds(tiles, frame++);
        window_.houseWindowUpdate();
        window_.YieldToWindows(kDustFrameMs);
    }
    view_.UpdateHouse();
    window_.houseWindowUpdate();
}

void CityTools::Answer(bool done, int sound) {
    window_.mKivraSound(done ? sound : kSoundRefused);
}

void CityTools::Demolishing(std::span<Tile const> tiles, int frames) {
    if (std::ssize(dust_) < frames) dust_.resize(frames);
    for (int frame = 0; frame < frames; ++frame)
        dust_[frame].insert(dust_[frame].end(), tiles.begin(), tiles.end());
}

std::optional<Tile> CityTools::Select(Tile start, Outline const& outline) {
    Tile end = start;
    auto const light = [&](std::vector<Tile> tiles) {
        view_.SetOutline(std::move(tiles));
        window_.houseWindowUpdate();
    };
    light(outline(start));
    for (;;) {
        ToolWindow::MouseEvent const event = window_.WaitForMouseEvent();
        if (event.isLost || window_.isShiftDown()) {
            light({});
            return std::nullopt;
        }
        auto const tile = view_.PointToTile(event.at);
        if (tile && *tile != end) {
            end = *tile;
            if (event.isHeld) light(outline(end));
        }
        if (event.isHeld) continue;
        light({});
        return end;
    }
}

std::optional<Tile> CityTools::AreaSelect(Tile start) {
    if (city_.Has(start, tarmavox::kTileWater) || city_.Code(start) == 5) return std::nullopt;
    return Select(start, [&](Tile end) {
        std::vector<Tile> tiles;
        for (int x = std::min(start.x, end.x); x <= std::max(start.x, end.x); ++x) {
            for (int y = std::min(start.y, end.y); y <= std::max(start.y, end.y); ++y) {
                if (CanBeZoned(city_, {x, y})) tiles.push_back({x, y});
            }
        }
        return tiles;
    });
}

bool CityTools::DragZone(Tile start, int zone) {
    auto const end = AreaSelect(start);
    if (end) AddZone(city_, start, *end, zone);
    return end.has_value();
}

bool CityTools::DragLine(Tile start, Network network) {
    bool const beginsOnWater = city_.Has(start, tarmavox::kTileWater) && city_.Terrain(start) < 64;
    if (beginsOnWater && !IsUnderground(network)) return AddLine(city_, network, start, start, window_);
    if (TraceLine(city_, network, start, start).tiles.empty()) return false;
    auto const end = Select(start, [&](Tile to) {
        std::vector<Tile> tiles;
        for (TracedTile const& traced : TraceLine(city_, network, start, to).tiles)
            tiles.push_back(traced.tile);
        return tiles;
    });
    return end && AddLine(city_, network, start, *end, window_);
}

bool CityTools::DragHiway(Tile start) {
    Tile const first{start.x & ~1, start.y & ~1};
    bool const beginsOnWater = std::ranges::any_of(
        kBlockTiles, [&](Tile of) { return city_.Has(first + of, tarmavox::kTileWater); });
    if (beginsOnWater) return AddHiway(city_, first, first, window_);
    if (FatTerrain(city_, first) == kBlockedGround) return false;
    auto const end = Select(first, [&](Tile to) {
        std::vector<Tile> tiles;
        for (TracedBlock const& traced : TraceHiway(city_, first, to).blocks)
            for (Tile const of : kBlockTiles) tiles.push_back(traced.block + of);
        return tiles;
    });
    return end && AddHiway(city_, first, *end, window_);
}

void CityTools::DirtTool(Tile tile, TerrainMode mode) {
    if (mode == kDezone) {
        window_.mKivraSound(kSoundDirt);
        DragZone(tile, kZoneNone);
        return;
    }
    int const level = city_.Altitude(tile);
    DozerView const dozer{view_.Layers()[kLayerUnderground], window_.isCmdDown()};
    for (std::optional<Tile> last;;) {
        if (tile != last) {
            window_.mKivraSound(kSoundDirt);
            switch (mode) {
                case kDemolish:
                    DozerDemolish(city_, tile, dozer);
                    break;
                case kLevel:
                    PayLevelDirt(city_, tile, level);
                    break;
                case kRaise:
                    AddDirt(city_, tile);
                    break;
                default:
                    SubDirt(city_, tile);
            }
            Update();
            last = tile;
        }
        ToolWindow::MouseEvent const event = window_.WaitForMouseEvent();
        auto const next = view_.PointToTile(event.at);
        if (!event.isHeld || !next) return;
        tile = *next;
    }
}

void CityTools::PlantTreesWater(Tile tile, bool water) {
    for (std::optional<Tile> next = tile;;) {
        bool const done = next && (water                   ? DropWater(city_, *next)
                                   : window_.isShiftDown() ? RemoveTrees(city_, *next)
                                                           : AddTree(city_, *next));
        if (done) {
            window_.mKivraSound(water ? kSoundWater : kSoundPlaced);
            Update();
        }
        ToolWindow::MouseEvent const event = window_.WaitForMouseEvent();
        if (!event.isHeld) return;
        next = view_.PointToTile(event.at);
    }
}

void CityTools::WallWand(platform::Point point, bool isCtrlDown) {
    auto const at = view_.PointToTile(point);
    if (!at) return;
    KillCursor();
    clicked_ = at;
    Group const group = isCtrlDown ? kTerrain : toolValue;
    if (isCtrlDown) toolNum[kTerrain] = kDemolish;
    int const option = toolNum[group];
    switch (group) {
        case kTerrain:
            DirtTool(*at, static_cast<TerrainMode>(option));
            break;
        case kNature:
            if (option == 1) {
                Answer(DragLine(*at, Network::kPipe), kSoundBuilt);
            } else if (option == 0 || option == 2) {
                PlantTreesWater(*at, option == 0);
            }
            break;
        case kZoning:
            if (IsBetween(option, 0, 8)) {
                Answer(DragZone(*at, kZoneOfButton[option]), option < 6 ? kSoundPlaced : kSoundBuilt);
            }
            break;
        case kStreets:
            if (option == 0) Answer(DragLine(*at, Network::kRoad), kSoundBuilt);
            if (option == 1) Answer(DragHiway(*at), kSoundBuilt);
            if (option == 2) Answer(AddTunnel(city_, *at), kSoundBuilt);
            if (option == 3) Answer(AddOnramp(city_, *at), kSoundBuilt);
            break;
        case kTracks:
            if (option == 0) Answer(DragLine(*at, Network::kRail), kSoundBuilt);
            if (option == 1) Answer(DragLine(*at, Network::kSubway), kSoundBuilt);
            if (option == 2) AddJuncture(city_, *at);
            break;
        case kPower:
            if (option != 0) return;
            DragLine(*at, Network::kWire);
            window_.mKivraSound(kSoundWires);
            break;
        case kCentre:
            Center(point);
            break;
        case kObjects: {
            constexpr int kFirstPlant = 144, kLastPlant = 154;
            if (option < 0) return;
            Answer(AddObject(*at), IsBetween(option, kFirstPlant, kLastPlant) ? kSoundPlaced : kSoundBuilt);
            break;
        }
        case kNone:
            return;
    }
    Update();
}

bool CityTools::AddObject(Tile tile) {
    return AddBuilding(city_, tile, toolNum[kObjects], kZoneOfButton[std::clamp(toolNum[kZoning], 0, 8)]);
}

void CityTools::DragOn(platform::Point point) {
    auto const at = view_.PointToTile(point);
    if (toolValue != kObjects || !at || std::exchange(clicked_, at) == at) return;
    if (AddObject(*at)) Update();
}

void CityTools::Center(platform::Point point) {
    auto const at = view_.PointToTile(point);
    if (!at) return;
    KillCursor();
    window_.mKivraSound(kSoundClick);
    window_.CenterOn(*at);
}

void CityTools::MaintainCursor(platform::Point point) {
    auto const at = view_.PointToTile(point);
    if (at != clicked_) clicked_.reset();
    view_.SetOutline(at && !clicked_ && toolValue != kCentre ? Footprint(*at) : std::vector<Tile>());
}

// None where a part of it would lie off the map.
std::vector<Tile> CityTools::Footprint(Tile tile) const {
    Lot lot{tile, 1};
    if (toolValue == kStreets && toolNum[kStreets] == 1) lot = {{tile.x & ~1, tile.y & ~1}, 2};
    if (toolValue == kObjects && toolNum[kObjects] >= 0)
        lot = LotAround(tile, G_tiles()[toolNum[kObjects]].tile);
    std::vector<Tile> tiles;
    for (int i = 0; i < lot.size * lot.size; ++i)
        tiles.push_back(lot.first + Tile{i / lot.size, i % lot.size});
    return IsOnMap(tiles.front()) && IsOnMap(tiles.back()) ? tiles : std::vector<Tile>();
}

}  // namespace winkivra
