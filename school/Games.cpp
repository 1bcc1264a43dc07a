// Game sessions on the learning server, and the game service that asks the questions.
#include "school/Games.h"

#include <filesystem>

#include "engine/content/BundleFile.h"
#include "engine/random/Digest.h"
#include "school/Friends.h"
#include "school/Notices.h"
#include "school/Questions.h"
#include "school/Tasks.h"

namespace School {

namespace {

/// A secret of the build record, with which the app signs what it posts.
std::string Secret(Visit& visit, const char* name) {
    // Gives an empty text when the bundle, its BuildData entry or the field is missing. The bundle
    // is opened anew at each call.
    auto path = std::filesystem::path(visit.school->ContentFolder()) / "app" / "app.bundle";
    if (!std::filesystem::exists(path)) return "";
    auto bundle = Engine::BundleFile::Open(path);
    for (auto& entry : bundle->Entries())
        if (entry.name == "BuildData") return entry.Document()["fields"].value(name, "");
    return "";
}

// The text must join its parts in the same order as the sender did, as any change gives another
// digest. A missing digest counts as empty and is refused with 422.
void CheckDigest(const Json& sent, const std::string& text) {
    if (sent.value("digest", "") != Engine::Sha256(text)) throw Answer{422, R"({"error": "wrong digest"})"};
}

/// "kelvex.example" of "www.kelvex.example".
std::string Domain(const Visit& visit) { return visit.host.substr(visit.host.find('.') + 1); }

Games::Session& Playing(Visit& visit) { return visit.Part<Games>().Get(visit.Sent().value("game_token", "")); }

}

// The first request for a game makes up records for 102 to 106, and later ones find the same map
// with what has been added since. 101 starts without a record.
std::map<int, Games::Record>& Games::RecordsOf(const Visit& visit, const std::string& game) {
    auto [found, isNew] = _records.try_emplace(game);
    if (!isNew) return found->second;
    auto& known = Known(visit);
    auto facts = known.find(game);
    auto usual = facts == known.end() ? Facts().usual : facts->second.usual;
    int points = 40;
    for (int player : {102, 103, 104, 105, 106}) {
        // A chain of remainders, the same at each start, with results from 0 to 96: 40 leads to
        // (280 + 102) % 97 = 91, and that to 61.
        points = (points * 7 + player) % 97;
        // Dividing by 96 spreads the points over the usual range, both ends included. With a range
        // from 100 to 196, 91 points give a score of 191.
        found->second[player] = {1 + points % 9, usual.x + (usual.y - usual.x) * points / 96, Date(-1 - points % 6), Date(-2 - points % 20)};
    }
    return found->second;
}

const std::map<std::string, Games::Facts>& Games::Known(const Visit& visit) {
    // The bundles are read only once, at the first need.
    if (_known) return *_known;
    _known.emplace();
    for (auto* folder : {"/app", "/bundles"}) {
        // With an error code, a folder that does not exist gives no files instead of an exception.
        std::error_code missing;
        for (auto& file : std::filesystem::directory_iterator(visit.school->ContentFolder() + folder, missing)) {
            auto bundle = Engine::BundleFile::Open(file.path());
            for (auto& entry : bundle->Entries()) {
                // Only data entries whose options end in GameMetadata describe a game. The test
                // for a string comes first, as the conversion after it would throw on anything
                // else.
                if (entry.kind != "data" || !entry.options.is_string() || !std::string(entry.options).ends_with("GameMetadata")) continue;
                auto fields = entry.Document()["fields"];
                Facts facts{.lessIsBetter = fields.value("ScoreSortOrder", Json()) == "Ascending",
                            .isExample = fields.value("IsExample", false)};
                // A missing field leaves the default of Facts in place.
                if (fields.contains("Category")) facts.category = fields["Category"];
                for (char& letter : facts.category) letter = char(std::tolower(letter));
                if (fields.contains("UsualScores")) facts.usual = {fields["UsualScores"][0], fields["UsualScores"][1]};
                // emplace keeps the first entry, so a game found in /app wins over the same id in
                // /bundles.
                _known->emplace(fields.value("GameId", ""), facts);
            }
        }
    }
    return *_known;
}

std::string Games::Start(Session session) {
    // The number of sessions so far makes the token, so tokens differ as long as no session is
    // removed.
    auto token = Engine::Sha256("game" + std::to_string(_sessions.size())).substr(0, 24);
    _sessions[token] = std::move(session);
    return token;
}

Games::Session& Games::Get(const std::string& token) {
    auto found = _sessions.find(token);
    if (found == _sessions.end()) throw Answer{404, R"({"error": "no such game"})"};
    return found->second;
}

ROUTE("POST", "/api/game_sessions", [](Visit& visit) {
    auto& person = Sender(visit);
    auto game = visit.Text("game_id"), task = visit.Text("activity_id");
    if (game.empty()) return visit.Refuse(422, {{"error", "no game"}});
    // A game may be started without a task; its questions are then in maths.
    auto* set = visit.Part<Tasks>().Find(person, task);
    std::string subject = set ? (*set)["subject"] : Json("maths");
    auto token = visit.Part<Games>().Start({person.id, game, task, subject});
    // A host without a dot stays whole in Domain, because npos + 1 is 0.
    std::string service = "https://progression." + Domain(visit);
    return visit.Reply({{"options",
                         {{"game_token", token},
                          {"game_host", service},
                          {"progression_status_url", service + "/status?user=" + std::to_string(person.id)},
                          {"skills_information_url", "https://skills." + Domain(visit)},
                          {"competition_status_url", ""},
                          {"challenge_status_url", ""},
                          {"home_multiplier", person.homeBonus},
                          {"contest_multiplier", person.contestBonus}}}});
})

ROUTE("POST", "/api/game_sessions/{token}/answer", [](Visit& visit) {
    auto& person = Sender(visit);
    auto token = visit.Text("token");
    auto& session = visit.Part<Games>().Get(token);
    auto sent = visit.Sent();
    int value = sent.value("value", 0), question = sent.value("question_id", 0);
    // The parts are value, duration, question, token and secret with nothing between them: 5, 1200
    // and 7 begin the text with 512007.
    CheckDigest(sent, std::to_string(value) + std::to_string(sent.value("duration", 0)) + std::to_string(question) +
                          token + Secret(visit, "GameSessionSecret"));
    bool correct = sent.value("correct", false);
    // Who only looks at a game has not played it.
    if (session.paid.empty()) {
        // Must run before the insert below: paid is empty only until the first answer, so a
        // session counts as one play.
        auto& record = visit.Part<Games>().RecordsOf(visit, session.game)[person.id];
        ++record.plays;
        record.lastPlayed = Date();
    }
    // A question pays once.
    if (session.paid.insert(question).second) {
        // The bonuses add up rather than multiply: 2 at home and 3 from a contest make 4, so a
        // value of 5 pays 20. With both at 1 the value stays as it is. Wrong answers pay nothing
        // but still count in the two lines below.
        if (correct && value > 0) MoveCoins(person, value * (person.homeBonus + person.contestBonus - 1), "game", "game_coins", "", session.game);
        visit.Part<Tasks>().Count(person, session.task, correct);
        visit.Part<Weeks>().Count(person);
    }
    return visit.Reply({{"status", "ok"}});
})
ROUTE("POST", "/api/game_sessions/{token}/end_session", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& session = visit.Part<Games>().Get(visit.Text("token"));
    // Also stops /game/questions from handing out more.
    session.ended = true;
    // Who has answered all questions without a game has the games back.
    if (session.game == "sanction" && visit.Sent().value("end_reason", "") == "Completed")
        for (auto& task : visit.Part<Tasks>().Of(person)) task["sanction_state"] = "free";
    return visit.Reply({{"status", "ok"}});
})

