/*
 * Owns the one open OpenAL device and its context. OpenSoundDevice tries the default device and
 * falls back to one that renders into memory, driven by a thread, so that sounds still come to
 * their ends. UseDevice gives each device that opens a new number, by which ears and buffers
 * notice that theirs is gone. SoundLock guards the swap of devices and the changes of volume and
 * pause; the time of pauses is kept apart from the device, for SoundTime.
 */
#include "platform/sound/sound_device.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <memory>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

#include "platform/sound/sound.h"
#include "platform/tell_once.h"

namespace platform {

namespace {

constexpr int kMemoryRate = 44100;

// Many sounds at once are louder than any of them. All play at half their size, and a limiter takes care of
// what is too loud even so.
constexpr float kHeadroom = 0.5f;

// A machine without a sound card makes the libraries beneath complain in ten lines of their own.
class QuietErrors {
public:
    // The error stream belongs to the whole process, so other threads are quiet too while this
    // lives. The duplicate keeps the real stream for the destructor.
    QuietErrors() : errors_(dup(STDERR_FILENO)) {
        int const nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~QuietErrors() {
        dup2(errors_, STDERR_FILENO);
        close(errors_);
    }

private:
    int errors_;
};

class Device {
public:
    // Takes over the opened device; may be null.
    Device(ALCdevice* device, bool inMemory) : device_(device) {
        // Without a device the context stays null, and IsOpen says so.
        if (!device_) return;
        // Pairs of name and value, ended by the 0 pushed last. A play takes two sources, one for
        // each ear, so 1024 are enough for 512 plays.
        std::vector<ALCint> wishes = {ALC_MONO_SOURCES,        1024,    ALC_HRTF_SOFT, ALC_FALSE,
                                      ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE};
        if (inMemory)
            wishes.insert(wishes.end(), {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                         ALC_SHORT_SOFT, ALC_FREQUENCY, kMemoryRate});
        wishes.push_back(0);
        context_ = alcCreateContext(device_, wishes.data());
        alcMakeContextCurrent(context_);
        // Distance doesn't weaken a source, so gains alone decide how loud it is.
        alDistanceModel(AL_NONE);
        ApplyVolume();
    }
    ~Device() {
        // Assigning an empty thread stops and joins the old one. This comes first, because that
        // thread renders from the device closed below; the context goes before its device.
        unheard_ = {};
        alcMakeContextCurrent(nullptr);
        if (context_) alcDestroyContext(context_);
        if (device_) alcCloseDevice(device_);
    }
    Device(Device const&) = delete;
    Device& operator=(Device const&) = delete;

    bool IsOpen() const { return context_ != nullptr; }

    void ApplyVolume() const {
        // Amplitude is 10^(dB/20), and the volume is in hundredths: -600 gives 10^-0.3, about 0.5,
        // and with the headroom a gain of 0.25.
        alListenerf(AL_GAIN, heard ? kHeadroom * std::pow(10.0f, static_cast<float>(volume) / 2000) : 0);
    }

    void Render(std::span<std::int16_t> stereoSamples) {
        static auto const render =
            reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
        // The library counts frames, a left and a right sample together, hence half the size.
        render(device_, stereoSamples.data(), static_cast<ALCsizei>(stereoSamples.size() / 2));
    }

    // Sounds run on as fast as they would be heard, so that nobody waits for their ends in vain.
    void PlayUnheard() {
        isUnheard_ = true;
        unheard_ = std::jthread([this](std::stop_token stop) {
            // 20 ms of sound: 44100 / 50 = 882 frames of two samples, 1764 in all.
            std::vector<std::int16_t> samples(2 * kMemoryRate / 50);
            for (auto next = std::chrono::steady_clock::now(); !stop.stop_requested();) {
                Render(samples);
                // Each deadline is reckoned from the last one, not from now, so a late round is
                // caught up and the sound doesn't fall behind.
                std::this_thread::sleep_until(next += std::chrono::milliseconds(20));
            }
        });
    }

