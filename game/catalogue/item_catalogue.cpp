/*
 * Stores the item records in a map by id, beside a second map that leads from a few words to ids.
 * Lookups by id go through FindItem, while searches by category or index walk the whole map in
 * ascending order of ids. Additions never replace a record.
 */
#include "game/catalogue/item_catalogue.h"

#include <cstdlib>

#include "game/base/debug.h"

namespace tarmavox {
namespace {

class CatalogueCommand : public debug_command {
public:
    CatalogueCommand() : debug_command("catalog", "catalog [add (name & cost)] [list]") {}
    void Run(std::string const& line) override { Catalogue().DebugCommand(line); }
};

}  // namespace

cItemDatabase::cItemDatabase() {
    // Static, because the debug window is given its address and the command must outlive this
    // constructor. It asks for Catalogue() only when run, not while the catalogue is still being
    // built.
    static CatalogueCommand command;
    DebugWindow::AddCommand(&command);
}

CatalogueResult cItemDatabase::AddItem(UniqueId const& id, ItemRecord const& item) {
    return items_.emplace(id, item).second ? CatalogueResult::kOk : CatalogueResult::kAlreadyThere;
}

// When nothing is found, the caller's record stays as it was.
CatalogueResult cItemDatabase::GetItem(UniqueId const& id, ItemRecord& item) const {
    ItemRecord const* const found = FindItem(id);
    if (!found) return CatalogueResult::kNotFound;
    item = *found;
    return CatalogueResult::kOk;
}

ItemRecord const* cItemDatabase::FindItem(UniqueId const& id) const {
    auto const found = items_.find(id);
    // The pointer stays good while items are added, since a std::map doesn't move its elements.
    return found == items_.end() ? nullptr : &found->second;
}

ItemRecord const* cItemDatabase::FindItem(UniqueId const& id, ItemCategory category) const {
    ItemRecord const* const item = FindItem(id);
    return item && item->category == category ? item : nullptr;
}

int cItemDatabase::PriceOf(UniqueId const& id) const {
    ItemRecord const* const item = FindItem(id);
    return item ? item->price : 0;
}

UniqueId cItemDatabase::FindFirst(ItemCategory category) const {
    for (auto const& [id, item] : items_)
        if (item.category == category) return id;
    return {};
}

UniqueId cItemDatabase::FindByIndex(ItemCategory category, int index) const {
    // The index alone isn't enough: body 1 and engine 2 both have index 0.
    for (auto const& [id, item] : items_)
        if (item.category == category && item.index == index) return id;
    return {};
}

UniqueId cItemDatabase::FindItemIdByName(std::string_view name) const {
    auto const found = names_.find(name);
    return found == names_.end() ? UniqueId() : found->second;
}

void cItemDatabase::DebugCommand(std::string_view line) {
    std::vector<std::string> words;
    SplitWords(line, words);
    if (words.size() >= 4 && words[1] == "add") {
        ItemRecord item;
        item.name = words[2];
        // A cost that isn't a number becomes 0.
        item.price = std::atoi(words[3].c_str());
        // The count goes up before use, so the first item made by hand ends in 2. It also advances
        // when adding fails.
        bool const added = AddItem({{0, 0, 0, 0, 0, ++lastHandMadeId_}}, item) == CatalogueResult::kOk;
        DebugPrintf(added ? "%s added to catalog." : "Add %s to catalog failed!", item.name.c_str());
    } else if (words.size() >= 2 && words[1] == "list") {
        for (auto const& [id, item] : items_)
            DebugPrintf("%x - %x - %x - %x - %x - %x:  %s ($%d)", id.words[0], id.words[1], id.words[2],
                        id.words[3], id.words[4], id.words[5], item.name.c_str(), item.price);
    } else {
        DebugPrintf("Unknown catalog command");
    }
}

cItemDatabase& Catalogue() {
    static cItemDatabase catalogue;
    return catalogue;
}

}  // namespace tarmavox
