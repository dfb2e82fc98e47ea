/*
 * Turns the city's grids into a small palette picture around the player, then lays markers and a
 * pointer over it. Step keeps one colour for each tile in colors_; Draw reads that store, turns
 * and scales it pixel by pixel, copies the result to the target and draws the markers straight
 * onto the target. SetPosition, Zoom and SetRelative only change fields that a later Step or Draw
 * reads. The first Step has to come before Draw, since until then colors_ holds nothing but zeros.
 */
#include "game/dashboard/radar/dash_map.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "game/dashboard/radar/other_drivers.h"
#include "game/formats/tile_codes.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"

namespace tarmavox {

namespace {

constexpr std::uint8_t kPickup = 250, kTunnel = 60, kRoad = 63, kRubble = 28, kTrees = 83, kGarage = 253,
                       kWater = 10, kOffMap = 217, kLowLand = 211;
// By the zone's kind, from 1 on: homes, shops and factories, each thin and dense; army, airport, harbour.
constexpr std::uint8_t kZones[] = {230, 87, 47, 39, 126, 122, 16, 16, 16};

// On the map, and at its edge.
struct MarkerLook {
    std::uint8_t inside, atEdge;
};
// Indexed by the value of DashMarker, so the rows must keep the enum's order: kPolice, the second,
// takes 39 on the map and 36 at its edge.
constexpr MarkerLook kMarkers[] = {{106, 101}, {39, 36}, {123, 119}, {250, 2}, {96, 1}};

constexpr int kBlinkSteps = 2, kStepsBetweenLooks = 10;
constexpr int kPointerLength = 30;
constexpr int kFirstPointerColor = 96, kLastPointerColor = 111;
constexpr int kTurnStep = 60;  // tenths of a degree: the map turns in steps of six degrees

// `offset` runs over the map's pixels from its middle. Computed once for a picture, so that a pixel costs two
// additions.
class TurnTable {
public:
    // PaintCity asks for offsets from 56 to -55 across and from 47 to -46 down, which all fit
    // within 57 to either side of the middle.
    static constexpr int kReach = DashMap::kWidth / 2 + 1;

    explicit TurnTable(int headingTenths) {
        auto const [sine, cosine] = SinCos(Fixed::FromInt(headingTenths));
        for (int offset = -kReach; offset <= kReach; ++offset) {
            sines_[offset + kReach] = offset * sine.Raw() / 65536;
            cosines_[offset + kReach] = offset * cosine.Raw() / 65536;
        }
    }
    int Sine(int offset) const { return sines_[offset + kReach]; }
    int Cosine(int offset) const { return cosines_[offset + kReach]; }

private:
    int sines_[2 * kReach + 1], cosines_[2 * kReach + 1];
};

}  // namespace

std::uint8_t MapColorOf(CityGrids const& city, Tile tile) {
    std::uint16_t const altitude = city.AltMap[tile.x][tile.y];
    int const code = city.BuildMap[tile.x][tile.y], zone = city.ZoneMap[tile.x][tile.y] & 15;
    // The first match wins, so the order matters: a road tile with a deck field shows as a tunnel,
    // and a zone's colour is left for tiles that no earlier test has claimed.
    if (DeckField(altitude) != 0) return kTunnel;
    if (IsRoadTile(code)) return kRoad;
    if (IsWasteland(code)) return kRubble;
    if (IsWood(code)) return kTrees;
    if (IsGarage(code)) return kGarage;
    if (code == 0 && city.BitsMap[tile.x][tile.y] & kTileWater) return kWater;
    // Zones count from 1 and the table from 0: zone 3 takes kZones[2], which is 47. Zone 0 falls
    // through to the colour for the land's height, which stops at 220.
    if (IsBetween(zone, 1, 9)) return kZones[zone - 1];
    return static_cast<std::uint8_t>(kLowLand + std::min(LandAltitude(altitude), 9));
}

DashMap::DashMap()
    : picture_(kWidth, kHeight),
      deliveryIcons_{LoadGameBitmap("delicob.bmp"), LoadGameBitmap("delicos.bmp")},
      goalIcons_{LoadGameBitmap("locicob.bmp"), LoadGameBitmap("locicos.bmp")} {
    for (CBackBuffer* const icons : {deliveryIcons_, goalIcons_})
        for (int i = 0; i < 2; ++i) icons[i].SetColorKey(StandardColors::transparent);
}

void DashMap::SetPosition(Tile tile, int heading) {
    // Once set, the flag stays until Step clears it, even if the player moves again before that. A
    // mere turn needs no new colours, because PaintCity applies the heading.
    outdated_ = outdated_ || tile != tile_;
    tile_ = tile;
    heading_ = heading;
}

void DashMap::Zoom(int steps) {
    zoom_ = std::clamp(zoom_ + steps, 1, 4);
}

void DashMap::Step() {
    ++steps_;
    pointerColor_ += pointerStep_;
    // The colour climbs from 96 to 111 and falls back by one entry a step, so a full glow takes 30
    // steps.
    if (pointerColor_ <= kFirstPointerColor || pointerColor_ >= kLastPointerColor)
        pointerStep_ = -pointerStep_;
    // The city also changes around a player who stands still, or begins another drive on the same tile.
    if (!std::exchange(outdated_, false) && steps_ % kStepsBetweenLooks != 0) return;
    // Reached in the next step after a change of tile, otherwise on every tenth step. A pickup's
    // mark hides the tile's own colour.
    TileMap const& marks = Course().MapMarks();
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y)
            colors_[x][y] = marks[x][y] ? kPickup : MapColorOf(City(), {x, y});
}

