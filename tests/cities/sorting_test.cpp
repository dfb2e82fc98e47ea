// Faces are painted from the farthest to the nearest, each as a whole. Whether a building's faces are cut so
// that this works shows only beside a picture that knows the depth of every pixel.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <numbers>

#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/engine/scene.h"
#include "game/engine/view.h"
#include "game/formats/tile_codes.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

// Paints each building twice and counts the pixels that differ: once with the game's renderer,
// which sorts whole faces, and once with a plain picture that keeps a depth for each pixel. Make
// gives the faces of a model flat colours, so a colour in either picture tells which face is seen.
// WrongPixels uses one camera for both pictures and forgives edges that lie a pixel aside. The
// test walks round each building and allows a small share of wrong pixels.
constexpr int kWidth = 160, kHeight = 120;

struct Point {
    double x, y, z;
};

class DepthPicture {
public:
    // The corners are seen from the camera: x to the right, y up, z forward.
    void Draw(std::span<Point const> corners, std::uint8_t colour) {
        // Splits the face into a fan from its first corner: four corners give 0, 1, 2 and 0, 2, 3.
        // This holds for convex faces, and fewer than three corners draw nothing.
        for (std::size_t i = 2; i < corners.size(); ++i)
            Triangle(corners[0], corners[i - 1], corners[i], colour);
    }
    int At(int x, int y) const { return colours_[y * kWidth + x]; }

private:
    // Gives a half-open range of pixels kept inside the picture: places from 3.2 to 7.9 become 3
    // and 8.
    static std::pair<int, int> Span(std::initializer_list<double> places, int size) {
        return {std::clamp(static_cast<int>(std::min(places)), 0, size),
                std::clamp(static_cast<int>(std::max(places)) + 1, 0, size)};
    }

    void Triangle(Point const& a, Point const& b, Point const& c, std::uint8_t colour) {
        // One focal length serves both axes because the fixture sets the pixel aspect to one.
        double const focal = View().focalX / 4096.0;
        std::array<Point, 3> p{a, b, c};
        // Depth is stored as 1 / z, which changes evenly across the screen and can be mixed
        // linearly. Nothing is clipped, so corners have to lie in front of the camera.
        for (Point& point : p)
            point = {kWidth / 2 + point.x * focal / point.z, kHeight / 2 - point.y * focal / point.z,
                     1 / point.z};
        double const area = (p[1].x - p[0].x) * (p[2].y - p[0].y) - (p[1].y - p[0].y) * (p[2].x - p[0].x);
        if (area <= 1e-9) return;  // seen from behind
        auto const [left, right] = Span({p[0].x, p[1].x, p[2].x}, kWidth);
        auto const [top, bottom] = Span({p[0].y, p[1].y, p[2].y}, kHeight);
        for (int y = top; y < bottom; ++y) {
            for (int x = left; x < right; ++x) {
                // The part of the triangle's area that lies opposite one corner, measured from the
                // pixel's centre. It is that corner's weight, and it is negative outside the edge.
                auto const share = [&](Point const& one, Point const& other) {
                    return ((one.x - x - .5) * (other.y - y - .5) - (other.x - x - .5) * (one.y - y - .5)) /
                           area;
                };
                double const first = share(p[1], p[2]), second = share(p[2], p[0]),
                             third = 1 - first - second;
                double const nearness = first * p[0].z + second * p[1].z + third * p[2].z;
                double& there = nearness_[y * kWidth + x];
                // Of faces in one plane the last one counts.
                if (first < 0 || second < 0 || third < 0 || nearness < there * .998) continue;
                // Keeps the greater value. If a face that is slightly farther could lower it, a
                // row of such faces would move the depth back bit by bit.
                there = std::max(there, nearness);
                colours_[y * kWidth + x] = colour;
            }
        }
    }

    std::array<std::uint8_t, kWidth * kHeight> colours_{};
    // Zero stands for infinitely far, so the first face at a pixel is accepted.
    std::array<double, kWidth * kHeight> nearness_{};
};

