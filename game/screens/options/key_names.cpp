/*
 * Turns key codes and bindings into the names the player reads. KeysOf joins the names of the keys
 * that trigger an action, and FillInKeys puts its result in place of the numbered braces in a
 * text.
 */
#include "game/screens/options/key_names.h"

#include <algorithm>

#include "game/base/language.h"
#include "game/base/parse.h"
#include "texts/game/options.h"

namespace tarmavox {

namespace {

// The names are texts with consecutive ids in the order of key codes, so code 8 gives
// kBackspaceKey and code 9 the id after it.
constexpr int kFirstKeyName = text::kBackspaceKey - 8;

struct ModifierName {
    int modifier, textId;
};
constexpr ModifierName kModifiers[] = {{platform::kControlHeld, text::kControl},
                                       {platform::kAltHeld, text::kAlt},
                                       {platform::kShiftHeld, text::kShift}};

// "Control-Alt-X"
std::string KeyText(Binding const& binding) {
    std::string text;
    for (ModifierName const& name : kModifiers)
        if (binding.modifierSet & name.modifier)
            text.append(LocalText(name.textId)).append(LocalText(text::kModifierSeparator));
    return text + GetKeyName(binding.control);
}

}  // namespace

char const* GetKeyName(int key) {
    return LocalText(kFirstKeyName + key);
}

std::string KeysOf(int action, BindingList const& bindings) {
    std::string keys;
    for (auto binding = bindings.begin(); binding != bindings.end(); ++binding) {
        // Later bindings of the same action count too, so a duplicate is named once, at its last
        // place.
        auto const takesIt = [&](Binding const& later) {
            return later.device == 0 && later.control == binding->control &&
                   later.modifierSet == binding->modifierSet;
        };
        if (binding->device != 0 || binding->action != action ||
            std::any_of(binding + 1, bindings.end(), takesIt))
            continue;
        if (!keys.empty()) keys += LocalText(text::kKeySeparator);
        keys += KeyText(*binding);
    }
    return keys;
}

std::string FillInKeys(std::string_view text, BindingList const& bindings) {
    std::string filled;
    for (std::size_t open; (open = text.find('{')) != text.npos;) {
        filled.append(text.substr(0, open));
        text.remove_prefix(open + 1);
        std::string const keys = KeysOf(ParseNumber<int>(text), bindings);
        // Without a closing brace the rest of the text is dropped. If nothing follows the opening
        // brace, size() - 1 wraps round and the + 1 brings it back to 0.
        text.remove_prefix(std::min(text.find('}'), text.size() - 1) + 1);
        if (keys.empty()) {  // what one does with a key goes with it: "hold"
            // Without a line break rfind gives npos, and npos + 1 is 0, so the first line is
            // cleared as well. "hold {11}  Brakes" leaves "  Brakes".
            filled.erase(filled.rfind('\n') + 1);
            text.remove_prefix(std::min({text.find("  "), text.find('\n'), text.size()}));
        }
        filled.append(keys);
    }
    return filled.append(text);
}

}  // namespace tarmavox
