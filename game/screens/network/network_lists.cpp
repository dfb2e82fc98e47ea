/*
 * Builds the two network menus whose rows come from what is present at the moment of the call.
 * Each menu gets its own copy of the names, in source order, so a row's number matches its
 * provider or session.
 */
#include "game/screens/network/network_lists.h"

#include "game/base/language.h"
#include "game/net/game_server.h"
#include "game/screens/menus/menus.h"
#include "game/screens/network/session_menu.h"
#include "texts/game/network.h"

namespace tarmavox {

std::unique_ptr<GraphicWindow> MakeProviderMenu(int windowId) {
    // Each provider gets the same text, so only the row tells them apart.
    std::vector<std::string> names(platform::SessionProviders().size(), LocalText(text::kInternetProvider));
    return std::make_unique<TarmavoxNetworkMenu>(std::move(names), windowId);
}

std::unique_ptr<GraphicWindow> MakeSessionMenu() {
    std::vector<std::string> names;
    for (platform::FoundSession const& session : GameServer().FoundSessions()) names.push_back(session.name);
    return std::make_unique<SessionMenu>(std::move(names));
}

}  // namespace tarmavox
