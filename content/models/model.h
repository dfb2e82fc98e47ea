// Models built from a few shapes.
//
// Units are feet. x runs to the right, y up, z away from the viewer, so a model's front looks towards -z,
// where the sun stands. Flat and round bodies are painted in a ramp; their shade comes from where they look,
// plus what the builder adds. Walls and ground show tiles.
#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "content/textures/atlas.h"
#include "content/textures/library.h"
#include "game/engine/models/face.h"

namespace content {

struct Vec {
    double x = 0, y = 0, z = 0;

    friend Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vec operator*(double k, Vec a) { return {k * a.x, k * a.y, k * a.z}; }
    friend bool operator==(Vec const&, Vec const&) = default;
};
double Dot(Vec a, Vec b);
Vec Cross(Vec a, Vec b);
double Length(Vec a);
Vec Unit(Vec a);
// Turns to the right about the upright axis.
Vec Turned(Vec a, double degrees);

struct Uv {
    double u = 0, v = 0;  // 1 is the whole width or height of the texture
};

// A ramp, shades above or below daylight, and for lamps a fixed shade by day and by night.
struct Paint {
    Ramp ramp = Ramp::Asphalt;
    double add = 0;
    std::optional<double> glow = {};
};
constexpr Paint kCream{Ramp::Concrete, 3};
constexpr Paint Glow(Ramp ramp, double shade) {
    return {ramp, 0, shade};
}

// How the engine draws a face.
enum class Drawn : std::uint8_t {
    Textured = 0,
    Sprite = 1,
    SkinSprite = 2,  // darker at night: smoke and fire have light enough, cows haven't
    Recolours = 11,
    Flat = 15,
    Painted = 16,
    Tiled = 18,
    Line = 20,
    Blinks = 25,
    Flashes = 27
};

struct Face {
    std::vector<Vec> points;
    std::vector<Uv> uvs;  // as many
    Drawn drawn = Drawn::Flat;
    std::uint32_t flags = 0;  // tarmavox::FaceFlag
    tarmavox::TextureId texture = tarmavox::kNoTexture;
    std::int32_t colour = 0;
    // Painted faces remember where each corner looks, since their shade depends on it.
    std::optional<Paint> paint = {};
    std::vector<Vec> outward = {};
};

class Model {
public:
    std::vector<Face> faces;

    // Flat faces may have any number of corners; `outward` says which side is seen. Corners that look into
    // different directions make a round body.
    void Polygon(std::vector<Vec> points, Paint paint, Vec outward);
    void Polygon(std::vector<Vec> points, Paint paint, std::vector<Vec> const& outward);
    // A rectangle between two opposite corners that are equal along one axis; `side` says from which side of
    // it one sees the plate.
    void Plate(Vec one, Vec other, Paint paint, double side);
    // One colour of the palette, lit by the engine: cars of the traffic are repainted this way.
    void FlatPolygon(std::vector<Vec> points, Ramp ramp, Vec outward);
    void TiledPolygon(std::vector<Vec> points, std::vector<Uv> uvs, tarmavox::TextureId tile, Vec outward);
    void TexturedPolygon(std::vector<Vec> points, std::vector<Uv> uvs, TextureNumber number, Vec outward);
    // Changes the colours of what lies behind it.
    void RecolouringPolygon(std::vector<Vec> points, TextureNumber table, Vec outward);
    // Lamplight on the ground. The game shows it when night falls.
    void LightPool(std::vector<Vec> points);

    // Level ground or a flat roof, two texels a foot.
    void Floor(double left, double front, double right, double back, double y, Soil soil);
    // An upright picture between two ground points, left and right as seen from outside.
    void Poster(Vec left, Vec right, double height, TextureNumber number);
    // Always faces the viewer; stands with the middle of its lower edge on the foot.
    void Sprite(Vec foot, double width, double height, TextureNumber number, Drawn drawn = Drawn::Sprite);
    void Line(Vec start, Vec end, std::uint8_t colour);
    // Wide and flickering.
    void Spark(Vec start, Vec end);
    void BlinkingLamp(Vec at, std::uint8_t colour);

    void Box(Vec low, Vec high, Paint paint);
    // The same in short pieces: faces are painted by their farthest corner, so that a long one beside the
    // viewer would come too early.
    void LongBox(Vec low, Vec high, Paint paint);
    // A tube, or a cone if its end radius differs.
    void Tube(Vec start, Vec end, double radius, Paint paint, double endRadius, int sides = 8);
    void Tube(Vec start, Vec end, double radius, Paint paint) { Tube(start, end, radius, paint, radius); }
    // A body turned about an upright axis, from pairs of radius and height.
    using Outline = std::vector<std::pair<double, double>>;
    void Lathe(Vec foot, Outline const& outline, Paint paint, int sides = 10);

    void Put(Model const& other, Vec at, double turn = 0);
    // The same model, turned to the right.
    Model TurnedBy(double degrees) const;
};

}  // namespace content