class SortingTest : public testing::Test {
protected:
    SortingTest() {
        InitRenderView();
        SetPixelAspect(1_fx);
        SetViewport({.width = kWidth, .height = kHeight, .rowPitch = kWidth, .rows = kHeight});
        SetupViewFrustum();
        // The renderer writes straight into painted_, so the array must stay where it is. Clearing
        // it later by assignment keeps the address.
        SetFrameBuffer(painted_.data());
    }

    // Every face in a colour of its own.
    static ObjectPtr Make(int id) {
        ObjectPtr object =
            CreateObject(content::ToEngine(content::AllModels().Make(id), static_cast<std::uint32_t>(id)));
        int number = 0;
        for (VRFace& face : object->faces) {
            constexpr auto kNoSurface = FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint;
            // Sprites, lines, points and remap polygons are hidden, and both pictures then skip
            // them.
            face.Show(!(face.flags & kNoSurface) && face.polygonType != kRemapPolygon);
            face.polygonType = kFlatPolygon;
            // Colours run from 1 to 251 and start again after that, so 0 is left to mean that
            // nothing was painted.
            face.colour = 1 + ++number % 251;
        }
        return object;
    }

    // The pixels that show something else than the nearest face.
    int WrongPixels(VRObject& object, Vector3 const& eye, Matrix4 const& turn) {
        CellObject link{nullptr, &object};
        CityCell cell;
        cell.objects = &link;
        cell.visitCounter = 1;
        painted_ = {};
        SetCamera(eye, MatrixCopyMoveLocal(turn, -eye));
        SceneTile const tile{.cell = &cell, .row = -1};
        RenderScene({&tile, 1});

        DepthPicture exact;
        std::vector<Point> corners;
        for (VRFace const& face : object.faces) {
            if (face.IsHidden()) continue;
            corners.clear();
            for (int i = 0; i < face.vertexCount; ++i) {
                // Subtracts the eye and then turns, the same order as in the camera matrix above.
                // Otherwise the two pictures would not cover each other.
                Vector3 const seen = TransformDirection(object.vertices[face.vertices[i]] - eye, turn);
                corners.push_back({seen.x.ToDouble(), seen.y.ToDouble(), seen.z.ToDouble()});
            }
            exact.Draw(corners, static_cast<std::uint8_t>(face.colour));
        }
        int wrong = 0;
        for (int y = 1; y + 1 < kHeight; ++y) {
            for (int x = 1; x + 1 < kWidth; ++x) {
                // Pixels where the exact picture is empty do not count. The border is left out
                // because IsNear looks one pixel to each side.
                wrong += exact.At(x, y) != 0 && !IsNear(exact, x, y);
            }
        }
        return wrong;
    }

private:
    // Edges may lie a pixel aside.
    bool IsNear(DepthPicture const& exact, int x, int y) const {
        for (int below = -1; below <= 1; ++below) {
            for (int right = -1; right <= 1; ++right) {
                if (exact.At(x + right, y + below) == painted_[y * kWidth + x]) return true;
            }
        }
        return false;
    }

    std::array<std::uint8_t, kWidth * kHeight> painted_{};
};

TEST_F(SortingTest, NothingShinesThroughABuilding) {
    for (int code = kFirstBuildingCode; code < 256; ++code) {
        ObjectPtr const building = Make(BuildingModelFor(code));
        // The distance grows with the footprint to keep the eye outside the walls: 86 units for a
        // footprint of 1, 178 for 3.
        double const away = 46 * GetTileFootprint(code) + 40;
        for (int heading = 200; heading < 3600; heading += 450) {
            double const angle = heading * std::numbers::pi / 1800;
            // The eye stands opposite to the heading, so it looks at the model's origin from eight
            // sides.
            Vector3 const eye{Fixed::FromDouble(-away * std::sin(angle)), 12_fx,
                              Fixed::FromDouble(-away * std::cos(angle))};
            Matrix4 const turn = MakeRotationMatrix(Fixed::FromInt(heading), Angle(), Angle());
            // The limit is a twentieth of the picture, 960 of 19200 pixels.
            EXPECT_LT(WrongPixels(*building, eye, turn), kWidth * kHeight / 20)
                << "code " << code << " heading " << heading;
        }
    }
}

}  // namespace
}  // namespace tarmavox