    void SetPaused(bool paused) {
        if (std::exchange(paused_, paused) == paused) return;
        // Pausing ends the rendering thread, and going on starts another. It is joined while the
        // caller holds SoundLock, so that thread must never take this lock.
        if (isUnheard_) return paused ? void(unheard_ = {}) : PlayUnheard();
        auto const change = reinterpret_cast<LPALCDEVICEPAUSESOFT>(
            alcGetProcAddress(device_, paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
        // The pointer is null where the library lacks the extension.
        if (change) change(device_);
    }

    bool heard = true;
    int volume = kLoudest;

private:
    ALCdevice* device_;
    ALCcontext* context_ = nullptr;
    bool isUnheard_ = false, paused_ = false;
    std::jthread unheard_;
};

std::unique_ptr<Device> openDevice;
// Atomic, since SoundDeviceNumber reads it without the lock.
std::atomic<int> deviceNumber = 0;
std::optional<SteadyTime> pausedSince;
SteadyTime::duration timePaused{};  // before that
// Counts up and is not reset on closing, so a reopened device doesn't get the number of an earlier
// one.
int devicesSoFar = 0;

ALCdevice* OpenLoopback() {
    auto const open = reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(
        alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    return open ? open(nullptr) : nullptr;
}

bool UseDevice(std::unique_ptr<Device> device) {
    std::lock_guard const guard(SoundLock());
    bool const isOpen = device->IsOpen();
    deviceNumber = isOpen ? ++devicesSoFar : 0;
    // A device that failed to open isn't kept; its destructor copes with the null handles.
    openDevice = isOpen ? std::move(device) : nullptr;
    return isOpen;
}

}  // namespace

std::recursive_mutex& SoundLock() {
    // Recursive, because functions that hold it call others that lock it again, as a stream's
    // Queue does with TakeBackHeard.
    static std::recursive_mutex lock;
    return lock;
}

int SoundDeviceNumber() {
    return deviceNumber;
}

SteadyTime SoundTime() {
    std::lock_guard const guard(SoundLock());
    // Paused at 10 s after earlier pauses of 2 s, it stays at 8 s. Going on at 15 s makes
    // timePaused 7 s, so time continues from 8 s without a jump.
    return pausedSince.value_or(SteadyNow()) - timePaused;
}

bool OpenSoundDevice() {
    CloseSoundDevice();
    ALCdevice* heard = nullptr;
    {
        // Quiet for this call alone: TellOnce below has to reach the real error stream.
        QuietErrors const quiet;
        heard = alcOpenDevice(nullptr);
    }
    if (heard && UseDevice(std::make_unique<Device>(heard, false))) return true;
    TellOnce("no sound device; the game is silent");
    // The result is false even when this device opens, since nobody hears it.
    if (UseDevice(std::make_unique<Device>(OpenLoopback(), true))) openDevice->PlayUnheard();
    return false;
}

bool OpenSoundIntoMemory() {
    CloseSoundDevice();
    return UseDevice(std::make_unique<Device>(OpenLoopback(), true));
}

void CloseSoundDevice() {
    std::lock_guard const guard(SoundLock());
    // From here on the ears and buffers of this device no longer exist for their owners, before it
    // really goes.
    deviceNumber = 0;
    openDevice.reset();
}

void SetSoundDevicePaused(bool paused) {
    std::lock_guard const guard(SoundLock());
    // A second pause keeps the first moment, and going on without a pause adds nothing.
    if (paused && !pausedSince) pausedSince = SteadyNow();
    if (!paused && pausedSince) timePaused += SteadyNow() - *std::exchange(pausedSince, std::nullopt);
    if (openDevice) openDevice->SetPaused(paused);
}

void SetSoundsHeard(bool heard) {
    std::lock_guard const guard(SoundLock());
    if (!openDevice) return;
    // Kept in the device beside the volume, which stays as set while nothing is heard. A newly
    // opened device starts heard and at its loudest.
    openDevice->heard = heard;
    openDevice->ApplyVolume();
}

void SetPrimaryVolume(int hundredthsOfDecibel) {
    std::lock_guard const guard(SoundLock());
    if (!openDevice) return;
    openDevice->volume = std::clamp(hundredthsOfDecibel, kSilent, kLoudest);
    openDevice->ApplyVolume();
}

int GetPrimaryVolume() {
    std::lock_guard const guard(SoundLock());
    return openDevice ? openDevice->volume : kSilent;
}

void RenderSound(std::span<std::int16_t> stereoSamples) {
    if (openDevice) openDevice->Render(stereoSamples);
}

}  // namespace platform
