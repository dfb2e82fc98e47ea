/*
 * Runs the television menu in which a channel and then one of its episodes is picked. ShowChannel
 * asks the episode source for a channel's episodes and fills list_ from them in order, so a list
 * row also serves as an index into episodes_. Buttons, keys and the list lead to ShowChannel,
 * MoveHighlight, ShowStory or TakeEpisode, and the last of these tells the chosen row. The
 * file-level choice outlives the window, and Initialize reads it to open the menu where it was
 * left.
 */
#include "game/screens/menus/station_menu.h"

#include <algorithm>

#include "game/career/player.h"
#include "game/display/keyed_bitmap.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"
#include "game/screens/menus/menu_music.h"
#include "game/screens/menus/menu_window.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

// The channel buttons take kFirstChannel plus the channel, 20 to 24, which ends just short of kUp.
// A sixth channel would need the later numbers moved.
enum Id { kBack = 10, kFirstChannel = 20, kUp = 25, kSelect = 26, kDown = 27, kList = 29 };

constexpr Rect kListPlace{46, 248, 244, 344};
constexpr Rect kStoryPlace{52, 46, 452, 232};
constexpr Point kPicturePlace{30, 28}, kEdgePlace{38, 240}, kUpArrowPlace{38, 240}, kDownArrowPlace{38, 336};
constexpr int kPageRows = 5;  // a page keeps one of the six rows
constexpr int kKnobX = 564, kNumberX = 523, kNumberWidth = 27;
// Of each channel: its knob, its number, and that number's rows in the sheet.
struct ChannelPlace {
    int knobTop, numberTop, sheetTop, sheetBottom;
};
constexpr ChannelPlace kChannels[kChannelCount] = {
    {39, 38, 0, 32}, {73, 69, 33, 67}, {107, 103, 67, 99}, {142, 137, 101, 130}, {173, 170, 132, 166}};

StationChoice choice;
// Asked anew by each ShowChannel, which tests it first because calling an empty std::function
// throws.
std::function<std::vector<ChannelEpisode>(int)> episodeSource;

// The first and the last channel are no stories: there everything can be played at once.
bool TellsStory(int channel) {
    // With five channels, 1 to 3 tell a story, while 0 and 4 don't.
    return channel > 0 && channel < kChannelCount - 1;
}

}  // namespace

void SetEpisodeSource(std::function<std::vector<ChannelEpisode>(int channel)> source) {
    episodeSource = std::move(source);
}

StationChoice const& ChosenEpisode() {
    // This refers to the live state, which changes with the next channel, story or episode. Copy
    // it to keep a value.
    return choice;
}
void TuneTelevisionTo(int channel) {
    // The fields that aren't named go back to their defaults, episode 0 and no story shown.
    choice = {.channel = channel};
}

TarmavoxStationMenu::TarmavoxStationMenu()
    : GraphicWindow("tvMenu2.bmp", {0, 0}, kId, nullptr, StandardColors::transparent),
      numbers_(LoadKeyedBitmap("tvNums.bmp")),
      listEdge_(LoadGameBitmap("line.bmp")),
      upArrow_(LoadKeyedBitmap("upArrow.bmp")),
      downArrow_(LoadKeyedBitmap("dArrow.bmp")) {
    // Without the picture the window still gets an area that holds the places used here.
    if (!image_.HasPicture()) SetSize(640, 480);
}

void TarmavoxStationMenu::Initialize() {
    AddLeaveButton(*this, LeaveButton::kBack, kBack);
    up_ = &Add<SoundButtonWindow>(Point{505, 214}, kUp, "upBtn.bmp");
    Add<SoundButtonWindow>(Point{537, 216}, kSelect, "selctBtn.bmp");
    down_ = &Add<SoundButtonWindow>(Point{567, 216}, kDown, "downBtn.bmp");
    for (int channel = 0; channel < kChannelCount; ++channel)
        Add<SoundButtonWindow>(Point{kKnobX, kChannels[channel].knobTop}, kFirstChannel + channel,
                               "tvBtn.bmp");
    story_ = &Add<TextWindow>(kStoryPlace, 0, "");
    story_->SetTextColor(kWhite);
    list_ = &Add<EpisodeListBoxWindow>(kListPlace, kList);
    list_->SetFont(14);
    list_->SetBackgroundColor(kNoFill);
    list_->SetSelectionColor(kNoFill);
    list_->SetBorder(false);

    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
    PlayMenuMusic();
    // ShowChannel ends with ShowStory(false), which clears storyShown, so the flag has to be read
    // before that call.
    bool const wasReading = choice.storyShown;
    // The children must exist by now, since this call reaches list_, story_, up_ and down_.
    ShowChannel(choice.channel);
    list_->Select(UsualRow());
    if (wasReading && !episodes_.empty()) ShowStory(true);
}

