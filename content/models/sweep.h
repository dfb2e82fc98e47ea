// Roads, rails and decks: a row of strips that follows a line.
#pragma once

#include <span>
#include <vector>

#include "content/models/model.h"

namespace content {

// A strip of a road's cross-section, seen along the way. The texture runs from column `from` to column `to`
// (1 is a whole tile of 16 feet) and repeats every 16 feet of the way.
struct Strip {
    double left, right;
    Soil soil;
    double from, to;
};

// The middles of a tile's first and last column: at 0 and 1 smoothed textures mix the two.
constexpr double kFirstColumn = .016, kLastColumn = .984;

// A point of the middle line, the direction to its right, and how far the way has come.
struct Station {
    Vec at;
    Vec right;
    double way;
};

std::vector<Station> Straight(Vec start, Vec end);
// A quarter circle round a corner of the tile on the right of the way: from the east to the north, then
// turned.
std::vector<Station> QuarterTurn(double radius, Vec corner, double turn);

void Sweep(Model& model, std::span<Strip const> strips, std::span<Station const> line);
// An upright band along one edge of the way, at a distance to its right.
void SweepWall(Model& model, std::span<Station const> line, double aside, double bottom, double top,
               Paint paint);

// Two rails along the middle, with a line in each, which doesn't break up in the distance.
enum class Seen { Near, Far };
void SweepRails(Model& model, std::span<Station const> line, Seen seen);

// Moves every corner up by what `rise` gives for its place.
template <class Function>
void Raise(Model& model, Function rise) {
    for (Face& face : model.faces) {
        for (Vec& point : face.points) point.y += rise(point);
    }
}

// A whole tile with earth under its edges, for where it stands out of the land.
Model WithSkirt(Model const& surface);
// The same, raised by a level on one side: where the number of quarters turns the west to.
Model Sloped(Model const& surface, int quarters);

}  // namespace content
