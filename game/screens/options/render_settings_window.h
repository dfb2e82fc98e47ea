// How the 3D view is drawn, with a small picture of what that looks like.
#pragma once

#include "game/screens/drive/view_settings.h"
#include "game/screens/options/option_window.h"

namespace tarmavox {

class ButtonGroup;
class CheckBoxWindow;
class SliderWindow;

struct RenderSettings {
    bool buildingTextures = false, groundTextures = false;
    ViewSettings view{ViewDetail::kAlwaysLow, false};
    int fogLevel = 0;  // see SetFogLevel

    bool operator==(RenderSettings const&) const = default;
};

class RenderSettingsWindow : public OptionWindow {
public:
    static constexpr int kId = 2005;

    RenderSettingsWindow();
    void Initialize() override;

    // Values outside their ranges are brought inside.
    void SetSettings(RenderSettings const& settings);
    RenderSettings const& GetSettings() const { return settings_; }

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void LoadPreviews();

    RenderSettings settings_;
    CheckBoxWindow *buildings_ = nullptr, *ground_ = nullptr, *sky_ = nullptr;
    ButtonGroup* detail_ = nullptr;
    SliderWindow* fog_ = nullptr;
    CBackBuffer skyPicture_, groundPicture_, buildingPicture_;
};

}  // namespace tarmavox
