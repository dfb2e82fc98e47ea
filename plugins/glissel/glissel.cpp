// The oil slick: a trail of puddles behind the car, on which all who follow lose their grip.
#include <algorithm>
#include <optional>
#include <span>
#include <vector>

#include "plugins/common/plugin_weapon.h"

namespace tarmavox {
namespace {

constexpr int kPackModel = 403;
constexpr WeaponFacts kOil{
    .identity = kOilSlick,
    .icon = "oilico.bmp",
    .smallBitmap = "oil.bmp",
    .largeBitmap = "oilL.bmp",
    .price = 300,
    .sound = 20,
    .ammo = {.price = 2, .word = 25, .maximum = 50, .packs = {{{3, 10, kPackModel}, {25, 0, kPackModel}}}},
};

constexpr double kDripSeconds = 0.5;  // the nozzle stays open so long after the trigger
constexpr double kDropBehind = 2, kProbeAhead = 4;
constexpr int kPoints = 1;
// The world takes a limited number of things from one driver, and he may want to launch missiles, too.
constexpr std::size_t kMostSlicks = 400;

double LifeSeconds(int mounts) {
    return mounts > 2 ? 300 + 30 * (5 * mounts - 10) : 300;
}

RealVector Level(RealVector const& v) {
    return {v.x, 0, v.z};
}

class CGlisselWeaponContext final : public MountContext {
    using MountContext::MountContext;
};

class CGlisselWeapon final : public PluginWeapon {
public:
    explicit CGlisselWeapon(IWeaponTarmavoxInterface& host) : PluginWeapon(host, kOil) {}

    IWeaponContext* CreateContext() override { return new CGlisselWeaponContext(*this); }

    void Update(double seconds) override {
        for (Slick& slick : slicks_)
            if (slick.fallStep) Fall(slick);
        std::erase_if(slicks_, [&](Slick const& slick) { return !Lie(*slick.object, seconds); });
        for (HitRecord const& hit : hits_) host_.ReportHit(&hit);
        hits_.clear();
        if (firing_ && (idleSeconds_ += seconds) > kDripSeconds) CeaseFire();
    }

    int Fire(IWeaponContext* context, int ownerDriverId, int oil) override {
        if (oil <= 0) return ClickEmpty(*context);
        RealVector const car = PositionOf(*context), ahead = DirectionOf(*context);
        if (!firing_) OpenFire(car);
        idleSeconds_ = 0;
        if (slickRadius_ == 0 && !MeasureSlick()) return oil;

        // As many drops as leave no gap on the way since the last call.
        RealVector step = car - lastDrop_;
        int drops = 1;
        for (; Level(step).Length() > slickRadius_; drops *= 2) step = step * 0.5;
        RealVector const probe = car + step + Level(ahead) * kProbeAhead;
        bool const falls = probe.y > host_.GetGroundHeight(probe.x, probe.y, probe.z);
        RealVector const side = NozzleOffset(*context);

        for (; drops > 0 && oil > 0; --drops) {
            RealVector const base = (lastDrop_ += step) - Level(ahead) * kDropBehind;
            if (!Lay(base + side, ahead, ownerDriverId, falls)) break;
            --oil;
            if (GetMountCount() > 1 && Lay(base - side, ahead, ownerDriverId, falls) && oil > 0) --oil;
        }
        lastDrop_ = car;
        return oil;
    }

    void Reset() override {
        SetMountCount(0);
        CeaseFire();
        for (Slick const& slick : slicks_) host_.DestroyObject(slick.object);
        slicks_.clear();
    }

private:
    struct Slick {
        ITarmavoxObjectInterface* object;
        std::optional<double> fallStep;  // units in a step, until it has landed
    };

    void OpenFire(RealVector const& at) {
        firing_ = true;
        lastDrop_ = at;
        host_.LoopWorldSound(kOil.sound, at.x, at.y, at.z);
    }

    void CeaseFire() {
        firing_ = false;
        host_.StopWorldSound(kOil.sound);
    }

    bool MeasureSlick() {
        ITarmavoxObjectInterface* const sample = host_.CreateObject(kOilSlick.trace);
        if (!sample) return false;
        slickRadius_ = StrideRadiusOf(*sample);
        host_.DestroyObject(sample);
        return true;
    }

    // Several nozzles lay two trails side by side.
    RealVector NozzleOffset(IWeaponContext& context) {
        if (GetMountCount() <= 1) return {};
        double heading, pitch, roll, sine, cosine;
        context.GetOrientation(&heading, &pitch, &roll);
        host_.SinCosDegrees(heading, &sine, &cosine);
        return RealVector{cosine, 0, -sine} * (slickRadius_ / 2);
    }

    // False when the world has no room for another.
    bool Lay(RealVector const& at, RealVector const& ahead, int owner, bool falls) {
        if (slicks_.size() == kMostSlicks) {
            host_.DestroyObject(slicks_.front().object);
            slicks_.erase(slicks_.begin());
        }
        ITarmavoxObjectInterface* const slick = host_.CreateObject(kOilSlick.trace);
        if (!slick) return false;
        SetPositionOf(*slick, at);
        SetDirectionOf(*slick, ahead);
        slick->SetOwner(owner);
        slick->SetAge(0);
        slick->SendState();
        slicks_.push_back({slick, falls ? std::optional(host_.GetGravityStep()) : std::nullopt});
        return true;
    }

    void Fall(Slick& slick) {
        RealVector const at = PositionOf(*slick.object) - kUpward * *slick.fallStep;
        double const ground = host_.GetGroundHeight(at.x, at.y, at.z);
        if (ground < at.y) {
            *slick.fallStep += host_.GetGravityStep();
            SetPositionOf(*slick.object, at);
        } else {
            slick.fallStep.reset();
            slick.object->SetPosition(at.x, ground, at.z);
            slick.object->FollowGround();
        }
        slick.object->SendState();
    }

    // False when it has dried up.
    bool Lie(ITarmavoxObjectInterface& slick, double seconds) {
        double const age = GrowOlder(slick, seconds) + seconds;
        HitRecord* records = nullptr;
        int const count = host_.BlastTest(&slick, &records);
        for (HitRecord& hit : std::span(records, count)) {
            CompleteHit(hit, kPoints, kOilSlickHit, OwnerOf(slick), {});
            Add(hit);
        }
        if (age <= LifeSeconds(GetMountCount())) return true;
        host_.DestroyObject(&slick);
        return false;
    }

    void Add(HitRecord const& hit) {
        auto const same = std::ranges::find_if(hits_, [&](HitRecord const& other) {
            return other.targetDriver == hit.targetDriver && other.ownerDriver == hit.ownerDriver;
        });
        same == hits_.end() ? hits_.push_back(hit) : void(same->points += hit.points);
    }

    std::vector<Slick> slicks_;  // the oldest first
    // Of this step: one for each car, on however many slicks it stands. All players hear of every hit.
    std::vector<HitRecord> hits_;
    RealVector lastDrop_;
    double slickRadius_ = 0;  // 0 until it has been measured
    double idleSeconds_ = 0;
    bool firing_ = false;
};

}  // namespace

extern "C" IWeaponSystem* WeaponFactory(IWeaponTarmavoxInterface* host) {
    return MakeWeapon<CGlisselWeapon>(host);
}

}  // namespace tarmavox
