#include "game/engine/camera.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

constexpr int kTurnTenths = 3600;
constexpr int kViewChangeSteps = 10;
constexpr int kSituationChangeSteps = 20;
constexpr int kPatientSteps = 15;    // round a corner a house may hide the car for so long
constexpr int kApproachDivisor = 4;  // the camera covers a quarter of the way in each step
constexpr Fixed kGroundClearance = 16_fx;
constexpr double kShakeRange = 256;

CameraView ViewFrom(std::string_view name, Vector3 const& offset, ViewKind kind) {
    double const x = offset.x.ToDouble(), y = offset.y.ToDouble(), z = offset.z.ToDouble();
    return {name, offset, kind,
            kind == ViewKind::Chase ? Fixed::FromDouble(std::sqrt(x * x + y * y + z * z)) : Fixed()};
}

// From the cockpit out to the farthest view and back again.
std::array<CameraView, 6> const kViews{
    ViewFrom("Cockpit", {0_fx, 4_fx, -1_fx}, ViewKind::Cockpit),
    ViewFrom("Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase),
    ViewFrom("Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase),
    ViewFrom("Chase View", {0_fx, 150_fx, -300_fx}, ViewKind::Chase),
    ViewFrom("Chase View", {0_fx, 50_fx, -128_fx}, ViewKind::Chase),
    ViewFrom("Chase View", {0_fx, 18_fx, -48_fx}, ViewKind::Chase),
};
CameraView const kTunnelView = ViewFrom("TunnelCam", {0_fx, 10_fx, -48_fx}, ViewKind::Chase);

int WithinTurn(int tenths) {
    return (tenths % kTurnTenths + kTurnTenths) % kTurnTenths;
}

Matrix4 CockpitTilt() {
    Matrix4 tilt = Matrix4::Identity();
    MatrixRotateX(20_fx, tilt);
    return tilt;
}

bool IsBelowDeck(CameraSurroundings const& city, Vector3 const& point) {
    constexpr Vector3 kAboveAllDecks{0_fx, 100_fx, 0_fx};
    return city.SurfaceTopAt(point) < city.SurfaceTopAt(point + kAboveAllDecks);
}

// The faster the car, the farther behind it the camera stays, but not so far that the fog takes the car.
Fixed DistanceAtSpeed(CameraView const& view, CameraVehicle const& vehicle) {
    if (vehicle.TopSpeed() == 0) return view.distance;
    Fixed lead = Fixed::FromDouble(view.distance.ToDouble() / vehicle.TopSpeed() * vehicle.Speed());
    if (GetFarClip() != Fixed()) lead = Min(lead, Max(GetFarClip() * 0.7_fx - view.distance, Fixed()));
    return view.distance + lead;
}

// From a roof the camera wouldn't see a car that is close to the house. So where it would get over one, this
// gives a place on the car's side of the wall: the nearer, the higher. No slope is as steep as a wall.
std::optional<Vector3> PlaceBeforeWall(CameraSurroundings const& city, Vector3 const& vehicle,
                                       Vector3 const& target, Fixed farthest) {
    constexpr Fixed kStride = 2_fx, kLowestWall = 8_fx, kWallClearance = 4_fx;
    Vector3 away{target.x - vehicle.x, Fixed(), target.z - vehicle.z};
    Fixed const wanted = FixedLength(away);
    FixedNormalize(away);
    auto const placeAt = [&](Fixed distance) {
        return Vector3{vehicle.x, target.y, vehicle.z} + away * distance;
    };
    auto const topAt = [&](Fixed distance) { return city.SurfaceTopAt(placeAt(distance)); };
    auto const lifts = [&](Fixed top) { return top + kGroundClearance > target.y; };

    Fixed const reach = Max(wanted, farthest) + kWallClearance;
    if (!lifts(topAt(reach))) return std::nullopt;
    Fixed before = topAt(kWallClearance);
    for (Fixed distance = kWallClearance + kStride; distance <= reach; distance += kStride) {
        Fixed const top = topAt(distance);
        if (top - before > kLowestWall && lifts(top)) {
            Fixed const room = Min(wanted, distance - kWallClearance);
            return placeAt(room) + Vector3{Fixed(), (wanted - room) / 2, Fixed()};
        }
        before = top;
    }
    return std::nullopt;
}

// From far behind, a house or a deck may come between the car and the camera. Then this gives the place on
// their line from which the car is still seen. Lamps and trees hide it for a moment only.
std::optional<Vector3> PlaceInSight(CameraSurroundings const& city, Vector3 const& vehicle,
                                    Vector3 const& target) {
    constexpr Fixed kNearest = 16_fx, kStride = 8_fx, kNarrow = 24_fx;
    if (city.SurfaceTopAt(vehicle) > vehicle.y + kNearest) return std::nullopt;  // under a roof
    Vector3 away = target - vehicle;
    Fixed const wanted = FixedNormalize(away);
    Vector3 before = vehicle;
    Fixed hidden;
    for (Fixed distance = kNearest; distance < wanted; distance += kStride) {
        Vector3 const point = vehicle + away * distance;
        Fixed const top = city.SurfaceTopAt(point);
        if (top > before.y && IsBelowDeck(city, before)) return before;
        hidden = top > point.y ? hidden + kStride : Fixed();
        if (hidden > kNarrow) return vehicle + away * (distance - hidden);
        before = point;
    }
    return std::nullopt;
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
    if (CurrentView().kind == ViewKind::Chase || kind == ViewKind::Chase) transitionSteps_ = kViewChangeSteps;
    viewIndex_ = index;
}

void CTarmavoxCamera::NextView() {
    SetView((viewIndex_ + 1) % static_cast<int>(kViews.size()));
}

void CTarmavoxCamera::SetOffset(Vector3 const& offset) {
    wreckOffset_ = offset;
    ++transitionSteps_;
}

void CTarmavoxCamera::EnterOrLeave(bool& mark, bool entered) {
    if (mark != entered) transitionSteps_ = kSituationChangeSteps;
    mark = entered;
}

// A camera that has followed its vehicle into a tunnel follows it out again: up through the hill it would be
// blind.
bool CTarmavoxCamera::IsUnderground() const {
    if (vehicle_->CameraSituation() == CameraVehicle::Situation::Tunnel) return true;
    if (!surroundings_) return false;
    if (inWreckView_) return surroundings_->IsInTunnel(vehicle_->CameraPosition());
    return inTunnelView_ && surroundings_->IsInTunnel(position_);
}

CameraView CTarmavoxCamera::ChooseView() {
    using Situation = CameraVehicle::Situation;
    bool const chasing = CurrentView().kind == ViewKind::Chase;
    bool const wrecked = vehicle_->CameraSituation() == Situation::Wreck, wasWrecked = inWreckView_;
    bool const inTunnel = chasing && !wrecked && IsUnderground();
    bool const reversing = vehicle_->InReverse() && chasing;
    EnterOrLeave(inWreckView_, wrecked);
    if (wasWrecked && !wrecked) transitionSteps_ = kViewChangeSteps;  // soon at the wheel again
    EnterOrLeave(inTunnelView_, inTunnel);
    EnterOrLeave(inReverseView_, reversing);

    CameraView chosen = inTunnel ? kTunnelView : CurrentView();
    if (wrecked) chosen = {"DeathCam", wreckOffset_, ViewKind::Chase, Fixed()};
    // Backwards the car is seen from its front.
    if (reversing) chosen.offset = {-chosen.offset.x, chosen.offset.y, -chosen.offset.z};
    return chosen;
}

void CTarmavoxCamera::Update() {
    if (!vehicle_) return;
    CameraView const view = ChooseView();
    if (view.kind == ViewKind::Cockpit && transitionSteps_ == 0)
        CockpitStep(view);
    else
        ChaseStep(view);
    if (!surroundings_) return;
    Shake();
    bool const gliding = view.kind == ViewKind::Cockpit && transitionSteps_ != 0;
    surroundings_->CockpitVisible(!gliding && vehicle_->CameraSituation() != CameraVehicle::Situation::Wreck);
}

void CTarmavoxCamera::CockpitStep(CameraView const& view) {
    headingTenths_ = WithinTurn(vehicle_->HeadingTenths());
    position_ = TransformPoint(view.offset, vehicle_->CameraOrientation()) + vehicle_->CameraPosition();
}

void CTarmavoxCamera::ChaseStep(CameraView const& view) {
    Vector3 const vehicle = vehicle_->CameraPosition();
    auto const [sine, cosine] = SinCos(Fixed::FromInt(WithinTurn(vehicle_->HeadingTenths())));
    Vector3 const& offset = view.offset;
    Vector3 target =
        vehicle + Vector3{offset.x * cosine + offset.z * sine, offset.y, offset.z * cosine - offset.x * sine};

    bool displaced = false;
    if (surroundings_ && !IsUnderground()) {
        auto const beforeWall =
            PlaceBeforeWall(*surroundings_, vehicle, target, DistanceAtSpeed(view, *vehicle_));
        if (beforeWall) target = *beforeWall;
        // A deck doesn't hold the camera up when the car has got below it.
        Vector3 from = position_;
        if (IsBelowDeck(*surroundings_, vehicle)) from.y = Min(from.y, target.y);
        Fixed const lowest = surroundings_->SurfaceTopAt(from) + kGroundClearance;
        displaced = beforeWall || lowest > target.y;
        target.y = Max(target.y, lowest);
        auto const inSight = PlaceInSight(*surroundings_, vehicle, target);
        outOfSightSteps_ = inSight ? outOfSightSteps_ + 1 : 0;
        if (outOfSightSteps_ > kPatientSteps) {
            target = *inSight;
            displaced = true;
        }
    }

    Vector3 direction = target - position_;
    FixedNormalize(direction);
    position_ += direction * (lastTargetDistance_ / Fixed::FromInt(kApproachDivisor));

    Fixed const distance = FixedLength({position_.x - vehicle.x, Fixed(), position_.z - vehicle.z});
    if (lastDistanceToVehicle_ < Fixed()) DebugPrintf("Error in Camera: m_lastDistToVehicle is negative");
    if (view.kind == ViewKind::Chase &&
        (lastDistanceToVehicle_ < lastTargetDistance_ || vehicle_->InReverse())) {
        ++transitionSteps_;
    }
    if (displaced || transitionSteps_ != 0)
        lastDistanceToVehicle_ = distance;
    else
        KeepDistance(view, distance);

    lastTargetDistance_ = FixedDistance(position_, target);
    transitionSteps_ = std::max(0, transitionSteps_ - 1);
}

void CTarmavoxCamera::KeepDistance(CameraView const& view, Fixed distance) {
    if (distance == Fixed() || vehicle_->TopSpeed() == 0) return;
    Fixed const change =
        Fixed::FromRaw((DistanceAtSpeed(view, *vehicle_) - lastDistanceToVehicle_).Raw() >> 1);
    lastDistanceToVehicle_ += change;
    Vector3 const vehicle = vehicle_->CameraPosition();
    double const scale = lastDistanceToVehicle_.ToDouble() / distance.ToDouble();
    position_.x = vehicle.x - Fixed::FromDouble((vehicle.x - position_.x).ToDouble() * scale);
    position_.z = vehicle.z - Fixed::FromDouble((vehicle.z - position_.z).ToDouble() * scale);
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
    if (transitionSteps_ == 0 && CurrentView().kind == ViewKind::Cockpit) {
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
