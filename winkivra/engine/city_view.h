// The city seen from above and aside, at three sizes: the picture, what of it must be drawn anew, and which
// tile lies under a point.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "winkivra/engine/rotation.h"
#include "winkivra/engine/tile_painter.h"

namespace winkivra {

class CityView : public CityWatcher {
public:
    // The picture is as large as the window; while magnified, its upper left quarter is shown.
    CityView(City& city, cEditableTileSet const& set, int width, int height);

    // Where things are. Points are pixels of the window: while magnified, two for each of the picture.
    platform::Point TileToPoint(Tile tile) const;
    std::optional<Tile> PointToTile(platform::Point point) const;

    // Draws all, or what has changed. The result is the changed part of the picture.
    void DrawHouse();
    platform::Rect UpdateHouse();
    // How often all was drawn: since then, another tile may lie under a point.
    int TimesDrawn() const { return timesDrawn_; }
    // Draws into another picture: a page to print, or the whole city small. White where no city is.
    void DrawInto(platform::Surface& picture, platform::Point origin, int zoomLevel) const;
    // Lights up the ground of these tiles, and of no others.
    void SetOutline(std::vector<Tile> tiles);
    std::vector<Tile> const& Outline() const { return outline_; }
    // The part of the picture that has changed since the last call.
    platform::Rect TakeChanged() { return std::exchange(changed_, {}); }
    // The dust of a demolition, one frame higher with each call.
    void DrawClouds(std::span<Tile const> tiles, int frame);
    void DirtyTile(Tile tile) override;

    // What is in the middle stays there. Neither draws.
    void SetViewSize(int width, int height);
    void CenterWorld();
    void ScaleIn();
    void ScaleOut();
    // False when the switch stood that way already.
    bool SetDisplayLayer(DisplayLayerNumber layer, bool on);
    // Turns the city; what is in the middle stays there.
    void RotateHouse(Turn turn);

    platform::Surface const& Picture() const { return mOffscreen; }
    DisplayLayers const& Layers() const { return DisplayLayer; }
    int ZoomLevel() const { return mZoomLevel; }
    bool IsMagnified() const { return mMagnified; }
    int Scale() const { return mMagnified ? 2 : 1; }

    // Where the map's corner lies in the picture, and the middle of what is shown.
    int HOFFX = 0, HOFFY = 0;
    int WINCENTERX = 0, WINCENTERY = 0;

private:
    // The picture of a tile's ground, and where it hangs.
    struct Ground {
        Shape const& shape;
        platform::Point at;
    };
    Ground GroundOf(Tile tile) const;
    void DrawAll(ShapeDrawer const& drawer, platform::Point origin, int zoomLevel) const;
    // Covers the area with the background.
    void mShitAllOverTheCity(platform::Rect const& area);
    void Redraw(platform::Rect const& area);
    // Lights up a tile's ground inside the area, and the second time puts it out again.
    void InvertTerrain(Tile tile, platform::Rect const& area);
    void InvertZoneList(std::span<Tile const> tiles, platform::Rect const& area);
    void FitView();
    void AddDirt(platform::Rect const& box);
    void ZoomTo(int level);

    City& city_;
    cEditableTileSet const& set_;
    platform::Surface mOffscreen;
    platform::Rect mViewRect, dirtyRect, changed_;
    std::vector<Tile> outline_;  // sorted
    DisplayLayers DisplayLayer = kAllLayers;
    int mZoomLevel = kTinyView;
    bool mMagnified = false;
    int timesDrawn_ = 0;
    struct Pivot {
        Tile tile;
        platform::Point view;  // the map's corner after the last turn
    };
    std::optional<Pivot> pivot_;
    tarmavox::ClassicRandom random_;
};

}  // namespace winkivra
