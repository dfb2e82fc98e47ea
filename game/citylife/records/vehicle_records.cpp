/*
 * Owns the helicopters' records and the models of their parts, and links the parts to the city's
 * cells. SetUpVehicleRecords makes the models, on which PutIntoCity depends. While a vehicle is in
 * the city its tile must not change: it is taken out, changed and put back. The number in a part's
 * owner leads from a hit part back to its record.
 */
#include "game/citylife/records/vehicle_records.h"

#include <algorithm>

#include "game/base/fatal.h"
#include "game/base/language.h"
#include "game/engine/models/object_shape.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"
#include "game/world/world_settings.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kPartModel = 511;
constexpr int kRopeVertices = 20, kRopeColour = 120;
constexpr int kDestroyed = 16;  // an effect

std::array<VehicleRecord, kVehicleRecords> records;
int current = 0;

// Each part has a model of its own: what hides one must not hide the debris that looks the same.
ObjectPtr MakePart(int part) {
    if (part != VehicleRecord::kRope) {
        VRObject const* const model = FindObject(kPartModel);
        // Without the model the part has no object, and PutIntoCity then leaves the whole vehicle
        // out. A missing rope is fatal instead.
        return model ? CloneObject(*model) : nullptr;
    }
    ObjectPtr rope = CreateLineStripObject(kRopeVertices, kRopeColour, 4_fx);
    if (!rope) FatalAppError(LocalText(text::kNoRope));
    return rope;
}

void SetUpVehicleRecord(int number) {
    VehicleRecord& record = records[number];
    record.type = number;
    record.counter = 0;
    for (int part = 0; part < VehicleRecord::kParts; ++part) {
        CellItem& item = record.parts[part];
        // Clears the old pointer to a model before the model itself is replaced below.
        item = {};
        item.owner = static_cast<std::int16_t>(number);
        item.flags = part == VehicleRecord::kBody ? 1 | MoverFlag::kTenParts : 1 | MoverFlag::kUntouchable;
        record.models[part] = MakePart(part);
        // The record owns the model; the cell item only points to it.
        item.object = record.models[part].get();
        if (!item.object) continue;
        SetObjectState(*item.object, ObjectState::OwnMatrix);
        // Only the body is seen. The others keep their places behind it.
        SetObjectState(*item.object, part == VehicleRecord::kBody ? ObjectState::Show : ObjectState::Hide);
        item.radius = part == VehicleRecord::kRope ? 2_fx : item.object->radius;
        if (part == VehicleRecord::kBody) item.top = GetObjectTop(*item.object);
    }
}

// With a unit of 50, kind 0 costs 12, kinds 3, 6 and 9 cost 200, kinds 7, 12 and 19 cost 50, and
// kind 15 costs 6. Other effects cost nothing.
int FuelLost(int effectKind) {
    int const unit = FuelDamageUnit();
    switch (effectKind) {
        case 0:
            return unit >> 2;
        case 3:
        case 6:
        case 9:
            return 4 * unit;
        case 7:
        case 12:
        case 19:
            return unit;
        case 15:
            return unit / 8;
        default:
            return 0;
    }
}

}  // namespace

VehicleRecord& GetVehicleRecord(int number) {
    return records[number];
}

VehicleRecord& CurrentVehicleRecord() {
    return records[current];
}

void SelectVehicleRecord(int number) {
    current = number;
}

void SetUpVehicleRecords() {
    for (int number = 0; number < kVehicleRecords; ++number) SetUpVehicleRecord(number);
}

void FreeVehicleRecords() {
    // The parts must leave their cells while their objects still exist. Then the pointers are
    // cleared before the models they point to are freed.
    ClearVehicleRecordSlots();
    for (VehicleRecord& record : records) {
        for (CellItem& part : record.parts) part.object = nullptr;
        for (ObjectPtr& model : record.models) model.reset();
    }
}

void PutIntoCity(VehicleRecord& record) {
    // It is all or nothing: a single part without an object keeps the vehicle out of the city.
    if (!std::ranges::all_of(record.parts, &CellItem::object)) return;
    CellItem& body = record.parts[VehicleRecord::kBody];
    for (CellItem& part : record.parts)
        if (&part != &body) LinkObjectToCell(record.tile, part);
    // The body is linked after the nine others, which puts them behind it.
    LinkObjectToCell(record.tile, body);
}

void TakeOutOfCity(VehicleRecord& record) {
    // Looks in the cell of the record's present tile, so it must run before that tile is changed.
    for (CellItem& part : record.parts) UnlinkObjectFromCell(record.tile, part);
}

void ClearVehicleRecordSlots() {
    for (VehicleRecord& record : records) {
        TakeOutOfCity(record);
        record.slungLoad.reset();
    }
}

void DamageVehicleRecordFuel(int effectKind, CellItem const& part) {
    VehicleRecord& record = records[part.owner];
    // Destruction counts even in a city that spares fuel; the setting only holds off ordinary
    // losses.
    if (effectKind == kDestroyed) {
        record.fuel = -1;
    } else if (!CitySettings().sparesFuel) {
        record.fuel -= FuelLost(effectKind);
    }
}

}  // namespace tarmavox
