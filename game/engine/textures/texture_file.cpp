/*
 * Reading and writing follow the same layout, field by field. Reading gives nothing, not the
 * pictures so far, once the reader has failed.
 */
#include "game/engine/textures/texture_file.h"

namespace tarmavox {

std::optional<std::vector<TextureFilePicture>> ReadTextureFile(std::span<std::byte const> file) {
    ByteReader in(file);
    in.Skip(8);
    std::uint32_t const count = in.U32Le();
    in.Skip(4);
    in.Skip(std::size_t{12} * count);

    std::vector<TextureFilePicture> pictures;
    // The count comes from the file, so a failed reader ends the loop too.
    for (std::uint32_t i = 0; i < count && in.Ok(); ++i) {
        TextureFilePicture picture;
        picture.width = in.U32Le();
        picture.height = in.U32Le();
        picture.remapSelector = static_cast<std::uint16_t>(in.U32Le());
        in.Skip(std::size_t{4} * picture.height);
        // Widened before multiplying: in 32 bits, 65536 x 65536 would come out as 0.
        auto const texels = in.Take(std::size_t{picture.width} * picture.height);
        auto const* first = reinterpret_cast<std::uint8_t const*>(texels.data());
        picture.texels.assign(first, first + texels.size());
        pictures.push_back(std::move(picture));
    }
    if (!in.Ok()) return std::nullopt;
    return pictures;
}

Bytes WriteTextureFile(std::span<TextureFilePicture const> pictures) {
    ByteWriter out;
    out.Zeros(8);
    out.U32Le(static_cast<std::uint32_t>(pictures.size()));
    out.Zeros(4 + 12 * pictures.size());
    for (TextureFilePicture const& picture : pictures) {
        out.U32Le(picture.width);
        out.U32Le(picture.height);
        out.U32Le(picture.remapSelector);
        // Offsets count texels: rows of a picture 256 wide start at 0, 256, 512. The reader skips
        // them, since the width already gives them.
        for (std::uint32_t row = 0; row < picture.height; ++row) out.U32Le(row * picture.width);
        out.Put(std::as_bytes(std::span(picture.texels)));
    }
    return out.Release();
}

}  // namespace tarmavox
