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
constexpr Fixed kShortestPole = 16_fx;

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
    ViewKind const kind = kViews[index].kind;
    if (CurrentView().kind != kind) glideSteps_ = kGlideSteps;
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
        pole_ = wanted;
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
    Fixed const behind = DistanceAtSpeed(FixedLength(offset), *vehicle_), above = offset.y - kRoof.y;
    return {NormalizeAngle(Fixed::FromInt(vehicle_->HeadingTenths()) + FixedAtan2(offset.x, offset.z)),
            WrapAngle(FixedAtan2(above, behind)), FixedLength({behind, above, {}})};
}

Fixed CTarmavoxCamera::FreeSight(Vector3 const& from, Vector3 const& to) const {
    return surroundings_ ? surroundings_->FreeSight(from, to) : FixedDistance(from, to);
}

// How long the pole can be so that its end sees the car.
Fixed CTarmavoxCamera::FreeLength(Vector3 const& roof, Pole const& pole) const {
    constexpr Fixed kFromWall = 8_fx;
    Vector3 const end = pole.End();
    Fixed const sight = FreeSight(roof, roof + end);
    return sight < FixedLength(end) ? Max(sight - kFromWall, sight / 2) : pole.length;
}

// The pole as it is wanted, if it can be about as long; or else leaning as it does now, a little flatter or
// much steeper, whatever lets it be longest.
CTarmavoxCamera::Pole CTarmavoxCamera::SetUpFreely(Vector3 const& roof, Pole const& wanted) const {
    constexpr Angle kFlattest = 30_fx, kSteepest = 700_fx, kFlatter = 100_fx, kSteeper = 300_fx;
    Fixed const longEnough = wanted.length * 0.6_fx;
    Pole best{wanted.heading, wanted.rise, {}};
    for (Angle const rise : {wanted.rise, pole_.rise - kFlatter, pole_.rise, pole_.rise + kSteeper}) {
        Pole next{wanted.heading, Clamp(rise, kFlattest, kSteepest), wanted.length};
        next.length = FreeLength(roof, next);
        if (next.length > best.length) best = next;
        if (best.length >= longEnough) break;
    }
    best.length = Max(best.length, kShortestPole);
    return best;
}

// Where the car's roof will be when the pole has had time to rise.
Vector3 CTarmavoxCamera::RoofAhead(Vector3 const& roof) const {
    constexpr Fixed kSecondsAhead = 0.3_fx, kFeetPerSecondPerMph = 1.47_fx;
    Fixed const way = Fixed::FromInt(vehicle_->Speed()) * kFeetPerSecondPerMph * kSecondsAhead;
    auto const [sine, cosine] = SinCos(Fixed::FromInt(WithinTurn(vehicle_->HeadingTenths())));
    Fixed const forward = vehicle_->InReverse() ? -way : way;
    Vector3 const there = roof + Vector3{sine * forward, {}, cosine * forward};
    return FreeSight(roof, there) < FixedDistance(roof, there) ? roof : there;
}

void CTarmavoxCamera::Settle() {
    constexpr int kStepsToRest = 100;
    glideSteps_ = 0;
    for (int step = 0; vehicle_ && step < kStepsToRest; ++step) Follow(PoleOf(ChooseView()));
}

// The pole turns after the car. It leans quickly past what hides the car or is going to, and slowly back; it
// gets longer slowly, and shorter at once when the car stays hidden or the camera would be in a wall.
void CTarmavoxCamera::Follow(Pole const& wanted) {
    constexpr Angle kFarthestTurn = 500_fx, kFastestLean = 120_fx;
    constexpr Fixed kAboveGround = 8_fx;
    constexpr int kPatientSteps = 6;
    Vector3 const roof = vehicle_->CameraPosition() + kRoof;
    // The turn of the coming steps: this one takes a fifth of it.
    Angle const turn = Clamp(WrapAngle(wanted.heading - pole_.heading), -kFarthestTurn, kFarthestTurn);
    Angle const headingSoon = NormalizeAngle(pole_.heading + turn);
    pole_.heading = NormalizeAngle(pole_.heading + turn / 5);

    // Every other step looks at where the car and the pole will be.
    looksAhead_ = !looksAhead_;
    if (looksAhead_)
        soon_ = SetUpFreely(RoofAhead(roof), {headingSoon, wanted.rise, wanted.length});
    else
        now_ = SetUpFreely(roof, {pole_.heading, wanted.rise, wanted.length});
    Pole const& free = soon_.rise > now_.rise ? soon_ : now_;
    Angle const lean = free.rise - pole_.rise;
    bool const quickly = lean > Angle() || hiddenSteps_ > 0;
    pole_.rise += quickly ? Clamp(lean / 4, -kFastestLean, kFastestLean) : lean / 24;
    pole_.length += Min((free.length - pole_.length) / 4, Max(pole_.length, kShortestPole) / 5);

    Pole const whole{pole_.heading, pole_.rise, Max(pole_.length, wanted.length)};
    Fixed const inSight = Max(FreeLength(roof, whole), kShortestPole);
    hiddenSteps_ = inSight < pole_.length ? hiddenSteps_ + 1 : 0;
    if (hiddenSteps_ > kPatientSteps || (hiddenSteps_ > 0 && surroundings_->IsSolid(roof + pole_.End())))
        pole_.length = inSight;
    position_ = roof + pole_.End();
    position_.y += kAboveGround - FreeSight(position_, position_ - Vector3{{}, kAboveGround, {}});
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

std::optional<Matrix4> CTarmavoxCamera::GetViewMatrix() const {
    if (!vehicle_) return std::nullopt;
    if (inCockpit_) {
        return MatrixMultiply(CockpitTilt(), MatrixTranspose(vehicle_->CameraOrientation()));
    }
    Vector3 const away = position_ - vehicle_->CameraPosition();
    Angle const pitch = FixedAtan2(away.y, FixedLength({away.x, {}, away.z}));
    return MakeRotationMatrix(FixedAtan2(-away.x, -away.z), pitch, Angle());
}

double CTarmavoxCamera::GetSkyShadeA() const {
    return HalfTurnSine(headingTenths_ + 900);
}
double CTarmavoxCamera::GetSkyShadeB() const {
    return HalfTurnSine(headingTenths_ + 1800);
}

}  // namespace tarmavox
