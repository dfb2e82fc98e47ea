/*
 * Turns mouse events into calls on a tool and shows the result. A press puts the chosen tool, or a
 * bulldozer, into inUse_, which receives the moves until Release or GiveUp empties it. As the
 * city's watcher the class hears which tiles change and gathers the demolished ones in dust_.
 * Update then redraws or raises the first frame, and later calls of RaiseDust show the others.
 */
#include "winkivra/engine/city_tools.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace winkivra {

CityTools::CityTools(City& city, CityView& view, ToolWindow& window)
    : city_(city), view_(view), hand_{.city = city, .window = window} {
    // The city holds a plain pointer to this object, so the destructor must take it back, and a
    // second CityTools on the same city would displace the first.
    city_.watcher = this;
}
CityTools::~CityTools() {
    city_.watcher = nullptr;
}

void CityTools::Take(CityToolPtr tool) {
    tool_ = std::move(tool);
    tool_->TakeUp(hand_);
}

// Land that a tool has moved slips away from under the mouse. While that rests, or trembles by less than half
// a tile, it still means the tile that it worked on.
std::optional<Tile> CityTools::At(platform::Point point) {
    // At zoom level 0 and scale 1 this allows 2 pixels each way, and at level 2 it allows 8.
    int const tremor = (2 << view_.ZoomLevel()) * view_.Scale();
    bool const rests = last_ && last_->timesDrawn == view_.TimesDrawn() &&
                       std::abs(point.x - last_->point.x) <= tremor &&
                       std::abs(point.y - last_->point.y) <= tremor;
    if (!rests) last_.reset();
    // The remembered tile counts only if its height has changed; otherwise the view decides
    // afresh.
    return last_ && city_.Altitude(last_->tile) != last_->altitude ? last_->tile : view_.PointToTile(point);
}

std::optional<Tile> CityTools::Aim(platform::Point point, ToolKeys keys) {
    platform::Surface const& picture = view_.Picture();
    hand_.isUnderground = view_.Layers()[kLayerUnderground];
    hand_.isInSight = picture.Bounds().Contains(point);
    hand_.isShiftDown = keys.shift;
    hand_.isCmdDown = keys.cmd;
    auto const at = At(point);
    // Runs before the tool works and is skipped while the tile stays the same, so the height kept
    // is the one from before the work. Renewing it each time would hide the change from At.
    if (at && !(last_ && at == last_->tile)) last_ = {*at, city_.Altitude(*at), point, view_.TimesDrawn()};
    return at;
}

void CityTools::WallWand(platform::Point point, ToolKeys keys) {
    auto const at = Aim(point, keys);
    if (!at) return;
    clicked_ = at;
    if (keys.ctrl) onBulldoze();
    // The bulldozer serves for this drag only; tool_ stays chosen.
    inUse_ = keys.ctrl ? MakeDozer(Dozing::kDemolish) : tool_;
    KillCursor();
    inUse_->Press(hand_, *at);
    Update();
}

void CityTools::Drag(platform::Point point, ToolKeys keys) {
    if (!inUse_) return;
    inUse_->Move(hand_, Aim(point, keys));
    Update();
}

void CityTools::Release(platform::Point point, ToolKeys keys) {
    KillCursor();
    // Empties inUse_ first, so that the Update below doesn't outline a finished selection.
    if (auto const tool = std::exchange(inUse_, nullptr)) tool->Release(hand_, Aim(point, keys));
    Update();
}

void CityTools::GiveUp() {
    KillCursor();
    if (auto const tool = std::exchange(inUse_, nullptr)) tool->GiveUp(hand_);
}

// Older dust settles at once when new dust rises.
void CityTools::Demolishing(std::span<Tile const> tiles, int frames) {
    // Dust that hasn't been shown yet is kept, so several calls before the next Update join in one
    // cloud.
    if (std::exchange(dustFrame_, 0) > 0) {
        dust_.clear();
        view_.UpdateHouse();
    }
    if (std::ssize(dust_) < frames) dust_.resize(frames);
    for (int frame = 0; frame < frames; ++frame)
        dust_[frame].insert(dust_[frame].end(), tiles.begin(), tiles.end());
}

void CityTools::Update() {
    if (inUse_) view_.SetOutline(inUse_->Selection(city_));
    // New dust puts off UpdateHouse until it has settled; dust that is already rising doesn't.
    if (dust_.empty() || dustFrame_ > 0) {
        view_.UpdateHouse();
        return;
    }
    hand_.window.mKivraSound(kSoundDemolition);
    RaiseDust();
}

bool CityTools::RaiseDust() {
    // With three frames, Update draws the first, two calls draw the rest, and the next one clears
    // the dust and returns false.
    if (dustFrame_ < std::ssize(dust_)) {
        view_.DrawClouds(dust_[dustFrame_], dustFrame_);
        ++dustFrame_;
        return true;
    }
    dust_.clear();
    dustFrame_ = 0;
    view_.UpdateHouse();
    return false;
}

void CityTools::Center(platform::Point point) {
    auto const at = At(point);
    if (!at) return;
    KillCursor();
    MakeCentre()->Press(hand_, *at);
}

void CityTools::MaintainCursor(platform::Point point) {
    auto const at = At(point);
    // The outline stays away on the clicked tile and returns once the mouse means another.
    if (at != clicked_) clicked_.reset();
    // None where a part of it would lie off the map.
    std::vector<Tile> tiles = at && !clicked_ ? tool_->Footprint(*at) : std::vector<Tile>();
    if (!std::ranges::all_of(tiles, IsOnMap)) tiles.clear();
    view_.SetOutline(std::move(tiles));
}

}  // namespace winkivra
