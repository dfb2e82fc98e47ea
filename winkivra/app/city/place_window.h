// Dirar & Arazi: the window in which the city is built, with its palette and its list of objects.
#pragma once

#include "winkivra/app/city/city_commands.h"
#include "winkivra/app/frame/mdi_child.h"

namespace winkivra {

class CityCanvas;
class TButtonPalette;
class TKivraPrinter;
class TPlaceTileListDlg;

class winkivraPlaceWindow : public winkivraMDIChild {
public:
    explicit winkivraPlaceWindow(winkivraMDIClient& client);
    ~winkivraPlaceWindow() override;

    City& TheCity() { return *city_; }
    CityCanvas& Canvas() { return *canvas_; }
    CityCommands& Files() { return files_; }
    TButtonPalette& Palette() { return *mPalette; }
    TPlaceTileListDlg& ObjectList() { return *mTileList; }

    // Another city is on the table: shows it from its middle.
    void GenerateGameStuff();

    void mSelectSet(int group) override;
    void EvMDIActivate(bool isActive) override;
    void ColorsChanged() override;
    void SetChanged(WhichSet set) override;
    void ObjectChanged(int) override { SetChanged(WhichSet::kWorking); }
    void ObjectRenamed(int) override;

private:
    bool event(QEvent* event) override;
    void OfferCommands();
    void TakeUpObject(int object);
    void ShowTools();
    void mHideTools();

    std::unique_ptr<City> city_ = std::make_unique<City>();
    std::unique_ptr<CityCanvas> canvas_;
    CityCommands files_;
    std::unique_ptr<TButtonPalette> mPalette;
    std::unique_ptr<TPlaceTileListDlg> mTileList;
    std::unique_ptr<TKivraPrinter> printer_;
    bool isActive_ = false;
};

}  // namespace winkivra
