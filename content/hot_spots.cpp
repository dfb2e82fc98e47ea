/*
 * Writes boxes and their codes as one tagged block: a tag, a zero, the version and the row count,
 * then eight 32-bit numbers for each row.
 */
#include "content/hot_spots.h"

namespace content {

tarmavox::Bytes WriteHotSpots(std::vector<HotSpotRow> const& rows) {
    constexpr std::uint32_t version = 1, rectangle = 1, points = 2;
    tarmavox::ByteWriter out;
    out.Tag(tarmavox::MakeTag("HSPT"));
    out.U32Le(0);
    out.U32Le(version);
    out.U32Le(static_cast<std::uint32_t>(rows.size()));
    // A box from column 10 to 20 is stored as 10 and 19.
    for (auto const& [code, box] : rows) {
        out.U32Le(0);
        for (std::uint32_t const value : {static_cast<std::uint32_t>(code), rectangle, points})
            out.U32Le(value);
        // The last column and row belong to the shape.
        for (int const place : {box.left, box.top, box.right - 1, box.bottom - 1})
            out.U32Le(static_cast<std::uint32_t>(place));
    }
    return out.Release();
}

}  // namespace content
