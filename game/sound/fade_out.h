// Lets a sound die away while the game goes on.
#pragma once

#include <cstdint>

namespace tarmavox {

class DigitalSound;

class FadeOut {
public:
    // Down to a quarter of its volume, and then it stops.
    void Start(DigitalSound const& sound, int durationMs);
    // To be called often.
    void Update(DigitalSound& sound);
    // Stops at once what is still dying away.
    void Finish(DigitalSound& sound);

private:
    int fromVolume_ = 0;
    int durationMs_ = 0;  // 0: nothing fades
    std::uint32_t startMs_ = 0;
};

}  // namespace tarmavox
