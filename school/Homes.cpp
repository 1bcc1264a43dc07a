// Houses and gardens, their shop and what stands in them.
#include "school/Homes.h"

#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "school/Gifts.h"

namespace School {

namespace {

/// The catalogue that the app itself goes by: prices and codes are the same everywhere.
std::vector<Furnishing> ReadCatalogue(std::string content) {
    if (content.empty()) content = Engine::Assets::BesideProgram();
    std::vector<Furnishing> all;
    std::error_code missing;
    // Passing the error code turns a missing folder into an empty loop instead of an exception;
    // the catalogue then stays empty and Homes::Of reads it again on the next call.
    for (auto& file : std::filesystem::directory_iterator(content + "/bundles", missing)) {
        if (!file.path().filename().string().starts_with("world-items-")) continue;
        auto bundle = Engine::BundleFile::Open(file.path());
        for (auto& entry : bundle->Entries()) {
            if (entry.kind != "data" || !entry.options.is_string() ||
                !entry.options.get<std::string>().ends_with("InventoryItemAsset"))
                continue;
            auto fields = entry.Document()["fields"];
            // Ids count from 1 in the order of reading, and a directory is listed in no particular
            // order, so an id may mean another item after a restart; owned and bought go by code
            // instead. Whether wallpaperTexture is there at all is what counts, not its value.
            all.push_back({int(all.size()) + 1, entry.name, fields.value("category", ""), fields.value("price", 0),
                           fields.contains("wallpaperTexture"), fields.value("isSurface", false),
                           fields.value("canPlaceOnSurface", false)});
        }
    }
    return all;
}

// Walks down through children, so the Globe on a Desk is found too. Null children, as Placed
// writes them for bare things, count as 0 and end the recursion.
int CountPlaced(const Json& items, const std::string& code) {
    int count = 0;
    if (items.is_array())
        for (auto& item : items)
            count += (item.value("code", "") == code) + CountPlaced(item.value("children", Json()), code);
    return count;
}
// Takes garden and house together, since owned is one number for the whole home. A wallpaper
// counts once for each wall that has it.
int CountPlaced(const Homes::Home& home, const std::string& code) {
    int count = 0;
    for (auto& space : home.spaces)
        count += CountPlaced(space.items, code) + int(std::count(space.walls.begin(), space.walls.end(), code));
    return count;
}

/// How many of it somebody may sell: bought ones that stand nowhere.
int Sellable(Homes::Home& home, const Furnishing& item) {
    int placed = CountPlaced(home, item.code);
    // Three owned, one of them bought and one placed, gives min(1, 2) = 1. A wallpaper owned once
    // but on two walls gives 1 - 2 = -1, which max lifts to 0. Reading with [] adds missing codes
    // as 0, so home cannot be const.
    return std::max(0, std::min(home.bought[item.code], home.owned[item.code] - placed));
}

/// An item as the shop and the inventory list it for somebody.
Json Listed(Visit& visit, int person, const Furnishing& item) {
    auto& home = Homes::Of(visit).Of(person);
    bool garden = item.IsOf("garden");
    return {{"id", item.id},
            {"owned", home.owned[item.code]},
            {"pending_gifts", visit.Part<Gifts>().Pending(person, garden ? "garden" : "house", item.code)},
            {"placed", CountPlaced(home, item.code)},
            {"sellable", Sellable(home, item)},
            {"category", item.category},
            {"code", item.code},
            {"item_group_code", item.code},
            {"item_group_default", true},
            {"price", item.price},
            {"placementType", item.endless ? "wall" : "floor"},
            {"house_placement", !garden},
            {"garden_placement", garden},
            {"floor_placement", !item.endless},
            {"wall_placement", item.endless},
            {"stackable_item", item.isSmall},
            {"stackable_surface", item.isSurface},
            {"infinite_placement", item.endless}};
}

// For a gift the balance is the giver's and the counts are the receiver's. Call it after coins and
// counts have changed, as it reads both afresh.
Answer Bought(Visit& visit, const Person& person, int owner, const Furnishing& item) {
    auto listed = Listed(visit, owner, item);
    return visit.Reply({{"coin_balance", person.coins},
                        {"owned", listed["owned"]},
                        {"sellable", listed["sellable"]},
                        {"pending_gifts", listed["pending_gifts"]}});
}

/// What stands there: a code, its place and how it is turned, and what stands on it.
Json Placed(const char* code, float x, float z, float turn = 0, float y = 0.01f, Json on = nullptr) {
    // The turn is the fifth number of pos. What stands on something has coordinates of the same
    // space, not relative ones: the Globe at 1.6, 1.9 is on the Desk at 1.9, 1.9, raised to .62.
    return {{"code", code}, {"pos", {x, y, z, 0, turn, 0}}, {"children", std::move(on)}};
}

/// As full as a garden gets: 150 things, most of them small.
Json FullGarden() {
    // These 9, the loop's 84 (5 * 9 and 7 + 4 * 8) and the 57 in the rows after it make the 150.
    Json all = {Placed("Fountain", 3, 2.6f), Placed("Picnic Table", .2f, 2.4f), Placed("Bush", 5.4f, 2), Placed("Bush", 5.4f, 3.4f),
                Placed("Lantern", -3.6f, 1.6f), Placed("Lantern", -3, 3), Placed("Garden Gnome", -4, 2.4f), Placed("Garden Gnome", -3.6f, 3.4f),
                Placed("Bird House", -4.8f, 1.8f)};
    auto row = [&](std::vector<const char*> codes, int count, float x, float z, float step) {
        for (int i = 0; i < count; ++i) all.push_back(Placed(codes[std::size_t(i) % codes.size()], x + float(i) * step, z));
    };
    for (int i = 0; i < 5; ++i) {
        float z = -5.2f + float(i) * 0.6f;
        row({"Daisy", "Tulips", "Violet", "Mushroom", "Sunflower"}, 9, -6, z, .6f);
        row({"Violet", "Strawberries", "Daisy", "Tall Grass"}, i ? 8 : 7, 1.8f, z, .6f);
    }
    row({"Daisy", "Tulips"}, 11, 0, 4.3f, .6f);
    row({"Brick Path"}, 13, -6, -1, 1);
    row({"Gravel", "Stepping Stone"}, 13, -6, 0, 1);
    row({"Fence"}, 4, -6, 1, 1);
    row({"Fence"}, 6, 1, 1, 1);
    row({"Flower Bed"}, 2, -6, 3, 1);
    row({"Flower Bed"}, 1, -6, 4, 1);
    row({"Hedge"}, 7, 0, 5, 1);
    return all;
}

/// The garden and house that each begins with. No two neighbours have the same.
std::pair<Json, Json> Furnished(int person) {
    Json bedroom = {Placed("Bed", -2.25f, 1.35f), Placed("Round Table", -1.6f, -1.2f), Placed("Red Chair", -1.6f, -.4f),
                    Placed("Blue Chair", -2.5f, -1.2f, -90)};
    // Has to come before the switch: 107 % 6 is 5, which would lead to the default garden.
    if (person == 107) return {FullGarden(), bedroom};
    // Ids six apart begin alike: 108 gets what 102 has. The garden is returned first, the house
    // second.
    switch (person % 6) {
        case 0:  // 102: a play garden
            // A single thing on top is wrapped with Json::array, as braces around one value may
            // just copy it, and CountPlaced and Own skip children that are no array.
            return {{Placed("Garden Bench", -4.8f, 2.4f), Placed("Swing", 3.6f, 2.6f), Placed("Sandpit", -4.2f, -1.2f),
                     Placed("Apple Tree", 5.6f, -.6f), Placed("Football", 1.8f, .8f), Placed("Flower Bed", 1, 4),
                     Placed("Flower Bed", 2, 4), Placed("Daisy", -1.4f, -3), Placed("Sunflower", -5.8f, 3.8f)},
                    {Placed("Bed", -2.25f, 1.35f), Placed("Desk", 1.9f, 1.9f, 0, .01f, Json::array({Placed("Globe", 1.6f, 1.9f, 0, .62f)})),
                     Placed("Red Chair", 1.7f, 1.15f, 180), Placed("Beanbag", -2.2f, -1.6f), Placed("Toy Car", -.9f, -1.4f, 40),
                     Placed("Building Blocks", -.6f, 1.9f)}};
        case 1:  // 103: a quiet one with a pond
            return {{Placed("Pond", 2.8f, -.4f), Placed("Garden Bench", 2.8f, 1.8f), Placed("Palm Tree", 5.6f, 2.8f),
                     Placed("Rose Bush", -4.4f, 1.6f), Placed("Rose Bush", -3.2f, 2.4f), Placed("Lantern", .6f, 2),
                     Placed("Garden Gnome", -2.6f, -1.4f, 20), Placed("Violet", -5.4f, -2)},
                    {Placed("Sofa", -1.6f, 1.8f), Placed("Long Table", -1.7f, -1.4f, 0, .01f, Json::array({Placed("Fruit Bowl", -1.7f, -1.4f, 0, .59f)})),
                     Placed("Wooden Chair", -1.7f, -2.1f, 180), Placed("Floor Lamp", -2.6f, .4f), Placed("Telescope", 1.9f, 1.7f)}};
        case 2:  // 104: for sport
            return {{Placed("Goal", 4.6f, 2.6f, 30), Placed("Football", 2.6f, .6f), Placed("Trampoline", -4, 1.6f),
                     Placed("Garden Bench", -4, -2, 180), Placed("Pine", 5.8f, -2.6f), Placed("Tulips", -1.6f, 3.6f)},
                    {Placed("Bunk Bed", -2.25f, 1.35f), Placed("Toy Chest", -.8f, 2.1f, 0, .01f, Json::array({Placed("Teddy Bear", -.8f, 2.1f, 0, .48f)})),
                     Placed("Beanbag", 2.2f, 1.7f), Placed("Drum", -2.3f, -1.4f)}};
        case 3:  // 105: somebody with taste, and the coins for it
            return {{Placed("Fountain", 3, 1), Placed("Hammock", -4.9f, 1.4f), Placed("Windmill", 5.4f, 3.6f),
                     Placed("Blossom Tree", -5.6f, -.8f), Placed("Flamingo", 1.2f, -1.2f), Placed("Flamingo", 1.9f, -1.7f, 40),
                     Placed("Garden Table", -3, -1.4f)},
                    {Placed("Bed", -2.25f, 1.35f), Placed("Throne", 2.1f, 1.7f), Placed("Lava Lamp", -.9f, 2.1f), Placed("Giant Teddy", -2, -1.5f, 200)}};
        case 4:  // 106: nearly grown up
            return {{Placed("Barbecue", -3.4f, 2), Placed("Picnic Table", 3, 1.4f), Placed("Deckchair", -3.8f, -1.4f),
                     Placed("Camp Fire", 2.6f, -2.6f), Placed("Tent", 4.8f, -2.4f, -30)},
                    {Placed("Sofa", -1.7f, 1.8f), Placed("Desk", 1.9f, 1.9f, 0, .01f, Json::array({Placed("Computer", 1.8f, 1.95f, 0, .62f)})),
                     Placed("Armchair", -2.2f, -1.4f, -120), Placed("Robot", 2.2f, .9f, -40)}};
        default:  // 101 and whoever is new
            return {{Placed("Garden Bench", .2f, 3.6f), Placed("Sunflower", 1, 2)}, bedroom};
    }
}

/// For the inventory of whoever is new: something to do at once.
const std::map<std::string, int> toBegin = {{"Football", 1}, {"Teddy Bear", 1}, {"Daisy", 1}, {"Tulips", 1}, {"Sunflower", 1}};

// Adds one for each thing standing there, children included. Both keys must be present, because []
// on a const Json may not be asked for a missing one; Placed writes both.
void Own(std::map<std::string, int>& owned, const Json& items) {
    if (!items.is_array()) return;
    for (auto& item : items) {
        ++owned[item["code"]];
        Own(owned, item["children"]);
    }
}

/// The sender's own space of that id, when the app has seen its newest version.
Homes::Space& Change(Visit& visit, const Json& sent) {
    for (auto& space : Homes::Of(visit).Of(Sender(visit).id).spaces) {
        if (space.id != visit.Number("id")) continue;
        // With version 3 on two devices, the first change makes it 4 and the second, still sending
        // 3, gets 422 instead of overwriting it. A missing last_version counts as 0.
        if (sent.value("last_version", 0) != space.version) throw Answer{422, R"({"error": "changed meanwhile"})"};
        return space;
    }
    throw Answer{404, R"({"error": "no such space"})"};
}

// The layout sent replaces the whole content of the space, so placing, moving and removing are the
// same work and share this handler.
Answer ChangeItems(Visit& visit) {
    auto sent = visit.Sent();
    auto& space = Change(visit, sent);
    auto items = sent.value("item_layout", Json::object()).value("items", Json::array());
    auto& home = Homes::Of(visit).Of(Homes::OwnerOf(space.id));
    // The new items go in before the check, because CountPlaced looks at the whole home: with two
    // owned and one in the house, a garden with two counts 3 and is refused. The old layout then
    // goes back and the version stays, so the app's last_version still fits.
    auto before = std::exchange(space.items, items);
    for (auto& code : sent.value("item_codes", Json::array()))
        if (code.is_string() && CountPlaced(home, code) > home.owned[code]) {
            space.items = before;
            return visit.Refuse(422, {{"error", "not yours"}});
        }
    return visit.Reply({{"version", ++space.version}});
}

}

Homes& Homes::Of(Visit& visit) {
    auto& homes = visit.Part<Homes>();
    // Filled on first use, so go through here rather than Part<Homes>, which may still have an
    // empty catalogue.
    if (homes._catalogue.empty()) homes._catalogue = ReadCatalogue(visit.school->ContentFolder());
    return homes;
}

const Furnishing& Homes::Get(int id) const {
    for (auto& item : _catalogue)
        if (item.id == id) return item;
    throw Answer{404, R"({"error": "no such item"})"};
}

Homes::Home& Homes::Of(int person) {
    // Makes a home for whatever number it is asked, so the shop and space routes pass an id from
    // the request through People::Get first.
    auto [found, isNew] = _homes.try_emplace(person);
    auto& home = found->second;
    if (!isNew) return home;
    auto [garden, house] = Furnished(person);
    home.owned = toBegin;
    home.owned["whitewall"] = 1;
    home.owned["Striped Wallpaper"] = 1;
    // What already stands there is added to toBegin: 101 has one Sunflower from each, so owned is
    // 2, placed 1 and one is free. bought stays empty, so none of it can be sold.
    Own(home.owned, garden);
    Own(home.owned, house);
    // 102 gets spaces 1021 and 1022, and OwnerOf must lead from such an id back to the person. Odd
    // ids begin with Striped Wallpaper on one of five walls, which the one owned above covers.
    home.spaces = {{person * 10 + 1, "garden", garden},
                   {person * 10 + 2, "house", house, {person % 2 ? "Striped Wallpaper" : "", "", "", ""}}};
    return home;
}

ROUTE("GET", "/api/world/shop", [](Visit& visit) {
    auto& person = Sender(visit);
    // With a user_id the counts listed are that person's; 0 means the sender's own.
    int friendId = visit.Number("user_id"), meant = friendId ? visit.Part<People>().Get(friendId).id : person.id;
    Json categories = Json::object();
    for (auto& item : Homes::Of(visit).Catalogue())
        if (item.IsOf(visit.Text("location")) && item.price > 0) categories[item.category].push_back(Listed(visit, meant, item));
    return visit.Reply({{"items", categories}});
})

ROUTE("GET", "/api/world/inventory", [](Visit& visit) {
    auto& person = Sender(visit);
    Json items = Json::array();
    // Goes through the catalogue rather than owned, so a code that the catalogue lacks is not
    // shown, though it is counted. Unlike in the shop, things without a price do appear.
    for (auto& item : Homes::Of(visit).Catalogue())
        if (item.IsOf(visit.Text("location")) && Homes::Of(visit).Of(person.id).owned[item.code] > 0)
            items.push_back(Listed(visit, person.id, item));
    return visit.Reply({{"items", items}});
})

ROUTE("POST", "/api/world/shop/{id}/purchase", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Of(visit).Get(visit.Number("id"));
    auto& home = Homes::Of(visit).Of(person.id);
    if (item.price <= 0) return visit.Refuse(404);
    if (item.endless && home.owned[item.code]) return visit.Refuse(422, {{"error", "already yours"}});
    // The coins go before the counts, so if MoveCoins throws, nothing was gained. owned and bought
    // rise together, which is what later lets the thing be sold.
    MoveCoins(person, -item.price, "world", "world_item_purchase", "World::Item", item.code);
    ++home.owned[item.code], ++home.bought[item.code];
    return Bought(visit, person, person.id, item);
})
ROUTE("POST", "/api/world/shop/{id}/sell", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Of(visit).Get(visit.Number("id"));
    auto& home = Homes::Of(visit).Of(person.id);
    int placed = CountPlaced(home, item.code);
    // The two refusals together demand a Sellable above 0, but say which limit was hit. With 2
    // owned and 2 placed, selling would leave 1 for 2 places.
    if (home.owned[item.code] <= placed)
        return visit.Refuse(422, {{"error", "Owned must be greater than or equal to " + std::to_string(placed)}});
    if (home.bought[item.code] <= 0) return visit.Refuse(422, {{"error", "Purchased must be greater than or equal to 0"}});
    --home.owned[item.code], --home.bought[item.code];
    // Four fifths, cut to whole coins: a price of 99 gives 79.2 and so 79.
    MoveCoins(person, int(float(item.price) * 0.8f), "world", "world_item_sale", "World::Item", item.code);
    return Bought(visit, person, person.id, item);
})
ROUTE("POST", "/api/world/shop/{id}/gift", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Of(visit).Get(visit.Number("id"));
    int to = visit.Number("user_id");
    // owned changes only when the gift is received; until then it shows in the pending_gifts of
    // the reply.
    visit.Part<Gifts>().Send(visit, person, to, item.IsOf("garden") ? "garden" : "house", item.price, {item.code, "", ""});
    return Bought(visit, person, to, item);
})

