#include "game/net/session/session_city.h"

#include "game/base/directories.h"
#include "game/base/format_text.h"
#include "game/base/unique_id.h"
#include "game/formats/lzari.h"
#include "game/world/city_import.h"

namespace tarmavox {
namespace {

constexpr std::size_t kLargestCity = 4 << 20;

std::filesystem::path PlaceAmongCities(SessionInfo const& info) {
    auto const [plain, signedName] = NamesOfHostsCity(info.cityName, info.citySignature);
    std::error_code ignored;
    bool const taken = std::filesystem::exists(GetPath(DirCities, plain), ignored);
    return GetSavePath(DirCities, taken ? signedName : plain);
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

std::optional<std::filesystem::path> StoreReceivedCity(std::span<const std::byte> packed,
                                                       SessionInfo const& info) {
    auto const expanded = LzariExpand(packed, sizeof(std::uint32_t) + kLargestCity);
    if (!expanded || !platform::IsPlainFileName(info.cityName)) return std::nullopt;
    ByteReader in(*expanded);
    auto const city = in.Take(in.U32Le());
    if (!in.Ok() || in.Left() != 0 || ComputeSignature(city) != info.citySignature || !ReadAnyCity(city, ""))
        return std::nullopt;
    for (std::filesystem::path const& place : {PlaceAmongCities(info), TemporaryPlace()})
        if (!place.empty() && platform::WriteFile(place, city)) return place;
    return std::nullopt;
}

}  // namespace tarmavox
