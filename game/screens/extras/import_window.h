// The city import: opens a city or course, shows its map, and saves it as a course.
#pragma once

#include <array>

#include "game/screens/extras/city_map_window.h"
#include "game/screens/garage/screen_parts.h"

namespace tarmavox {

// Tells kScreenDone when the player wants to go back.
class ImportWindow : public PaintedWindow {
public:
    static constexpr int kId = 2201;
    static constexpr char kBackground[] = "import.bmp";

    ImportWindow() : PaintedWindow(kBackground, {0, 0}, kId) {}
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;

private:
    enum Button { kOpen, kSave, kEdit, kDrive, kBack, kButtons };

    void Open();
    void Save();
    void SetUsable(bool usable);
    void Say(int boxId, int textId);

    std::array<ButtonWindow*, kButtons> buttons_{};
    CityMapWindow* map_ = nullptr;
};

}  // namespace tarmavox
