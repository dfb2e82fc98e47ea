/*
 * Converts a car's body, skin and spec row to the words of a server event and back, and finds the
 * look a car has for others. Each record puts the driver's id in the first word and its own value
 * behind it, so a ToEvent and its From must change together.
 */
#include "game/vehicles/car/car_look.h"

#include "game/base/bytes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr std::size_t kSkinFieldSize = 9 * 4;  // all words behind the driver's

}  // namespace

CarLook LookOf(IVehicle const& vehicle) {
    // The driver's last report goes before whatever the local model shows.
    if (auto const* const other = dynamic_cast<CNetworkDriver const*>(vehicle.GetDriver()))
        return other->Look();
    CCarModel const* const model = vehicle.GetModel();
    return model ? CarLook{model->ModelId(), model->SkinName()} : CarLook{};
}

ServerEvent BodyReport::ToEvent() const {
    return {.kind = EventKind::kVehicleModel,
            .data = {static_cast<std::uint32_t>(driverId), static_cast<std::uint32_t>(modelId)}};
}

BodyReport BodyReport::From(ServerEvent const& event) {
    return {static_cast<int>(event.data[0]), static_cast<int>(event.data[1])};
}

ServerEvent SpecChoice::ToEvent() const {
    return {.kind = EventKind::kApplyVehicleSpec,
            .data = {static_cast<std::uint32_t>(driverId), static_cast<std::uint32_t>(row)}};
}

std::optional<SpecChoice> SpecChoice::From(ServerEvent const& event) {
    SpecChoice const choice{static_cast<int>(event.data[0]), event.data[1]};
    // The row comes from an event, so it is checked here before it can serve as an index.
    return choice.row < NumberedVehicleSpecs().size() ? std::optional(choice) : std::nullopt;
}

std::optional<ServerEvent> SkinReport::ToEvent() const {
    // A name of 35 characters still leaves one byte of the 36 free.
    if (name.size() >= kSkinFieldSize) return std::nullopt;
    ByteWriter out;
    out.U32Le(static_cast<std::uint32_t>(driverId));
    out.Text(name, kSkinFieldSize);
    ServerEvent event{.kind = EventKind::kVehicleSkin};
    ByteReader in(out.Data());
    // The bytes are packed into words in little-endian order, and From unpacks them in the same
    // order, so the text survives on any machine.
    for (std::uint32_t& word : event.data) word = in.U32Le();
    return event;
}

SkinReport SkinReport::From(ServerEvent const& event) {
    ByteWriter field;
    for (std::uint32_t const word : std::span(event.data).subspan(1)) field.U32Le(word);
    return {static_cast<int>(event.data[0]), ByteReader(field.Data()).Text(kSkinFieldSize - 1)};
}

}  // namespace tarmavox
