/*
 * Builds the text of the scenario's progress panel and shows it in a framed box over the view.
 * Collect fills lines_ from the state of the game, with different lines for a running, won, lost
 * or idle scenario, and always ends with the packages. Box derives the panel's size from those
 * lines alone. DrawScenarioPanel repaints its picture when the lines differ from those last
 * painted, and otherwise just copies it.
 */
#include "game/dashboard/writing/scenario_panel.h"

#include <algorithm>
#include <utility>

#include "game/base/format_text.h"
#include "game/career/player.h"
#include "game/career/scenarios/goal_line.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/citylife/effects/city_objects.h"
#include "game/dashboard/radar/other_drivers.h"
#include "game/dashboard/writing/outlined_text.h"
#include "game/net/game_server.h"
#include "game/vehicles/rules.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

constexpr std::size_t kLongestLine = 255;
constexpr int kLineHeight = 16, kLetterWidth = 10, kMargin = 4, kTitleHeight = 18, kFrameWidth = 2;
constexpr int kLeastWidth = 320, kMostWidth = 636, kLeastHeight = 80;
constexpr int kViewWidth = 640, kViewHeight = 400;  // above the instruments
constexpr std::uint8_t kFrameColor = 250;

template <class... Values>
std::string FormatResourceString(int textId, Values const&... values) {
    return FormatText(LocalText(textId), values...);
}

// With the way there. A place without a name tells its tile instead.
std::string LineWithDirection(ScenarioEvent const& goal) {
    // Such a goal gets no direction words after its line.
    bool const tellsTile = goal.m_label.empty() && TileArea::Of(goal);
    auto const place = tellsTile ? std::nullopt : GoalPlace(goal);
    return GoalLine(goal) + (place ? DirectionWords(PlayerVehicle()->GetTile(), *place) : "");
}

std::string PackageLine(CoursePickup const& package, int number) {
    bool const isTimed = package.timeLimitMs != 0;
    // The limit becomes signed before the subtraction, so an overdue package gives a negative
    // number instead of a huge one. With a limit of 90000 ms and 12.7 seconds carried, 78 seconds
    // are left. A limit of 0 means that the package is not timed.
    int const secondsLeft =
        (static_cast<int>(package.timeLimitMs) - package.carrySeconds.Floor() * 1000) / 1000;
    if (package.kind == kSpecialPickup)
        return isTimed ? FormatResourceString(text::kBombWillExplode, secondsLeft)
                       : LocalText(text::kGotBomb);
    return isTimed ? FormatResourceString(text::kTimedPackage, number, secondsLeft, package.value)
                   : FormatResourceString(text::kUntimedPackage, number, package.value);
}

}  // namespace

// A smaller y lies further north. The "due" words need an exact match in one coordinate: from (10,
// 10), tile (10, 3) is due north, but (11, 3) is already northeast.
char const* DirectionWords(Tile from, Tile to) {
    bool const north = to.y < from.y;
    bool const east = to.x > from.x;
    if (to.x == from.x) return LocalText(north ? text::kDueNorth : text::kDueSouth);
    if (to.y == from.y) return LocalText(east ? text::kDueEast : text::kDueWest);
    if (north) return LocalText(east ? text::kNortheast : text::kNorthwest);
    return LocalText(east ? text::kSoutheast : text::kSouthwest);
}

void ScenarioPanel::Collect() {
    shown_ = true;
    lines_.clear();
    // Has to start again with the lines, or a long line from an earlier call would keep the box
    // wide.
    longest_ = 0;
    bool const isEpisode = GameServer().FollowsScenario();
    if (isEpisode) AddShortLine(FormatResourceString(text::kEarnedSoFar, RunningScenario().GetCashTotal()));
    switch (GameServer().GetScenarioStatus()) {
        case ScenarioRunState::kRunning:
            AddGoals();
            break;
        case ScenarioRunState::kWon:
            AddLongLine(LocalText(text::kYouWon));
            break;
        case ScenarioRunState::kLost:
            AddLongLine(LocalText(text::kYouLost));
            break;
        case ScenarioRunState::kIdle:
            isEpisode ? AddLongLine(LocalText(text::kNoEpisodeRunning)) : AddScores();
            break;
    }
    AddPackages();
}

void ScenarioPanel::AddGoals() {
    if (double const limit = GameServer().GetTimeLimit(); limit > 0)
        AddShortLine(FormatResourceString(text::kTimeLeft, ClockText(limit - GameServer().GetElapsedTime())));
    // Without a current group of goals, only the time is told.
    if (GameServer().GetNextCheckpoint() == CRunningScenario::kNoGroup) return;
    RunningScenario().ForEachGoal([&](ScenarioEvent const& goal) {
        if (std::string line = LineWithDirection(goal); !line.empty()) AddLongLine(std::move(line));
    });
}

