/*
 * Draws the faces of models into a picture of palette numbers, with a depth for each pixel to
 * decide what hides what. Draw sends corners through Project, then hands dots and lines to Plot,
 * and sprites and polygons to Polygon, which takes colours from Texel. The camera has to be set
 * before Draw, because pixels are final once their model is drawn. At nearly equal depths the
 * later face wins, so the order of calls matters too.
 */
#include "content/sheet/view.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace content {
namespace {

constexpr double kNear = 1;

double Real(tarmavox::Fixed value) {
    return value.ToDouble();
}

}  // namespace

// Only a reference to the textures is kept, so they must outlive the view. The depths start at
// 1e9, behind whatever a scene holds, so the first plot on a pixel succeeds.
View::View(std::vector<tarmavox::TextureFilePicture> const& textures, int width, int height,
           std::uint8_t background)
    : textures_(textures),
      picture_(BlankPicture(width, height, background)),
      depth_(static_cast<std::size_t>(width) * height, 1e9) {}

View::Corner View::Project(double x, double y, double z) const {
    double const heading = camera_.heading * std::numbers::pi / 180,
                 pitch = camera_.pitch * std::numbers::pi / 180;
    x -= camera_.x, y -= camera_.y, z -= camera_.z;
    double const right = x * std::cos(heading) - z * std::sin(heading),
                 ahead = x * std::sin(heading) + z * std::cos(heading);
    // The tilt follows the turn, so the heading always turns about the upright axis. With a
    // positive pitch, up grows with the distance: the camera looks down.
    double const up = y * std::cos(pitch) + ahead * std::sin(pitch),
                 depth = ahead * std::cos(pitch) - y * std::sin(pitch);
    double const scale = camera_.isFlat ? camera_.scale : camera_.scale / std::max(depth, kNear);
    return {picture_.width / 2. + right * scale, picture_.height / 2. - up * scale, depth, 0, 0};
}

void View::Plot(int x, int y, double depth, std::uint8_t colour, double closer) {
    if (x < 0 || y < 0 || x >= picture_.width || y >= picture_.height) return;
    double& there = depth_[static_cast<std::size_t>(y) * picture_.width + x];
    // The allowance counts in the test only, and the true depth is stored: with .03, a pixel at
    // 50.02 still replaces one at 50.
    if (depth - closer > there) return;
    there = depth;
    picture_.At(x, y) = colour;
}

int View::Texel(tarmavox::ModelFace const& face, double normalZ, double u, double v) const {
    int page = tarmavox::TexturePage(face.texture), number = tarmavox::TextureNumber(face.texture);
    if (page == 0) {
        auto const& image = textures_[static_cast<std::size_t>(number)];
        auto const column =
            std::clamp<int>(static_cast<int>(u * image.width), 0, static_cast<int>(image.width) - 1);
        auto const row =
            std::clamp<int>(static_cast<int>(v * image.height), 0, static_cast<int>(image.height) - 1);
        return image.texels[static_cast<std::size_t>(row) * image.width + column];
    }
    // Normals point into the body: the sun shines on what looks to -z.
    int const set = page == 2 ? 0 : page - 38;
    // Pages 2, 39 and 40 are sets 0, 1 and 2. Type 18 keeps its page when normalZ is positive and
    // moves to 56, 57 or 58 when it is negative; the rest take 34, 35 or 36.
    if (face.polygonType != 18 || normalZ == 0)
        page = 34 + set;
    else if (normalZ < 0)
        page = 56 + set;
    int const column = static_cast<int>(std::floor(u * 32)) & 31,
              row = static_cast<int>(std::floor(v * 32)) & 31;
    // Eight tiles of 32 texels fill a row of the page, so number 10 starts at column 64, row 32.
    // The mask above repeats a tile: u = 1.25 gives column 40 & 31 = 8.
    return textures_[static_cast<std::size_t>(page)]
        .texels[static_cast<std::size_t>((number / 8 * 32 + row) * 256 + number % 8 * 32 + column)];
}

