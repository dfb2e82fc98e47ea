/*
 * Turns a row of the table of buildings into a model. The words of the row become a plan; from it
 * all wings are placed as boxes first, because fence, walls, roofs and things each look at the
 * other wings to leave out or avoid what these fill. Then each wing gets walls and a roof. The
 * roof reports the height it adds, and copies of the wings raised by it are the levels on which
 * things stand, while the wings themselves keep the height of their walls. Each thing placed is
 * remembered, so that later ones keep their distance.
 */
#include "content/models/buildings.h"

#include <algorithm>
#include <array>

#include "content/models/walls.h"
#include "content/models/words.h"

namespace content {
namespace {

// Place scales the plan to this much less than half the lot, so a wing that spans the whole plan
// still ends 3 feet before the edge.
constexpr double kPavement = 3;

// The word for a wing: the last one serves all that are left.
template <class Words>
auto Deal(Words const& words, std::size_t number) {
    // With two words, wing 0 gets the first and wings 1, 2 and 3 the second. The list must not be
    // empty, since size() - 1 would wrap round and let the index run past the end; that is why
    // paints and covers are tested before they are dealt.
    return words[std::min(number, words.size() - 1)];
}

// A point on the edge is outside, so wings that merely touch do not hold each other's borders.
bool Holds(Rectangle const& area, double x, double z) {
    return x > area.left && x < area.right && z > area.front && z < area.back;
}

// How far a point lies inside; negative outside.
double Inside(Rectangle const& area, double x, double z) {
    // The nearest of the four sides decides: in an area 20 wide and 10 deep the middle gives 5.
    // Outside, the result is the larger overshoot along one axis, which is never more than the
    // true distance.
    return std::min({x - area.left, area.right - x, z - area.front, area.back - z});
}

// Serves for one building: Build adds to the members as it goes and finally moves the model out.
class Builder {
public:
    Builder(tarmavox::BuildingRow const& row)
        : plan_(ReadWords(row.words)),
          seed_(static_cast<std::uint32_t>(row.code)),
          half_(plan_.tiles * kTile / 2) {}

    Model Build() {
        if (plan_.ground) model_.Floor(-half_, -half_, half_, half_, 0, *plan_.ground);
        // All wings must be known before Surround, Walls and PlanRoof run, because each of them
        // asks what the other wings cover.
        for (WingPlan const& wing : plan_.wings) wings_.push_back(Place(wing));
        for (Edge const& edge : plan_.edges) Surround(edge);
        // Roofs raise only these copies. Walls and PlanRoof go on comparing wings_ by the tops of
        // their walls, whichever roofs are already built.
        std::vector<Wing> roofs = wings_, flat;
        for (std::size_t number = 0; number < wings_.size(); ++number) {
            Walls(number);
            Roof const& roof = *Deal(plan_.roofs, number);
            roofs[number].top += roof.build(model_, PlanRoof(number));
            // Copied after the roof has raised it, so the vents stand on the finished surface.
            if (roof.isFlat) flat.push_back(roofs[number]);
        }
        if (plan_.hasGate) Gate();
        Furnish(roofs, flat);
        // A member is not moved by a plain return, so without std::move the whole model would be
        // copied.
        return std::move(model_);
    }

private:
    Wing Place(WingPlan const& wing) const {
        // The plan counts in eighths of the lot from its left or front edge. On one tile half_ is
        // 32, so 0 gives -29, 4 gives 0 and 8 gives 29.
        auto const at = [&](double eighths) { return (eighths / 4 - 1) * (half_ - kPavement); };
        // Rounded to whole storeys, and at least one, so that a low house does not lose a wing: 5
        // storeys times .5 gives 3, and 1 times .25 still gives 1. The bottom may round to 0,
        // which puts the wing on the ground.
        double const floors = std::max(1., std::round(plan_.storeys * wing.top));
        return {{at(wing.left), at(wing.front), at(wing.right), at(wing.back)},
                floors * kStorey,
                std::round(plan_.storeys * wing.bottom) * kStorey};
    }

