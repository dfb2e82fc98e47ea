/*
 * Gathers what the game reports and what the player's car shows, and lays it over the picture. The
 * layout of the car's class, the chosen style and the camera's place together decide where the
 * instruments go, so a change in one of them leads to PlaceInstruments. Step reads the car and
 * moves the parts on; Draw then adds the floating models to the 3D view, and DrawHeadsUp paints
 * the flat parts over it. One instance exists at a time, reached through DashDecorator.
 */
#include "game/dashboard/dashboard.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/base/random.h"
#include "game/dashboard/dash_command.h"
#include "game/engine/camera.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/world/world_settings.h"
#include "platform/clock.h"
#include "texts/game/drive.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr int kFirstClass = 3;  // whose cockpit is there before the player has a car
constexpr std::uint8_t kNeedle = 255, kRedNeedle = 225;

constexpr double kScaleDegrees = 278;
constexpr int kDialStart = 235, kDialLength = 30;
// The slot along which the needle of one cockpit moves.
constexpr int kSlotLeft = 233, kSlotLength = 147, kSlotTop = 385;
constexpr DialLayout kSlotNeedle{{kSlotLeft, kSlotTop}, kDialLength, 135, 0.75};

constexpr int kSpeedDigitStep = 12;

constexpr double kWarningSeconds = 60;
constexpr Color kClockColor{0, 255, 0}, kLateColor{255, 0, 0};

constexpr int kPackageCount = 152;
constexpr int kKillTexts = 5;

char const* NameOf(int driverId) {
    // A driver who is not found, perhaps because he has left, gets the usual name, so that callers
    // always have a text.
    IDriver* const driver = Above().server->FindPlayer(driverId);
    return driver ? driver->GetName() : LocalText(text::kUsualName);
}

}  // namespace

CLumetraBufferDecorator::CLumetraBufferDecorator() {
    LoadDash(kFirstClass);
}

void CLumetraBufferDecorator::LoadDash(int carClass) {
    DashLayout const& layout = DashLayoutOf(carClass);
    // Compares addresses, so classes that share a layout load nothing again. The pointer is kept,
    // and both calls below read it, so it must be set first.
    if (&layout == layout_) return;
    layout_ = &layout;
    LoadPictures();
    PlaceInstruments();
}

void CLumetraBufferDecorator::LoadPictures() {
    // The hour is read only here. A change of it needs ReloadDashBitmaps, since LoadDash returns
    // early for the same layout.
    bool const night = CitySettings().night;
    std::string const folder = night ? "bmp\\darkdash\\" : "bmp\\dash\\";
    cockpit_.Load(folder + layout_->name + "f", layout_->layers);
    wheel_.Load((night ? "bmp\\darksteer\\" : "bmp\\steer\\") + std::string(layout_->name));
    leftPanel_ = LoadCutOut(folder + "light-1.bmp");
    rightPanel_ = LoadCutOut(folder + "light-2.bmp");
}

void CLumetraBufferDecorator::ReloadDashBitmaps() {
    LoadPictures();
}

void CLumetraBufferDecorator::PlaceInstruments() {
    DashLayout const& layout = *layout_;
    speedDial_.SetMaximum(layout.topSpeed);
    // The factor shrinks as the top speed grows, so that their product stays 278 degrees: a top
    // speed of 139 gives 2 degrees for each unit. The revolution dial's 2.78 does the same for a
    // scale of 100.
    speedDial_.Place({layout.speedDial, kDialLength, kDialStart, kScaleDegrees / layout.topSpeed});
    if (layout.revolutionDial) revolutionDial_.Place({*layout.revolutionDial, kDialLength, kDialStart, 2.78});
    if (InCockpit()) {
        places_ = {layout.map, layout.clock, layout.damagePicture, layout.weaponStrip, layout.weaponCells};
        fuelDial_.Place(layout.fuelDial);
        batteryDial_.Place(layout.batteryDial);
    } else {
        places_ = {kBareDash.map, kBareDash.clock, kBareDash.damagePicture, kBareDash.weaponStrip,
                   kBareDash.weaponCells};
        fuelDial_.Place(kBareDash.fuelDial);
        batteryDial_.Place(kBareDash.batteryDial);
    }
}

