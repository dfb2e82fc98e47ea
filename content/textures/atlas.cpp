/*
 * Gives motifs a fixed place on one of three pages, and paints those pages. The motifs are
 * gathered once into a list, and the index in that list is the place. Looking up a tile and
 * painting a page both go by this list, so they agree at any exposure and hour. Changing the order
 * of collection therefore moves tiles, and pages painted earlier no longer match.
 */
#include "content/textures/atlas.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

#include "content/textures/fronts.h"
#include "game/formats/buildings.h"

namespace content {
namespace {

// An empty type still needs an ordering, because the variant it belongs to is the key of a map.
struct Gate {
    auto operator<=>(Gate const&) const = default;
};
struct Crowns {
    auto operator<=>(Crowns const&) const = default;
};
using Motif = std::variant<Gate, Crowns, Ramp, Soil, FacadeTile>;

constexpr std::size_t kTilesOnPage = 64, kPages = 3;

// All tiles of a facade that models ask for.
void AddFacade(std::vector<Motif>& motifs, Facade const* facade, std::optional<Ramp> paint) {
    // A motif gets in once only: two buildings with the same facade and paint share a tile.
    auto const add = [&](FacadeTile const& tile) {
        if (std::ranges::find(motifs, Motif(tile)) == motifs.end()) motifs.push_back(tile);
    };
    auto const hasWindows = [](FacadeTile const& tile) {
        return !PaintFacade(tile, Hour::Day).Windows().empty();
    };
    add(GroundTile(facade, paint));
    if (hasWindows(DoorTile(facade))) add(DoorTile(facade));
    // With a pane step the upper storeys differ by what they reflect, not by who is at home.
    if (facade->paneStep) {
        for (auto const reflection : {Reflection::Sky, Reflection::Clouds, Reflection::Street}) {
            add({facade, paint, Storey::Upper, Home::Nobody, reflection});
        }
        return;
    }
    add({facade, paint});
    // The two homes are entered without a paint, so differently painted wings share these tiles.
    if (!hasWindows({facade, std::nullopt})) return;
    for (Home const home : {Home::Reading, Home::Television})
        add({facade, std::nullopt, Storey::Upper, home});
}

std::vector<Motif> CollectMotifs() {
    std::vector<Motif> motifs{Gate{}, Crowns{}};
    for (int ramp = 1; ramp < kRampCount; ++ramp) motifs.push_back(static_cast<Ramp>(ramp));
    for (int soil = 0; soil < kSoils; ++soil) motifs.push_back(static_cast<Soil>(soil));
    for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
        std::vector<Facade const*> facades;
        std::vector<std::optional<Ramp>> paints;
        for (std::string const& word : row.words) {
            if (auto const* facade = FindFacade(word)) facades.push_back(facade);
            if (auto const ramp = FindRamp(word)) paints.push_back(ramp);
        }
        if (facades.empty()) continue;
        if (paints.empty()) paints.push_back(std::nullopt);
        // The shorter list repeats its last entry: two facades with three paints give the pairs
        // 0-0, 1-1 and 1-2.
        for (std::size_t wing = 0; wing < std::max(facades.size(), paints.size()); ++wing) {
            AddFacade(motifs, facades[std::min(wing, facades.size() - 1)],
                      paints[std::min(wing, paints.size() - 1)]);
        }
    }
    if (motifs.size() > kTilesOnPage * kPages) {
        throw std::length_error(std::to_string(motifs.size()) + " tiles don't fit the three pages");
    }
    return motifs;
}

std::vector<Motif> const& Motifs() {
    static std::vector<Motif> const motifs = CollectMotifs();
    return motifs;
}

// Turns a place into page and tile: place 70 has 70 / 64 = 1, so page 39, and tile 70 % 64 = 6. A
// motif that was not collected throws.
tarmavox::TextureId Find(Motif const& motif) {
    static std::map<Motif, std::size_t> const places = [] {
        std::map<Motif, std::size_t> all;
        for (std::size_t place = 0; place < Motifs().size(); ++place) all[Motifs()[place]] = place;
        return all;
    }();
    auto const found = places.find(motif);
    if (found == places.end()) throw std::out_of_range("a model asks for a tile that no page has");
    constexpr int pages[kPages]{2, 39, 40};
    return tarmavox::PageTile(pages[found->second / kTilesOnPage],
                              static_cast<int>(found->second % kTilesOnPage));
}

constexpr int kPaintWidth = 32;

Picture PaintChart(Ramp ramp, Hour hour) {
    Picture chart = BlankPicture(kPaintWidth, kPaintWidth);
    for (int y = 0; y < kPaintWidth; ++y) {
        for (int x = 0; x < kPaintWidth; ++x) {
            double const shade = x * RowOf(ramp).shades / kPaintWidth;
            bool const dims = y < 14 && hour == Hour::Night;
            // The daylight colour covers most of the tile: far faces are drawn flat in it.
            bool const daylight = y >= 14 && y < 18;
            chart.At(x, y) = Entry(ramp, daylight ? 7 : dims ? shade * .4 : shade);
        }
    }
    return chart;
}

// std::visit picks the overload by the motif's type, so a new kind of motif needs one here.
struct MotifPainter {
    Exposure exposure;
    Hour hour;
    Picture operator()(Gate) const {
        Wall wall(Storey::Ground, Home::Nobody, hour, 5);
        RollerDoor(wall);
        return wall.Texture(exposure);
    }
    Picture operator()(Crowns) const { return PaintCrowns(hour).Texture(exposure); }
    Picture operator()(Ramp ramp) const { return PaintChart(ramp, hour); }
    Picture operator()(Soil soil) const { return PaintSoil(soil, hour, exposure); }
    Picture operator()(FacadeTile const& tile) const { return PaintFacade(tile, hour).Texture(exposure); }
};

}  // namespace

tarmavox::TextureId GateTile() {
    return Find(Gate{});
}
tarmavox::TextureId CrownTile() {
    return Find(Crowns{});
}
tarmavox::TextureId TileOf(Soil soil) {
    return Find(soil);
}
tarmavox::TextureId TileOf(FacadeTile const& tile) {
    return Find(tile);
}
tarmavox::TextureId PaintTile(Ramp ramp) {
    return Find(ramp);
}

// Aims at the middle of a shade's band of columns: with 16 shades a band is 2 wide, and shade 3
// gives (3 + .5) * 2 = 7. Shades beyond the ramp are held at its ends.
double PaintColumn(Ramp ramp, double shade) {
    int const shades = RowOf(ramp).shades;
    double const width = static_cast<double>(kPaintWidth) / shades;
    return (std::clamp(shade, 0., shades - 1.) + .5) * width;
}

// Places past the end of the list stay black.
Picture PaintPage(int set, Exposure exposure, Hour hour) {
    Picture page = BlankPicture(256, 256, kBlack);
    std::size_t const first = static_cast<std::size_t>(set) * kTilesOnPage;
    for (std::size_t place = first; place < std::min(first + kTilesOnPage, Motifs().size()); ++place) {
        Picture const tile = std::visit(MotifPainter{exposure, hour}, Motifs()[place]);
        // Place 73 on the second page has left 73 % 8 * 32 = 32 and top (73 - 64) / 8 * 32 = 32;
        // the column needs no subtraction because 64 is a multiple of 8.
        int const left = static_cast<int>(place % 8) * 32, top = static_cast<int>((place - first) / 8) * 32;
        for (int y = 0; y < 32; ++y) {
            for (int x = 0; x < 32; ++x) page.At(left + x, top + y) = tile.At(x, y);
        }
    }
    return page;
}

}  // namespace content
