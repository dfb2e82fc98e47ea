// The three kinds of files that object sets are kept in.
#include <algorithm>
#include <memory>

#include "game/base/bytes.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {
namespace {

using tarmavox::ByteReader;
using tarmavox::Bytes;
using tarmavox::ByteWriter;
using tarmavox::operator""_tag;

// The bytes are copied, so a picture stays valid after the file's buffer is gone. AsBytes goes the
// other way and only lends a view, which holds as long as the shape's runs stay unchanged.
std::vector<std::uint8_t> AsRuns(std::span<const std::byte> bytes) {
    auto const* const data = reinterpret_cast<std::uint8_t const*>(bytes.data());
    return {data, data + bytes.size()};
}
std::span<const std::byte> AsBytes(Shape const& shape) {
    return std::as_bytes(std::span(shape.runs));
}

// Whether a picture can be drawn, and painted on.
bool IsUsable(Shape const& shape) {
    // One row more than the drawing is allowed because a shape's height is one above its number of
    // rows, in mEncodeShape as in mTranslateTileFromDOS.
    return shape.width <= kDrawingWidth && shape.height <= kDrawingHeight + 1 && IsSound(shape);
}

// Four pictures of the database are higher than it says.
int HiddenRows(std::size_t slot) {
    // mReadFromFile adds these rows to the height and MakeDatabase takes them off again, so both
    // must use the same slots and amounts.
    return slot == 117 || slot == 151 ? 2 : slot == 617 || slot == 651 ? 4 : 0;
}

// Three banks. The slots after them have no numbers of their own.
constexpr int kDatabaseShapes = 3 * kShapeBank;
constexpr bool IsLargeShape(int number) {
    return number >= kLargeShapes && number < kDatabaseShapes;
}

constexpr std::size_t kShapesToAStep = 100;
constexpr std::size_t kInfoLength = 114;

// The older edition packs pictures with the code before the count, without padding, and in other colours.
constexpr std::uint8_t mDOSPaletteTable(std::uint8_t color) {
    // Colours 0 to 203 move up by 16, so 203 becomes 219. 224 to 238 stay, and the rest become 0.
    if (color <= 203) return static_cast<std::uint8_t>(color + 16);
    return color >= 224 && color <= 238 ? color : 0;
}

Shape mTranslateTileFromDOS(std::span<const std::byte> data, int height, int width) {
    enum DosCode { kDosSkip = 4, kDosPixels = 12, kDosRow = 16 };
    Shape shape{width, height, {}};
    std::vector<std::uint8_t>& runs = shape.runs;
    std::size_t rowAt = 0;
    int rows = 0;
    // A row's count is known only when its runs are complete, so it is filled in afterwards,
    // without the row's own two bytes. The place is kept as an index because the vector may move
    // as it grows.
    auto const closeRow = [&] {
        if (rows > 0)
            runs[rowAt] = static_cast<std::uint8_t>(std::min<std::size_t>(runs.size() - rowAt - 2, 255));
    };
    auto const beginRow = [&] {
        closeRow();
        rowAt = runs.size();
        runs.insert(runs.end(), {0, 1});
        ++rows;
    };
    ByteReader in(data);
    // Data that start without a row code get a row first, since IsSound refuses runs that come
    // before any row.
    if (in.Left() > 0 && std::to_integer<int>(data[0]) != kDosRow) beginRow();
    while (in.Left() >= 2) {
        int const code = in.U8(), count = in.U8();
        if (code == kDosRow) {
            beginRow();
        } else if (code == kDosSkip) {
            runs.insert(runs.end(), {static_cast<std::uint8_t>(count), 3});
        } else if (code == kDosPixels) {
            runs.insert(runs.end(), {static_cast<std::uint8_t>(count), 4});
            // The source has no padding, but our runs need an even number of bytes: a count of 3
            // reads three bytes and writes four.
            for (int i = 0; i < count; ++i) runs.push_back(mDOSPaletteTable(in.U8()));
            if (count & 1) runs.push_back(0);
        } else {
            break;
        }
    }
    runs.insert(runs.end(), {2, 2});
    closeRow();
    // The entry's height may be too small for the rows found. Raising it keeps IsSound from
    // refusing them.
    shape.height = std::max(height, rows + 1);
    return shape;
}

}  // namespace

