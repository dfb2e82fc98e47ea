// An 8-bit picture in memory: every image, every window's back and the screen itself.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <vector>

#include "platform/geometry.h"
#include "platform/palette.h"

namespace platform {

class Surface {
public:
    Surface() = default;
    Surface(int width, int height) : width_(width), height_(height), pixels_(std::size_t(width) * height) {}

    int Width() const { return width_; }
    int Height() const { return height_; }
    Rect Bounds() const { return {0, 0, width_, height_}; }
    // Bytes from one row to the next.
    int Pitch() const { return width_; }
    std::uint8_t* Row(int y) { return pixels_.data() + std::size_t(y) * width_; }
    std::uint8_t const* Row(int y) const { return pixels_.data() + std::size_t(y) * width_; }

private:
    int width_ = 0, height_ = 0;
    std::vector<std::uint8_t> pixels_;
};

inline constexpr int kNoColorKey = -1;

// All of these cut to the pictures' edges.
void Fill(Surface& target, Rect area, std::uint8_t color);
void DrawLine(Surface& target, Point from, Point to, std::uint8_t color,
              int penWidth = 1);  // the end point stays
// Copies without the pixels of the colour key.
void Copy(Surface& target, Point at, Surface const& source, Rect area, int colorKey = kNoColorKey);
// Copies with stretching. A source rectangle whose right lies left of its left is mirrored.
void Stretch(Surface& target, Rect to, Surface const& source, Rect from, int colorKey = kNoColorKey);

struct Bitmap {
    Surface picture;
    Palette palette;
};
// 8-bit BMP files, top-down and bottom-up. Nothing for any other file.
std::optional<Bitmap> LoadBitmap(std::filesystem::path const& file);
// The bytes of such a file.
std::vector<std::byte> EncodeBitmap(Surface const& picture, Palette const& palette);
bool SaveBitmap(std::filesystem::path const& file, Surface const& picture, Palette const& palette);

}  // namespace platform
