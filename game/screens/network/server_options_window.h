// Asks a host for the options of his game. It tells kItemChosen once they are valid, or kMenuCancelled.
#pragma once

#include <array>

#include "game/display/widgets/text_edit.h"
#include "game/screens/network/network_options.h"

namespace tarmavox {

class ServerOptionsWindow : public GraphicWindow {
public:
    static constexpr int kId = 3000;

    explicit ServerOptionsWindow(std::string_view cityFileName);

    void Initialize() override;
    // As they are typed.
    NetworkOptions Options() const;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    enum Field { kName, kPlayers, kMoney, kBounty, kDensity, kFieldCount };

    TextWindow& AddLabel(Rect const& rect, std::string_view text);
    void MoveFocus(int step);
    void Confirm();

    std::string cityFileName_;
    std::array<BoneheadTextEditWindow*, kFieldCount> fields_{};
};

}  // namespace tarmavox
