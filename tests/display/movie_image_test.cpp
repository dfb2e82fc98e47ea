/*
 * Checks films played into an image, into a texture and straight onto the screen. The fixture
 * writes a tiny film with one red and one blue frame, so a single pixel tells which frame is
 * shown. A film moves on when it is asked to update and the next frame is due; the tests sleep
 * between updates to bring that about. Images and textures get the nearest entries of the system's
 * palette, while the screen takes over the film's own.
 */
#include "game/display/movie_image.h"

#include <gtest/gtest.h>

#include "game/display/screen_buffer.h"
#include "game/engine/textures/texture_file.h"
#include "game/sound/digital_sound.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/sound/sound_device.h"
#include "platform/steady_clock.h"
#include "platform/window.h"
#include "tests/base/temporary_folder.h"
#include "tests/platform/small_movie.h"
#include "tests/platform/virtual_display.h"

namespace tarmavox {
namespace {

constexpr int kFrameMs = 40;
// The screen has both at other places of its palette.
constexpr Color kRed{252, 0, 0}, kBlue{0, 0, 252};

class MovieImageTest : public testing::Test {
protected:
    MovieImageTest() { platform::WriteFile(file, platform::SmackerMovie(8, kFrameMs, 77, {kRed, kBlue})); }
    static std::uint8_t Entry(Color color) {
        return platform::NearestColor(platform::SystemPalette(), color);
    }

