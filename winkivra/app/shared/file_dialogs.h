// The questions for a file's name. Nothing when the user gives up.
#pragma once

#include "platform/files.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {

struct NamedPlace {
    TextId name;
    platform::Path folder;
};
// `places` are offered beside the desktop's own.
std::optional<platform::Path> mGetOpenFileName(TextId title, TextId filter, platform::Path const& folder,
                                               std::vector<NamedPlace> const& places = {});
// The result ends with the extension, and where such a file exists the user has agreed to replace it.
std::optional<platform::Path> AskFileToSave(TextId title, TextId filter, platform::Path const& proposal,
                                            std::string_view extension);
std::optional<platform::Path> AskPictureToExport();
// True at once when there is no such file.
bool MayReplace(platform::Path const& file);

}  // namespace winkivra
