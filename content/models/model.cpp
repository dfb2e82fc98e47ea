/*
 * Builds faces out of simple shapes and gathers them in a model's list, with the light of painted
 * ones worked out beforehand and stored as texture coordinates. Each polygon goes through
 * AddFacing, which tidies its corners, splits it if it is bent and sets its winding; painted ones
 * pass Shade before that. Sprites, lines and lamps have fewer than three corners and go straight
 * to the list. Boxes, tubes and lathes come down to plates and polygons. Put copies finished faces
 * into another model and shades the painted ones again when they turn, because the sun stays where
 * it is.
 */
#include "content/models/model.h"

#include <algorithm>
#include <numbers>

namespace content {

namespace FaceFlag = tarmavox::FaceFlag;

namespace {

constexpr double kTurn = 2 * std::numbers::pi;
// Points towards the sun: left, up and to the front. Its length is nearly 1, so that its product
// with a unit vector is the cosine between them.
constexpr Vec kSun{-.30, .62, -.72};

// Some light comes from everywhere, most from the sun, and the sky adds to what looks up.
double Sunlight(Vec outward) {
    // A wall facing +z keeps the bare .37, one facing -z gets .37 + .33 * .72 = .61, and a level
    // roof .37 + .33 * .62 + .14 = .71. Both max calls keep a side that looks away from losing
    // light.
    return .37 + .33 * std::max(0., Dot(outward, kSun)) + .14 * std::max(0., outward.y);
}

// The engine takes a face's plane from its first, second and last corner; it must point into the body.
Vec Inward(std::vector<Vec> const& points) {
    // For a floor with the corners back left, back right, front right, front left, this is (0, 0,
    // -depth) x (width, 0, 0), which points down, away from the side that is seen.
    return Cross(points.back() - points.front(), points[1] - points.front());
}

// The face must have a paint. Coordinates are made anew from `outward`, one for each entry, so
// this can run again after the directions have turned. A glow replaces the sunlight and the added
// shades altogether and takes its own row.
void Shade(Face& face) {
    Paint const paint = *face.paint;
    face.uvs.clear();
    for (Vec const outward : face.outward) {
        double const shade =
            paint.glow.value_or(Sunlight(Unit(outward)) * RowOf(paint.ramp).shades + paint.add);
        face.uvs.push_back({PaintColumn(paint.ramp, shade) / 32, (paint.glow ? kGlowRow : kDimRow) / 32});
    }
}

// Corners that lie on their neighbour, as at the tip of a cone, are left out.
void DropDoubles(Face& face) {
    // Going backwards keeps the indices still to come valid after an erase. The last corner is
    // compared with the first, and one corner is left even if all coincide. Coordinates and
    // directions lose the same entry, or they would slip against the points; unpainted faces have
    // no directions to drop.
    for (std::size_t i = face.points.size(); i-- > 0 && face.points.size() > 1;) {
        std::size_t const next = (i + 1) % face.points.size();
        if (Length(face.points[i] - face.points[next]) > 1e-3) continue;
        face.points.erase(face.points.begin() + static_cast<std::ptrdiff_t>(i));
        auto const drop = [i](auto& corners) {
            if (!corners.empty()) corners.erase(corners.begin() + static_cast<std::ptrdiff_t>(i));
        };
        drop(face.uvs), drop(face.outward);
    }
}

// Measures how far each corner is from the plane that Inward gives, with .02 feet allowed. Three
// corners always pass, which ends the recursion in AddFacing.
bool IsPlanar(std::vector<Vec> const& points) {
    Vec const normal = Unit(Inward(points));
    return std::ranges::all_of(
        points, [&](Vec point) { return std::abs(Dot(point - points.front(), normal)) < .02; });
}

// Adds nothing if fewer than three distinct corners are left, and several faces if the polygon is
// bent, so callers can't count on exactly one.
void AddFacing(std::vector<Face>& faces, Face face, Vec outward) {
    DropDoubles(face);
    if (face.points.size() < 3) return;
    if (!IsPlanar(face.points)) {
        // A fan around the first corner: five corners give the triangles 0 1 2, 0 2 3 and 0 3 4.
        // Each takes its own coordinates and directions along and is checked for doubles and
        // winding by itself.
        for (std::size_t i = 2; i < face.points.size(); ++i) {
            Face part = face;
            part.points = {face.points[0], face.points[i - 1], face.points[i]};
            auto const pick = [i](auto& corners, auto const& all) {
                if (!all.empty()) corners = {all[0], all[i - 1], all[i]};
            };
            pick(part.uvs, face.uvs), pick(part.outward, face.outward);
            AddFacing(faces, std::move(part), outward);
        }
        return;
    }
    // The corners run the wrong way round when the plane points to the side that is seen. All
    // three lists are reversed together, so each corner keeps its coordinates. Callers may
    // therefore give corners in either direction.
    if (Dot(Inward(face.points), outward) > 0) {
        std::ranges::reverse(face.points);
        std::ranges::reverse(face.uvs);
        std::ranges::reverse(face.outward);
    }
    face.flags |= FaceFlag::kDrawable;
    faces.push_back(std::move(face));
}

}  // namespace

double Dot(Vec a, Vec b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
Vec Cross(Vec a, Vec b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
double Length(Vec a) {
    return std::sqrt(Dot(a, a));
}
Vec Unit(Vec a) {
    // The small addend avoids a division by zero: a vector of no length stays zero.
    return 1 / (Length(a) + 1e-9) * a;
}
Vec Turned(Vec a, double degrees) {
    double const angle = degrees * kTurn / 360, cosine = std::cos(angle), sine = std::sin(angle);
    // At 90 degrees a front towards -z comes to look towards -x, and +x goes to -z.
    return {a.x * cosine + a.z * sine, a.y, a.z * cosine - a.x * sine};
}

void Model::Polygon(std::vector<Vec> points, Paint paint, Vec outward) {
    // This has to come before the points are moved away, since it needs their number.
    std::vector const everywhere(points.size(), outward);
    Polygon(std::move(points), paint, everywhere);
}

void Model::Polygon(std::vector<Vec> points, Paint paint, std::vector<Vec> const& outward) {
    Face face{std::move(points), {}, Drawn::Painted, 0, PaintTile(paint.ramp), 0, paint, outward};
    Shade(face);
    Vec middle;
    // The sum needs no division by the count, as AddFacing looks only at the sign of its product
    // with the plane.
    for (Vec const normal : outward) middle = middle + normal;
    AddFacing(faces, std::move(face), middle);
}

void Model::Plate(Vec one, Vec other, Paint paint, double side) {
    // The corners must agree exactly in one coordinate, which picks the plane; whatever is equal
    // in neither x nor y is taken as upright across z. The sign of `side` picks the direction
    // along that axis.
    if (one.x == other.x) {
        Polygon({one, {one.x, other.y, one.z}, other, {one.x, one.y, other.z}}, paint, Vec{side, 0, 0});
    } else if (one.y == other.y) {
        Polygon({one, {other.x, one.y, one.z}, other, {one.x, one.y, other.z}}, paint, Vec{0, side, 0});
    } else {
        Polygon({one, {other.x, one.y, one.z}, other, {one.x, other.y, one.z}}, paint, Vec{0, 0, side});
    }
}

void Model::FlatPolygon(std::vector<Vec> points, Ramp ramp, Vec outward) {
    // Unused coordinates are still filled with zeros, one for each corner, because ToEngine reads
    // them for every face.
    std::vector<Uv> const none(points.size());
    AddFacing(faces,
              {std::move(points), none, Drawn::Flat, FaceFlag::kFlat, tarmavox::kNoTexture, Entry(ramp, 7)},
              outward);
}

void Model::TiledPolygon(std::vector<Vec> points, std::vector<Uv> uvs, tarmavox::TextureId tile,
                         Vec outward) {
    AddFacing(faces, {std::move(points), std::move(uvs), Drawn::Tiled, 0, tile}, outward);
}

void Model::TexturedPolygon(std::vector<Vec> points, std::vector<Uv> uvs, TextureNumber number, Vec outward) {
    AddFacing(faces, {std::move(points), std::move(uvs), Drawn::Textured, 0, IdOf(number)}, outward);
}

void Model::RecolouringPolygon(std::vector<Vec> points, TextureNumber table, Vec outward) {
    std::vector<Uv> const none(points.size());
    AddFacing(faces, {std::move(points), none, Drawn::Recolours, 0, IdOf(table)}, outward);
}

void Model::LightPool(std::vector<Vec> points) {
    RecolouringPolygon(std::move(points), TextureNumber::Lamplight, {0, 1, 0});
    // Only the face added last is hidden, so the points must form one flat polygon with at least
    // three distinct corners.
    faces.back().flags |= FaceFlag::kHidden;
}

void Model::Floor(double left, double front, double right, double back, double y, Soil soil) {
    std::vector<Vec> const points{{left, y, back}, {right, y, back}, {right, y, front}, {left, y, front}};
    std::vector<Uv> uvs;
    // One texture covers 16 feet, counted from the back left corner: a floor 40 feet wide runs
    // from 0 to 2.5.
    for (Vec const point : points) uvs.push_back({(point.x - left) / 16, (back - point.z) / 16});
    TiledPolygon(points, uvs, TileOf(soil), {0, 1, 0});
}

void Model::Poster(Vec left, Vec right, double height, TextureNumber number) {
    Vec const up{0, height, 0};
    // The last argument is the way from left to right, turned a quarter towards the viewer: with
    // left at x = -5 and right at x = 5 it is (0, 0, -10), the front.
    TexturedPolygon({left + up, right + up, right, left}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, number,
                    {right.z - left.z, 0, left.x - right.x});
}

void Model::Sprite(Vec foot, double width, double height, TextureNumber number, Drawn drawn) {
    Vec const centre = foot + Vec{0, height / 2, 0};
    // Two points describe the picture: its centre, and its centre plus half the width and height.
    // Put relies on this order.
    faces.push_back({{centre, centre + Vec{width / 2, height / 2, 0}},
                     {{0, 0}, {1, 1}},
                     drawn,
                     FaceFlag::kDrawable | FaceFlag::kSprite,
                     IdOf(number)});
}

void Model::Line(Vec start, Vec end, std::uint8_t colour) {
    faces.push_back({{start, end},
                     {{}, {}},
                     Drawn::Line,
                     FaceFlag::kDrawable | FaceFlag::kLine,
                     tarmavox::kNoTexture,
                     colour});
}

void Model::Spark(Vec start, Vec end) {
    Line(start, end, kFirstSparkRow);
    faces.back().drawn = Drawn::Flashes;
}

void Model::BlinkingLamp(Vec at, std::uint8_t colour) {
    faces.push_back(
        {{at}, {{}}, Drawn::Blinks, FaceFlag::kDrawable | FaceFlag::kPoint, tarmavox::kNoTexture, colour});
}

// `low` must be the smaller corner on each axis, since the sides are fixed here. The underside
// depends on the height within this model; raising the box later with Put doesn't add one.
void Model::Box(Vec low, Vec high, Paint paint) {
    Plate(low, {high.x, high.y, low.z}, paint, -1);
    Plate({low.x, low.y, high.z}, high, paint, 1);
    Plate(low, {low.x, high.y, high.z}, paint, -1);
    Plate({high.x, low.y, low.z}, high, paint, 1);
    Plate({low.x, high.y, low.z}, high, paint, 1);
    // Only what hangs higher than a driver's eye is seen from below.
    if (low.y > 4) Plate(low, {high.x, low.y, high.z}, paint, -1);
}

void Model::LongBox(Vec low, Vec high, Paint paint) {
    constexpr double longest = 16;
    bool const alongX = high.x - low.x > high.z - low.z;
    double const length = alongX ? high.x - low.x : high.z - low.z;
    // A length of 40 gives three pieces of 13.3 feet. At least one is made, so that the division
    // below has a divisor.
    int const parts = std::max(1, static_cast<int>(std::ceil(length / longest)));
    Vec const step = length / parts * (alongX ? Vec{1, 0, 0} : Vec{0, 0, 1});
    for (int part = 0; part < parts; ++part) {
        Vec const from = low + part * step;
        Vec const to{alongX ? from.x + step.x : high.x, high.y, alongX ? high.z : from.z + step.z};
        Plate({from.x, to.y, from.z}, to, paint, 1);
        // Sides along the length are drawn for each piece, the two ends only at the first and the
        // last, so nothing is painted between pieces. There is no underside.
        if (alongX || part == 0) Plate(from, {to.x, to.y, from.z}, paint, -1);
        if (alongX || part == parts - 1) Plate({from.x, from.y, to.z}, to, paint, 1);
        if (!alongX || part == 0) Plate(from, {from.x, to.y, to.z}, paint, -1);
        if (!alongX || part == parts - 1) Plate({to.x, from.y, from.z}, to, paint, 1);
    }
}

void Model::Tube(Vec start, Vec end, double radius, Paint paint, double endRadius, int sides) {
    Vec const along = Unit(end - start);
    // The helper axis must not be parallel to the tube, or the cross product would vanish; a steep
    // tube therefore takes x instead of y.
    Vec const across = Unit(Cross(along, std::abs(along.y) > .9 ? Vec{1, 0, 0} : Vec{0, 1, 0}));
    Vec const aside = Cross(along, across);
    std::vector<Vec> near, far, looks;
    // One corner more than there are sides: the last repeats the first, so the loop below closes
    // the ring without wrapping round. The repeat is removed before the ends are made.
    for (int side = 0; side <= sides; ++side) {
        double const angle = kTurn * side / sides;
        looks.push_back(std::cos(angle) * across + std::sin(angle) * aside);
        near.push_back(start + radius * looks.back());
        far.push_back(end + endRadius * looks.back());
    }
    for (std::size_t side = 0; side + 1 < looks.size(); ++side) {
        std::size_t const next = side + 1;
        Polygon({near[side], near[next], far[next], far[side]}, paint,
                std::vector{looks[side], looks[next], looks[next], looks[side]});
    }
    near.pop_back(), far.pop_back();
    Polygon(near, paint, -1 * along);
    // A cone's tip needs no end face; at radius 0 its side faces have already become triangles in
    // DropDoubles.
    if (endRadius > .05) Polygon(far, paint, along);
}

void Model::Lathe(Vec foot, Outline const& outline, Paint paint, int sides) {
    for (std::size_t ring = 0; ring + 1 < outline.size(); ++ring) {
        auto const [radius, low] = outline[ring];
        auto const [nextRadius, high] = outline[ring + 1];
        // How far the surface looks up for each foot it looks out. From radius 2 to radius 1 over
        // two feet of height it is .5; a body that widens upwards gets a negative value and looks
        // down. The outline is expected to run from bottom to top.
        double const rise = (radius - nextRadius) / (high - low + 1e-9);
        // A flat lid is one face.
        if (high - low < .2 && (radius == 0 || nextRadius == 0)) {
            // The lid lies at the upper height. Radius 3 followed by 0 closes the top and looks
            // up; 0 followed by 3 closes the bottom and looks down.
            std::vector<Vec> lid;
            double const reach = std::max(radius, nextRadius);
            for (int side = 0; side < sides; ++side) {
                double const angle = kTurn * side / sides;
                lid.push_back(foot + Vec{reach * std::cos(angle), high, reach * std::sin(angle)});
            }
            Polygon(lid, paint, Vec{0, radius > nextRadius ? 1. : -1., 0});
            continue;
        }
        for (int side = 0; side < sides; ++side) {
            double const one = kTurn * side / sides, other = kTurn * (side + 1) / sides;
            auto const at = [&](double angle, double reach, double height) {
                return foot + Vec{reach * std::cos(angle), height, reach * std::sin(angle)};
            };
            Vec const looksOne{std::cos(one), rise, std::sin(one)},
                looksOther{std::cos(other), rise, std::sin(other)};
            Polygon({at(one, radius, low), at(other, radius, low), at(other, nextRadius, high),
                     at(one, nextRadius, high)},
                    paint, std::vector{looksOne, looksOther, looksOther, looksOne});
        }
    }
}

void Model::Put(Model const& other, Vec at, double turn) {
    for (Face face : other.faces) {
        // The second point of a sprite only gives its size.
        Vec const size = face.flags & FaceFlag::kSprite ? face.points[1] - face.points[0] : Vec{};
        // The turn goes about the other model's own origin, before the move. Neither changes the
        // winding, so AddFacing isn't needed again.
        for (Vec& point : face.points) point = Turned(point, turn) + at;
        if (face.flags & FaceFlag::kSprite) face.points[1] = face.points[0] + size;
        // A front towards -z with light .61 looks towards -x after 90 degrees and drops to .47.
        // Without a turn the old coordinates still hold.
        if (face.paint && turn != 0) {
            for (Vec& outward : face.outward) outward = Turned(outward, turn);
            Shade(face);
        }
        faces.push_back(std::move(face));
    }
}

Model Model::TurnedBy(double degrees) const {
    Model turned;
    // Filling a new model matters: Put adds to its own list while it walks the other's, so the two
    // must be different models.
    turned.Put(*this, {}, degrees);
    return turned;
}

}  // namespace content
