#pragma once

#include "texts/kit/frame.h"
#include "winkivra/app/frame/mdi_child.h"

namespace winkivra {

struct CityCommands {
    bool MaySetAside() { return true; }
    bool mFileLoadCityFile(platform::Path const&) { return false; }
};

class winkivraPlaceWindow : public winkivraMDIChild {
public:
    explicit winkivraPlaceWindow(winkivraMDIClient& client)
        : winkivraMDIChild(client, text::kPlaceTitle, MenuId::kPlace, HelpContext::kCity) {
        setWidget(new QWidget);
    }
    CityCommands& Files() { return files_; }

private:
    CityCommands files_;
};

}  // namespace winkivra