// The file holds a count, then a header of 10 bytes for each slot, then all the lengths, then all
// the pictures. Everything goes into a fresh set that replaces this one at the very end, so a
// failure leaves the current set as it was.
bool cEditableTileSet::mReadFromFile(platform::Path const& file, Progress const& step) {
    auto const bytes = platform::ReadFile(file);
    if (!bytes) return false;
    ByteReader in(*bytes);
    std::size_t const count = in.U16Le();
    // The upper limit keeps the slots that follow inside shapes_.
    if (count < kLargeShapes || count > kShapeSlots) return false;
    auto const fresh = std::make_unique<cEditableTileSet>();
    for (std::size_t slot = 0; slot < count; ++slot) {
        int const number = in.U16Le();
        in.Skip(4);
        Shape& shape = fresh->shapes_[slot];
        shape.height = in.U16Le() + HiddenRows(slot);
        shape.width = in.U16Le();
        int const place = static_cast<int>(slot);
        if (!IsLargeShape(place) || !IsLargeShape(number)) continue;
        // A large picture settles the place for all three banks: number n in slot p also sends n -
        // kShapeBank to p - kShapeBank, and likewise for kLargeShapes. Nothing is entered for the
        // headers of the other banks.
        for (int const bank : {0, kShapeBank, kLargeShapes}) fresh->slotMap_[number - bank] = place - bank;
    }
    std::vector<std::uint32_t> sizes(count);
    for (std::uint32_t& size : sizes) size = in.U32Le();
    for (std::size_t slot = 0; slot < count; ++slot) {
        // The progress callback may be empty. Otherwise it runs at slots 0, 100, 200 and so on.
        if (step && slot % kShapesToAStep == 0) step();
        fresh->shapes_[slot].runs = AsRuns(in.Take(sizes[slot]));
        // Both checks come before the set is used, as the drawing code walks the runs without
        // looking for their end.
        if (!in.Ok() || !IsUsable(fresh->shapes_[slot])) return false;
    }
    // Only this reader assigns the installed widths. The other two start from a copy of the
    // current set and so carry its widths along.
    for (int object = 0; object < kObjectCount; ++object)
        fresh->installedWidths_[object] = fresh->ObjectShape(object).width;
    *this = std::move(*fresh);
    return true;
}

// Writes the layout that mReadFromFile expects, with each slot under its own place as number.
// Slots after the three banks are left out.
Bytes cEditableTileSet::MakeDatabase() const {
    auto const shapes = std::span(shapes_).first<kDatabaseShapes>();
    ByteWriter out;
    out.U16Le(kDatabaseShapes);
    for (std::size_t slot = 0; slot < shapes.size(); ++slot) {
        out.U16Le(static_cast<std::uint32_t>(slot));
        out.U32Le(0);
        out.U16Le(static_cast<std::uint32_t>(std::max(0, shapes[slot].height - HiddenRows(slot))));
        out.U16Le(static_cast<std::uint32_t>(shapes[slot].width));
    }
    // The lengths must all stand before the first picture, because the reader finds each picture
    // by adding them up.
    for (Shape const& shape : shapes) out.U32Le(static_cast<std::uint32_t>(shape.runs.size()));
    for (Shape const& shape : shapes) out.Put(AsBytes(shape));
    return out.Release();
}

bool cEditableTileSet::mWriteToKIFFFile(platform::Path const& file) {
    if (!platform::WriteFile(file, MakeKIFF())) return false;
    // The set takes on the new path only once the writing has succeeded.
    file_ = file;
    return true;
}

// Each object gives an optional NAME and then three SHAP parts, the large one first. The parts are
// gathered in a writer of their own, since their number and total size have to stand before them.
Bytes cEditableTileSet::MakeKIFF() const {
    ByteWriter tiles;
    std::uint32_t chunks = 0;
    for (int object = 0; object < kObjectCount; ++object) {
        int const tile = G_tiles()[object].tile;
        if (names_[object]) {
            // An odd name takes its closing zero along.
            std::string const& name = *names_[object];
            // A name of 5 letters is stored as 6 bytes with one zero, and its part is 10 long: two
            // numbers of two bytes, then the text.
            std::size_t const length = name.size() + name.size() % 2;
            tiles.Tag("NAME"_tag);
            tiles.U32Be(static_cast<std::uint32_t>(length + 4));
            tiles.U16Be(static_cast<std::uint32_t>(tile));
            tiles.U16Be(static_cast<std::uint32_t>(length));
            tiles.Put(std::as_bytes(std::span(name)));
            tiles.Zeros(length - name.size());
            ++chunks;
        }
        for (int const bank : {kLargeShapes, kShapeBank, 0}) {
            Shape const& shape = mGetTile(bank + tile);
            tiles.Tag("SHAP"_tag);
            // The 10 bytes are number, width and height at two each and the length of the runs at
            // four.
            tiles.U32Be(static_cast<std::uint32_t>(shape.runs.size() + 10));
            tiles.U16Be(static_cast<std::uint32_t>(bank + tile));
            tiles.U16Be(static_cast<std::uint32_t>(shape.width));
            tiles.U16Be(static_cast<std::uint32_t>(shape.height));
            tiles.U32Be(static_cast<std::uint32_t>(shape.runs.size()));
            tiles.Put(AsBytes(shape));
            ++chunks;
        }
    }
    ByteWriter out;
    out.Tag("KIFF"_tag);
    // A placeholder for the total length, patched at offset 4 once everything is written. The
    // total leaves out the first 8 bytes, which are the tag and the length itself.
    out.U32Be(0);
    out.Tag("PVXK"_tag);
    out.Tag("INFO"_tag);
    out.U32Be(kInfoLength);
    out.Tag("NIW_"_tag);
    out.Zeros(90);
    // Tag, zeros and text must add up to kInfoLength: 4 + 90 + 20 = 114.
    out.Text("winKIVRA", kInfoLength - 94);
    out.Tag("TILE"_tag);
    // The two extra bytes are the number of parts.
    out.U32Be(static_cast<std::uint32_t>(tiles.Size() + 2));
    out.U16Be(chunks);
    out.Put(tiles.Data());
    out.PatchU32Be(4, static_cast<std::uint32_t>(out.Size() - 8));
    return out.Release();
}

