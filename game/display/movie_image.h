// Movies as pictures: in windows, and as textures of things in the world.
#pragma once

#include <array>
#include <filesystem>

#include "game/display/image.h"
#include "game/display/smacker_buffer.h"
#include "game/engine/textures/texture.h"

namespace tarmavox {

// An image that shows the current frame, in the screen's colours. Without its file it has no picture.
class SmackerBackBuffer : public SmackerBuffer, public CBackBuffer {
public:
    explicit SmackerBackBuffer(std::filesystem::path const& file, End end = End::Stay);

    // Takes the next frame when it is due. To be called as often as the image is drawn.
    void UpdateFrame();

private:
    void MatchColors();

    Palette movieColors_{}, screenColors_{};  // for which entries_ was made
    std::array<std::uint8_t, 256> entries_{};
};

// A movie on the face of an object, again and again.
class VRBmpSmackerBuffer {
public:
    explicit VRBmpSmackerBuffer(std::filesystem::path const& file);
    VRBmpSmackerBuffer(VRBmpSmackerBuffer const&) = delete;

    void UpdateFrame();
    // Shown until the first frame comes: the first picture of a texture file. False for any other file.
    bool SetBackground(std::filesystem::path const& textureFile);
    // Null without a movie. The address stays the same.
    Texture const* GetTexture() const { return movie_.HasPicture() ? &texture_ : nullptr; }

private:
    SmackerBackBuffer movie_;
    Texture texture_;
};

}  // namespace tarmavox