void TarmavoxStationMenu::ShowChannel(int channel) {
    choice.channel = channel;
    Player().SelectChannel(channel);
    episodes_ = episodeSource ? episodeSource(channel) : std::vector<ChannelEpisode>();
    list_->RemoveAll();
    for (ChannelEpisode const& episode : episodes_) list_->AddEpisode(episode.name, episode.result);
    // The new channel starts without a highlight. ShowStory comes last because it sets the
    // picture, the story and the buttons to match the refilled list.
    list_->Select(kNoRow);
    ShowStory(false);
}

void TarmavoxStationMenu::ShowStory(bool on) {
    // Set before ShowHighlight runs, which reads it to decide whether the text appears.
    choice.storyShown = on;
    // The files count from 1: channel 0 loads chnl_1.bmp, or chnl_1d.bmp while its story is shown.
    picture_ = LoadKeyedBitmap("chnl_" + std::to_string(choice.channel + 1) + (on ? "d.bmp" : ".bmp"));
    ShowHighlight();
}

// Finds the row to highlight when the menu opens. In a story it is the one after the last episode
// won, and on the other channels the first one not yet won.
int TarmavoxStationMenu::UsualRow() const {
    auto const won = [](ChannelEpisode const& episode) { return episode.result == EpisodeResult::kWon; };
    if (episodes_.empty()) return kNoRow;
    if (!TellsStory(choice.channel)) {
        auto const open = std::ranges::find_if_not(episodes_, won);
        if (open != episodes_.end()) return static_cast<int>(open - episodes_.begin());
    }
    // Searching backwards makes the distance to rend() the row after the last win. With rows 0 and
    // 1 won it is 2, and with none won it is 0. If the last of five is won it is 5, which the
    // limit below turns into 4. An open channel gets here only when all its episodes are won.
    auto const lastWon = std::find_if(episodes_.rbegin(), episodes_.rend(), won);
    int const next = static_cast<int>(episodes_.rend() - lastWon);
    return std::min(next, static_cast<int>(episodes_.size()) - 1);
}

void TarmavoxStationMenu::ShowHighlight() {
    int const row = list_->GetSelected();
    // The row is tested before it is used as an index, because a story may be asked for while
    // nothing is highlighted.
    story_->SetText(choice.storyShown && row != kNoRow ? episodes_[row].story : "");
    story_->SetFont(16, 0, kBold);
    story_->ShrinkToFit();
    auto const enable = [](ButtonWindow& button, bool on) { on ? button.Enable() : button.Disable(); };
    // In a list of six, row 0 turns the up button off and row 5 the down button.
    enable(*up_, row > 0);
    enable(*down_, row < list_->GetRowCount() - 1);
}

void TarmavoxStationMenu::MoveHighlight(int rows) {
    int const from = list_->GetSelected();
    // An empty list would give std::clamp an upper bound below its lower one, which is undefined.
    // Without a highlight there is also nothing to move up from.
    if (episodes_.empty() || (from == kNoRow && rows < 0)) return;
    // From row 3 of six, a page down asks for row 8 and gets row 5.
    list_->Select(std::clamp(from + rows, 0, list_->GetRowCount() - 1));
    // A move that is stopped at an end of the list leaves the channel's picture up.
    if (list_->GetSelected() != from && !choice.storyShown) ShowStory(true);
}

// A story is told in its order.
bool TarmavoxStationMenu::IsUnlocked(int row) const {
    // Each row before this one must be won. For row 0 that range is empty and all_of is true, so a
    // story can always be started.
    return !TellsStory(choice.channel) ||
           std::all_of(episodes_.begin(), episodes_.begin() + row,
                       [](ChannelEpisode const& episode) { return episode.result == EpisodeResult::kWon; });
}

