// The layer behind the map window: its picture, its zoom, and the markers of vehicles on a call. Nothing in
// the city draws into the picture or shows a marker.
#pragma once

#include <cstdint>
#include <optional>

#include "game/formats/city_tile.h"

namespace tarmavox {

class KIFF;

// Where the picture lies in the map window, in pixels.
inline constexpr int kMapLeft = 54, kMapTop = 13, kMapWidth = 124, kMapHeight = 98;

// A blank picture without markers.
void InitMapBuffer();
// Into the map window's image, which must reach to the picture's far corner.
void CopyMapBuffer(std::uint8_t* windowPixels, int pitch);

// 0 to 3. Every change is kept in the preferences; other levels are ignored.
int GetMapZoom();
void SetMapZoom(int level);
void IncreaseMapScale();
void DecreaseMapScale();
void LoadMapZoom(KIFF const& saved);
// From the preferences.
void RestoreMapZoom();

void SetMapOverlayFlag(bool on);
bool GetMapOverlayFlag();
void SetMapMarkersEnabled(bool on);

struct MapMarker {
    struct Box {
        int top, bottom, left, right;  // all inside
    };

    int id = 0;    // of the road vehicle
    int kind = 0;  // 0 fire engine, 1 police car, 2 ambulance
    Tile from, to;
    std::optional<Box> shownAt{};
};
// The twenty-first is dropped.
void AddMapMarker(MapMarker const& marker);
void RemoveMapMarker(int id);
void ClearMapMarkers();
MapMarker const* FindMapMarker(int id);
// The id of the last marker that is shown at a point of the picture; -1 for none.
int HitTestMapMarkers(int x, int y);

}  // namespace tarmavox
