/*
 * Makes three byte buffers: the tile pictures, drawn and then photographed over, a blank city, and
 * the notes.
 */
#include "content/kit/kit_files.h"

#include "content/cities/plan.h"
#include "content/kit/diagrams.h"
#include "content/kit/photographs.h"
#include "content/source.h"

namespace content {

tarmavox::Bytes MakeTilesDatabase() {
    auto const set = Diagrams();
    PhotographCity(*set);
    PaintOverNetworks(*set);
    return set->MakeDatabase();
}

tarmavox::Bytes MakeBlankCity() {
    return CityPlan("", 0).Build();
}

tarmavox::Bytes MakeKitNotes() {
    std::string const text = ReadSource("sversion.inf");
    auto const bytes = std::as_bytes(std::span(text));
    // Copied, because `bytes` is only a view of the local string.
    return {bytes.begin(), bytes.end()};
}

}  // namespace content
