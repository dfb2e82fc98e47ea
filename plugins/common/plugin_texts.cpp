/*
 * Looks a text up by the host's id for the player's language, then by its plain id, and still
 * returns a readable string when both are missing.
 */
#include "plugins/common/plugin_texts.h"

namespace tarmavox {
namespace {

char const* Find(int id) {
    for (TextEntry const& entry : PluginTexts())
        if (entry.id == id) return entry.text;
    return nullptr;
}

}  // namespace

std::string LoadPluginString(IWeaponTarmavoxInterface& host, PluginText text) {
    int const id = static_cast<int>(text);
    if (char const* const local = Find(host.GetLanguageStringId(id))) return local;
    char const* const english = Find(id);
    return english ? std::string(english) + " (!)" : "No text available";
}

}  // namespace tarmavox