    // The paint is optional, but facades must hold at least one word.
    WallStyle StyleOf(std::size_t number) const {
        return {Deal(plan_.facades, number),
                plan_.paints.empty() ? std::nullopt : std::optional(Deal(plan_.paints, number))};
    }

    // How high other wings hide a wall, or stand in its line: then the lower wing has the lower part.
    double HiddenBelow(std::size_t number, Vec outside, Vec inside) const {
        Wing const& wing = wings_[number];
        // Begins at the wing's own bottom and rises with each wing that covers the wall from
        // there. With a neighbour 24 high in front whose roof has meetsWallBelow 2, the wall
        // starts at 22.
        double height = wing.bottom;
        for (std::size_t next = 0; next < wings_.size(); ++next) {
            Wing const& other = wings_[next];
            // Of two wings with equal tops the one with the smaller number counts as lower, so
            // just one of them draws a shared wall. IsCovered settles ties the same way for roofs.
            bool const isLower = other.top < wing.top || (other.top == wing.top && next < number);
            // A wing that begins above the height reached so far leaves wall in view beneath it,
            // so it hides nothing here.
            if (next == number || other.bottom > height) continue;
            if (Holds(other, outside.x, outside.z))
                height = std::max(height, other.top - Deal(plan_.roofs, next)->meetsWallBelow);
            else if (isLower && Holds(other, inside.x, inside.z))
                height = std::max(height, other.top);
        }
        return height;
    }

    void Walls(std::size_t number) {
        Wing const& wing = wings_[number];
        std::array<Vec, 4> const corners{Vec{wing.left, 0, wing.front},
                                         {wing.right, 0, wing.front},
                                         {wing.right, 0, wing.back},
                                         {wing.left, 0, wing.back}};
        // The corners run so that each wall goes from left to right as seen from outside. The
        // order matters: the outward direction is worked out from it. The front runs towards +x,
        // which gives -z.
        for (std::size_t side = 0; side < 4; ++side) {
            Vec const left = corners[side], right = corners[(side + 1) % 4], along = right - left;
            Vec const outward = Unit({along.z, 0, -along.x});
            // Only whole stretches between the corners of other wings can differ.
            std::vector<double> cuts{0, 1};
            for (Wing const& other : wings_) {
                // Two opposite corners are enough, since their projections on the wall already
                // give both edges of the other wing. For a wall from -29 to 29, an edge at 0 gives
                // .5. The wing's own corners fall on 0 and 1 and are dropped.
                for (Vec const corner : {Vec{other.left, 0, other.front}, Vec{other.right, 0, other.back}}) {
                    double const part = Dot(corner - left, along) / Dot(along, along);
                    if (part > .01 && part < .99) cuts.push_back(part);
                }
            }
            std::ranges::sort(cuts);
            for (std::size_t cut = 0; cut + 1 < cuts.size(); ++cut) {
                // Wings that share an edge line give the same cut twice; the empty stretch between
                // is skipped.
                if (cuts[cut + 1] - cuts[cut] < .01) continue;
                Vec const middle = left + (cuts[cut] + cuts[cut + 1]) / 2 * along;
                // Half a foot to either side of the middle tells what stands before the wall and
                // what stands in its line. One point speaks for the whole stretch, because no
                // other wing begins or ends within it.
                double const bottom = HiddenBelow(number, middle + .5 * outward, middle - .5 * outward);
                // Less than a foot would remain. This also drops stretches that a taller neighbour
                // hides completely.
                if (bottom > wing.top - 1) continue;
                // The ends stay those of the whole wall, and the stretch is given as two fractions
                // of it. The seed is shared by all stretches of a side but differs between sides,
                // as 7 per wing leaves room for sides 0 to 3.
                AddWall(model_, StyleOf(number),
                        {left, right, bottom, wing.top, bottom == 0, cuts[cut], cuts[cut + 1]},
                        seed_ + 7 * static_cast<std::uint32_t>(number) + static_cast<std::uint32_t>(side));
            }
        }
        if (wing.bottom > 0) Posts(wing);
        if (StyleOf(number).facade->name == "studio") Screens(wing);
    }

