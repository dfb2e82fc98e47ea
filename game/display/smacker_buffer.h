// Plays a movie at its own pace: the intro, the clip while a city loads, the end of an episode.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>

#include "game/display/image.h"
#include "platform/movies/movie.h"

namespace tarmavox {

class SmackerBuffer {
public:
    enum class End { Stay, Repeat };
    // It is heard at the player's volume.
    explicit SmackerBuffer(std::filesystem::path file, End end = End::Stay);

    // Both take the next frame when it is due, and are to be called as often as the screen is drawn.
    // On the screen, which takes the movie's colours.
    void PlayToWindow();
    // In the movie's own colours, if it has any. True when there is a new frame.
    bool PlayToMemory(platform::Surface& target, Point at);
    // Once the last frame has been taken; at once without a movie, and with one that breaks.
    bool IsFinished() const { return finished_; }

    // Where and how PlayToWindow shows it.
    void SetPosition(Point at) { at_ = at; }
    void CenterIn(Rect const& area);
    void SetZoom(int factor) { zoom_ = factor; }
    // In place of the last frame.
    void FillWhenFinished(std::uint8_t color) { fill_ = color; }

    // On the scale of all sounds.
    void SetVolume(int volume);
    void SetSound(bool on);
    void SetFrameRate(int framesPerSecond);
    void GoToFrame(int frame);
    // Silent, and ready to be played again.
    void Stop();

protected:
    Rect FrameBounds() const;
    Palette const* MovieColors() const { return movie_ ? movie_->OwnPalette() : nullptr; }

private:
    Rect Place() const;

    std::filesystem::path file_;
    std::optional<platform::Movie> movie_;
    End end_;
    bool finished_ = true, heard_ = true;
    int volume_ = 0;
    Point at_{};
    int zoom_ = 1;
    std::optional<std::uint8_t> fill_;
    CBackBuffer frame_;  // on its way to the screen
};

}  // namespace tarmavox
