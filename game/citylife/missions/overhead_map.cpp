/*
 * One shared state holds the map's picture, zoom, flags and twenty marker slots. A zoom read from
 * a saved game or from the preferences passes through SetMapZoom like one that is set directly, so
 * it meets the same range check and is written back to the preferences. Markers are looked up by
 * id; removing one leaves a gap that a later AddMapMarker can fill.
 */
#include "game/citylife/missions/overhead_map.h"

#include <algorithm>
#include <array>

#include "game/formats/kiff.h"
#include "game/formats/preferences.h"

namespace tarmavox {
namespace {

constexpr Tag kZoomRecord = "MAPZ"_tag;
constexpr int kClosestZoom = 3;

struct {
    std::array<std::array<std::uint8_t, kMapWidth>, kMapHeight> picture{};
    std::int32_t zoom = kClosestZoom;
    bool overlay = true, markersEnabled = true;
    std::array<std::optional<MapMarker>, 20> markers;
} map;

std::optional<MapMarker>* SlotOf(int id) {
    // The first match wins, so of two markers with one id RemoveMapMarker empties the earlier slot
    // and leaves the other.
    auto const found =
        std::ranges::find_if(map.markers, [id](auto const& marker) { return marker && marker->id == id; });
    return found == map.markers.end() ? nullptr : &*found;
}

void StoreMapZoom() {
    Preferences().SetWords(kZoomRecord, {&map.zoom, 1});
}

void ReadZoom(std::optional<std::span<std::byte const>> record) {
    // A missing or short record leaves the zoom as it is.
    if (record && record->size() >= sizeof map.zoom) SetMapZoom(ByteReader(*record).I32Le());
}

}  // namespace

void InitMapBuffer() {
    map.picture = {};
    ClearMapMarkers();
}

void CopyMapBuffer(std::uint8_t* windowPixels, int pitch) {
    // Row 0 starts at byte 13 * pitch + 54 of the window's image.
    for (int row = 0; row < kMapHeight; ++row)
        std::ranges::copy(map.picture[row], windowPixels + (kMapTop + row) * pitch + kMapLeft);
}

int GetMapZoom() {
    return map.zoom;
}

void SetMapZoom(int level) {
    if (level < 0 || level > kClosestZoom) return;
    map.zoom = level;
    StoreMapZoom();
}

void IncreaseMapScale() {
    SetMapZoom(std::min(map.zoom + 1, kClosestZoom));
}

void DecreaseMapScale() {
    SetMapZoom(std::max(map.zoom - 1, 0));
}

void LoadMapZoom(KIFF const& saved) {
    ReadZoom(saved.Find(kZoomRecord));
}

void RestoreMapZoom() {
    ReadZoom(Preferences().GetItemData(kZoomRecord));
}

void SetMapOverlayFlag(bool on) {
    map.overlay = on;
}

bool GetMapOverlayFlag() {
    return map.overlay;
}

void SetMapMarkersEnabled(bool on) {
    map.markersEnabled = on;
}

void AddMapMarker(MapMarker const& marker) {
    auto const free = std::ranges::find_if(map.markers, std::logical_not());
    if (free != map.markers.end()) *free = marker;
}

void RemoveMapMarker(int id) {
    if (auto* const slot = SlotOf(id)) slot->reset();
}

void ClearMapMarkers() {
    map.markers = {};
}

MapMarker const* FindMapMarker(int id) {
    auto const* const slot = SlotOf(id);
    // Points into the slot itself, so it is good until that marker is removed or the slots are
    // cleared.
    return slot ? &**slot : nullptr;
}

int HitTestMapMarkers(int x, int y) {
    // The loop has no early exit: where boxes overlap the highest slot wins, which after a removal
    // need not be the newest marker.
    int hit = -1;
    for (auto const& marker : map.markers) {
        if (!map.markersEnabled || !marker || !marker->shownAt) continue;
        MapMarker::Box const& box = *marker->shownAt;
        if (x >= box.left && x <= box.right && y >= box.top && y <= box.bottom) hit = marker->id;
    }
    return hit;
}

}  // namespace tarmavox
