// The commands that load, save and renew the object sets.
#pragma once

#include "winkivra/app/frame/mdi_child.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

// By a file's first bytes. What is no object set is taken for a city.
enum class FileType { kCity, kDosSet, kObjectSet };
FileType mGetFileType(platform::Path const& file);

// The pictures that came with the kit. Says so when they can't be read.
bool ReadInstalledSet(cEditableTileSet& set);

// "SETS/OLD.TIL" becomes "SETS/OLD.KIF".
platform::Path mAttachKif(platform::Path file);

class SetCommands {
public:
    explicit SetCommands(winkivraMDIClient& client);

    void CmFileLoadSource();
    void CmFileLoadWorking();
    void CmFileNewWorking();
    // Both are false when nothing was saved.
    bool CmFileSaveWorking();
    bool CmFileSaveWorkingAs();

    // Asks whether to save the working set, if it isn't as its file has it. False when the user cancels, or
    // the saving fails.
    bool MaySetAside();
    // What can't be read is reported, and changes nothing.
    void Read(WhichSet which, platform::Path const& file);

private:
    void Load(WhichSet which, TextId title);
    bool mReadFromKIFFile(cEditableTileSet& set, platform::Path const& file);
    bool mReadFromTILFile(cEditableTileSet& set, platform::Path const& file);
    bool Write(platform::Path const& file, platform::Path const& shownName);
    // The working set has just been read or written.
    void NoteFiled(bool isNameMadeUp = false);

    winkivraMDIClient& client_;
    platform::Path mKiffFolder;
    bool isNameMadeUp_;  // the working set came from a DOS file, and no file of its name was read
    std::vector<std::byte> asFiled_;
};

}  // namespace winkivra
