#include "game/display/movie_image.h"

#include <gtest/gtest.h>

#include "platform/clock.h"
#include "platform/files.h"
#include "tests/base/temporary_folder.h"
#include "tests/platform/small_movie.h"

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
    for (int i = 0; i < 3; ++i) {
        platform::SleepMs(kFrameMs + 5);
        movie.UpdateFrame();
        EXPECT_EQ(movie.Pixels().Row(0)[0], blue);
        EXPECT_TRUE(movie.IsFinished());
    }
}

TEST_F(MovieImageTest, ATextureMovieBeginsAgainAtTheSameAddress) {
    VRBmpSmackerBuffer movie(file);
    Texture const* const texture = movie.GetTexture();
    ASSERT_TRUE(texture);
    for (std::uint8_t const color : {red, blue, red, blue}) {
        movie.UpdateFrame();
        EXPECT_EQ(texture->texels[texture->pitch * 7 + 7], color);
        platform::SleepMs(kFrameMs + 5);
    }
}

TEST_F(MovieImageTest, AMissingMovieIsOverAndHasNoPicture) {
    SmackerBackBuffer movie(folder / "none.smk");
    movie.UpdateFrame();
    EXPECT_TRUE(movie.IsFinished());
    EXPECT_FALSE(movie.HasPicture());
    EXPECT_EQ(VRBmpSmackerBuffer(folder / "none.smk").GetTexture(), nullptr);
}

}  // namespace
}  // namespace tarmavox
