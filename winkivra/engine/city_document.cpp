#include "winkivra/engine/city_document.h"

#include "game/base/letters.h"

namespace winkivra {

bool CityDocument::MaySetAside() {
    if (!isOpen_) return true;
    switch (dialogs_.AskToSaveCity()) {
        case CityDialogs::Answer::kYes:
            return SaveCity();
        case CityDialogs::Answer::kNo:
            return true;
        default:
            return false;
    }
}

void CityDocument::LoadCity() {
    if (!MaySetAside()) return;
    if (auto const file = dialogs_.ChooseFileToOpen(folder)) OpenFile(*file);
}

bool CityDocument::OpenFile(platform::Path const& file) {
    std::string const problem = DoLoad(city_, file, mayorName);
    if (!problem.empty()) {
        dialogs_.ShowError(problem);
        return false;
    }
    file_ = file;
    folder = file.parent_path();
    isOpen_ = true;
    isNew_ = false;
    dialogs_.CityChanged();
    return true;
}

bool CityDocument::StartNewCity(platform::Path const& blankCity) {
    if (!MaySetAside()) return false;
    platform::Path const folderBefore = folder;
    if (!OpenFile(blankCity)) return false;
    StartCleanGame(city_);
    folder = folderBefore;
    file_.clear();
    isNew_ = true;
    dialogs_.CityChanged();
    return true;
}

bool CityDocument::SaveCity() {
    if (!isOpen_) return false;
    return file_.empty() ? SaveCityAs() : Write(file_);
}

bool CityDocument::SaveCityAs() {
    if (!isOpen_) return false;
    if (isNew_) SetNewCityDetails(city_, dialogs_.AskNewCityDetails());
    auto const file = dialogs_.ChooseFileToSave(folder, MakeCityName(city_.CityStr));
    if (!file || !Write(CheckExtension(*file, "pvx"))) return false;
    file_ = CheckExtension(*file, "pvx");
    dialogs_.CityChanged();
    return true;
}

bool CityDocument::Write(platform::Path const& file) {
    bool const saved = SaveCityToFile(city_, file, mayorName, zoomLevel);
    if (saved) {
        dialogs_.ShowSaved(file);
    } else {
        dialogs_.ShowError("Error Writing File");
    }
    return saved;
}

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
    return hasIt ? file : platform::Path(file.string() + "." + std::string(extension));
}

}  // namespace winkivra
