// Badges, trophies, the coin ledger and the progress log.
#include <filesystem>

#include "engine/content/BundleFile.h"
#include "school/People.h"

namespace School {

namespace {

struct Awards {
    struct Own {
        Json badges = Json::array(), trophies = Json::array(), progress = Json::array();
    };
    std::map<int, Own> all;

    Own& Of(const Person& person, Visit& visit) {
        auto [own, isNew] = all.try_emplace(person.id);
        if (isNew) Fill(own->second, person, BadgesIn(visit.school->ContentFolder()));
        return own->second;
    }

private:
    /// Every medal of the parcel "badges" is a badge of the school.
    static std::vector<std::string> BadgesIn(const std::string& content) {
        std::vector<std::string> codes;
        std::error_code missing;
        for (auto& file : std::filesystem::directory_iterator(content + "/bundles", missing)) {
            if (!file.path().filename().string().starts_with("badges-")) continue;
            auto bundle = Engine::BundleFile::Open(file.path());
            for (auto& entry : bundle->Entries())
                if (entry.kind == "template" && entry.name != "default") codes.push_back(entry.name);
        }
        return codes;
    }

    static void Fill(Own& own, const Person& person, const std::vector<std::string>& badges) {
        int id = 0;
        for (auto& code : badges) {
            // The longer somebody has been here, the more they have.
            bool achieved = id < person.level - 1;
            Json progress;
            if (code == "AThousandQuestions") progress = {{"correct", person.level == 6 ? 998 : person.earned / 3 % 1000}, {"goal", 1000}};
            if (code == "TenItemsInGarden") progress = {{"Placed", person.level == 2 ? 9 : 2}};
            own.badges.push_back({{"id", ++id},
                                  {"code", code},
                                  {"achieved", achieved},
                                  {"seen", achieved && id > 1},
                                  {"achieved_date", achieved ? Json(Date(-10 * id)) : Json()},
                                  {"progress", progress},
                                  {"name", code},
                                  {"pre_achievement_description", "Earn this badge."},
                                  {"post_achievement_description", "You earned this badge."}});
        }
        if (person.level > 2) {
            own.trophies.push_back({{"id", "501"}, {"type", "student"}, {"title", "Autumn Contest"}, {"date", Date(-30)},
                                    {"place", 2}, {"contest_name", "Autumn Contest"},
                                    {"description", "Second place of 64 learners"}, {"seen", false}, {"score", 61},
                                    {"competitors", 64}, {"team_name", ""}});
            own.trophies.push_back({{"id", "502"}, {"type", "team"}, {"title", "Summer Contest"}, {"date", Date(-160)},
                                    {"place", 1}, {"contest_name", "Summer Contest"},
                                    {"description", "Your school came first"}, {"seen", true}, {"score", 870},
                                    {"competitors", 18}, {"team_name", "Willow Primary School"}});
        }
        struct Step {
            const char *skill, *subject, *type;
        };
        int day = 0;
        for (auto& step : {Step{"maths.add.20", "maths", "completion"}, Step{"english.plurals", "english", "improvement"},
                           Step{"maths.tables.5", "maths", "improvement"}, Step{"spelling.silent", "spelling", "completion"}}) {
            day += 3;
            own.progress.push_back({{"id", 6000 + day}, {"skill_ref", step.skill}, {"created_at", Date(-day)},
                                    {"subject", step.subject}, {"type", step.type}, {"seen", day > 3}});
        }
    }
};

/// One page of a list, counted from 1.
Json Page(Visit& visit, const Json& list) {
    constexpr int perPage = 10;
    Json page = Json::array();
    for (int i = std::max(0, visit.Number("page") - 1) * perPage; i < int(list.size()) && int(page.size()) < perPage; ++i)
        page.push_back(list[std::size_t(i)]);
    return page;
}

/// Sets "seen" on what has this value.
Answer See(Visit& visit, Json& list, const char* key, const Json& value) {
    for (auto& item : list)
        if (item[key] == value) {
            item["seen"] = true;
            return visit.Reply({{"status", "ok"}});
        }
    return visit.Refuse(404);
}

}

ROUTE("GET", "/api/v2/badges", [](Visit& visit) { return visit.Reply(visit.Part<Awards>().Of(Sender(visit), visit).badges); })
ROUTE("PUT", "/api/v2/badges/{code}", [](Visit& visit) {
    auto sent = visit.Sent();
    for (auto& badge : visit.Part<Awards>().Of(Sender(visit), visit).badges) {
        if (badge["code"] != visit.Text("code")) continue;
        bool isNew = sent.value("achieved", false) && !badge["achieved"].get<bool>();
        for (auto* key : {"achieved", "seen", "progress"})
            if (sent.contains(key)) badge[key] = sent[key];
        if (isNew) badge["achieved_date"] = Date();
        return visit.Reply({{"status", "ok"}});
    }
    return visit.Refuse(404);
})
ROUTE("PUT", "/api/v2/badges/mark_seen", [](Visit& visit) {
    auto& badges = visit.Part<Awards>().Of(Sender(visit), visit).badges;
    for (auto& code : visit.Sent().value("codes", Json::array())) See(visit, badges, "code", code);
    return visit.Reply({{"status", "ok"}});
})

ROUTE("GET", "/api/trophies", [](Visit& visit) { return visit.Reply(visit.Part<Awards>().Of(Sender(visit), visit).trophies); })
ROUTE("PUT", "/api/trophies/{id}/mark_seen", [](Visit& visit) {
    return See(visit, visit.Part<Awards>().Of(Sender(visit), visit).trophies, "id", visit.Text("id"));
})

ROUTE("GET", "/api/user/transactions", [](Visit& visit) { return visit.Reply(Page(visit, Sender(visit).ledger)); })
ROUTE("GET", "/api/user/progress_events", [](Visit& visit) {
    return visit.Reply(Page(visit, visit.Part<Awards>().Of(Sender(visit), visit).progress));
})
ROUTE("PUT", "/api/student/skill_improvements/{id}/mark_seen", [](Visit& visit) {
    return See(visit, visit.Part<Awards>().Of(Sender(visit), visit).progress, "id", visit.Number("id"));
})

}