void DashMap::PaintCity() {
    // Integer division drops the rest: a heading of 475 is painted as 420.
    TurnTable const turn(relative_ ? heading_ / kTurnStep * kTurnStep : 0);
    int const halfTile = 1 << (zoom_ - 1);
    for (int row = 0; row < kHeight; ++row) {
        int const down = kHeight / 2 - row;
        // Half a tile is added before the shift so that the player's tile sits around the middle.
        // With north up and zoom 2, `across` from 1 to -2 gives (across + 2) >> 2 = 0, his own
        // four pixels, while -3 gives -1, the next tile to the east. The shift rounds down below
        // zero too; a division would round towards zero and widen the middle tile.
        int const fromX = turn.Sine(down) - halfTile, fromY = turn.Cosine(down) + halfTile;
        std::uint8_t* pixel = picture_.Pixels().Row(row);
        for (int across = kWidth / 2; across > kWidth / 2 - kWidth; --across) {
            Tile const tile{tile_.x - ((turn.Cosine(across) - fromX) >> zoom_),
                            tile_.y - ((turn.Sine(across) + fromY) >> zoom_)};
            *pixel++ = IsOnMap(tile) ? colors_[tile.x][tile.y] : kOffMap;
        }
    }
}

void DashMap::Draw(CBackBuffer& target, Point at, Radar const& radar) {
    PaintCity();
    picture_.Blt(target, at);
    DrawMarkers(target, at, radar);
}

// Goes from tile to pixel, where PaintCity goes from pixel to tile. At zoom 2, a tile three to the
// east and one to the north gives east 12 and south -4: {12, -4} with north up, or about {-4, -12}
// on a map turned to face east.
Point DashMap::PlaceOf(Tile tile) const {
    Fixed const east = Fixed::FromInt((tile.x - tile_.x) * (1 << zoom_)),
                south = Fixed::FromInt((tile.y - tile_.y) * (1 << zoom_));
    auto const [sine, cosine] = SinCos(Fixed::FromInt(relative_ ? heading_ : 0));
    auto const whole = [](Fixed value) { return value.Raw() / 65536; };
    return {whole(cosine * east + sine * south), whole(cosine * south - sine * east)};
}

