// The missile launcher: unguided missiles that explode on whatever they touch first, and hurt all cars
// around.
#include <algorithm>
#include <span>
#include <vector>

#include "plugins/common/mounts.h"
#include "plugins/common/plugin_weapon.h"

namespace tarmavox {
namespace {

constexpr int kPackModel = 404;
constexpr WeaponFacts kLauncher{
    .identity = kMissileLauncher,
    .icon = "misslico.bmp",
    .smallBitmap = "missile.bmp",
    .largeBitmap = "missileL.bmp",
    .price = 6000,
    .sound = 30,
    .ammo = {.price = 300,
             .word = 50,
             .maximum = 16,
             .packs = {{{5, 10, kPackModel}, {8, 3, kPackModel}, {16, 0, kPackModel}}}},
};

constexpr double kSecondsPerLaunch = 1;  // of one launcher
constexpr int kMostSpreadMounts = 4;     // more launchers than these all fire from the middle
constexpr double kLaunchAhead = 15;
constexpr double kSpeed = 400;
constexpr double kLifeSeconds = 122.87;
constexpr double kBlastRadius = 100;
constexpr int kFullPoints = 100;
constexpr int kExplosionSize = 64, kExplosionSound = 32;

// Points fall in steps with the distance beyond kBlastRadius: a hit at 104 still counts 100, one
// at 120 is 20 beyond and counts 80, and from 150 on it is 25.
int PointsAt(double distance) {
    double const beyond = distance - kBlastRadius;
    return beyond < 5 ? kFullPoints : beyond < 30 ? 80 : beyond < 50 ? 50 : 25;
}

// An explosion on a wall or on the ground is drawn back a little, so that it isn't hidden inside.
bool ExplodesInside(std::span<HitRecord const> hits) {
    // The result is dereferenced unchecked, so hits must not be empty. Fly calls this only after
    // HitTest has found something.
    HitRecord const& nearest = *std::ranges::min_element(hits, {}, &HitRecord::distance);
    return nearest.distance < kBlastRadius && nearest.targetDriver == -1;
}

class CMissileWeaponContext final : public MountContext {
    using MountContext::MountContext;
};

class CMissileWeapon final : public PluginWeapon {
public:
    explicit CMissileWeapon(IWeaponTarmavoxInterface& host) : PluginWeapon(host, kLauncher) {}

    IWeaponContext* CreateContext() override { return new CMissileWeaponContext(*this); }

    void Update(double seconds) override {
        // Fly has already destroyed the object when it returns false, so the pointer must leave
        // the list in the same pass.
        std::erase_if(missiles_, [&](ITarmavoxObjectInterface* missile) { return !Fly(*missile, seconds); });
        secondsSinceLaunch_ += seconds;
    }

    int Fire(IWeaponContext* context, int ownerDriverId, int missiles) override {
        Volley const volley = VolleyOf(*context, kSecondsPerLaunch);
        // The wait is tested before the ammunition, so an empty launcher doesn't reach ClickEmpty
        // until the interval is over.
        if (secondsSinceLaunch_ < volley.intervalSeconds) return missiles;
        if (missiles <= 0) return ClickEmpty(*context);
        // Launch stands last in the condition, so a missile is paid for only once it is in the
        // world. Three missiles and a volley of four make three launches and return 0.
        for (int shot = 0; shot < volley.shots && missiles > 0 && Launch(*context, ownerDriverId); ++shot)
            --missiles;
        // The wait starts anew even if Launch failed, so a full world is asked again only after
        // another interval.
        secondsSinceLaunch_ = 0;
        return missiles;
    }

