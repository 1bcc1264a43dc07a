// Avatars, their shop and wardrobes.
#include "school/Looks.h"

#include <filesystem>

#include "avatars/model/AvatarHelperMethods.h"
#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "school/Gifts.h"

namespace School {

// Sells and keeps the clothes and faces of avatars. Shop reads the garments from the avatar
// bundle, and their ids are what wardrobes and requests refer to. Looks holds one look per person,
// and its constructor dresses five of them. The buying, selling and gift routes turn a request
// into an Owned with Asked, and buying and selling compare it with what the person has before
// coins move. Saving an avatar works only from its latest version.
const std::vector<Garment>& Looks::Shop() {
    // Built on the first call and never changed afterwards, so the references and pointers that
    // Get and Named hand out stay valid while the program runs.
    static const std::vector<Garment> shop = [] {
        std::vector<Garment> all;
        auto file = Engine::Assets::BesideProgram() + "/app/avatar-3d.bundle";
        // Without the bundle the shop is empty, and it stays so until a restart, because the list
        // is built just once.
        if (!std::filesystem::exists(file)) return all;
        auto bundle = Engine::BundleFile::Open(file);
        for (auto& entry : bundle->Entries()) {
            // The check for a string has to come first: get would throw on options of another
            // type.
            if (entry.kind != "data" || !entry.options.is_string() ||
                !entry.options.get<std::string>().ends_with("AvatarItemAsset"))
                continue;
            auto fields = entry.Document()["fields"];
            auto category = Kelvex::Avatar3D::CategoryNamed(fields.value("category", "Skin"));
            // Nothing at all is not for sale.
            if (!category || (!fields.contains("look") && *category != Kelvex::Avatar3D::AvatarItemCategory::Skin)) continue;
            // Ids count the garments that were kept, from 1, so skipped entries leave no gap:
            // after two garments the next gets id 3. They depend on the order in the bundle and
            // shift when a garment is put in before others.
            Garment garment{int(all.size()) + 1, entry.name,
                            Kelvex::Avatar3D::AvatarHelperMethods::ConvertAvatarItemCategory(*category),
                            fields.value("price", 0), "", "", fields.value("everybodyHasIt", false)};
            auto colours = fields.value("defaultColours", Json::array());
            // Faces keep both colours empty, and a garment with a single default colour keeps an
            // empty second one. These empty strings take part in the comparison of Owned.
            if (!garment.IsFace() && !colours.empty()) garment.colour = colours[0];
            if (!garment.IsFace() && colours.size() > 1) garment.second = colours[1];
            all.push_back(std::move(garment));
        }
        return all;
    }();
    return shop;
}

const Garment& Looks::Get(int id) {
    for (auto& garment : Shop())
        if (garment.id == id) return garment;
    // Throws the answer itself, so callers can use the reference without a check.
    throw Answer{404, R"({"error": "no such item"})"};
}
// Null when no garment has the code, as for every code when the bundle is absent, so callers must
// check.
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
            // The two bare strings in the inner braces become a JSON array, while the pairs with a
            // key around them become an object.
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
        // A made avatar starts at version 1. Who has none stays at 0, and that is the last_version
        // to send with a first save.
        Of(s.person) = {{{"features", features}, {"HasWheelchair", s.sits}}, 1, {}};
        // Only the top is put in the wardrobe, and only if the catalogue has it.
        if (auto* top = Named(s.top)) Of(s.person).wardrobe = {{top->id, s.topColour, ""}};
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
    // Looks::Of makes an empty look for whatever number it gets, so a given id is turned into a
    // person first; 0 means the sender.
    return visit.Part<Looks>().Of(id ? visit.Part<People>().Get(id).id : person.id);
}

// Ownership goes by garment and both colours together. A hoodie bought in red is not owned in blue
// and can be bought again, while faces belong to everybody, as do first garments in their default
// colours.
bool Owns(const Looks::Look& look, const Looks::Owned& item) {
    auto& garment = Looks::Get(item.garment);
    bool hasFirst = garment.first && item.colour == garment.colour && item.second == garment.second;
    return garment.IsFace() || hasFirst || std::count(look.wardrobe.begin(), look.wardrobe.end(), item) > 0;
}

Answer Shop(Visit& visit) {
    auto& look = Meant(visit);
    Json items = Json::array();
    // Each garment is checked in its default colours only, so one bought in another colour is
    // still listed as not purchased.
    for (auto& garment : Looks::Shop())
        if (!garment.IsFace())
            items.push_back(Listed(garment, garment.colour, garment.second,
                                   Owns(look, {garment.id, garment.colour, garment.second})));
    return visit.Reply({{"items", items}});
}

Answer Wardrobe(Visit& visit) {
    Json items = Json::array();
    // What everybody has comes first and is marked as not purchased, since it is not in the stored
    // wardrobe and can't be sold. Bought pieces follow, so a garment may be listed twice in
    // different colours.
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
    // An id that is not in the catalogue ends the request here with 404, before the colours are
    // looked at.
    auto& garment = Looks::Get(visit.Number("id"));
    auto sent = visit.Sent();
    auto colour = [&](const char* key, const std::string& otherwise) {
        auto found = sent.find(key);
        // A colour sent as null or as a number counts as not named.
        return found != sent.end() && found->is_string() ? found->get<std::string>() : otherwise;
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
    // Keeps one device from overwriting another. If both have loaded version 3, the first save
    // makes it 4, and the second, still sending 3, is refused and must load again.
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
    // Has to come before the payment, so that nobody pays for what they own already.
    if (Owns(visit.Part<Looks>().Of(person.id), item)) return visit.Refuse(422, {{"error", "yours already"}});
    MoveCoins(person, -garment.price, "avatar", "avatar_item_purchase", "Avatar::Item", garment.code);
    // Added after the coins have moved, so an exception from MoveCoins would leave the wardrobe as
    // it was.
    visit.Part<Looks>().Of(person.id).wardrobe.push_back(item);
    return visit.Reply({{"coin_balance", person.coins}});
})
ROUTE("POST", "/api/avatar/items/{id}/sell", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& wardrobe = visit.Part<Looks>().Of(person.id).wardrobe;
    // Looks for the exact colours, and only among bought pieces: the first garment that everybody
    // has is not found here.
    auto found = std::find(wardrobe.begin(), wardrobe.end(), item);
    if (found == wardrobe.end()) return visit.Refuse(422, {{"error", "not yours"}});
    // Removes a single piece. The iterator is invalid from here on, so the garment is looked up by
    // the copy in item.
    wardrobe.erase(found);
    auto& garment = Looks::Get(item.garment);
    // The purse gets SalePrice, not the full price: a garment of 65 brings back 52.
    MoveCoins(person, garment.SalePrice(), "avatar", "avatar_item_sale", "Avatar::Item", garment.code);
    return visit.Reply({{"coin_balance", person.coins}});
})
ROUTE("POST", "/api/avatar/items/{id}/gift", [](Visit& visit) {
    auto& person = Sender(visit);
    auto item = Asked(visit);
    auto& garment = Looks::Get(item.garment);
    // Here user_id names the other person of the gift, not whose shop is shown. The balance in the
    // answer is read after Send.
    visit.Part<Gifts>().Send(visit, person, visit.Number("user_id"), "avatar", garment.price,
                             {garment.code, item.colour, item.second});
    return visit.Reply({{"coin_balance", person.coins}});
})

}
