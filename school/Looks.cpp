// Avatars, their shop and wardrobes.
#include "school/Looks.h"

#include "school/Gifts.h"

namespace School {

const std::vector<Garment>& Looks::Shop() {
    static const std::vector<Garment> shop = {
        {1, "Star Top", "clothing_tops", 40, "FFC93C", "FFFFFF"},
        {2, "Striped Top", "clothing_tops", 60, "4AA8FF", "FFFFFF"},
        {3, "Hoodie", "clothing_tops", 120, "FF6B6B", "3B2F57"},
        {4, "Football Shirt", "clothing_tops", 150, "3CC47C", "FFFFFF"},
        {5, "Jeans", "clothing_bottoms", 50, "3F6FB5"},
        {6, "Shorts", "clothing_bottoms", 30, "FF9F43"},
        {7, "Skirt", "clothing_bottoms", 70, "B36BFF"},
        {8, "Trainers", "clothing_feet", 60, "FFFFFF", "FF6B6B"},
        {9, "Wellies", "clothing_feet", 45, "FFC93C"},
        {10, "Roller Skates", "clothing_feet", 400, "4AA8FF", "FFC93C"},
        {11, "Round Glasses", "clothing_eyewear", 80, "3B2F57"},
        {12, "Ski Goggles", "clothing_eyewear", 180, "FF9F43"},
        {13, "Star Earrings", "clothing_earwear", 90, "FFC93C"},
        {14, "Cap", "clothing_headwear", 75, "FF6B6B", "FFFFFF"},
        {15, "Bobble Hat", "clothing_headwear", 95, "4AA8FF", "FFFFFF"},
        {16, "Crown", "clothing_headwear", 2500, "FFC93C"},
        {17, "Astronaut Suit", "clothing_outfits", 1200, "FFFFFF", "4AA8FF"},
        {18, "Dragon Suit", "clothing_outfits", 900, "3CC47C", "FFC93C"},
        {19, "Pirate Suit", "clothing_outfits", 650, "3B2F57", "FF6B6B"},
        {20, "wheelchair1", "clothing_wheelchairs", 0, "4AA8FF", "3B2F57"},
        {21, "Curly Hair", "face_hair", 20, "6B4226"},
        {22, "Long Hair", "face_hair", 20, "2B1B12"},
        {23, "Short Hair", "face_hair", 20, "D9A441"},
        {24, "Freckles", "face_details", 15, "B5651D"},
    };
    return shop;
}

const Garment& Looks::Get(int id) {
    for (auto& garment : Shop())
        if (garment.id == id) return garment;
    throw Answer{404, R"({"error": "no such item"})"};
}
const Garment* Looks::Named(const std::string& code) {
    for (auto& garment : Shop())
        if (garment.code == code) return &garment;
    return nullptr;
}

Looks::Looks() {
    // Who has been here for a while has made an avatar; Sam is new.
    struct Start { int person; const char *skin, *hair, *hairColour, *top, *topColour; };
    for (auto& s : {Start{102, "8D5524", "Curly Hair", "2B1B12", "Star Top", "FFC93C"},
                    Start{103, "F1C27D", "Long Hair", "B5651D", "Hoodie", "FF6B6B"},
                    Start{104, "FFDBAC", "Short Hair", "D9A441", "Striped Top", "4AA8FF"},
                    Start{105, "C68642", "Long Hair", "2B1B12", "Football Shirt", "3CC47C"},
                    Start{106, "8D5524", "Short Hair", "2B1B12", "Hoodie", "4AA8FF"}}) {
        auto feature = [](const char* code, const char* colour) {
            return Json{{"code", code}, {"colours", {colour, "FFFFFF"}}};
        };
        Of(s.person) = {{{"features",
                          {{"Skin", feature("Skin", s.skin)},
                           {"Hair", feature(s.hair, s.hairColour)},
                           {"Tops", feature(s.top, s.topColour)},
                           {"Bottoms", feature("Jeans", "3F6FB5")},
                           {"Feet", feature("Trainers", "FFFFFF")}}},
                         {"HasWheelchair", false}},
                        1,
                        {{Named(s.hair)->id, s.hairColour, ""}, {Named(s.top)->id, s.topColour, "FFFFFF"},
                         {5, "3F6FB5", ""}, {8, "FFFFFF", "FF6B6B"}}};
    }
}

namespace {

Json Listed(const Garment& garment, const std::string& colour, const std::string& second, bool purchased) {
    return {{"id", garment.id},          {"code", garment.code},          {"category", garment.category},
            {"purchased", purchased},    {"price", garment.price},        {"primary_colour_hex", colour},
            {"secondary_colour_hex", second}};
}

/// Whose things are meant: a friend's while a gift is chosen, else the sender's own.
Looks::Look& Meant(Visit& visit) {
    auto& person = Sender(visit);
    int id = visit.Number("user_id");
    return visit.Part<Looks>().Of(id ? visit.Part<People>().Get(id).id : person.id);
}

Answer Shop(Visit& visit) {
    auto& look = Meant(visit);
    Json items = Json::array();
    for (auto& garment : Looks::Shop()) {
        bool owned = std::any_of(look.wardrobe.begin(), look.wardrobe.end(),
                                 [&](auto& item) { return item.garment == garment.id; });
        items.push_back(Listed(garment, garment.colour, garment.second, owned));
    }
    return visit.Reply({{"items", items}});
}

Answer Wardrobe(Visit& visit) {
    Json items = Json::array();
    for (auto& item : Meant(visit).wardrobe)
        items.push_back(Listed(Looks::Get(item.garment), item.colour, item.second, true));
    return visit.Reply({{"items", items}});
}

Answer Avatar(Visit& visit, int person) {
    auto& look = visit.Part<Looks>().Of(person);
    return visit.Reply({{"avatar_data", look.avatar}, {"version", look.version}});
}

/// The colours that an item was asked for in; its own where none were named.
Looks::Owned Asked(Visit& visit) {
    auto& garment = Looks::Get(visit.Number("id"));
    auto sent = visit.Sent();
    auto colour = [&](const char* key, const char* otherwise) {
        auto found = sent.find(key);
        return found != sent.end() && found->is_string() ? found->get<std::string>() : std::string(otherwise);
    };
    return {garment.id, colour("primary_colour_hex", garment.colour), colour("secondary_colour_hex", garment.second)};
}

}

ROUTE("GET", "/api/avatar", [](Visit& visit) { return Avatar(visit, Sender(visit).id); })
ROUTE("GET", "/api/v2/users/{id}/avatar", [](Visit& visit) {
    Sender(visit);
    return Avatar(visit, visit.Part<People>().Get(visit.Number("id")).id);
})
ROUTE("PUT", "/api/avatar", [](Visit& visit) {
    auto& look = visit.Part<Looks>().Of(Sender(visit).id);
    auto sent = visit.Sent();
    if (sent.value("last_version", 0) != look.version) return visit.Refuse(422, {{"error", "changed meanwhile"}});
    look.avatar = sent["avatar_data"];
    return visit.Reply({{"version", ++look.version}});
})

ROUTE("GET", "/api/avatar/items/shop", Shop)
ROUTE("GET", "/api/avatar/items/gift_shop", Shop)
ROUTE("GET", "/api/avatar/items/wardrobe", Wardrobe)
ROUTE("GET", "/api/avatar/items/user_inventory", Wardrobe)

ROUTE("POST", "/api/avatar/items/{id}/purchase", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& garment = Looks::Get(item.garment);
    MoveCoins(person, -garment.price, "avatar", "avatar_item_purchase", "Avatar::Item", garment.code);
    visit.Part<Looks>().Of(person.id).wardrobe.push_back(item);
    return visit.Reply({{"coin_balance", person.coins}});
})
ROUTE("POST", "/api/avatar/items/{id}/sell", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& wardrobe = visit.Part<Looks>().Of(person.id).wardrobe;
    auto found = std::find_if(wardrobe.begin(), wardrobe.end(), [&](auto& owned) {
        return owned.garment == item.garment && owned.colour == item.colour && owned.second == item.second;
    });
    if (found == wardrobe.end()) return visit.Refuse(422, {{"error", "not yours"}});
    wardrobe.erase(found);
    auto& garment = Looks::Get(item.garment);
    MoveCoins(person, garment.price / 2, "avatar", "avatar_item_sale", "Avatar::Item", garment.code);
    return visit.Reply({{"coin_balance", person.coins}});
})
ROUTE("POST", "/api/avatar/items/{id}/gift", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& garment = Looks::Get(item.garment);
    visit.Part<Gifts>().Send(visit, person, visit.Number("user_id"), "avatar", garment.price,
                             {garment.code, item.colour, item.second});
    return visit.Reply({{"coin_balance", person.coins}});
})

}
