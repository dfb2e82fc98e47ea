// One station of the car radio: a folder of songs, announcements and jingles, and the order they play in.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/sound/radio_settings.h"
#include "platform/files.h"

namespace tarmavox {

enum class RadioItem { kMusic, kAnnouncement, kCommercial, kJingle };
inline constexpr int kRadioItemKinds = 4;

// A station's genre is the place of its folder's name here.
inline constexpr std::array<std::string_view, 11> kRadioGenres = {
    "classic", "rock", "techno", "country", "jazz", "oldies", "rb", "easy", "talk", "tarmavox", "bluegrass"};

class RadioStation {
public:
    // The folder's name below the radio's "stations".
    RadioStation(std::string folder, std::string callSign);

    std::string const& GetName() const { return callSign_; }
    int GetGenre() const;  // -1 for none

    // Finds what there is to play now, and shuffles it. A mixing station plays the music of several others.
    enum class Music { kOwn, kMixed };
    void Start(RadioSettings const& settings, Music music);
    // To be asked often. Gives the file to play now, once the last one has ended and four seconds have
    // passed.
    std::optional<platform::Path> Next(RadioSettings const& settings, bool isPlaying);
    // Passes over what would be the next of its kind.
    void SkipItem(RadioItem kind);
    // A station that is off the air gives nothing, and its programme waits.
    void SetEnabled(bool enabled) { enabled_ = enabled; }

private:
    struct Playlist {
        std::vector<platform::Path> files;
        std::size_t at = 0;  // what played last
    };
    bool HasItems(RadioSettings const& settings, RadioItem kind) const;
    bool IsTurnOf(RadioSettings const& settings, RadioItem kind) const;
    platform::Path Take(RadioItem kind);
    void ShuffleOrder();

    std::string folder_, callSign_;
    std::array<Playlist, kRadioItemKinds> lists_;
    std::array<RadioItem, kRadioItemKinds> order_ = {RadioItem::kMusic, RadioItem::kAnnouncement,
                                                     RadioItem::kCommercial, RadioItem::kJingle};
    std::size_t orderAt_ = 0;
    bool enabled_ = true;
    bool waiting_ = false;  // since then, for the pause between two items
    std::uint32_t waitingSince_ = 0;
};

}  // namespace tarmavox