ROUTE("POST", "/api/games/{game}/best_scores", [](Visit& visit) {
    auto& person = Sender(visit);
    auto sent = visit.Sent();
    std::string score = sent.value("score", "0");
    // Checks the score as the text that was sent, before it becomes a number. The secret comes
    // first here, unlike with answers.
    CheckDigest(sent, Secret(visit, "BestScoresSecret") + score + sent.value("game_token", ""));
    auto& games = visit.Part<Games>();
    auto& record = games.RecordsOf(visit, visit.Text("game"))[person.id];
    auto& known = games.Known(visit);
    auto game = known.find(visit.Text("game"));
    // A game without known facts counts as one where more is better.
    bool lessIsBetter = game != known.end() && game->second.lessIsBetter;
    int points = std::stoi(score);
    // Below 0 is no score.
    if (points >= 0 && (record.bestSince.empty() || (lessIsBetter ? points < record.best : points > record.best))) {
        // An empty bestSince means that there is no score yet, so the first one is taken without
        // comparing.
        record.best = points;
        record.bestSince = Date();
    }
    return visit.Reply({{"status", "ok"}});
})

ROUTE("GET", "/api/games/{game}/best_scores", [](Visit& visit) {
    Sender(visit);
    auto& people = visit.Part<People>();
    int friendsOf = visit.Number("filter_to_friends_of"), schoolOf = visit.Number("filter_to_organisation_of");
    std::vector<std::pair<int, int>> scores;
    for (auto& [player, record] : visit.Part<Games>().RecordsOf(visit, visit.Text("game"))) {
        // A record can exist without a score, since [] creates one for whoever plays or only asks
        // for statistics.
        if (record.bestSince.empty()) continue;
        if (friendsOf && player != friendsOf && !visit.Part<Friends>().Are(player, friendsOf)) continue;
        if (schoolOf && people.Get(player).schoolCode != people.Get(schoolOf).schoolCode) continue;
        scores.push_back({record.best, player});
    }
    bool lowFirst = visit.Text("order") == "asc";
    // Equal scores stay in the order of the player ids, in which the map gives them.
    std::stable_sort(scores.begin(), scores.end(),
                     [&](auto& a, auto& b) { return lowFirst ? a.first < b.first : a.first > b.first; });
    // Cuts only after sorting, so the leaders remain; 0 means no limit.
    if (int limit = visit.Number("limit"); limit > 0 && int(scores.size()) > limit) scores.resize(std::size_t(limit));
    Json list = Json::array();
    for (auto& [score, player] : scores)
        list.push_back({{"user_id", player}, {"user_name", people.Get(player).screenName}, {"score", score}});
    return visit.Reply({{"scores", list}});
})

