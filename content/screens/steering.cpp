#include "content/screens/steering.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/screens/canvas.h"
#include "game/catalogue/dash_layout.h"

namespace content {
namespace {

using tarmavox::Point;

constexpr double kDegree = std::numbers::pi / 180;
constexpr int kScreenHeight = 480;

struct Wheel {
    int carClass;
    double x, y;  // its middle on the screen
    double radius;
    double flatness;   // its height as a part of its width: lorries have flat ones
    double thickness;  // half of the rim's
    int spokes;
    Ramp rim, hub;
    double rimShade, hubShade, hubRadius;
    int width;         // of the picture
    double grip = 27;  // degrees above the middle at which the hands hold it
};
constexpr Wheel kWheels[]{{1, 158, 484, 173, 1.12, 8, 2, Ramp::Concrete, Ramp::Teal, 11, 8, 36, 400, 10},
                          {2, 215, 492, 112, 1, 11, 3, Ramp::Asphalt, Ramp::Yellow, 2.4, 9, 26, 420},
                          {3, 250, 462, 150, .48, 9, 2, Ramp::Asphalt, Ramp::Asphalt, 3, 6, 46, 400},
                          {4, 288, 474, 128, .55, 7, 3, Ramp::Concrete, Ramp::Concrete, 12.5, 11, 34, 390},
                          {5, 183, 452, 156, 1, 11.5, 2, Ramp::Asphalt, Ramp::Red, 2.6, 6.6, 46, 410}};

struct Spot {
    double x, y;
    friend Spot operator+(Spot a, Spot b) { return {a.x + b.x, a.y + b.y}; }
    friend Spot operator*(double factor, Spot a) { return {factor * a.x, factor * a.y}; }
};

class WheelPainter {
public:
    WheelPainter(Canvas& canvas, Wheel const& wheel, Point corner, int degrees)
        : canvas_(canvas),
          wheel_(wheel),
          middle_{wheel.x - corner.x, wheel.y - corner.y},
          degrees_(degrees) {}

    void Draw() {
        Spokes();
        Rim();
        Hub();
        // The hands go along a little and then let the wheel slip.
        double const along = std::clamp(degrees_, -24, 24);
        Hand(180 - wheel_.grip - along);
        Hand(wheel_.grip - along);
    }

private:
    // A place on the wheel, as a part of its radius and an angle that stays on the screen.
    Spot At(double part, double degrees) const {
        double const reach = part * wheel_.radius;
        return {middle_.x + reach * std::cos(degrees * kDegree),
                middle_.y - reach * wheel_.flatness * std::sin(degrees * kDegree)};
    }

    void Spokes() {
        for (int spoke = 0; spoke < wheel_.spokes; ++spoke) {
            double const angle = (wheel_.spokes == 3 ? 270 + 120 * spoke : 180 * spoke + 5) - degrees_;
            Spot const end = At(.98, angle);
            canvas_.Add(Capsule(middle_.x, middle_.y, end.x, end.y, 10), {Ramp::Asphalt, 9, 6, 4, .6});
            for (double const part : {.5, .66, .82}) {
                Spot const hole = At(part, angle);
                canvas_.Fill(Disc(hole.x, hole.y, 5), Ramp::Asphalt, 1);
            }
        }
    }

    void Rim() {
        Box const box{-20, -20, canvas_.Width() + 20, canvas_.Height() + 20};
        auto const distance = [this](double x, double y) {
            double const across = (x - middle_.x) / wheel_.radius,
                         down = (y - middle_.y) / (wheel_.radius * wheel_.flatness);
            double const length = std::hypot(across, down) + 1e-9;
            // The slope of the length tells how far away the rim is on a flat wheel.
            double const slope =
                std::hypot(across / wheel_.radius, down / (wheel_.radius * wheel_.flatness)) / length;
            return std::abs(length - 1) / slope - wheel_.thickness;
        };
        canvas_.Add(Shape(box, distance), {wheel_.rim, wheel_.rimShade, wheel_.thickness, 5, 0});
        // A mark where the top is when the wheels stand straight.
        Spot const from = At(1, 96 - degrees_), to = At(1, 84 - degrees_);
        canvas_.Add(Capsule(from.x, from.y, to.x, to.y, wheel_.thickness),
                    {wheel_.hub, wheel_.hubShade + 1, 9, 4, 0});
    }

    // The horn is the Face, and it turns with the wheel.
    void Hub() {
        canvas_.Add(Disc(middle_.x, middle_.y, wheel_.hubRadius), {wheel_.hub, wheel_.hubShade, 12, 3.5});
        canvas_.Face(middle_.x, middle_.y, wheel_.hubRadius * .6, 0, degrees_);
    }

    void Limb(Spot from, Spot to, double radius, Mould const& mould) {
        canvas_.Add(Capsule(from.x, from.y, to.x, to.y, radius), mould);
    }

    // A sleeve, and a glove round the rim: the palm behind it, four fingers over it, a thumb along it.
    void Hand(double degrees) {
        Spot const out{std::cos(degrees * kDegree), -std::sin(degrees * kDegree)};
        double const side = out.x < 0 ? -1 : 1;
        Spot const up{side * out.y, -side * out.x}, grip = At(1, degrees);
        Spot const wrist = grip + 14 * out + -26 * up;
        Spot const elbow{middle_.x + side * (wheel_.radius + 8), canvas_.Height() + 60.};
        Limb(wrist, elbow, 17, {Ramp::Blue, 4.8, 11, 3, 0});
        Limb(grip + 7 * out + -16 * up, grip + 7 * out + 12 * up, 17, {Ramp::Earth, 5.8, 10, 3.4});
        for (int finger = 0; finger < 4; ++finger) {
            Spot const knuckle = grip + (12 * finger - 19) * up;
            Limb(knuckle + 13 * out, knuckle + -12 * out, 6.2, {Ramp::Earth, 7.8, 5, 3.6, .5});
        }
        Spot const thumb = grip + -12 * out + 6 * up;
        Limb(thumb + -24 * up, thumb, 6.5, {Ramp::Earth, 8.2, 5, 3.6, .5});
    }

    Canvas& canvas_;
    Wheel const& wheel_;
    Spot middle_;
    int degrees_;
};

}  // namespace

std::vector<SteeringFrame> SteeringFrames() {
    std::vector<SteeringFrame> frames;
    for (Wheel const& wheel : kWheels) {
        std::string const name = tarmavox::DashLayoutOf(wheel.carClass).name;
        for (int degrees = -90; degrees <= 90; degrees += 30)
            frames.push_back({name + (degrees < 0 ? "" : "+") + std::to_string(degrees) + ".bmp",
                              wheel.carClass, degrees});
    }
    return frames;
}

Picture DrawSteeringWheel(SteeringFrame const& frame) {
    Wheel const& wheel = *std::ranges::find(kWheels, frame.carClass, &Wheel::carClass);
    Point const corner = tarmavox::DashLayoutOf(frame.carClass).steeringWheel;
    Canvas canvas(wheel.width, kScreenHeight - corner.y);
    WheelPainter(canvas, wheel, corner, frame.degrees).Draw();
    return canvas.CutOut();
}

}  // namespace content
