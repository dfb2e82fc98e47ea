#include "game/sound/sound_effects.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "game/base/directories.h"
#include "game/formats/preferences.h"
#include "game/sound/effect_files.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kSoundSettingsId = 0x04FFFFFF;
constexpr std::uint32_t kIdleMs = 120'000;

// Wheels on their surfaces, the siren, hums, weapons, the radar, the car's warnings, the train and the plane.
constexpr std::array kMuteGroup = {1, 2, 3, 4, 36, 38, 11, 12, 14, 15, 20, 23, 31, 17, 54, 55, 39, 83, 84};

struct Effect {
    DigitalSound sound;
    int level = kFullVolume;  // its share of the player's volume
    std::uint32_t lastPlayedMs = 0;
    bool muted = false;  // whatever its level becomes meanwhile
};

struct PlacedSound {
    int number;
    Vector3 position;
};

struct EffectsState {
    std::array<Effect, kEffectCount> effects;
    int volume = kFullVolume;
    Listener listener;
    std::vector<PlacedSound> placed;  // in this frame
    std::array<SoundQueue, 2> queues = {SoundQueue(8), SoundQueue(3)};
    int muteDepth = 0;
    int idleCursor = 0;
};

EffectsState& State() {
    static EffectsState state;
    return state;
}

Effect* Find(int number) {
    bool const exists = number >= 0 && number < kEffectCount && !kEffectFiles[number].empty();
    return exists ? &State().effects[number] : nullptr;
}

void ApplyVolume(Effect& effect) {
    auto const volume = static_cast<int>(std::int64_t{State().volume} * effect.level / kFullVolume);
    effect.sound.SetVolume(effect.muted ? 0 : volume);
}

void PutIntoEars(Effect& effect) {
    effect.level = kFullVolume;
    ApplyVolume(effect);
    effect.sound.SetPan(0);
}

// Full at the eye, 40 dB less at the hearing distance; a little to the side that it comes from. Height
// doesn't count.
void Place(Effect& effect, Vector3 const& position) {
    Listener const& listener = State().listener;
    Vector3 direction = TransformDirection(position - listener.eye, listener.view);
    direction.y = Fixed();
    Fixed const distance = FixedNormalize(direction);
    effect.level = kFullVolume + (distance / kHearingDistance * -4000_fx).Floor();
    ApplyVolume(effect);
    effect.sound.SetPan((10000_fx * direction.x).Floor() / 8);
}

// Many share these sounds: that one has looped it doesn't make a loop of another's single play.
bool Start(Effect& effect, PlayFlags flags) {
    effect.lastPlayedMs = platform::Milliseconds();
    bool const once = !Has(flags, PlayFlags::kLoop) && !effect.sound.IsPlaying();
    return once ? effect.sound.PlayOnce() : effect.sound.Play(flags);
}

void ReadVolume() {
    std::array<std::int32_t, 1> volume = {State().volume};
    Preferences().GetWords(kSoundSettingsId, volume);
    State().volume = std::clamp(volume[0], 0, kFullVolume);
    for (Effect& effect : State().effects) ApplyVolume(effect);
}

template <class Numbers>
void Mute(Numbers const& numbers) {
    if (++State().muteDepth > 1) return;
    for (int const number : numbers) {
        State().effects[number].muted = true;
        ApplyVolume(State().effects[number]);
    }
}

void Unmute() {
    int& depth = State().muteDepth;
    if (depth == 0 || --depth > 0) return;
    for (Effect& effect : State().effects) {
        effect.muted = false;
        ApplyVolume(effect);
    }
}

constexpr auto kAllSounds = [] {
    std::array<int, kEffectCount> numbers{};
    for (int i = 0; i < kEffectCount; ++i) numbers[i] = i;
    return numbers;
}();

}  // namespace

bool InitGameSound() {
    bool const heard = platform::OpenSoundDevice();
    for (int number = 0; number < kEffectCount; ++number)
        if (Effect* const effect = Find(number))
            effect->sound.SetSource(GetPath(DirSounds, kEffectFiles[number]), LoadMode::kStreamedWhenLarge);
    ReadVolume();
    Preferences().AddSink(kSoundSettingsId, ReadVolume);
    return heard;
}