    // A television station shows what is on.
    void Screens(Wing const& wing) {
        double const before = .4, margin = 4;
        auto const screen = [&](Vec left, Vec right) {
            double const height = .5 * Length(right - left);
            // The upper edge hangs 6 below the top of the wall. A wing 58 wide has a screen 50
            // wide and 25 high, which begins 31 below the top.
            left.y = right.y = wing.top - height - 6;
            model_.Poster(left, right, height, TextureNumber::TestCard);
        };
        screen({wing.left + margin, 0, wing.front - before}, {wing.right - margin, 0, wing.front - before});
        // On the left side the screen runs from back to front, which is left to right for somebody
        // standing outside.
        screen({wing.left - before, 0, wing.back - margin}, {wing.left - before, 0, wing.front + margin});
    }

    // What a wing stands on if it has no ground floor, and the ceiling over the cars.
    void Posts(Wing const& wing) {
        for (double const x : {wing.left, wing.right - 2}) {
            for (double const z : {wing.front, wing.back - 2})
                model_.Box({x, 0, z}, {x + 2, wing.bottom, z + 2}, {Ramp::Concrete, 1});
        }
        model_.Plate({wing.left, wing.bottom, wing.front}, {wing.right, wing.bottom, wing.back},
                     {Ramp::Concrete, 0}, -1);
    }

    RoofPlan PlanRoof(std::size_t number) const {
        Wing const& wing = wings_[number];
        RoofPlan plan{wing, {}, GableOf(number), std::nullopt, seed_};
        // Without words for covers the field stays empty, since Deal needs at least one.
        if (!plan_.covers.empty()) plan.cover = Deal(plan_.covers, number);
        plan.open = OpenPartsOf(wing, [&](double x, double z) { return IsCovered(number, x, z); });
        return plan;
    }

    // What wings leave of an area. A grid goes through their edges: each field of it is either open or
    // covered.
    template <class Covered>
    std::vector<Rectangle> OpenPartsOf(Rectangle const& area, Covered isCovered) const {
        // Each edge of a wing inside the area adds a line, so no wing ends within a field and its
        // middle speaks for all of it. An area from -32 to 32 with a wing from 0 to 29 has columns
        // -32 to 0, 0 to 29 and 29 to 32; in the rows of the wing only the middle one is covered.
        std::vector<double> columns{area.left, area.right}, rows{area.front, area.back};
        for (Wing const& wing : wings_) {
            for (double const x : {wing.left, wing.right})
                if (x > area.left && x < area.right) columns.push_back(x);
            for (double const z : {wing.front, wing.back})
                if (z > area.front && z < area.back) rows.push_back(z);
        }
        std::ranges::sort(columns);
        std::ranges::sort(rows);
        std::vector<Rectangle> open;
        for (std::size_t row = 0; row + 1 < rows.size(); ++row) {
            for (std::size_t column = 0; column + 1 < columns.size(); ++column) {
                Rectangle const field{columns[column], rows[row], columns[column + 1], rows[row + 1]};
                double const x = (field.left + field.right) / 2, z = (field.front + field.back) / 2;
                // Edges that coincide leave fields without width, which must not become parts.
                if (field.right - field.left < .01 || field.back - field.front < .01 || isCovered(x, z))
                    continue;
                // Fields side by side make one.
                bool const continues =
                    !open.empty() && open.back().right == field.left && open.back().front == field.front;
                // Only fields of the same row are joined, hence the test of the front edge. Exact
                // comparison works, because neighbours take their common edge from the same entry
                // of columns. The cast gives both branches the type void.
                continues ? void(open.back().right = field.right) : open.push_back(field);
            }
        }
        return open;
    }

