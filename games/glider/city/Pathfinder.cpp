/*
 * An A* search over the squares of the map, which also gives a height to each square of the way.
 * GenerateMap reduces the city to the squares that may be crossed; GenerateRoute searches these in
 * four directions and follows the parents back to the start. The city is fetched anew for each
 * route and must be complete by then, because its squares are used without a check for null.
 */
#include "games/glider/city/Pathfinder.h"

#include <algorithm>

namespace Kelvex::Games::Glider {

namespace {

struct NavTile {
    const Tile* tile;
    std::shared_ptr<NavTile> parent;
    /// Steps from the start, and the straight way that is left.
    float g, h;
    float F() const { return g + h; }
};

// In squares, like the steps it is added to. A straight line is no longer than the way in steps,
// so it can't hide the shortest route.
float Distance(const Tile& a, const Tile& b) { return glm::length(Vec2(a.Position - b.Position)); }

}

std::vector<const Tile*> Pathfinder::GenerateMap(const Tile& start, const TargetBuildingTile& finish) const {
    std::vector<const Tile*> passable;
    for (auto& column : _city.TheCity()->Map)
        for (auto& tile : column)
            if (tile->Type() == TileType::Road || tile.get() == &finish || tile->Height() < start.Height() - City::DELTA_HEIGHT_PER_PLAY)
                passable.push_back(tile.get());
    return passable;
}

Route Pathfinder::GenerateRoute(const Tile& start, const TargetBuildingTile& finish) const {
    auto passable = GenerateMap(start, finish);
    std::vector<std::shared_ptr<NavTile>> open{std::make_shared<NavTile>(NavTile{&start, nullptr, 0, Distance(start, finish)})}, closed;
    auto find = [](auto& list, Int2 position) {
        return std::find_if(list.begin(), list.end(), [&](auto& node) { return node->tile->Position == position; });
    };
    // When start and finish are the same, one pass ends the search and the route has a single
    // square.
    while (!open.empty() && (closed.empty() || closed.back()->tile->Position != finish.Position)) {
        auto nearest = std::min_element(open.begin(), open.end(), [](auto& a, auto& b) { return a->F() < b->F(); });
        // Copied before the erase, which makes the iterator invalid.
        auto centre = *nearest;
        open.erase(nearest);
        closed.push_back(centre);
        for (Int2 way : {Int2(1, 0), Int2(0, 1), Int2(-1, 0), Int2(0, -1)}) {
            Int2 place = centre->tile->Position + way;
            auto tile = std::find_if(passable.begin(), passable.end(), [&](auto* t) { return t->Position == place; });
            if (tile == passable.end() || find(closed, place) != closed.end()) continue;
            auto node = std::make_shared<NavTile>(NavTile{*tile, centre, centre->g + 1, Distance(**tile, finish)});
            // Both nodes for a place have the same h, so comparing F compares the steps taken.
            auto known = find(open, place);
            if (known == open.end()) open.push_back(node);
            else if (node->F() < (*known)->F()) (*known)->g = node->g, (*known)->parent = centre;
        }
    }
    Route route;
    for (auto node = closed.back(); node; node = node->parent) route.emplace_back(node->tile, 0.0f);
    std::reverse(route.begin(), route.end());
    float from = float(start.Height()), drop = float(finish.Height()) - from;
    int count = int(route.size());
    for (int i = 0; i < count; ++i) {
        // The height holds for the first step and then falls evenly. From 160 to 100 over five
        // squares it is 160, 160, 140, 120, 100.
        float part = count > 2 ? std::clamp(float(i - 1) / float(count - 2), 0.0f, 1.0f) : i == count - 1 ? 1.0f : 0.0f;
        route[std::size_t(i)].second = from + part * drop;
    }
    return route;
}

}
