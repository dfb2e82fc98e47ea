/*
 * Turns movie frames into pictures in the screen's colours. UpdateFrame lets the movie base class
 * draw a due frame into the image's own pixels, and MatchColors then rewrites them in place
 * through a table of 256 entries. The texture variant wraps such an image and points a Texture at
 * its pixels, so a new frame needs no further copy.
 */
#include "game/display/movie_image.h"

#include <algorithm>

#include "game/display/screen_buffer.h"
#include "game/engine/textures/texture_file.h"
#include "platform/files.h"

namespace tarmavox {

// SmackerBuffer has to be the first base: FrameBounds reads the opened movie to size the image.
SmackerBackBuffer::SmackerBackBuffer(std::filesystem::path const& file, End end)
    : SmackerBuffer(file, end), CBackBuffer(FrameBounds().Width(), FrameBounds().Height()) {}

void SmackerBackBuffer::UpdateFrame() {
    if (PlayToMemory(Pixels(), {0, 0}) && MovieColors()) MatchColors();
}

// Movies made for the screen that they are shown on keep their palette entries.
void SmackerBackBuffer::MatchColors() {
    // A rebuild can take 256 searches for the nearest colour, so it happens only when either
    // palette differs from the one the table was made for.
    if (movieColors_ != *MovieColors() || screenColors_ != ScreenColors()) {
        movieColors_ = *MovieColors();
        screenColors_ = ScreenColors();
        for (std::size_t i = 0; i < entries_.size(); ++i)
            entries_[i] = movieColors_[i] == screenColors_[i]
                              ? static_cast<std::uint8_t>(i)
                              : platform::NearestColor(screenColors_, movieColors_[i]);
    }
    for (int y = 0; y < Height(); ++y)
        std::ranges::transform(Pixels().Row(y), Pixels().Row(y) + Width(), Pixels().Row(y),
                               [&](std::uint8_t entry) { return entries_[entry]; });
}

VRBmpSmackerBuffer::VRBmpSmackerBuffer(std::filesystem::path const& file)
    : movie_(file, SmackerBackBuffer::End::Repeat) {
    texture_.width = movie_.Width();
    texture_.height = movie_.Height();
    texture_.pitch = movie_.Width();
    texture_.texels = texture_.canvas = movie_.HasPicture() ? movie_.Pixels().Row(0) : nullptr;
}

void VRBmpSmackerBuffer::UpdateFrame() {
    movie_.UpdateFrame();
    if (movie_.HasPicture() && texture_.mainColour == 0) texture_.mainColour = MostFrequentTexel(texture_);
}

bool VRBmpSmackerBuffer::SetBackground(std::filesystem::path const& textureFile) {
    auto const bytes = platform::ReadFile(textureFile);
    auto const pictures = bytes ? ReadTextureFile(*bytes) : std::nullopt;
    if (!pictures || pictures->empty()) return false;
    TextureFilePicture const& picture = pictures->front();
    int const width = static_cast<int>(picture.width), height = static_cast<int>(picture.height);
    // Only the part common to both is copied: a 256 by 256 picture behind a 128 by 100 movie gives
    // 100 rows of 128 texels.
    for (int y = 0; y < std::min(height, movie_.Height()); ++y)
        std::copy_n(picture.texels.begin() + y * width, std::min(width, movie_.Width()),
                    movie_.Pixels().Row(y));
    return true;
}

}  // namespace tarmavox
