// What all windows of the kit share: the two object sets, the colours, the sounds, folders and preferences.
#pragma once

#include "winkivra/app/frame/preferences.h"
#include "winkivra/app/frame/sounds.h"
#include "winkivra/app/shared/colors.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

class winkivraMDIClient;
class winkivraMDIFrame;

class winkivraApp {
public:
    // Files are looked for in the player's folder, then among the shipped data.
    winkivraApp(platform::Path playerFolder, platform::Path shippedFolder, Speaker& speaker);
    ~winkivraApp();

    // Reads the object sets, and shows the frame with a blank city.
    void InitMainWindow();
    winkivraMDIFrame* Frame() const { return frame_.get(); }

    void mKivraSound(int number);
    platform::Palette const& mGetPalette() const { return mColors.Palette(); }

    platform::Path const& PlayerFolder() const { return playerFolder_; }
    platform::Path const& ShippedFolder() const { return mHomePath; }
    // Where the file is, or else where it would be shipped.
    platform::Path FindData(std::string const& name) const;
    bool IsShipped(platform::Path const& file) const;
    // The folder that the preferences name under Paths, or else the one in the player's folder.
    platform::Path OwnFolder(QString const& preference, char const* usual) const;

    cEditableTileSet mWorkingSet, mSourceSet;
    CyclingColors mColors;
    KitPreferences mPreferences;
    bool mSoundOn;
    bool mQuitConfirmed = false;
    winkivraMDIClient* mClient = nullptr;

private:
    void mLoadLanguageDLL();

    platform::Path playerFolder_, mHomePath;
    Speaker& speaker_;
    std::unique_ptr<winkivraMDIFrame> frame_;
};

extern winkivraApp* gKivraApplication;

}  // namespace winkivra
