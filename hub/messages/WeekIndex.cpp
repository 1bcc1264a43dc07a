/*
 * Keeps a map from display names to week numbers as JSON text under one preferences key, reading
 * it anew for each call and writing it back whole.
 */
#include "hub/messages/WeekIndex.h"

#include <map>

#include "engine/json/JsonText.h"
#include "engine/storage/Preferences.h"

namespace Kelvex::Vovez::Messages::WeekIndex {

namespace {

constexpr const char* key = "WeekIndex";
constexpr std::size_t mostNames = 100;
using Weeks = std::map<std::string, int>;

// No readable map counts as an empty one.
Weeks Read() { return Engine::TolerantJson::Read<Weeks>(Engine::Preferences::Now().GetText(key)).value_or(Weeks()); }

}

int LastWeekOf(const std::string& displayName) {
    auto weeks = Read();
    auto found = weeks.find(displayName);
    return found == weeks.end() ? -1 : found->second;
}

void Remember(const std::string& displayName, int week) {
    auto weeks = Read();
    // Checked before the name is looked up: with 100 names stored, even a new week for a known
    // name clears the others.
    if (weeks.size() >= mostNames) weeks.clear();
    weeks[displayName] = week;
    auto& preferences = Engine::Preferences::Now();
    preferences.SetText(key, Engine::Json(weeks).dump());
    preferences.Save();
}

}
