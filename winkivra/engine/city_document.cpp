/*
 * Keeps track of which city is open, which file it belongs to and whether it needs saving. Opening
 * and starting anew both pass through Read, and both ways of saving end in Write. The flags and
 * the path change only after the reading or writing has succeeded, so a failure leaves the present
 * city with its file.
 */
#include "winkivra/engine/city_document.h"

#include "game/base/letters.h"

namespace winkivra {

bool CityDocument::MaySetAside() {
    // Read empties asSaved_, so a city that was just opened counts as unsaved until Write has
    // stored its image.
    if (!mReadyToDraw || asSaved_ == WriteCityImage(city_)) return true;
    switch (dialogs_.AskToSaveCity()) {
        case CityDialogs::Answer::kYes:
            return SaveCity();
        case CityDialogs::Answer::kNo:
            return true;
        default:
            return false;
    }
}

bool CityDocument::LoadCity() {
    if (!MaySetAside()) return false;
    auto const file = dialogs_.ChooseFileToOpen(mCityFolder);
    return file && OpenFile(*file);
}

bool CityDocument::Read(platform::Path const& file) {
    if (auto const failure = DoLoad(city_, file, mMayorName)) {
        dialogs_.ShowNotLoaded(file, *failure);
        return false;
    }
    mReadyToDraw = true;
    asSaved_.clear();
    return true;
}

// Doesn't ask about the present city; LoadCity has called MaySetAside by then, and other callers
// must do so themselves.
bool CityDocument::OpenFile(platform::Path const& file) {
    if (!Read(file)) return false;
    mCityPath = file;
    mCityFolder = file.parent_path();
    mNewCity = false;
    dialogs_.CityChanged();
    return true;
}

bool CityDocument::StartNewCity(platform::Path const& blankCity) {
    if (!MaySetAside() || !Read(blankCity)) return false;
    StartCleanGame(city_);
    for (auto& row : city_.BitsMap) {
        for (std::uint8_t& bits : row) bits &= ~kCityGamesFlag;
    }
    // Without a path, the first SaveCity turns into SaveCityAs, which asks for the details of a
    // new city.
    mCityPath.clear();
    mNewCity = true;
    dialogs_.CityChanged();
    return true;
}

bool CityDocument::SaveCity() {
    if (!mReadyToDraw) return false;
    return mCityPath.empty() || !dialogs_.MayWrite(mCityPath) ? SaveCityAs() : Write(mCityPath, false);
}

bool CityDocument::SaveCityAs() {
    if (!mReadyToDraw) return false;
    // Comes before the file dialog, since the name suggested there is made from the city's name.
    mGetNewCityStuff();
    auto const file = dialogs_.ChooseFileToSave(mCityFolder, MakeCityName(city_.CityStr));
    return file && Write(CheckExtension(*file, "pvx"), true);
}

void CityDocument::mGetNewCityStuff() {
    if (mNewCity) SetNewCityDetails(city_, dialogs_.AskNewCityDetails());
}

bool CityDocument::Write(platform::Path const& file, bool hasNewName) {
    if (!SaveCityToFile(city_, file, mMayorName, zoomLevel)) {
        dialogs_.ShowNotSaved();
        return false;
    }
    mCityPath = file;
    // Taken after the saving, which itself changes values in the city; an earlier image would make
    // the saved city look changed.
    asSaved_ = WriteCityImage(city_);
    dialogs_.ShowSaved(file, hasNewName);
    return true;
}

// "Port Arthur" gives "PortArth.pvx". A name without any plain letter or digit gives
// "NewCity.pvx".
std::string MakeCityName(std::string_view cityName) {
    std::string name;
    for (char const c : cityName) {
        bool const fits = IsBetween(c, '0', '9') || IsBetween(c, 'A', 'Z') || IsBetween(c, 'a', 'z');
        if (fits && name.size() < 8) name += c;
    }
    return (name.empty() ? "NewCity" : name) + ".pvx";
}

platform::Path CheckExtension(platform::Path const& file, std::string_view extension) {
    bool const hasIt = tarmavox::SameIgnoringCase(file.extension().string(), "." + std::string(extension));
    // Adds to the name and replaces nothing: "a.txt" becomes "a.txt.pvx", while "A.PVX" stays.
    return hasIt ? file : platform::Path(file.string() + "." + std::string(extension));
}

}  // namespace winkivra
