/*
 * Expresses the distance of view as a level, from which the size of the ground grid and the view
 * distance follow. The level is read back from the grid rather than kept here. Keys, preferences
 * and saved games all go through SetFogLevel, which holds it within range.
 */
#include "game/app/drive/view_distance.h"

#include <algorithm>

#include "game/engine/ground_grid.h"
#include "game/formats/kiff.h"
#include "game/formats/preferences.h"
#include "game/input/input_map.h"
#include "game/world/view/city_view.h"

namespace tarmavox {

namespace {

constexpr Tag kRecord = "VFOG"_tag;
constexpr int kFarthest = (kLargestGround - kSmallestGround) / 2;

}  // namespace

int GetFogLevel() {
    // A level adds 2 to the size, one tile on either side: level 3 is the smallest ground plus 6.
    return (Ground().size - kSmallestGround) / 2;
}

void SetFogLevel(int level) {
    std::int32_t const stored = std::clamp(level, 0, kFarthest);
    Preferences().SetWords(kRecord, {&stored, 1});
    if (stored == GetFogLevel()) return;
    SetGroundGridSize(kSmallestGround + 2 * stored);
    SetViewDistance(ViewDistanceOfGround());
}

void RestoreFogLevel() {
    std::int32_t level = GetFogLevel();
    Preferences().GetWords(kRecord, {&level, 1});
    SetFogLevel(level);
}

void LoadFogChunk(KIFF const& saved) {
    auto const chunk = saved.Find(kRecord);
    // A chunk of fewer than four bytes is ignored.
    if (chunk && chunk->size() >= sizeof(std::int32_t)) SetFogLevel(ByteReader(*chunk).I32Le());
}

void StepFogLevel(InputMap const& controls) {
    int const in = controls.JoystickValue(Action::FogIn);
    // FogOut's stick counts only while FogIn's reads 0. With both keys held, FogOut wins.
    int const pulled = in != 0 ? in : controls.JoystickValue(Action::FogOut);
    if (controls.IsHeld(Action::FogOut) || (!controls.IsHeld(Action::FogIn) && pulled > 0))
        SetFogLevel(GetFogLevel() + 1);
    else if (controls.IsHeld(Action::FogIn) || pulled < 0)
        SetFogLevel(GetFogLevel() - 1);
}

}  // namespace tarmavox
