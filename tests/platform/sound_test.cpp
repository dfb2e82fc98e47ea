/*
 * Checks voices by the numbers that come out of the mixer. The fixture opens the sound device into
 * memory, and Listen pulls the mix from it, which is also what moves the voices forward. Many
 * tests look at the last sample heard, when a change of volume has settled. Streams are filled
 * apart from Listen, so they need WaitForStreams before they are heard. The last test uses
 * OpenSoundDevice and the clock instead.
 */
#include "platform/sound/sound.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <numbers>
#include <vector>

#include "platform/clock.h"
#include "platform/sound/sound_device.h"

namespace platform {
namespace {

constexpr SoundFormat kMono = {.samplesPerSecond = 44100};
constexpr int kDither = 4;  // what the device may add to a sample

class SoundTest : public testing::Test {
protected:
    SoundTest() { EXPECT_TRUE(OpenSoundIntoMemory()); }
    ~SoundTest() override { CloseSoundDevice(); }

    struct Heard {
        std::vector<int> left, right;
    };
    // In steps as a device takes them. In the size that the sound had before the device made room for others.
    static Heard Listen(int frames) {
        Heard heard;
        for (int step = 441; frames > 0; frames -= step) {
            std::vector<std::int16_t> samples(2 * std::min(step, frames));
            RenderSound(samples);
            for (std::size_t i = 0; i < samples.size(); i += 2)
                heard.left.push_back(2 * samples[i]), heard.right.push_back(2 * samples[i + 1]);
        }
        return heard;
    }
    static std::vector<std::int16_t> Tone(int frames, int value) {
        return std::vector<std::int16_t>(frames, static_cast<std::int16_t>(value));
    }
    // Makes a voice without starting it. Callers pass vectors that are gone before the voice is
    // heard, so it has to keep the samples itself.
    static Voice Play(std::vector<std::int16_t> const& samples, SoundFormat const& format = kMono) {
        return Voice(format, std::as_bytes(std::span(samples)));
    }
};

TEST_F(SoundTest, NobodyHearsTheGameBehindAnotherWindow) {
    Voice voice = Play(Tone(44100, 10000));
    ASSERT_TRUE(voice.Play(false));
    SetSoundsHeard(false);
    EXPECT_NEAR(Listen(4410).left.back(), 0, kDither);
    SetSoundsHeard(true);
    EXPECT_NEAR(Listen(4410).left.back(), 10000, kDither);
}

TEST_F(SoundTest, VolumeAndPanWorkInHundredthsOfADecibel) {
    struct {
        int volume, pan, left, right;
    } const cases[] = {
        {0, 0, 10000, 10000},   {-600, 0, 5012, 5012}, {0, 600, 5012, 10000},  {0, -2000, 10000, 1000},
        {-600, 10000, 0, 5012}, {kSilent, 0, 0, 0},    {500, 0, 10000, 10000},
    };
    // Volume -600 is 6 decibels down, 10 ^ (-6 / 20) = 0.501, and makes 5012 of 10000. Pan takes
    // from one side, above 0 from the left and below 0 from the right. A volume above 0 does not
    // amplify, so 500 leaves 10000.
    for (auto const& c : cases) {
        Voice voice = Play(Tone(44100, 10000));
        voice.SetVolume(c.volume);
        voice.SetPan(c.pan);
        ASSERT_TRUE(voice.Play(false));
        Heard const heard = Listen(4410);
        EXPECT_NEAR(heard.left.back(), c.left, kDither) << c.volume << " " << c.pan;
        EXPECT_NEAR(heard.right.back(), c.right, kDither) << c.volume << " " << c.pan;
    }
}

TEST_F(SoundTest, StereoKeepsItsSidesAndEightBitsTheirMiddle) {
    std::vector<std::int16_t> sides;
    for (int i = 0; i < 4410; ++i) sides.insert(sides.end(), {8000, -3000});
    Voice stereo = Play(sides, {.samplesPerSecond = 44100, .channels = 2});
    stereo.Play(false);
    Heard const both = Listen(2000);
    EXPECT_NEAR(both.left.back(), 8000, kDither);
    EXPECT_NEAR(both.right.back(), -3000, kDither);

    // Without this the first voice would mix into the next one. Eight-bit samples have no sign,
    // and their middle, 128, is silence.
    stereo.Stop();
    std::vector<std::byte> const silence(4410, std::byte{128});
    Voice quiet({.samplesPerSecond = 44100, .bitsPerSample = 8}, silence);
    ASSERT_TRUE(quiet.Play(false));
    EXPECT_NEAR(Listen(2000).left.back(), 0, kDither);
}

TEST_F(SoundTest, ASoundPlaysFromPlayToItsEndOrUntilItIsStopped) {
    Voice voice = Play(Tone(4410, 1000));
    EXPECT_FALSE(voice.IsPlaying());
    ASSERT_TRUE(voice.Play(false));
    EXPECT_TRUE(voice.IsPlaying());
    Listen(2205);
    ASSERT_TRUE(voice.Play(false));  // changes nothing
    voice.Stop();
    EXPECT_FALSE(voice.IsPlaying());
    EXPECT_NEAR(Listen(4410).left.back(), 0, kDither);
    voice.Play(false);  // from the start again
    // 2646 of the 4410 frames: had the sound gone on from 2205, where it was stopped, it would
    // have ended by now. The same reckoning shows below that Restart went back to the start.
    Listen(2205 + 441);
    EXPECT_TRUE(voice.IsPlaying());
    voice.Restart();
    Listen(2205 + 441);
    EXPECT_TRUE(voice.IsPlaying());
    Listen(2205);
    EXPECT_FALSE(voice.IsPlaying());
    // Restart takes a playing sound back to its start but does not set an ended one going.
    voice.Restart();
    EXPECT_FALSE(voice.IsPlaying());

    voice.Play(true);
    Listen(44100);
    EXPECT_TRUE(voice.IsPlaying());
    voice.Restart();
    Listen(44100);
    EXPECT_TRUE(voice.IsPlaying());
}

TEST_F(SoundTest, NothingClicksThatIsCutOff) {
    auto const largestJump = [](std::vector<int> const& samples) {
        int jump = 0;
        for (std::size_t i = 1; i < samples.size(); ++i)
            jump = std::max(jump, std::abs(samples[i] - samples[i - 1]));
        return jump;
    };
    // Each sample is 0 in its low byte and 40 in its high one, 40 * 256 = 10240, the same as in
    // the whole sound.
    auto const steady = [](std::span<std::byte> room) {
        for (std::size_t i = 0; i < room.size(); i += 2) room[i] = std::byte{0}, room[i + 1] = std::byte{40};
        return room.size();
    };
    struct {
        char const* how;
        void (*end)(Voice&);
    } const cases[] = {
        {"stopped", [](Voice& voice) { voice.Stop(); }},
        {"replaced", [](Voice& voice) { voice = Voice(); }},
    };
    for (auto const& c : cases) {
        Voice whole = Play(Tone(44100, 40 * 256)), stream(kMono, steady);
        for (Voice* const voice : {&whole, &stream}) {
            voice->Play(true);
            WaitForStreams();
            int const last = Listen(2205).left.back();
            ASSERT_NEAR(last, 40 * 256, kDither);
            c.end(*voice);
            std::vector<int> heard = Listen(2205).left;
            // The last sample before the end joins the list so that the seam counts too. A hard
            // cut would jump by 10240 there, while steps below 200 need a fade of more than 50
            // samples.
            heard.insert(heard.begin(), last);
            EXPECT_LT(largestJump(heard), 200) << c.how;
            EXPECT_NEAR(heard.back(), 0, kDither) << c.how;
        }
    }
}

TEST_F(SoundTest, CopiesOverlapWithLivesOfTheirOwn) {
    Voice first = Play(Tone(8820, 1000));
    first.SetVolume(-600);
    std::vector<Voice> copies;
    for (int i = 0; i < 7; ++i) copies.push_back(first.Duplicate());
    // The copies took over -600 and keep it, 501 each, while the first goes back to 1000: together
    // 1000 + 7 * 501 = 4507.
    first.SetVolume(0);
    first.Play(false);
    for (Voice& copy : copies) copy.Play(false);
    EXPECT_NEAR(Listen(4410).left.back(), 1000 + 7 * 501, 8);
    // The copies have to play on when the voice they came from is gone.
    first = Voice();
    EXPECT_NEAR(Listen(2205).left.back(), 7 * 501, 8);
}

TEST_F(SoundTest, MuchNoiseIsTurnedDownAndNotCutOff) {
    std::vector<std::int16_t> wave;
    for (int i = 0; i < 44100; ++i)
        wave.push_back(static_cast<std::int16_t>(30000 * std::sin(i * 2 * std::numbers::pi / 100)));
    std::vector<Voice> voices;
    voices.push_back(Play(wave));
    for (int i = 0; i < 5; ++i) voices.push_back(voices.front().Duplicate());
    for (Voice& voice : voices) voice.Play(false);
    Listen(22050);
    // Six waves of 30000 in step would reach 180000, while doubled 16-bit samples end at 65534. A
    // sine spends about 13 percent of its time beyond 98 percent of its top, here 128 of 1000
    // samples, which stays below the limit of 200.
    std::vector<int> const heard = Listen(1000).left;
    int const top = *std::ranges::max_element(heard);
    EXPECT_LE(top, 65534);
    // Of a wave that is cut off more than half the samples are at its top or bottom.
    EXPECT_LT(std::ranges::count_if(heard, [&](int v) { return std::abs(v) > top * 98 / 100; }), 200);
}

TEST_F(SoundTest, TheFrequencyChangesWhileItPlaysAndBothSidesStayTogether) {
    std::vector<std::int16_t> rise;
    // Each sample's value is its number, so a side that falls behind shows as a difference. The 37
    // steps use about 14700 samples, so the sound does not end before them.
    for (int i = 0; i < 30000; ++i) rise.push_back(static_cast<std::int16_t>(i));
    Voice voice = Play(rise);
    voice.Play(false);
    for (int frequency = 20000; frequency < 60000; frequency += 1100) {
        voice.SetFrequency(frequency);
        Heard const heard = Listen(441);
        EXPECT_NEAR(heard.left.back(), heard.right.back(), kDither);
    }
    Voice fast = Play(Tone(44100, 1000));
    fast.SetFrequency(88200);
    fast.Play(false);
    // At 88200 a second the 44100 samples last for 22050 frames of the device.
    Listen(22050 + 441);
    EXPECT_FALSE(fast.IsPlaying());
}

TEST_F(SoundTest, AStreamIsHeardWithoutAGapAndEnds) {
    constexpr int kFrames = 30000;
    int made = 0;
    // The samples count up by one, so a lost or repeated one shifts all that follow. Returning
    // less than the room offered ends the stream.
    Voice voice(kMono, [&made](std::span<std::byte> room) {
        std::size_t bytes = 0;
        for (; bytes + 2 <= room.size() && made < kFrames; bytes += 2) {
            ++made;
            room[bytes] = static_cast<std::byte>(made), room[bytes + 1] = static_cast<std::byte>(made >> 8);
        }
        return bytes;
    });
    ASSERT_TRUE(voice.Play(false));
    EXPECT_TRUE(voice.IsPlaying());
    WaitForStreams();
    Heard const heard = Listen(kFrames + 4410);
    auto const start = std::ranges::find_if(heard.left, [](int v) { return v >= 100; }) - heard.left.begin();
    for (int i = 0; i < kFrames - 100; ++i)
        ASSERT_NEAR(heard.left[start + i], i + 100, 2 * kDither) << "frame " << i;
    WaitForStreams();
    EXPECT_FALSE(voice.IsPlaying());
}

TEST_F(SoundTest, AStreamMayEndItselfAndIsNeverAskedAfterItsStop) {
    std::atomic<int> asked = 0;
    auto const fill = [&asked](std::span<std::byte> room) { return ++asked, room.size(); };
    Voice voice(kMono, fill);
    // Pauses of 0 to 3 ms let Stop come at different moments of the filling. Once it has returned,
    // the count must stand still.
    for (int i = 0; i < 20; ++i) {
        voice.Play(false);
        SleepMs(i % 4);
        voice.Stop();
        int const before = asked;
        EXPECT_FALSE(voice.IsPlaying());
        SleepMs(2);
        EXPECT_EQ(asked, before);
    }

    std::atomic<bool> started = false, ended = false;
    Voice own;
    // This stream replaces its own voice from within its function. It waits for started, so that
    // Play has returned before own changes. It sets ended after the voice is gone, so the function
    // itself has to live until the call returns.
    own = Voice(kMono, [&](std::span<std::byte> room) {
        while (!started) SleepMs(1);
        own = Voice();
        ended = true;
        return room.size();
    });
    own.Play(false);
    started = true;
    WaitForStreams();
    EXPECT_TRUE(ended);
}

TEST_F(SoundTest, WhatBelongsToAnEarlierDeviceIsSilent) {
    Voice old = Play(Tone(44100, 1000));
    old.Play(true);
    // Opens a second device while old still loops on the first. If old were still heard, the sum
    // below would be 1500.
    ASSERT_TRUE(OpenSoundIntoMemory());
    Voice fresh = Play(Tone(44100, 500));
    fresh.Play(true);
    old.SetVolume(-5000);
    old.Stop();
    EXPECT_FALSE(old.Play(false));
    old = Voice();
    EXPECT_NEAR(Listen(1000).left.back(), 500, kDither);
}

TEST(SoundDeviceTest, SoundsEndInTimeOnEveryMachine) {
    OpenSoundDevice();
    std::vector<std::byte> const samples(4410);
    Voice voice({.samplesPerSecond = 22050}, samples);  // a tenth of a second
    ASSERT_TRUE(voice.Play(false));
    std::uint32_t const start = Milliseconds();
    while (voice.IsPlaying() && Milliseconds() - start < 2000) SleepMs(5);
    EXPECT_LT(Milliseconds() - start, 1000u);
    // A voice of a format that cannot be played may be made, but its Play fails.
    EXPECT_FALSE(Voice({.samplesPerSecond = 0, .bitsPerSample = 24}, samples).Play(false));
    CloseSoundDevice();
}

}  // namespace
}  // namespace platform
