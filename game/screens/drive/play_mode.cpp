/*
 * Keeps what the driving screen needs between pictures: sky, half-size buffer, cockpit state and
 * key bindings. BuildScreen has to come before the first picture, because BeginPicture
 * dereferences the sky and the buffer, and DestroyScreen releases them again. The cockpit is
 * looked up in the window tree each time instead of being held by pointer, while its visibility
 * flags are kept here.
 */
#include "game/screens/drive/play_mode.h"

#include "game/base/directories.h"
#include "game/base/fatal.h"
#include "game/base/language.h"
#include "game/dashboard/dashboard.h"
#include "game/dashboard/helicopter/cockpit_window.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/engine/models/model_file.h"
#include "game/input/input_file.h"
#include "game/screens/drive/play_keys.h"
#include "game/world/world_settings.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// The colours that all models and textures are made of.
Palette const& ViewColors() {
    // Read once, at the first use, and kept for the rest of the program. A missing model file or
    // colour table is fatal, as no model could be shown properly without them.
    static Palette const colors = [] {
        auto const models = platform::ReadFile(GetPath(DirModels, "ZOR3D1.MAX"));
        auto const triples = models ? ReadModelPalette(*models, "CMAP") : std::nullopt;
        if (!triples) FatalAppError(LocalText(text::kNoResources));
        return ColoursOf(*triples);
    }();
    return colors;
}

}  // namespace

GameModePlayData& PlayMode() {
    static GameModePlayData mode;
    return mode;
}

void GameModePlayData::BuildScreen() {
    sky_ = std::make_unique<SkyImage>(CitySettings().night);
    if (DashDecorator()) DashDecorator()->ReloadDashBitmaps();
    // Needs a current screen. One of 640 by 480 gives a buffer of 320 by 240.
    viewBuffer_ = std::make_unique<CBackBuffer>(CurrentScreen()->Width() / 2, CurrentScreen()->Height() / 2);
}

void GameModePlayData::DestroyScreen() {
    // Only the cockpit's visibility is reset; the state of the flaps lasts until the next drive.
    cockpitShown_ = false;
    if (CockpitWindow* const cockpit = FindCockpit()) cockpit->Close();
    sky_.reset();
    viewBuffer_.reset();
}

void GameModePlayData::ActivatePalette() {
    CurrentScreen()->SetPalette(ViewColors());
    GamePalette().colors = ViewColors();
}

void GameModePlayData::ShowHour() {
    // Without a built screen there is no sky to change; BuildScreen picks the right one later.
    if (sky_) sky_->SetSky(CitySettings().night);
    if (DashDecorator()) DashDecorator()->ReloadDashBitmaps();
}

CockpitWindow* GameModePlayData::FindCockpit() const {
    GraphicWindow const* const root = WindowManager().ScreenRoot();
    // The cast relies on no other child of the root using the cockpit's id.
    return root ? static_cast<CockpitWindow*>(root->FindChild(CockpitWindow::kId)) : nullptr;
}

void GameModePlayData::ShowDashboard() {
    if (!cockpitEnabled) return;
    if (!FindCockpit()) WindowManager().ScreenRoot()->Add<CockpitWindow>();
    cockpitShown_ = true;
    FindCockpit()->SetShown(cockpitShown_, flapsShown_);
}

void GameModePlayData::HideDashboard() {
    cockpitShown_ = false;
    if (CockpitWindow* const cockpit = FindCockpit()) cockpit->SetShown(cockpitShown_, flapsShown_);
}

void GameModePlayData::ToggleEquipmentPanel() {
    // The flag changes even while no cockpit window exists, and ShowDashboard applies it later.
    // With the cockpit disabled it ends up false.
    flapsShown_ = !flapsShown_ && cockpitEnabled;
    if (CockpitWindow* const cockpit = FindCockpit()) cockpit->SetShown(cockpitShown_, flapsShown_);
}

void GameModePlayData::StepCockpit() {
    if (CockpitWindow* const cockpit = cockpitShown_ ? FindCockpit() : nullptr) cockpit->Step();
}

Rect GameModePlayData::ComputeViewSizes() const {
    // An open cockpit leaves the 3D view only its own cut-out; otherwise the view has the whole
    // screen, or an empty rectangle without one.
    if (cockpitShown_) return CockpitWindow::kView;
    return CurrentScreen() ? CurrentScreen()->Bounds() : Rect{};
}

void GameModePlayData::InitKeyBindings() {
    auto const own = LoadInputBindings(GetPath(DirSettings, kInputFile));
    controls.SetBindings(PlayBindings(own.value_or(DefaultDrivingBindings())));
}

// They act as they will when they have been read from their file.
void GameModePlayData::SetPlayerBindings(BindingList bindings) {
    // Invalid bindings go before the merge, so that only the player's entries are tested and the
    // fixed keys stay.
    std::erase_if(bindings, [](Binding& binding) { return !IsValidBinding(binding); });
    controls.SetBindings(PlayBindings(bindings));
}

}  // namespace tarmavox