    bool IsCovered(std::size_t number, double x, double z) const {
        for (std::size_t other = 0; other < wings_.size(); ++other) {
            if (other == number || !Holds(wings_[other], x, z)) continue;
            // Where two wings of equal height overlap, the first one keeps the roof. Without the
            // numbers both would draw it in one plane, or neither would.
            if (wings_[other].top > wings_[number].top ||
                (wings_[other].top == wings_[number].top && other < number))
                return true;
        }
        return false;
    }

    // Gables continue the wall below them in its main colour.
    Paint GableOf(std::size_t number) const {
        WallStyle const style = StyleOf(number);
        Wall const wall = PaintFacade({style.facade, style.paint}, Hour::Day);
        std::array<std::pair<int, double>, kRampCount> sums{};
        for (int y = 0; y < kBay; ++y) {
            for (int x = 0; x < kBay; ++x) {
                // Counts the pixels of each ramp over one bay and adds up their shades.
                auto& [count, shade] = sums[static_cast<std::size_t>(wall.At(x, y).ramp)];
                ++count, shade += wall.At(x, y).shade;
            }
        }
        // Pairs compare by their first part, so the ramp with the most pixels wins. If its shades
        // average 11, the gable gets shade 2.
        auto const most = std::ranges::max_element(sums);
        // Light alone gives a flat face about nine shades.
        return {static_cast<Ramp>(most - sums.begin()), most->second / most->first - 9};
    }

