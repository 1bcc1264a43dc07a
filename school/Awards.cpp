// Badges, trophies, the coin ledger and the progress log.
#include <filesystem>

#include "engine/content/BundleFile.h"
#include "school/People.h"

namespace School {

namespace {

// Keeps what each person has been awarded. The lists are made up when a person is first asked
// about and stay in memory from then on, so what the routes below change in them, such as "seen",
// is still there at the next request.
struct Awards {
    struct Own {
        Json badges = Json::array(), trophies = Json::array(), progress = Json::array();
    };
    // By person id. A map leaves its entries where they are when others are added, so references
    // from Of stay good.
    std::map<int, Own> all;

    Own& Of(const Person& person, Visit& visit) {
        auto [own, isNew] = all.try_emplace(person.id);
        // The bundles are read just for somebody new, so a badge added to the folder later does
        // not reach those who already have their lists.
        if (isNew) Fill(own->second, person, BadgesIn(visit.school->ContentFolder()));
        return own->second;
    }

private:
    /// Every medal of the parcel "badges" is a badge of the school.
    static std::vector<std::string> BadgesIn(const std::string& content) {
        std::vector<std::string> codes;
        // With an error code, a missing folder gives an empty walk and so no badges, instead of an
        // exception.
        std::error_code missing;
        for (auto& file : std::filesystem::directory_iterator(content + "/bundles", missing)) {
            if (!file.path().filename().string().starts_with("badges-")) continue;
            auto bundle = Engine::BundleFile::Open(file.path());
            for (auto& entry : bundle->Entries())
                if (entry.kind == "template" && entry.name != "default") codes.push_back(entry.name);
        }
        return codes;
    }

    // Badge ids are places in the list of codes, counted from 1. The folder is walked in no fixed
    // order, so with several bundles both the ids and who has which badge depend on that order.
    static void Fill(Own& own, const Person& person, const std::vector<std::string>& badges) {
        int id = 0;
        for (auto& code : badges) {
            // The longer somebody has been here, the more they have; one lacks two right answers, one lacks one thing.
            bool isNearlyThere = person.level == 6 && code == "AThousandQuestions";
            // The id is still the one before, counted from 0: at level 3 the first two badges are
            // achieved, at level 1 none.
            bool achieved = id < person.level - 1 && !isNearlyThere;
            Json progress;
            // Remains null for all but two badges. The remainder keeps the count below the goal:
            // 3600 coins make 1200 answers, shown as 200.
            if (code == "AThousandQuestions") progress = {{"correct", isNearlyThere ? 998 : person.earned / 3 % 1000}, {"goal", 1000}};
            if (code == "TenItemsInGarden") progress = {{"Placed", person.level == 2 ? 9 : 2}};
            // The id goes up in the first entry, and the later ones see the new value, as a braced
            // list is evaluated from left to right. So the first badge is achieved but not yet
            // seen, with a date 10 days back, the second is seen and 20 days back.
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
        // Level 5 passes this condition and the next, and so has six trophies, while the other
        // levels above 2 have two.
        if (person.level > 2) {
            AddTrophy(own, "student", 2, "Autumn Contest", 30, "", false);
            AddTrophy(own, "team", 1, "Summer Contest", 160, "Willow Primary School", true);
        }
        if (person.level == 5) {
            AddTrophy(own, "student", 1, "Spring Contest", 230, "", true);
            AddTrophy(own, "student", 3, "Tables Cup", 300, "", true);
            AddTrophy(own, "student", 11, "Spelling Cup", 310, "", true);
            AddTrophy(own, "team", 7, "Winter Contest", 350, "", true);
        }
        struct Step {
            const char *skill, *subject, *type;
        };
        constexpr Step steps[] = {{"maths.add.20", "maths", "completion"},       {"english.plurals", "english", "improvement"},
                                  {"maths.tables.5", "maths", "improvement"},    {"spelling.silent", "spelling", "completion"},
                                  {"english.verbs.past", "grammar", "completion"}, {"maths.fractions.quarter", "maths", "improvement"}};
        // One has just begun, one has exactly a page, one has a long past.
        int count = person.id == 101 ? 0 : person.id == 102 ? 10 : person.id == 105 ? 230 : 4;
        for (int i = 0; i < count; ++i) {
            // The six steps come round again, so entry 6 has the skill of entry 0.
            auto& step = steps[std::size_t(i) % std::size(steps)];
            // Newest first, each a day and a half older than the one before. Only the newest has
            // not been seen.
            own.progress.push_back({{"id", 6000 + i}, {"skill_ref", step.skill}, {"created_at", Date(-1.5 * i - 0.2)},
                                    {"subject", step.subject}, {"type", step.type}, {"seen", i > 0}});
        }
    }

    static void AddTrophy(Own& own, const char* type, int place, const char* contest, int daysAgo, const char* team, bool seen) {
        // Ids count up from 501 and are texts, because mark_seen looks for the text from the path.
        // The place divides the score, so it must not be 0: first gets 870, third 290, eleventh
        // 79.
        own.trophies.push_back({{"id", std::to_string(501 + own.trophies.size())}, {"type", type}, {"title", contest},
                                {"date", Date(-daysAgo)}, {"place", place}, {"contest_name", contest},
                                {"description", "A place of honour"}, {"seen", seen}, {"score", 870 / place},
                                {"competitors", 64}, {"team_name", team}});
    }
};

/// One page of a list, counted from 1.
Json Page(Visit& visit, const Json& list) {
    constexpr int perPage = 10;
    Json page = Json::array();
    // Page 2 starts at entry 10. Anything below 1 counts as page 1, and a page past the end is an
    // empty list.
    for (int i = std::max(0, visit.Number("page") - 1) * perPage; i < int(list.size()) && int(page.size()) < perPage; ++i)
        page.push_back(list[std::size_t(i)]);
    return page;
}

/// Sets "seen" on what has this value.
Answer See(Visit& visit, Json& list, const char* key, const Json& value) {
    // Stops at the first match. The value must have the type that the list uses, since the text
    // "501" and the number 501 are not equal in JSON. An item already seen is answered with ok
    // again.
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
        // Has to be settled before the loop below overwrites "achieved".
        bool isNew = sent.value("achieved", false) && !badge["achieved"].get<bool>();
        // Just these three can be changed from outside, and what was not sent stays.
        for (auto* key : {"achieved", "seen", "progress"})
            if (sent.contains(key)) badge[key] = sent[key];
        // A badge that was already achieved keeps its first date, however often it is sent.
        if (isNew) badge["achieved_date"] = Date();
        return visit.Reply({{"status", "ok"}});
    }
    return visit.Refuse(404);
})
ROUTE("PUT", "/api/v2/badges/mark_seen", [](Visit& visit) {
    auto& badges = visit.Part<Awards>().Of(Sender(visit), visit).badges;
    // The answers of See are dropped, so an unknown code does not stop the others and the reply is
    // ok all the same.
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
    // Skill improvements are entries of the progress list, whose ids are numbers, unlike those of
    // trophies.
    return See(visit, visit.Part<Awards>().Of(Sender(visit), visit).progress, "id", visit.Number("id"));
})

}
