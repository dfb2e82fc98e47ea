// The commands that load, save, renew and export the city, and what they ask and tell.
#pragma once

#include "winkivra/engine/city_document.h"
#include "winkivra/engine/city_view.h"

namespace winkivra {

class winkivraPlaceWindow;

class CityCommands : private CityDialogs {
public:
    CityCommands(winkivraPlaceWindow& window, City& city, CityView const& view);

    bool CmFileLoadCity() { return ReadyToSave().LoadCity(); }
    bool mFileLoadCityFile(platform::Path const& file);
    bool CmFileNewCity();
    bool CmFileSaveCity() { return ReadyToSave().SaveCity(); }
    bool CmFileSaveCityAs() { return ReadyToSave().SaveCityAs(); }
    // Asks whether to save the city. False when the user cancels, or the saving fails.
    bool MaySetAside() { return ReadyToSave().MaySetAside(); }
    void CmExportCity();

private:
    CityDocument& ReadyToSave();
    void mExportCity(platform::Path const& file) const;

    Answer AskToSaveCity() override;
    std::optional<platform::Path> ChooseFileToOpen(platform::Path const& folder) override;
    std::optional<platform::Path> ChooseFileToSave(platform::Path const& folder,
                                                   std::string const& name) override;
    NewCityDetails AskNewCityDetails() override;
    bool MayWrite(platform::Path const& file) const override;
    void ShowNotLoaded(platform::Path const& file, LoadFailure failure) override;
    void ShowNotSaved() override;
    void ShowSaved(platform::Path const& file, bool hasNewName) override;
    void CityChanged() override;
    void ShowCaption();

    winkivraPlaceWindow& window_;
    CityView const& view_;
    CityDocument document_;
};

}  // namespace winkivra