    // The game hides it at the start: whoever comes finds the house open.
    void Gate() {
        // The gate belongs to the first wing, so a plan with a gate needs at least one.
        Wing const& wing = wings_.front();
        double const middle = (wing.left + wing.right) / 2, before = wing.front - .3;
        model_.TiledPolygon({{middle - 8, kStorey, before},
                             {middle + 8, kStorey, before},
                             {middle + 8, 0, before},
                             {middle - 8, 0, before}},
                            {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, GateTile(), {0, 0, -1});
    }

    // Something round the lot, with a gap to drive in. It ends where a house stands.
    void Surround(Edge const& edge) {
        // gate is half the gap: the two front pieces end at -8 and 8, which leaves 16 feet. On one
        // tile half is 30, and an edge 1 thick has its inner side at 29.
        double const half = half_ - 2, gate = 8, thick = edge.thickness, inner = half - thick;
        constexpr double kClose = .01;
        Model fence;
        auto const piece = [&](double left, double front, double right, double back) {
            auto const isHouse = [&](double x, double z) {
                // A wing on posts does not interrupt the fence, as only wings that reach the
                // ground count.
                return std::ranges::any_of(
                    wings_, [&](Wing const& wing) { return wing.bottom == 0 && Holds(wing, x, z); });
            };
            for (Rectangle const& part : OpenPartsOf({left, front, right, back}, isHouse))
                fence.LongBox({part.left, 0, part.front}, {part.right, edge.height, part.back}, edge.paint);
        };
        // Back and front pieces include the corners, and the side pieces fit between them, so no
        // two boxes overlap.
        piece(-half, inner, half, half);
        piece(-half, -inner, -inner, inner);
        piece(inner, -inner, half, inner);
        piece(-half, -half, -gate, -inner);
        piece(gate, -half, half, -inner);
        // In a corner nobody sees the sides on which two pieces touch.
        auto const isCorner = [inner](Vec at) { return std::abs(at.x) > inner - kClose; };
        auto const isInside = [inner](Vec at) { return std::abs(std::abs(at.z) - inner) < kClose; };
        // Drops the ends of the side pieces, which lie against the front and back pieces.
        std::erase_if(fence.faces, [&](Face const& face) {
            return std::ranges::all_of(face.points, isCorner) && std::ranges::all_of(face.points, isInside);
        });
        for (Face& face : fence.faces) {
            if (!std::ranges::all_of(face.points, isInside)) continue;
            // The long faces on the same planes are shortened to where the side pieces begin, so
            // nothing is drawn behind those.
            for (Vec& at : face.points) at.x = std::clamp(at.x, -inner, inner);
        }
        model_.Put(fence, {});
    }

    // A circle that is taken, with room as its radius. It has no height, so a thing on the ground
    // also keeps others away from the same place on a roof.
    struct Spot {
        double x, z, room;
    };

    // Things look for the emptiest place of the highest level that has room for them. No flat roof stays
    // empty.
    void Furnish(std::vector<Wing> const& roofs, std::vector<Wing> const& flat) {
        Wing const lot{{-half_, -half_, half_, half_}};
        // Things on the ground choose first, then those for roofs, and vents take what is left.
        for (Found const found : plan_.things) {
            if (found.on == StandsOn::Ground) PutOnBestLevel(*found.thing, {lot}, roofs);
        }
        for (Found const found : plan_.things) {
            if (found.on == StandsOn::Roof) PutOnBestLevel(*found.thing, roofs, roofs);
        }
        Thing const& vent = *FindThing("vent").thing;
        for (Wing const& wing : flat) {
            // The size of the lot sets the number of tries: with 2 tiles a flat roof gets at most
            // two vents.
            for (int count = 0; count < plan_.tiles; ++count) PutOnBestLevel(vent, {wing}, roofs);
        }
    }

    void PutOnBestLevel(Thing const& thing, std::vector<Wing> levels, std::vector<Wing> const& roofs) {
        // Highest first; levels of equal height stay in the order of the wings.
        std::ranges::stable_sort(levels, std::ranges::greater{}, &Wing::top);
        for (Wing const& level : levels) {
            Spot best{0, 0, -1e9};
            // The search begins at the back, where a tall thing hides least.
            for (double z = level.back; z > level.front; z -= 4) {
                // A wide thing tries the middle of the lot first and then only places to the left
                // of it.
                for (double x = thing.isWide ? 0 : level.right; x > level.left; x -= 4) {
                    double const room = RoomAt(level, roofs, x, z);
                    // The small margin lets the first of equal places win despite rounding, which
                    // is the one furthest back.
                    if (room > best.room + 1e-6) best = {x, z, room};
                }
            }
            // A fifth less than asked is accepted: a thing with room 10 needs 8. A level without
            // any place to try keeps -1e9 and is refused too. If every level refuses, the thing is
            // left out.
            if (best.room < .8 * thing.room) continue;
            Model built;
            // The count of things already placed changes the seed, so two of the same kind in one
            // lot get different ones.
            thing.build(built, static_cast<int>(seed_ + 3 * taken_.size()));
            Vec const place{best.x, level.top, best.z};
            model_.Put(built, place, StaysOnLot(built, place) ? 0 : 180);
            taken_.push_back({best.x, best.z, thing.room});
            return;
        }
    }

    // The neighbours' houses are painted in their own time. Whatever reaches over to them turns round.
    bool StaysOnLot(Model const& thing, Vec place) const {
        return std::ranges::all_of(thing.faces, [&](Face const& face) {
            return std::ranges::all_of(face.points, [&](Vec const& point) {
                return std::max(std::abs(place.x + point.x), std::abs(place.z + point.z)) <= half_;
            });
        });
    }

    double RoomAt(Wing const& level, std::vector<Wing> const& roofs, double x, double z) const {
        // The radius of the largest free circle round the point, limited by the edge of the level,
        // higher wings and things already there. A thing 20 away with room 6 leaves 14. Inside a
        // higher wing the result is negative, so the place is refused.
        double room = Inside(level, x, z);
        for (Wing const& other : roofs) {
            if (other.top > level.top) room = std::min(room, -Inside(other, x, z));
        }
        for (Spot const& spot : taken_) room = std::min(room, std::hypot(x - spot.x, z - spot.z) - spot.room);
        return room;
    }

    // Must stay declared before half_, which is computed from it: members are initialised in order
    // of declaration.
    Building plan_;
    std::uint32_t seed_;
    double half_;
    Model model_;
    // Tops here are without roofs.
    std::vector<Wing> wings_;
    std::vector<Spot> taken_;
};

}  // namespace

Model MakeBuilding(tarmavox::BuildingRow const& row) {
    return Builder(row).Build();
}

}  // namespace content
