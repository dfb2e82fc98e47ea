// The system's handles of sockets, and waiting for them.
#pragma once

#include <cstdint>
#include <functional>
#include <utility>

namespace platform {

// Closes its handle when it goes.
class Descriptor {
public:
    Descriptor() = default;
    explicit Descriptor(int handle) : handle_(handle) {}
    Descriptor(Descriptor&& other) noexcept : handle_(std::exchange(other.handle_, -1)) {}
    Descriptor& operator=(Descriptor other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Descriptor();

    explicit operator bool() const { return handle_ >= 0; }
    int Handle() const { return handle_; }

private:
    int handle_ = -1;
};

// Whatever waits for the network asks this every few milliseconds: the caller draws his window meanwhile, and
// answers false to give up.
using KeepWaiting = std::function<bool()>;
inline constexpr int kMsBetweenQuestions = 5;

// Without a sign of life from the other side. Who tries to reach him doubles the pause each time: after ten
// dead seconds he may wait ten more.
inline constexpr std::uint32_t kLongestSilenceMs = 25'000;

// Lets one thread sleep until another has work for it. A ring that nobody waits for is kept.
class Doorbell {
public:
    static constexpr int kForever = -1;

    Doorbell();
    void Ring();
    // Also ends when there is something to read at `socketHandle`.
    void Wait(int longestMs = kForever, int socketHandle = -1);

    int Handle() const { return counter_.Handle(); }

private:
    Descriptor counter_;
};

}  // namespace platform
