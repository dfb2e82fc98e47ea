#include "game/career/scenarios/scenario_sounds.h"

#include <algorithm>
#include <filesystem>

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/upper_floors.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

// No drive, no separator in front, no way up.
bool StaysBelowFolder(std::string_view path) {
    for (std::size_t end; (end = path.find_first_of("\\/")) != path.npos; path.remove_prefix(end + 1))
        if (!platform::IsPlainFileName(path.substr(0, end))) return false;
    return platform::IsPlainFileName(path);
}

bool Fail(int textId, std::string const& name) {
    Above().dashboard->ShowMessageById(kPlainMessage, textId, name);
    return false;
}

}  // namespace

bool ScenarioSoundCache::Play(std::string const& name) {
    if (name.empty()) return true;
    Entry* entry = std::ranges::find(entries_, name, &Entry::name);
    if (entry == entries_.end()) {
        platform::Path const file = StaysBelowFolder(name) ? GetPath(DirSounds, name) : platform::Path();
        if (std::error_code error; !std::filesystem::is_regular_file(file, error))
            return Fail(text::kSoundNotLoaded, name);
        entry = &MakeRoom();
        entry->sound.SetSource(file, LoadMode::kStreamedWhenLarge);
        if (!entry->sound.Load()) return Fail(text::kSoundNotLoaded, name);
        entry->name = name;
    }
    entry->sound.SetVolume(EffectsVolume());
    entry->lastUsed = ++plays_;
    return entry->sound.PlayOnce() || Fail(text::kSoundNotPlayed, name);
}

// The first that is silent, or else the one that began longest ago.
ScenarioSoundCache::Entry& ScenarioSoundCache::MakeRoom() {
    Entry* entry = std::ranges::find_if(entries_, [](Entry const& e) { return !e.sound.IsPlaying(); });
    if (entry == entries_.end()) entry = std::ranges::min_element(entries_, {}, &Entry::lastUsed);
    return *entry = {};
}

bool ScenarioSoundCache::IsPlaying() const {
    return std::ranges::any_of(entries_, [](Entry const& entry) { return entry.sound.IsPlaying(); });
}

bool ScenarioSoundCache::Holds(std::string const& name) const {
    return std::ranges::count(entries_, name, &Entry::name) != 0;
}

}  // namespace tarmavox
