/*
 * Drives a criminal's car by its mood, one step per call. While cruising or free it flees as soon
 * as it has police attention, and it goes back to cruising once it has been without any for long
 * enough. The driving itself is left to AutomobileClass; the moods decide whether it is called,
 * which stops are obeyed and how fast the car goes.
 */
#include "game/citylife/emergencies/criminal_car.h"

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/view_edge.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"

namespace tarmavox {

using namespace CarFlag;

namespace {

constexpr Fixed kCruiseSeconds = 100_fx, kFleeSeconds = 20_fx;
constexpr Fixed kFleeingSpeed = 2_fx;

// Writing and reading share this layout, so the offsets can't drift apart.
void Layout(auto& fields, auto& mind) {
    fields.At(295, mind.mood);
    fields.At(303, mind.cruiseTimer, mind.fleeTimer);
}

}  // namespace

void CriminalEvaderCarClass::Drive() {
    switch (mind_.mood) {
        case Mood::kCruising:
            return Cruise();
        case Mood::kFree:
            return Roam();
        case Mood::kFleeing:
            return Flee();
        case Mood::kWaiting:
            if (car_.jobCountdown > Fixed()) car_.jobCountdown -= kStepSeconds;
            break;
        case Mood::kParking:
            if (IsOutOfSight()) RemoveFromWorld();
            break;
        case Mood::kStopped:
            if (!Has(kPulledOver)) AutomobileClass::Drive();
            break;
    }
}

void CriminalEvaderCarClass::Cruise() {
    if (TriesToPark()) {
        mind_.mood = Mood::kStopped;
    } else if (car_.attention != 0) {
        mind_.mood = Mood::kFleeing;
        return;
    }
    if ((mind_.cruiseTimer -= kStepSeconds) < Fixed()) {
        mind_.mood = Mood::kFree;
        mind_.cruiseTimer = kCruiseSeconds + Fixed::FromRaw(GameRandom().Next());
    }
    AutomobileClass::Drive();
}

void CriminalEvaderCarClass::Roam() {
    if (car_.attention != 0) {
        mind_.mood = Mood::kFleeing;
    } else if (TriesToPark()) {
        mind_.mood = Mood::kStopped;
    } else if (Has(kPulledOver)) {
        return;
    }
    AutomobileClass::Drive();
}

void CriminalEvaderCarClass::Flee() {
    // A car that was pulled over stays put for as long as it has attention.
    if (Has(kPulledOver) && car_.attention != 0) return;
    TriesToPark();
    ClearTheWay();
    if (car_.attention != 0) {
        // Refilled in each step with attention, so the 20 seconds count from when it was lost.
        mind_.fleeTimer = kFleeSeconds;
    } else if ((mind_.fleeTimer -= kStepSeconds) < Fixed()) {
        mind_.mood = Mood::kCruising;
        mind_.fleeTimer = kFleeSeconds;
    }
    AutomobileClass::Drive();
}

bool CriminalEvaderCarClass::TriesToPark() {
    if (!Has(kParked) || !CanPullOver()) return false;
    Stop(CarModel::kNobody);
    return true;
}

// Waiting and parking cars ignore every request. Otherwise a free car obeys anyone, and the other
// moods only a police car while there is attention.
void CriminalEvaderCarClass::Stop(int askingModel) {
    if (mind_.mood == Mood::kWaiting || mind_.mood == Mood::kParking) return;
    bool const isCaught = askingModel == CarModel::kPoliceCar && car_.attention != 0;
    if (isCaught || mind_.mood == Mood::kFree) AutomobileClass::Stop(askingModel);
}

void CriminalEvaderCarClass::UpdateSpeed() {
    AutomobileClass::UpdateSpeed();
    // Comes after the base class has set the speed, which is then doubled and scaled by
    // WatchedShare.
    if (mind_.mood == Mood::kFleeing) car_.speed *= kFleeingSpeed * WatchedShare();
}

// A released car counts as gone once it leaves the view with 15 units to spare; the flag is
// cleared only then. Otherwise the distance in tiles decides, with the longer side counted twice.
// For a ground size of 20 the limit is 34: 18 tiles straight ahead give 36 and are out of sight,
// 17 are not.
bool CriminalEvaderCarClass::IsOutOfSight() {
    if (Has(kReleased)) {
        if (IsPointInView(Item().position, Item().radius + 15_fx)) return false;
        Clear(kReleased);
        return true;
    }
    Tile const camera = WorldToTile(View().cameraPosition);
    int const dx = std::abs(GetTile().x - camera.x), dy = std::abs(GetTile().y - camera.y);
    return 2 * std::max(dx, dy) + std::min(dx, dy) > Ground().size + Ground().size / 2 + 4;
}

void CriminalEvaderCarClass::Reset() {
    AutomobileClass::Reset();
    mind_ = {};
}

void CriminalEvaderCarClass::WriteOwnFields(FieldWriter& fields) const {
    Layout(fields, mind_);
}

bool CriminalEvaderCarClass::ReadOwnFields(FieldReader& fields) {
    // Read into a copy, so that a damaged record leaves the present mind as it was.
    Mind mind;
    Layout(fields, mind);
    if (!fields.Ok() || mind.mood < Mood::kCruising || mind.mood > Mood::kStopped) return false;
    mind_ = mind;
    return true;
}

}  // namespace tarmavox
