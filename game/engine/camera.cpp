#include "game/engine/camera.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "game/base/random.h"
#include "game/base/step.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

constexpr int kTurnTenths = 3600;
constexpr int kGlideSteps = 10;
constexpr double kShakeRange = 256;
constexpr Vector3 kRoof{0_fx, 3_fx, 0_fx};  // of a car, from its middle
constexpr Fixed kNearest = 16_fx, kFromWall = 8_fx;
constexpr Fixed kLow = 20_fx, kLowBehind = 72_fx;  // the eye below a roof, from the car

// From the cockpit out to the farthest view and back again.
std::array<CameraView, 6> const kViews{{
    {"Cockpit", {0_fx, 4_fx, -1_fx}, ViewKind::Cockpit},
    {"Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase, 42_fx},
    {"Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase, 70_fx},
    {"Chase View", {0_fx, 150_fx, -300_fx}, ViewKind::Chase, 170_fx},
    {"Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase, 70_fx},
    {"Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase, 42_fx},
}};
CameraView const kTunnelView{"TunnelCam", {0_fx, 10_fx, -48_fx}, ViewKind::Chase, 42_fx};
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

// From nearer one would see the car's roof and no street.
Fixed ShortestPole(Angle rise) {
    return Max(30_fx, SinCos(rise).sine * 72_fx);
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
    if (situation == Situation::Wreck)
        return {"DeathCam", wreckOffset_, ViewKind::Chase, FixedLength(wreckOffset_)};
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
    inCockpit_ = WillBeInCockpit();
    glideSteps_ = std::max(0, glideSteps_ - 1);
    if (inCockpit_) {
        headingTenths_ = WithinTurn(vehicle_->HeadingTenths());
        pole_ = now_ = soon_ = PoleOf(view);
        lastWanted_ = pole_.heading;
        position_ = TransformPoint(view.offset, vehicle_->CameraOrientation()) + vehicle_->CameraPosition();
    } else {
        Follow(view);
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

// How far one sees the car on the way to a place. What hides its middle and neither of its sides is thinner
// than the car, and doesn't count.
Fixed CTarmavoxCamera::SightOfCar(Vector3 const& roof, Vector3 const& place, Angle heading,
                                  Fixed clearing) const {
    constexpr Fixed kBesideMiddle = 6_fx;
    Fixed const whole = FixedDistance(roof, place);
    if (!surroundings_) return whole;
    Fixed const middle = surroundings_->FreeSight(roof, place, clearing);
    if (middle >= whole) return whole;
    auto const [sine, cosine] = SinCos(heading);
    Vector3 const side = Vector3{cosine, {}, -sine} * kBesideMiddle;
    Fixed const left = surroundings_->FreeSight(roof - side, place, clearing);
    if (left <= middle) return middle;
    return Min(whole, Max(middle, Min(left, surroundings_->FreeSight(roof + side, place, clearing))));
}

// How long the pole can be so that the car is seen from its end, and from a little below.
Fixed CTarmavoxCamera::FreeLength(Vector3 const& foot, Pole const& pole) const {
    constexpr Angle kBelow = 50_fx;
    Vector3 const roof = foot + kRoof;
    Fixed const clearing = Max(nearest_, ShortestPole(pole.rise)) + kFromWall;
    Fixed free = pole.length;
    for (Angle const rise : {pole.rise - kBelow, pole.rise}) {
        Vector3 const end = foot + Pole{pole.heading, rise, free}.End();
        Fixed const sight = SightOfCar(roof, end, pole.heading, clearing);
        if (sight < FixedDistance(roof, end)) free = Min(free, Max(sight - kFromWall, sight / 2));
    }
    return free;
}

bool CTarmavoxCamera::IsInLand(Vector3 const& foot, Pole const& pole) const {
    return surroundings_ && surroundings_->IsInLand(foot + pole.End());
}

// It rather loses the car behind a deck for a moment than the street, but never sinks into the land.
CTarmavoxCamera::Pole CTarmavoxCamera::LongEnough(Vector3 const& foot, Pole pole) const {
    Pole const shortest{pole.heading, pole.rise, ShortestPole(pole.rise)};
    return pole.length < shortest.length && !IsInLand(foot, shortest) ? shortest : pole;
}

// The pole gives way to what hides the car by leaning up or down and by getting shorter: as far as changes
// the picture least.
CTarmavoxCamera::Pole CTarmavoxCamera::SetUpFreely(Vector3 const& foot, Pole const& wanted) const {
    constexpr Angle kFlattest = 100_fx, kSteepest = 660_fx, kSearched = 120_fx, kNearly = 20_fx;
    constexpr Fixed kHighest = 200_fx;
    constexpr double kLeanLikeHalfLength = 300;
    Pole best;
    double least = std::numeric_limits<double>::max();
    auto const compare = [&](Angle rise) {
        double const lean = (rise - wanted.rise).ToDouble() / kLeanLikeHalfLength;
        if (rise < kFlattest || rise > kSteepest || lean * lean >= least) return;
        Fixed const up = SinCos(rise).sine, length = Max(wanted.length, ShortestPole(rise));
        Fixed const whole = length * up > kHighest ? kHighest / up : length;
        Fixed const free = Max(FreeLength(foot, {wanted.heading, rise, whole}), 1_fx);
        double const change = lean * lean + whole.ToDouble() / free.ToDouble() - 1;
        if (change < least) best = {wanted.heading, rise, free}, least = change;
    };
    auto const compareAround = [&](Angle rise, Angle reach) { compare(rise - reach), compare(rise + reach); };
    compare(Clamp(wanted.rise, kFlattest, kSteepest));
    for (Angle reach = kSearched; reach < kSteepest; reach += kSearched) compareAround(wanted.rise, reach);
    for (Angle reach = kSearched / 2; reach > kNearly; reach = reach / 2) compareAround(best.rise, reach);
    return LongEnough(foot, best);
}

// Where the car will be when the pole has had time to lean: on the ground there, unless something solid is in
// its way.
Vector3 CTarmavoxCamera::PlaceAhead(Vector3 const& foot, Angle behind) const {
    constexpr Fixed kSecondsAhead = 0.5_fx, kDeepestFall = 40_fx;
    Fixed const way = Fixed::FromInt(vehicle_->Speed()) * kFeetPerSecondPerMph * kSecondsAhead;
    Vector3 const roof = foot + kRoof, there = roof - Pole{behind, {}, way}.End();
    if (!surroundings_ || surroundings_->FreeSight(roof, there, {}) < FixedDistance(roof, there)) return foot;
    return there -
           Vector3{{}, surroundings_->FreeSight(there, there - Vector3{{}, kDeepestFall, {}}, {}), {}};
}

// Whether what hangs over a low eye would hide the car from a higher one. A beam across a bridge is narrower,
// and houses give way.
bool CTarmavoxCamera::IsBelowRoof(Vector3 const& eye) const {
    constexpr Vector3 kUp{{}, 12_fx, {}}, kAside{12_fx, {}, 12_fx};
    return std::ranges::all_of(std::array{eye - kAside, eye + kAside}, [&](Vector3 const& side) {
        return surroundings_->FreeSight(side, side + kUp, kUp.y) < kUp.y;
    });
}

// What lies beyond a crest or a ramp doesn't count yet.
Fixed CTarmavoxCamera::WayToRoof(Vector3 const& from, Angle heading, Fixed reach) const {
    constexpr Fixed kStride = 32_fx, kClose = 1_fx;
    auto const placeAt = [&](Fixed way) { return from + Pole{heading, {}, way}.End(); };
    Fixed open, below;
    while (!IsBelowRoof(placeAt(below))) {
        if (below == reach) return reach;
        open = below, below = Min(below + kStride, reach);
    }
    Vector3 const roof = placeAt(below);
    Fixed const distance = FixedDistance(from, roof);
    if (surroundings_->FreeSight(from, roof, distance) < distance) return reach;
    while (below - open > kClose) {
        Fixed const middle = open + (below - open) / 2;
        (IsBelowRoof(placeAt(middle)) ? below : open) = middle;
    }
    return below;
}

// 1 while a roof lies over the way from a low eye to the car, 0 when that is two seconds away. The eye falls
// back as it rises, and needs room to do so before the roof's edge.
Fixed CTarmavoxCamera::RoofNearness(Vector3 const& foot, Angle behind) const {
    constexpr Fixed kSeconds = 2_fx, kWayAtRest = 32_fx;  // a car that stops doesn't end it at once
    if (!surroundings_) return {};
    Vector3 const low = foot + Vector3{{}, kLow, {}};
    Fixed const roomBehind = DistanceAtSpeed(kLowBehind, *vehicle_) * 1.5_fx;
    Fixed const way = Fixed::FromInt(vehicle_->Speed()) * kFeetPerSecondPerMph * kSeconds + kWayAtRest;
    Fixed const ahead = WayToRoof(low, NormalizeAngle(behind + 1800_fx), way);
    Fixed const beyondEye = WayToRoof(low, pole_.heading, roomBehind + way) - roomBehind;
    return 1_fx - Max(Min(ahead, beyondEye), Fixed()) / way;
}

// A roof over the way to the car would hide it. The eye comes below it, as gently as there is time for.
CameraView CTarmavoxCamera::BelowRoofs(Vector3 const& foot, CameraView const& view) const {
    if (view.offset.y <= kLow) return view;
    Fixed const nearness = RoofNearness(foot, PoleOf(view).heading);
    Fixed const share = nearness * (2_fx - nearness);  // ends gently
    Vector3 const& own = view.offset;
    Fixed const nearer = 1_fx + (kLowBehind / FixedLength({own.x, {}, own.z}) - 1_fx) * share;
    return {view.name,
            {own.x * nearer, own.y + (kLow - own.y) * share, own.z * nearer},
            view.kind,
            view.nearest * nearer};
}

// No way leads over the wall of a tunnel. Where one is close behind the car, the camera stands aside, as far
// as it must, and rather on the side where it is. Whoever drives is soon away from the wall.
Angle CTarmavoxCamera::PastWalls(Vector3 const& foot, Pole const& wanted) const {
    constexpr Angle kStep = 150_fx, kFarthest = 900_fx;
    constexpr int kDriving = 15;
    bool const isInTunnel = vehicle_->CameraSituation() == CameraVehicle::Situation::Tunnel;
    if (!isInTunnel || vehicle_->Speed() > kDriving) return wanted.heading;
    bool const isLeft = WrapAngle(pole_.heading - wanted.heading) < Angle();
    for (Angle turn; turn <= kFarthest; turn += kStep) {
        for (Angle const aside : {isLeft ? -turn : turn, isLeft ? turn : -turn}) {
            Pole const pole{NormalizeAngle(wanted.heading + aside), wanted.rise, wanted.length};
            if (FreeLength(foot, pole) >= ShortestPole(pole.rise)) return pole.heading;
        }
    }
    return wanted.heading;
}

void CTarmavoxCamera::Settle() {
    constexpr int kStepsToRest = 100;
    glideSteps_ = 0;
    for (int step = 0; vehicle_ && step < kStepsToRest; ++step) Follow(ChooseView());
}

// The pole turns after the car, and gives way to what hides it and what is going to: calmly, so that what
// passes in a moment hardly moves it.
void CTarmavoxCamera::Follow(CameraView const& chosen) {
    Vector3 const foot = vehicle_->CameraPosition();
    CameraView const view = BelowRoofs(foot, chosen);
    nearest_ = view.nearest;
    Pole wanted = PoleOf(view);
    wanted.heading = PastWalls(foot, wanted);
    Turn(wanted.heading);
    LookAround(foot, wanted);
    Lean(foot, wanted.rise);
    Stretch(foot, wanted.length);
    Move(foot);
}

void CTarmavoxCamera::Turn(Angle heading) {
    constexpr Angle kFastest = 100_fx, kGain = 10_fx;
    turning_ = Hasten(turning_, Clamp(WrapAngle(heading - pole_.heading) / 5, -kFastest, kFastest), kGain);
}

// Every other step looks at where the car and the pole will be when the car goes on turning.
void CTarmavoxCamera::LookAround(Vector3 const& foot, Pole const& wanted) {
    constexpr Fixed kStepsAhead = 5_fx;
    auto const within = [](Angle turn) { return Clamp(WrapAngle(turn), -500_fx, 500_fx); };
    Angle const carTurns = within((wanted.heading - lastWanted_) * kStepsAhead);
    lastWanted_ = wanted.heading;
    looksAhead_ = !looksAhead_;
    if (looksAhead_) {
        Angle const behind = NormalizeAngle(wanted.heading + carTurns);
        Angle const heading = NormalizeAngle(pole_.heading + within(behind - pole_.heading));
        soon_ = SetUpFreely(PlaceAhead(foot, behind), {heading, wanted.rise, wanted.length});
    } else {
        now_ = SetUpFreely(foot, {NormalizeAngle(pole_.heading + turning_), wanted.rise, wanted.length});
    }
}

// As far from where it wants to stand as now or soon is needed, but not where it would lose the car on the
// way.
void CTarmavoxCamera::Lean(Vector3 const& foot, Angle wanted) {
    constexpr Angle kFastest = 24_fx, kGain = 12_fx;
    Angle const needed = Abs(soon_.rise - wanted) > Abs(now_.rise - wanted) ? soon_.rise : now_.rise;
    Angle const lean = needed - pole_.rise;
    leaning_ = Hasten(leaning_, Min(lean > Angle() ? lean / 2 : lean / 10, kFastest), kGain);
    auto const isFreeAt = [&](Angle rise) {
        return FreeLength(foot, {pole_.heading, rise, pole_.length}) >= pole_.length;
    };
    if (!isFreeAt(pole_.rise + leaning_) && isFreeAt(pole_.rise)) leaning_ = {};
}

void CTarmavoxCamera::Stretch(Vector3 const& foot, Fixed wanted) {
    // Shares of its length.
    constexpr Fixed kFastest = 0.15_fx, kGainIn = 0.03_fx, kGainOut = 0.003_fx;
    Pole next{NormalizeAngle(pole_.heading + turning_), pole_.rise + leaning_, Max(pole_.length, wanted)};
    next.length = Min(FreeLength(foot, next), Min(now_.length, soon_.length));
    Fixed const longer = LongEnough(foot, next).length / pole_.length - 1_fx;
    Fixed const gain = longer < Fixed() || glideSteps_ > 0 ? kGainIn : kGainOut;
    stretching_ = Hasten(stretching_, Clamp(longer * 0.3_fx, -kFastest, kFastest), gain);
}

// All three together move the eye by no more than a share of its distance. At a wall it comes nearer first
// and turns then; only out of the land it comes at once.
void CTarmavoxCamera::Move(Vector3 const& foot) {
    constexpr double kFarthest = 0.095, kTenth = 2 * 3.14159265 / kTurnTenths;
    double const way =
        std::hypot(turning_.ToDouble() * kTenth, leaning_.ToDouble() * kTenth, stretching_.ToDouble());
    Fixed const share = Fixed::FromDouble(kFarthest / std::max(way, kFarthest));
    Angle const heading = pole_.heading;
    pole_ = {NormalizeAngle(heading + turning_ * share), pole_.rise + leaning_ * share,
             Max(pole_.length + pole_.length * stretching_ * share, kNearest)};
    if (IsInLand(foot, pole_)) pole_.heading = heading, turning_ = {};
    if (IsInLand(foot, pole_)) pole_.length = Max(FreeLength(foot, pole_), kNearest);
    if (IsInLand(foot, pole_)) pole_ = now_;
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
