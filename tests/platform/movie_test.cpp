/*
 * Plays small movie files, written into a temporary folder, and checks their pictures, palettes,
 * pace and sound and what becomes of broken files. DrawFrame shows the current frame, Advance
 * moves on to the next, and FrameDue tells whether it is time to draw it. Where sound matters the
 * device is opened into memory: RenderSound fetches the mix, and WaitForStreams gives the movie's
 * sound time to be ready for it.
 */
#include "platform/movies/movie.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "platform/clock.h"
#include "platform/files.h"
#include "platform/movies/movie_sound.h"
#include "platform/sound/sound.h"
#include "platform/sound/sound_device.h"
#include "platform/steady_clock.h"
#include "tests/platform/small_movie.h"

namespace platform {
namespace {

class MovieTest : public testing::Test {
protected:
    MovieTest() {
        std::string name = (std::filesystem::temp_directory_path() / "tarmavox-movie-XXXXXX").string();
        folder = mkdtemp(name.data());
    }
    ~MovieTest() override { std::filesystem::remove_all(folder); }

    Path Put(char const* name, std::vector<std::byte> const& bytes) {
        EXPECT_TRUE(WriteFile(folder / name, bytes));
        return folder / name;
    }
    Path folder;
    // The parts are multiples of 4 because the movie file keeps 6 bits of each: 252 is stored as
    // 63.
    std::vector<Color> const colors = {{252, 0, 0}, {0, 252, 0}, {0, 0, 252}, {252, 252, 0}};
};

TEST_F(MovieTest, FramesComeInTheMoviesOwnColorsAndStartAgainAfterTheLast) {
    Movie movie(Put("intro.smk", SmackerMovie(8, 40, 77, colors)));
    ASSERT_TRUE(movie.IsOpen());
    EXPECT_EQ(movie.Width(), 8);
    EXPECT_EQ(movie.FrameCount(), 4);
    EXPECT_EQ(movie.FrameMs(), 40);

    Surface target(12, 12);
    // At {6, -2} the 8 x 8 picture covers columns 6 to 13 and rows -2 to 5, of which the target
    // holds columns 6 to 11 and rows 0 to 5. The loop calls this twice a frame, so a frame drawn
    // again must still report its palette as changed.
    auto const shownColor = [&] {
        EXPECT_TRUE(movie.DrawFrame(target, {6, -2}, SystemPalette()));
        EXPECT_TRUE(movie.PaletteChanged());
        return (*movie.OwnPalette())[77];
    };
    for (int i = 0; i < 10; ++i, movie.Advance()) {
        EXPECT_EQ(movie.CurrentFrame(), i % 4);
        EXPECT_EQ(shownColor().blue > 200, i % 4 == 2);
        EXPECT_EQ(shownColor().red > 200, i % 4 == 0 || i % 4 == 3);
    }
    EXPECT_EQ(target.Row(0)[6], 77);
    EXPECT_EQ(target.Row(5)[11], 77);
    EXPECT_EQ(target.Row(6)[6], 0);
    EXPECT_EQ(target.Row(0)[5], 0);
    movie.Seek(1);
    EXPECT_GT(shownColor().green, 200);
}

TEST_F(MovieTest, FramesAreDueAtTheMoviesPaceAndItsSoundIsHeard) {
    StandingClock const clock;
    ASSERT_TRUE(OpenSoundIntoMemory());
    Movie movie(Put("sound.smk", SmackerMovie(8, 40, 77, colors)));
    movie.SetVolume(-602);  // half as much
    movie.SetPan(602);      // and half of that on the left
    Surface target(8, 8);
    std::uint32_t const start = Milliseconds();
    std::uint32_t drawnAfter = 0;
    int loudest = 0, loudestLeft = 0;
    for (int drawn = 0; drawn < 4 || (loudest < 2000 && Milliseconds() - start < 3000);) {
        if (drawn < 4 && movie.FrameDue()) {
            movie.DrawFrame(target, {}, SystemPalette());
            movie.Advance();
            if (++drawn == 4) drawnAfter = Milliseconds() - start;
        }
        std::vector<std::int16_t> samples(2 * 220);
        WaitForStreams();
        RenderSound(samples);
        loudest = std::max<int>(loudest, samples.back());
        loudestLeft = std::max<int>(loudestLeft, samples.front());
        SleepMs(5);
    }
    // The first frame is due at once, so the fourth comes after three waits of 40 ms.
    EXPECT_GE(drawnAfter, 3u * 40 - 5);
    EXPECT_LT(drawnAfter, 5u * 40);
    // The track's 5000 is halved by the volume and again by the device, which leaves 1250; the pan
    // halves the left side once more.
    EXPECT_NEAR(loudest, 1250, 20);
    EXPECT_NEAR(loudestLeft, 625, 20);
    CloseSoundDevice();
}

TEST_F(MovieTest, WhoComesBackToAMovieHearsWhatHeSees) {
    StandingClock const clock;
    ASSERT_TRUE(OpenSoundIntoMemory());
    Movie movie(Put("sound.smk", SmackerMovie(8, 200, 77, colors)));
    Surface target(8, 8);
    auto const heardIn = [](int seconds) {
        std::vector<std::int16_t> samples(2 * 44100 * seconds);
        WaitForStreams();
        RenderSound(samples);
        // Loud samples of both sides are counted, halved to frames and turned into milliseconds:
        // 70560 of them are 35280 frames or 800 ms.
        return std::ranges::count_if(samples, [](int sample) { return sample > 1000; }) / 2 * 1000 / 44100;
    };
    movie.DrawFrame(target, {}, SystemPalette());
    movie.Advance();
    EXPECT_NEAR(heardIn(3), 800, 40);
    // The whole track of 4 * 200 ms has run out by now, while the picture stands at the second
    // frame. Drawing that frame has to take the sound back to 200 ms, from where 600 ms are left.
    SleepMs(3000);
    movie.DrawFrame(target, {}, SystemPalette());
    EXPECT_NEAR(heardIn(3), 600, 40) << "from the second frame on";
    CloseSoundDevice();
}

TEST_F(MovieTest, AMovieWaitsWithItsSoundWhileNobodyLooks) {
    StandingClock const clock;
    ASSERT_TRUE(OpenSoundIntoMemory());
    Movie movie(Put("sound.smk", SmackerMovie(8, 200, 77, colors)));
    Surface target(8, 8);
    movie.DrawFrame(target, {}, SystemPalette());
    movie.Advance();
    // Each pause is longer than the 200 ms of a frame, so the next frame would be due at once if
    // paused time counted.
    for (int look = 0; look < 3; ++look) {
        SetSoundDevicePaused(true);
        SleepMs(900);
        SetSoundDevicePaused(false);
        EXPECT_FALSE(movie.FrameDue()) << "after look away " << look;
    }
    SleepMs(200);
    EXPECT_TRUE(movie.FrameDue());
    CloseSoundDevice();
}

TEST_F(MovieTest, OtherFormatsAreKnownByTheirContentAndShownInTheNearestColors) {
    MovieBytes picture;  // a BMP file of 2 x 2 true colors
    picture.Put(0x4D42, 2);
    for (int value : {54 + 16, 0, 54, 40, 2, 2, 1 | 24 << 16, 0, 16, 0, 0, 0, 0})
        picture.Put(static_cast<std::uint32_t>(value), 4);
    // BMP rows run from the bottom up, with blue as the first byte of a pixel. The 6 bytes of two
    // pixels are filled up to 8, since a row takes a multiple of 4.
    for (int color : {0x0000FF, 0x00FF00}) picture.Put(static_cast<std::uint32_t>(color), 3);
    picture.Put(0, 2);
    for (int color : {0xFF0000, 0xFFFFFF}) picture.Put(static_cast<std::uint32_t>(color), 3);
    picture.Put(0, 2);

    Movie movie(Put("still.smk", picture.Data()));
    ASSERT_TRUE(movie.IsOpen());
    EXPECT_EQ(movie.FrameCount(), 1);
    EXPECT_EQ(movie.OwnPalette(), nullptr);
    Surface target(2, 2);
    ASSERT_TRUE(movie.DrawFrame(target, {}, SystemPalette()));
    EXPECT_EQ(target.Row(0)[0], 249);  // red
    EXPECT_EQ(target.Row(0)[1], 255);
    EXPECT_EQ(target.Row(1)[0], 252);  // blue
    EXPECT_EQ(target.Row(1)[1], 250);  // green
}

TEST_F(MovieTest, ASoundTrackMayChangeFromStereoToMonoOnItsWay) {
    constexpr int kStereo = 0x00, kMono = 0xC0, kFrameBytes = 192;
    MovieBytes track;  // MPEG frames of silence
    for (int i = 0; i < 60; ++i) {
        for (int byte : {0xFF, 0xFD, 0x44, i < 30 ? kStereo : kMono})
            track.Put(static_cast<std::uint32_t>(byte), 1);
        for (int k = 4; k < kFrameBytes; ++k) track.Put(0, 1);
    }
    ASSERT_TRUE(OpenSoundIntoMemory());
    MovieSound sound(Put("track.smk", track.Data()));
    sound.PlayFrom(0);
    std::vector<std::int16_t> samples(2 * 2205);
    int played = 0;
    // The limit of 100 steps, 50 ms each, ends the loop even if the track does not.
    for (; sound.Output().IsPlaying() && played < 100; ++played) {
        RenderSound(samples);
        WaitForStreams();
    }
    EXPECT_GT(played, 10);
    EXPECT_LT(played, 100);
    CloseSoundDevice();
}

TEST_F(MovieTest, DamagedAndMissingFilesAreSurvived) {
    std::vector<std::byte> const whole = SmackerMovie(8, 40, 77, colors);
    Surface target(8, 8);
    // The cuts lie 97 bytes apart, beginning with an empty file. Nine steps go past the end of a
    // four-frame movie twice. Nothing is asked of DrawFrame here but that it returns.
    for (std::size_t length = 0; length < whole.size(); length += 97) {
        Movie movie(Put("cut.smk", {whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)}),
                    false);
        for (int i = 0; i < 9; ++i, movie.Advance()) movie.DrawFrame(target, {}, SystemPalette());
    }
    Movie const none(folder / "none.smk");
    EXPECT_FALSE(none.IsOpen());
    EXPECT_FALSE(none.FrameDue());
}

}  // namespace
}  // namespace platform
