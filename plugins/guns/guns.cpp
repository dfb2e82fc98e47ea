// The machine gun: a shot is traced at once along its way, and a tracer shows where it went.
#include <algorithm>
#include <span>

#include "plugins/common/mounts.h"
#include "plugins/common/plugin_weapon.h"

namespace tarmavox {
namespace {

constexpr int kPackModel = 406;
constexpr WeaponFacts kGun{
    .identity = kMachineGun,
    .icon = "gunico.bmp",
    .smallBitmap = "machGun.bmp",
    .largeBitmap = "machGunL.bmp",
    .price = 4000,
    .sound = 23,
    .ammo = {.price = 1,
             .word = 1,
             .maximum = 200,
             .packs = {{{25, 20, kPackModel}, {100, 5, kPackModel}, {200, 0, kPackModel}}}},
};

constexpr double kSecondsPerShot = 0.1;  // of one barrel
constexpr int kStride = 5;               // between two tests of what has been hit
constexpr int kReach = 60;               // strides
constexpr int kTracerStrides = 3;        // a shot that gets no farther shows none
constexpr int kPoints = 10;
constexpr int kRicochetSounds[] = {24, 25, 26};
constexpr int kCarHitSounds[] = {27, 28, 29, 24, 25, 26};

// A point that is always new, so that it never hits the car it comes from.
using CGunBullet = PlainObject;

class CGunWeaponContext final : public MountContext {
    using MountContext::MountContext;
};

class CGunWeapon final : public PluginWeapon {
public:
    explicit CGunWeapon(IWeaponTarmavoxInterface& host) : PluginWeapon(host, kGun) {}

    IWeaponContext* CreateContext() override { return new CGunWeaponContext(*this); }

    void Update(double seconds) override {
        if (!hasFlashes_) host_.CreateFlashPool();
        hasFlashes_ = true;
        if (firing_) {
            readySeconds_ += seconds;
            if (!triggerHeld_) CeaseFire();
        }
        triggerHeld_ = false;
    }

    int Fire(IWeaponContext* context, int ownerDriverId, int bullets) override {
        if (bullets <= 0) return ClickEmpty(*context);
        if (!firing_) OpenFire(PositionOf(*context));
        Volley const volley = VolleyOf(*context, kSecondsPerShot);
        while (readySeconds_ >= volley.intervalSeconds) {
            readySeconds_ -= volley.intervalSeconds;
            if (bullets == 0) return 0;
            for (int shot = 0; shot < volley.shots && bullets > 0; ++shot, --bullets)
                Shoot(*context, ownerDriverId);
        }
        triggerHeld_ = true;
        return bullets;
    }

    void Reset() override {
        SetMountCount(0);
        readySeconds_ = kSecondsPerShot;
        CeaseFire();
    }

private:
    void OpenFire(RealVector const& at) {
        firing_ = true;
        host_.LoopWorldSound(kGun.sound, at.x, at.y, at.z);
        readySeconds_ = std::min(readySeconds_, kSecondsPerShot);
    }

    void CeaseFire() {
        firing_ = false;
        host_.StopWorldSound(kGun.sound);
    }

    void Shoot(IWeaponContext& context, int owner) {
        RealVector const aim = DirectionOf(context);
        RealVector const barrel =
            PositionOf(context) + MountOffset(host_, context, NextMount(), GetMountCount()) + kBarrelHeight;
        int const strides = Trace(barrel + aim * host_.GetPlayerFrontDistance(), aim, owner);
        if (strides <= kTracerStrides) return;
        RealVector const at = barrel + aim * (Random() % (kStride * (strides - kTracerStrides)) + 7.5);
        host_.ShowFlash(at.x, at.y, at.z, aim.x, aim.y, aim.z);
    }

    // Returns the strides that the bullet has made without touching anything.
    int Trace(RealVector at, RealVector const& aim, int owner) {
        CGunBullet bullet;
        bullet.SetOwner(owner);
        for (int strides = 0; strides < kReach; ++strides) {
            SetPositionOf(bullet, at += aim * kStride);
            HitRecord* records = nullptr;
            int const count = host_.HitTest(&bullet, &records);
            if (count == 0) continue;
            Strike(std::span(records, count), at, aim, owner);
            return strides;
        }
        return kReach;
    }

    void Strike(std::span<HitRecord> hits, RealVector const& at, RealVector const& aim, int owner) {
        std::span<int const> sounds = kRicochetSounds;
        for (HitRecord& hit : hits) {
            if (hit.targetDriver != -1) sounds = kCarHitSounds;
            CompleteHit(hit, kPoints, kMachineGunHit, owner, aim);
            host_.ReportHit(&hit);
        }
        PlaySound(sounds[Random() % sounds.size()], at);
        host_.PostSmoke(at.x, at.y, at.z, kSmallSmokePuff);
    }

    // Time that hasn't been paid out in shots yet. There is enough at first: the shortest tap fires.
    double readySeconds_ = kSecondsPerShot;
    bool firing_ = false;
    bool triggerHeld_ = false;  // since the last update
    bool hasFlashes_ = false;
};

}  // namespace

extern "C" IWeaponSystem* WeaponFactory(IWeaponTarmavoxInterface* host) {
    return MakeWeapon<CGunWeapon>(host);
}

}  // namespace tarmavox
