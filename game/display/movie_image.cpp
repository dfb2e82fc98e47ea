#include "game/display/movie_image.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/display/screen_buffer.h"

namespace tarmavox {

SmackerBackBuffer::SmackerBackBuffer(std::filesystem::path const& file, End end)
    : file_(file), movie_(file), end_(end), finished_(!movie_.IsOpen()) {
    Pixels() = platform::Surface(movie_.Width(), movie_.Height());
}

void SmackerBackBuffer::UpdateFrame() {
    if (finished_ || !movie_.FrameDue()) return;
    if (!movie_.DrawFrame(Pixels(), {0, 0}, ScreenColors())) {
        DebugPrintf("Bad Smacker File - %s", file_.c_str());
        finished_ = true;
        return;
    }
    if (movie_.OwnPalette()) MatchColors();
    bool const last = movie_.CurrentFrame() + 1 == movie_.FrameCount();
    if (last && end_ == End::Stay)
        finished_ = true;
    else
        movie_.Advance();
}

// Movies made for the screen that they are shown on keep their palette entries.
void SmackerBackBuffer::MatchColors() {
    if (movieColors_ != *movie_.OwnPalette() || screenColors_ != ScreenColors()) {
        movieColors_ = *movie_.OwnPalette();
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

void SmackerBackBuffer::SetVolume(int volume) {
    movie_.SetVolume(std::max(volume - 5000, 0) * 32768 / 5000);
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

}  // namespace tarmavox
