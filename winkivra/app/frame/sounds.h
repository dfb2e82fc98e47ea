// The kit's sounds, by number. A missing file or device is silent.
#pragma once

#include <QTimer>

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

// Plays one sound at a time: a new one cuts off the last. A running device keeps a thread busy, so it is
// paused as soon as the sound has died away, and left to other programs after a longer silence.
class DeviceSpeaker : public Speaker {
public:
    DeviceSpeaker();
    ~DeviceSpeaker() override { Close(); }
    void Play(int number, platform::Path const& file) override;

private:
    void Close();

    platform::Voice voice_;
    QTimer pause_;    // runs while the device does
    QTimer silence_;  // runs while the device is open
};

}  // namespace winkivra