ROUTE("GET", "/api/v2/world/spaces", [](Visit& visit) {
    Json spaces = Json::array();
    for (auto& space : Homes::Of(visit).Of(Sender(visit).id).spaces)
        spaces.push_back({{"id", space.id}, {"space_type", space.type}});
    return visit.Reply(spaces);
})
ROUTE("GET", "/api/world/spaces/{id}", [](Visit& visit) {
    Sender(visit);
    int id = visit.Number("id");
    // Goes to the owner's home, so somebody else's space can be read, whereas Change finds only
    // the sender's. An owner may have no space of that id, hence the 404 after the loop.
    for (auto& space : Homes::Of(visit).Of(visit.Part<People>().Get(Homes::OwnerOf(id)).id).spaces)
        if (space.id == id)
            return visit.Reply({{"item_layout", {{"format_version", 1}, {"items", space.items}}},
                                {"wall_texture_layout", space.walls},
                                {"version", space.version}});
    return visit.Refuse(404);
})
ROUTE("PUT", "/api/world/spaces/{id}/place_items", ChangeItems)
ROUTE("PUT", "/api/world/spaces/{id}/move_items", ChangeItems)
ROUTE("PUT", "/api/world/spaces/{id}/remove_items", ChangeItems)
ROUTE("PUT", "/api/world/spaces/{id}/update_wall_texture", [](Visit& visit) {
    auto sent = visit.Sent();
    auto& space = Change(visit, sent);
    // Walls and items share one version, so a change of wallpaper also makes an older item layout
    // stale, and the other way round.
    space.walls = sent.value("wall_texture_layout", Json::array());
    return visit.Reply({{"version", ++space.version}});
})

ROUTE("GET", "/api/garden/open", [](Visit& visit) {
    // One teacher keeps the worlds of the class shut.
    return visit.Reply({{"open", Sender(visit).login != "noah"}});
})

}
