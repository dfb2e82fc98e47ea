/*
 * Stores cars for sale as single files named after their licence plates. SaveCarFile asks the
 * player before it replaces a car, then WriteCarFile picks the folder and lets WriteCarRecord fill
 * the file. ReadCarFile goes the other way through ReadCarRecord and checks the file and the car's
 * frame around it. Shipped cars are told from the player's by folder alone, and both writing and
 * deleting rely on that test.
 */
#include "game/career/car_file.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/base/random.h"
#include "game/career/career_file.h"
#include "game/catalogue/item_catalogue.h"
#include "game/display/boxes.h"
#include "platform/text.h"
#include "texts/game/garage.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

constexpr KiffHeader kHeader{"TMSC"_tag, "TCAR"_tag, 100};
constexpr std::size_t kLongestPlate = 32;

std::string FileNameOf(std::string_view plate) {
    return platform::ToUtf8(plate) + ".car";
}

}  // namespace

std::optional<CCarConfig> ReadCarFile(std::filesystem::path const& path) {
    auto const file = KIFF::Open(path);
    if (!file || file->Header().type != kHeader.type || !file->IsComplete()) return std::nullopt;
    ChunkRun chunks = file->Chunks();
    if (chunks.empty() || chunks.front().id != "CAR "_tag) return std::nullopt;
    // ReadCarRecord starts behind the "CAR " chunk, so that one is taken off here.
    chunks = chunks.subspan(1);
    auto car = ReadCarRecord(chunks);
    ItemRecord const* const frame = car ? Catalogue().FindItem(car->frame.id) : nullptr;
    return frame && frame->category == kBodyItem ? car : std::nullopt;
}

std::optional<std::filesystem::path> WriteCarFile(CCarConfig const& car) {
    if (!CanPlateNameFile(car.plate)) return std::nullopt;
    std::filesystem::path file = GetPath(DirNewCars, FileNameOf(car.plate));
    // A path outside the save folder counts as a shipped car, so the new file goes to the save
    // folder and the shipped one stays.
    if (IsShippedCarFile(file)) file = GetSavePath(DirNewCars, FileNameOf(car.plate));
    KiffWriter out(kHeader);
    WriteCarRecord(car, out);
    return out.Save(file) ? std::optional(file) : std::nullopt;
}

std::optional<std::filesystem::path> SaveCarFile(CCarConfig const& car) {
    if (HasCarFile(car.plate) && RunMessageBoxById(kNoticeBox, text::kReplaceCar, kYes | kNo) != kYes)
        return std::nullopt;
    auto const file = WriteCarFile(car);
    RunMessageBoxById(kNoticeBox, file ? text::kCarDelivered : text::kWriteError, kOk);
    return file;
}

bool DeleteCarFile(std::filesystem::path const& file) {
    std::error_code error;
    return !IsShippedCarFile(file) && std::filesystem::remove(file, error);
}

bool IsShippedCarFile(std::filesystem::path const& file) {
    // Only the folders are compared, so the file name given here has no effect.
    return file.parent_path() != GetSavePath(DirNewCars, "any.car").parent_path();
}

std::string MakeLicencePlate() {
    auto const oneOf = [](char first, int count) {
        // Counts up from the first character: '1' with 3 gives '1', '2' or '3'.
        return static_cast<char>(first + GameRandom().Next() % count);
    };
    return {oneOf('1', 3),  oneOf('A', 26), oneOf('A', 26), oneOf('A', 26),
            oneOf('0', 10), oneOf('0', 10), oneOf('0', 10)};
}

bool CanPlateNameFile(std::string_view plate) {
    // Unsigned, because bytes above 127 in UTF-8 text would be negative in a signed char and pass
    // for control characters.
    auto const isControl = [](unsigned char c) { return c < ' '; };
    return plate.size() <= kLongestPlate && platform::IsPlainFileName(plate) &&
           std::ranges::none_of(plate, isControl);
}

bool HasCarFile(std::string_view plate) {
    std::error_code error;
    return CanPlateNameFile(plate) && std::filesystem::exists(GetPath(DirNewCars, FileNameOf(plate)), error);
}

}  // namespace tarmavox
