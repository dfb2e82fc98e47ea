/*
 * Holds the last picture of a movie and draws it in indexed colours. Keep stores a frame in one of
 * two forms: palette indices with the frame's own palette, or red, green and blue bytes for any
 * other format. Draw copies the indices as they are, but sends the bytes through a table of
 * nearest colours that is rebuilt when the target palette changes.
 */
#include "platform/movies/movie_picture.h"

#include <algorithm>
#include <cstring>

extern "C" {
#include <libavutil/frame.h>
#include <libswscale/swscale.h>
}

namespace platform {

MoviePicture::~MoviePicture() {
    sws_freeContext(converter_);
}

void MoviePicture::Keep(AVFrame const& frame) {
    if (frame.format == AV_PIX_FMT_PAL8) return KeepIndices(frame);
    // The converter is reused while size and format stay the same, and replaced when they change.
    // It also scales a frame of another size to that of the picture.
    converter_ =
        sws_getCachedContext(converter_, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                             width_, height_, AV_PIX_FMT_RGB24, SWS_POINT, nullptr, nullptr, nullptr);
    if (!converter_) return;
    constexpr int kOverrun = 64;  // the converter writes whole vectors
    colors_.resize(std::size_t{3} * width_ * height_ + kOverrun);
    std::uint8_t* const rows[] = {colors_.data()};
    int const pitches[] = {3 * width_};
    sws_scale(converter_, frame.data, frame.linesize, 0, frame.height, rows, pitches);
}

void MoviePicture::KeepIndices(AVFrame const& frame) {
    if (indices_.Width() == 0) indices_ = Surface(width_, height_);
    // Rows are copied one by one because linesize may differ from the width. A smaller frame
    // leaves the rest of the picture as it was.
    for (int y = 0; y < std::min(height_, frame.height); ++y)
        std::memcpy(indices_.Row(y), frame.data[0] + std::ptrdiff_t{y} * frame.linesize[0],
                    static_cast<std::size_t>(std::min(width_, frame.width)));
    Palette palette;
    for (std::size_t i = 0; i < palette.size(); ++i) {
        std::uint32_t argb;
        std::memcpy(&argb, frame.data[1] + 4 * i, sizeof argb);
        palette[i] = {static_cast<std::uint8_t>(argb >> 16), static_cast<std::uint8_t>(argb >> 8),
                      static_cast<std::uint8_t>(argb)};
    }
    // The first palette counts as changed too, since ownPalette_ is still empty then.
    paletteChanged_ = palette != ownPalette_;
    ownPalette_ = palette;
}

void MoviePicture::FindNearestColors(Palette const& palette) {
    if (!nearest_.empty() && palette == nearestIn_) return;
    nearestIn_ = palette;
    nearest_.resize(32 * 32 * 32);
    for (int i = 0; i < static_cast<int>(nearest_.size()); ++i) {
        // An index holds five bits each of red, green and blue; adding 4 gives the middle of each
        // step of eight. Colour (200, 100, 50) has index 25 << 10 | 12 << 5 | 6 = 25990, which
        // stands for (204, 100, 52).
        auto const middle = [i](int shift) { return static_cast<std::uint8_t>((i >> shift & 31) * 8 + 4); };
        nearest_[i] = NearestColor(palette, {middle(10), middle(5), middle(0)});
    }
}

void MoviePicture::Draw(Surface& target, Point at, Palette const& palette) {
    if (ownPalette_) return Copy(target, at, indices_, indices_.Bounds());
    FindNearestColors(palette);
    Rect const shown = Rect::Sized(at.x, at.y, width_, height_).Cut(target.Bounds());
    for (int y = shown.top; y < shown.bottom; ++y) {
        // Starts at the first visible pixel: with at.x = -10 and shown.left = 0, ten pixels of the
        // row are passed over.
        std::uint8_t const* rgb =
            colors_.data() + 3 * (std::ptrdiff_t{y - at.y} * width_ + shown.left - at.x);
        std::uint8_t* const row = target.Row(y);
        for (int x = shown.left; x < shown.right; ++x, rgb += 3)
            row[x] = nearest_[(rgb[0] >> 3) << 10 | (rgb[1] >> 3) << 5 | rgb[2] >> 3];
    }
}

}  // namespace platform