bool cEditableTileSet::mReadFromKIFFFile(platform::Path const& file) {
    auto const bytes = platform::ReadFile(file);
    if (!bytes) return false;
    ByteReader in(*bytes);
    if (in.Tag() != "KIFF"_tag) return false;
    ByteReader form(in.Take(in.U32Be()));
    if (form.Tag() != "PVXK"_tag) return false;

    // Starting from a copy keeps the pictures that the file doesn't mention. Names are cleared
    // instead, so an object without a NAME part ends up without a name of its own.
    auto const fresh = std::make_unique<cEditableTileSet>(*this);
    fresh->names_.fill(std::nullopt);
    auto const readShape = [&](ByteReader shapeIn) {
        int const number = shapeIn.U16Be();
        Shape shape;
        shape.width = shapeIn.U16Be();
        shape.height = shapeIn.U16Be();
        shape.runs = AsRuns(shapeIn.Take(shapeIn.U32Be()));
        // A number beyond the slots is passed over, though its picture must still be sound for the
        // file to be accepted.
        if (number < kShapeSlots) fresh->SetShape(number, shape);
        return shapeIn.Ok() && IsUsable(shape);
    };
    auto const readName = [&](ByteReader nameIn) {
        // An object that isn't found gives -1. The name is read all the same, so that a part cut
        // short is still noticed.
        int const object = mShapeNumToEditableNum(nameIn.U16Be());
        std::string const name = nameIn.Text(nameIn.U16Be());
        if (object >= 0) fresh->mNameATile(object, name);
        return nameIn.Ok();
    };
    while (form.Left() > 0) {
        auto const tag = form.Tag();
        ByteReader chunk(form.Take(form.U32Be()));
        if (!form.Ok()) return false;
        // Take has already moved past the chunk, so skipping it needs nothing more. Parts of other
        // kinds inside TILE are passed over in the same way.
        if (tag != "TILE"_tag) continue;
        for (int left = chunk.U16Be(); left > 0; --left) {
            auto const kind = chunk.Tag();
            ByteReader const part(chunk.Take(chunk.U32Be()));
            bool const isSound = kind == "SHAP"_tag   ? readShape(part)
                                 : kind == "NAME"_tag ? readName(part)
                                                      : true;
            if (!chunk.Ok() || !isSound) return false;
        }
    }
    *this = std::move(*fresh);
    file_ = file;
    return true;
}

// Reads one large picture for each object into a copy of the set, which replaces the current one
// only when all have succeeded. Two offsets from the header, at bytes 12 and 28, lead to the
// pictures and to their index.
bool cEditableTileSet::mReadFromDOSFile(platform::Path const& file, Progress const& step) {
    auto const bytes = platform::ReadFile(file);
    if (!bytes) return false;
    ByteReader header(*bytes);
    header.Skip(12);
    std::size_t const base = header.U32Le();
    header.Skip(12);
    std::size_t const index = header.U32Le();
    if (!header.Ok()) return false;

    auto const fresh = std::make_unique<cEditableTileSet>(*this);
    for (int object = 0; object < kObjectCount; ++object) {
        if (step) step();
        int const slot = fresh->SlotOf(object);
        ByteReader entry(*bytes);
        // Index entries are 8 bytes each, with the offset, height and width in the first six.
        entry.Skip(index + 8 * static_cast<std::size_t>(kLargeShapes + G_tiles()[object].tile));
        std::size_t const offset = base + entry.U32Le();
        int const height = entry.U8(), width = entry.U8();
        // An offset equal to the file's size still gives a valid, empty span. Anything beyond that
        // must be refused before subspan is called.
        if (!entry.Ok() || offset > bytes->size()) return false;
        // The entry's length isn't known here, so the decoder gets the rest of the file and stops
        // at the first code that it doesn't know.
        fresh->shapes_[slot] = mTranslateTileFromDOS(std::span(*bytes).subspan(offset), height, width);
        if (!IsUsable(fresh->shapes_[slot])) return false;
    }
    // Must come after the loop, when all the large pictures are in place.
    fresh->mBuildSmallMedTiles(step);
    *this = std::move(*fresh);
    file_ = file;
    return true;
}

}  // namespace winkivra
