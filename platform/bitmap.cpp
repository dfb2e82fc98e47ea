// 8-bit BMP files.
#include <algorithm>
#include <cstring>

#include "platform/files.h"
#include "platform/surface.h"

namespace platform {

namespace {

constexpr std::size_t kFileHeader = 14, kInfoHeader = 40;
constexpr int kLargestSide = 16384;

// Rows in the file are filled up to whole four bytes.
std::size_t FilePitch(int width) {
    // Five pixels take 8 bytes in the file, and eight take 8 as well.
    return (static_cast<std::size_t>(width) + 3) / 4 * 4;
}

// Puts a little-endian number together from its highest byte down: the bytes 42 4D give 0x4D42.
// The caller must have checked that all `size` bytes from `at` on exist.
std::uint32_t Number(std::span<const std::byte> bytes, std::size_t at, int size) {
    std::uint32_t value = 0;
    for (int i = size - 1; i >= 0; --i) value = value << 8 | std::to_integer<std::uint32_t>(bytes[at + i]);
    return value;
}

void Put(std::vector<std::byte>& bytes, std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) bytes.push_back(static_cast<std::byte>(value >> (8 * i)));
}

}  // namespace

std::optional<Bitmap> LoadBitmap(std::filesystem::path const& file) {
    auto const content = ReadFile(file);
    // Past this check the header fields below can be read freely: the last of them ends at byte 50
    // of at least 54.
    if (!content || content->size() < kFileHeader + kInfoHeader) return std::nullopt;
    std::span<const std::byte> const bytes = *content;
    // Goes on only with files that begin with "BM", have 8 bits per pixel and aren't compressed.
    if (Number(bytes, 0, 2) != 0x4D42 || Number(bytes, 28, 2) != 8 || Number(bytes, 30, 4) != 0)
        return std::nullopt;

    auto const width = static_cast<std::int32_t>(Number(bytes, 18, 4));
    auto const signedHeight = static_cast<std::int32_t>(Number(bytes, 22, 4));
    bool const topDown = signedHeight < 0;
    // A negative height says that the top row comes first. The limits are checked before the sign
    // is turned, since the lowest 32-bit number has no positive counterpart.
    if (signedHeight == 0 || signedHeight < -kLargestSide || signedHeight > kLargestSide) return std::nullopt;
    if (width <= 0 || width > kLargestSide) return std::nullopt;
    int const height = topDown ? -signedHeight : signedHeight;

    // The palette follows the info header, whose own size field counts here, as some kinds are
    // longer than 40 bytes.
    std::size_t const tableAt = kFileHeader + Number(bytes, 14, 4);
    std::size_t const pixelsAt = Number(bytes, 10, 4);
    // A count of 0 means all 256. More are ignored, since a pixel of one byte can't name them.
    std::size_t const colors = Number(bytes, 46, 4) ? std::min(Number(bytes, 46, 4), 256u) : 256;
    if (tableAt + 4 * colors > bytes.size() || pixelsAt + FilePitch(width) * height > bytes.size())
        return std::nullopt;

    Bitmap bitmap{Surface(width, height), {}};
    for (std::size_t i = 0; i < colors; ++i) {
        std::uint32_t const entry = Number(bytes, tableAt + 4 * i, 4);
        bitmap.palette[i] = {static_cast<std::uint8_t>(entry >> 16), static_cast<std::uint8_t>(entry >> 8),
                             static_cast<std::uint8_t>(entry)};
    }
    // Normally the bottom row comes first: with a height of 3, the file's row 0 becomes the
    // picture's row 2. The filling at the end of a row isn't copied.
    for (int y = 0; y < height; ++y)
        std::memcpy(bitmap.picture.Row(topDown ? y : height - 1 - y), &bytes[pixelsAt + FilePitch(width) * y],
                    static_cast<std::size_t>(width));
    return bitmap;
}

std::vector<std::byte> EncodeBitmap(Surface const& picture, Palette const& palette) {
    // With 256 colors the pixels begin at 14 + 40 + 1024 = 1078.
    std::size_t const pixelsAt = kFileHeader + kInfoHeader + 4 * palette.size();
    std::size_t const pixelBytes = FilePitch(picture.Width()) * picture.Height();
    std::vector<std::byte> bytes;
    bytes.reserve(pixelsAt + pixelBytes);

    Put(bytes, 0x4D42, 2);
    Put(bytes, static_cast<std::uint32_t>(pixelsAt + pixelBytes), 4);
    Put(bytes, 0, 4);
    Put(bytes, static_cast<std::uint32_t>(pixelsAt), 4);
    Put(bytes, kInfoHeader, 4);
    Put(bytes, static_cast<std::uint32_t>(picture.Width()), 4);
    Put(bytes, static_cast<std::uint32_t>(picture.Height()), 4);
    Put(bytes, 1, 2);
    Put(bytes, 8, 2);
    Put(bytes, 0, 4);  // not compressed
    Put(bytes, static_cast<std::uint32_t>(pixelBytes), 4);
    Put(bytes, 0, 4);  // no resolution
    Put(bytes, 0, 4);
    Put(bytes, static_cast<std::uint32_t>(palette.size()), 4);
    Put(bytes, 0, 4);
    // As the lowest byte goes first, the file holds blue, green, red and a zero, which is how
    // LoadBitmap takes an entry apart.
    for (Color const c : palette) Put(bytes, c.red << 16 | c.green << 8 | c.blue, 4);
    for (int y = picture.Height() - 1; y >= 0; --y) {
        auto const row = std::as_bytes(std::span(picture.Row(y), static_cast<std::size_t>(picture.Width())));
        bytes.insert(bytes.end(), row.begin(), row.end());
        // Fills the row up with zeros, three of them after a row of five pixels.
        bytes.resize(bytes.size() + FilePitch(picture.Width()) - row.size());
    }
    return bytes;
}

bool SaveBitmap(std::filesystem::path const& file, Surface const& picture, Palette const& palette) {
    return WriteFile(file, EncodeBitmap(picture, palette));
}

}  // namespace platform
