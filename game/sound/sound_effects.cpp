/*
 * Keeps eight speakers for each sound number: the first is the one voice of what is here, the
 * other seven are shared out by driver and loudness. A play looks its number up in Find, sets
 * level and pan and goes through Start, while QueueSound hands the first speaker to a queue. All
 * share one State(), whose volume and mutes reach a speaker through SetLevel. SetListener must
 * come before PlaySoundAt and ApplySoundPositions in a frame, as both measure from the stored eye.
 */
#include "game/sound/sound_effects.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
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

struct Speaker {
    DigitalSound sound;
    int level = kFullVolume;  // its share of the player's volume
    int maker = kHere;
};

struct Effect {
    Speaker own;                    // of what is here
    std::array<Speaker, 7> others;  // of other drivers, and of what overlaps
    std::uint32_t lastPlayedMs = 0;
    bool muted = false;  // whatever the levels become meanwhile

    template <class Do>
    void ForEachSpeaker(Do what) {
        what(own);
        for (Speaker& speaker : others) what(speaker);
    }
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

// Null for a number out of range or without a name in kEffectFiles. Such a number stays silent
// even after SetSoundFile, which asks here too.
Effect* Find(int number) {
    bool const exists = number >= 0 && number < kEffectCount && !kEffectFiles[number].empty();
    return exists ? &State().effects[number] : nullptr;
}

// The speaker keeps the level it was given, not the product, so that ApplyVolume can work it out
// anew when the player's volume or a mute changes. With the volume at half of kFullVolume, a level
// of 8000 reaches the sound as 4000.
void SetLevel(Effect const& effect, Speaker& speaker, int level) {
    speaker.level = level;
    auto const volume = static_cast<int>(std::int64_t{State().volume} * level / kFullVolume);
    speaker.sound.SetVolume(effect.muted ? 0 : volume);
}

void ApplyVolume(Effect& effect) {
    effect.ForEachSpeaker([&](Speaker& speaker) { SetLevel(effect, speaker, speaker.level); });
}

void PutIntoEars(Effect& effect) {
    SetLevel(effect, effect.own, kFullVolume);
    effect.own.sound.SetPan(0);
}

// Full at the eye, 40 dB less at the hearing distance; a little to the side that it comes from. Height
// doesn't count.
struct Placing {
    int level, pan;
};
// At a distance of 960, half of kHearingDistance, the level is kFullVolume - 2000. A sound
// straight to the side has a direction.x of 1 or -1 after FixedNormalize, which makes a pan of
// 1250 or -1250.
Placing PlacingOf(Vector3 const& position) {
    Listener const& listener = State().listener;
    Vector3 direction = TransformDirection(position - listener.eye, listener.view);
    direction.y = Fixed();
    Fixed const distance = FixedNormalize(direction);
    return {kFullVolume + (distance / kHearingDistance * -4000_fx).Floor(),
            (10000_fx * direction.x).Floor() / 8};
}

void Place(Effect const& effect, Speaker& speaker, Placing const& placing) {
    SetLevel(effect, speaker, placing.level);
    speaker.sound.SetPan(placing.pan);
}

Speaker* FindPlaying(Effect& effect, int maker) {
    Speaker* found = nullptr;
    effect.ForEachSpeaker([&](Speaker& speaker) {
        if (!found && speaker.maker == maker && speaker.sound.IsPlaying()) found = &speaker;
    });
    return found;
}

// Null for what is fainter than all that plays.
Speaker* SpeakerFor(Effect& effect, int maker, PlayFlags flags, int level) {
    // Without kOverlap a driver's call goes on with the speaker that already plays for him, so his
    // sound moves instead of doubling. Only when he has none does it compete for one of the seven.
    if (!Has(flags, PlayFlags::kOverlap)) {
        if (maker == kHere) return &effect.own;
        if (Speaker* const playing = FindPlaying(effect, maker)) return playing;
    }
    auto const loudness = [](Speaker const& speaker) {
        return speaker.sound.IsPlaying() ? speaker.level : std::numeric_limits<int>::min();
    };
    Speaker& faintest = *std::ranges::min_element(effect.others, {}, loudness);
    // A silent speaker counts as the lowest int, so a free one goes first. When all seven play, a
    // tie is refused: if the faintest is at 7000, a newcomer at 7000 gets null and one at 7001
    // takes its place.
    if (loudness(faintest) >= level) return nullptr;
    faintest.sound.Stop();
    faintest.maker = maker;
    return &faintest;
}

// That one has looped a sound doesn't make a loop of a later single play.
bool Start(Effect& effect, Speaker& speaker, PlayFlags flags) {
    effect.lastPlayedMs = platform::Milliseconds();
    bool const once = !Has(flags, PlayFlags::kLoop) && !speaker.sound.IsPlaying();
    return once ? speaker.sound.PlayOnce() : speaker.sound.Play(flags);
}

void ReadVolume() {
    std::array<std::int32_t, 1> volume = {State().volume};
    Preferences().GetWords(kSoundSettingsId, volume);
    State().volume = std::clamp(volume[0], 0, kFullVolume);
    for (Effect& effect : State().effects) ApplyVolume(effect);
}

template <class Numbers>
void Mute(Numbers const& numbers) {
    // A MuteAllSounds after MuteSoundGroup only raises the depth to 2 and silences nothing more.
    // The first unmute then changes no sound, and the second restores them.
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
        if (Find(number)) SetSoundFile(number, GetPath(DirSounds, kEffectFiles[number]));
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
    // Reads all four words first, so that the write replaces only the first. State().volume isn't
    // touched here: it changes in ReadVolume, the sink for this id.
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
    // The speaker may still have the place or offset of an earlier call, and each play takes it
    // back to full level and the centre. A new place or offset must therefore follow PlaySound.
    PutIntoEars(*effect);
    return Start(*effect, effect->own, flags);
}

bool PlaySoundAt(int number, Vector3 const& position, PlayFlags flags, int maker) {
    Effect* const effect = Find(number);
    if (!effect || FixedFastLength(position - State().listener.eye) >= kHearingDistance) return false;
    Placing const placing = PlacingOf(position);
    Speaker* const speaker = SpeakerFor(*effect, maker, flags, placing.level);
    if (!speaker || !speaker->sound.LoadLike(effect->own.sound)) return false;
    Place(*effect, *speaker, placing);
    return Start(*effect, *speaker, flags);
}

void StopSound(int number, int maker) {
    if (Effect* const effect = Find(number))
        effect->ForEachSpeaker([maker](Speaker& speaker) {
            // A stop with kHere ends the own speaker and also the overlapping plays that were
            // started without a driver.
            if (speaker.maker == maker) speaker.sound.Stop();
        });
}

void StopAllSounds() {
    for (Effect& effect : State().effects)
        effect.ForEachSpeaker([](Speaker& speaker) { speaker.sound.Stop(); });
}

void StopAllSoundsOf(int maker) {
    for (int number = 0; number < kEffectCount; ++number) StopSound(number, maker);
}

bool IsSoundPlaying(int number, int maker) {
    Effect* const effect = Find(number);
    return effect && FindPlaying(*effect, maker);
}

void QueueSoundPosition(int number, Vector3 const& position) {
    std::vector<PlacedSound>& placed = State().placed;
    auto const same = std::ranges::find(placed, number, &PlacedSound::number);
    // Nearness counts from the car, though PlacingOf later measures from the eye. On a tie the
    // earlier position stays.
    Vector3 const& car = State().listener.car;
    if (same == placed.end())
        placed.push_back({number, position});
    else if (FixedDistance(position, car) < FixedDistance(same->position, car))
        same->position = position;
}

void ApplySoundPositions() {
    // Moves the own speaker without starting it. The hearing distance is no limit here: at 3840
    // the level is kFullVolume - 8000. A sound that isn't queued in the next frame keeps its last
    // place.
    for (PlacedSound const& sound : State().placed)
        if (Effect* const effect = Find(sound.number)) Place(*effect, effect->own, PlacingOf(sound.position));
    State().placed.clear();
}

void SetSoundVolumeOffset(int number, int offset) {
    if (Effect* const effect = Find(number)) SetLevel(*effect, effect->own, kFullVolume + offset);
}

void ShiftSoundFrequency(int number, int hertz) {
    // Counted from the base frequency, so shifts don't add up: 500 and then 300 leave it 300 above
    // the base.
    if (Effect* const effect = Find(number))
        effect->own.sound.SetFrequency(effect->own.sound.GetBaseFrequency() + hertz);
}

void SetSoundFile(int number, platform::Path file) {
    if (Effect* const effect = Find(number))
        effect->ForEachSpeaker(
            [&](Speaker& speaker) { speaker.sound.SetSource(file, LoadMode::kStreamedWhenLarge); });
}

SoundQueue& GetSoundQueue(int queue) {
    // Throws std::out_of_range for a number other than 0 or 1; the cast turns a negative one into
    // a huge index.
    return State().queues.at(static_cast<std::size_t>(queue));
}

void QueueSound(int queue, int number, int delayMs) {
    Effect* const effect = Find(number);
    if (!effect) return;
    PutIntoEars(*effect);
    // The queue plays the sound later without Start, so the time is noted here. Its pointer to the
    // own speaker stays valid because the effects live in the static state.
    effect->lastPlayedMs = platform::Milliseconds();
    GetSoundQueue(queue).Enqueue(effect->own.sound, delayMs);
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
        // The unsigned difference stays right when the clock wraps: 5 - 4294967290 gives 11.
        if (now - effect.lastPlayedMs <= kIdleMs) continue;
        // Starts the two minutes anew, so an idle effect isn't unloaded again in each round.
        // Speakers that still play are passed over until then.
        effect.lastPlayedMs = now;
        effect.ForEachSpeaker([](Speaker& speaker) {
            if (!speaker.sound.IsPlaying()) speaker.sound.Unload();
        });
    }
}

}  // namespace tarmavox
