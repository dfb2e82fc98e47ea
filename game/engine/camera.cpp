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
constexpr Vector3 kRoof{0_fx, 8_fx, 0_fx};  // of a car, from its middle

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

bool CTarmavoxCamera::IsInCockpit() const {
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
    glideSteps_ = std::max(0, glideSteps_ - 1);
    bool const inCockpit = IsInCockpit();
    if (inCockpit) {
        headingTenths_ = WithinTurn(vehicle_->HeadingTenths());
        pole_ = wanted;
        position_ = TransformPoint(view.offset, vehicle_->CameraOrientation()) + vehicle_->CameraPosition();
    } else {
        Follow(wanted);
    }
    if (!surroundings_) return;
    Shake();
    bool const wrecked = vehicle_->CameraSituation() == CameraVehicle::Situation::Wreck;
    surroundings_->CockpitVisible(!wrecked && (inCockpit || view.kind == ViewKind::Chase));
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

Fixed CTarmavoxCamera::FreeWay(Vector3 const& from, Vector3 const& to) const {
    return surroundings_ ? surroundings_->FreeWay(from, to) : FixedDistance(from, to);
}

// How long the pole can be so that its end sees the car: its middle or one of its sides, for what is as
// narrow as a lamp doesn't count.
Fixed CTarmavoxCamera::FreeLength(Vector3 const& roof, Pole const& pole) const {
    constexpr Fixed kHalfWidth = 8_fx, kFromWall = 8_fx, kShortest = 10_fx;
    Vector3 const end = roof + pole.End();
    auto const [sine, cosine] = SinCos(pole.heading);
    Fixed free;
    for (Fixed const aside : {Fixed(), kHalfWidth, -kHalfWidth}) {
        Vector3 const from = roof + Vector3{cosine * aside, {}, -sine * aside};
        Fixed const whole = FixedDistance(from, end), way = FreeWay(from, end);
        if (way >= whole) return pole.length;
        free = Max(free, pole.length * (way / whole));
    }
    return Max(free - kFromWall, kShortest);
}

// The same pole as steep as it must be to get past what is in its way, or flatter below a roof; and no longer
// than it can be there.
CTarmavoxCamera::Pole CTarmavoxCamera::SetUpFreely(Vector3 const& roof, Pole const& wanted) const {
    constexpr Angle kFlattest = 30_fx, kSteepest = 850_fx;
    Pole best;
    for (Angle const steeper : {0_fx, 150_fx, 300_fx, 450_fx, 600_fx, -150_fx}) {
        Pole next{wanted.heading, Clamp(wanted.rise + steeper, kFlattest, kSteepest), wanted.length};
        next.length = FreeLength(roof, next);
        if (next.length > best.length) best = next;
        if (best.length >= wanted.length) break;
    }
    return best;
}

// Where the car's roof will be when the pole has had time to rise.
Vector3 CTarmavoxCamera::RoofAhead(Vector3 const& roof) const {
    constexpr Fixed kSecondsAhead = 0.3_fx, kFeetPerSecondPerMph = 1.47_fx;
    Fixed const way = Fixed::FromInt(vehicle_->Speed()) * kFeetPerSecondPerMph * kSecondsAhead;
    auto const [sine, cosine] = SinCos(Fixed::FromInt(WithinTurn(vehicle_->HeadingTenths())));
    Fixed const forward = vehicle_->InReverse() ? -way : way;
    Vector3 const there = roof + Vector3{sine * forward, {}, cosine * forward};
    return FreeWay(roof, there) >= FixedDistance(roof, there) - 1_fx ? there : roof;
}

// Whoever meets the same wall from both sides has ended in what is behind it, and in the earth one gets nowhere.
bool CTarmavoxCamera::IsInside(Vector3 const& from, Vector3 const& to) const {
    constexpr Fixed kThin = 6_fx;
    Fixed const whole = FixedDistance(from, to), way = FreeWay(from, to);
    if (way >= whole) return false;
    Fixed const back = FreeWay(to, from);
    return back == Fixed() || way + back > whole - kThin;
}

// The pole turns after the car. It rises as soon as something is going to hide the car and sinks slowly; it
// gets longer slowly, and shorter at once when the car stays hidden.
void CTarmavoxCamera::Follow(Pole const& wanted) {
    constexpr Angle kFastestTurn = 150_fx, kFastestRise = 120_fx;
    constexpr Fixed kAboveGround = 8_fx;
    constexpr int kPatientSteps = 3;
    Vector3 const roof = vehicle_->CameraPosition() + kRoof;
    Angle const turn = WrapAngle(wanted.heading - pole_.heading) / 4;
    pole_.heading = NormalizeAngle(pole_.heading + Clamp(turn, -kFastestTurn, kFastestTurn));

    Pole const now = SetUpFreely(roof, {pole_.heading, wanted.rise, wanted.length});
    Pole const soon = SetUpFreely(RoofAhead(roof), wanted);
    Pole const& free = soon.rise > now.rise ? soon : now;
    Angle const rise = free.rise - pole_.rise;
    pole_.rise += rise > Angle() ? Min(rise / 4, kFastestRise) : rise / 24;
    pole_.length += Min((free.length - pole_.length) / 4, Max(pole_.length, 8_fx) / 5);

    Fixed const inSight = FreeLength(roof, pole_);
    hiddenSteps_ = inSight < pole_.length ? hiddenSteps_ + 1 : 0;
    if (hiddenSteps_ > kPatientSteps || IsInside(roof, roof + pole_.End())) pole_.length = inSight;
    position_ = roof + pole_.End();
    position_.y += kAboveGround - FreeWay(position_, position_ - Vector3{{}, kAboveGround, {}});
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
    if (IsInCockpit()) {
        return MatrixMultiply(CockpitTilt(), MatrixTranspose(vehicle_->CameraOrientation()));
    }
    Vector3 away = position_ - vehicle_->CameraPosition();
    FixedNormalize(away);
    Angle const pitch = FixedAtan2(away.y, 1_fx - away.y * away.y);
    return MakeRotationMatrix(FixedAtan2(-away.x, -away.z), pitch, Angle());
}

double CTarmavoxCamera::GetSkyShadeA() const {
    return HalfTurnSine(headingTenths_ + 900);
}
double CTarmavoxCamera::GetSkyShadeB() const {
    return HalfTurnSine(headingTenths_ + 1800);
}

}  // namespace tarmavox