void ScenarioPanel::AddScores() {
    auto const addFrags = [&](IDriver& driver) {
        AddShortLine(driver.GetName() + FormatResourceString(text::kFrags, driver.GetAuxValue()));
    };
    AddShortLine(FormatResourceString(text::kYourCash, Player().GetCash()));
    if (PlayerDriver()) addFrags(*PlayerDriver());
    // Other drivers are listed only in a game with several players; a game alone may tell of cows
    // instead.
    if (!GameServer().IsSinglePlayerGame())
        ForEachOtherDriver(addFrags);
    else if (Rules().countCows)
        AddShortLine(FormatResourceString(text::kCowsFragged, GetCowsFragged()));
}

void ScenarioPanel::AddPackages() {
    if (!PlayerDriver()) return;
    int number = 0;
    // Numbers start at 1 and follow the order of the packages. A bomb uses up a number too, though
    // its line doesn't show it.
    for (CoursePickup const& package : PlayerDriver()->Packages())
        AddLongLine(PackageLine(package, ++number));
}

// Does not count towards the box's width; the least width already has room for 30 letters at ten
// pixels each, plus two for the margin.
void ScenarioPanel::AddShortLine(std::string line) {
    if (line.size() > kLongestLine) line.resize(kLongestLine);
    lines_.push_back(std::move(line));
}

void ScenarioPanel::AddLongLine(std::string line) {
    AddShortLine(std::move(line));
    // Measured after the line is stored, so a text that was cut counts with its cut length.
    longest_ = std::max(longest_, lines_.back().size());
}

Rect ScenarioPanel::Box() const {
    // A longest line of 40 letters gives 10 * 42 = 420 pixels, from 110 to 530. The upper limit of
    // 636 leaves two pixels free on each side of the view.
    int const width = std::clamp(kLetterWidth * (static_cast<int>(longest_) + 2), kLeastWidth, kMostWidth);
    // One line's height is added as spare room: five lines take 96 pixels, while four or fewer get
    // the least height of 80. There is no upper limit, so with 30 lines the box is 496 high and
    // its top lies at -48.
    int const height = std::max(kLineHeight * (static_cast<int>(lines_.size()) + 1), kLeastHeight);
    int const left = (kViewWidth - width) / 2, top = (kViewHeight - height) / 2;
    return {left, top, left + width, top + height};
}

void ScenarioPanel::DrawScenarioPanel(CBackBuffer& screen) {
    if (!shown_) return;
    constexpr int kBorder = kFrameWidth + kTextRim;
    Rect const box = Box();
    // Covers the title, the frame and the rim as well as the box, but no more than the screen
    // holds, which limits the picture's size for a long list.
    Rect const seen =
        Rect{box.left - kBorder, box.top - kTitleHeight - kBorder, box.right + kBorder, box.bottom + kBorder}
            .Cut(screen.Bounds());
    if (painted_ != lines_) {
        painted_ = lines_;
        picture_ = CBackBuffer(seen.Width(), seen.Height());
        picture_.SetColorKey(StandardColors::transparent);
        picture_.FillRect(picture_.Bounds(), StandardColors::transparent);
        // The box moves from the screen's coordinates into the picture's. If nothing was cut off,
        // its top comes to 22: 18 for the title and 4 for the border.
        DrawPanelBox(box.Moved(-seen.left, -seen.top));
        // Comes last, so that the title, the frame and the letters all get their rim.
        AddRim(picture_);
    }
    picture_.Blt(screen, {seen.left, seen.top});
}

void ScenarioPanel::DrawPanelBox(Rect const& box) {
    static MFont const font("Arial", 16, 0, kBold);
    picture_.DrawText(LocalText(text::kScenarioProgress),
                      {box.left, box.top - kTitleHeight, box.right, box.top}, font, kWhite,
                      TextAlign::Center);
    picture_.FrameRect(box, kFrameColor, kFrameWidth);
    int top = box.top + kMargin;
    for (std::string const& line : lines_) {
        // Skips lines that lie wholly above or below the picture, but `top` still advances for
        // them. With the box's top at -48 the first two lines, at -44 and -28, are left out, and
        // the third, at -12, is drawn in part.
        if (top > -kLineHeight && top < picture_.Height())
            picture_.DrawText(line, {box.left + kMargin, top, box.right, box.bottom}, font, kWhite);
        top += kLineHeight;
    }
}

}  // namespace tarmavox
