/*
 * Draws two loops of one second, 128 pixels square, of a person built from joints and round limbs.
 * A `Figure` is made anew for each picture from its hips; the part methods paint onto its canvas
 * in the order of the calls, and `Finish` cuts the result out. The poses are sine curves that
 * complete whole periods in the second, so the end leads into the start.
 */
#include "content/movies/figures.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/movies/roll.h"
#include "content/screens/canvas.h"

namespace content {
namespace {

constexpr int kSide = 128;
constexpr double kTurn = 2 * std::numbers::pi;

struct Joint {
    double x, y;
};
// The end of a limb that hangs down at 0 and points to the right at a quarter turn.
Joint Along(Joint from, double length, double turn) {
    // y grows downwards, so angles beyond a quarter turn point up: at .38 the end lies .68 lengths
    // to the right and .73 above.
    return {from.x + length * std::sin(turn * kTurn), from.y + length * std::cos(turn * kTurn)};
}

// Somebody made of round sticks, seen from the front or the side.
class Figure {
public:
    explicit Figure(Joint hips) : hips_(hips), shoulders_{hips.x, hips.y - 34} {}

    void Leg(double thigh, double shin, double shade) {
        // Both angles are measured from straight down, not from each other; equal values give a
        // straight leg.
        Joint const knee = Along(hips_, 20, thigh), foot = Along(knee, 20, shin);
        Limb(hips_, knee, 5, Ramp::Blue, shade);
        Limb(knee, foot, 4.4, Ramp::Blue, shade);
        Limb({foot.x - 1, foot.y + 2}, {foot.x + 6, foot.y + 2}, 3.2, Ramp::Asphalt, 2);
    }
    void Arm(double side, double upper, double lower, double shade) {
        Joint const shoulder{shoulders_.x + side, shoulders_.y + 3}, elbow = Along(shoulder, 16, upper),
                                                                     hand = Along(elbow, 15, lower);
        Limb(shoulder, elbow, 4.6, Ramp::Yellow, shade);
        Limb(elbow, hand, 3.6, Ramp::Yellow, shade);
        canvas_.Add(Disc(hand.x, hand.y, 4.4), {Ramp::Skin, 8, 4, 2});
    }
    void Trunk(double halfWidth) {
        canvas_.Add(Plate(hips_.x - halfWidth, shoulders_.y - 2, hips_.x + halfWidth, hips_.y + 4, 8),
                    {Ramp::Yellow, 10, 8, 2.5, 1});
    }
    // `look` moves eyes and cap to the side.
    void Head(double look, double nod) {
        // The head moves by .4 of `look` and the face by all of it on top, which makes the head
        // seem to turn.
        double const x = shoulders_.x + look * .4, y = shoulders_.y - 15 + nod;
        canvas_.Add(Disc(x, y, 12), {Ramp::Skin, 8.5, 8, 2});
        canvas_.Add(Common(Disc(x, y - 1, 13), Plate(x - 14, y - 16, x + 14, y - 4, 1)),
                    {Ramp::Red, 9, 5, 2.5});
        canvas_.Add(Plate(x + look - 11, y - 7, x + look + 11, y - 3, 2), {Ramp::Red, 6, 2, 1});
        for (double const eye : {-4.5, 4.5}) canvas_.Fill(Disc(x + look + eye, y + 1, 1.9), Ramp::Asphalt, 0);
        canvas_.Fill(Common(Disc(x + look, y + 4, 5), Plate(x - 20, y + 4.5, x + 20, y + 12, 0)), Ramp::Red,
                     3);
    }
    void Parcel(double x, double y) {
        Shape const box = Plate(x - 17, y - 12, x + 17, y + 12, 2);
        canvas_.Add(box, {Ramp::Earth, 10, 4, 2, 1});
        canvas_.Fill(Plate(x - 3, y - 12, x + 3, y + 12, 0), Ramp::Red, 9);
        canvas_.Fill(Plate(x - 17, y - 3, x + 17, y + 2, 0), Ramp::Red, 8);
    }
    Joint Shoulders() const { return shoulders_; }

    // What no part covers is a hole.
    Picture Finish() const {
        Picture picture = canvas_.CutOut();
        std::ranges::replace(picture.texels, kOpen, kHole);
        // Skin takes in the palest reds, which are no skin any more at night.
        for (int const shade : {14, 15})
            std::ranges::replace(picture.texels, Entry(Ramp::Red, shade), Entry(Ramp::Skin, shade - 6));
        return picture;
    }

private:
    void Limb(Joint from, Joint to, double radius, Ramp ramp, double shade) {
        canvas_.Add(Capsule(from.x, from.y, to.x, to.y, radius), {ramp, shade, radius, 2.2, .5});
    }

    Canvas canvas_{kSide, kSide};
    Joint hips_, shoulders_;
};

}  // namespace

Film WavingFigure() {
    return OneScene(Roll(Scene::Kind::Drawn, 1, [](double second) {
        // Two waves and, because `abs` folds the sine, two hops a second; both are 0 at the start
        // and the end.
        double const wave = std::sin(kTurn * 2 * second), hop = std::abs(std::sin(kTurn * second));
        Figure figure({kSide / 2., 80 - 7 * hop});
        figure.Leg(-.03 - .04 * hop, -.01 + .08 * hop, 7);
        figure.Leg(.03 + .04 * hop, .01 - .02 * hop, 7);
        figure.Trunk(12);
        figure.Arm(-13, -.38 + .04 * wave, -.46 + .08 * wave, 9.5);
        figure.Arm(13, .38 + .04 * wave, .46 + .08 * wave, 8);
        figure.Head(1.5 * wave, 0);
        return figure.Finish();
    }));
}

Film WalkingFigure() {
    return OneScene(Roll(Scene::Kind::Drawn, 1, [](double second) {
        double const stride = std::sin(kTurn * second), lift = std::cos(kTurn * second);
        // The body stands highest as the legs pass each other and lowest at the widest step, and
        // left of the middle to leave room for the parcel.
        Figure figure({kSide / 2. - 8, 81 - 2.5 * std::abs(lift)});
        // The shin bends back only while its leg swings forward: this one when `lift` is negative,
        // the other when it is positive. Otherwise the leg is straight.
        figure.Leg(-.085 * stride, -.085 * stride - .1 * std::max(0., -lift), 5);
        figure.Leg(.085 * stride, .085 * stride - .1 * std::max(0., lift), 7.5);
        figure.Trunk(9);
        figure.Head(4, std::abs(stride));
        Joint const chest = figure.Shoulders();
        figure.Parcel(chest.x + 23, chest.y + 19);
        // Painted after the parcel to lie over it. The hand ends about 22 right of the shoulders
        // and 20 below them, close to the parcel's middle at 23 and 19.
        figure.Arm(0, .08, .22, 9.5);
        return figure.Finish();
    }));
}

}  // namespace content
