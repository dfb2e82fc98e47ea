#include "game/engine/camera.h"

#include <algorithm>
#include <array>

#include "game/base/random.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

constexpr int kTurnTenths = 3600;
constexpr int kGlideSteps = 10;
constexpr double kShakeRange = 256;
constexpr Vector3 kRoof{0_fx, 3_fx, 0_fx};  // of a car, from its middle
constexpr Fixed kShortestPole = 16_fx, kNearPole = 30_fx;

// From the cockpit out to the farthest view and back again.
std::array<CameraView, 6> const kViews{{
    {"Cockpit", {0_fx, 4_fx, -1_fx}, ViewKind::Cockpit},
    {"Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase},
    {"Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase},
    {"Chase View", {0_fx, 150_fx, -300_fx}, ViewKind::Chase},
    {"Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase},
    {"Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase},
}};
CameraView const kTunnelView{"TunnelCam", {0_fx, 10_fx, -48_fx}, ViewKind::Chase};
// One gets into the cockpit from there, and out to there: on the way one would see the car from within.
constexpr Vector3 kBehindTail{0_fx, 18_fx, -24_fx};

int WithinTurn(int tenths) {
    return (tenths % kTurnTenths + kTurnTenths) % kTurnTenths;
}

Matrix4 CockpitTilt() {
    Matrix4 tilt = Matrix4::Identity();
    MatrixRotateX(20_fx, tilt);
    return tilt;
}

// The faster the car, the farther behind it the camera stays, but not so far that the fog takes the car.
Fixed DistanceAtSpeed(Fixed distance, CameraVehicle const& vehicle) {
    if (vehicle.TopSpeed() == 0) return distance;
    Fixed lead = Fixed::FromDouble(distance.ToDouble() / vehicle.TopSpeed() * vehicle.Speed());
    if (GetFarClip() != Fixed()) lead = Min(lead, Max(GetFarClip() * 0.7_fx - distance, Fixed()));
    return distance + lead;
}

// What changes gathers speed slowly, and ends gently.
Fixed Hasten(Fixed pace, Fixed wish, Fixed gain) {
    Fixed const fastest = (pace > Fixed()) == (wish > Fixed()) ? Abs(pace) + gain : gain;
    return Clamp(wish, -fastest, fastest);
}

double HalfTurnSine(int headingTenths) {
    return SinCos(Fixed::FromInt(headingTenths % kTurnTenths / 2)).sine.ToDouble();
}

}  // namespace

CTarmavoxCamera& GameCamera() {
    static CTarmavoxCamera camera;
    return camera;
}

CameraVehicle::~CameraVehicle() {
    if (GameCamera().Vehicle() == this) GameCamera().SetVehicle(nullptr);
}

void CTarmavoxCamera::SetVehicle(CameraVehicle* vehicle) {
    vehicle_ = vehicle;
    if (vehicle) headingTenths_ = WithinTurn(vehicle->HeadingTenths());
}

CameraView const& CTarmavoxCamera::CurrentView() const {
    return kViews[viewIndex_];
}

void CTarmavoxCamera::SetView(int index) {
    if (index != viewIndex_) glideSteps_ = kGlideSteps;
    viewIndex_ = index;
}

void CTarmavoxCamera::NextView() {
    SetView((viewIndex_ + 1) % static_cast<int>(kViews.size()));
}

bool CTarmavoxCamera::WillBeInCockpit() const {
    return vehicle_ && glideSteps_ == 0 && ChooseView().kind == ViewKind::Cockpit;
}

void CTarmavoxCamera::SetOffset(Vector3 const& offset) {
    wreckOffset_ = offset;
}

CameraView CTarmavoxCamera::ChooseView() const {
    using Situation = CameraVehicle::Situation;
    Situation const situation = vehicle_->CameraSituation();
    if (situation == Situation::Wreck) return {"DeathCam", wreckOffset_, ViewKind::Chase};
    CameraView view = CurrentView();
    if (view.kind == ViewKind::Cockpit) return view;
    if (situation == Situation::Tunnel) view = kTunnelView;
    // Backwards the car is seen from its front.
    if (vehicle_->InReverse()) view.offset.z = -view.offset.z;
    return view;
}

void CTarmavoxCamera::Update() {
    if (!vehicle_) return;
    CameraView const view = ChooseView();
    Pole const wanted = PoleOf(view);
    inCockpit_ = WillBeInCockpit();
    glideSteps_ = std::max(0, glideSteps_ - 1);
    if (inCockpit_) {
        headingTenths_ = WithinTurn(vehicle_->HeadingTenths());
        pole_ = now_ = soon_ = wanted;
        lastWanted_ = wanted.heading;
        position_ = TransformPoint(view.offset, vehicle_->CameraOrientation()) + vehicle_->CameraPosition();
    } else {
        Follow(wanted);
    }
    if (!surroundings_) return;
    Shake();
    bool const wrecked = vehicle_->CameraSituation() == CameraVehicle::Situation::Wreck;
    surroundings_->CockpitVisible(!wrecked && (inCockpit_ || view.kind == ViewKind::Chase));
}

Vector3 CTarmavoxCamera::Pole::End() const {
    auto const [up, level] = SinCos(rise);
    auto const [east, north] = SinCos(heading);
    return {east * level * length, up * length, north * level * length};
}

CTarmavoxCamera::Pole CTarmavoxCamera::PoleOf(CameraView const& view) const {
    Vector3 const& offset = view.kind == ViewKind::Cockpit ? kBehindTail : view.offset;
    Fixed const behind = DistanceAtSpeed(FixedLength(offset), *vehicle_), above = offset.y;
    return {NormalizeAngle(Fixed::FromInt(vehicle_->HeadingTenths()) + FixedAtan2(offset.x, offset.z)),
            WrapAngle(FixedAtan2(above, behind)), FixedLength({behind, above, {}})};
}

Fixed CTarmavoxCamera::FreeSight(Vector3 const& from, Vector3 const& to) const {
    return surroundings_ ? surroundings_->FreeSight(from, to) : FixedDistance(from, to);
}

// How far one sees the car on the way to a place. What hides its middle and neither of its sides is thinner
// than the car, and doesn't count.
Fixed CTarmavoxCamera::SightOfCar(Vector3 const& roof, Vector3 const& place, Angle heading) const {
    constexpr Fixed kBesideMiddle = 6_fx;
    Fixed const whole = FixedDistance(roof, place), middle = FreeSight(roof, place);
    if (middle >= whole) return whole;
    auto const [sine, cosine] = SinCos(heading);
    Vector3 const side = Vector3{cosine, {}, -sine} * kBesideMiddle;
    Fixed const left = FreeSight(roof - side, place);
    if (left <= middle) return middle;
    return Min(whole, Max(middle, Min(left, FreeSight(roof + side, place))));
}

// How long the pole can be so that the car is seen from its end, and from a little below.
Fixed CTarmavoxCamera::FreeLength(Vector3 const& foot, Pole const& pole) const {
    constexpr Angle kBelow = 50_fx;
    constexpr Fixed kFromWall = 8_fx;
    Vector3 const roof = foot + kRoof;
    Fixed free = pole.length;
    for (Angle const rise : {pole.rise - kBelow, pole.rise}) {
        Vector3 const end = foot + Pole{pole.heading, rise, free}.End();
        Fixed const sight = SightOfCar(roof, end, pole.heading);
        if (sight < FixedDistance(roof, end)) free = Min(free, Max(sight - kFromWall, sight / 2));
    }
    return free;
}

// The pole gives way to what hides the car by leaning, as long as the horizon stays in the picture, then by
// getting shorter, and only then by leaning on; each no more than it must, and never so high that the street
// is lost. Where it never is long enough, it is as long as it can be.
CTarmavoxCamera::Pole CTarmavoxCamera::SetUpFreely(Vector3 const& foot, Pole const& wanted) const {
    constexpr Angle kFlattest = 30_fx, kHorizonSeen = 310_fx, kSteepest = 700_fx, kNearly = 15_fx;
    constexpr Fixed kNearlyWhole = 0.95_fx, kMuchShorter = 250_fx, kHighest = 200_fx;
    auto const longestAt = [&](Angle rise) {
        Fixed const up = SinCos(rise).sine;
        return wanted.length * up > kHighest ? kHighest / up : wanted.length;
    };
    auto const isLongEnough = [&](Pole const& pole) {
        Fixed const whole = longestAt(pole.rise) * kNearlyWhole;
        Fixed const least = Min(whole, Max(kNearPole, wanted.length - kMuchShorter));
        return pole.length >= (pole.rise > kHorizonSeen ? least : whole);
    };
    auto const leaning = [&](Angle rise) {
        return Pole{wanted.heading, rise, FreeLength(foot, {wanted.heading, rise, longestAt(rise)})};
    };
    Pole hidden = leaning(wanted.rise);
    if (isLongEnough(hidden)) return hidden;
    Pole free = leaning(kSteepest);
    if (!isLongEnough(free))
        free = hidden = std::ranges::max({hidden, leaning(kFlattest), free}, {}, &Pole::length);
    while (free.rise - hidden.rise > kNearly) {
        Pole const between = leaning((free.rise + hidden.rise) / 2);
        (isLongEnough(between) ? free : hidden) = between;
    }
    free.length = Max(free.length, kShortestPole);
    return free;
}

// Where the car will be when the pole has had time to lean: on the ground there, unless something solid is in
// its way.
Vector3 CTarmavoxCamera::PlaceAhead(Vector3 const& foot, Angle behind) const {
    constexpr Fixed kSecondsAhead = 0.5_fx, kFeetPerSecondPerMph = 1.47_fx, kDeepestFall = 40_fx;
    Fixed const way = Fixed::FromInt(vehicle_->Speed()) * kFeetPerSecondPerMph * kSecondsAhead;
    Vector3 const roof = foot + kRoof, there = roof - Pole{behind, {}, way}.End();
    if (FreeSight(roof, there) < FixedDistance(roof, there)) return foot;
    return there - Vector3{{}, FreeSight(there, there - Vector3{{}, kDeepestFall, {}}), {}};
}

void CTarmavoxCamera::Settle() {
    constexpr int kStepsToRest = 100;
    glideSteps_ = 0;
    for (int step = 0; vehicle_ && step < kStepsToRest; ++step) Follow(PoleOf(ChooseView()));
}

// The pole turns after the car, and gives way to what hides it and what is going to: calmly, so that what
// passes in a moment hardly moves it. Only out of a wall it comes at once.
void CTarmavoxCamera::Follow(Pole wanted) {
    constexpr Angle kFarthestTurn = 500_fx, kTurnGain = 10_fx;
    Vector3 const foot = vehicle_->CameraPosition();
    // The turn of the coming steps: this one takes a fifth of it.
    Angle const turn = Clamp(WrapAngle(wanted.heading - pole_.heading), -kFarthestTurn, kFarthestTurn);
    turning_ = Hasten(turning_, turn / 5, kTurnGain);
    Angle const heading = NormalizeAngle(pole_.heading + turning_);
    // On its way around the car it would sweep through houses.
    if (Abs(turn) == kFarthestTurn) wanted.length = Min(wanted.length, Max(wanted.length / 2, kNearPole));

    // Every other step looks at where the car and the pole will be when the car goes on turning.
    constexpr Fixed kStepsAhead = 5_fx;
    Angle const carTurns =
        Clamp(WrapAngle(wanted.heading - lastWanted_) * kStepsAhead, -kFarthestTurn, kFarthestTurn);
    lastWanted_ = wanted.heading;
    looksAhead_ = !looksAhead_;
    if (looksAhead_) {
        Angle const poleTurns = Clamp(turn + carTurns, -kFarthestTurn, kFarthestTurn);
        soon_ = SetUpFreely(PlaceAhead(foot, NormalizeAngle(wanted.heading + carTurns)),
                            {NormalizeAngle(heading + poleTurns), wanted.rise, wanted.length});
    } else {
        now_ = SetUpFreely(foot, {heading, wanted.rise, wanted.length});
    }

    constexpr Angle kFastestLean = 27_fx, kLeanGain = 12_fx;
    Angle const lean = Max(now_.rise, soon_.rise) - pole_.rise;
    leaning_ = Hasten(leaning_, Min(lean > Angle() ? lean / 2 : lean / 10, kFastestLean), kLeanGain);
    pole_.rise += leaning_;

    // Shares of its length.
    constexpr Fixed kFastestOut = 0.15_fx, kFastestIn = 0.2_fx, kGainIn = 0.03_fx, kGainOut = 0.003_fx;
    pole_.length = Max(pole_.length, kShortestPole);
    Fixed const free = FreeLength(foot, {heading, pole_.rise, Max(pole_.length, wanted.length)});
    Fixed const longer = Max(Min(free, Min(now_.length, soon_.length)), kShortestPole) / pole_.length - 1_fx;
    Fixed const gain = longer < Fixed() || glideSteps_ > 0 ? kGainIn : kGainOut;
    stretching_ = Hasten(stretching_, Clamp(longer * 0.3_fx, -kFastestIn, kFastestOut), gain);
    pole_.length += pole_.length * stretching_;

    auto const isInWall = [&](Pole const& pole) {
        return surroundings_ && surroundings_->IsSolid(foot + pole.End());
    };
    // Rather than leap out of a wall it comes nearer first and turns then, as long as it sees the car.
    Pole const further{NormalizeAngle(heading + turning_), pole_.rise, pole_.length};
    bool const wouldLeap = Max(free, kShortestPole) < pole_.length * (1_fx - kFastestIn) && isInWall(further);
    if (wouldLeap && FreeLength(foot, pole_) >= pole_.length)
        turning_ = {};
    else
        pole_.heading = heading;
    if (isInWall(pole_)) pole_.length = Max(FreeLength(foot, pole_), kShortestPole);
    if (isInWall(pole_)) pole_ = now_;
    position_ = foot + pole_.End();
}

void CTarmavoxCamera::Shake() {
    auto const explosion = surroundings_->GetNearbyExplosion();
    if (!explosion || explosion->ToDouble() >= kShakeRange) return;
    double const share = explosion->ToDouble() / kShakeRange;
    double const strength = share * share;
    for (Fixed* axis : {&position_.x, &position_.y, &position_.z}) {
        *axis += Fixed::FromDouble(strength - GameRandom().Next() * strength * 2 / ClassicRandom::kMax);
    }
}

// From high above the car one would see the ground alone: there the car sinks in the picture instead, so that
// the land's end stays in it, but never behind the instruments.
std::optional<Matrix4> CTarmavoxCamera::GetViewMatrix() const {
    constexpr Angle kLevelView = 205_fx, kFarthestAbove = 165_fx, kFarthestBelow = 180_fx;
    constexpr Fixed kToEnd = 10_fx, kToGround = 3_fx;
    if (!vehicle_) return std::nullopt;
    if (inCockpit_) {
        return MatrixMultiply(CockpitTilt(), MatrixTranspose(vehicle_->CameraOrientation()));
    }
    Vector3 const away = position_ - vehicle_->CameraPosition();
    Fixed const behind = FixedLength({away.x, {}, away.z});
    Angle const toCar = FixedAtan2(away.y, behind);
    Angle const toEnd = FixedAtan2(away.y + kToGround, Max(behind - kToEnd, 1_fx));
    Angle const toLandsEnd = GetFarClip() == Fixed() ? Angle() : FixedAtan2(away.y, GetFarClip());
    Angle const overLand = Max(kLevelView, toLandsEnd + kFarthestAbove);
    Angle const pitch = Min(toCar, Max(overLand, toEnd - kFarthestBelow));
    return MakeRotationMatrix(FixedAtan2(-away.x, -away.z), pitch, Angle());
}

double CTarmavoxCamera::GetSkyShadeA() const {
    return HalfTurnSine(headingTenths_ + 900);
}
double CTarmavoxCamera::GetSkyShadeB() const {
    return HalfTurnSine(headingTenths_ + 1800);
}

}  // namespace tarmavox
