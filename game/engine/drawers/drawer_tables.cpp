// Which drawer paints which polygon.
#include "game/engine/drawers/drawers.h"

namespace tarmavox {
namespace {

// One slot for each PolygonCallback value. Static storage starts out null and CallbackDrawer skips
// a null slot, so a callback type paints nothing until SetPolygonCallback fills it.
Drawer callbacks[kPolygonTypes];

// Callbacks draw at a point. The clipper lets the middle of a sprite lie outside the view.
template <PolygonCallback kType>
void CallbackDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (polygon.vertices.empty()) return;
    // Coordinates have 12 fraction bits and the shift rounds down, so a point just left of the
    // view gives -1, not 0, and is rejected below.
    int const x = polygon.vertices[0].x >> 12, y = polygon.vertices[0].y >> 12;
    if (x < 0 || y < 0 || x >= view.viewWidth || y >= view.viewHeight) return;
    // The slot is read at each draw, so a callback can be exchanged at run time although kDrawers
    // is constant.
    if (Drawer const callback = callbacks[static_cast<int>(kType)]) callback(view, polygon);
}

// The drawers of one polygon type: by distance, and without textures near and in the fog.
struct TypeDrawers {
    Drawer near, middle, far, fog;
    // Used when object textures are off: plain for near, middle and far alike, plainFog in the
    // fog.
    Drawer plain, plainFog;
};

constexpr TypeDrawers Textured(Drawer near, Drawer middle, Drawer far, Drawer fog) {
    return {near, middle, far, fog, FlatDrawer, FoggedFlatDrawer};
}
constexpr TypeDrawers Textured(Drawer drawer, Drawer fog) {
    return Textured(drawer, drawer, drawer, fog);
}
// With textures off nothing changes, because these drawers take the same place in the plain
// fields.
constexpr TypeDrawers Untextured(Drawer drawer, Drawer fog) {
    return {drawer, drawer, drawer, fog, drawer, fog};
}
constexpr TypeDrawers Always(Drawer drawer) {
    return Untextured(drawer, drawer);
}

constexpr TypeDrawers kAffine = Textured(AffineTextureDrawer, FoggedTextureDrawer);
constexpr TypeDrawers kSprite = Untextured(SpriteDrawer, FoggedSpriteDrawer);
constexpr TypeDrawers kEdgePerspective = Textured(EdgePerspectiveTextureDrawer, FoggedTextureDrawer);
constexpr TypeDrawers kColumnPolygon = Textured(ColumnPolygonDrawer, FoggedColumnDrawer);

// The index is the polygon type, so the order must not change. Type 12 is empty: all its drawers
// are null, and DrawerFor hands that null on.
constexpr TypeDrawers kDrawers[kPolygonTypes] = {
    kAffine,
    kSprite,
    Untextured(SkinSpriteDrawer, FoggedSkinSpriteDrawer),
    Textured(ColumnQuadDrawer, FoggedColumnDrawer),
    Textured(KeyedColumnQuadDrawer, KeyedFoggedColumnDrawer),
    kEdgePerspective,  // 5
    kEdgePerspective,
    kColumnPolygon,
    kColumnPolygon,
    kEdgePerspective,
    kEdgePerspective,  // 10
    Always(RemapPolygonDrawer),
    {},
    Textured(FinePerspectiveTextureDrawer, PerspectiveTextureDrawer, AffineTextureDrawer,
             FoggedTextureDrawer),
    kEdgePerspective,
    Untextured(FlatDrawer, FoggedFlatDrawer),  // 15
    Textured(TiledTextureDrawer, FoggedTiledTextureDrawer),
    Textured(PerspectiveTiledDrawer, PerspectiveTiledDrawer, TiledTextureDrawer, FoggedTiledTextureDrawer),
    Textured(FinePerspectiveTiledDrawer, PerspectiveTiledDrawer, TiledTextureDrawer,
             FoggedTiledTextureDrawer),
    Untextured(DitheredGouraudDrawer, FoggedDitheredGouraudDrawer),
    Always(LineDrawer),  // 20
    Always(CallbackDrawer<PolygonCallback::Vehicle>),
    Always(CallbackDrawer<PolygonCallback::Person>),
    Always(CallbackDrawer<PolygonCallback::ParticlePoint>),
    Always(SpriteDrawer),
    Always(CallbackDrawer<PolygonCallback::BlinkingLights>),  // 25
    Always(CallbackDrawer<PolygonCallback::LightHalos>),
    Always(FlashingLineDrawer),
    kAffine,
    Textured(SkinDrawer, FoggedTextureDrawer),
};

constexpr Fixed kMiddleDepth = 284_fx, kFarDepth = 400_fx;

}  // namespace

