// Loose things: scrap from crashes and explosions, wrecks and their wheels, and the city's objects, which
// fly when a car or a blast meets them.
#pragma once

#include <array>
#include <cstdint>

#include "game/citylife/mover.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/land/solid.h"

namespace tarmavox {

class IVehicle;
struct CityObjectKind;

// As a type: any small scrap. It tumbles, and touches nothing.
inline constexpr int kRandomDebris = 511;
inline constexpr int kMostRandomDebris = 450;

class DebrisObject {
public:
    void SetLifeTime(int ms) { lifeMs_ = ms; }  // 0: for ever
    void SetPosition(Vector3 const& position) { item_.Appear(position); }
    void SetVelocity(Vector3 const& velocity) { velocity_ = velocity; }
    void SetHeading(int tenths);
    // About the upright axis; 100 is as fast as a blast can spin it.
    void SetSpinRate(int rate);
    // What becomes of its speed where it bounces.
    void SetRestitution(double factor) { restitution_ = Fixed::FromDouble(factor); }
    // Scales the push of a car.
    void SetBounceDamping(double factor) { pushScale_ = Fixed::FromDouble(factor); }
    // It leaves a trail of smoke.
    void SetIgnites(bool ignites) { ignites_ = ignites; }
    // It bursts into pieces where it comes down.
    void SetShatters(bool shatters) { shatters_ = shatters; }
    // It falls slowly, as it happens to lie, and through everything.
    void SetTumbling();
    // One of the city's objects: cars knock it into the air, and after landing it stands somewhere else.
    void SetKind(CityObjectKind const& kind) { kind_ = &kind; }

    void SetWreck(WreckOf const& wreck) { wreck_ = wreck; }
    WreckOf const& Wreck() const { return wreck_; }

    // Stands upright and still.
    void Settle();

    CellItem const& Item() const { return item_; }
    Vector3 const& Position() const { return item_.position; }
    Vector3 const& Velocity() const { return velocity_; }
    int Type() const { return type_; }
    CityObjectKind const* Kind() const { return kind_; }
    bool IsFlying() const { return flying_; }

private:
    friend class DebrisPool;
    enum class Fate { kStays, kGoes };
    struct Spin {
        Angle angle;
        Fixed rate;  // tenths of a degree per second
    };

    void Reset();
    Fate Step();
    Fate StepInCity();
    void Bounce(Vector3 const& from, OpenSpace const& space);
    void Shatter() const;
    void Turn();
    void MeetNeighbours();
    void PushBy(IVehicle const& car, Vector3 const& carPosition);
    void BlastFrom(Vector3 const& point);
    void PlayBlastSound() const;
    void TellWhereItRests();

    Mover item_;
    int type_ = 0;
    bool alive_ = false;
    CityObjectKind const* kind_ = nullptr;
    Vector3 velocity_;
    std::array<Spin, 3> spins_;  // heading, pitch, roll
    int ageMs_ = 0, lifeMs_ = 0;
    WreckOf wreck_;
    Vector3 toldAt_;
    int stepsBeforeLanding_ = 0;
    Fixed restitution_, pushScale_;
    bool ignites_ = false, shatters_ = false, tumbling_ = false, flying_ = false;
};

// The type is its model's number. Null when there is no such model, or too much scrap in the air. The object
// is the city's: keep it no longer than the step.
DebrisObject* CreateDebris(int type);

// Scrap in all directions for two seconds, at up to `speed` units per second along each axis. Far from the
// camera nothing is thrown.
void BurstDebris(Vector3 const& position, int count, int speed);
// The same for one second, and mostly one way.
void BurstDebrisAlong(Vector3 const& position, Vector3 const& direction, int count, int speed);

// Throws a blastable item away from a point. Its serial is the item's owner. No item leaves a cell by this.
void BlastDebrisObject(int serial, Vector3 const& point);
void BlastDebrisInRadius(Vector3 const& point, int radius);

// Null when nothing lives under that serial. Serials are below CountDebrisSerials().
DebrisObject const* FindDebris(int serial);
int CountDebrisSerials();
int CountRandomDebris();

// After the vehicles have moved.
void UpdateDebris();
// Removes everything.
void InitDebris();
// A city's cells have been built: it gets its objects.
void ResetDebris();

}  // namespace tarmavox
