/*
 * Turns the bytes of a city file into CityGrids and back. WalkForm checks the frame and passes
 * each section on; the table kSections then says which member it fills and whether it is packed,
 * and the same table drives the writing. The name has its own code on both sides. Reading ends
 * with values that no section brings, while writing takes the grids as they stand.
 */
#include "game/formats/city_file.h"

#include <algorithm>

#include "game/formats/city_values.h"
#include "game/formats/run_length.h"

namespace tarmavox {
namespace {

constexpr std::size_t kSectionHeader = 8;
constexpr std::size_t kNameField = 32;  // a length byte, which is always 31, and up to 31 characters

// Values of the file, most significant byte first, in the order of the city's records.
void Read(ByteReader& in, std::uint8_t& value) {
    value = in.U8();
}
void Read(ByteReader& in, std::uint16_t& value) {
    value = in.U16Be();
}
void Read(ByteReader& in, std::uint32_t& value) {
    value = in.U32Be();
}
void Read(ByteReader& in, std::int32_t& value) {
    value = in.I32Be();
}
void Write(ByteWriter& out, std::uint8_t value) {
    out.U8(value);
}
void Write(ByteWriter& out, std::uint16_t value) {
    out.U16Be(value);
}
void Write(ByteWriter& out, std::uint32_t value) {
    out.U32Be(value);
}
void Write(ByteWriter& out, std::int32_t value) {
    // The cast keeps the bits, so -1 goes out as four bytes of FF and comes back as -1.
    out.U32Be(static_cast<std::uint32_t>(value));
}

// Declared ahead of the array templates, which call these for the elements of MicroRecord. Their
// bodies in turn need the templates for a record's two arrays, so neither can simply come first.
void Read(ByteReader& in, MicroRecordEntry& record);
void Write(ByteWriter& out, MicroRecordEntry const& record);

// A map is an array of arrays, so this calls itself until it gets down to single values. The file
// therefore holds all y of x = 0, then all y of x = 1.
template <typename Value, std::size_t kCount>
void Read(ByteReader& in, std::array<Value, kCount>& values) {
    for (Value& value : values) Read(in, value);
}
template <typename Value, std::size_t kCount>
void Write(ByteWriter& out, std::array<Value, kCount> const& values) {
    for (Value const& value : values) Write(out, value);
}

void Read(ByteReader& in, MicroRecordEntry& record) {
    Read(in, record.bytes);
    Read(in, record.words);
}
void Write(ByteWriter& out, MicroRecordEntry const& record) {
    Write(out, record.bytes);
    Write(out, record.words);
}

struct Section {
    Tag tag;
    bool packed;
    std::size_t size;  // of its data, unpacked
    void (*read)(ByteReader& in, CityGrids& city);
    void (*write)(ByteWriter& out, CityGrids const& city);
};

// sizeof stands for the length in the file, so a member's type must have no padding. A
// MicroRecordEntry has 2 bytes and 3 words, 8 bytes in all, which makes 1200 for the 150 records.
template <auto kField>
constexpr Section Of(Tag tag, bool packed = true) {
    return {tag, packed, sizeof(CityGrids{}.*kField),
            [](ByteReader& in, CityGrids& city) { Read(in, city.*kField); },
            [](ByteWriter& out, CityGrids const& city) { Write(out, city.*kField); }};
}

// All but the name, in the order in which they are written.
constexpr Section kSections[] = {
    Of<&CityGrids::MiscInfo>("MISC"_tag),    Of<&CityGrids::AltMap>("ALTM"_tag, false),
    Of<&CityGrids::TerrainMap>("XTER"_tag),  Of<&CityGrids::BuildMap>("XBLD"_tag),
    Of<&CityGrids::ZoneMap>("XZON"_tag),     Of<&CityGrids::UnderMap>("XUND"_tag),
    Of<&CityGrids::TextMap>("XTXT"_tag),     Of<&CityGrids::LabelArray>("XLAB"_tag),
    Of<&CityGrids::MicroRecord>("XMIC"_tag), Of<&CityGrids::ThingList>("XTHG"_tag),
    Of<&CityGrids::BitsMap>("XBIT"_tag),     Of<&CityGrids::TrafficMap>("XTRF"_tag),
    Of<&CityGrids::PolluteMap>("XPLT"_tag),  Of<&CityGrids::ValueMap>("XVAL"_tag),
    Of<&CityGrids::CrimeMap>("XCRM"_tag),    Of<&CityGrids::PoliceMap>("XPLC"_tag),
    Of<&CityGrids::FireMap>("XFIR"_tag),     Of<&CityGrids::PopMap>("XPOP"_tag),
    Of<&CityGrids::ROGMap>("XROG"_tag),      Of<&CityGrids::GraphData>("XGRP"_tag),
};

// Walks the sections of a form and gives each to `visit` until that finds a fault.
template <typename Visit>
CityFault WalkForm(std::span<const std::byte> bytes, Visit visit) {
    ByteReader in(bytes);
    if (in.Tag() != "FORM"_tag) return CityFault::kNoForm;
    std::uint64_t const formLength = in.U32Be();
    if (in.Tag() != "PVDH"_tag) return CityFault::kOtherForm;
    // Counts what formLength counts, beginning with the 4 bytes of the second tag. With 64 bits, a
    // huge section length can't wrap the sum back below formLength.
    std::uint64_t total = 4;
    do {
        Tag const tag = in.Tag();
        std::uint32_t const length = in.U32Be();
        auto const data = in.Take(length);
        if (!in.Ok()) return CityFault::kBadLength;
        if (CityFault const fault = visit(tag, data); fault != CityFault::kNone) return fault;
        // A form with just a name of 32 bytes comes to 4 + 8 + 32 = 44. An odd length adds no
        // filler: the next tag follows the data at once.
        total += kSectionHeader + length;
    } while (total < formLength);
    return total == formLength ? CityFault::kNone : CityFault::kBadLength;
}

CityFault ReadSection(Section const& section, std::span<const std::byte> data, CityGrids& city) {
    Bytes unpacked(section.size);
    if (section.packed) {
        if (!UnpackRuns(data, unpacked)) return CityFault::kBadPacking;
    } else {
        // Plain data may be shorter than the member but not longer, or the copy would run past the
        // buffer. The read below takes the full size either way.
        if (data.size() > unpacked.size()) return CityFault::kBadLength;
        std::ranges::copy(data, unpacked.begin());
    }
    ByteReader in(unpacked);
    section.read(in, city);
    return CityFault::kNone;
}

std::string ReadName(std::span<const std::byte> data) {
    ByteReader in(data);
    // A length byte of 200 is cut to 31, and a section that ends sooner cuts it further.
    std::size_t const length = std::min<std::size_t>(in.U8(), kNameField - 1);
    return in.Text(std::min(length, in.Left()));
}

}  // namespace

bool IsCityImage(std::span<const std::byte> bytes) {
    return WalkForm(bytes, [](Tag, auto) { return CityFault::kNone; }) == CityFault::kNone;
}

CityReading ReadCity(std::span<const std::byte> bytes, std::string_view fallbackName) {
    auto city = std::make_unique<CityGrids>();
    CityFault const fault = WalkForm(bytes, [&](Tag tag, std::span<const std::byte> data) {
        if (tag == "CNAM"_tag) {
            city->CityStr = ReadName(data);
            return data.size() <= kNameField ? CityFault::kNone : CityFault::kBadLength;
        }
        auto const section = std::ranges::find(kSections, tag, &Section::tag);
        // A section with an unknown tag is passed over and doesn't make the file faulty.
        if (section == std::end(kSections)) return CityFault::kNone;
        CityFault const found = ReadSection(*section, data, *city);
        bool const otherFormat = tag == "MISC"_tag && city->MiscInfo[kMiscFormat] != kCityFormat;
        // A fault in the section itself goes first: when MISC can't be unpacked, MiscInfo hasn't
        // been filled from it and its format says nothing.
        return found == CityFault::kNone && otherFormat ? CityFault::kOtherFormat : found;
    });
    // Taken while the city still exists, because a reading with the fault kOtherFormat has no city
    // but reports this number. It is 0 if the walk ended before MISC was read.
    std::uint32_t const format = city->MiscInfo[kMiscFormat];
    if (fault != CityFault::kNone) return {nullptr, fault, format};
    if (city->CityStr.empty()) city->CityStr = fallbackName.substr(0, kNameField);
    TidyLabels(*city);
    ComputeGraphMax(*city);
    return {std::move(city), fault, format};
}

Bytes WriteCityImage(CityGrids const& city) {
    ByteWriter out;
    auto const writeSection = [&](Tag tag, std::span<const std::byte> data) {
        out.Tag(tag);
        out.U32Be(static_cast<std::uint32_t>(data.size()));
        out.Put(data);
    };
    out.Tag("FORM"_tag);
    std::size_t const lengthAt = out.Size();
    // Holds the place of the form's length, which is known only when all sections are written.
    out.U32Be(0);
    out.Tag("PVDH"_tag);

    ByteWriter name;
    name.U8(kNameField - 1);
    name.Put(std::as_bytes(std::span(city.CityStr)).first(std::min(city.CityStr.size(), kNameField - 1)));
    // Fills the field to its fixed 32 bytes: a name of 4 letters takes 1 + 4 and gets 27 zeros.
    // The limit of 31 above keeps this difference from going below zero.
    name.Zeros(kNameField - name.Size());
    writeSection("CNAM"_tag, name.Data());

    for (Section const& section : kSections) {
        // Each section is first built by itself, since its length stands before its data and
        // depends on the packing.
        ByteWriter data;
        section.write(data, city);
        writeSection(section.tag, section.packed ? PackRuns(data.Data()) : data.Data());
    }
    // Leaves out the first tag and the length field itself, so that it matches the total in
    // WalkForm. With lengthAt at 4, an image of 100 bytes gets 92.
    out.PatchU32Be(lengthAt, static_cast<std::uint32_t>(out.Size() - lengthAt - 4));
    return out.Release();
}

}  // namespace tarmavox
