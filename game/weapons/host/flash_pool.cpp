#include "game/weapons/host/flash_pool.h"

#include "game/engine/view.h"
#include "game/weapons/objects/boundary.h"

namespace tarmavox {
namespace {

constexpr int kFlashModel = 479;
constexpr std::size_t kFirstFlashes = 6;
constexpr std::size_t kMostFlashes = 128;  // a dozen players with ten linked guns each

}  // namespace

void FlashPool::AddFlash() {
    flashes_.emplace_back(kFlashModel).SetVisible(0);
}

void FlashPool::Create() {
    while (flashes_.size() < kFirstFlashes) AddFlash();
}

void FlashPool::Show(FlashEvent const& flash) {
    // Right before the eyes a tracer is a beam across the picture.
    constexpr Fixed kNearest = 60_fx;
    if (FixedFastLength(flash.position - View().cameraPosition) < kNearest) return;
    if (shown_ == kMostFlashes) return;
    if (shown_ == flashes_.size()) AddFlash();
    CTarmavoxObjectInterface& object = flashes_[shown_++];
    SetPositionOf(object, ToReal(flash.position));
    SetDirectionOf(object, ToReal(flash.direction));
    object.SetVisible(1);
}

void FlashPool::HideAll() {
    while (shown_ > 0) flashes_[--shown_].SetVisible(0);
}

void FlashPool::Destroy() {
    flashes_.clear();
    shown_ = 0;
}

}  // namespace tarmavox