void DashMap::DrawMarkers(CBackBuffer& target, Point at, Radar const& radar) {
    Point const middle{at.x + kWidth / 2, at.y + kHeight / 2};
    int const half = 1 << (zoom_ - 1);
    target.FrameRect({middle.x - half, middle.y - half, middle.x + half, middle.y + half},
                     StandardColors::black, 2);

    ForEachOtherDriver([&](IDriver& driver) {
        IVehicle const& vehicle = *driver.GetVehicle();
        MapVisibility const seen = ClassifyDriver(driver);
        bool const isPolice = seen == MapVisibility::kWithRadarDetector;
        if (seen == MapVisibility::kNever || !vehicle.IsInPlay() || (isPolice && !radar.detectsPolice))
            return;
        DrawMarker(target, at, vehicle.GetTile(), isPolice ? DashMarker::kPolice : DashMarker::kEnemy);
    });
    if (PlayerDriver()) {
        for (CoursePickup const& package : PlayerDriver()->Packages())
            DrawMarker(target, at, package.destination, DashMarker::kDelivery);
    }
    // The target comes after the other cars, so its colour covers the enemy marker on the same
    // tile. While the blink is off, only that marker is left, in black.
    bool const blinkOn = steps_ / kBlinkSteps % 2 == 0;
    if (radar.target && blinkOn && radar.target->IsInPlay())
        DrawMarker(target, at, radar.target->GetTile(), DashMarker::kTarget);
    if (goal_) DrawMarker(target, at, *goal_, DashMarker::kGoal);
    DrawPointer(target, middle);
}

// What lies beyond the map is shown at its edge, on the line that leads there.
void DashMap::DrawMarker(CBackBuffer& target, Point at, Tile tile, DashMarker marker) const {
    bool const isPlace = marker == DashMarker::kDelivery || marker == DashMarker::kGoal;
    CBackBuffer const* const icons = marker == DashMarker::kGoal ? goalIcons_ : deliveryIcons_;
    auto [x, y] = PlaceOf(tile);
    int half = 1 << zoom_;
    int const room = (isPlace ? std::max(half, icons[0].Width() / 2) : half) + 2;
    bool atEdge = false;
    // Scales both coordinates by the same factor, which keeps the direction; `aside` must be
    // computed before `along` is overwritten. With limits of 50 and 41, a car at (100, -120) is
    // first pulled to (50, -60) and then to (34, -41).
    auto const pull = [&](int& along, int& aside, int limit) {
        if (std::abs(along) <= limit) return;
        aside = aside * limit / std::abs(along);
        along = along < 0 ? -limit : limit;
        half = ((1 << zoom_) | 2) / 2;
        atEdge = true;
    };
    pull(x, y, kWidth / 2 - room);
    pull(y, x, kHeight / 2 - room);

    Point const place{at.x + kWidth / 2 + x, at.y + kHeight / 2 + y};
    bool const blinkOn = steps_ / kBlinkSteps % 2 == 0;
    if (isPlace && !blinkOn) return;
    // An icon without a picture falls through to the coloured square below.
    if (CBackBuffer const& icon = icons[atEdge]; isPlace && icon.HasPicture()) {
        icon.Blt(target, {place.x - icon.Width() / 2, place.y - icon.Height() / 2});
        return;
    }
    MarkerLook const& look = kMarkers[static_cast<int>(marker)];
    std::uint8_t const color = !blinkOn ? StandardColors::black : atEdge ? look.atEdge : look.inside;
    target.FillRect({place.x - half, place.y - half, place.x + half, place.y + half}, color);
}

// It shows where the player heads, or north on a map that turns with him.
void DashMap::DrawPointer(CBackBuffer& target, Point middle) const {
    auto const [sine, cosine] = SinCos(Fixed::FromInt(heading_));
    int const across = (sine * kPointerLength).Raw() / 65536, up = (cosine * kPointerLength).Raw() / 65536;
    // The turned map has the heading at its top, so north lies the opposite way round: for a
    // player who heads east the line runs to the left.
    target.DrawLine(middle, {middle.x + (relative_ ? -across : across), middle.y - up},
                    static_cast<std::uint8_t>(pointerColor_), 2);
}

}  // namespace tarmavox
