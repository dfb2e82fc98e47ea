/*
 * Lays strips, upright bands and rails along a way, and puts earth under whole tiles. Straight and
 * QuarterTurn turn a way into stations; the three sweeps join each station to the next, so a line
 * of fewer than two gives nothing. WithSkirt makes its walls with SweepWall, and Sloped tilts what
 * WithSkirt returns.
 */
#include "content/models/sweep.h"

#include <numbers>

namespace content {

std::vector<Station> Straight(Vec start, Vec end) {
    // Height is left out of both direction and length, so the two ends must differ in x or z. A
    // way towards +z has its right at +x.
    Vec const along = Unit({end.x - start.x, 0, end.z - start.z}), right{along.z, 0, -along.x};
    return {{start, right, 0}, {end, right, Length(Vec{end.x - start.x, 0, end.z - start.z})}};
}

std::vector<Station> QuarterTurn(double radius, Vec corner, double turn) {
    constexpr int parts = 6;
    std::vector<Station> line;
    for (int part = 0; part <= parts; ++part) {
        double const degrees = turn - 90 + 90. * part / parts;
        Vec const inward = Turned({1, 0, 0}, degrees);
        // Right points at the corner, so with a radius of 32 a strip's edge 32 to the right falls
        // on the corner itself, and its pieces narrow to triangles.
        line.push_back({corner - radius * inward, inward, radius * std::numbers::pi / 2 * part / parts});
    }
    return line;
}

void Sweep(Model& model, std::span<Strip const> strips, std::span<Station const> line) {
    for (std::size_t part = 0; part + 1 < line.size(); ++part) {
        Station const &near = line[part], &far = line[part + 1];
        for (Strip const& strip : strips) {
            // Rows count along the middle line: 64 feet run from row 0 to -4. In a curve the outer
            // strips are stretched and the inner ones squeezed.
            double const low = -near.way / 16, high = -far.way / 16;
            model.TiledPolygon({far.at + strip.left * far.right, far.at + strip.right * far.right,
                                near.at + strip.right * near.right, near.at + strip.left * near.right},
                               {{strip.from, high}, {strip.to, high}, {strip.to, low}, {strip.from, low}},
                               TileOf(strip.soil), {0, 1, 0});
        }
    }
}

void SweepWall(Model& model, std::span<Station const> line, double aside, double bottom, double top,
               Paint paint) {
    for (std::size_t part = 0; part + 1 < line.size(); ++part) {
        Vec const near = line[part].at + aside * line[part].right,
                  far = line[part + 1].at + aside * line[part + 1].right;
        Vec const low{0, bottom, 0}, high{0, top, 0};
        // The sign of `aside` also picks where the band faces: away from the middle line.
        model.Polygon({near + low, far + low, far + high, near + high}, paint, aside * line[part].right);
    }
}

void SweepRails(Model& model, std::span<Station const> line, Seen seen) {
    constexpr double gauge = 6, half = .45;
    for (std::size_t part = 0; part + 1 < line.size(); ++part) {
        Station const &near = line[part], &far = line[part + 1];
        for (double const rail : {-gauge / 2, gauge / 2}) {
            auto const beside = [&](Station const& station, double away) {
                return station.at + (rail + away) * station.right;
            };
            if (seen == Seen::Near) {
                model.Polygon(
                    {beside(far, -half), beside(far, half), beside(near, half), beside(near, -half)},
                    {Ramp::Asphalt, -.5}, Vec{0, 1, 0});
            }
            model.Line(beside(near, 0), beside(far, 0), Entry(Ramp::Asphalt, 9));
        }
    }
}

Model WithSkirt(Model const& surface) {
    constexpr double half = 32;
    Model wall;
    SweepWall(wall, Straight({0, 0, -half}, {0, 0, half}), half, -half, 0, {Ramp::Earth, -2});
    Model tile;
    for (int side = 0; side < 4; ++side) tile.Put(wall, {}, 90 * side);
    tile.Put(surface, {});
    return tile;
}

Model Sloped(Model const& surface, int quarters) {
    Vec const up = Turned({-1, 0, 0}, 90 * quarters);
    Model tile = WithSkirt(surface);
    // Corners below -1 stay, so the skirt's foot keeps its depth while its top edge rises with the
    // surface. The rise is 16 + .5 * 32 = 32 at the high edge, 16 in the middle and 0 at the low
    // edge.
    Raise(tile, [&](Vec point) { return point.y < -1 ? 0 : 16 + .5 * (up.x * point.x + up.z * point.z); });
    return tile;
}

}  // namespace content
