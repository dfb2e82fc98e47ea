/*
 * Keeps OpenGL textures for parts of indexed pictures and finds them again by a fingerprint of
 * what they show. Find returns a texture name and tells whether that content is already in it; if
 * not, the caller has to upload it. EndFrame advances the count by which idle textures are reused
 * or deleted.
 */
#include "platform/graphics/kept_pictures.h"

#include <GL/gl.h>

#include <algorithm>

#include "platform/fingerprint.h"
#include "platform/surface.h"

namespace platform {

namespace {

constexpr std::uint32_t kFramesKept = 300;

}  // namespace

KeptPictures::Place KeptPictures::Find(Surface const& picture, Rect const& part, Palette const& palette,
                                       int colorKey) {
    std::uint64_t const content = FingerprintOf(picture.Row(part.top) + part.left, part.Width(),
                                                part.Height(), picture.Pitch(), palette, colorKey);
    auto const hasSize = [&](Kept const& kept) {
        return kept.width == part.Width() && kept.height == part.Height();
    };
    auto place = std::ranges::find_if(
        kept_, [&](Kept const& kept) { return kept.content == content && hasSize(kept); });
    bool const isFilled = place != kept_.end();
    // A picture that changes all the time takes the place of what it was two frames ago.
    if (!isFilled)
        place = std::ranges::find_if(
            kept_, [&](Kept const& kept) { return hasSize(kept) && frame_ - kept.lastFrame > 1; });
    // A texture last used in frame 7 can be taken over in frame 9 but not in 8, so different
    // pictures of one size in the same frame get separate textures.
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
        bool const isOld = frame_ - kept.lastFrame > kFramesKept;
        if (isOld) glDeleteTextures(1, &kept.texture);
        return isOld;
    });
}

}  // namespace platform
