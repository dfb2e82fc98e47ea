// The game's numbered sounds: played in the player's ears or from a place in the world.
//
// A number without a sound plays nothing, wherever it is used.
#pragma once

#include <string>

#include "game/base/matrix.h"
#include "game/sound/digital_sound.h"
#include "game/sound/sound_queue.h"

namespace tarmavox {

// At start-up. False without a sound device: the game goes on in silence.
bool InitGameSound();

// The player's volume for all effects, and for the music and movies of screens. It follows the settings.
int EffectsVolume();
void SetEffectsVolume(int volume);

// Where the player hears from. To be told once a frame, before sounds are placed.
struct Listener {
    Vector3 eye{};                       // of the view
    Matrix4 view = Matrix4::Identity();  // turns directions of the world into those of the view
    Vector3 car{};                       // the player's
};
void SetListener(Listener const& listener);

// Beyond this distance from the listener PlaySoundAt plays nothing.
inline constexpr Fixed kHearingDistance = 1920_fx;

// A number says what is heard, and each driver who makes it has a voice of his own: the flags mean his, and
// so does a stop. What the player's car or the city makes is one voice, by the number alone.
inline constexpr int kHere = -1;  // in place of a driver's id

bool PlaySound(int number, PlayFlags flags = PlayFlags::kOnce);
// Usually something that happens there: it overlaps whatever sounds elsewhere. With more sounds than voices
// the nearest are heard.
bool PlaySoundAt(int number, Vector3 const& position, PlayFlags flags = PlayFlags::kOverlap,
                 int maker = kHere);
void StopSound(int number, int maker = kHere);
void StopAllSounds();
void StopAllSoundsOf(int maker);
bool IsSoundPlaying(int number, int maker = kHere);

// Moves a sound that many things may make at once, such as a siren: of a frame's positions the one nearest to
// the player's car counts. ApplySoundPositions is called once a frame.
void QueueSoundPosition(int number, Vector3 const& position);
void ApplySoundPositions();

// Makes a sound quieter until it is placed again: 0 is its full volume, -10000 silence.
void SetSoundVolumeOffset(int number, int offset);
// Changes the pitch, also while it plays.
void ShiftSoundFrequency(int number, int hertz);
// The path is taken as it stands.
void SetSoundFile(int number, platform::Path file);

// Announcements wait for each other. The game speaks on the first queue.
SoundQueue& GetSoundQueue(int queue);
void QueueSound(int queue, int number, int delayMs);
// Goes on with the queues. To be called at every idle step.
void UpdateSoundQueues();

// Both kinds nest and count together: the first Mute says what falls silent, the last Unmute what is heard
// again. The group is what goes on by itself: wheels, sirens, hums.
void MuteAllSounds();
void UnmuteAllSounds();
void MuteSoundGroup();
void UnmuteSoundGroup();

// Frees what hasn't been played for two minutes, a little at each call.
void UnloadIdleSounds();

}  // namespace tarmavox
