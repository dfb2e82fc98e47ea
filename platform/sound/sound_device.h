// The open sound device, as what plays on it sees it.
#pragma once

#include <mutex>

#include "platform/steady_clock.h"

namespace platform {

// Held around every group of calls to the device; voices are used by several threads.
std::recursive_mutex& SoundLock();

// 0 without a device, else another number for each one opened. What belongs to an earlier one is gone.
int SoundDeviceNumber();

// The time of all that plays: it stands still while the device is paused. Pictures that go with a sound keep
// to it.
SteadyTime SoundTime();

// Until every stream has read ahead as far as it can, or has ended. For tests, which render faster than
// anyone hears.
void WaitForStreams();

}  // namespace platform
