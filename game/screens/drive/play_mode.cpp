#include "game/screens/drive/play_mode.h"

#include "game/base/directories.h"
#include "game/base/fatal.h"
#include "game/dashboard/dashboard.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/engine/models/model_file.h"
#include "game/input/input_file.h"
#include "game/screens/drive/play_keys.h"
#include "game/world/world_settings.h"

namespace tarmavox {

namespace {

// The colours that all models and textures are made of.
Palette const& ViewColors() {
    static Palette const colors = [] {
        auto const models = platform::ReadFile(GetPath(DirModels, "ZOR3D1.MAX"));
        auto const triples = models ? ReadModelPalette(*models, "CMAP") : std::nullopt;
        if (!triples) FatalAppError("Unable to load resources\n");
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
    viewBuffer_ = std::make_unique<CBackBuffer>(CurrentScreen()->Width() / 2, CurrentScreen()->Height() / 2);
}

void GameModePlayData::DestroyScreen() {
    sky_.reset();
    viewBuffer_.reset();
}

void GameModePlayData::ActivatePalette() {
    CurrentScreen()->SetPalette(ViewColors());
    GamePalette().colors = ViewColors();
}

void GameModePlayData::ShowHour() {
    if (sky_) sky_->SetSky(CitySettings().night);
    if (DashDecorator()) DashDecorator()->ReloadDashBitmaps();
}

void GameModePlayData::InitKeyBindings() {
    auto const own = LoadInputBindings(GetPath(DirSettings, kInputFile));
    controls.SetBindings(PlayBindings(own.value_or(DefaultDrivingBindings())));
}

// They act as they will when they have been read from their file.
void GameModePlayData::SetPlayerBindings(BindingList bindings) {
    std::erase_if(bindings, [](Binding& binding) { return !IsValidBinding(binding); });
    controls.SetBindings(PlayBindings(bindings));
}

}  // namespace tarmavox
