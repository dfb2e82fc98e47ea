// "Select Bridge": a picture and a button for each kind that the crossing allows.
#pragma once

#include "winkivra/app/shared/qt.h"
#include "winkivra/engine/bridges.h"

namespace winkivra {

class CBridgeDlg : public QDialog {
public:
    explicit CBridgeDlg(unsigned allowedKinds);
    // Nothing when the user gives up.
    std::optional<BridgeKind> Execute();

private:
    std::optional<BridgeKind> result_;
};

}  // namespace winkivra
