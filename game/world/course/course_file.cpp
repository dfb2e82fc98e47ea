/*
 * Converts a city's grids to a packed course file and back. Writer and reader must keep the same
 * order: mark, id, packed length, packed image.
 */
#include "game/world/course/course_file.h"

#include "game/formats/city_file.h"
#include "game/formats/city_values.h"
#include "game/formats/lzari.h"

namespace tarmavox {
namespace {

// A city that no run could shorten takes about 300,000 bytes.
constexpr std::size_t kLargestImage = 1 << 20;

}  // namespace

Bytes WriteCourse(CityGrids const& city, UniqueId const& id) {
    // RefreshMiscInfo changes the grids it is given, so it gets a copy and the caller's city stays
    // as it was.
    auto const tidy = std::make_unique<CityGrids>(city);
    RefreshMiscInfo(*tidy);
    Bytes const packed = LzariCompress(WriteCityImage(*tidy));
    ByteWriter out;
    out.Tag(kCourseMark);
    for (std::uint32_t const word : id.words) out.U32Le(word);
    out.U32Le(static_cast<std::uint32_t>(packed.size()));
    out.Put(packed);
    return out.Release();
}

std::unique_ptr<CityGrids> ReadCourseFile(std::span<const std::byte> file, std::string_view fallbackName) {
    ByteReader in(file);
    if (in.Tag() != kCourseMark) return nullptr;
    in.Skip(sizeof(UniqueId));
    auto const packed = in.Take(in.U32Le());
    if (!in.Ok()) return nullptr;
    // The limit of 1,048,576 bytes keeps a damaged file from expanding without bound.
    auto const image = LzariExpand(packed, kLargestImage);
    return image ? ReadCityImage(*image, fallbackName) : nullptr;
}

}  // namespace tarmavox
