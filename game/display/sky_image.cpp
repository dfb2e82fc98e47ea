/*
 * Loads the sky for day or night together with the city textures that go with it. SetSky reads one
 * file and checks its layout before it changes a thing. The first picture becomes the sky, and the
 * eleven after it overwrite pages of the texture library, if one is loaded. UploadTextures comes
 * last, when the new pixels are in place.
 */
#include "game/display/sky_image.h"

#include <algorithm>
#include <iterator>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/engine/textures/texture.h"
#include "game/engine/textures/texture_file.h"

namespace tarmavox {

namespace {

constexpr int kSkyWidth = 640, kSkyHeight = 200;

// The pages of the texture library that the pictures behind the first one take the places of.
constexpr int kPagesOfTheHour[] = {2, 39, 40, 20, 13, 34, 56, 35, 57, 36, 58};

bool HasSize(TextureFilePicture const& picture, std::uint32_t width, std::uint32_t height) {
    return picture.width == width && picture.height == height;
}

// The count is tested first, so that front and the range for all_of exist. At least 12 pictures
// are needed; those beyond the twelfth are ignored.
bool IsSkyFile(std::vector<TextureFilePicture> const& pictures) {
    auto const isPage = [](auto const& picture) { return HasSize(picture, kPageSide, kPageSide); };
    return pictures.size() > std::size(kPagesOfTheHour) && HasSize(pictures.front(), kSkyWidth, kSkyHeight) &&
           std::all_of(pictures.begin() + 1, pictures.begin() + 1 + std::size(kPagesOfTheHour), isPage);
}

void ReplacePages(TextureLibrary& library, std::vector<TextureFilePicture> const& pictures) {
    for (std::size_t i = 0; i < std::size(kPagesOfTheHour); ++i) {
        Texture const* page = GetTexture(library, kPagesOfTheHour[i]);
        // A page may have been loaded from a file of its own: its tiles know where it lies.
        if (Texture const* tile = GetTexture(library, PageTile(kPagesOfTheHour[i], 0))) page = tile;
        // pictures[0] is the sky, so pictures[1] goes to page 2, pictures[2] to page 39 and so on.
        // The texels are copied without gaps, which fits only a page whose rows lie exactly
        // kPageSide apart.
        if (page && page->pitch == kPageSide) std::ranges::copy(pictures[i + 1].texels, page->canvas);
    }
    PrepareForDistance(library);
}

}  // namespace

SkyImage::SkyImage(bool night) : CBackBuffer(kSkyWidth, kSkyHeight) {
    SetSky(night);
}

bool SkyImage::SetSky(bool night) {
    char const* const name = night ? "skydark.bmp" : "sky.bmp";
    auto const bytes = platform::ReadFile(GetPath(DirBitmaps, name));
    auto const pictures = bytes ? ReadTextureFile(*bytes) : std::nullopt;
    if (!pictures || !IsSkyFile(*pictures)) {
        DebugPrintf("No sky %s", name);
        return false;
    }
    std::ranges::copy(pictures->front().texels, Pixels().Row(0));
    if (GameTextures()) ReplacePages(*GameTextures(), *pictures);
    UploadTextures();
    return true;
}

}  // namespace tarmavox
