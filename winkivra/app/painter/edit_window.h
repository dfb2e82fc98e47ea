#pragma once

#include "texts/kit/frame.h"
#include "winkivra/app/frame/mdi_child.h"

namespace winkivra {

class winkivraEditWindow : public winkivraMDIChild {
public:
    explicit winkivraEditWindow(winkivraMDIClient& client)
        : winkivraMDIChild(client, text::kEditTitle, MenuId::kEdit, HelpContext::kPainter) {
        setWidget(new QWidget);
    }
};

}  // namespace winkivra
