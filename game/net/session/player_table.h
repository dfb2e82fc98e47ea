// Who takes part in a session besides the local player. Each of them has a car here, under his id.
#pragma once

#include <map>
#include <string>

namespace tarmavox {

class PlayerTable {
public:
    // A game over TCP has nine players.
    static constexpr std::size_t kMostOthers = 8;

    struct Entry {
        std::string name;
        bool identified = false;  // he has told his name
    };

    // False when the id is in use, or the game is full.
    bool InsertPlayer(int id);
    void NamePlayer(int id, std::string const& name);
    // With his car and all that he has fired or dropped. False for a stranger.
    bool DropPlayer(int id);
    // At the end of the session, without a word.
    void Clear();

    bool Contains(int id) const { return entries_.contains(id); }
    std::map<int, Entry> const& Entries() const { return entries_; }

private:
    std::map<int, Entry> entries_;
};

}  // namespace tarmavox
