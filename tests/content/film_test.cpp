// Films come out of the player as they went into the file.
#include "content/movies/film.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "content/paint/palette.h"
#include "content/paint/ramps.h"
#include "content/paint/random.h"
#include "platform/files.h"
#include "platform/movies/movie.h"
#include "tests/base/temporary_folder.h"

namespace content {
namespace {

// Smacker films are coded in blocks of 4 by 4 pixels, and here one column and one row are left
// over.
constexpr int kWidth = 37, kHeight = 21;  // no whole number of blocks

// Something that moves over a grainy ground.
Scene MovingScene(Scene::Kind kind, int frames, std::uint32_t seed) {
    // The ground is drawn once from the seed and shared by all frames, so between two frames just
    // the patch changes.
    Random random(seed);
    Picture ground = BlankPicture(kWidth, kHeight);
    for (std::uint8_t& texel : ground.texels) texel = static_cast<std::uint8_t>(random.Whole(52, 56));
    Scene scene{kind, {}};
    for (int frame = 0; frame < frames; ++frame) {
        Picture picture = ground;
        // The patch is 9 wide and 8 high and goes 3 right and 1 down per frame: in frame 7 it
        // covers columns 21 to 29 and rows 11 to 18. More than 10 frames would push it over the
        // picture's edge.
        for (int y = 4; y < 12; ++y)
            for (int x = 0; x < 9; ++x)
                picture.At(3 * frame + x, y + frame) = static_cast<std::uint8_t>(100 + x % 3);
        scene.pictures.push_back(picture);
    }
    return scene;
}

class FilmTest : public testing::Test {
protected:
    // Uses one file name, so a second call in the same test would write over the film of the
    // first.
    platform::Movie Play(Film const& film) {
        platform::WriteFile(folder_ / "film.smk", MakeFilmFile(film));
        return platform::Movie(folder_ / "film.smk", false);
    }
    // Draws the current frame but doesn't move on; the caller has to call Advance before it asks
    // for the next.
    static Picture Frame(platform::Movie& movie) {
        platform::Surface surface(kWidth, kHeight);
        EXPECT_TRUE(movie.DrawFrame(surface, {0, 0}, {}));
        Picture picture = BlankPicture(kWidth, kHeight);
        for (int y = 0; y < kHeight; ++y) std::copy_n(surface.Row(y), kWidth, &picture.At(0, y));
        return picture;
    }

    tarmavox::TemporaryFolder folder_;
};

TEST_F(FilmTest, DrawnScenesArePlayedPixelByPixel) {
    // 7 and 3 pictures make the 10 frames expected below, and 20 frames a second make 50 ms each.
    Film const film{20, {MovingScene(Scene::Kind::Drawn, 7, 1), MovingScene(Scene::Kind::Drawn, 3, 2)}, [] {
                        return sound::Tone(440, sound::Length(.5));
                    }};
    platform::Movie movie = Play(film);
    ASSERT_TRUE(movie.IsOpen());
    EXPECT_EQ(movie.FrameCount(), 10);
    EXPECT_EQ(movie.FrameMs(), 50);
    // The scenes play on without a break. The second has another seed and so another ground, which
    // makes the cut change nearly the whole picture.
    for (Scene const& scene : film.scenes) {
        for (Picture const& picture : scene.pictures) {
            ASSERT_EQ(Frame(movie).texels, picture.texels) << "frame " << movie.CurrentFrame();
            movie.Advance();
        }
    }
    EXPECT_EQ(movie.OwnPalette()->at(100).red, Palette()[100].red);
}

// The system's palest colour stands beside the night's haze in the colour table.
TEST_F(FilmTest, ARocketLeavesNoSparksInTheNight) {
    constexpr std::uint8_t kSpark = kNightHaze - 1;
    Picture const night = BlankPicture(kWidth, kHeight, kNightHaze);
    Picture rocket = night;
    // Fills the first 388 of 777 texels, which is ten rows and 18 texels of the next, so the edge
    // runs through the middle of blocks.
    std::fill_n(rocket.texels.begin(), rocket.texels.size() / 2, kSpark);
    Film const film{12, {{Scene::Kind::Filmed, {night, rocket, night, rocket, night}}}, {}};
    platform::Movie movie = Play(film);
    for (Picture const& picture : film.scenes[0].pictures) {
        // Although the scene is filmed, the texels must match exactly: the two entries are
        // neighbours, and a tolerance of one would hide a spark that stayed.
        EXPECT_EQ(Frame(movie).texels, picture.texels) << "frame " << movie.CurrentFrame();
        movie.Advance();
    }
}

TEST_F(FilmTest, FilmedScenesKeepTheirHues) {
    Film const film{12, {MovingScene(Scene::Kind::Filmed, 8, 3)}, {}};
    platform::Movie movie = Play(film);
    for (Picture const& picture : film.scenes[0].pictures) {
        Picture const shown = Frame(movie);
        for (std::size_t texel = 0; texel < shown.texels.size(); ++texel) {
            // Filmed scenes may lose some detail. Sixteen entries share a hue, so the quotient
            // must stay, and the shade may be off by 2: 102 may come back as 100 to 104. Both
            // checks are needed, because 95 instead of 96 is just one step away but in another
            // hue.
            EXPECT_EQ(shown.texels[texel] / 16, picture.texels[texel] / 16);
            EXPECT_LE(std::abs(shown.texels[texel] - picture.texels[texel]), 2);
        }
        movie.Advance();
    }
}

}  // namespace
}  // namespace content
