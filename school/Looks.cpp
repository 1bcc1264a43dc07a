// Avatars, their shop and wardrobes.
#include "school/Looks.h"

#include "school/Gifts.h"

namespace School {

const std::vector<Garment>& Looks::Shop() {
    static const std::vector<Garment> shop = {
        {1, "Star Top", "clothing_tops", 40, "4AA8FF", "", true},
        {2, "Striped Top", "clothing_tops", 60, "FFFFFF", "", true},
        {3, "Hoodie", "clothing_tops", 120, "FF6B6B"},
        {4, "Football Shirt", "clothing_tops", 150, "3CC47C"},
        {5, "Jeans", "clothing_bottoms", 50, "3F6FB5", "", true},
        {6, "Shorts", "clothing_bottoms", 30, "FF9F43", "", true},
        {7, "Skirt", "clothing_bottoms", 70, "B36BFF", "", true},
        {8, "Trainers", "clothing_feet", 60, "FFFFFF", "FF6B6B", true},
        {9, "Wellies", "clothing_feet", 45, "FFC93C", "", true},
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
        {20, "wheelchair1", "clothing_wheelchairs", 0, "4AA8FF", "3B2F57", true},
        {21, "Curly Hair", "face_hair", 0},
        {22, "Long Hair", "face_hair", 0},
        {23, "Short Hair", "face_hair", 0},
        {24, "Freckles", "face_details", 0},
        {101, "Skin", "face_skin", 0},
        {102, "Button Nose", "face_nose", 0},
        {103, "Snub Nose", "face_nose", 0},
        {104, "Wide Nose", "face_nose", 0},
        {105, "Long Nose", "face_nose", 0},
        {106, "Round Ears", "face_ears", 0},
        {107, "Small Ears", "face_ears", 0},
        {108, "Elf Ears", "face_ears", 0},
        {109, "Round Eyes", "face_eyes", 0},
        {110, "Big Eyes", "face_eyes", 0},
        {111, "Small Eyes", "face_eyes", 0},
        {112, "Happy Eyes", "face_eyes", 0},
        {113, "Long Lashes", "face_eyes", 0},
        {114, "Sleepy Eyes", "face_eyes", 0},
        {115, "Smile", "face_mouth", 0},
        {116, "Small Smile", "face_mouth", 0},
        {117, "Smirk", "face_mouth", 0},
        {118, "Laugh", "face_mouth", 0},
        {119, "Grin", "face_mouth", 0},
        {120, "Surprise", "face_mouth", 0},
        {121, "Cheeky Tongue", "face_mouth", 0},
        {122, "Arched Eyebrows", "face_eyebrows", 0},
        {123, "Straight Eyebrows", "face_eyebrows", 0},
        {124, "Bushy Eyebrows", "face_eyebrows", 0},
        {125, "Thin Eyebrows", "face_eyebrows", 0},
        {126, "Raised Eyebrows", "face_eyebrows", 0},
        {127, "Plaster", "face_details", 0},
        {128, "Cat Whiskers", "face_details", 0},
        {129, "Star Paint", "face_details", 0},
        {130, "Rosy Cheeks", "face_details", 0},
        {131, "Bob", "face_hair", 0},
        {132, "Bunches", "face_hair", 0},
        {133, "Bun", "face_hair", 0},
        {134, "Space Buns", "face_hair", 0},
        {135, "Ponytail", "face_hair", 0},
        {136, "Plaits", "face_hair", 0},
        {137, "Spiky Hair", "face_hair", 0},
        {138, "Mohican", "face_hair", 0},
        {139, "Buzz Cut", "face_hair", 0},
        {140, "Afro", "face_hair", 0},
        {141, "Rocket Top", "clothing_tops", 80, "4AA8FF"},
        {142, "Butterfly Top", "clothing_tops", 80, "FFC93C"},
        {143, "Strawberry Top", "clothing_tops", 70, "FF7FB0"},
        {144, "Dinosaur Top", "clothing_tops", 110, "2DB27C"},
        {145, "Robot Top", "clothing_tops", 110, "B36BFF"},
        {146, "Unicorn Top", "clothing_tops", 140, "FF7FB0"},
        {147, "Pizza Top", "clothing_tops", 65, "FF9F43"},
        {148, "Whale Top", "clothing_tops", 90, "2CC4B8"},
        {149, "Bee Top", "clothing_tops", 75, "FFC93C"},
        {150, "Dragon Top", "clothing_tops", 160, "F6455D"},
        {151, "Planet Top", "clothing_tops", 130, "3B2F57"},
        {152, "Guitar Top", "clothing_tops", 100, "8A63E8"},
        {153, "Cactus Top", "clothing_tops", 55, "FFFFFF"},
        {154, "Heart Top", "clothing_tops", 60, "FFFFFF"},
        {155, "Joggers", "clothing_bottoms", 60, "3B2F57"},
        {156, "Long Skirt", "clothing_bottoms", 90, "2CC4B8"},
        {157, "Party Shoes", "clothing_feet", 85, "F6455D"},
        {158, "Sunglasses", "clothing_eyewear", 120, "3B2F57"},
        {159, "Pearl Earrings", "clothing_earwear", 60, "FFFFFF"},
        {160, "Headphones", "clothing_earwear", 220, "F6455D"},
        {161, "Hearing Aid", "clothing_earwear", 0, "4AA8FF", "", true},
        {162, "Sun Hat", "clothing_headwear", 85, "FFC93C", "FF6B6B"},
        {163, "Party Hat", "clothing_headwear", 40, "FF7FB0", "FFC93C"},
        {164, "Top Hat", "clothing_headwear", 320, "3B2F57", "F6455D"},
        {165, "Cat Ears", "clothing_headwear", 150, "3B2F57"},
        {166, "Hair Bow", "clothing_headwear", 25, "FF7FB0"},
        {167, "Flower Crown", "clothing_headwear", 260},
        {168, "Bee Suit", "clothing_outfits", 500, "FFC93C", "3B2F57"},
        {169, "Racing Suit", "clothing_outfits", 750, "F6455D", "FFFFFF"},
        {170, "Pyjamas", "clothing_outfits", 180, "B36BFF", "FFFFFF"},
        {171, "Cargo Trousers", "clothing_bottoms", 110, "2DB27C"},
        {172, "Sporty Trousers", "clothing_bottoms", 130, "3B2F57", "FFFFFF"},
        {173, "Flared Trousers", "clothing_bottoms", 160, "FF7FB0"},
        {174, "Rolled Jeans", "clothing_bottoms", 95, "3F6FB5", "FFFFFF"},
        {175, "Football Shorts", "clothing_bottoms", 70, "F6455D", "FFFFFF"},
        {176, "Tutu", "clothing_bottoms", 240, "FF7FB0"},
        {177, "Party Skirt", "clothing_bottoms", 140, "8A63E8", "FFC93C"},
        {178, "Football Boots", "clothing_feet", 150, "3B2F57", "3CC47C"},
        {179, "Snow Boots", "clothing_feet", 130, "8A4B32", "FFFFFF"},
        {180, "Bunny Slippers", "clothing_feet", 210, "FF7FB0"},
        {181, "Monster Feet", "clothing_feet", 280, "3CC47C", "FFFFFF"},
        {182, "Rocket Boots", "clothing_feet", 850, "4AA8FF", "FFC93C"},
        {183, "Sandals", "clothing_feet", 35, "8A4B32"},
        {184, "Square Glasses", "clothing_eyewear", 80, "F6455D"},
        {185, "Star Glasses", "clothing_eyewear", 260, "FFC93C"},
        {186, "Heart Glasses", "clothing_eyewear", 240, "FF7FB0"},
        {187, "Eye Patch", "clothing_eyewear", 90, "3B2F57"},
        {188, "Monocle", "clothing_eyewear", 170, "FFC93C"},
        {189, "Hoop Earrings", "clothing_earwear", 75, "FFC93C"},
        {190, "Ear Muffs", "clothing_earwear", 110, "2CC4B8"},
        {191, "Wizard Hat", "clothing_headwear", 550, "4A4FB8", "FFC93C"},
        {192, "Chef Hat", "clothing_headwear", 190, "FFFFFF"},
        {193, "Bunny Ears", "clothing_headwear", 170, "FFFFFF"},
        {194, "Alien Antennae", "clothing_headwear", 230, "3CC47C"},
        {195, "Halo", "clothing_headwear", 1500, "FFC93C"},
        {196, "Hero Suit", "clothing_outfits", 1100, "3F6FB5", "F6455D"},
        {197, "Penguin Suit", "clothing_outfits", 700, "3B2F57", "FFFFFF"},
        {198, "Skeleton Suit", "clothing_outfits", 480, "3B2F57", "FFFFFF"},
        {199, "Knight Armour", "clothing_outfits", 3000, "FFFFFF", "FFC93C"},
        {200, "Ball Gown", "clothing_outfits", 1400, "B36BFF", "FFC93C"},
        {201, "Wizard Robe", "clothing_outfits", 1250, "4A4FB8", "FFC93C"},
        {202, "wheelchair2", "clothing_wheelchairs", 900, "F6455D", "FFC93C"},
        {203, "wheelchair3", "clothing_wheelchairs", 600, "2CC4B8", "FFFFFF"},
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
    struct Start { int person; const char *skin, *hair, *hairColour, *mouth, *top, *topColour, *bottoms, *bottomsColour; bool sits; };
    for (auto& s : {Start{102, "8D5524", "Afro", "2B1B12", "Laugh", "Bee Top", "FFC93C", "Shorts", "FF9F43", false},
                    Start{103, "F1C27D", "Long Hair", "B5651D", "Grin", "Hoodie", "FF6B6B", "Jeans", "3F6FB5", false},
                    Start{104, "FFDBAC", "Spiky Hair", "D9A441", "Smirk", "Rocket Top", "4AA8FF", "Jeans", "3F6FB5", true},
                    Start{105, "C68642", "Plaits", "2B1B12", "Smile", "Football Shirt", "3CC47C", "Skirt", "B36BFF", false},
                    Start{106, "8D5524", "Short Hair", "2B1B12", "Small Smile", "Robot Top", "B36BFF", "Jeans", "3F6FB5", false}}) {
        auto feature = [](const char* code, const char* colour, const char* second = "FFFFFF") {
            return Json{{"code", code}, {"colours", {colour, second}}};
        };
        Json features = {{"Skin", feature("Skin", s.skin)},
                         {"Nose", feature("Button Nose", s.skin)},
                         {"Ears", feature("Round Ears", s.skin)},
                         {"Eyes", feature("Round Eyes", "33264A")},
                         {"Eyebrows", feature("Arched Eyebrows", s.hairColour)},
                         {"Mouth", feature(s.mouth, "8E2A48")},
                         {"Hair", feature(s.hair, s.hairColour)},
                         {"Tops", feature(s.top, s.topColour)},
                         {"Bottoms", feature(s.bottoms, s.bottomsColour)},
                         {"Feet", feature("Trainers", "FFFFFF", "FF6B6B")},
                         {"Wheelchair", feature(s.sits ? "wheelchair1" : "No Wheelchair", "4AA8FF", "3B2F57")}};
        Of(s.person) = {{{"features", features}, {"HasWheelchair", s.sits}}, 1, {{Named(s.top)->id, s.topColour, ""}}};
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

bool Owns(const Looks::Look& look, const Looks::Owned& item) {
    auto& garment = Looks::Get(item.garment);
    bool hasFirst = garment.first && item.colour == garment.colour && item.second == garment.second;
    return garment.IsFace() || hasFirst || std::count(look.wardrobe.begin(), look.wardrobe.end(), item) > 0;
}

Answer Shop(Visit& visit) {
    auto& look = Meant(visit);
    Json items = Json::array();
    for (auto& garment : Looks::Shop())
        if (!garment.IsFace())
            items.push_back(Listed(garment, garment.colour, garment.second,
                                   Owns(look, {garment.id, garment.colour, garment.second})));
    return visit.Reply({{"items", items}});
}

Answer Wardrobe(Visit& visit) {
    Json items = Json::array();
    for (auto& garment : Looks::Shop())
        if (garment.IsFace() || garment.first)
            items.push_back(Listed(garment, garment.IsFace() ? "" : garment.colour, garment.second, false));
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
    // Who plays for the computer wears what the app chooses.
    if (int id = visit.Number("id"); id <= 0 && id >= -3) return visit.Reply({{"avatar_data", nullptr}, {"version", 0}});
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
    if (Owns(visit.Part<Looks>().Of(person.id), item)) return visit.Refuse(422, {{"error", "yours already"}});
    MoveCoins(person, -garment.price, "avatar", "avatar_item_purchase", "Avatar::Item", garment.code);
    visit.Part<Looks>().Of(person.id).wardrobe.push_back(item);
    return visit.Reply({{"coin_balance", person.coins}});
})
ROUTE("POST", "/api/avatar/items/{id}/sell", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& wardrobe = visit.Part<Looks>().Of(person.id).wardrobe;
    auto found = std::find(wardrobe.begin(), wardrobe.end(), item);
    if (found == wardrobe.end()) return visit.Refuse(422, {{"error", "not yours"}});
    wardrobe.erase(found);
    auto& garment = Looks::Get(item.garment);
    MoveCoins(person, garment.SalePrice(), "avatar", "avatar_item_sale", "Avatar::Item", garment.code);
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
