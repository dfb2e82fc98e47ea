// Buildings from one short line of words.
//
//     1 block 2 painted teal flat tank
//
// The first number is the lot's width in tiles, the second the storeys. All other words may stand in any
// order, because each belongs to one table: plan, facade, paint (a ramp), roof, cover (what a roof is made
// of), ground, edge (what runs round the lot), or a thing to put there; a number before a thing says how
// many. A plan can have several wings: facades, paints, roofs and covers are dealt to them in turn, and the
// last one serves the rest.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "content/models/roofs.h"
#include "content/models/things.h"
#include "content/textures/facades.h"

namespace content {

// A wing in eighths of the lot, with its share of the storeys. Some begin above the ground: cars pass below.
struct WingPlan {
    double left, front, right, back;
    double top;
    double bottom = 0;
};

struct Edge {
    double thickness, height;
    Paint paint;
};

struct Building {
    int tiles = 1;
    int storeys = 0;
    std::span<WingPlan const> wings;
    std::vector<Facade const*> facades;
    std::vector<Ramp> paints;
    std::vector<Roof const*> roofs;
    std::vector<Paint> covers;
    std::optional<Soil> ground;
    std::vector<Edge> edges;
    bool hasGate = false;  // the word "gate": a gate that the game opens for good
    std::vector<Found> things;
};
// Throws when no table knows a word.
Building ReadWords(std::span<std::string const> words);

}  // namespace content
