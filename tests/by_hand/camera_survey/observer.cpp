/*
 * Moves the game's camera along with the car and judges what it did. Watch is for the steps that
 * count: Follow updates the camera and stores its place and tilt, the judges compare that with the
 * two sights before it, and Look examines the picture on one step in four. What they find goes
 * through Note into the figures of the current stage. After the car was put elsewhere Begin has to
 * come first, or the jump would count as a fault.
 */
#include "tests/by_hand/camera_survey/observer.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <utility>

#include "game/base/step.h"
#include "game/engine/view.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/view/city_view.h"

namespace tarmavox {
namespace {

constexpr int kLookEvery = 4;  // steps

// Rounding can push the product of two unit vectors slightly past 1, where acos gives no number,
// hence the clamp. The result is in radians.
double AngleBetween(Vector3 a, Vector3 b) {
    FixedNormalize(a);
    FixedNormalize(b);
    return std::acos(std::clamp(Dot(a, b).ToDouble(), -1.0, 1.0));
}

bool IsInTunnel(CCar const& car) {
    return IsUnderOverpass(car.Position() + Vector3{{}, 2_fx, {}}, Fixed());
}

}  // namespace

Observer::Observer(Witness& witness, CCar& car, int view, FiguresOfView& figures, std::string city,
                   std::string folder)
    : witness_(witness),
      car_(car),
      view_(view),
      figures_(figures),
      city_(std::move(city)),
      folder_(std::move(folder)) {
    camera_.SetSurroundings(&surroundings_);
    camera_.SetVehicle(&car_);
    camera_.SetView(view + 1);
}

void Observer::Begin() {
    // A hundred uncounted steps let the camera settle and fill all three sights with the new
    // place, so the first judged step sees no jump.
    for (int step = 0; step < 100; ++step) Follow();
    sinceCrest_ = sinceTunnel_ = kLongAgo;
    watched_ = unseen_ = 0;
    away_.clear();
}

void Observer::Follow() {
    camera_.Update();
    UpdateViewWindow(kStepSeconds);
    std::ranges::rotate(last_, last_.end() - 1);
    double const tilt = std::asin(-camera_.GetViewMatrix()->m[2][1].ToDouble());
    last_[0] = {camera_.GetPosition() - car_.Position(), tilt};
}

void Observer::Watch(Stage stage) {
    // Has to come first, since the judges take the front sight for the present. CountGoings in
    // turn needs watched_ before it grows.
    Follow();
    JudgeStep(stage);
    JudgeDistance(stage);
    JudgeCrest(stage);
    CountGoings(stage);
    if (watched_++ % kLookEvery == 0) Look(stage);
}

void Observer::Look(Stage stage) {
    Figures& figures = figures_[stage];
    Vector3 const eye = camera_.GetPosition();
    ++figures.pictures;
    bool const unseen = witness_.VisibleShare(car_, camera_) < 0.1;
    unseen_ = unseen ? unseen_ + kLookEvery : 0;
    figures.longestUnseen = std::max(figures.longestUnseen, unseen_);
    if (unseen) Note(stage, kUnseen);
    if (IsBlind(car_, camera_)) Note(stage, kBlind);
    if (IsInCar(car_, eye)) Note(stage, kInCar);
    if (IsInGround(eye) && IsInTunnel(car_))
        Note(stage, kBesideTunnel);
    else if (IsInGround(eye) || IsInHouse(eye))
        Note(stage, kInHouse);
}

void Observer::JudgeStep(Stage stage) {
    constexpr double kSudden = 0.1;  // change of pace, as a share of the distance
    Figures& figures = figures_[stage];
    ++figures.steps;
    Vector3 const now = last_[0].fromCar, before = last_[1].fromCar;
    Fixed const move = FixedDistance(now, before), distance = FixedLength(before);
    if (move > distance / 10) Note(stage, kBigStep);
    if (Abs(FixedLength(now) - distance) > distance / 10) Note(stage, kBigStretch);
    if (move > distance / 3) Note(stage, kLeap);
    // The last sight is two steps old: from 90 then to 59 now is a lunge, to 61 isn't.
    if (FixedLength(now) * 3 < FixedLength(last_.back().fromCar) * 2) Note(stage, kLunge);
    // Distances of 100, 80 and 64 shrink evenly, by 0.8 twice, and are no jolt; 100, 100 and 88
    // give 1 and then 0.88, which is one.
    double const share = FixedLength(now).ToDouble() / distance.ToDouble();
    double const shareBefore = distance.ToDouble() / FixedLength(last_.back().fromCar).ToDouble();
    if (std::abs(share - shareBefore) > kSudden) Note(stage, kJolt);
    figures.distances += FixedLength(now).ToDouble();
    if (AngleBetween(now, before) > M_PI / 6) Note(stage, kWhip);
    // The land's end lies below level by this angle. With the eye 20 above the car and a far clip
    // of 1000 it is 1.1 degrees; with the 23.4 of half a picture, a tilt beyond about 24.6 loses
    // the horizon.
    double const toLandsEnd = std::atan2(now.y.ToDouble(), GetFarClip().ToDouble());
    if (last_[0].tilt > std::atan(kHalfPicture) + toLandsEnd) Note(stage, kNoHorizon);
}

// In a tunnel all views are near ones, and come out of it gently.
void Observer::JudgeDistance(Stage stage) {
    constexpr int kStepsOut = 60;
    constexpr double kWreckCircle = 90;  // where it is narrowest
    sinceTunnel_ = IsInTunnel(car_) ? 0 : sinceTunnel_ + 1;
    // The count is 0 in the tunnel, so the first 59 steps outside go unjudged as well.
    if (sinceTunnel_ < kStepsOut) return;
    double const own = stage == kWreck ? kWreckCircle : FixedLength(camera_.CurrentView().offset).ToDouble();
    double const share = FixedLength(last_[0].fromCar).ToDouble() / own;
    figures_[stage].nearest = std::min(figures_[stage].nearest, share);
    if (share < 0.5) Note(stage, kNear);
}

void Observer::JudgeCrest(Stage stage) {
    constexpr int kCrestSteps = 40;
    constexpr double kTip = 6 * M_PI / 180;
    bool const isNew = stage <= kDownhill && sinceCrest_ >= kCrestSteps && IsBeforeCrest();
    // A crest opens a window of 40 steps, in which at most one tip is noted and no other crest
    // begins.
    sinceCrest_ = isNew ? 0 : sinceCrest_ + 1;
    if (isNew) ++figures_[stage].crests, hasTipped_ = false;
    if (sinceCrest_ >= kCrestSteps || hasTipped_) return;
    hasTipped_ = std::abs(last_[0].tilt - last_.back().tilt) > kTip;
    if (hasTipped_) Note(stage, kTips);
}

// Houses go and come back with the pictures, so each step needs one.
void Observer::CountGoings(Stage stage) {
    Figures& figures = figures_[stage];
    std::vector const leftOut = witness_.HousesLeftOut(car_, camera_);
    std::erase_if(away_, [&](Away& house) {
        ++house.steps;
        bool const isBack = std::ranges::find(leftOut, house.cell) == leftOut.end();
        if (isBack) figures.shortestAway = std::min(figures.shortestAway, house.steps);
        return isBack;
    });
    for (CityCell const* const cell : leftOut) {
        if (std::ranges::find(away_, cell, &Away::cell) != away_.end()) continue;
        // Houses already missing on the first watched step went at an unknown time, so they start
        // with a long absence and their return doesn't pass for a quick one.
        away_.push_back({cell, watched_ == 0 ? kStepsOfMinute : 0});
        ++figures.goings;
    }
}

// On a street, at a usual speed, where the land begins to fall.
bool Observer::IsBeforeCrest() const {
    auto const [sine, cosine] = SinCos(Fixed::FromInt(car_.heading));
    auto const landAt = [&](Fixed ahead) {
        Vector3 const place = car_.Position();
        return GetTerrainHeight(place.x + sine * ahead, place.z + cosine * ahead);
    };
    return IsStreet(CodeAt(car_.GetTile())) && IsBetween(car_.speed, 25, 58) && !car_.inReverse &&
           landAt(-30_fx) - landAt(0_fx) < 2_fx && landAt(0_fx) - landAt(30_fx) > 5_fx;
}

// Every so many of a kind leave a picture.
void Observer::Note(Stage stage, Fault fault) {
    int const count = figures_[stage].faults[fault]++;
    if (folder_.empty() || count % 10 != 0) return;
    // There may be no picture of this step yet, as JudgeStep runs before anything is drawn.
    // VisibleShare also ends by painting the car over everything, so the file shows where it is
    // even if it is hidden.
    witness_.VisibleShare(car_, camera_);
    Tile const tile = car_.GetTile();
    char name[200];
    std::snprintf(name, sizeof name, "%s/%s_%s_view%d_%s_%03d_at_%d_%d_%d.ppm", folder_.c_str(),
                  kFaultNames[fault], kStageNames[stage], view_ + 1, city_.c_str(), count, tile.x, tile.y,
                  car_.heading);
    std::ranges::replace(name, ' ', '_');
    witness_.WritePicture(name);
}

}  // namespace tarmavox
