/*
 * Counts down armed bombs and sets off a blast where each one stood. ArmBomb puts a marker on the
 * road, Step lowers the time left and hands the place of a finished bomb to DetonateBomb, which
 * hits what the weapons' contact test finds and then has the area demolished.
 */
#include "game/world/course/bombs.h"

#include "game/base/random.h"
#include "game/base/step.h"
#include "game/world/course/course_host.h"
#include "game/world/land/surface.h"
#include "weapon_api/plain_object.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kBombMesh = 400;
constexpr int kDemolishedHalfSide = 3;
constexpr int kDamage = 1500;
constexpr double kTouchRadius = 128, kBlastRadius = 256;

double RandomUpTo(double most) {
    return most * GameRandom().Next() / ClassicRandom::kMax;
}

// A bomb as the weapons' contact tests see it.
class CBomb final : public PlainObject {
public:
    CBomb() {
        SetRadius(kTouchRadius);
        SetBlastRadius(kBlastRadius);
        SetAge(1);  // too old to spare anybody
    }
};

void HitEverythingAround(IWeaponTarmavoxInterface& weapons, double x, double y, double z) {
    CBomb bomb;
    bomb.SetPosition(x, y, z);
    HitRecord* hits = nullptr;
    int const count = weapons.HitTest(&bomb, &hits);
    for (int i = 0; i < 8; ++i) {
        // Scatters the eight explosions up to 64 to either side in x and z, and up to 32 above the
        // bomb.
        double const atX = x + 64 - RandomUpTo(128), atY = y + RandomUpTo(32), atZ = z + 64 - RandomUpTo(128);
        weapons.PostExplosion(atX, atY, atZ, 64, 64, 0);
    }
    for (int i = count - 1; i >= 0; --i) {
        // Works on a copy, so the list that the contact test returned stays unchanged.
        HitRecord hit = hits[i];
        hit.points = kDamage;
        hit.damageKind = kComputerWeaponHit;
        hit.direction[0] = hit.direction[2] = 0;
        hit.direction[1] = 1;
        weapons.ReportHit(&hit);
    }
}

}  // namespace

ArmedBombs::ArmedBomb::ArmedBomb(Vector3 const& position, int delayMs)
    : marker(kBombMesh, position, CellMarker::kPackageOwner), leftMs(delayMs) {}

void ArmedBombs::ArmBomb(Tile tile, int delayMs) {
    auto const [x, z] = TileCentre(tile);
    bombs_.emplace_back(Vector3{x, GetSurfaceHeightAt(x, z), z}, delayMs);
}

void ArmedBombs::Step() {
    for (auto bomb = bombs_.begin(); bomb != bombs_.end();) {
        bomb->leftMs -= kStepMs;
        // Goes off only below zero: with a step of 50 ms, a delay of 100 runs 50, 0, -50 and ends
        // in the third step.
        if (bomb->leftMs >= 0) {
            ++bomb;
            continue;
        }
        // Copied because erasing destroys the marker that holds it. The marker goes first, so that
        // the bomb's own model is out of its cell when the blast looks for targets.
        Vector3 const position = bomb->marker.Position();
        bomb = bombs_.erase(bomb);
        DetonateBomb(position);
    }
}

void DetonateBomb(Vector3 const& position) {
    if (auto* const weapons = AboveCourse().Weapons()) {
        HitEverythingAround(*weapons, position.x.ToDouble(), position.y.ToDouble(), position.z.ToDouble());
    }
    AboveCourse().DemolishArea(WorldToTile(position), kDemolishedHalfSide);
}

}  // namespace tarmavox
