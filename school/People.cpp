/*
 * Keeps the accounts in memory, seeds them with a few people, and handles sign-in, registration,
 * coins and ranks. A client needs a token from GiveToken first; SignIn takes it and answers with a
 * session cookie, and from then on Sender turns that cookie back into a person for the routes.
 * Tokens and sessions are both drawn from one counter, so the methods that make them share state.
 * MoveCoins changes purse and ledger together, while the rank functions look at the coins earned,
 * not at those left to spend.
 */
#include "school/People.h"

#include <algorithm>
#include <ctime>

#include "engine/http/Url.h"
#include "engine/random/Digest.h"

namespace School {

namespace {

// The position in this list is the rank, so a new name in the middle would shift the rank of
// whoever stands above it.
constexpr const char* rankCodes[] = {
    "brown_rat", "chimpanzee", "narwhal", "harpy_eagle", "polar_bear", "indian_elephant", "okapi", "blue_whale",
    "clouded_leopard", "orangutan", "cockatoo", "tamarin", "tapir", "proboscis_monkey", "giant_otter", "manatee",
    "dhole", "mahogany_glider", "giant_panda", "loris", "orinoco_crocodile", "lears_macaw", "mountain_gorilla",
    "sumatran_tiger", "pygmy_sloth", "capuchin", "condor", "tree_kangaroo", "javan_rhino", "golden_frog", "baiji"};
constexpr int rankCount = int(std::size(rankCodes));

// Ignores case, so "Mia" signs in as "mia". Both ends are passed so that different lengths compare
// as unequal instead of reading past the shorter string, and the bytes are unsigned because
// tolower is undefined for negative values.
bool Same(const std::string& a, const std::string& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

}

// The total needed to leave this rank, not to reach it: 100 for rank 0, then 300, 600 and 1000.
// Each step costs 100 more than the one before.
int RankTarget(int rank) { return 100 * (rank + 1) * (rank + 2) / 2; }
int RankOf(int earned) {
    // With 950 coins the loop passes 100, 300 and 600 and stops before 1000, which gives rank 3.
    // The first condition holds the result at the last name however much was earned, so it is a
    // valid index for RankCode.
    int rank = 0;
    while (rank + 1 < rankCount && earned >= RankTarget(rank)) ++rank;
    return rank;
}
const char* RankCode(int rank) { return rankCodes[rank]; }
std::string RankName(int rank) {
    std::string name = rankCodes[rank];
    // Goes left to right in place, so the underscore before a letter is already a space when that
    // letter is looked at: "lears_macaw" becomes "Lears Macaw".
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (name[i] == '_') name[i] = ' ';
        if (i == 0 || name[i - 1] == ' ') name[i] = char(std::toupper(static_cast<unsigned char>(name[i])));
    }
    return name;
}

std::string Date(double days) {
    // Days may be negative for the past or a fraction: 0.5 adds 43200 seconds.
    std::time_t time = Now() + std::time_t(days * 86400);
    std::tm parts{};
    // Must be UTC, since the text below ends in Z.
    gmtime_r(&time, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &parts);
    return text;
}

// The ids are fixed here because people refer to each other by them, and they stay below the 1000
// from which Add counts.
People::People() {
    // One class of six learners; two of them are children of the same parent.
    Add({.id = 101, .login = "sa12", .password = "apple", .schoolCode = "willow", .firstName = "Sam",
         .lastName = "Ellis", .screenName = "Sam E", .yearGroup = "Year 2", .friendCode = "SAM-PAW",
         .level = 1, .coins = 60, .earned = 80});
    Add({.id = 102, .login = "mia", .password = "moon", .schoolCode = "willow", .firstName = "Mia",
         .lastName = "Okafor", .screenName = "Mia O", .yearGroup = "Year 3", .friendCode = "MIA-FIN",
         .level = 2, .coins = 420, .earned = 950, .mood = "excited", .favouriteGame = "junkpile"});
    Add({.id = 103, .login = "gwen", .password = "draig", .schoolCode = "willow", .firstName = "Gwen",
         .lastName = "Pritchard", .screenName = "Gwen P", .yearGroup = "Year 4", .friendCode = "GWEN-WING",
         .locale = "cy", .level = 3, .coins = 1500, .earned = 2600});
    Add({.id = 104, .login = "noah", .password = "rocket", .schoolCode = "willow", .firstName = "Noah",
         .lastName = "Berg", .screenName = "Noah B", .yearGroup = "Year 5", .friendCode = "NOAH-TAIL",
         .level = 4, .coins = 35, .earned = 4100, .mood = "sleepy", .leftHanded = true, .homeBonus = 2, .contestBonus = 3});
    Add({.id = 105, .login = "zara", .password = "tiger", .schoolCode = "willow", .firstName = "Zara",
         .lastName = "Khan", .screenName = "Zara K", .yearGroup = "Year 6", .friendCode = "ZARA-CLAW",
         .level = 5, .coins = 7300, .earned = 15800, .diagnosticTest = "2026-09-14", .contestBonus = 2});
    Add({.id = 106, .login = "le34", .password = "football", .schoolCode = "willow", .firstName = "Leo",
         .lastName = "Okafor", .screenName = "Leo O", .yearGroup = "Year 7", .friendCode = "LEO-MANE",
         .locale = "en-US", .level = 6, .coins = 2200, .earned = 47200});
    // From a school whose pupils may neither give each other something nor play together.
    Add({.id = 107, .login = "finn", .password = "river", .schoolCode = "maple", .firstName = "Finn",
         .lastName = "Moss", .screenName = "Finn M", .yearGroup = "Year 5", .friendCode = "FINN-HOOF",
         .level = 4, .coins = 300, .earned = 500});
    Add({.id = 201, .type = "Teacher", .login = "patel@willow.example", .password = "blackboard",
         .schoolCode = "willow", .firstName = "Priya", .lastName = "Patel", .screenName = "Ms Patel",
         .level = 4, .coins = 900, .earned = 900});
    // Children are held as ids, here Mia and Leo. No school code is set, so Organisation gives 0.
    Add({.id = 301, .type = "Parent", .login = "ada@okafor.example", .password = "rainbow7", .firstName = "Ada",
         .lastName = "Okafor", .screenName = "Ada O", .level = 4, .children = {102, 106}});

    // Runs over the finished list and picks the students; teacher and parent begin with an empty
    // ledger.
    for (auto& person : _all)
        if (person->type == "Student") FillLedger(*person);
}

Person& People::Get(int id) {
    auto* person = Find([&](auto& p) { return p.id == id; });
    if (!person) throw Answer{404, R"({"error": "no such user"})"};
    return *person;
}

// Gives the first match in order of joining, or null, which callers have to test. Get is the
// variant that throws instead.
Person* People::Find(const std::function<bool(const Person&)>& fits) {
    for (auto& person : _all)
        if (fits(*person)) return person.get();
    return nullptr;
}

Person& People::Add(Person person) {
    // An id of 0 means that the caller has none to give. The nine people of the constructor make
    // the first such id 1009, and it stays unique as long as nobody is removed from the list.
    if (!person.id) person.id = 1000 + int(_all.size());
    // Each person has an allocation of their own, so references handed out earlier stay valid when
    // the vector grows.
    return *_all.emplace_back(std::make_unique<Person>(std::move(person)));
}

// Throws its refusals, so a route can use the result without a test. The session is looked up
// before the token, which means that a client with neither gets 401 and not 403.
Person& People::Sender(Visit& visit) {
    auto session = _sessions.find(visit.cookies["_kelvex"]);
    if (session == _sessions.end()) throw Answer{401, R"({"error": "not signed in"})"};
    if (visit.method != "GET") {
        if (!_tokens.contains(visit.headers["X-XSRF-TOKEN"])) throw Answer{403, R"({"error": "wrong token"})"};
        // A write is answered with a fresh token for the next one; a GET leaves the client with
        // the token it has.
        GiveToken(visit);
    }
    return Get(session->second);
}

void People::GiveToken(Visit& visit) {
    // Tokens have signs in them that must be escaped in a cookie, as real ones do.
    auto token = Engine::Sha256("token" + std::to_string(++_secrets)).substr(0, 20) + "+/=";
    // Kept unescaped, because the header is compared with this form and not with the text in the
    // cookie.
    _tokens.insert(token);
    visit.setCookies.push_back("XSRF-TOKEN=" + Engine::EscapeUrl(token) + "; path=/; secure");
}

// Keeps the id and not the person. A second sign-in adds another session and leaves the first one
// working, so somebody can use two devices.
std::string People::NewSession(const Person& person) {
    auto session = Engine::Sha256("session" + std::to_string(++_secrets));
    _sessions[session] = person.id;
    return session;
}

Answer People::SignIn(Visit& visit) {
    if (!_tokens.contains(visit.headers["X-XSRF-TOKEN"])) return visit.Refuse(403, {{"error", "wrong token"}});
    auto sent = visit.Sent();
    auto user = sent.value("user", Json::object());
    std::string login = user.value("login", ""), password = user.value("password", ""),
                scope = user.value("login_scope", "");
    Person* person = nullptr;
    if (sent.value("login_type", "") == "guest") {
        // Counted before Add, so the number in the name matches the end of the id: Guest 9 has id
        // 1009.
        int number = int(_all.size());
        person = &Add({.type = "Guest", .firstName = "Guest", .screenName = "Guest " + std::to_string(number),
                       .level = 2, .coins = 100});
    } else {
        // Five wrong tries under one login bring the count to 5, and the sixth is refused before
        // its password is looked at. A success before that clears the count.
        if (_failures[login] >= 5) return visit.Refuse(429, {{"error", "Too many tries"}});
        // A parent's cards, and what a device remembers of them, know no school code.
        bool isChild = login.find('@') == login.npos && sent.value("login_type", "") == "standard_login";
        // A digit marks a user name that no other school has: "sa12" needs no school code, while
        // "mia" is asked for one.
        bool isUnique = std::any_of(login.begin(), login.end(), [](unsigned char c) { return std::isdigit(c); });
        if (isChild && !scope.empty() && !Find([&](auto& p) { return Same(p.schoolCode, scope); }))
            return visit.Refuse(401, {{"error", "school code does not exist"}});
        // Guests have an empty login, so without the first test an empty user name would find one
        // of them.
        auto named = [&](auto& p) { return !login.empty() && Same(p.login, login); };
        if (isChild && !isUnique && scope.empty() && Find(named))
            return visit.Refuse(401, {{"error", "School code required for this username"}});
        person = Find(named);
        // An unknown name and a wrong password get the same answer, and both count as a failure.
        if (!person || person->password != password) {
            ++_failures[login];
            return visit.Refuse(401, {{"error", "Wrong user name or password"}});
        }
        _failures.erase(login);
    }
    GiveToken(visit);
    visit.setCookies.push_back("_kelvex=" + NewSession(*person) + "; path=/; HttpOnly");
    return visit.Reply({{"user_id", person->id}, {"locale", person->locale}, {"super_user", person->type == "Teacher"}});
}

// Makes an unconfirmed parent account but no session, so the client still has to sign in. Nothing
// is added until all checks have passed; the first three stop at the first problem.
Answer People::Register(Visit& visit) {
    auto sent = visit.Sent();
    auto user = sent.value("user", Json::object());
    std::string email = user.value("email", ""), password = user.value("password", "");
    auto refuse = [&](const char* error) { return visit.Refuse(422, {{"error", error}}); };
    if (!sent.value("terms_of_use", false)) return refuse("terms_of_use");
    if (!sent.value("privacy_policy", false)) return refuse("privacy_policy");
    if (email.find('@') == email.npos || Find([&](auto& p) { return Same(p.login, email); })) return refuse("email_error");
    // Both password problems are gathered, so that a form can show them together.
    Json reasons = Json::array();
    if (password.size() < 8) reasons.push_back("is too short (minimum is 8 characters)");
    if (password != user.value("password_confirmation", "")) reasons.push_back("confirmation doesn't match");
    if (!reasons.empty())
        return visit.Refuse(422, {{"error", "validation_failed"}, {"reason", {{"password", reasons}}}});
    Add({.type = "Parent", .login = email, .password = password, .firstName = user.value("first_name", ""),
         .lastName = user.value("last_name", ""), .screenName = user.value("first_name", ""), .level = 4,
         .confirmed = false});
    return visit.Reply({{"status", "ok"}}, 201);
}

std::string SampleLogins() {
    return "Try sa12 (apple), mia (moon, school code willow) or the parent ada@okafor.example (rainbow7)";
}

Person& Sender(Visit& visit) { return visit.Part<People>().Sender(visit); }

void MoveCoins(Person& person, int amount, const std::string& category, const std::string& message,
               const std::string& itemType, const std::string& item, const std::string& friendName) {
    // Tested before anything changes, so a refusal leaves purse and ledger as they were. With 60
    // coins, -60 passes and leaves 0, but -61 is refused.
    if (person.coins + amount < 0) throw Answer{422, R"({"error": "not enough coins"})"};
    person.coins += amount;
    // Spending leaves the earned total alone, so buying something can't lower a rank.
    if (amount > 0) person.earned += amount;
    // The coins of one game are one line.
    if (category == "game" && !person.ledger.empty() && person.ledger[0]["category"] == "game" &&
        person.ledger[0]["associated_item_code"] == item) {
        // Only the newest line is looked at, so a purchase between two payments of the same game
        // starts a new one. The merged line keeps its first date and message.
        person.ledger[0]["amount"] = person.ledger[0]["amount"].get<int>() + amount;
        return;
    }
    Json entry = {{"id", 5000 + person.ledger.size()},
                  {"category", category},
                  {"amount", amount},
                  {"user_facing_message_code", message},
                  {"created_at", Date()},
                  {"associated_item_type", itemType},
                  {"associated_item_code", item},
                  {"associated_user_screen_name", friendName}};
    // The newest goes to the front, where the test for a running game above expects it.
    person.ledger.insert(person.ledger.begin(), entry);
}

}
