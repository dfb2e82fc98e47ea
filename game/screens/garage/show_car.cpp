/*
 * Draws a car model into a bitmap with the same renderer that the city uses. Show picks body and
 * skin and has to come before drawing; Draw then sets up a view of its own, places the parts,
 * renders them and puts the former view back. The turntable adds an angle that depends on the
 * clock, not on the number of frames.
 */
#include "game/screens/garage/show_car.h"

#include <utility>

#include "game/display/sky_image.h"
#include "game/engine/view.h"
#include "game/vehicles/car/body_models.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr int kFirstBodyModel = 418;
constexpr int kBodyAndWheels = 5;  // the first parts of a model
// Two milliseconds for a tenth of a degree make a full turn last 7.2 seconds.
constexpr std::uint32_t kFullTurn = 3600, kFirstTurn = 1700, kMsPerTenth = 2;
constexpr Fixed kTurntableTilt = 300_fx;

// In tenths of a degree. All turntables share it, and it goes on from where the last one stopped.
Fixed TurntableAngle() {
    constexpr std::uint32_t kLongestFrameMs = 250;
    static std::uint32_t lastMs = platform::Milliseconds(), turnedMs = 0;
    std::uint32_t const now = platform::Milliseconds();
    // The time since the last call is capped, so after a long pause the car moves on by at most
    // 125 tenths instead of jumping. Unsigned subtraction stays right when the clock wraps round.
    turnedMs =
        (turnedMs + std::min(now - std::exchange(lastMs, now), kLongestFrameMs)) % (kFullTurn * kMsPerTenth);
    // The angle falls as time passes: 1700 at the start, 1200 after a second. Adding a full turn
    // first keeps the unsigned difference from dropping below 0.
    return Fixed::FromInt(static_cast<int>((kFirstTurn + kFullTurn - turnedMs / kMsPerTenth) % kFullTurn));
}

// Changes the renderer's shared view, so the caller has to save it before and restore it after.
void LookAlongZ(platform::Surface& pixels) {
    SetViewport({.width = pixels.Width(),
                 .height = pixels.Height(),
                 .rowPitch = pixels.Pitch(),
                 .rows = pixels.Height()});
    SetupViewFrustum();
    SetFrameBuffer(pixels.Row(0));
    SetCamera({}, Matrix4::Identity());
    SetFarClip({});
    SetFog({}, Fixed::FromRaw(INT32_MAX), 1_fx);
    SetSkinColours({});
}

}  // namespace

void UseDaylightTextures() {
    SkyImage const day(false);  // a sky brings the textures of its hour
}

Matrix4 ShowOrientation(Fixed turn, Fixed tilt) {
    Matrix4 orientation = Matrix4::Identity();
    MatrixRotateY(turn, orientation);
    MatrixRotateX(tilt, orientation);
    return orientation;
}

bool ShowCar::Show(CCarConfig const& car) {
    int const body = GetBodyModelId(car.frame.id);
    // A refused skin is remembered as well, so asking again for the same car repeats the answer
    // without loading anything.
    if (body == model_.ModelId() && car.skin == skin_) return isSkinUsable_;
    model_.Create(body);
    skin_ = car.skin;
    isSkinUsable_ = model_.SetSkin(car.skin) == CarSkin::Result::kOk;
    // The car falls back to no skin and can still be drawn.
    if (!isSkinUsable_) model_.SetSkin({});
    return isSkinUsable_;
}

void ShowCar::Draw(CBackBuffer& target, Vector3 const& place, Matrix4 const& orientation) {
    ViewState const cityView = View();
    LookAlongZ(target.Pixels());
    model_.SetPosition(place);
    model_.SetOrientation(orientation);
    model_.UpdatePlacement();
    CellItem* chain = nullptr;
    for (CellItem& part : std::span(model_.Parts(), kBodyAndWheels)) {
        if (!part.object) continue;
        PlaceObject(*part.object, {.position = part.position, .orientation = part.orientation});
        // Each part goes to the head of the chain, which overwrites the link left from the last
        // drawing. Parts without an object stay out.
        part.next = std::exchange(chain, &part);
    }
    RenderFrameTextured(chain);
    RestoreView(cityView);
}

void ShowCar::DrawOnTurntable(CBackBuffer& target, std::span<Vector3 const, 5> places) {
    // Model 420 stands at places[2]. The index isn't tested, so Show must have chosen one of the
    // five bodies first.
    Draw(target, places[model_.ModelId() - kFirstBodyModel],
         ShowOrientation(TurntableAngle(), kTurntableTilt));
}

}  // namespace tarmavox
