/*
 * Decides what a station plays and when. Start gathers and shuffles one list of files for each
 * kind of item. Next is then called again and again: it notices that the sound has ended, lets a
 * pause pass and walks through a shuffled order of kinds until one has its turn. Taking an item
 * ends the waiting, so the next silence starts a new pause. Before Start has filled the lists,
 * Next has nothing to give.
 */
#include "game/sound/radio_station.h"

#include <algorithm>
#include <utility>

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/base/random.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kPauseMs = 4000;

// In percent: that more music follows a song at once, and that a kind of item plays when it is its turn.
constexpr int kSameAgain = 10;
// Indexed by RadioItem, as lists_ is, so the order has to agree with that in Start.
constexpr std::array<int, kRadioItemKinds> kChances = {100, 20, 90, 20};

constexpr std::array<std::string_view, 4> kMixedStations = {"rock", "techno", "jazz", "bluegrass"};

bool Chance(int percent) {
    // The remainder is at most 99, so 100 percent always succeeds.
    return GameRandom().Next() % 100 < percent;
}

template <class Elements>
void Shuffle(Elements& elements) {
    // Each element from the second on changes places with one up to and including itself.
    // RandomNumber has to stay below its argument, or the index would leave the container. Lists
    // of none or one stay as they are.
    for (std::size_t i = 1; i < elements.size(); ++i)
        std::swap(elements[i], elements[RandomNumber(static_cast<std::uint32_t>(i + 1))]);
}

std::vector<platform::Path> SoundsIn(std::string const& folder) {
    std::vector<platform::Path> files;
    for (FoundFile& file : ListFiles(DirRadio, folder + "/*.wav")) files.push_back(std::move(file.path));
    return files;
}

// Spoken items lie in a folder for each language; those for everybody lie beside these folders.
std::vector<platform::Path> SpokenIn(std::string const& folder, bool elseEnglish) {
    std::string const base = folder + "/";
    auto files = SoundsIn(base + std::string(GetLanguageName()));
    // English players get no second try. For others, the choice is between the English folder and
    // the files lying beside the language folders.
    if (!files.empty() || CurrentLanguage() == kEnglish) return files;
    return SoundsIn(elseEnglish ? base + std::string(GetLanguageName(kEnglish)) : folder);
}

std::vector<platform::Path> MixedMusic() {
    std::vector<platform::Path> files;
    for (std::string_view const station : kMixedStations)
        std::ranges::move(SoundsIn("stations/" + std::string(station) + "/music"), std::back_inserter(files));
    return files;
}

}  // namespace

RadioStation::RadioStation(std::string folder, std::string callSign)
    : folder_("stations/" + folder), callSign_(std::move(callSign)) {
    Shuffle(order_);
}

int RadioStation::GetGenre() const {
    // "stations/jazz" gives "jazz", which is looked up among the genres.
    std::string_view const name = std::string_view(folder_).substr(folder_.rfind('/') + 1);
    auto const genre = std::ranges::find(kRadioGenres, name);
    return genre == kRadioGenres.end() ? -1 : static_cast<int>(genre - kRadioGenres.begin());
}

void RadioStation::Start(RadioSettings const& settings, Music music) {
    bool const english = settings.englishFallback;
    // The places in this array are the numbers of the kinds, by which HasItems and Take find their
    // lists.
    std::array<std::vector<platform::Path>, kRadioItemKinds> found = {
        music == Music::kMixed ? MixedMusic() : SoundsIn(folder_ + "/music"),
        SpokenIn(folder_ + "/dj", english), SpokenIn("commercl", english),
        SpokenIn(folder_ + "/jingle", english)};
    for (std::size_t kind = 0; kind < found.size(); ++kind) {
        std::vector<platform::Path>& files = found[kind];
        if (!files.empty()) {
            // What was last doesn't come first.
            platform::Path const last = files.back();
            Shuffle(files);
            if (files.front() == last) std::swap(files.front(), files.back());
        }
        // Replaces the whole playlist, so its position starts anew as well.
        lists_[kind] = {std::move(files)};
    }
}

std::optional<platform::Path> RadioStation::Next(RadioSettings const& settings, bool isPlaying) {
    if (!enabled_) return std::nullopt;
    // While something plays, each call only renews the time. The first call that finds silence
    // starts the pause: noticed at 10000 ms, the next item can come from 14000 ms on.
    if (!waiting_) {
        waiting_ = !isPlaying;
        waitingSince_ = platform::Milliseconds();
        return std::nullopt;
    }
    if (platform::Milliseconds() - waitingSince_ < kPauseMs) return std::nullopt;
    // Here the place in the order stays, so after the extra song the walk goes on where it was.
    if (order_[orderAt_] == RadioItem::kMusic && HasItems(settings, RadioItem::kMusic) && Chance(kSameAgain))
        return Take(RadioItem::kMusic);
    if (++orderAt_ == order_.size()) {
        ShuffleOrder();
        orderAt_ = 0;
    }
    RadioItem const kind = order_[orderAt_];
    // A kind that misses its turn leaves waiting_ set, so the next call tries the next place
    // without another pause.
    return IsTurnOf(settings, kind) ? std::optional(Take(kind)) : std::nullopt;
}

bool RadioStation::HasItems(RadioSettings const& settings, RadioItem kind) const {
    if (kind == RadioItem::kAnnouncement && !settings.announcements) return false;
    if ((kind == RadioItem::kCommercial || kind == RadioItem::kJingle) && !settings.commercials) return false;
    // Lists are filled whatever the settings say, so a switch changed while the station runs
    // counts from the next item on.
    return !lists_[static_cast<std::size_t>(kind)].files.empty();
}

bool RadioStation::IsTurnOf(RadioSettings const& settings, RadioItem kind) const {
    return (kind == RadioItem::kMusic || Chance(kChances[static_cast<std::size_t>(kind)])) &&
           HasItems(settings, kind);
}

void RadioStation::SkipItem(RadioItem kind) {
    Playlist& list = lists_[static_cast<std::size_t>(kind)];
    // Wraps round: in a list of three, 2 is followed by 0. An empty list would mean a division by
    // zero.
    if (!list.files.empty()) list.at = (list.at + 1) % list.files.size();
}

platform::Path RadioStation::Take(RadioItem kind) {
    waiting_ = false;
    // Steps on first and then reads, so the list must not be empty; Next makes sure of that
    // through HasItems.
    SkipItem(kind);
    Playlist const& list = lists_[static_cast<std::size_t>(kind)];
    return list.files[list.at];
}

void RadioStation::ShuffleOrder() {
    RadioItem const last = order_.back();
    Shuffle(order_);
    // Keeps a kind other than music from ending one round and opening the next. If the new order
    // starts with it, it changes places with the last one.
    if (last != RadioItem::kMusic && order_.front() == last) std::swap(order_.front(), order_.back());
}

}  // namespace tarmavox
