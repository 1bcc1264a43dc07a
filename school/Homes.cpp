// Houses and gardens, their shop and what stands in them.
#include "school/Homes.h"

#include "school/Gifts.h"

namespace School {

const std::vector<Furnishing>& Homes::Shop() {
    static const std::vector<Furnishing> shop = {
        {1, "Trampoline", "garden_toys", "Playground", 450},
        {2, "Swing", "garden_toys", "Playground", 300},
        {3, "Slide", "garden_toys", "Playground", 350},
        {4, "Garden Bench", "garden_furniture", "Seats", 90},
        {5, "Picnic Table", "garden_furniture", "Tables", 140},
        {6, "Lantern", "garden_furniture", "Lights", 60},
        {7, "Sunflower", "garden_plants", "Flowers", 15},
        {8, "Tulips", "garden_plants", "Flowers", 15},
        {9, "Apple Tree", "garden_plants", "Trees", 120},
        {10, "Pumpkin", "garden_plants", "Vegetables", 25},
        {11, "Pond", "garden_landscape", "Water", 500},
        {12, "Rock", "garden_landscape", "Stones", 20},
        {13, "Garden Gnome", "garden_luxury", "Statues", 75},
        {14, "Fountain", "garden_luxury", "Water", 1800},
        {15, "Stepping Stone", "garden_floor", "Paths", 10},
        {16, "Sofa", "house_furniture", "Seats", 220},
        {17, "Bed", "house_furniture", "Beds", 260},
        {18, "Bookcase", "house_furniture", "Shelves", 180},
        {19, "Desk", "house_furniture", "Tables", 160},
        {20, "Teddy Bear", "house_small_stuff", "Cuddly Toys", 45},
        {21, "Globe", "house_small_stuff", "School", 55},
        {22, "Cactus", "house_small_stuff", "Plants", 30},
        {23, "Telescope", "house_gadgets", "Science", 380},
        {24, "Record Player", "house_gadgets", "Music", 340},
        {25, "Robot", "house_gadgets", "Science", 950},
        {26, "Golden Trophy", "house_luxury", "Trophies", 3000},
        {27, "Aquarium", "house_luxury", "Water", 1400},
        {28, "Train Set", "house_toys", "Toys", 420},
        {29, "Rocking Horse", "house_toys", "Toys", 310},
        {30, "Star Rug", "house_floors", "Rugs", 130},
        {31, "Striped Wallpaper", "house_walls", "Wallpaper", 80, true},
        {32, "Cloud Wallpaper", "house_walls", "Wallpaper", 110, true},
        {33, "Football", "garden_toys", "Garden", 30},
        {34, "Goal", "garden_toys", "Garden", 110},
        {35, "Tent", "garden_toys", "Garden", 260},
        {36, "Tree House", "garden_luxury", "Garden", 2400},
        {37, "Fence", "garden_landscape", "Garden", 10},
        {38, "Flower Bed", "garden_plants", "Garden", 45},
        {39, "Pine", "garden_plants", "Garden", 90},
        {40, "Blossom Tree", "garden_plants", "Garden", 160},
        {41, "Daisy", "garden_plants", "Garden", 10},
        {42, "Violet", "garden_plants", "Garden", 10},
        {43, "Mushroom", "garden_plants", "Garden", 20},
        {44, "Snowman", "garden_luxury", "Garden", 150},
    };
    return shop;
}

namespace {

template <class Fits>
const Furnishing& FindFurnishing(const Fits& fits) {
    for (auto& item : Homes::Shop())
        if (fits(item)) return item;
    throw Answer{404, R"({"error": "no such item"})"};
}

bool IsOf(const Furnishing& item, const std::string& location) {
    return std::string_view(item.category).starts_with(location + "_");
}

int CountPlaced(const Json& items, const std::string& code) {
    int count = 0;
    if (items.is_array())
        for (auto& item : items)
            count += (item.value("code", "") == code) + CountPlaced(item.value("children", Json()), code);
    return count;
}
int CountPlaced(const Homes::Home& home, const std::string& code) {
    int count = 0;
    for (auto& space : home.spaces)
        count += CountPlaced(space.items, code) + int(std::count(space.walls.begin(), space.walls.end(), code));
    return count;
}

/// An item as the shop and the inventory list it for somebody.
Json Listed(Visit& visit, int person, const Furnishing& item) {
    auto& home = visit.Part<Homes>().Of(person);
    bool garden = IsOf(item, "garden"), wall = item.endless;
    bool small = std::string_view(item.category) == "house_small_stuff";
    int owned = home.owned[item.code], placed = CountPlaced(home, item.code);
    return {{"id", item.id},
            {"owned", owned},
            {"pending_gifts", visit.Part<Gifts>().Pending(person, garden ? "garden" : "house", item.code)},
            {"placed", placed},
            {"sellable", std::max(0, owned - placed)},
            {"category", item.category},
            {"code", item.code},
            {"item_group_code", item.group},
            {"item_group_default", true},
            {"price", item.price},
            {"placementType", wall ? "wall" : "floor"},
            {"house_placement", !garden},
            {"garden_placement", garden},
            {"floor_placement", !wall},
            {"wall_placement", wall},
            {"stackable_item", small},
            {"stackable_surface", std::string_view(item.group) == "Tables" || std::string_view(item.group) == "Shelves"},
            {"infinite_placement", item.endless}};
}

Answer Bought(Visit& visit, const Person& person, const Furnishing& item) {
    auto listed = Listed(visit, person.id, item);
    return visit.Reply({{"coin_balance", person.coins},
                        {"owned", listed["owned"]},
                        {"sellable", listed["sellable"]},
                        {"pending_gifts", listed["pending_gifts"]}});
}

/// The sender's own space of that id, when the app has seen its newest version.
Homes::Space& Change(Visit& visit, const Json& sent) {
    for (auto& space : visit.Part<Homes>().Of(Sender(visit).id).spaces) {
        if (space.id != visit.Number("id")) continue;
        if (sent.value("last_version", 0) != space.version) throw Answer{422, R"({"error": "changed meanwhile"})"};
        return space;
    }
    throw Answer{404, R"({"error": "no such space"})"};
}

Answer ChangeItems(Visit& visit) {
    auto sent = visit.Sent();
    auto& space = Change(visit, sent);
    auto items = sent.value("item_layout", Json::object()).value("items", Json::array());
    auto& home = visit.Part<Homes>().Of(Homes::OwnerOf(space.id));
    auto before = std::exchange(space.items, items);
    for (auto& code : sent.value("item_codes", Json::array()))
        if (code.is_string() && CountPlaced(home, code) > home.owned[code]) {
            space.items = before;
            return visit.Refuse(422, {{"error", "not yours"}});
        }
    return visit.Reply({{"version", ++space.version}});
}

}

const Furnishing& Homes::Named(const std::string& code) {
    return FindFurnishing([&](auto& item) { return item.code == code; });
}
const Furnishing& Homes::Get(int id) {
    return FindFurnishing([&](auto& item) { return item.id == id; });
}

Homes::Home& Homes::Of(int person) {
    auto [home, isNew] = _homes.try_emplace(person);
    if (!isNew) return home->second;
    auto placed = [](const char* code, float x, float z, float turn = 0) {
        return Json{{"code", code}, {"pos", {x, 0, z, 0, turn, 0}}, {"children", nullptr}};
    };
    home->second.owned = {{"Garden Bench", 1}, {"Sunflower", 3}, {"Rock", 2}, {"Sofa", 1}, {"Bed", 1}, {"Cactus", 1},
                          {"Striped Wallpaper", 1}};
    home->second.spaces = {
        {person * 10 + 1, "garden", {placed("Garden Bench", -2, 3, 90), placed("Sunflower", 1, 2)}},
        {person * 10 + 2, "house", {placed("Sofa", 0, 2), placed("Bed", 3, -1, 270)}, {"Striped Wallpaper", "", ""}}};
    return home->second;
}

ROUTE("GET", "/api/world/shop", [](Visit& visit) {
    auto& person = Sender(visit);
    int friendId = visit.Number("user_id"), meant = friendId ? visit.Part<People>().Get(friendId).id : person.id;
    Json categories = Json::object();
    for (auto& item : Homes::Shop())
        if (IsOf(item, visit.Text("location"))) categories[item.category].push_back(Listed(visit, meant, item));
    return visit.Reply({{"items", categories}});
})

ROUTE("GET", "/api/world/inventory", [](Visit& visit) {
    auto& person = Sender(visit);
    Json items = Json::array();
    for (auto& item : Homes::Shop())
        if (IsOf(item, visit.Text("location")) && visit.Part<Homes>().Of(person.id).owned[item.code] > 0)
            items.push_back(Listed(visit, person.id, item));
    return visit.Reply({{"items", items}});
})

ROUTE("POST", "/api/world/shop/{id}/purchase", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Get(visit.Number("id"));
    int& owned = visit.Part<Homes>().Of(person.id).owned[item.code];
    if (item.endless && owned) return visit.Refuse(422, {{"error", "already yours"}});
    MoveCoins(person, -item.price, "world", "world_item_purchase", "World::Item", item.code);
    ++owned;
    return Bought(visit, person, item);
})
ROUTE("POST", "/api/world/shop/{id}/sell", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Get(visit.Number("id"));
    auto& home = visit.Part<Homes>().Of(person.id);
    if (home.owned[item.code] <= CountPlaced(home, item.code)) return visit.Refuse(422, {{"error", "none to sell"}});
    --home.owned[item.code];
    MoveCoins(person, item.price / 2, "world", "world_item_sale", "World::Item", item.code);
    return Bought(visit, person, item);
})
ROUTE("POST", "/api/world/shop/{id}/gift", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& item = Homes::Get(visit.Number("id"));
    int to = visit.Number("user_id");
    visit.Part<Gifts>().Send(visit, person, to, IsOf(item, "garden") ? "garden" : "house", item.price, {item.code, "", ""});
    auto listed = Listed(visit, to, item);
    return visit.Reply({{"coin_balance", person.coins},
                        {"owned", listed["owned"]},
                        {"sellable", listed["sellable"]},
                        {"pending_gifts", listed["pending_gifts"]}});
})

ROUTE("GET", "/api/v2/world/spaces", [](Visit& visit) {
    Json spaces = Json::array();
    for (auto& space : visit.Part<Homes>().Of(Sender(visit).id).spaces)
        spaces.push_back({{"id", space.id}, {"space_type", space.type}});
    return visit.Reply(spaces);
})
ROUTE("GET", "/api/world/spaces/{id}", [](Visit& visit) {
    Sender(visit);
    int id = visit.Number("id");
    for (auto& space : visit.Part<Homes>().Of(visit.Part<People>().Get(Homes::OwnerOf(id)).id).spaces)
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
    space.walls = sent.value("wall_texture_layout", Json::array());
    return visit.Reply({{"version", ++space.version}});
})

ROUTE("GET", "/api/garden/open", [](Visit& visit) {
    Sender(visit);
    return visit.Reply({{"open", true}});
})

}
