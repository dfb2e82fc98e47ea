/*
 * Merges the six tables of effects into one list on first use, looks entries up by file name, and
 * renders one by making its wave, settling its level and, unless it loops, trimming and fading it.
 */
#include "content/sound/effects.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "content/sound/levels.h"

namespace content::sound {
namespace {

auto Find(std::string_view file) {
    return std::ranges::find(AllEffects(), file, &Effect::file);
}

}  // namespace

std::vector<Effect> const& AllEffects() {
    static std::vector<Effect> const effects = [] {
        std::vector<Effect> all;
        for (auto const table :
             {WeaponEffects, CarEffects, CityEffects, DashboardEffects, StreetEffects, KitEffects})
            std::ranges::move(table(), std::back_inserter(all));
        return all;
    }();
    return effects;
}

bool IsEffect(std::string_view file) {
    return Find(file) != AllEffects().end();
}

// The name must be one that IsEffect accepts, because the search result is dereferenced directly.
Wave RenderEffect(std::string_view file) {
    return Render(*Find(file));
}

Wave Render(Effect const& effect) {
    Wave const sound = Settle(effect.make(), effect.level, Loudest);
    // A loop stays whole: a trim or fade would break its seam.
    if (effect.ending == Ending::Loops) return sound;
    auto const isHeard = [](float sample) { return std::abs(sample) > 0.001f; };
    auto const first = std::ranges::find_if(sound, isHeard);
    auto const last = std::find_if(sound.rbegin(), sound.rend(), isHeard).base();
    Wave heard(first - std::min<std::ptrdiff_t>(first - sound.begin(), 8), last);
    double const end = heard.Seconds();
    return Shaped(std::move(heard), {{0, 1}, {std::max(end - 0.01, 0.0), 1}, {end, 0}});
}

}  // namespace content::sound