// The level is a row of the fog table with 16 fraction bits. It is 0 up to fogStart and grows
// evenly with depth: a quarter of fogRange beyond the start gives a quarter of kFogRows.
Fixed FogLevel(DrawView const& view, Fixed depth) {
    // A range of zero or less means no fog, and must leave here before the division.
    if (depth <= view.fogStart || view.fogRange <= Fixed()) return Fixed();
    // 64 bits leave room for the shift by 16 that follows.
    std::int64_t const beyond = std::int64_t{depth.Raw()} - view.fogStart.Raw();
    std::int64_t const level = (beyond << 16) / view.fogRange.Raw() * DrawView::kFogRows;
    // Faces cut by the near plane, and those that the far one spares, may reach beyond the last row.
    return Fixed::FromRaw(std::min<std::int64_t>(level, DrawView::kFogRows * 0x10000 - 1));
}

// Fog is tested first and so overrides the fixed depths. With fogStart at 300, depth 290 is
// Middle, 300 is already Fog, and Far never occurs. At fogStart itself FogLevel is still 0, so the
// change of drawer brings no jump in colour.
DrawerBand BandOfDepth(DrawView const& view, Fixed depth) {
    if (depth >= view.fogStart) return DrawerBand::Fog;
    if (depth >= kFarDepth) return DrawerBand::Far;
    if (depth >= kMiddleDepth) return DrawerBand::Middle;
    return DrawerBand::Near;
}

// The result may be null, for a type out of range or one with an empty entry, so test it before
// calling.
Drawer DrawerFor(int polygonType, DrawerBand band, Textures objectTextures) {
    if (polygonType < 0 || polygonType >= kPolygonTypes) return nullptr;
    TypeDrawers const& drawers = kDrawers[polygonType];
    if (objectTextures == Textures::Off) return band == DrawerBand::Fog ? drawers.plainFog : drawers.plain;
    switch (band) {
        case DrawerBand::Near:
            return drawers.near;
        case DrawerBand::Middle:
            return drawers.middle;
        case DrawerBand::Far:
            return drawers.far;
        case DrawerBand::Fog:
            return drawers.fog;
    }
    return nullptr;
}

// Without textures a near cell needs no drawer of its own, since perspective makes no difference
// to a single colour.
Drawer CellDrawerFor(CellKind kind, Textures groundTextures) {
    bool const textured = groundTextures == Textures::On;
    switch (kind) {
        case CellKind::Plain:
            return textured ? TiledTextureDrawer : FlatDrawer;
        case CellKind::Fogged:
            return textured ? FoggedTiledTextureDrawer : FoggedFlatDrawer;
        case CellKind::Near:
            return textured ? PerspectiveTiledDrawer : FlatDrawer;
    }
    return nullptr;
}

// Judges by the drawer chosen, not by the polygon type. A keyed wall whose textures are off gets
// FlatDrawer and therefore hides what lies behind it.
Coverage CoverageOf(Drawer drawer, PolygonHeader const& polygon) {
    if (polygon.vertices.size() < 3) return Coverage::Always;
    // RemapPolygonDrawer reads the pixels beneath it, and the keyed quad drawers are see-through
    // by themselves. The column polygon drawers serve both kinds of wall, so there the polygon's
    // keyed flag decides.
    bool const seeThrough =
        drawer == RemapPolygonDrawer || drawer == KeyedColumnQuadDrawer ||
        drawer == KeyedFoggedColumnDrawer ||
        (polygon.keyed && (drawer == ColumnPolygonDrawer || drawer == FoggedColumnDrawer));
    return seeThrough ? Coverage::Transparent : Coverage::Hides;
}

bool ShowsTexture(Drawer drawer) {
    return drawer != FlatDrawer && drawer != FoggedFlatDrawer && drawer != RemapPolygonDrawer;
}

// Replaces the callback set before; null switches the type off again.
void SetPolygonCallback(PolygonCallback type, Drawer callback) {
    callbacks[static_cast<int>(type)] = callback;
}

}  // namespace tarmavox
