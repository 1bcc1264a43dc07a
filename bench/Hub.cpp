#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "engine/object/World.h"
#include "engine/ui/ScrollView.h"
#include "tools/look/Child.h"

namespace {

using namespace Engine;

/// Scrolls one of the home screen's lists, drawn at 1280 x 720: with many things in it hardly longer than with a screenful.
void Scroll(benchmark::State& state, Child& child, const char* list) {
    auto view = World::Now().Find(list)->Find<ScrollView>();
    float place = 0, step = 0.02f * 5 / float(state.range());
    for (auto _ : state) {
        place += step;
        if (place > 0.9f || place < 0.1f) step = place > 0.9f ? -std::abs(step) : std::abs(step);
        view->SetNormalisedPosition(1, place);
        child.Wait(1.0 / Machine::framesPerSecond);
        Drawing::RenderFrame();
    }
}

/// A child at home, to whom the school gives so many things of one kind.
void ComeHome(Child& child, const char* request, const char* list, const std::string& thing, std::int64_t count) {
    std::string things;
    for (int i = 0; i < count; ++i) things += (i ? ", " : "") + thing;
    child.Open();
    child.SignIn("sa12", "apple");
    child.WaitToSee("Yes please!");
    child.TheSchool().Obey({.which = request, .body = list + things + (list[0] == '{' ? "]}" : "]")});
    child.GoTo("vovez");
    child.WaitToSee("START");
}

void ScrollingGames(benchmark::State& state) {
    Child child;
    ComeHome(child, "GET /api/v2/games", R"({"games": [)", R"({"code": "minigolf", "category": "sport"})", state.range());
    child.Press("ToGames");
    child.Wait(3);
    Scroll(state, child, "Grid");
}
BENCHMARK(ScrollingGames)->Arg(12)->Arg(100)->Unit(benchmark::kMillisecond)->UseRealTime();

void ScrollingFriends(benchmark::State& state) {
    Child child;
    ComeHome(child, "GET /api/friendships", "[", R"({"friendship_id": 7, "friend_id": 1, "screen_name": "Mia O"})", state.range());
    child.Press("Friends");
    // Until the school has been asked for all of their avatars.
    child.Wait(25);
    Scroll(state, child, "Rows");
}
BENCHMARK(ScrollingFriends)->Arg(5)->Arg(500)->Unit(benchmark::kMillisecond)->UseRealTime();

}
