/*
 * Plays explosions as short films on the faces of a few models. SpawnExplosion takes a free
 * record, picks a shape and a film for each face, and throws the scrap at once. UpdateEffects then
 * moves each active record on by one picture per step; sparks fly at the second picture, and after
 * the last the record is free again. The same pass notes which explosion was nearest to the
 * camera. InitEffectPools must have given the shapes their models first, since a shape without one
 * makes SpawnExplosion do nothing.
 */
#include "game/citylife/effects/explosions.h"

#include <algorithm>
#include <array>

#include "game/citylife/chance.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/mover.h"
#include "game/engine/view.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr std::array<std::uint32_t, 3> kShapes{127, 512, 513};
constexpr int kFilms = 4, kPictures = 9;
// One row for each film, with a texture for each picture.
constexpr TextureId kFilmTextures[kFilms][kPictures] = {{15, 16, 17, 18, 25, 26, 27, 28, 29},
                                                        {148, 149, 150, 151, 152, 153, 154, 4, 5},
                                                        {44, 45, 46, 47, 48, 49, 59, 60, 61},
                                                        {62, 63, 64, 65, 66, 67, 42, 3, 12}};
constexpr int kPictureOfSparks = 1;
constexpr Fixed kSparkSpeed = 20_fx;

// Along the axes, and between them. Each goes both ways.
constexpr Vector3 kSparkLines[] = {{1_fx, 0_fx, 0_fx},           {0_fx, 1_fx, 0_fx},
                                   {0_fx, 0_fx, 1_fx},           {0.7071_fx, 0.5_fx, 0.5_fx},
                                   {0.7071_fx, 0.5_fx, -0.5_fx}, {-0.7071_fx, 0.5_fx, 0.5_fx},
                                   {-0.7071_fx, 0.5_fx, -0.5_fx}};

// Holds all the shapes from the start, so beginning an explosion loads nothing. A fireball that
// isn't null is what marks the record as in use.
struct ExplosionRecord {
    std::array<Mover, kShapes.size()> shapes;
    Mover* fireball = nullptr;  // one of the shapes, while it is going off
    std::array<int, 3> films;   // of its first three faces
    int picture = 0;
    std::uint32_t sizeWord = 0;
    int incident = -1;

    bool IsActive() const { return fireball != nullptr; }
    // Does nothing to a record that isn't active, so the reset can call it on all of them.
    void End() {
        if (fireball) fireball->Leave();
        fireball = nullptr;
    }
};
std::array<ExplosionRecord, kMostExplosions> explosions;
std::optional<NearbyExplosion> nearest;

// Needs a fireball and a picture below kPictures. A model with fewer than three faces uses fewer
// films, and without textures the faces stay as they are.
void ShowPicture(ExplosionRecord const& explosion, int picture) {
    std::vector<VRFace>& faces = explosion.fireball->object->faces;
    for (std::size_t face = 0; GameTextures() && face < std::min(faces.size(), explosion.films.size());
         ++face) {
        if (Texture const* const texture =
                GetTexture(*GameTextures(), kFilmTextures[explosion.films[face]][picture]))
            SetFaceTexture(faces[face], *texture);
    }
}

// Seven lines, both ways, make 14 sparks. The low five bits give a size from 0 to 31, which the
// projectile turns into speed.
void ThrowSparks(ExplosionRecord const& explosion) {
    int const size = static_cast<int>(explosion.sizeWord & 31);
    for (Vector3 const& line : kSparkLines) {
        for (Vector3 const& direction : {line, -line}) {
            LaunchProjectile({ProjectileKind::kSpark, explosion.fireball->position, direction, kSparkSpeed,
                              size, explosion.incident});
        }
    }
}

// The picture starts at -1, so ten steps take it from 0 to 9; at 9 there is nothing left to show
// and it ends.
void Step(ExplosionRecord& explosion) {
    ++explosion.picture;
    // Measured before End can clear the fireball, so an explosion still counts as nearby in its
    // last step, with picture 9.
    Fixed const distance = FixedDistance(explosion.fireball->position, View().cameraPosition);
    if (!nearest || distance < nearest->distance) nearest = {distance, explosion.picture};
    if (explosion.picture == kPictureOfSparks && !(explosion.sizeWord & kNoSparks)) ThrowSparks(explosion);
    explosion.picture < kPictures ? ShowPicture(explosion, explosion.picture) : explosion.End();
}

void SpawnDebrisAtPoint(Vector3 const& position) {
    constexpr int kScrapCount = 160, kScrapSpeed = 40;
    BurstDebris(position, kScrapCount, kScrapSpeed);
}

}  // namespace

void SpawnExplosion(Vector3 const& position, std::uint32_t sizeWord, int incident) {
    auto const explosion = std::ranges::find_if_not(explosions, &ExplosionRecord::IsActive);
    if (explosion == explosions.end()) return;
    for (int& film : explosion->films) film = Roll(kFilms);
    Mover& shape = explosion->shapes[Roll(kShapes.size())];
    // Left before the fireball is set, so the record stays free.
    if (!shape.object) return;
    // ShowPicture reaches the faces through the fireball, so this has to be set before it is
    // called.
    explosion->fireball = &shape;
    explosion->picture = -1;  // the step in which it begins shows the first
    explosion->sizeWord = sizeWord;
    explosion->incident = incident;
    ShowPicture(*explosion, 0);
    SpawnDebrisAtPoint(position);
    shape.Appear(position);
}

int CountExplosions() {
    return static_cast<int>(std::ranges::count_if(explosions, &ExplosionRecord::IsActive));
}

std::optional<NearbyExplosion> GetNearbyExplosion() {
    return nearest;
}

// Whatever is going off is ended before the shapes get their models and flags.
void InitEffectPools() {
    ResetEffectPools();
    for (ExplosionRecord& explosion : explosions) {
        for (std::size_t shape = 0; shape < kShapes.size(); ++shape) {
            explosion.shapes[shape].SetModel(kShapes[shape]);
            explosion.shapes[shape].flags = MoverFlag::kDrawable | MoverFlag::kUntouchable;
        }
    }
    InitSmoke();
}

// The reset comes first, so that no fireball is still showing when its model is freed.
void FreeEffectPools() {
    ResetEffectPools();
    for (ExplosionRecord& explosion : explosions)
        for (Mover& shape : explosion.shapes) shape.FreeModel();
    FreeSmoke();
}

void ResetEffectPools() {
    for (ExplosionRecord& explosion : explosions) explosion.End();
    nearest.reset();
    ResetSmoke();
}

void UpdateEffects() {
    // Begins empty in each step: when nothing is going off there is no nearest, instead of an old
    // one.
    nearest.reset();
    for (ExplosionRecord& explosion : explosions)
        if (explosion.IsActive()) Step(explosion);
    UpdateSmoke();
}

}  // namespace tarmavox
