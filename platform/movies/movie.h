// Movies of any format that the machine's libraries recognise by content, shown in indexed colours.
#pragma once

#include <filesystem>
#include <memory>

#include "platform/palette.h"
#include "platform/surface.h"

namespace platform {

class Movie {
public:
    explicit Movie(std::filesystem::path const& file, bool withSound = true);
    ~Movie();
    Movie(Movie&&) noexcept;
    Movie& operator=(Movie&&) noexcept;

    bool IsOpen() const;
    int Width() const;
    int Height() const;
    int FrameCount() const;
    int CurrentFrame() const;  // from 0
    int FrameMs() const;
    void SetFrameMs(int milliseconds);

    // Whether the clock has reached the next frame.
    bool FrameDue() const;
    // Decodes the current frame into the picture, cut to its edges. Colours are those of the movie's own
    // palette where it has one, else the nearest of the given one.
    bool DrawFrame(Surface& target, Point at, Palette const& palette);
    // The movie's own colours, and whether the last frame changed them.
    Palette const* OwnPalette() const;
    bool PaletteChanged() const;
    // Goes on, from the last frame to the first.
    void Advance();
    void Seek(int frame);

    // As those of a Voice.
    void SetVolume(int hundredthsOfDecibel);
    void SetPan(int hundredthsOfDecibel);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace platform
