// The game's short sounds: each maker stands beside its file and loudness.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "content/sound/wave.h"

namespace content::sound {

enum class Ending { Dies, Loops };

struct Effect {
    std::string file;
    double level;  // LUFS of its loudest 0.4 seconds
    std::function<Wave()> make;
    Ending ending = Ending::Dies;
};

std::vector<Effect> WeaponEffects();     // guns, missiles, blasts
std::vector<Effect> CarEffects();        // crashes, tyres and what they roll on
std::vector<Effect> CityEffects();       // sirens, trains, planes
std::vector<Effect> DashboardEffects();  // what the car and the screens say to the player
std::vector<Effect> StreetEffects();     // what stands on a pavement and flies off it
std::vector<Effect> KitEffects();        // the tile kit's

std::vector<Effect> const& AllEffects();
bool IsEffect(std::string_view file);

// The finished sound, at its level and without silence around it.
Wave Render(Effect const& effect);
Wave RenderEffect(std::string_view file);

}  // namespace content::sound
