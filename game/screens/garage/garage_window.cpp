/*
 * Lets the player refit, service or exchange a car by changing car_, a copy of the real one. The
 * lot and the shop open in place of the garage, which hides and comes back when their message
 * arrives in OnChildMessage. Each change ends in Refresh or RefreshWithParts, so prices, gauge and
 * keys follow the copy. Leave checks the copy, builds the vehicle from it and tells kScreenDone.
 */
#include "game/screens/garage/garage_window.h"

#include <utility>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/career/car_service.h"
#include "game/career/player.h"
#include "game/display/window_manager.h"
#include "game/input/key_state.h"
#include "game/screens/garage/car_lot_window.h"
#include "game/screens/garage/shop_window.h"
#include "game/vehicles/car/body_models.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "texts/game/garage.h"

namespace tarmavox {
namespace {

enum ChildId { kPlanId = 1, kExitId = 7, kCarLotId, kFullServiceId, kPartsId };

constexpr Rect kParts{41, 165, 206, 289}, kPlan{452, 87, 640, 376};
constexpr Rect kName{457, 32, 547, 48}, kMoney{553, 32, 616, 48};
constexpr Point kNamePlate{452, 19}, kGauge{75, 141};
constexpr int kGaugeSegments = 21, kSegmentWidth = 6;
constexpr Vector3 kCarPlaces[] = {{-35_fx, 25_fx, 103_fx},
                                  {-36_fx, 25_fx, 104_fx},
                                  {-36_fx, 25_fx, 105_fx},
                                  {-43_fx, 30_fx, 124_fx},
                                  {-50_fx, 33_fx, 148_fx}};

CCarConfig CopyOfPlayersCar() {
    // The scenario's car has to be prepared before it is described, or the copy could miss it.
    // Without a vehicle the garage works on an empty configuration.
    Player().PrepareScenarioCar();
    return PlayerVehicle() ? DescribeCar(*PlayerVehicle()) : CCarConfig();
}

CCarModel* PlayersModel() {
    return PlayerVehicle() ? PlayerVehicle()->GetModel() : nullptr;
}

}  // namespace

GarageWindow::GarageWindow()
    : PaintedWindow("garage.bmp", {0, 0}, kId),
      car_(CopyOfPlayersCar()),
      shownCarId_(car_.carId),
      namePlate_(LoadGameBitmap("carName.bmp")),
      gaugeSegment_(LoadGameBitmap("Gasgge.bmp")),
      fullService_(Add<FormattedTextButtonWindow>(Point{448, 390}, kFullServiceId, "fsButn.bmp")),
      parts_(Add<PartsListWindow>(kParts, kPartsId)),
      plan_(Add<CarPlanWindow>(kPlan, kPlanId, CarPlanWindow::Look::kPainted)),
      service_(Add<ServiceWindow>(car_)) {
    AddKey({527, 425}, kExitId, text::kLeaveWorkshop);
    SetEnabled(AddKey({40, 19}, kCarLotId, text::kCarLot, "lotButn.bmp"),
               !Player().GetScenarioSettings().carLotLocked);
}

void GarageWindow::Initialize() {
    UseDaylightTextures();
    PlaceCarModel();
    RefreshWithParts();
    WindowManager().PushKeyFocusWindow(*this);
}

// --- What it shows ---

void GarageWindow::Refresh() {
    // Remembered so that DrawContent can tell when the cash has changed since the last refresh.
    shownCash_ = Player().GetCash();
    Wipe();
    DrawHeader();
    DrawGasGauge();
    int const cost = GetServiceCost(car_);
    fullService_.SetTexts(LocalText(text::kFullService), Dollars(cost));
    SetEnabled(fullService_, IsAffordable(cost));
    service_.Refresh();
    ItemRecord const* const engine = Catalogue().FindItem(car_.engine.id);
    DebugPrintf("Garage: %s with %s and %zu weapons, service $%d, cash $%d", car_.name.c_str(),
                engine ? engine->name.c_str() : "no engine", car_.weapons.size(), cost, shownCash_);
}

void GarageWindow::RefreshWithParts() {
    // Needed when parts may have changed; Refresh alone leaves the list and the plan as they are.
    parts_.FillPartsList(car_);
    plan_.UpdateCarPicture(car_);
    Refresh();
}

void GarageWindow::DrawHeader() {
    namePlate_.Blt(image_, kNamePlate);
    Write(car_.name, kName, {16, kBlack, TextAlign::Center});
    Write(Dollars(shownCash_), kMoney, {16, kBlack, TextAlign::Center});
}

void GarageWindow::DrawGasGauge() {
    // 50 units of gas in a tank of 100 light 50 * 21 / 100 = 10 segments. An overfull tank stops
    // at 21, and a car without a tank shows none instead of dividing by zero.
    int const level =
        car_.tankSize > 0 ? std::min(car_.gas * kGaugeSegments / car_.tankSize, kGaugeSegments) : 0;
    for (int segment = 0; segment < level; ++segment)
        gaugeSegment_.Blt(image_, {kGauge.x + kSegmentWidth * segment, kGauge.y});
}

// The player's own model stays where it is in the city, and keeps the dents.
void GarageWindow::PlaceCarModel() {
    shownCar_.Show(car_);
    CCarModel* const own = PlayersModel();
    if (!own) return;
    // The exchange stores the new id and yields the old one. On the first call both are equal,
    // since the constructor set them so, and the model keeps its dents. After another car was
    // chosen in the lot they differ, and the model is created anew.
    if (std::exchange(shownCarId_, car_.carId) != car_.carId) {
        own->Create(GetBodyModelId(car_.frame.id));
        // A skin that can't be set is replaced by the empty one.
        if (own->SetSkin(car_.skin) != CarSkin::Result::kOk) own->SetSkin({});
    }
    // Comes after a possible new creation, so that the shown car takes the damage of the model
    // that now belongs to it.
    shownCar_.Model().CopyDamageOf(*own);
}

void GarageWindow::ClearDents() {
    // Both models are cleared, because PlaceCarModel copies the damage of the player's own and
    // would otherwise bring the dents back.
    shownCar_.Model().ClearDamage();
    if (CCarModel* const own = PlayersModel()) own->ClearDamage();
}

void GarageWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    // Refresh stores the new amount, so one change of cash causes one refresh and not one per
    // frame.
    if (shownCash_ != Player().GetCash()) Refresh();  // others play on, and a bounty may come in
    PaintedWindow::DrawContent(target, area);
    shownCar_.DrawOnTurntable(target, kCarPlaces);
}

