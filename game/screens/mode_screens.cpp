/*
 * Maps each mode that has a screen to a background and a function that makes its window.
 * BuildScreen looks the mode up, hands the new window to the screen root, initializes it and then
 * takes the colours of the background. DestroyScreen empties the root again. BuildScreen doesn't
 * clear an earlier screen itself, so the caller has to do that first if only one is to stand.
 */
#include "game/screens/mode_screens.h"

#include <algorithm>
#include <memory>

#include "game/display/window_manager.h"
#include "game/screens/background.h"
#include "game/screens/extras/import_window.h"
#include "game/screens/factory/create_car_window.h"
#include "game/screens/garage/garage_window.h"
#include "game/screens/menus/menus.h"
#include "game/screens/menus/station_menu.h"
#include "game/screens/network/network_lists.h"

namespace tarmavox {

namespace {

struct ModeScreen {
    GameMode mode;
    char const* background;  // its colours are the screen's
    std::unique_ptr<GraphicWindow> (*make)();
};

// The items are a template argument, so each menu gets a function without parameters that fits
// ModeScreen::make.
template <class Menu, MenuItems const& items>
std::unique_ptr<GraphicWindow> MakeMenu() {
    return std::make_unique<Menu>(items);
}

// The lambdas capture nothing and so convert to plain function pointers. Those using make_unique
// name the base type as their result, since the pointer type must match exactly.
constexpr ModeScreen kScreens[] = {
    {GameMode::MainMenu, "tvMenu1.bmp", MakeMenu<TarmavoxMainMenu, kMainMenu>},
    {GameMode::RaceMenu, "tvMenu1.bmp", MakeMenu<TarmavoxMenuTwo, kRaceMenu>},
    {GameMode::NameAndCarMenu, "tvMenu1.bmp", MakeMenu<TarmavoxMainMenu, kNameAndCarMenu>},
    {GameMode::NetworkMenu, "tvMenu1.bmp", MakeMenu<TarmavoxMenuTwo, kNetworkMenu>},
    {GameMode::ConnectionMenu, "tvMenu1.bmp", [] { return MakeProviderMenu(kJoinMenuId); }},
    {GameMode::HostMenu, "tvMenu1.bmp", [] { return MakeProviderMenu(kHostMenuId); }},
    {GameMode::SessionList, "tvMenu1.bmp", MakeSessionMenu},
    {GameMode::StationMenu, "tvMenu2.bmp",
     []() -> std::unique_ptr<GraphicWindow> { return std::make_unique<TarmavoxStationMenu>(); }},
    {GameMode::CityImport, ImportWindow::kBackground,
     []() -> std::unique_ptr<GraphicWindow> { return std::make_unique<ImportWindow>(); }},
    {GameMode::CarFactory, "factory.bmp",
     []() -> std::unique_ptr<GraphicWindow> { return std::make_unique<CreateCarWindow>(); }},
    {GameMode::Garage, "garage.bmp",
     []() -> std::unique_ptr<GraphicWindow> { return std::make_unique<GarageWindow>(); }},
};

ModeScreen const* FindScreen(GameMode mode) {
    auto const found = std::ranges::find(kScreens, mode, &ModeScreen::mode);
    // The search yields a pointer into the static table, so it stays valid for the whole run.
    return found == std::end(kScreens) ? nullptr : found;
}

}  // namespace

bool HasScreen(GameMode mode) {
    return FindScreen(mode) != nullptr;
}

void BuildScreen(GameMode mode) {
    ModeScreen const* const screen = FindScreen(mode);
    if (!screen) return;
    auto window = screen->make();
    // The reference is taken before the move leaves window empty. The root owns the object from
    // then on.
    GraphicWindow& added = *window;
    WindowManager().ScreenRoot()->AddChild(std::move(window));
    // Runs once the window has its place under the root, because Initialize adds children and
    // registers the window with the window manager.
    added.Initialize();
    ActivateScreenPalette(mode);
}

void ActivateScreenPalette(GameMode mode) {
    // A mode without a screen leaves the colours as they are.
    if (ModeScreen const* const screen = FindScreen(mode)) TakeColorsOf(screen->background);
}

void DestroyScreen() {
    // The root itself stays and can take the next screen. Without a root there is nothing to
    // close.
    if (GraphicWindow* const root = WindowManager().ScreenRoot()) root->DeleteAllChildren();
}

}  // namespace tarmavox
