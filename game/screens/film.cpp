/*
 * Plays a film by drawing a frame straight onto the current screen whenever Play finds one due.
 * Play has to be called again and again, as nothing here runs by itself. An empty movie_ means
 * that the film is over, be it missing, unreadable, damaged or finished.
 */
#include "game/screens/film.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/display/screen_buffer.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

namespace {

constexpr int kFullMovieVolume = 32768;

// A film is silent from half the player's volume down.
int MovieVolume() {
    // The upper half of the range is stretched over the film's whole range: three quarters of full
    // volume give 16384.
    constexpr int kSilent = kFullVolume / 2;
    return std::max(EffectsVolume() - kSilent, 0) * kFullMovieVolume / kSilent;
}

}  // namespace

SmackerBuffer::SmackerBuffer(std::string_view fileName, Point at, End end)
    : name_(fileName), at_(at), end_(end) {
    platform::Path const file = GetPath(DirMovies, fileName);
    if (std::error_code error; !std::filesystem::exists(file, error)) return;
    movie_.emplace(file);
    movie_->SetVolume(MovieVolume());
    if (!movie_->IsOpen()) movie_.reset();
}

void SmackerBuffer::CenterIn(Rect const& area) {
    if (movie_)
        at_ = {(area.left + area.right - movie_->Width()) / 2,
               (area.top + area.bottom - movie_->Height()) / 2};
}

void SmackerBuffer::Play() {
    if (!movie_ || !movie_->FrameDue()) return;
    ScreenBuffer& screen = *CurrentScreen();
    if (!movie_->DrawFrame(screen.Pixels(), at_, screen.GetPalette())) {
        DebugPrintf("Bad Smacker File - %s", name_.c_str());
        return movie_.reset();
    }
    if (movie_->OwnPalette() && movie_->PaletteChanged()) screen.SetPalette(*movie_->OwnPalette());
    // Frames count from 0, so frame 9 of 10 is the last. A repeating film advances past it.
    bool const last = movie_->CurrentFrame() + 1 >= movie_->FrameCount();
    if (last && end_ == End::kStop)
        movie_.reset();
    else
        movie_->Advance();
}

}  // namespace tarmavox