    platform::StandingClock clock;
    // The order of the members matters: the path is made from the folder, and the file is written
    // in the constructor's body.
    TemporaryFolder folder;
    std::filesystem::path file = folder / "movie.smk";
    std::uint8_t red = Entry(kRed), blue = Entry(kBlue);
};

TEST_F(MovieImageTest, AMovieShowsEachFrameInItsTimeAndStaysAtTheLast) {
    SmackerBackBuffer movie(file);
    ASSERT_EQ(movie.Width(), 8);
    movie.UpdateFrame();
    EXPECT_EQ(movie.Pixels().Row(7)[7], red);
    movie.UpdateFrame();
    EXPECT_EQ(movie.Pixels().Row(0)[0], red) << "the next frame isn't due";
    EXPECT_FALSE(movie.IsFinished());
    // The first round brings the last frame; the other two show that it stays.
    for (int i = 0; i < 3; ++i) {
        platform::SleepMs(kFrameMs + 5);
        movie.UpdateFrame();
        EXPECT_EQ(movie.Pixels().Row(0)[0], blue);
        EXPECT_TRUE(movie.IsFinished());
    }
}

TEST_F(MovieImageTest, ATextureMovieBeginsAgainAtTheSameAddress) {
    VRBmpSmackerBuffer movie(file);
    // Fetched once, before the first frame. The loop reads through the same pointer, so the film
    // has to write into this texture and not replace it.
    Texture const* const texture = movie.GetTexture();
    ASSERT_TRUE(texture);
    for (std::uint8_t const color : {red, blue, red, blue}) {
        movie.UpdateFrame();
        // The last pixel of the 8 by 8 picture, reached by way of the pitch.
        EXPECT_EQ(texture->texels[texture->pitch * 7 + 7], color);
        platform::SleepMs(kFrameMs + 5);
    }
}

TEST_F(MovieImageTest, ATextureMovieHasItsBackgroundUntilItBegins) {
    std::array const pictures = {
        TextureFilePicture{.width = 9, .height = 2, .texels = std::vector<std::uint8_t>(18, 5)}};
    platform::WriteFile(folder / "behind.bmp", WriteTextureFile(pictures));
    VRBmpSmackerBuffer movie(file);
    // A film isn't a texture file, so it is refused as a background.
    EXPECT_FALSE(movie.SetBackground(file));
    EXPECT_TRUE(movie.SetBackground(folder / "behind.bmp"));
    // The background is 9 wide and 2 high, the film 8 by 8. Texel 15 ends the second row and is
    // covered; texel 16 begins the third, which the background doesn't reach. Copying 18 texels in
    // one go would have coloured it.
    EXPECT_EQ(movie.GetTexture()->texels[15], 5);
    EXPECT_EQ(movie.GetTexture()->texels[16], 0);
}

TEST_F(MovieImageTest, AStoppedMoviePlaysAgainFromAnyFrameAndAtAnyPace) {
    SmackerBackBuffer movie(file);
    movie.GoToFrame(1);
    movie.UpdateFrame();
    EXPECT_EQ(movie.Pixels().Row(0)[0], blue);
    EXPECT_TRUE(movie.IsFinished());
    movie.Stop();
    movie.GoToFrame(0);
    // One frame a second instead of one in 40 ms. The blue frame may not come before about 1000
    // ms, and the check at the end allows some slack.
    movie.SetFrameRate(1);
    std::uint32_t const start = platform::Milliseconds();
    movie.UpdateFrame();
    EXPECT_EQ(movie.Pixels().Row(0)[0], red);
    for (; !movie.IsFinished(); platform::SleepMs(10)) movie.UpdateFrame();
    EXPECT_GE(platform::Milliseconds() - start, 900u);
}

TEST_F(MovieImageTest, OnTheScreenAMovieBringsItsColorsAndMayBeZoomed) {
    ASSERT_TRUE(platform::VirtualDisplay::Get().IsOpen());
    platform::Window window("Test", 640, 480, false);
    ScreenBuffer screen(window, 640, 480);
    SmackerBuffer movie(file);
    movie.SetZoom(3);
    // Zoomed by 3 the film is 24 pixels wide and high, so it starts at (640 - 24) / 2 = 308 and
    // (480 - 24) / 2 = 228. Its last pixel is at (331, 251).
    movie.CenterIn(screen.Bounds());
    movie.FillWhenFinished(9);
    movie.PlayToWindow();
    // The film's entry 77 is now red in the screen's palette, and the pixels keep that number.
    EXPECT_GT(screen.GetPalette()[77].red, 250);
    EXPECT_EQ(screen.Pixels().Row(228)[308], 77);
    EXPECT_EQ(screen.Pixels().Row(251)[331], 77);
    EXPECT_EQ(screen.Pixels().Row(251)[332], 0);
    for (; !movie.IsFinished(); platform::SleepMs(10)) movie.PlayToWindow();
    // The loop ends as soon as the last frame is shown; the filling comes with the next call.
    movie.PlayToWindow();
    EXPECT_EQ(screen.Pixels().Row(251)[331], 9);
}

TEST_F(MovieImageTest, AMovieIsAsQuietAsThePlayerWantsTheGame) {
    ASSERT_TRUE(platform::OpenSoundIntoMemory());
    SmackerBackBuffer movie(file);
    // Plays the film from its start at the given volume and returns the last sample rendered.
    // Waiting for the streams first makes sure that there is sound to render.
    auto const loudnessAt = [&](int volume) {
        movie.SetVolume(volume);
        movie.GoToFrame(0);
        movie.UpdateFrame();
        std::vector<std::int16_t> samples(2 * 2000);  // until the play before has died away
        platform::WaitForStreams();
        platform::RenderSound(samples);
        return samples.back();
    };
    int const full = loudnessAt(kFullVolume);
    EXPECT_GT(full, 2000);
    // Volumes count hundredths of a decibel. 20 dB less is a tenth of the amplitude.
    EXPECT_NEAR(loudnessAt(kFullVolume - 2000), full / 10, 10) << "20 dB less";
    platform::CloseSoundDevice();
}

TEST_F(MovieImageTest, AMissingMovieIsOverAndHasNoPicture) {
    // The constructor accepts a missing file; the film then counts as finished, so a loop waiting
    // for its end doesn't hang.
    SmackerBackBuffer movie(folder / "none.smk");
    movie.UpdateFrame();
    EXPECT_TRUE(movie.IsFinished());
    EXPECT_FALSE(movie.HasPicture());
    EXPECT_EQ(VRBmpSmackerBuffer(folder / "none.smk").GetTexture(), nullptr);
}

}  // namespace
}  // namespace tarmavox