void TarmavoxStationMenu::TakeEpisode() {
    if (episodes_.empty()) return;
    // Without a highlight the first episode is taken.
    int const row = std::max(list_->GetSelected(), 0);
    list_->Select(row);
    // The story opens even for a locked episode, which can be read but not chosen.
    if (!choice.storyShown) ShowStory(true);
    if (!IsUnlocked(row)) return;
    // Stored before the message goes out, so whoever handles it already finds the row in
    // ChosenEpisode.
    choice.episode = row;
    Tell(kItemChosen, row);
}

bool TarmavoxStationMenu::OnChildMessage(GraphicWindow&, int senderId, int message, int) {
    // Tested ahead of the switch, as these ids form a range: 22 shows channel 2.
    if (senderId >= kFirstChannel && senderId < kFirstChannel + kChannelCount) {
        ShowChannel(senderId - kFirstChannel);
        return true;
    }
    switch (senderId) {
        case kBack:
            // Leaving by this button forgets the choice, so the next menu opens on channel 0 with
            // its picture.
            choice = {};
            Tell(kMenuCancelled);
            return true;
        case kUp:
        case kDown:
            MoveHighlight(senderId == kUp ? -1 : 1);
            return true;
        case kSelect:
            TakeEpisode();
            return true;
        case kList:
            // A new highlight needs its own story text and button states. Touching a row also
            // opens the story, and taking it goes through the same checks as the select button.
            if (message == kActivated) ShowHighlight();
            if (message == kEpisodeTouched && !choice.storyShown) ShowStory(true);
            if (message == kEpisodeTaken) TakeEpisode();
            return true;
        default:
            return false;
    }
}

bool TarmavoxStationMenu::OnKeyDown(int key, int) {
    switch (key) {
        case platform::kKeyEscape:
            Tell(kMenuCancelled);
            return true;
        case platform::kKeyEnter:
            TakeEpisode();
            return true;
        case platform::kKeyTab:
        case platform::kKeyRight:
            ShowChannel((choice.channel + 1) % kChannelCount);
            return true;
        case platform::kKeyLeft:
            // Adding the count first keeps the left side of % from going negative: from channel 0
            // it is (0 + 5 - 1) % 5 = 4.
            ShowChannel((choice.channel + kChannelCount - 1) % kChannelCount);
            return true;
        case platform::kKeyUp:
        case platform::kKeyDown:
            MoveHighlight(key == platform::kKeyUp ? -1 : 1);
            return true;
        case platform::kKeyPageUp:
        case platform::kKeyPageDown:
            MoveHighlight(key == platform::kKeyPageUp ? -kPageRows : kPageRows);
            return true;
        default:
            return false;
    }
}

// The plate below the tube asks what is on.
bool TarmavoxStationMenu::OnMouseDown(Point at, MouseButton) {
    if (!NamePlate::kPlace.Contains(at) || episodes_.empty()) return false;
    // A story needs a row, so the first one stands in when nothing is highlighted.
    if (list_->GetSelected() == kNoRow) list_->Select(0);
    ShowStory(true);
    return true;
}

void TarmavoxStationMenu::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    for (int channel = 0; channel < kChannelCount; ++channel) {
        ChannelPlace const& place = kChannels[channel];
        // The sheet has two columns of 27 pixels, and the right one holds the numbers as they look
        // when chosen. For channel 2 the source is then 27 to 54 across and 67 to 99 down.
        int const left = channel == choice.channel ? kNumberWidth : 0;
        numbers_.Blt(target, {kNumberX, place.numberTop},
                     {left, place.sheetTop, left + kNumberWidth, place.sheetBottom});
    }
    plate_.Draw(target);
    picture_.Blt(target, kPicturePlace);
    listEdge_.Blt(target, kEdgePlace);
    int const rows = list_->GetRowCount();
    // An arrow shows only while the first or last row is out of view. The up arrow shares its
    // place with the list's edge, so it has to be drawn after it.
    if (rows > 0 && !list_->IsRowVisible(0)) upArrow_.Blt(target, kUpArrowPlace);
    if (rows > 0 && !list_->IsRowVisible(rows - 1)) downArrow_.Blt(target, kDownArrowPlace);
}

}  // namespace tarmavox
