// The city's helicopters in a saved game: nine chunks, each a record and then its ten parts.
#include <algorithm>

#include "game/citylife/follow_camera.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/formats/kiff.h"

namespace tarmavox {

namespace {

// The fields before the parts take 828 bytes, which leaves 100 for each of the ten parts. Every
// read or skip in Restore must keep to this layout, or all that follows it shifts.
constexpr std::size_t kChunkSize = 1828;
constexpr int kCarriesLoad = 5;  // a state of the record
constexpr int kLoads = 20;
constexpr std::uint32_t kIsCurrent = 1;

PassengerSeats ReadSeats(ByteReader& in) {
    PassengerSeats read;
    in.Skip(4);
    read.changed = true;
    // Clamping to 0 to 16 keeps a damaged count within the array of seats.
    read.capacity = std::clamp<std::int32_t>(in.I32Le(), 0, read.seats.size());
    read.occupied = std::clamp<std::int32_t>(in.I32Le(), 0, read.seats.size());
    read.columns = std::clamp<std::int32_t>(in.I32Le(), 0, read.seats.size());
    in.Skip(12);  // the last of them counts the occupied seats again
    for (PassengerSeat& seat : read.seats) {
        for (std::int32_t* const word :
             {&seat.kind, &seat.picture, &seat.detail, &seat.person, &seat.displaySlot})
            *word = in.I32Le();
    }
    return read;
}

// The part keeps its flags and owner, by which the city knows it.
void ReadPart(ByteReader& in, CellItem& part) {
    in.Skip(16);
    auto const fixed = [&] { return Fixed::FromRaw(in.I32Le()); };
    part.radius = fixed();
    part.top = fixed();
    for (Fixed* const side : {&part.position.x, &part.position.y, &part.position.z}) *side = fixed();
    for (auto& row : part.orientation.m)
        for (Fixed& entry : row) entry = fixed();
}

void Restore(int number, std::span<std::byte const> chunk) {
    ByteReader in(chunk);
    std::int32_t const type = in.I32Le();
    // Nothing has been changed yet, so a record with an unknown type stays as it is and remains in
    // the city.
    if (type < 0 || type >= kVehicleTypes) return;

    VehicleRecord& record = GetVehicleRecord(number);
    // This must come before the tile is read, because the parts are unlinked from the cell of the
    // old tile.
    TakeOutOfCity(record);
    auto flight = record.flight.begin();
    // Appends the next bytes to the record's flight data. The nine calls take 360 bytes together,
    // exactly the size of that array; nothing checks its end, so a longer or additional call needs
    // a larger array.
    auto const keep = [&](std::size_t count) { flight = std::ranges::copy(in.Take(count), flight).out; };
    auto const fixed = [&] { return Fixed::FromRaw(in.I32Le()); };

    record.type = type;
    std::int32_t const state = in.I32Le();
    std::uint32_t const flags = in.U32Le();
    keep(12);
    record.tile.x = in.I32Le();
    record.tile.y = in.I32Le();
    keep(128);
    in.Skip(48);  // addresses of its parts
    record.fuel = in.I32Le();
    keep(100);
    record.speed = fixed();
    keep(20);
    record.mode = in.I32Le();
    keep(12);
    record.groundHeight = fixed();
    record.exitHeight = fixed();
    keep(12);
    in.Skip(4);
    std::int32_t const load = in.I32Le();
    record.slungLoad.reset();
    // The number of the load counts only in the state of carrying one; otherwise the vehicle has
    // none.
    if (state == kCarriesLoad && load >= 0 && load < kLoads) record.slungLoad = load;
    keep(12);
    in.Skip(12);  // addresses in the rope
    keep(56);
    in.Skip(4);
    record.counter = in.I32Le();
    record.seats = ReadSeats(in);
    record.condition = fixed();
    keep(8);
    for (CellItem& part : record.parts) ReadPart(in, part);

    // By now the tile and the places of all parts are those of the saved game.
    PutIntoCity(record);
    if (flags & kIsCurrent) SelectVehicleRecord(number);
}

}  // namespace

bool LoadVehicleRecords(KIFF const& saved) {
    if (auto const mode = saved.Find("HCAM"_tag); mode && mode->size() >= 4)
        SetViewMode(ViewMode{ByteReader(*mode).I32Le()});
    int number = 0;
    for (KiffChunk const& chunk : saved.Chunks()) {
        if (chunk.id != "HELI"_tag) continue;
        if (chunk.data.size() < kChunkSize) return false;
        GetVehicleRecord(number).seats.changed = true;
        // The number counts all the chunks, including those of vehicles the player doesn't own,
        // and is also the bit in the equipment. With equipment 5, records 0 and 2 are restored.
        // The campaign must therefore be loaded first.
        if (CurrentCampaign().player.equipment >> number & 1) Restore(number, chunk.data);
        if (++number == kVehicleRecords) return true;
    }
    // There were fewer than nine chunks. Those already restored stay restored, as they do after a
    // chunk that is too short.
    return false;
}

}  // namespace tarmavox
