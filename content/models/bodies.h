// Car bodies from three lines and a cabin.
//
// The hull follows three lines along the car, its height, its width and its sill, and the sill climbs over
// each wheel. Only these numbers tell an egg from a wedge. z runs from the tail to the nose, in feet; the
// origin lies on the ground between the axles.
#pragma once

#include <span>
#include <utility>

#include "content/models/model.h"

namespace content {

// Pairs of z and a value, from the tail to the nose.
using BodyLine = std::span<std::pair<double, double> const>;

// A level of the cabin: its belt, its eaves or its roof.
struct CabinLevel {
    double height, rear, front, halfWidth;
};

struct Body {
    BodyLine deck;   // height of boot and bonnet
    BodyLine waist;  // half width
    CabinLevel cabin[3];
    std::span<std::pair<double, double> const> windows;  // on the sides, as parts of the cabin's length
    double rearAxle, frontAxle;
    double rearWheel, frontWheel;  // radii
    double sill = 1.2;
    double shoulder = .5;  // how far the hull rounds off at the top

    double Tail() const { return deck.front().first; }
    double Nose() const { return deck.back().first; }
    double HeightAt(double z) const;
    double HalfWidthAt(double z) const;
};

enum class BodyKind { Compact, Sport, Sedan, Van, Race, Police, Hearse };
Body const& BodyOf(BodyKind kind);

// What a panel of the car shows; the painter decides by where it lies and where it looks.
class BodyPainter {
public:
    virtual ~BodyPainter() = default;
    virtual void Panel(Model& model, std::vector<Vec> const& points, Vec outward) = 0;
};
enum class Detail { Full, Simple };
void AddHull(Model& model, Body const& body, BodyPainter& painter, Detail detail);
void AddCabin(Model& model, Body const& body, BodyPainter& painter);
// A wheel around the origin; its axle lies along x, and both ends have a cap.
void AddWheel(Model& model, double radius, double halfWidth = .75);

}  // namespace content
