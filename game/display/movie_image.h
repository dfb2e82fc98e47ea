// Movies as pictures: in windows, on the bare screen, and as textures of things in the world.
#pragma once

#include <array>
#include <filesystem>

#include "game/display/image.h"
#include "game/engine/textures/texture.h"
#include "platform/movies/movie.h"

namespace tarmavox {

// An image that shows the current frame, in the screen's colours. Without its file it has no picture.
class SmackerBackBuffer : public CBackBuffer {
public:
    enum class End { Stay, Repeat };
    explicit SmackerBackBuffer(std::filesystem::path const& file, End end = End::Stay);

    // Takes the next frame when it is due. To be called as often as the image is drawn.
    void UpdateFrame();
    // Once the last frame has been taken; at once without a movie.
    bool IsFinished() const { return finished_; }

    // On the scale of all sounds, though half of it is silence here.
    void SetVolume(int volume);

private:
    void MatchColors();

    std::filesystem::path file_;
    platform::Movie movie_;
    End end_;
    bool finished_;
    Palette movieColors_{}, screenColors_{};  // for which entries_ was made
    std::array<std::uint8_t, 256> entries_{};
};

// A movie on the face of an object, again and again.
class VRBmpSmackerBuffer {
public:
    explicit VRBmpSmackerBuffer(std::filesystem::path const& file);
    VRBmpSmackerBuffer(VRBmpSmackerBuffer const&) = delete;

    void UpdateFrame();
    // Null without a movie. The address stays the same.
    Texture const* GetTexture() const { return movie_.HasPicture() ? &texture_ : nullptr; }

private:
    SmackerBackBuffer movie_;
    Texture texture_;
};

}  // namespace tarmavox
