/*
 * Fills the game's registered variables from sections of an ini file. RegisterTweakGroup adds to
 * one list, LoadTweakFile walks that list and hands each group to Load, and Set converts the text
 * and writes through the pointer. A group registered after a load keeps its values until the next
 * load.
 */
#include "game/formats/tweaks.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/base/parse.h"
#include "game/formats/ini_file.h"

namespace tarmavox {

namespace {

struct Group {
    std::string name;
    std::vector<TweakVariable> variables;
};
std::vector<Group> groups;

Fixed ParseFixed(std::string_view text) {
    // Numbers beyond the limits end at the nearer one: 40000 becomes 32767.9999.
    return Fixed::FromDouble(std::clamp(ParseNumber<double>(text), -32768.0, 32767.9999));
}

// A file calls its numbers "double", "fxpt", or anything else for whole ones. It may not make a double of a
// variable that is none.
void Set(TweakVariable const& variable, std::string_view type, std::string_view text) {
    if (auto* const* real = std::get_if<double*>(&variable)) {
        if (type == "double") **real = ParseNumber<double>(text);
        return;
    }
    if (type == "double") return;
    // The file's type decides how the text is read, and the variable gets the raw form. An "fxpt"
    // for a whole variable stores the raw bits; a whole number for a Fixed is taken as its raw
    // value.
    std::int32_t const value = type == "fxpt" ? ParseFixed(text).Raw() : ParseNumber<std::int32_t>(text);
    if (auto* const* whole = std::get_if<std::int32_t*>(&variable)) **whole = value;
    if (auto* const* fixed = std::get_if<Fixed*>(&variable)) **fixed = Fixed::FromRaw(value);
}

void Load(Group const& group, IniFile const& file) {
    // Controls beyond the registered variables are ignored, and a count below 1 loads nothing.
    int const count = std::min<int>(file.Integer(group.name, "NumCtrl", 0), group.variables.size());
    for (int i = 0; i < count; ++i) {
        std::string const control = "Ctrl" + std::to_string(i);
        if (auto const value = file.Find(group.name, control + "_Value"))
            Set(group.variables[i], file.Find(group.name, control + "_DataType").value_or(""), *value);
    }
}

}  // namespace

void RegisterTweakGroup(std::string name, std::vector<TweakVariable> variables) {
    groups.push_back({std::move(name), std::move(variables)});
}

void LoadTweakFile(std::string_view fileName) {
    IniFile const file = IniFile::Open(GetPath(DirTweaks, fileName));
    for (Group const& group : groups) {
        auto const other = file.Find(group.name, "Redirect");
        bool const redirected = other && *other != "NO_REDIRECT";
        // Only one step is followed: a Redirect in the other file isn't looked at.
        Load(group, redirected ? IniFile::Open(GetPath(DirTweaks, *other)) : file);
    }
}

void InitTweaks() {
    groups.clear();
}

}  // namespace tarmavox
