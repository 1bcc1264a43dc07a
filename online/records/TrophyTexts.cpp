// How trophies are told to children.
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/language/Culture.h"
#include "engine/language/Format.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Achievements {

using Engine::Language;

bool TrophyData::IsStudentType() const { return Engine::Culture::EqualIgnoringCase(type, "student"); }

/// A format may show the place, how many took part, the score and the team.
std::string TrophyData::Fill(const char* format, const std::string& otherwise) const {
    // The order is fixed, as formats pick values by position: place, competitors, score, then the
    // team name, which student trophies don't get.
    std::vector<Engine::FormatValue> values = {GamesFramework::Utils::OrdinalsExtensions::ToDisplayRank(place), competitors, score};
    if (!IsStudentType()) values.emplace_back(team_name);
    try {
        auto text = Engine::Format(Language::Now().Text(format), values);
        // An empty result counts like a format that can't be filled: both give the caller's own
        // text.
        return text.empty() ? otherwise : text;
    } catch (const Engine::FormatError&) {
        return otherwise;
    }
}

std::string TrophyData::Title() const {
    // From fourth place on the title is looked up without filling in any values; place 3 still
    // goes through Fill.
    if (place > 3)
        return Engine::LocalisedText{IsStudentType() ? "Trophies/Popup_Title_Student_TopTen" : "Trophies/Popup_Title_Team_TopTen", title}.Text();
    return Fill(IsStudentType() ? "Trophies/Popup_Title_Student_Format" : "Trophies/Popup_Title_Team_Format", title);
}

std::string TrophyData::Description() const {
    // A name of blanks alone counts as missing. Fill still passes it as the fourth value, since it
    // goes by the trophy's type only.
    bool hasTeam = team_name.find_first_not_of(" \t\n") != team_name.npos;
    return Fill(IsStudentType() ? "Trophies/Popup_Description_Student_Format"
                : hasTeam       ? "Trophies/Popup_Description_Team_Format"
                                : "Trophies/Popup_Description_Team_Missing_Format",
                description);
}

}
