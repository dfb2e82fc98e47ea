// What a person in the streets is doing, and the animation that shows it.
#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "game/base/bytes.h"

namespace tarmavox {

struct PersonPlace {
    std::int32_t x = 0, y = 0;

    bool operator==(PersonPlace const&) const = default;
};

struct PersonState {
    std::int16_t state = 0;
    std::int16_t step = 0;
    std::uint32_t subject = 0;  // whom or what the state concerns
    PersonPlace place;
    std::int32_t param = 0;
};

// The states of a person, each interrupting the one below it.
struct PersonStates {
    std::size_t capacity;
    std::vector<PersonState> stack;
};

// The new state concerns the same subject as the one below. So does its param when it is 0. False, and no
// change, when the stack is full.
inline bool PushPersonState(PersonStates& person, std::int16_t state, std::int32_t param, PersonPlace place) {
    if (person.stack.size() >= person.capacity) return false;
    PersonState const below = person.stack.empty() ? PersonState() : person.stack.back();
    person.stack.push_back({state, 0, below.subject, place, param != 0 ? param : below.param});
    return true;
}

// Which animation a figure shows for a code like "WALK"_tag.
struct FigureAnimation {
    Tag code;
    std::int32_t animationId;
};

// Null when the figure has no such code or its animation isn't loaded.
template <class Animation>
Animation* FindFigureAnimation(std::span<FigureAnimation const> figure, Tag code,
                               std::span<Animation* const> loaded) {
    auto const entry = std::ranges::find(figure, code, &FigureAnimation::code);
    if (entry == figure.end()) return nullptr;
    auto const animation = std::ranges::find(loaded, entry->animationId, &Animation::id);
    return animation == loaded.end() ? nullptr : *animation;
}

}  // namespace tarmavox
