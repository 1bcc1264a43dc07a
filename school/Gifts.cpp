/*
 * Keeps gifts in one list from sending until they are opened, and turns an opened gift into
 * clothing, furniture or coins. Send takes the coins and appends to the list, Pending and List
 * read it, and Receive hands a gift over and then removes it. Prizes given through Award skip the
 * list but end in the same HandOver, which is where wardrobes and homes change. The routes find
 * out who is asking and leave the rules to the class.
 */
#include "school/Gifts.h"

#include "school/Friends.h"
#include "school/Homes.h"
#include "school/Looks.h"

namespace School {

namespace {
constexpr const char* clothes = "Avatar::Item";
}

// Ids count up from _next, so the first gift here is 701 and those sent later carry on after the
// last of these.
Gifts::Gifts() {
    // Somebody has hardly any, somebody a few for each place, and somebody a whole table full.
    auto add = [&](int from, int to, const char* shop, Item item) { _gifts.push_back({++_next, from, to, shop, std::move(item)}); };
    add(102, 101, "avatar", {"Cap", "FF6B6B", "FFFFFF"});
    add(0, 101, "garden", {"Garden Gnome", "", ""});

    add(105, 103, "house", {"Teddy Bear", "", ""});
    add(105, 103, "house", {"Star Wallpaper", "", ""});
    add(0, 103, "house", {"Cat Picture", "", ""});
    add(104, 103, "avatar", {"Hoodie", "FF6B6B", "3B2F57"});
    add(104, 103, "avatar", {"Cap", "4AA8FF", "FFFFFF"});
    add(105, 103, "avatar", {"Made Tomorrow", "4AA8FF", "FFFFFF"});

    add(105, 104, "avatar", {"Hoodie", "FFCB3D", "3B2F57"});
    add(105, 104, "avatar", {"Cap", "4AA8FF", "FFFFFF"});

    for (int i = 0; i < 3; ++i) add(102, 106, "garden", {"Sunflower", "", ""});
    add(102, 106, "garden", {"Football", "", ""});
    add(104, 106, "garden", {"Made Tomorrow", "", ""});
    add(104, 106, "garden", {"Flamingo", "", ""});
    add(104, 106, "garden", {"Windmill", "", ""});
    add(105, 106, "garden", {"Apple Tree", "", ""});
    add(105, 106, "garden", {"Pinwheel", "", ""});
    add(0, 106, "garden", {"Garden Gnome", "", ""});
    // One that he has already.
    add(102, 106, "house", {"Striped Wallpaper", "", ""});
}

void Gifts::Send(Visit& visit, Person& from, int to, const std::string& shop, int price, Item item) {
    auto& friendOf = visit.Part<People>().Get(to);
    if (!visit.Part<Friends>().Are(from.id, to)) throw Answer{403, R"({"error": "not a friend"})"};
    if (SentToday(from.id, to)) throw Answer{403, R"({"error": "already_gifted"})"};
    // The coins move before anything is recorded: should MoveCoins throw, the sender has neither
    // used up the day's gift to this friend nor left one in the list.
    MoveCoins(from, -price, "gift", "gift_sent", shop == "avatar" ? "Avatar::Item" : "World::Item", item.code,
              friendOf.screenName);
    _sentToday.insert({from.id, to});
    _gifts.push_back({++_next, from.id, to, shop, std::move(item)});
}

int Gifts::Pending(int person, const std::string& shop, const std::string& code) const {
    return int(std::count_if(_gifts.begin(), _gifts.end(), [&](auto& gift) {
        return gift.to == person && gift.shop == shop && (code.empty() || gift.item.code == code);
    }));
}

Json Gifts::List(Visit& visit, int person, const std::string& shop) const {
    // The map sorts by sender id, so gifts from the school (0) come first; within one sender they
    // keep the order of sending.
    std::map<int, Json> bySender;
    for (auto& gift : _gifts)
        if (gift.to == person && gift.shop == shop)
            bySender[gift.from].push_back({{"id", gift.id},
                                           {"item_code", gift.item.code},
                                           {"primary_colour_hex", gift.item.colour},
                                           {"secondary_colour_hex", gift.item.second}});
    Json list = Json::array();
    for (auto& [sender, gifts] : bySender)
        list.push_back({{"sender_id", sender ? Json(sender) : Json()},
                        {"sender_name", sender ? visit.Part<People>().Get(sender).screenName : "Willow Primary School"},
                        {"gifts", gifts}});
    return list;
}

Json Gifts::Receive(Visit& visit, Person& person, int id) {
    auto gift = std::find_if(_gifts.begin(), _gifts.end(), [&](auto& g) { return g.id == id && g.to == person.id; });
    if (gift == _gifts.end()) throw Answer{404, R"({"error": "no such gift"})"};
    auto result = HandOver(visit, person, gift->shop == "avatar" ? clothes : "World::Item", gift->item);
    // Erased last, because HandOver still reads the item inside the list; if it throws, the gift
    // stays there.
    _gifts.erase(gift);
    return result;
}

// insert reports true only the first time for a person and prize, so later calls do nothing. The
// code is tested before it, so a prize without an item is not marked as awarded.
void Gifts::Award(Visit& visit, Person& person, const std::string& prize, const std::string& itemType, const Item& item) {
    if (!item.code.empty() && _awarded.insert({person.id, prize}).second) HandOver(visit, person, itemType, item);
}

Json Gifts::HandOver(Visit& visit, Person& person, const std::string& itemType, const Item& item) {
    auto& [code, colour, second] = item;
    bool accepted = true;
    int worth = 0;
    if (itemType == clothes) {
        auto& wardrobe = visit.Part<Looks>().Of(person.id).wardrobe;
        // What the app does not know yet is kept for later.
        if (auto* garment = Looks::Named(code)) {
            // Other colours make it another garment: a Cap in 4AA8FF is accepted beside one in
            // FF6B6B, while one with both colours the same is paid out at its price.
            accepted = std::count(wardrobe.begin(), wardrobe.end(), Looks::Owned{garment->id, colour, second}) == 0;
            if (accepted) wardrobe.push_back({garment->id, colour, second});
            worth = garment->price;
        }
    } else {
        auto& catalogue = Homes::Of(visit).Catalogue();
        auto known = std::ranges::find(catalogue, code, &Furnishing::code);
        int& owned = Homes::Of(visit).Of(person.id).owned[code];
        // Ordinary furniture piles up; only a second copy of something endless is refused. The
        // test for end() must come first, since known is read after it, and it lets a code that
        // the catalogue lacks be accepted and counted.
        accepted = known == catalogue.end() || !known->endless || !owned;
        // Only owned rises, not bought, so a gift does not raise the number of bought ones that
        // limits selling.
        if (accepted) ++owned;
        else worth = known->price;
    }
    if (!accepted) MoveCoins(person, worth, "gift", "gift_refund", itemType, code);
    // worth holds a known garment's price even when it was accepted, hence the choice of 0 here.
    return {{"accepted", accepted}, {"coin_value", accepted ? 0 : worth}};
}

ROUTE("GET", "/api/user/gifts/notification", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& gifts = visit.Part<Gifts>();
    return visit.Reply({{"pending_avatar_gifts", gifts.Pending(person.id, "avatar")},
                        {"pending_garden_gifts", gifts.Pending(person.id, "garden")},
                        {"pending_house_gifts", gifts.Pending(person.id, "house")}});
})

