/*
 * Keeps the category chosen last and turns categories into text, for display and for the server.
 * PreferredCategory hands out a reference to one shared value, so reading and changing it both go
 * through that; clearing the session sets it back to All.
 */
#include "online/records/GameCategories.h"

#include "core/collections/EnumUtil.h"
#include "core/text/StringExtension.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Language.h"
#include "online/user/SessionListeners.h"

namespace Kelvex::Games {

namespace {
struct Preferred {
    GameCategory category = GameCategory::All;
    // The listener holds `this`, so the object must stay at its address for as long as sessions
    // can be cleared.
    Preferred() {
        ::Common::OnSessionCleared().Add([this] { category = GameCategory::All; });
    }
};
Engine::ProcessWide<Preferred> preferred;
}

GameCategory& PreferredCategory() { return preferred->category; }

std::string ToLocalisedName(GameCategory category) {
    auto name = GamesFramework::Utils::EnumUtil::NameOf(category);
    auto text = Engine::Language::Now().Text("GameCategories/" + name);
    // Without a translation the enum's own name is shown, split into words.
    return text.empty() ? GamesFramework::Utils::StringExtension::PascalSplit(name) : text;
}

std::string ToWebCategory(GameCategory category) {
    switch (category) {
        case GameCategory::All: return "all";
        case GameCategory::Multiplayer: return "multiplayer";
        case GameCategory::NoTimer: return "no_timer";
        case GameCategory::SchoolFavourites: return "school_favourites";
        case GameCategory::MyFavourites: return "my_favourites";
        case GameCategory::Simple: return "simple";
        case GameCategory::Sport: return "sport";
        case GameCategory::Life: return "life";
        case GameCategory::Puzzle: return "puzzle";
        case GameCategory::Action: return "action";
        case GameCategory::Race: return "race";
        // A category without a case of its own goes out as "default".
        default: return "default";
    }
}

}
