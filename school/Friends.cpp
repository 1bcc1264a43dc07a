/*
 * Keeps who is friends with whom and answers the app's requests to list, ask for, accept and end
 * friendships. One record serves both sides: from has asked, to may accept, and until then it
 * counts as a request. Routes for a single friendship go through Friends::Get, and those that take
 * a friend code through Wanted; both throw the refusal themselves, so the code after them can rely
 * on a valid result.
 */
#include "school/Friends.h"

#include "school/Gifts.h"

namespace School {

// The ids run from 41, as _next starts at 40 and is raised first. Only the first entry must name
// std::tuple; the others take its type.
Friends::Friends() {
    for (auto [from, to, accepted] : {std::tuple{102, 101, false}, {103, 101, true}, {102, 103, true},
                                      {102, 106, true}, {105, 103, true}, {104, 103, true}, {105, 104, true},
                                      {106, 103, false}, {104, 106, false}, {107, 106, true}})
        _all.push_back({++_next, from, to, accepted});
}

// Holds in both directions, but not for a mere request. Has must come before Other, which gives
// from for anybody who is not from, even a stranger.
bool Friends::Are(int one, int other) const {
    return std::any_of(_all.begin(), _all.end(), [&](auto& f) { return f.accepted && f.Has(one) && f.Other(one) == other; });
}

// A friendship between two others is answered like an unknown id. The reference holds only until
// the list grows or shrinks.
Friends::Friendship& Friends::Get(int id, int person) {
    for (auto& friendship : _all)
        if (friendship.id == id && friendship.Has(person)) return friendship;
    throw Answer{404, R"({"error": "no such friendship"})"};
}

void Friends::InviteMany(Visit& visit, const Person& person) {
    constexpr int many = 500;
    // For other logins || stops before the exchange, so their visits do not use up the flag.
    if (person.login != "zara" || std::exchange(_haveManyCome, true)) return;
    static constexpr const char* names[] = {"Ava", "Ben", "Cora", "Dan", "Elsie", "Femi", "Grace", "Hugo", "Isla", "Jude",
                                            "Kofi", "Lily", "Max", "Nia", "Omar", "Poppy", "Rafi", "Seren", "Theo", "Uma"};
    // Starts at the number of friends already there, so the total becomes 500. For i = 23 the name
    // is Dan B. The 20 names need 25 letters for 500 friends, so no name comes twice.
    for (int i = int(std::count_if(_all.begin(), _all.end(), [&](auto& f) { return f.accepted && f.Has(person.id); })); i < many; ++i) {
        auto name = std::string(names[i % int(std::size(names))]) + " " + char('A' + i / int(std::size(names)) % 26);
        auto& other = visit.Part<People>().Add({.type = "Elsewhere", .screenName = name, .earned = i * 97 % 40000});
        _all.push_back({++_next, other.id, person.id, true});
    }
}

namespace {

Answer List(Visit& visit, bool accepted) {
    auto& person = Sender(visit);
    // Must come before the loop, because it may add to the list that the loop walks through.
    visit.Part<Friends>().InviteMany(visit, person);
    Json list = Json::array();
    for (auto& friendship : visit.Part<Friends>().All())
        if (friendship.Has(person.id) && friendship.accepted == accepted)
            list.push_back({{"friendship_id", friendship.id},
                            {"friend_id", friendship.Other(person.id)},
                            {"screen_name", visit.Part<People>().Get(friendship.Other(person.id)).screenName},
                            {"requested_by_current_user", friendship.from == person.id}});
    return visit.Reply(list);
}

/// Whose code was sent; refuses with 422 what leads to no new friend.
Person& Wanted(Visit& visit, const Person& sender) {
    auto refuse = [&](const char* code, const char* error) {
        return visit.Refuse(422, {{"error_code", code}, {"error", error}});
    };
    std::string code = visit.Sent().value("code", "");
    // An empty code matches nobody; otherwise it would find the first person who has none.
    auto* person = visit.Part<People>().Find([&](auto& p) { return !code.empty() && p.friendCode == code; });
    if (!person) throw refuse("friend_code_not_found", "Nobody has this friend code");
    // Must come before the loop below, where the sender as both sides would match any friendship
    // of their own.
    if (person->id == sender.id) throw refuse("own_friend_code", "This is your own friend code");
    for (auto& friendship : visit.Part<Friends>().All())
        if (friendship.Has(sender.id) && friendship.Has(person->id))
            throw friendship.accepted ? refuse("already_friends", "You are friends already")
                                      : refuse("already_requested", "You have asked already");
    return *person;
}

}

ROUTE("GET", "/api/friendships", [](Visit& visit) { return List(visit, true); })
ROUTE("GET", "/api/friendships/pending", [](Visit& visit) { return List(visit, false); })

ROUTE("GET", "/api/friendships/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& friendship = visit.Part<Friends>().Get(visit.Number("id"), person.id);
    auto& other = visit.Part<People>().Get(friendship.Other(person.id));
    bool gifted = visit.Part<Gifts>().SentToday(person.id, other.id);
    bool mayGive = person.schoolCode != "maple" && other.schoolCode != "maple";
    return visit.Reply({{"friendship_id", friendship.id},
                        {"friend_id", other.id},
                        {"screen_name", other.screenName},
                        {"rank", RankCode(RankOf(other.earned))},
                        {"coins", other.earned},
                        {"gift_status", !mayGive ? "disabled_by_school" : gifted ? "already_gifted" : "can_gift"}});
})

ROUTE("POST", "/api/friendships/validate", [](Visit& visit) {
    auto& wanted = Wanted(visit, Sender(visit));
    return visit.Reply({{"friend_id", wanted.id}, {"screen_name", wanted.screenName}});
})
ROUTE("POST", "/api/friendships", [](Visit& visit) {
    auto& person = Sender(visit);
    visit.Part<Friends>().Ask(person.id, Wanted(visit, person).id);
    return visit.Reply({{"status", "ok"}}, 201);
})
ROUTE("PUT", "/api/friendships/{id}/accept", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& friendship = visit.Part<Friends>().Get(visit.Number("id"), person.id);
    if (friendship.from == person.id) return visit.Refuse(403, {{"error", "the other one must accept"}});
    friendship.accepted = true;
    return visit.Reply({{"status", "ok"}});
})
ROUTE("DELETE", "/api/friendships/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    // Copies the id, since erase_if moves records while it still compares. Either side may do
    // this, and also to a request.
    int id = visit.Part<Friends>().Get(visit.Number("id"), person.id).id;
    std::erase_if(visit.Part<Friends>().All(), [&](auto& f) { return f.id == id; });
    return Answer{200, ""};
})

}
