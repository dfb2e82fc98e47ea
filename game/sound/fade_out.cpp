/*
 * Lowers a sound's volume a little at each Update, without waiting, and stops the sound once the
 * time is up.
 */
#include "game/sound/fade_out.h"

#include <utility>

#include "game/sound/digital_sound.h"
#include "platform/clock.h"

namespace tarmavox {

void FadeOut::Start(DigitalSound const& sound, int durationMs) {
    fromVolume_ = sound.GetVolume();
    durationMs_ = durationMs;
    startMs_ = platform::Milliseconds();
}

void FadeOut::Update(DigitalSound& sound) {
    if (durationMs_ == 0) return;
    std::int64_t const goneMs = platform::Milliseconds() - startMs_;
    if (goneMs >= durationMs_) return Finish(sound);
    // From 8000 over 2000 ms, the volume is 5000 after 1000 ms.
    sound.SetVolume(fromVolume_ - static_cast<int>((fromVolume_ - fromVolume_ / 4) * goneMs / durationMs_));
}

void FadeOut::Finish(DigitalSound& sound) {
    // Clearing the duration first makes a second Finish harmless to a sound started since.
    if (std::exchange(durationMs_, 0) != 0) sound.Stop();
}

}  // namespace tarmavox
