/*
 * Holds the car that the factory builds and changes it part by part. Frames are numbered by their
 * row in kFrameRows, and Frame finds that number again from the fitted body. Each change sets
 * changed_, which a successful Save clears. Save and Load work on a separate car first, so car_ is
 * overwritten only after the file work has succeeded.
 */
#include "game/screens/factory/car_design.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/career/car_file.h"
#include "game/career/car_service.h"
#include "game/screens/garage/trading.h"
#include "game/vehicles/car/body_models.h"

namespace tarmavox {
namespace {

struct FrameRow {
    int model;
    char const* skins;
};
constexpr FrameRow kFrameRows[CarDesign::kFrames] = {{419, "compact\\*.bmp"},
                                                     {421, "sedan\\*.bmp"},
                                                     {422, "van\\*.bmp"},
                                                     {418, "sport\\*.bmp"},
                                                     {420, "race\\*.bmp"}};

// Draws plates until one has no car file yet.
std::string UnusedPlate() {
    std::string plate = MakeLicencePlate();
    while (HasCarFile(plate)) plate = MakeLicencePlate();
    return plate;
}

}  // namespace

CarDesign::CarDesign() {
    ResetCar(0);
    // ResetCar marks the car as changed, so the flag is cleared after it.
    changed_ = false;
}

// Model 422, for example, stands in the third row and gives 2.
int CarDesign::Frame() const {
    return static_cast<int>(std::ranges::find(kFrameRows, GetBodyModelId(car_.frame.id), &FrameRow::model) -
                            kFrameRows);
}

void CarDesign::ResetCar(int frame) {
    car_ = {};
    // Clamping lets a caller step past either end: -1 gives the compact and 5 the race frame.
    SetFrame(car_, FindBodyItemByModel(kFrameRows[std::clamp(frame, 0, kFrames - 1)].model));
    car_.name = car_.plate = UnusedPlate();
    file_.clear();
    changed_ = true;
}

void CarDesign::NextSkin() {
    auto const skins = ListFiles(DirSkins, kFrameRows[Frame()].skins);
    // With skins A and B, the default paint leads to A, A to B, and B back to the empty name. A
    // worn skin that is no longer in the folder also leads to A, and an empty folder always gives
    // the default paint.
    auto const worn = std::ranges::find(skins, car_.skin, &FoundFile::name);
    auto const next = worn == skins.end() ? skins.begin() : worn + 1;
    car_.skin = next == skins.end() ? "" : next->name;
    changed_ = true;
}

bool CarDesign::CanOfferSelectedItem(UniqueId const& id) const {
    ItemRecord const* const item = Catalogue().FindItem(id);
    switch (item ? item->category : 0) {
        case kEngineItem:
        case kTiresItem:
        case kModItem:
            return !HasItem(car_, id);
        case kArmorItem:
            return !car_.armor.id;
        case kWeaponItem:
            return HasFreeMount(car_, *item);
        default:
            return false;
    }
}

void CarDesign::BuySelectedItem(UniqueId const& id) {
    if (!CanOfferSelectedItem(id)) return;
    ItemRecord const& item = *Catalogue().FindItem(id);
    UniqueId const old = PartReplacedBy(car_, item);
    // The player is asked only if the part to be replaced is in the catalogue. A refusal leaves
    // the car untouched.
    if (ItemRecord const* const given = Catalogue().FindItem(old);
        given && !AskToTrade(old, given->price, item))
        return;
    // An item that could not be added must not clear the mark of earlier changes.
    changed_ |= AddItem(car_, id);
}

void CarDesign::RemovePart(UniqueId const& id) {
    RemoveItem(car_, id);
    changed_ = true;
}

bool CarDesign::Save() {
    if (!CheckRoadworthy(car_)) return false;
    CCarConfig delivered = car_;
    delivered.name = delivered.plate;
    // Each save gives the car a new id, even when it was loaded from a file.
    delivered.carId = MakeUniqueId();
    FillTank(delivered);
    auto const file = SaveCarFile(delivered);
    if (!file) return false;
    car_ = std::move(delivered);
    file_ = *file;
    changed_ = false;
    return true;
}

bool CarDesign::Load(std::filesystem::path const& file) {
    auto loaded = ReadCarFile(file);
    if (!loaded) return false;
    car_ = std::move(*loaded);
    // The id is passed as a copy, since SetFrame works on the very car that holds it.
    SetFrame(car_, UniqueId(car_.frame.id));
    // A plate that cannot name a file is replaced, and the car then counts as changed.
    changed_ = !CanPlateNameFile(car_.plate);
    if (changed_) car_.plate = UnusedPlate();
    file_ = file;
    return true;
}

}  // namespace tarmavox