// --- What the player does ---

template <class Screen, class... Arguments>
void GarageWindow::Open(Arguments&&... arguments) {
    // The garage is only hidden, and its case for the new screen's id in OnChildMessage shows it
    // again. The screen gets this window as its owner and car_ to work on.
    Hide();
    Parent()->Add<Screen>(*this, car_, std::forward<Arguments>(arguments)...).Initialize();
}

void GarageWindow::FullService() {
    // The dents go only if the service was really bought. The refresh happens either way.
    if (BuyFullService(car_)) ClearDents();
    Refresh();
}

void GarageWindow::Leave() {
    // A car that fails the check keeps the player in the garage, with the real vehicle unchanged.
    if (!CheckRoadworthy(car_)) return;
    if (CCarModel* const own = PlayersModel()) {
        car_.UpdateValue();
        // The lock has to enclose the whole of BuildCar and be released right after it. Without a
        // model nothing is built, but kScreenDone is told all the same.
        own->SetLocked(true);
        BuildCar(car_, *PlayerVehicle());
        own->SetLocked(false);
    }
    Tell(kScreenDone);
}

bool GarageWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    switch (senderId) {
        case kPlanId:
            // A click on the plan names a slot but no item, just as a heading in the parts list
            // does.
            Open<BuySellWindow>(static_cast<PartSlot>(value), UniqueId());
            return true;
        case kPartsId:
            if (auto const row = parts_.ChosenRow(message, value)) Open<BuySellWindow>(row->slot, row->item);
            return true;
        case kCarLotId:
            Open<CarLotWindow>();
            return true;
        case CarLotWindow::kId:
            // The lot may have put a different car into car_, so the models are renewed first.
            // What follows, the parts and showing the garage again, is the same as after the shop.
            PlaceCarModel();
            [[fallthrough]];
        case BuySellWindow::kId:
            RefreshWithParts();
            Show();
            return true;
        case ServiceWindow::kId:
            // A value other than zero stands for work that removes the dents.
            if (value) ClearDents();
            Refresh();
            return true;
        case kFullServiceId:
            FullService();
            return true;
        case kExitId:
            Leave();
            return true;
        default:
            return false;
    }
}

bool GarageWindow::OnKeyDown(int key, int) {
    // A held Enter would otherwise buy the full service and leave the garage at once.
    if (Keyboard().IsRepeating()) return true;
    // The first Enter buys the service and the next one leaves. The flag is exchanged only if the
    // key is Enter, so other keys don't use it up.
    if (key == platform::kKeyEnter && std::exchange(firstEnter_, false))
        FullService();
    else if (key == platform::kKeyEnter || key == platform::kKeyEscape)
        Leave();
    return true;
}

}  // namespace tarmavox
