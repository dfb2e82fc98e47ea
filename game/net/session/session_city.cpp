/*
 * Carries a city file from host to guest. PackCity puts the length before the bytes and compresses
 * both; StoreReceivedCity undoes this, checks the result against the announced session info, and
 * writes it under a free name or, failing that, into the temporary directory.
 */
#include "game/net/session/session_city.h"

#include "game/base/directories.h"
#include "game/base/format_text.h"
#include "game/base/unique_id.h"
#include "game/formats/lzari.h"
#include "game/world/city_import.h"
#include "platform/files.h"
#include "platform/text.h"

namespace tarmavox {
namespace {

// 4,194,304 bytes; a file of exactly this size still passes.
constexpr std::size_t kLargestCity = 4 << 20;

// "evening", "evening (from Ann)", "evening (from Ann 2)" ...
std::filesystem::path PlaceAmongCities(SessionInfo const& info, std::string host) {
    std::string name = NamesOfHostsCity(info.cityName, info.citySignature)[0];
    std::string const city = std::filesystem::path(name).stem().string();
    // The host's name becomes part of a file name, so letters that can't stand in one are dropped.
    // Spaces may stay.
    std::erase_if(host, [](char letter) {
        return !platform::IsPlainFileName({&letter, 1}) && letter != ' ';
    });
    std::error_code ignored;
    // The number first appears in the second round: with count 1 the name gets only the host, with
    // count 2 it ends in " 2)".
    for (int count = 1; std::filesystem::exists(GetPath(DirCities, name), ignored); ++count)
        name =
            city + " (from " + platform::ToUtf8(host) + (count > 1 ? FormatText(" %d", count) : "") + ").pvx";
    return GetSavePath(DirCities, name);
}

std::filesystem::path TemporaryPlace() {
    std::string name = "tarmavox";
    for (std::uint32_t const word : MakeUniqueId().words) name += FormatText("-%x", word);
    std::error_code ignored;
    return std::filesystem::temp_directory_path(ignored) / (name + ".pvx");
}

}  // namespace

std::optional<Bytes> PackCity(std::filesystem::path const& file) {
    auto const city = platform::ReadFile(file);
    if (!city || city->size() > kLargestCity) return std::nullopt;
    ByteWriter out;
    out.U32Le(static_cast<std::uint32_t>(city->size()));
    out.Put(*city);
    return LzariCompress(out.Data());
}

bool IsCityName(std::string_view name) {
    constexpr std::size_t kLongest =
        180;  // leaves room for the host's name, and for the ending while it is written
    return platform::IsPlainFileName(name) && !name.starts_with('.') && name.size() <= kLongest;
}

std::optional<std::filesystem::path> StoreReceivedCity(std::span<const std::byte> packed,
                                                       SessionInfo const& info, std::string const& hostName) {
    // The limit is the largest block that PackCity makes: 4 bytes of length and 4,194,304 of city.
    auto const expanded = LzariExpand(packed, sizeof(std::uint32_t) + kLargestCity);
    if (!expanded || !IsCityName(info.cityName)) return std::nullopt;
    ByteReader in(*expanded);
    auto const city = in.Take(in.U32Le());
    // The length must cover the rest exactly: 1004 expanded bytes have to begin with the number
    // 1000. The signature is compared before the city is parsed.
    if (!in.Ok() || in.Left() != 0 || ComputeSignature(city) != info.citySignature || !ReadAnyCity(city, ""))
        return std::nullopt;
    // The second place is tried only when the first can't be written.
    for (std::filesystem::path const& place : {PlaceAmongCities(info, hostName), TemporaryPlace()})
        if (!place.empty() && platform::WriteFile(place, city)) return place;
    return std::nullopt;
}

}  // namespace tarmavox