void CLumetraBufferDecorator::SetDashStyle(DashStyle style) {
    // Dropped outside the car, where cockpitOn_ keeps the choice for the next time the camera is
    // inside.
    if (!inCar_) return;
    cockpitOn_ = style == DashStyle::kCockpit;
    PlaceInstruments();
}

// --- What the game tells ---

void CLumetraBufferDecorator::ShowMessageText(int style, std::string const& text) {
    DebugPrintf("Dashboard: %s", text.c_str());
    messages_.Touch(platform::Milliseconds());
    if (style & kBannerMessage)
        banner_.Show(text);
    else
        messages_.Add(style, text);
}

void CLumetraBufferDecorator::TargetNextDriver() {
    if (!radar_.SelectNext()) return;
    IDriver* const driver = radar_.Get()->GetDriver();
    ShowMessageById(kGreenMessage, text::kTargetSelected, driver->GetName());
}

// The texts give a description and a short name with a stroke between them.
void CLumetraBufferDecorator::PickRandomPackage() {
    // The remainder runs from 0 to 151, one number for each package text.
    std::string const package = LocalText(text::kFirstPackage + GameRandom().Next() % kPackageCount);
    // "crate/box" would show "crate". Without a stroke, find gives npos and substr keeps the whole
    // text.
    ShowMessageText(kGreenMessage, package.substr(0, package.find('/')));
}

void CLumetraBufferDecorator::ShowKillMessage(int killer, int victim) {
    char const *const killerName = NameOf(killer), *const victimName = NameOf(victim);
    bool const victimFirst = GameRandom().Next() % 2 == 1;
    // There are two groups of five texts, one naming the killer first and one the victim. The
    // order of the names below must follow the same choice, or the roles would be swapped.
    int const text =
        (victimFirst ? text::kFirstWasKilled : text::kFirstKilled) + GameRandom().Next() % kKillTexts;
    ShowMessageText(kPlainMessage, victimFirst ? FormatText(LocalText(text), victimName, killerName)
                                               : FormatText(LocalText(text), killerName, victimName));
}

// --- Every step ---

void CLumetraBufferDecorator::Step() {
    bool const inCar = GameCamera().CurrentView().kind == ViewKind::Cockpit;
    // Must come before ReadCar: PlaceInstruments puts the speed needle back at the layout's place,
    // and SetSpeed then moves a sliding needle to where the speed wants it.
    if (inCar != inCar_) {
        inCar_ = inCar;
        PlaceInstruments();
    }
    std::uint32_t const now = platform::Milliseconds();
    ReadCar();
    map_.Step();
    packages_.Step();
    banner_.Step(now);
    messages_.Age(now);
}

void CLumetraBufferDecorator::ReadCar() {
    IVehicle* const car = PlayerVehicle();
    // Without a car the dials and the wheel keep their last values.
    if (!car) return;
    map_.SetPosition(car->GetTile(), car->SeenHeading());
    SetSpeed(car->speed);
    revolutionDial_.Set(car->UpdateEngine());
    // A limit of 0 would divide by zero, so the wheel then stays as it is. The cast comes before
    // the division, as whole numbers would leave nothing between 0 and full lock.
    if (IDriver const* const driver = car->GetDriver(); driver && car->maxSteering != 0)
        wheel_.Turn(static_cast<double>(driver->steering) / car->maxSteering);
}

void CLumetraBufferDecorator::SetSpeed(int speed) {
    speed_ = speed;
    // The needle gets the speed as the layout converts it, while speed_ keeps the plain number for
    // the digits.
    speedDial_.Set(layout_->NeedleSpeed(speed));
    if (!layout_->hasSpeedSlider) return;
    DialLayout needle = kSlotNeedle;
    // Starts from a fresh copy each time, so that shifts do not add up. At half the top speed the
    // needle moves 73 pixels, from 233 to 306.
    needle.center.x += speedDial_.Value() * kSlotLength / layout_->topSpeed;
    speedDial_.Place(needle);
}

// --- Every picture ---

