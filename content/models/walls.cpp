#include "content/models/walls.h"

#include <algorithm>
#include <map>

namespace content {
namespace {

constexpr double kCrown = kStorey * kCrownRows / kBay;
// Neighbouring strips are sorted by their distance, so long walls must not be one face.
constexpr int kBaysInStrip = 4;

// What can be cut out of a facade's other versions.
struct Openings {
    std::vector<Box> windows, doors;
};
Openings const& OpeningsOf(Facade const* facade) {
    static std::map<Facade const*, Openings> const all = [] {
        std::map<Facade const*, Openings> openings;
        for (Facade const& each : Facades()) {
            openings[&each] = {PaintFacade({&each, std::nullopt}, Hour::Day).Windows(),
                               PaintFacade(DoorTile(&each), Hour::Day).Windows()};
        }
        return openings;
    }();
    return all.at(facade);
}

class WallBuilder {
public:
    WallBuilder(Model& model, WallStyle style, WallPlan const& plan, std::uint32_t seed)
        : model_(model),
          style_(style),
          plan_(plan),
          random_(seed),
          along_(plan.right - plan.left),
          outward_(Unit({along_.z, 0, -along_.x})),
          bays_(std::max(1, static_cast<int>(std::lround(Length(along_) / kStorey)))),
          door_(random_.Whole(0, bays_)) {}

    void Build() {
        double bottom = plan_.bottom;
        if (plan_.hasShops && bottom < kStorey) {
            double const top = std::min(kStorey, plan_.top);
            Strips(bottom, top, GroundTile(style_.facade, style_.paint));
            if (bottom == 0) Door();
            bottom = top;
        }
        double const crown = plan_.top - kCrown;
        if (crown <= bottom) return;
        if (style_.facade->paneStep) {
            Glass(bottom, crown);
        } else {
            Strips(bottom, crown, {style_.facade, style_.paint});
            Tenants(bottom, crown);
        }
        double const row = static_cast<int>(style_.facade->crown) * kCrownRows + .5;
        for (auto const& [from, to] : Bays()) {
            Piece(from, to, crown, plan_.top, CrownTile(), from, to, (row + kCrownRows - 1) / kBay,
                  row / kBay);
        }
    }

private:
    // The strips of the wall, in bays. All rows of it have the same ones, so that their corners meet.
    std::vector<std::pair<double, double>> Bays() const {
        double const first = plan_.from * bays_, last = plan_.to * bays_;
        std::vector<std::pair<double, double>> strips;
        for (double from = first; from < last - .01;) {
            double const to = std::min(last, std::floor(from + .01) + kBaysInStrip);
            strips.emplace_back(from, to);
            from = to;
        }
        return strips;
    }

    void Strips(double bottom, double top, FacadeTile const& tile) {
        for (auto const& [from, to] : Bays())
            Piece(from, to, bottom, top, TileOf(tile), from, to, Down(bottom), Down(top));
    }

    void Door() {
        if (door_ < plan_.from * bays_ || door_ + 1 > plan_.to * bays_) return;
        for (Box const& door : OpeningsOf(style_.facade).doors)
            CutOut(door, door_, kStorey, DoorTile(style_.facade));
    }

    // Every storey of a glass wall shows other panes, and the street lies darker in it than the sky.
    void Glass(double bottom, double top) {
        double const panes = kBay / style_.facade->paneStep;
        for (double low = bottom; low < top - .01;) {
            // The lowest one reaches down to the roof that it rises from.
            double const high = std::min(top, kStorey * std::floor(low / kStorey + 1.5)),
                         up = (low - plan_.bottom) / (plan_.top - plan_.bottom) + random_.Between(-.12, .12);
            Reflection const reflection = up > .62   ? Reflection::Sky
                                          : up > .28 ? Reflection::Clouds
                                                     : Reflection::Street;
            tarmavox::TextureId const tile =
                TileOf({style_.facade, style_.paint, Storey::Upper, Home::Nobody, reflection});
            double const aside = random_.Whole(0, static_cast<int>(panes)) / panes;
            double const down = random_.Whole(0, static_cast<int>(panes)) / panes;
            for (auto const& [from, to] : Bays()) {
                Piece(from, to, low, high, tile, from + aside, to + aside, Down(low) + down,
                      Down(high) + down);
            }
            low = high;
        }
    }

    // Behind some windows people are at home. Their windows are faces of their own, a hand's breadth before
    // the wall.
    void Tenants(double bottom, double top) {
        std::vector<Box> const& windows = OpeningsOf(style_.facade).windows;
        int const first = static_cast<int>(std::ceil(plan_.from * bays_ - .01)),
                  last = static_cast<int>(plan_.to * bays_ + .01);
        for (double storey = plan_.top; storey > bottom; storey -= kStorey) {
            for (int bay = first; bay < last; ++bay) {
                for (Box const& window : windows) {
                    if (!random_.Chance(.3)) continue;
                    Home const home = random_.Chance(.65) ? Home::Reading : Home::Television;
                    if (storey - window.top * kStorey / kBay > top ||
                        storey - window.bottom * kStorey / kBay < bottom)
                        continue;
                    CutOut(window, bay, storey, {style_.facade, std::nullopt, Storey::Upper, home});
                }
            }
        }
    }

    // A part of another version of the wall, on one bay of the storey below a height.
    void CutOut(Box const& part, int bay, double storey, FacadeTile const& tile) {
        constexpr double size = kBay, before = .15, lastRow = .997;
        double const left = part.left / size, right = part.right / size, high = part.top / size,
                     low = part.bottom / size;
        Piece(bay + left, bay + right, storey - low * kStorey, storey - high * kStorey, TileOf(tile), left,
              right, std::min(low, lastRow), high, before);
    }

    // How far down from the wall's top a height lies, in storeys.
    double Down(double height) const { return (plan_.top - height) / kStorey; }

    void Piece(double from, double to, double bottom, double top, tarmavox::TextureId tile, double left,
               double right, double low, double high, double before = 0) {
        Vec const one = plan_.left + from / bays_ * along_ + before * outward_;
        Vec const other = plan_.left + to / bays_ * along_ + before * outward_;
        auto const at = [](Vec foot, double height) { return Vec{foot.x, height, foot.z}; };
        model_.TiledPolygon({at(one, top), at(other, top), at(other, bottom), at(one, bottom)},
                            {{left, high}, {right, high}, {right, low}, {left, low}}, tile, outward_);
    }

    Model& model_;
    WallStyle style_;
    WallPlan const& plan_;
    Random random_;
    Vec along_, outward_;
    int bays_, door_;
};

}  // namespace

void AddWall(Model& model, WallStyle style, WallPlan const& plan, std::uint32_t seed) {
    WallBuilder(model, style, plan, seed).Build();
}

}  // namespace content
