#pragma once

#include "texts/kit/frame.h"
#include "winkivra/app/frame/mdi_child.h"

namespace winkivra {

class winkivraMoverWindow : public winkivraMDIChild {
public:
    explicit winkivraMoverWindow(winkivraMDIClient& client)
        : winkivraMDIChild(client, text::kMoverTitle, MenuId::kMover, HelpContext::kMover) {
        setWidget(new QWidget);
    }
};

}  // namespace winkivra
