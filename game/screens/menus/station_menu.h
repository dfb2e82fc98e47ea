// A television with five channels, each of which tells a story in episodes: what a career player drives next.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/screens/menus/episode_list.h"
#include "game/screens/menus/name_plate.h"
#include "texts/game/menus.h"

namespace tarmavox {

class ButtonWindow;
class TextWindow;

struct ChannelEpisode {
    std::string name, story;
    EpisodeResult result = EpisodeResult::kNeverPlayed;
};
// Whoever knows the scenarios. Until it is set all channels are empty.
void SetEpisodeSource(std::function<std::vector<ChannelEpisode>(int channel)> source);

// What was chosen last. It survives the menu.
struct StationChoice {
    int channel = 0, episode = 0;
    bool storyShown = false;  // in place of the channel's picture
};
StationChoice const& ChosenEpisode();
// The menu opens there next.
void TuneTelevisionTo(int channel);

// Tells kItemChosen with the episode's number, or kMenuCancelled.
class TarmavoxStationMenu : public GraphicWindow {
public:
    static constexpr int kId = 2209;

    TarmavoxStationMenu();
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void ShowChannel(int channel);
    void ShowStory(bool on);
    void MoveHighlight(int rows);
    void TakeEpisode();
    bool IsUnlocked(int row) const;
    // The first one to be played next.
    int UsualRow() const;
    // Its story, if one wants to read it, and the keys that lead on from it.
    void ShowHighlight();

    CBackBuffer numbers_, listEdge_, upArrow_, downArrow_, picture_;
    std::vector<ChannelEpisode> episodes_;
    EpisodeListBoxWindow* list_ = nullptr;
    TextWindow* story_ = nullptr;
    ButtonWindow *up_ = nullptr, *down_ = nullptr;
    NamePlate plate_{text::kTonightPlate, NamePlate::kGold};
};

}  // namespace tarmavox
