// The criminal's car: it cruises, flees while it is watched, and stops for the police only when it must.
#pragma once

#include "game/citylife/traffic/automobile.h"

namespace tarmavox {

class CriminalEvaderCarClass : public AutomobileClass {
public:
    // Saved games carry these numbers.
    enum class Mood { kCruising, kFree, kFleeing, kWaiting, kParking, kStopped };

    explicit CriminalEvaderCarClass(int index) : AutomobileClass(index, CarModel::kCriminal) {}

    void Drive() override;
    void Stop(int askingModel) override;
    void Recycle() override {}
    void Reset() override;

    Mood GetMood() const { return mind_.mood; }

private:
    struct Mind {
        Mood mood = Mood::kCruising;
        Fixed cruiseTimer, fleeTimer;
    };

    void UpdateSpeed() override;
    void WriteOwnFields(FieldWriter& fields) const override;
    bool ReadOwnFields(FieldReader& fields) override;

    void Cruise();
    void Roam();
    void Flee();
    bool TriesToPark();
    bool IsOutOfSight();

    Mind mind_;
};

}  // namespace tarmavox
