// What stands in streets, yards and on roofs. Every thing is built around the origin and then put in its
// place.
#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "content/models/model.h"

namespace content {

struct Thing {
    std::string_view name;
    double room;  // how much it needs, in feet from its middle
    // `variety` tells apart things of one kind: other paint, another shape.
    void (*build)(Model& model, int variety);
    bool isWide = false;  // takes the lot's whole width, and so stands in its middle
};

enum class StandsOn { Ground, Roof };
struct Found {
    Thing const* thing = nullptr;
    StandsOn on = StandsOn::Ground;
};
// By the word in the table of buildings.
Found FindThing(std::string_view name);

// The shelves that things are kept on, one for each file.
std::span<Thing const> YardProps();
std::span<Thing const> RoofProps();
std::span<Thing const> TurnedYardThings();
std::span<Thing const> TurnedRoofThings();
std::span<Thing const> GiantWares();
std::span<Thing const> YardWork();
std::span<Thing const> RoofWork();
std::span<Thing const> PowerStations();
std::span<Thing const> PublicPlaces();
std::span<Thing const> RoofPlaces();
std::span<Thing const> Transport();
std::span<Thing const> RoofTransport();
std::span<Thing const> Arcologies();

void Tree(Model& model, int variety);
void Shrub(Model& model, int variety);
// With few faces, since there are many of them.
void WoodTree(Model& model, int variety);

// Shapes that several of them use.
void Ball(Model& model, Vec centre, double radius, Paint paint, double squash = 1, int sides = 10);
enum class Hoop { Lying, Upright };
using HoopPaint = std::function<Paint(int part, Vec outward)>;
void AddHoop(Model& model, Vec centre, double radius, double thickness, HoopPaint const& paint, Hoop hoop,
             int parts = 14);
inline void AddHoop(Model& model, Vec centre, double radius, double thickness, Paint paint, Hoop hoop,
                    int parts = 14) {
    AddHoop(
        model, centre, radius, thickness, [paint](int, Vec) { return paint; }, hoop, parts);
}

// Two axles' wheels: what is seen of them beside a body and below its sill.
struct Wheels {
    double height, radius, fromMiddle;
};
void AddWheels(Model& model, double halfWidth, double sill, Wheels const& wheels);

// A car that stands here for good: few faces, since there are many of it.
void Saloon(Model& model, double length, Paint body, Paint roof);

constexpr Ramp kCarPaints[]{Ramp::Red,  Ramp::Blue,  Ramp::Yellow, Ramp::Teal,
                            Ramp::Fire, Ramp::Grass, Ramp::Sky};

}  // namespace content
