/*
 * Turns a tile and a mission kind into numbered phrases and queues them as sounds. RadioCall lets
 * ChooseRadioPhrases pick the phrases, queues the opening and then those that were found. The
 * table kCalls supplies incident and sign-off, GetDistrict the place. A kind without a row still
 * gets the opening and, on the map, its district.
 */
#include "game/citylife/missions/radio_calls.h"

#include <algorithm>

#include "game/citylife/chance.h"
#include "game/citylife/missions/missions.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_effects.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

using namespace MissionKind;

constexpr int kOpening = 127, kBuildingOnFire = 129;
constexpr int kOpeningDelayMs = 150, kPhraseDelayMs = 50;
constexpr int kAny = 0;  // of the sign-offs that fit every call
constexpr int kPlainSignOffs[] = {155, 157, 158, 161, 165, 173};

struct Call {
    // Compared whole, flags included: a plane crash with victims but no fire matches no row.
    std::uint32_t kind;
    int incident;
    int signOffs[5];  // equally likely
};
constexpr Call kCalls[] = {
    {kFire, 128, {167, kAny, 174, 167, 167}},
    {kPlaneCrash, 131, {167, kAny, 169, 167, 167}},
    {kPlaneCrash | kWithFire, 131, {167, kAny, 169, 167, 167}},
    {kPlaneCrash | kWithFire | kWithVictims, 131, {167, kAny, 169, 167, 167}},
    {kTrainCrash, 131, {167, kAny, 169, 167, 167}},
    {kTrainCrash | kWithFire, 131, {167, kAny, 169, 167, 167}},
    {kTrainRescue | kWithFire, 131, {167, kAny, 169, 167, 167}},
    {kBurningCar, 131, {167, kAny, 171, 174, 167}},
    {kMedevac, 140, {171, kAny, 172, 174, 171}},
    {kTransport, 133, {kAny, kAny, kAny, kAny, kAny}},
    {kBoatRescue | kWithVictims, 145, {164, kAny, 169, 164, 164}},
    {kTrainRescue, 144, {164, kAny, 169, 164, 164}},
    {kRobber, 134, {159, kAny, 168, 170, 159}},
    {kTrafficJam, 141, {168, kAny, 168, 168, 168}},
    {kRiot, 142, {kAny, kAny, kAny, kAny, kAny}},  // or the phrase after it
    {kArsonist, 136, {162, kAny, 167, 159, 162}},
    {kBurglar, 134, {160, kAny, 168, 160, 160}},
    {kMugger, 137, {159, kAny, 168, 170, 159}},
    {kRooftopRescue, 144, {163, 163, 163, 163, 163}},
};

}  // namespace

int GetDistrict(Tile tile) {
    if (!IsOnMap(tile)) return kNoPhrase;
    // The bands are 0 to 42, 43 to 84, and 85 upwards. Tile (100, 50) lies in bands 2 and 1, which
    // gives 148 - 2 + 3 = 149; the results run from 146 to 154.
    auto const band = [](int place) { return (place > 42) + (place > 84); };
    return 148 - band(tile.x) + 3 * band(tile.y);
}

RadioPhrases ChooseRadioPhrases(Tile tile, std::uint32_t missionKind) {
    RadioPhrases phrases{.district = GetDistrict(tile)};
    Call const* const call = std::ranges::find(kCalls, missionKind, &Call::kind);
    if (call == std::end(kCalls)) return phrases;
    phrases.incident = call->incident;
    if (missionKind == kFire && IsBetween(CodeAt(tile), kFirstBuildingCode, 217))
        phrases.incident = kBuildingOnFire;
    if (missionKind == kRiot) phrases.incident += Roll(2);
    // For a fire, three of the five places hold 167, one holds 174, and one holds kAny, which
    // leads to a second roll among the six plain sign-offs.
    phrases.signOff = call->signOffs[Roll(5)];
    if (phrases.signOff == kAny) phrases.signOff = kPlainSignOffs[Roll(6)];
    return phrases;
}

void RadioCall(Tile tile, std::uint32_t missionKind) {
    RadioPhrases const phrases = ChooseRadioPhrases(tile, missionKind);
    QueueSound(0, kOpening, kOpeningDelayMs);
    // A missing phrase is skipped, so a call from kNowhere goes out without a district.
    for (int const phrase : {phrases.incident, phrases.district, phrases.signOff}) {
        if (phrase != kNoPhrase) QueueSound(0, phrase, kPhraseDelayMs);
    }
}

}  // namespace tarmavox
