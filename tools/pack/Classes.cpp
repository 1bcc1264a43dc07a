/*
 * Finds the type that a name means when it is used in a certain folder. The constructor reads from
 * the source code which classes each game registers; Distance compares a full name with that and
 * says how near it is: 0 for the folder's own game, 1 for shared, 2 for another game. Find and
 * SeenFrom choose by this number.
 */
#include "tools/pack/Classes.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

namespace Pack {

using Engine::Type;

namespace {

/// What the code of a folder registers.
std::set<std::string> ClassesIn(const fs::path& folder) {
    constexpr std::string_view mark = "REGISTER_TYPE(";
    std::set<std::string> names;
    for (auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".cpp") continue;
        std::ifstream file(entry.path());
        std::string code(std::istreambuf_iterator<char>(file), {});
        for (auto at = code.find(mark); at != code.npos; at = code.find(mark, at)) {
            at += mark.size();
            auto name = code.substr(at, code.find(')', at) - at);
            // Without a colon rfind gives npos, and adding 1 makes it 0, so the whole name stays.
            names.insert(name.substr(name.rfind(':') + 1));
        }
    }
    return names;
}

}

Classes::Classes(const std::string& games) {
    // Without the folder no game is known, and every class counts as shared.
    if (!fs::is_directory(games)) return;
    for (auto& entry : fs::directory_iterator(games))
        if (entry.is_directory()) _games[entry.path().filename()] = ClassesIn(entry.path());
}

int Classes::Distance(const std::string& fullName, const std::string& folder) const {
    auto at = fullName.find("Games.");
    // "Games." must start the name or follow a dot; "MiniGames.Ball" is shared.
    if (at == fullName.npos || (at > 0 && fullName[at - 1] != '.')) return 1;
    auto game = fullName.substr(at + 6, fullName.find('.', at + 6) - at - 6);
    // Folders of games must be in small letters to be found.
    for (char& letter : game) letter = char(std::tolower(letter));
    auto own = _games.find(game);
    if (own == _games.end() || !own->second.contains(fullName.substr(fullName.rfind('.') + 1))) return 1;
    // "golf-2" belongs to golf, "golfer" does not.
    return folder == game || folder.starts_with(game + "-") ? 0 : 2;
}

const Type* Classes::Find(const std::string& name, const std::string& folder) const {
    // Gathered at the first call and kept from then on.
    static const auto all = Type::Names();
    std::vector<std::string> fitting[3];
    for (auto& full : all) {
        if (full == name && name.find('.') != name.npos) return Type::Named(full);
        if (full == name || (full.ends_with(name) && full[full.size() - name.size() - 1] == '.'))
            fitting[Distance(full, folder)].push_back(full);
    }
    // A bare name does not reach into another game; "Golf.Ball" may.
    if (name.find('.') == name.npos) fitting[2].clear();
    for (auto& names : fitting) {
        if (names.empty()) continue;
        // One without a namespace is called exactly so.
        bool exact = std::find(names.begin(), names.end(), name) != names.end();
        // The nearest group with a fit decides. Two fits there give null, even if a farther group
        // has a single one.
        return exact ? Type::Named(name) : names.size() == 1 ? Type::Named(names[0]) : nullptr;
    }
    return nullptr;
}

std::vector<const Type*> Classes::SeenFrom(const std::string& folder) const {
    std::vector<const Type*> seen;
    for (auto& full : Type::Names())
        if (Distance(full, folder) < 2) seen.push_back(Type::Named(full));
    return seen;
}

}
