// Everything that is hit, rubbed or dropped in time.
#pragma once

#include <optional>
#include <string_view>

#include "content/sound/filters.h"
#include "content/sound/wave.h"

namespace content::sound {

// A drum skin: its tone drops as the blow dies.
Wave Skin(double start, double end, double fall, double halfLife, double seconds);
// A short noise: a beater, a hand, a spark.
Wave Hiss(std::string_view name, double seconds, double halfLife, Filters const& filters);
// A kettle that begins to sing, climbs, and can't be ignored.
Wave Kettle();

// One blow on the drum that a score calls by that name, played hard (1) or softly. Nothing for other names.
std::optional<Wave> Drum(std::string_view name, double strength);

}  // namespace content::sound
