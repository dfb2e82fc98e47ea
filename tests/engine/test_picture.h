// A small picture to draw into, and textures whose texels tell where they were taken from.
#pragma once

#include <string>
#include <vector>

#include "game/engine/drawers/drawers.h"

namespace tarmavox {

struct TestPicture {
    static constexpr std::uint8_t kUntouched = 255;

    TestPicture(int width, int height) : pixels(std::size_t(width) * height, kUntouched) {
        view.frameBuffer = pixels.data();
        view.rowPitch = view.viewWidth = width;
        view.viewHeight = height;
        view.fogStart = 1000_fx;
        view.fogRange = 32_fx;
        // Row k of the fog table gives k, whatever the colour.
        for (int i = 0; i < std::ssize(view.fogTable); ++i) view.fogTable[i] = i / 256;
    }

    std::vector<int> Row(int y, int from, int count) const {
        auto const first = pixels.begin() + y * view.rowPitch + from;
        return {first, first + count};
    }
    int At(int x, int y) const { return pixels[y * view.rowPitch + x]; }
    long Count(int color) const { return std::count(pixels.begin(), pixels.end(), color); }

    std::vector<std::uint8_t> pixels;
    DrawView view;
};

// Pixels, depth, texels.
inline ScreenVertex Corner(double x, double y, double z = 10, double u = 0, double v = 0) {
    return {static_cast<std::int32_t>(x * kPixel), static_cast<std::int32_t>(y * kPixel),
            Fixed::FromDouble(z), Fixed::FromDouble(u), Fixed::FromDouble(v)};
}

// Owns exactly its texels, so that a read beside them is found.
struct TestTexture {
    template <class TexelAt>
    TestTexture(int width, int height, TexelAt texelAt) : texels(std::size_t(width) * height) {
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) texels[y * width + x] = texelAt(x, y);
        }
        view = {texels.data(), width, height, width, 0};
    }
    std::vector<std::uint8_t> texels;
    TextureView view;
};

}  // namespace tarmavox
