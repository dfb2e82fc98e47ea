/*
 * Plays small generated wave files through DigitalSound and checks the samples that the device
 * renders into memory. The height of a steady tone tells volume and pan, and a ramp tells the
 * position reached. Sounds move on as Listen or RenderSound draws frames, 4410 to a tenth of a
 * second, so a test decides how far a sound has got. Streamed sounds also need WaitForStreams
 * before their samples are read.
 */
#include "game/sound/digital_sound.h"

#include <complex>
#include <numbers>

#include "platform/sound/sound_device.h"
#include "platform/steady_clock.h"
#include "tests/sound/sound_fixture.h"

namespace tarmavox {
namespace {

constexpr int kNoise = 8;  // of the device, when several sounds are added up

class DigitalSoundTest : public SoundFixture {};

// WaveBytes puts a LIST chunk of the same shape before the fmt chunk, so even the plain file makes
// the reader skip a chunk. A bad file must be refused in both modes, by Load as well as by a Play
// without a Load before it.
TEST_F(DigitalSoundTest, OnlyWholePlainWavesAreSounds) {
    struct {
        char const* name;
        WaveParts parts;
        bool plays;
    } const cases[] = {
        {"a plain file", {}, true},
        {"another form", {.form = "RIFFxxxxAVI "}, false},
        {"no chunks at all", {.form = "RIFX"}, false},
        {"compressed samples", {.formatTag = 2}, false},
        {"24 bits", {.bits = 24}, false},
        {"no rate", {.hertz = 0}, false},
        {"nobody's channels", {.channels = 0}, false},
        {"a format that ends early", {.formatSize = 14}, false},
        {"more data promised than there is", {.missingBytes = 1000}, false},
    };
    for (auto const& c : cases) {
        auto const file = folder.Make("a.wav", WaveBytes(Steady(100, 1), c.parts));
        EXPECT_EQ(DigitalSound(file, LoadMode::kWhole).Load(), c.plays) << c.name;
        EXPECT_EQ(DigitalSound(file, LoadMode::kStreamed).Play(PlayFlags::kOnce), c.plays) << c.name;
    }
    EXPECT_FALSE(DigitalSound(folder / "missing.wav", LoadMode::kWhole).Play(PlayFlags::kOnce));
    EXPECT_FALSE(DigitalSound().Play(PlayFlags::kOnce));
}

// Each sample's value is its own index, so the level heard is the position. After a first 4410
// frames, the second Play leaves the sound alone (8820), restarts it (4410) or adds a voice (8820
// + 4410 = 13230).
TEST_F(DigitalSoundTest, ASoundThatPlaysIsLeftAloneRestartedOrOverlapped) {
    std::vector<std::int16_t> rise;
    for (int i = 0; i < 30000; ++i) rise.push_back(static_cast<std::int16_t>(i));
    struct {
        PlayFlags flags;
        int heard;
    } const cases[] = {
        {PlayFlags::kOnce, 2 * 4410}, {PlayFlags::kRestart, 4410}, {PlayFlags::kOverlap, 3 * 4410}};
    for (auto const& c : cases) {
        DigitalSound sound(Put("rise.wav", rise), LoadMode::kWhole);
        ASSERT_TRUE(sound.Play(PlayFlags::kOnce));
        Listen();
        EXPECT_TRUE(sound.Play(c.flags));
        EXPECT_NEAR(Listen().left, c.heard, 100);
        sound.Stop();
        EXPECT_FALSE(sound.IsPlaying());
    }
}

TEST_F(DigitalSoundTest, EightPlaysOverlapAndKeepTheVolumeTheyBeganWith) {
    DigitalSound sound(Put("tone.wav", Steady(44100, 1000)), LoadMode::kWhole);
    for (int i = 0; i < 8; ++i) EXPECT_TRUE(sound.Play(PlayFlags::kOverlap));
    EXPECT_FALSE(sound.Play(PlayFlags::kOverlap));
    EXPECT_NEAR(Listen().left, 8000, kNoise);
    // Silences one of the eight voices; the other seven keep their 1000 each.
    sound.SetVolume(-5);
    EXPECT_NEAR(Listen().left, 7000, kNoise);
    // The tone has 44100 frames and 8820 of them are gone, so this runs past the end of all eight
    // voices.
    Listen(44100);
    EXPECT_TRUE(sound.Play(PlayFlags::kOverlap)) << "all have ended";
}

TEST_F(DigitalSoundTest, ALoopStaysOneUntilTheSoundGetsAnotherSource) {
    auto const file = Put("tone.wav", Steady(441, 1000));
    for (LoadMode const mode : {LoadMode::kWhole, LoadMode::kStreamed}) {
        DigitalSound sound(file, mode);
        // The tone is 441 frames long, so whatever still plays after 2000 frames must be looping.
        auto const endsAfter = [&](PlayFlags flags) {
            sound.Play(flags);
            platform::WaitForStreams();
            Listen(2000);
            platform::WaitForStreams();
            return !sound.IsPlaying();
        };
        EXPECT_FALSE(endsAfter(PlayFlags::kLoop));
        sound.Stop();
        // Stop doesn't end the looping: even kOnce goes round again until SetSource and a new
        // start.
        EXPECT_FALSE(endsAfter(PlayFlags::kOnce));
        sound.SetSource(file, LoadMode::kWhole);
        EXPECT_TRUE(sound.IsPlaying()) << "until it is played again";
        EXPECT_TRUE(endsAfter(PlayFlags::kRestart));
    }
}

TEST_F(DigitalSoundTest, ASoundIsHeardFromTheSideItWasPutOnBeforeItPlayed) {
    auto const file = Put("long.wav", Steady(100'000, 10'000));
    for (LoadMode const mode : {LoadMode::kWhole, LoadMode::kStreamed}) {
        DigitalSound sound(file, mode);
        ASSERT_TRUE(sound.Load());
        // 602 hundredths of a decibel halve a sample, as 10^(-602/2000) is 0.5; a positive pan
        // turns the left ear down.
        sound.SetPan(602);
        ASSERT_TRUE(sound.Play(PlayFlags::kOnce));
        platform::WaitForStreams();
        auto const ears = Listen();
        EXPECT_NEAR(ears.left, ears.right / 2, 100);
    }
}

TEST_F(DigitalSoundTest, LongFilesAreStreamedWithoutAGap) {
    std::vector<std::int16_t> saw;
    // 100'000 samples are exactly 100 teeth of 1 to 1000, so the step from the file's end to its
    // start looks like the end of any tooth and one count can run across it.
    for (int i = 0; i < 100'000; ++i) saw.push_back(static_cast<std::int16_t>(i % 1000 + 1));
    DigitalSound sound(Put("saw.wav", saw), LoadMode::kStreamedWhenLarge);
    ASSERT_TRUE(sound.Play(PlayFlags::kLoop));
    EXPECT_FALSE(sound.Play(PlayFlags::kOnce)) << "one stream plays once at a time";
    platform::WaitForStreams();
    std::vector<int> heard;
    for (int i = 0; i < 300; ++i) {  // past the end and on from the start
        std::vector<std::int16_t> part(2 * 441);
        platform::RenderSound(part);
        for (std::size_t at = 0; at < part.size(); at += 2) heard.push_back(2 * part[at]);
        // Rendering isn't held to real time, so the stream gets a chance to catch up every 22050
        // frames.
        if (i % 50 == 0) platform::WaitForStreams();
    }
    auto const start = std::ranges::find_if(heard, [](int v) { return v >= 100; });
    int expected = *start;
    for (auto at = start; at != heard.end(); ++at) {
        // Right at the saw's teeth the device rounds them off.
        if (expected > 10 && expected < 990) {
            ASSERT_NEAR(*at, expected, kNoise) << at - start;
        }
        expected = expected % 1000 + 1;
    }
}

TEST_F(DigitalSoundTest, AnEngineChangesItsPitchWithoutClicks) {
    // 50 whole waves fill the file, so the loop's own seam is smooth and can't pass for a click.
    std::vector<std::int16_t> wave;
    for (int i = 0; i < 11025; ++i)
        wave.push_back(static_cast<std::int16_t>(std::lround(8000 * std::sin(i * 50 * 2 * M_PI / 11025))));
    DigitalSound engine(folder.Make("engine.wav", WaveBytes(wave, {.hertz = 11025})), LoadMode::kWhole);
    ASSERT_TRUE(engine.Play(PlayFlags::kLoop));
    Listen();
    // At the highest pitch a full wave takes 176 samples; a click would jump further than its steepest part.
    int last = Listen(1).left, steepest = 0;
    for (int hertz = 11025; hertz < 55125; hertz += 441) {
        engine.SetFrequency(hertz);
        std::vector<std::int16_t> part(2 * 735);
        platform::RenderSound(part);
        for (std::size_t at = 0; at < part.size(); at += 2) {
            steepest = std::max(steepest, std::abs(2 * part[at] - last));
            last = 2 * part[at];
        }
    }
    // A sine's steepest step is its height times 2 pi over its length: about 286 here, or 314 with
    // the tenth added.
    EXPECT_LT(steepest, 8000 * 2 * M_PI / 176 * 1.1);
}

TEST_F(DigitalSoundTest, ASoundKnowsWhatIsLeftOfIt) {
    DigitalSound sound(Put("second.wav", Steady(44100, 1000)), LoadMode::kWhole);
    EXPECT_EQ(sound.RemainingTime(), 0) << "before it is loaded";
    sound.Load();
    EXPECT_EQ(sound.RemainingTime(), 1000);
    sound.Play(PlayFlags::kOnce);
    Listen(11025);
    EXPECT_NEAR(sound.RemainingTime(), 750, 1);
    sound.Stop();
    sound.Play(PlayFlags::kLoop);
    // A loop has no end, so the largest 32-bit int stands for its time.
    EXPECT_EQ(sound.RemainingTime(), 0x7FFFFFFF);
}

TEST_F(DigitalSoundTest, DistanceAndTheDevicesVolumeBothTakeTheirShare) {
    DigitalSound sound(Put("tone.wav", Steady(44100, 10000)), LoadMode::kWhole);
    sound.Play(PlayFlags::kLoop);
    sound.SetVolumeByDistance(40, -157, 40);
    platform::SetPrimaryVolume(platform::GetPrimaryVolume() - 600);
    // Losses in hundredths of a decibel add up: 600 come from the device, so the distance must
    // account for 1000.
    EXPECT_NEAR(Loss(Listen().left, 10000), 1600, 10);
    // INT32_MIN has no positive counterpart in 32 bits; the result must still be silence.
    sound.SetVolumeByDistance(0, 0, INT32_MIN);
    EXPECT_EQ(sound.GetVolume(), 0);
}

// At a quarter of its file's rate; its mirror image would lie at three quarters.
TEST_F(DigitalSoundTest, AToneOfASlowFileGetsNoShrillTwin) {
    std::vector<std::int16_t> tone, heard(2 * 8000);
    for (int i = 0; i < 4000; ++i) tone.insert(tone.end(), {0, 10000, 0, -10000});
    DigitalSound sound(folder.Make("tone.wav", WaveBytes(tone, {.hertz = 22050})), LoadMode::kWhole);
    sound.Play(PlayFlags::kOnce);
    Listen();
    platform::RenderSound(heard);
    // Correlates the left ear with a wave at so many eighths of the device's 44100 hertz. The
    // tone's 5512.5 hertz are one eighth, the mirror image at 16537.5 three. In 8000 frames these
    // make 1000 and 3000 whole waves, so neither leaks into the other's sum.
    auto const strength = [&](int eighthsOfRate) {
        std::complex<double> sum;
        for (int i = 0; i < 8000; ++i)
            sum += std::polar(1.0, std::numbers::pi * eighthsOfRate * i / 4) * (1.0 * heard[2 * i]);
        return std::abs(sum);
    };
    EXPECT_LT(strength(3), strength(1) / 100);
}

TEST_F(DigitalSoundTest, AFadeEndsWhenItsTimeHasPassed) {
    DigitalSound sound(Put("tone.wav", Steady(44100, 10000)), LoadMode::kWhole);
    sound.Play(PlayFlags::kOnce);
    platform::StandingClock const clock;
    auto const start = platform::Milliseconds();
    sound.FadeVolume(10000, 9000, 100);
    // The clock moves on by sleeping, so exactly 100 shows that FadeVolume itself waits out the
    // fade before it returns.
    EXPECT_EQ(platform::Milliseconds() - start, 100u);
    EXPECT_EQ(Loss(Listen().left, 10000), 1000);
    sound.FadeVolume(10000, 9995, 10);
    EXPECT_EQ(sound.GetVolume(), 10000) << "steps are whole numbers";
}

}  // namespace
}  // namespace tarmavox