void CLumetraBufferDecorator::Draw(Fixed share) {
    frameRate_.Count(platform::Milliseconds());
    banner_.Draw(share);
    // The packages hang lower only when the mirror is really drawn, which takes both the view from
    // inside and the switch.
    if (PlayerDriver()) packages_.Draw(PlayerDriver()->GetPackageCount(), inCar_ && mirrorOn_, share);
}

void CLumetraBufferDecorator::DrawHeadsUp(CBackBuffer& screen, CityViewer const& viewer) {
    // Hiding the dashboard leaves the messages, the hint over a wreck and the frame rate visible.
    // What is drawn later lies over what came before.
    if (shown_) {
        if (radarOn_) radar_.Draw(screen);
        DrawInstruments(screen);
        if (inCar_ && mirrorOn_) mirror_.Draw(screen, viewer);
        DrawRaceClock(screen);
    }
    messages_.Draw(screen);
    DrawWayOn(screen);
    if (shown_) panel_.DrawScenarioPanel(screen);
    frameRate_.Draw(screen);
}

void CLumetraBufferDecorator::DrawInstruments(CBackBuffer& screen) {
    // The map lies behind a hole of the cockpit.
    map_.Draw(screen, places_.map, {radar_.Get(), detectorOn_});
    if (InCockpit()) {
        // Comes before the icons, needles and wheel, which it would otherwise cover.
        cockpit_.Draw(screen);
    } else {
        leftPanel_.Blt(screen, {0, screen.Height() - leftPanel_.Height()});
        rightPanel_.Blt(screen,
                        {screen.Width() - rightPanel_.Width(), screen.Height() - rightPanel_.Height()});
    }
    damage_.Draw(screen, places_.damage);
    weapons_.Draw(screen, places_.weapons, places_.weaponCells, digits_);
    batteryDial_.Draw(screen, kRedNeedle);
    // Outside the cockpit digits stand in for the speed dial, and there are no revolutions and no
    // wheel.
    if (!InCockpit()) {
        digits_.Draw(screen, kBareDash.speed, speed_, kSpeedDigitStep);
        fuelDial_.Draw(screen, kRedNeedle);
        return;
    }
    speedDial_.Draw(screen, kNeedle);
    if (layout_->revolutionDial) revolutionDial_.Draw(screen, kNeedle);
    fuelDial_.Draw(screen, layout_->isFuelRed ? kRedNeedle : kNeedle);
    wheel_.Draw(screen, layout_->steeringWheel);
}

void CLumetraBufferDecorator::DrawRaceClock(CBackBuffer& screen) {
    // A limit of 0, as at the start, means that no race is timed.
    if (limitSeconds_ <= 0) return;
    // Stops at 0 when time is up, while the elapsed part runs on. With a limit of 90 and 40
    // seconds gone, 50 are left, which is already shown in red.
    double const left = std::max(limitSeconds_ - elapsedSeconds_, 0.0);
    clock_.Draw(screen, ClockText(elapsedSeconds_) + " / " + ClockText(left),
                {places_.clock.x + 1, places_.clock.y + 1},
                left > kWarningSeconds ? kClockColor : kLateColor);
}

// For as long as the player looks at his wreck.
void CLumetraBufferDecorator::DrawWayOn(CBackBuffer& screen) {
    // The car must still be there, but dead; without one there is no hint.
    if (!PlayerVehicle() || PlayerVehicle()->life != Life::kDead) return;
    wayOn_.Draw(screen, LocalText(text::kFireToContinue), {screen.Width() / 2, screen.Height() - 60},
                HeadsUpColor(), TextAlign::Center);
}

// --- The one dashboard ---

namespace {

std::unique_ptr<CLumetraBufferDecorator> decorator;

}  // namespace

void CreateDashDecorator() {
    if (decorator) return;
    decorator = std::make_unique<CLumetraBufferDecorator>();
    RegisterDashCommand();
}

void DestroyDashDecorator() {
    // The banner and the packages hand their models back to the mesh cache here. Pointers got from
    // DashDecorator are invalid afterwards.
    decorator.reset();
}

CLumetraBufferDecorator* DashDecorator() {
    return decorator.get();
}

}  // namespace tarmavox
