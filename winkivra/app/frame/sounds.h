// The kit's sounds, by number. A missing file or device is silent.
#pragma once

#include "platform/files.h"
#include "platform/sound/sound.h"
#include "winkivra/engine/city_tools.h"

namespace winkivra {

// The other numbers are those of ToolSound.
inline constexpr int kSoundShow = 100;

// Empty for a number that has no sound.
std::string_view SoundFileName(int number);

class Speaker {
public:
    virtual ~Speaker() = default;
    virtual void Play(int number, platform::Path const& file) = 0;
};

// Plays one sound at a time: a new one cuts off the last.
class DeviceSpeaker : public Speaker {
public:
    ~DeviceSpeaker() override;
    void Play(int number, platform::Path const& file) override;

private:
    platform::Voice voice_;
    bool hasTriedDevice_ = false;
};

}  // namespace winkivra
