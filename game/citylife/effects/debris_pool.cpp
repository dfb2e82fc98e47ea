// Where debris comes from and goes to. How one piece moves is in debris.cpp.
#include <deque>
#include <limits>
#include <map>
#include <vector>

#include "game/citylife/chance.h"
#include "game/citylife/effects/city_objects.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/wreck_event.h"
#include "game/engine/view.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {

// An object keeps its model and its serial, which is its place in the pool, from life to life.
class DebrisPool {
public:
    // Reset must come before SetTumbling, because it clears the tumbling and the flags which that
    // sets. The limit holds for random scrap alone; other types are bounded by the number of
    // serials.
    DebrisObject* Create(int type) {
        if (type == kRandomDebris && randomCount == kMostRandomDebris) return nullptr;
        DebrisObject* const object = Take(type);
        if (!object) return nullptr;
        object->Reset();
        living_.push_back(object);
        if (type == kRandomDebris) {
            ++randomCount;
            object->SetTumbling();
        }
        return object;
    }

    // A recycled object keeps its place in objects_, so a serial in range may belong to one that
    // is not alive.
    DebrisObject* Find(int serial) {
        return serial >= 0 && serial < Size() && objects_[serial].alive_ ? &objects_[serial] : nullptr;
    }
    int Size() const { return static_cast<int>(objects_.size()); }

    // Random scrap takes no notice of blasts. Without this test the scrap that a blast throws
    // could be blasted in its turn.
    void Blast(int serial, Vector3 const& point) {
        DebrisObject* const object = Find(serial);
        if (object && object->type_ != kRandomDebris) object->BlastFrom(point);
    }

    // What a step makes is stepped as well.
    void Update() {
        bool const hasCityObjects = Above().server->IsSinglePlayerGame();
        // Those that stay are moved up in the same vector: of A, B and C, if B goes, C takes its
        // place and the size becomes 2. The order is kept, and kept never overtakes next.
        std::size_t kept = 0;
        // The size is read anew each time and the elements are reached by index, since a step may
        // create debris, and the push_back would make iterators invalid.
        for (std::size_t next = 0; next < living_.size(); ++next) {
            DebrisObject* const object = living_[next];
            // In a network game city objects are recycled here without a step.
            if ((hasCityObjects || !object->Kind()) && object->Step() == DebrisObject::Fate::kStays)
                living_[kept++] = object;
            else
                Recycle(*object);
        }
        living_.resize(kept);
    }

    // Both lists point into objects_, so they are emptied along with it. Serials start from 0
    // again.
    void Clear() {
        living_.clear();
        spare_.clear();
        objects_.clear();
        randomCount = 0;
    }

    int randomCount = 0;

private:
    // A serial must fit into the item's owner.
    static constexpr int kMostSerials = std::numeric_limits<decltype(CellItem::owner)>::max();

    // Spares are sorted by the type asked for. A spare of random scrap keeps whichever of the
    // three models it got when it was made.
    DebrisObject* Take(int type) {
        if (std::vector<DebrisObject*>& spare = spare_[type]; !spare.empty()) {
            DebrisObject* const object = spare.back();
            spare.pop_back();
            return object;
        }
        constexpr int kScraps[] = {511, 291, 290};
        auto const model = static_cast<std::uint32_t>(type == kRandomDebris ? kScraps[Roll(3)] : type);
        // Both tests come before emplace_back, so a refusal leaves no half-made object under a
        // serial.
        if (Size() == kMostSerials || !FindObject(model)) return nullptr;
        DebrisObject& object = objects_.emplace_back();
        object.item_.SetModel(model);
        object.item_.owner = static_cast<std::int16_t>(Size() - 1);
        object.type_ = type;
        return &object;
    }

    // The type's list gets it back for Take, which hands out the latest one first. The count must
    // drop here, or the limit on scrap would in time refuse all of it.
    void Recycle(DebrisObject& object) {
        if (object.type_ == kRandomDebris) --randomCount;
        object.item_.Leave();
        object.alive_ = false;
        spare_[object.type_].push_back(&object);
    }

    // A deque, because growing at the end leaves its elements where they are. living_, spare_ and
    // an object in the middle of its own step all rely on that.
    std::deque<DebrisObject> objects_;
    std::vector<DebrisObject*> living_;  // the oldest first
    std::map<int, std::vector<DebrisObject*>> spare_;
};

namespace {

DebrisPool pool;

// Asks for a new velocity for each piece. When the limit on scrap is reached the burst just stays
// smaller.
template <class Velocity>
void Burst(Vector3 const& position, int count, int lifeMs, Velocity velocity) {
    constexpr Fixed kSeenWithin = 512_fx;
    if (FixedDistance(position, View().cameraPosition) > kSeenWithin) return;
    for (int made = 0; made < count; ++made) {
        DebrisObject* const scrap = CreateDebris(kRandomDebris);
        if (!scrap) return;
        scrap->SetPosition(position);
        scrap->SetLifeTime(lifeMs);
        scrap->SetVelocity(velocity());
    }
}

}  // namespace

DebrisObject* CreateDebris(int type) {
    return pool.Create(type);
}

void BurstDebris(Vector3 const& position, int count, int speed) {
    // With a speed of 20 this is 20 less a roll of up to 40, so it goes either way.
    auto const part = [&] { return Fixed::FromInt(speed - RollUpTo(2 * speed)); };
    Burst(position, count, 2000, [&] { return Vector3{part(), part(), part()}; });
}

void BurstDebrisAlong(Vector3 const& position, Vector3 const& direction, int count, int speed) {
    // Along a unit direction the factor is 2, across it 1 and against it 0: with a speed of 10
    // these give up to 20, up to 10 and nothing.
    auto const part = [&](Fixed along) { return (1_fx + along) * RollUpTo(speed); };
    Burst(position, count, 1000, [&] {
        return Vector3{part(direction.x), part(direction.y), part(direction.z)};
    });
}

void BlastDebrisObject(int serial, Vector3 const& point) {
    pool.Blast(serial, point);
}

void BlastDebrisInRadius(Vector3 const& point, int radius) {
    for (int serial = 0; serial < pool.Size(); ++serial) {
        DebrisObject const* const object = pool.Find(serial);
        // The distance is rounded down first: with a radius of 10, 9.9 is hit and 10 is not. Scrap
        // thrown meanwhile can lengthen the loop, but Blast passes over it.
        if (object && FixedDistance(point, object->Position()).Floor() < radius) pool.Blast(serial, point);
    }
}

void PutWreck(WreckEvent const& event) {
    for (int serial = 0; serial < pool.Size(); ++serial) {
        DebrisObject* const object = pool.Find(serial);
        if (!object || object->Wreck() != event.wreck) continue;
        // Settle clears spins and orientation, so it has to come before SetHeading.
        object->Settle();
        object->SetHeading(event.heading);
        object->SetPosition(event.position);
    }
}

DebrisObject const* FindDebris(int serial) {
    return pool.Find(serial);
}

int CountDebrisSerials() {
    return pool.Size();
}

int CountRandomDebris() {
    return pool.randomCount;
}

void UpdateDebris() {
    pool.Update();
}

void InitDebris() {
    pool.Clear();
}

void ResetDebris() {
    InitDebris();
    SpawnCityObjects();
}

}  // namespace tarmavox