int EffectsVolume() {
    return State().volume;
}

void SetEffectsVolume(int volume) {
    std::array<std::int32_t, 4> volumes;  // the others have no meaning
    volumes.fill(kFullVolume);
    Preferences().GetWords(kSoundSettingsId, volumes);
    volumes[0] = volume;
    Preferences().SetWords(kSoundSettingsId, volumes);
}

void SetListener(Listener const& listener) {
    State().listener = listener;
}

bool PlaySound(int number, PlayFlags flags) {
    Effect* const effect = Find(number);
    if (!effect) return false;
    PutIntoEars(*effect);
    return Start(*effect, flags);
}

bool PlaySoundAt(int number, Vector3 const& position, PlayFlags flags) {
    Effect* const effect = Find(number);
    if (!effect || FixedFastLength(position - State().listener.eye) >= kHearingDistance) return false;
    if (!effect->sound.Load()) return false;
    Place(*effect, position);
    return Start(*effect, flags);
}

void StopSound(int number) {
    if (Effect* const effect = Find(number)) effect->sound.Stop();
}

void StopAllSounds() {
    for (Effect& effect : State().effects) effect.sound.Stop();
}

bool IsSoundPlaying(int number) {
    Effect* const effect = Find(number);
    return effect && effect->sound.IsPlaying();
}

void QueueSoundPosition(int number, Vector3 const& position) {
    std::vector<PlacedSound>& placed = State().placed;
    auto const same = std::ranges::find(placed, number, &PlacedSound::number);
    Vector3 const& car = State().listener.car;
    if (same == placed.end())
        placed.push_back({number, position});
    else if (FixedDistance(position, car) < FixedDistance(same->position, car))
        same->position = position;
}

void ApplySoundPositions() {
    for (PlacedSound const& sound : State().placed)
        if (Effect* const effect = Find(sound.number)) Place(*effect, sound.position);
    State().placed.clear();
}

void SetSoundVolumeOffset(int number, int offset) {
    Effect* const effect = Find(number);
    if (!effect) return;
    effect->level = kFullVolume + offset;
    ApplyVolume(*effect);
}

void ShiftSoundFrequency(int number, int hertz) {
    if (Effect* const effect = Find(number))
        effect->sound.SetFrequency(effect->sound.GetBaseFrequency() + hertz);
}

void SetSoundFile(int number, platform::Path file) {
    if (Effect* const effect = Find(number))
        effect->sound.SetSource(std::move(file), LoadMode::kStreamedWhenLarge);
}

SoundQueue& GetSoundQueue(int queue) {
    return State().queues.at(static_cast<std::size_t>(queue));
}

void QueueSound(int queue, int number, int delayMs) {
    Effect* const effect = Find(number);
    if (!effect) return;
    PutIntoEars(*effect);
    effect->lastPlayedMs = platform::Milliseconds();
    GetSoundQueue(queue).Enqueue(effect->sound, delayMs);
}

void UpdateSoundQueues() {
    for (SoundQueue& queue : State().queues) queue.Update();
}

void MuteAllSounds() {
    Mute(kAllSounds);
}
void UnmuteAllSounds() {
    Unmute();
}
void MuteSoundGroup() {
    Mute(kMuteGroup);
}
void UnmuteSoundGroup() {
    Unmute();
}

void UnloadIdleSounds() {
    std::uint32_t const now = platform::Milliseconds();
    for (int i = 0; i < 2; ++i) {
        State().idleCursor = (State().idleCursor + 1) % kEffectCount;
        Effect& effect = State().effects[State().idleCursor];
        if (now - effect.lastPlayedMs <= kIdleMs) continue;
        effect.lastPlayedMs = now;
        if (!effect.sound.IsPlaying()) effect.sound.Unload();
    }
}

}  // namespace tarmavox
