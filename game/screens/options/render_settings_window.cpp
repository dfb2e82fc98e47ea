/*
 * Lets the player choose textures, sky, detail and fog, and shows a small preview of the choice.
 * SetSettings brings values into range, sets the controls and stores the result; later messages
 * from the controls change settings_ directly. GetSettings therefore gives the current choice
 * whether or not it was confirmed. Initialize has to run before SetSettings, which uses the
 * controls it creates.
 */
#include "game/screens/options/render_settings_window.h"

#include <algorithm>

#include "game/display/keyed_bitmap.h"
#include "game/display/widgets/slider.h"
#include "game/screens/screen_buttons.h"
#include "platform/clock.h"
#include "texts/game/options.h"

namespace tarmavox {

namespace {

// 1 and 2 are kOk and kCancel. The three detail buttons count up from kFirstDetail and take 7 to
// 9, so a fourth would collide with kFog.
enum Id { kBuildings = 3, kGround, kSky, kDetail, kFirstDetail, kFog = 10 };

// In the order of ViewDetail, since SetSettings and OnChildMessage convert between its values and
// button indices.
constexpr Point kDetailPlaces[] = {{266, 293}, {266, 321}, {266, 348}};
constexpr int kMostFog = 24;

// The clouds pass behind a window; their picture is twice as wide and repeats itself.
constexpr Point kSkyPlace{331, 56}, kGroundPlace{331, 120}, kBuildingPlace{345, 108};
constexpr int kSkyWidth = 200, kSkyHeight = 66;
constexpr std::uint32_t kMsForEachPixel = 150;

ButtonState ToState(bool on) {
    return on ? kOn : kOff;
}

}  // namespace

RenderSettingsWindow::RenderSettingsWindow() : OptionWindow("render.bmp", kId) {}

void RenderSettingsWindow::Initialize() {
    AddLabels({{text::kBuildingTextures, {138, 70, 276, 90}, 18},
               {text::kGroundTextures, {138, 113, 276, 133}, 18},
               {text::kSky, {138, 157, 276, 177}, 18},
               {text::kAlwaysLow, {74, 294, 252, 317}, 16, TextAlign::Right},
               {text::kLowHigh, {74, 323, 252, 343}, 16, TextAlign::Right},
               {text::kAlwaysHigh, {74, 351, 252, 371}, 16, TextAlign::Right},
               {text::kNear, {76, 246, 138, 262}, 14},
               {text::kFar, {222, 246, 288, 262}, 14, TextAlign::Right},
               {text::kFogCloseness, {130, 246, 230, 262}, 14, TextAlign::Center}});
    buildings_ = &Add<SoundCheckBoxWindow>(Point{78, 64}, kBuildings);
    ground_ = &Add<SoundCheckBoxWindow>(Point{78, 106}, kGround);
    sky_ = &Add<SoundCheckBoxWindow>(Point{78, 148}, kSky);
    detail_ = &Add<ButtonGroup>(kDetail);
    int id = kFirstDetail;
    for (Point const at : kDetailPlaces) Add<SoundRadioButtonWindow>(detail_, at, id++);
    fog_ = &Add<SliderWindow>(Rect{73, 215, 293, 241}, kFog, SlideAxis::Horizontal,
                              SliderLook{.thumb = "rendscrl.bmp"});
    fog_->SetMaximum(kMostFog);
    AddKeyButton(*this, {331, 320}, kOk, text::kGraphicsOk);
    AddKeyButton(*this, {433, 320}, kCancel, text::kGraphicsCancel);
    SetSettings(settings_);
    TakeInput();
}

void RenderSettingsWindow::SetSettings(RenderSettings const& settings) {
    // The argument can be settings_ itself, as in Initialize, so a copy is corrected, and
    // settings_ is written after the controls are set. A fog level of 30 becomes 24, -2 becomes 0.
    RenderSettings shown = settings;
    shown.view.detail = std::clamp(shown.view.detail, ViewDetail::kAlwaysLow, ViewDetail::kAlwaysHigh);
    shown.fogLevel = std::clamp(shown.fogLevel, 0, kMostFog);
    buildings_->SetState(ToState(shown.buildingTextures));
    ground_->SetState(ToState(shown.groundTextures));
    sky_->SetState(ToState(shown.view.sky));
    detail_->SelectIndex(static_cast<int>(shown.view.detail));
    fog_->SetValue(shown.fogLevel);
    settings_ = shown;
    LoadPreviews();
}

void RenderSettingsWindow::LoadPreviews() {
    // The middle choice shares the high pictures: with ground textures it loads "grndhitx.bmp".
    std::string const detail = settings_.view.detail == ViewDetail::kAlwaysLow ? "lo" : "hi";
    auto const ending = [](bool textures) { return textures ? "tx.bmp" : "no.bmp"; };
    skyPicture_ = LoadGameBitmap(settings_.view.sky ? "skycool.bmp" : "skygray.bmp");
    groundPicture_ = LoadGameBitmap("grnd" + detail + ending(settings_.groundTextures));
    buildingPicture_ = LoadKeyedBitmap("bldg" + detail + ending(settings_.buildingTextures));
}

void RenderSettingsWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    OptionWindow::DrawContent(target, area);
    auto const place = [&area](Point at) { return Point{area.left + at.x, area.top + at.y}; };
    // Runs from 0 to 199 and starts over after 200 * 150 ms = 30 s; at 45000 ms it is 300 % 200 =
    // 100. At 199 the cut ends at 399, still inside the picture of double width.
    int const passed = static_cast<int>(platform::Milliseconds() / kMsForEachPixel % kSkyWidth);
    skyPicture_.Blt(target, place(kSkyPlace), Rect::Sized(passed, 0, kSkyWidth, kSkyHeight));
    // The sky reaches down to 56 + 66 = 122, so the ground, from 120 on, covers its last two rows.
    // The building comes last to stand in front of both.
    groundPicture_.Blt(target, place(kGroundPlace));
    buildingPicture_.Blt(target, place(kBuildingPlace));
}

bool RenderSettingsWindow::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    switch (senderId) {
        case kBuildings:
            settings_.buildingTextures = value == kOn;
            break;
        case kGround:
            settings_.groundTextures = value == kOn;
            break;
        case kSky:
            settings_.view.sky = value == kOn;
            break;
        case kDetail:
            // A negative index counts as the first button.
            settings_.view.detail = static_cast<ViewDetail>(std::max(detail_->GetSelectedIndex(), 0));
            break;
        case kFog:
            settings_.fogLevel = value;
            // No preview depends on the fog, so the pictures needn't be loaded again.
            return true;
        default:
            return OptionWindow::OnChildMessage(sender, senderId, message, value);
    }
    LoadPreviews();
    return true;
}

}  // namespace tarmavox