ROUTE("GET", "/api/game_statistics/{game}", [](Visit& visit) {
    auto& record = visit.Part<Games>().RecordsOf(visit, visit.Text("game"))[Sender(visit).id];
    return visit.Reply({{"play_count", record.plays},
                        {"last_played_timestamp", record.lastPlayed},
                        {"best_score", record.best},
                        {"best_score_timestamp", record.bestSince}});
})
ROUTE("GET", "/api/v2/games/settings", [](Visit& visit) {
    // The school that allows no presents allows no games with others either.
    return visit.Reply({{"multiplayer_enabled", Sender(visit).schoolCode != "maple"}});
})
ROUTE("GET", "/api/v2/games", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& games = visit.Part<Games>();
    Json list = Json::array();
    int place = 0;
    for (auto& [code, facts] : games.Known(visit)) {
        // Set by the server, never chosen.
        if (code == "sanction" || (facts.isExample && person.type != "Teacher")) continue;
        // Counts only the listed games, in the order of their codes, in which the map holds them.
        ++place;
        // personal_rank is null until the person has played the game.
        list.push_back({{"code", code},
                        {"category", facts.category},
                        {"personal_rank", games.RecordsOf(visit, code)[person.id].plays > 0 ? Json(place) : Json()},
                        {"school_rank", place}});
    }
    return visit.Reply({{"games", list}});
})

// The game service knows a game by its token alone.

ROUTE("POST", "/game/start", [](Visit& visit) {
    Playing(visit);
    return visit.Reply({{"status", "ok"}});
})
ROUTE("POST", "/game/questions", [](Visit& visit) {
    auto& session = Playing(visit);
    Json questions = Json::array();
    // More come before they run out.
    bool first = !std::exchange(session.begun, true);
    // With three or more questions still open the list stays empty, as it does after the end.
    if (!session.ended && session.open.size() < 3) {
        int level = visit.Part<People>().Get(session.player).level;
        questions = visit.Part<Questions>().Batch(session.subject, level, first);
        // Remembered until /game/answer takes them out, which makes room for the next batch.
        for (auto& question : questions) session.open.insert(question["id"].get<int>());
    }
    return visit.Reply({{"questions", questions}});
})
ROUTE("POST", "/game/answer", [](Visit& visit) {
    // Coins are not paid here but by /api/game_sessions/{token}/answer. An id that is not open
    // changes nothing.
    Playing(visit).open.erase(visit.Sent().value("question_id", 0));
    return visit.Reply({{"status", "ok"}});
})
ROUTE("POST", "/game/end", [](Visit& visit) {
    Playing(visit).ended = true;
    return visit.Reply({{"status", "ok"}});
})

ROUTE("GET", "/api_public/questions/{id}", [](Visit& visit) {
    auto& question = visit.Part<Questions>().Get(visit.Number("id"));
    if (question.is_null()) return visit.Refuse(404);
    Json answers = Json::array();
    for (auto& answer : question["answers"])
        answers.push_back({{"body", answer["body"]}, {"correct", answer["isCorrect"]}});
    return visit.Reply({{"id", question["id"]},
                        {"body", question["textNoAnswer"]},
                        {"audio_path", question["audioPath"]},
                        {"presentation_type", question["presentationType"]},
                        {"answers", answers}});
})

}