// Cuts the polygon into a fan of triangles around corner 0, which fits convex outlines. The area
// is positive for corners that run clockwise on the screen, where y grows downwards.
void View::Polygon(std::vector<Corner> const& corners, tarmavox::ModelFace const& face, double normalZ) {
    for (std::size_t third = 2; third < corners.size(); ++third) {
        Corner const &a = corners[0], &b = corners[third - 1], &c = corners[third];
        double const area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
        if (area <= 0) continue;  // seen from behind
        int const left = std::max(0, static_cast<int>(std::min({a.x, b.x, c.x}))),
                  right = std::min(picture_.width - 1, static_cast<int>(std::max({a.x, b.x, c.x})) + 1);
        int const top = std::max(0, static_cast<int>(std::min({a.y, b.y, c.y}))),
                  bottom = std::min(picture_.height - 1, static_cast<int>(std::max({a.y, b.y, c.y})) + 1);
        for (int y = top; y <= bottom; ++y) {
            for (int x = left; x <= right; ++x) {
                double const px = x + .5, py = y + .5;
                double wa = ((b.x - px) * (c.y - py) - (c.x - px) * (b.y - py)) / area;
                double wb = ((c.x - px) * (a.y - py) - (a.x - px) * (c.y - py)) / area;
                double wc = 1 - wa - wb;
                if (wa < -1e-9 || wb < -1e-9 || wc < -1e-9) continue;
                if (!camera_.isFlat) {
                    // Equal steps on the screen are not equal steps in depth. Halfway between
                    // corners at depths 10 and 30, the weights .5 and .5 become .75 and .25, and
                    // the depth is 15, not 20.
                    wa /= a.depth, wb /= b.depth, wc /= c.depth;
                    double const sum = wa + wb + wc;
                    wa /= sum, wb /= sum, wc /= sum;
                }
                double const depth = wa * a.depth + wb * b.depth + wc * c.depth;
                if (face.polygonType == 11) {
                    // This texture is a table from old colour to new. It changes the pixel that is
                    // already there, so whatever should show through must be drawn earlier; the
                    // stored depth stays as it was.
                    auto const& table = textures_[face.texture];
                    if (depth - .6 <= depth_[static_cast<std::size_t>(y) * picture_.width + x])
                        picture_.At(x, y) = table.texels[picture_.At(x, y)];
                    continue;
                }
                int const texel = face.texture == tarmavox::kNoTexture
                                      ? face.colour
                                      : Texel(face, normalZ, wa * a.u + wb * b.u + wc * c.u,
                                              wa * a.v + wb * b.v + wc * c.v);
                if (texel != kHole || !(face.flags & tarmavox::FaceFlag::kSprite))
                    Plot(x, y, depth, static_cast<std::uint8_t>(texel), .03);
            }
        }
    }
}

void View::Draw(tarmavox::Model const& model, double x, double y, double z) {
    for (tarmavox::ModelFace const& face : model.faces) {
        std::vector<Corner> corners;
        bool behind = false;
        for (tarmavox::ModelCorner const& corner : face.corners) {
            tarmavox::Vector3 const& vertex = model.vertices[corner.vertex];
            Corner projected = Project(Real(vertex.x) + x, Real(vertex.y) + y, Real(vertex.z) + z);
            projected.u = Real(corner.texture.u), projected.v = Real(corner.texture.v);
            behind |= !camera_.isFlat && projected.depth < kNear;
            corners.push_back(projected);
        }
        // Faces are not cut at the near limit: one corner closer than kNear drops the whole face.
        if (behind) continue;
        if (face.flags & tarmavox::FaceFlag::kSprite) {
            // Corner 0 is the centre, and corner 1 gives half the width and height, measured in
            // the model's x and y, so the sprite faces any camera. At 10 pixels a foot, a corner 2
            // feet across and 3 up makes 40 by 60 pixels. Both differences need the same sign, or
            // Polygon takes it for a back.
            auto const& first = model.vertices[face.corners[0].vertex];
            auto const& second = model.vertices[face.corners[1].vertex];
            double const scale = camera_.isFlat ? camera_.scale : camera_.scale / corners[0].depth;
            double const width = Real(second.x - first.x) * scale, height = Real(second.y - first.y) * scale;
            Corner const centre = corners[0];
            auto const at = [&](double across, double down) {
                return Corner{centre.x + across * width, centre.y + down * height, centre.depth,
                              across > 0 ? 1. : 0., down > 0 ? 1. : 0.};
            };
            Polygon({at(-1, -1), at(1, -1), at(1, 1), at(-1, 1)}, face, 1);
        } else if (corners.size() == 1) {
            for (int dot = 0; dot < 4; ++dot)
                Plot(static_cast<int>(corners[0].x) + dot % 2, static_cast<int>(corners[0].y) + dot / 2,
                     corners[0].depth, static_cast<std::uint8_t>(face.colour), .5);
        } else if (corners.size() == 2) {
            // One step more than the longer side leaves no gaps and never divides by zero. Lines
            // of 4000 steps or more are skipped whole.
            int const steps = 1 + static_cast<int>(std::max(std::abs(corners[1].x - corners[0].x),
                                                            std::abs(corners[1].y - corners[0].y)));
            for (int step = 0; step <= steps && steps < 4000; ++step) {
                double const part = static_cast<double>(step) / steps;
                auto const mix = [&](double one, double other) { return one + part * (other - one); };
                Plot(static_cast<int>(mix(corners[0].x, corners[1].x)),
                     static_cast<int>(mix(corners[0].y, corners[1].y)),
                     mix(corners[0].depth, corners[1].depth), static_cast<std::uint8_t>(face.colour), .2);
            }
        } else {
            tarmavox::Vector3 const &a = model.vertices[face.corners[0].vertex],
                                    &b = model.vertices[face.corners[1].vertex],
                                    &c = model.vertices[face.corners.back().vertex];
            // Taken from the model's own corners, not the projected ones, so the light stays put
            // when the camera turns. Tiny values become 0, which Texel treats as neither side.
            double const normalZ = Real(c.x - a.x) * Real(b.y - a.y) - Real(c.y - a.y) * Real(b.x - a.x);
            Polygon(corners, face, std::abs(normalZ) < 1e-3 ? 0 : normalZ);
        }
    }
}

}  // namespace content