    void Reset() override {
        host_.StopWorldSound(kLauncher.sound);
        for (ITarmavoxObjectInterface* const missile : missiles_) host_.DestroyObject(missile);
        missiles_.clear();
        SetMountCount(0);
        secondsSinceLaunch_ = kSecondsPerLaunch;
    }

private:
    // False when the world has no room for another.
    bool Launch(IWeaponContext& context, int owner) {
        // A refusal returns before a mount is taken or a sound started.
        ITarmavoxObjectInterface* const missile = host_.CreateObject(kMissileLauncher.trace);
        if (!missile) return false;
        RealVector const car = PositionOf(context), aim = DirectionOf(context);
        int const spread = GetMountCount() <= kMostSpreadMounts ? GetMountCount() : 1;
        RealVector const mount = MountOffset(host_, context, NextMount(), spread);
        PlaySound(kLauncher.sound, car);
        missile->SetOwner(owner);
        SetPositionOf(*missile, car + aim * kLaunchAhead + mount + kBarrelHeight);
        SetDirectionOf(*missile, aim);
        missile->SetAge(0);
        missile->SetBlastRadius(kBlastRadius);
        missile->SendState();
        missiles_.push_back(missile);
        lastLaunched_ = missile;
        return true;
    }

    // False when it has exploded.
    bool Fly(ITarmavoxObjectInterface& missile, double seconds) {
        RealVector at = PositionOf(missile);
        // A missile that grows too old explodes without Strike, so this explosion reports no hits.
        if (GrowOlder(missile, seconds) > kLifeSeconds) {
            Explode(missile, at);
            return false;
        }
        // In strides of at most half its radius along each axis, so that it jumps over nothing.
        RealVector const way = DirectionOf(missile) * (seconds * kSpeed);
        double const longest = std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)});
        // The added 1 rounds up and keeps the divisor below from being 0. A way of 20 with a
        // radius of 16 gives 20 / 8 + 1 = 3.5, so 3 strides of about 6.7, each under the 8
        // allowed.
        int const strides = static_cast<int>(longest / (StrideRadiusOf(missile) / 2) + 1);
        RealVector const stride = way * (1.0 / strides);
        for (int i = 0; i < strides; ++i) {
            SetPositionOf(missile, at += stride);
            HitRecord* records = nullptr;
            int const count = host_.HitTest(&missile, &records);
            // A missile without an owner flies on through whatever it meets.
            if (count == 0 || OwnerOf(missile) == -1) continue;
            std::span const hits(records, count);
            Strike(missile, hits);
            // Strike has to come first, since it still reads the owner and direction of the
            // missile that Explode destroys. Drawing back by one stride gives the position before
            // the touch.
            Explode(missile, ExplodesInside(hits) ? at - stride : at);
            return false;
        }
        missile.SendState();
        // The chance of smoke grows with the time step: 0.1 seconds lets 10 of the 20 remainders
        // pass, and from 0.2 seconds on each update smokes.
        if (Random() % 20 < static_cast<int>(seconds * 100))
            host_.PostSmoke(at.x, at.y, at.z, kSmallSmokePuff);
        return true;
    }

    // What the missile has touched comes first. The blast pushes everything else away from it.
    void Strike(ITarmavoxObjectInterface& missile, std::span<HitRecord> hits) {
        for (HitRecord& hit : hits) {
            bool const touched = &hit == hits.data();
            CompleteHit(hit, touched ? kFullPoints : PointsAt(hit.distance), kMissileHit, OwnerOf(missile),
                        touched ? DirectionOf(missile) : RealVector::Of(hit.offset) * -1);
            host_.ReportHit(&hit);
        }
        // Missiles share one launch sound, so an older one that hits must not silence a newer
        // launch.
        if (&missile == lastLaunched_) host_.StopWorldSound(kLauncher.sound);
    }

    // The pointer stays in missiles_, so the caller has to return false to have it erased.
    void Explode(ITarmavoxObjectInterface& missile, RealVector const& at) {
        host_.PostExplosion(at.x, at.y, at.z, kExplosionSize, kExplosionSize, kExplosionSound);
        host_.DestroyObject(&missile);
    }

    std::vector<ITarmavoxObjectInterface*> missiles_;
    ITarmavoxObjectInterface* lastLaunched_ = nullptr;  // the one whose launch is heard
    double secondsSinceLaunch_ = kSecondsPerLaunch;  // a game begins with loaded launchers
};

}  // namespace

extern "C" IWeaponSystem* WeaponFactory(IWeaponTarmavoxInterface* host) {
    return MakeWeapon<CMissileWeapon>(host);
}

}  // namespace tarmavox
