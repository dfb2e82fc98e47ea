// A film on the screen: the intro, the clip while a city loads, the end of an episode.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "game/display/image.h"
#include "platform/movies/movie.h"

namespace tarmavox {

class SmackerBuffer {
public:
    enum class End { kStop, kRepeat };

    // A file of the movie folder. A missing one is over at once.
    SmackerBuffer(std::string_view fileName, Point at, End end = End::kStop);

    void CenterIn(Rect const& area);
    // Shows the next frame when it is time for it.
    void Play();
    bool IsOver() const { return !movie_; }

private:
    std::optional<platform::Movie> movie_;
    std::string name_;
    Point at_;
    End end_;
};

}  // namespace tarmavox
