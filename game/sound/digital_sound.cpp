/*
 * Plays one WAV file through up to eight voices. SetSource only notes the file; Load or Play then
 * drops the old voices. A sound held in memory has its samples in the first voice, and overlapping
 * plays run on copies of it. A streamed sound uses the first voice alone and opens its file anew
 * at each Play. Volume and pan are remembered here, because a new voice knows neither.
 */
#include "game/sound/digital_sound.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <limits>
#include <memory>
#include <vector>

#include "game/base/debug.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uintmax_t kLargeFile = 200'000;

bool IsLarge(platform::Path const& file) {
    std::error_code error;
    // A file whose size can't be read counts as small. The failure then shows in Load, when the
    // file is opened.
    auto const size = std::filesystem::file_size(file, error);
    return !error && size >= kLargeFile;
}

// Reads on as the device needs more, in a thread of the device.
platform::Voice StreamOf(WaveFile opened, bool looping) {
    platform::SoundFormat const format = opened.Format();
    // The callback outlives this function and shares ownership of the file, which stays open as
    // long as a copy of the callback exists.
    auto const wave = std::make_shared<WaveFile>(std::move(opened));
    return {format, [wave, looping](std::span<std::byte> room) {
                std::size_t count = wave->Read(room);
                // Fills the room across the end of the file, so that a loop has no gap: with 1000
                // bytes left for a room of 4096, it rewinds and reads 3096 more.
                while (looping && count < room.size()) {
                    wave->Rewind();
                    std::size_t const more = wave->Read(room.subspan(count));
                    // A file without samples would keep this loop running forever.
                    if (more == 0) break;
                    count += more;
                }
                return count;
            }};
}

}  // namespace

void DigitalSound::SetSource(platform::Path file, LoadMode mode) {
    file_ = std::move(file);
    // A new file gets a new chance to be opened, even after the last one failed.
    looping_ = unplayable_ = false;
    sourceChanged_ = true;
    if (mode == LoadMode::kStreamed) streamed_ = true;
    if (mode == LoadMode::kStreamedWhenLarge) streamed_ = IsLarge(file_);
}

std::optional<WaveFile> DigitalSound::OpenFile() {
    if (unplayable_ || file_.empty()) return std::nullopt;
    auto wave = WaveFile::Open(file_);
    if (wave) {
        format_ = wave->Format();
        // A frame is one sample for every channel: 16-bit stereo takes 4 bytes, so 400000 bytes
        // are 100000 frames.
        frames_ = wave->DataSize() / static_cast<std::size_t>(format_.channels * format_.bitsPerSample / 8);
    } else {
        unplayable_ = true;  // asked for again and again, it isn't looked for again
        DebugPrintf("Unable to find sound file %s to load", file_.c_str());
    }
    return wave;
}

bool DigitalSound::Load() {
    if (sourceChanged_) Unload();
    // A stream has nothing to load ahead; its file is first opened in PlayStream.
    if (streamed_ || voices_[0]) return true;
    auto wave = OpenFile();
    if (!wave) return false;
    std::vector<std::byte> samples(wave->DataSize());
    // Cuts the buffer to what was really read, in case the file is shorter than its header says.
    samples.resize(wave->Read(samples));
    voices_[0] = Voice(format_, samples);
    // A pan set before loading reached only an empty voice. The volume follows in Play.
    SetPan(pan_);
    return static_cast<bool>(voices_[0]);
}

bool DigitalSound::LoadLike(DigitalSound& same) {
    if (!same.Load()) return false;
    if (sourceChanged_) Unload();
    if (streamed_ || voices_[0]) return true;
    format_ = same.format_;
    frames_ = same.frames_;
    voices_[0] = same.voices_[0].Duplicate();
    return true;
}

void DigitalSound::Unload() {
    sourceChanged_ = false;
    voices_ = {};
}

