// The commands that open and save a city. What they ask the user goes through a small interface.
#pragma once

#include <optional>
#include <string>

#include "game/formats/city_file.h"
#include "platform/files.h"
#include "winkivra/engine/city_files.h"

namespace winkivra {

class CityDialogs {
public:
    virtual ~CityDialogs() = default;

    enum class Answer { kYes, kNo, kCancel };
    virtual Answer AskToSaveCity() = 0;
    virtual std::optional<platform::Path> ChooseFileToOpen(platform::Path const& folder) = 0;
    virtual std::optional<platform::Path> ChooseFileToSave(platform::Path const& folder,
                                                           std::string const& name) = 0;
    virtual NewCityDetails AskNewCityDetails() = 0;

    // False for what came with the game.
    virtual bool MayWrite(platform::Path const& file) const = 0;

    virtual void ShowNotLoaded(platform::Path const& file, LoadFailure failure) = 0;
    virtual void ShowNotSaved() = 0;
    virtual void ShowSaved(platform::Path const& file, bool hasNewName) = 0;
    // Another city is on the table.
    virtual void CityChanged() = 0;
};

class CityDocument {
public:
    CityDocument(City& city, CityDialogs& dialogs) : city_(city), dialogs_(dialogs) {}

    // Whether there is a city that may be drawn and saved.
    bool IsOpen() const { return mReadyToDraw; }
    platform::Path const& File() const { return mCityPath; }

    // Asks whether to save the present city, if it has changed since it was saved. False when the user cancels, or
    // the saving fails.
    bool MaySetAside();
    // Asks whether to save the present city, then which one to open. False when the present one stays.
    bool LoadCity();
    // False when the file can't be read: then the present city stays.
    bool OpenFile(platform::Path const& file);
    // A city that has no file yet, from the blank one.
    bool StartNewCity(platform::Path const& blankCity);
    // Both are false when nothing was saved.
    bool SaveCity();
    bool SaveCityAs();

    std::string mMayorName;
    platform::Path mCityFolder;
    int zoomLevel = 0;

private:
    void mGetNewCityStuff();
    bool Read(platform::Path const& file);
    bool Write(platform::Path const& file, bool hasNewName);

    City& city_;
    CityDialogs& dialogs_;
    platform::Path mCityPath;
    tarmavox::Bytes asSaved_;  // the city when it was saved last; empty for another one
    bool mReadyToDraw = false;
    bool mNewCity = false;  // its name and era haven't been asked for
};

// Letters and digits of a city's name, at most eight, as the name of its file.
std::string MakeCityName(std::string_view cityName);
// Adds the extension unless the path ends with it.
platform::Path CheckExtension(platform::Path const& file, std::string_view extension);

}  // namespace winkivra