ROUTE("GET", "/api/user/gifts/{pending}", [](Visit& visit) {
    auto& person = Sender(visit);
    for (auto* shop : {"avatar", "house", "garden"})
        if (visit.Text("pending") == "pending_" + std::string(shop) + "_gifts")
            return visit.Reply({{"user_gifts", visit.Part<Gifts>().List(visit, person.id, shop)}});
    return visit.Refuse(404);
})

ROUTE("PUT", "/api/user/gifts/{id}/receive", [](Visit& visit) {
    auto& person = Sender(visit);
    auto result = visit.Part<Gifts>().Receive(visit, person, visit.Number("id"));
    // Read after Receive, so that a refund is already in the balance.
    result["coin_balance"] = person.coins;
    return visit.Reply(result);
})

ROUTE("PUT", "/api/user/gifts/receive_bulk", [](Visit& visit) {
    auto& person = Sender(visit);
    Json results = Json::object();
    for (auto& id : visit.Sent().value("gift_ids", Json::array())) {
        // The entry is made before the gift is tried, so an id that fails still has its answer
        // under its own key.
        auto& result = results[std::to_string(id.get<int>())];
        try {
            result = visit.Part<Gifts>().Receive(visit, person, id.get<int>());
        } catch (const Answer&) {
            // Gone meanwhile; the others arrive all the same.
            result = {{"accepted", false}, {"coin_value", 0}};
        }
    }
    return visit.Reply({{"coin_balance", person.coins}, {"gifts", results}});
})

}