bool DigitalSound::Play(PlayFlags flags) {
    if (!Load()) return false;
    if (Has(flags, PlayFlags::kLoop)) looping_ = true;
    if (streamed_) return PlayStream(flags);

    Voice* voice = FindPlaying();
    if (voice && Has(flags, PlayFlags::kRestart)) {
        voice->Restart();
        return true;
    }
    if (voice && !Has(flags, PlayFlags::kOverlap)) return true;
    if (voice) {
        // Something plays already and may be overlapped, so an idle voice is needed. The first
        // voice has the samples itself; any other gets them copied in.
        voice = std::ranges::find_if_not(voices_, &Voice::IsPlaying);
        if (voice == voices_.end()) return false;
        if (voice != &voices_[0]) voices_[0].DuplicateInto(*voice);
    } else {
        voice = &voices_[0];
    }
    SetVolume(volume_);
    return voice->Play(looping_);
}

bool DigitalSound::PlayStream(PlayFlags flags) {
    if (IsPlaying() && !Has(flags, PlayFlags::kRestart)) return false;
    auto wave = OpenFile();
    if (!wave) return false;
    voices_[0] = StreamOf(std::move(*wave), looping_);
    SetVolume(volume_);
    SetPan(pan_);
    // Not looped by the voice, since the callback of StreamOf rewinds the file itself.
    return voices_[0].Play(false);
}

void DigitalSound::Stop() {
    for (Voice& voice : voices_) voice.Stop();
}

DigitalSound::Voice* DigitalSound::FindPlaying() {
    auto const playing = std::ranges::find_if(voices_, &Voice::IsPlaying);
    return playing == voices_.end() ? nullptr : playing;
}

bool DigitalSound::IsPlaying() const {
    return std::ranges::any_of(voices_, &Voice::IsPlaying);
}

int DigitalSound::RemainingTime() const {
    if (looping_ && IsPlaying()) return std::numeric_limits<int>::max();
    // Also keeps the division below from a rate of 0, which format_ has until a file has been
    // opened.
    if (frames_ == 0) return 0;
    // With 44100 frames at 22050 hertz and 11025 of them played, 33075 are left, which is 1500 ms.
    // The product with 1000 needs 64 bits in long sounds.
    std::int64_t const left = static_cast<std::int64_t>(frames_) - voices_[0].PlayedFrames();
    return static_cast<int>(left * 1000 / format_.samplesPerSecond);
}

void DigitalSound::SetVolumeByDistance(int x, int y, int z) {
    constexpr std::int64_t kSilentFrom = 1773;
    std::int64_t const a = std::llabs(x), b = std::llabs(y), c = std::llabs(z), longest = std::max({a, b, c});
    // Nears the straight distance without a root: the longest side plus a quarter of the others.
    // For (300, 400, 0) that is 400 + 75 = 475, and the volume becomes 10000 - 2679 = 7321.
    std::int64_t const distance = std::min(longest + (a + b + c - longest) / 4, kSilentFrom);
    SetVolume(static_cast<int>(kFullVolume - distance * kFullVolume / kSilentFrom));
}

void DigitalSound::SetVolume(int volume) {
    volume_ = volume;
    // The voice counts down from full volume: 9400 is handed on as -600. volume_ keeps the number
    // as it was given, even beyond the range.
    voices_[0].SetVolume(std::clamp(volume, 0, kFullVolume) - kFullVolume);
}

void DigitalSound::FadeVolume(int from, int to, int durationMs) {
    constexpr int kSteps = 10;
    int const change = (to - from) / kSteps;
    SetVolume(from);
    for (int step = 1; step <= kSteps; ++step) {
        // The calling thread sleeps here. From 10000 to 0 in 1000 ms, the volume falls by 1000
        // every 100 ms.
        platform::SleepMs(durationMs / kSteps);
        SetVolume(from + step * change);
    }
}

void DigitalSound::SetPan(int hundredthsOfDecibel) {
    pan_ = hundredthsOfDecibel;
    voices_[0].SetPan(pan_);
}

void DigitalSound::SetFrequency(int hertz) {
    voices_[0].SetFrequency(std::max(hertz, 100));  // 0 would be the file's own
}

}  // namespace tarmavox
