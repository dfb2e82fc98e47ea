/*
 * Looks up textures by a 64-bit number computed here from a part's pixels, the palette and the
 * colour key. On a miss Find reuses an idle texture of the same size or makes one, and the caller
 * fills it. Find stamps the current frame on what it returns, so EndFrame must follow once per
 * frame for the ageing to work.
 */
#include "platform/kept_pictures.h"

#include <GL/gl.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <span>

#include "platform/surface.h"

namespace platform {

namespace {

constexpr std::uint32_t kFramesKept = 300;

// A number that differs for different pixels, for all that matters here.
class Fingerprint {
public:
    void Add(std::span<std::uint8_t const> bytes) {
        for (; bytes.size() >= sizeof(std::uint64_t); bytes = bytes.subspan(sizeof(std::uint64_t)))
            AddWord(bytes, sizeof(std::uint64_t));
        if (!bytes.empty()) AddWord(bytes, bytes.size());
    }
    std::uint64_t Value() const { return value_; }

private:
    void AddWord(std::span<std::uint8_t const> bytes, std::size_t count) {
        std::uint64_t word = 0;
        // A short tail leaves the rest of the word zero: a row of 13 pixels gives one full word
        // and a tail of five.
        std::memcpy(&word, bytes.data(), count);
        // A product carries changes upwards only; the rotation brings the high bits down for the
        // next word.
        value_ = std::rotl((value_ ^ word) * 0x9E3779B97F4A7C15u, 29);
    }
    // Not 0, because zero words would then leave it at 0.
    std::uint64_t value_ = 1;
};

std::uint64_t ContentOf(Surface const& picture, Rect const& part, Palette const& palette, int colorKey) {
    Fingerprint print;
    for (int y = part.top; y < part.bottom; ++y)
        print.Add({picture.Row(y) + part.left, static_cast<std::size_t>(part.Width())});
    print.Add({reinterpret_cast<std::uint8_t const*>(palette.data()), sizeof palette});
    // The second byte tells no key from key 255: -1 gives 255, 0 and 255 gives 255, 1.
    std::uint8_t const key[] = {static_cast<std::uint8_t>(colorKey), colorKey >= 0};
    print.Add(key);
    return print.Value();
}

}  // namespace

KeptPictures::Place KeptPictures::Find(Surface const& picture, Rect const& part, Palette const& palette,
                                       int colorKey) {
    std::uint64_t const content = ContentOf(picture, part, palette, colorKey);
    auto const hasSize = [&](Kept const& kept) {
        return kept.width == part.Width() && kept.height == part.Height();
    };
    // The size isn't in the number: 16x1 and 8x2 pixels with the same bytes give the same one.
    auto place = std::ranges::find_if(
        kept_, [&](Kept const& kept) { return kept.content == content && hasSize(kept); });
    bool const isFilled = place != kept_.end();
    // A picture that changes all the time takes the place of what it was two frames ago.
    if (!isFilled)
        place = std::ranges::find_if(
            kept_, [&](Kept const& kept) { return hasSize(kept) && frame_ - kept.lastFrame > 1; });
    if (place == kept_.end()) {
        place = kept_.insert(kept_.end(), {.width = part.Width(), .height = part.Height()});
        glGenTextures(1, &place->texture);
    }
    place->content = content;
    place->lastFrame = frame_;
    return {place->texture, isFilled};
}

void KeptPictures::EndFrame() {
    ++frame_;
    std::erase_if(kept_, [&](Kept const& kept) {
        // Last used in frame 10, a texture goes when the count reaches 311.
        bool const isOld = frame_ - kept.lastFrame > kFramesKept;
        if (isOld) glDeleteTextures(1, &kept.texture);
        return isOld;
    });
}

}  // namespace platform
