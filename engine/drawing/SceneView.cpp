/*
 * Turns what one camera sees into sorted lists of drawing steps, and sums up all of it in a print
 * that tells whether the picture has changed. The constructor first fixes the camera, sky and lamp
 * values, then gathers, then takes the print; culling needs toView, and the print needs the sorted
 * lists. Renderers in view are asked to show themselves and hand in their parts through the Add
 * methods. Where a step lands depends on shared state set around that call: _into, _mask, _turn,
 * _together and _opacity. A step only holds an index into the list for its kind.
 */
#include "engine/drawing/SceneView.h"

#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/drawing/Sky.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {

// A value of the material that is not added here can change without changing the print. The shared
// portrait values count only for materials that use them, so moving those lights leaves the print
// of other materials alone.
void PrintOf(Fingerprint& print, const Material& material) {
    print.Add(TintOf(material)), print.Add(PaintOf(material)), print.Add(material.Number("_Glow")), print.Add(material.Number("_Threshold"));
    if (material.Number(portraitLight) > 0)
        for (auto [name, global] : Shaders::portraitValues) print.Add(Drawing::Shared(global));
    print.Add(material.tiling), print.Add(material.offset);
    auto texture = material.MainTexture();
    print.Add(texture ? texture->Revision() : 0);
}

}

// Pixels per world unit at a given distance: 1080 pixels high, a field of view of 60 degrees and
// 10 units away give 1080 / 11.55, about 94. Nearer than 0.5 counts as 0.5, which also keeps the
// divisor from 0. Distance does not matter to an orthographic camera.
float DetailAt(const Camera& camera, float away) {
    float half = camera.orthographic
                     ? camera.HalfHeight()
                     : std::tan(glm::radians(camera.FieldOfView()) / 2) * std::max(away, 0.5f);
    return camera.PixelRect().height / (2 * half);
}

// The colours multiply, so two of them with alpha 0.5 give 0.25, and AddMesh then treats the mesh
// as clear.
Colour TintOf(const Material& material) {
    Colour all;
    for (const char* name : {"_Color", "_BaseColor", "_Tint", "_TintColor"}) {
        Colour one = material.ColourOf(name);
        all = {all.r * one.r, all.g * one.g, all.b * one.b, all.a * one.a};
    }
    return all;
}

// The fallback has alpha 0, which in toyVertex leaves the vertex colours as they are.
Colour PaintOf(const Material& material) { return material.ColourOf("_PaintColor", {0, 0, 0, 0}); }

// Gives a squashed axis a length of depth times the longest one, at right angles to the other two.
// Axes of length 2, 2 and 0 with a depth of 0.05 get a third of length 0.1. If the other two span
// no area there is no direction to take, and the axis stays as it was.
Mat4 Thickened(Mat4 toWorld, float depth) {
    constexpr float flat = 2e-3f;
    float sizes[3], longest = 0;
    for (int i = 0; i < 3; ++i) longest = std::max(longest, sizes[i] = glm::length(Vec3(toWorld[i])));
    for (int i = 0; i < 3; ++i) {
        if (sizes[i] > flat * longest) continue;
        Vec3 across = glm::cross(Vec3(toWorld[(i + 1) % 3]), Vec3(toWorld[(i + 2) % 3]));
        float size = glm::length(across);
        if (size > 0) toWorld[i] = Vec4(across * (depth * longest / size), 0);
    }
    return toWorld;
}

// Multiplies by alpha before rounding to bytes: red 1 at alpha 0.5 gives 128 for both. Each
// product is clamped, so bright colours stop at 255 instead of wrapping round.
std::array<std::uint8_t, 4> Pack(Colour c) {
    auto byte = [](float x) { return std::uint8_t(glm::clamp(x, 0.0f, 1.0f) * 255 + 0.5f); };
    return {byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)};
}

void SceneView::Add(const Renderer& by, Step step, bool solid) {
    auto& layer = _into ? *_into : layers[by.drawLayer];
    step.mask = _mask, step.turn = _turn;
    // Parts of a group share its order and distance, so that sorting keeps them next to each
    // other; their own draw order only decides among themselves, and the object's id settles ties.
    if (_together) {
        step.order = _together->drawOrder, step.queue = std::min(step.queue, 3000), step.away = Away(_together->Object().Position());
        step.part = by.drawOrder, step.object = by.Object().Id();
    }
    // What a mask cuts waits until the whole scenery is there.
    (solid && _mask == 0 ? layer.solids : layer.clear).push_back(step);
}

void SceneView::Show(const Renderer& renderer, const Bounds& box, const DrawGroup* together) {
    _together = together;
    // A group keeps the turn it got first, while a lone renderer gets a new one. With _turns at 4,
    // a new group gets 5, the next lone renderer 6, and a later part of the group 5 again.
    _turn = together ? _turnOf.try_emplace(together, _turns + 1).first->second : _turns + 1;
    _turns = std::max(_turns, _turn);
    // _mask is still 0 while MaskOf runs, so the steps that make up the mask are not masked
    // themselves.
    _mask = renderer.shownBy || renderer.hiddenBy ? MaskOf(renderer) : 0;
    renderer.Show(*this, box);
    _mask = 0, _together = nullptr;
}

// Renderers with the same pair share one mask. Index 0 means no mask, so the search begins at 1.
std::uint32_t SceneView::MaskOf(const Renderer& by) {
    auto *shownBy = by.shownBy.Get(), *hiddenBy = by.hiddenBy.Get();
    for (std::uint32_t i = 1; i < masks.size(); ++i)
        if (masks[i].shownBy == shownBy && masks[i].hiddenBy == hiddenBy) return i;
    Mask mask{shownBy, hiddenBy, {}, {}};
    auto add = [&](const Renderer* renderer, Layer& to) {
        if (!renderer || !renderer->IsLive()) return;
        auto* into = std::exchange(_into, &to);
        // It throws its shade where it is drawn itself.
        float opacity = std::exchange(_opacity, 0.0f);
        // Calls the renderer directly and not through Show, so masks of the mask itself are not
        // followed and two that name each other cannot loop.
        renderer->Show(*this, renderer->WorldBounds());
        _into = into, _opacity = opacity;
    };
    add(shownBy, mask.shows), add(hiddenBy, mask.hides);
    masks.push_back(std::move(mask));
    return std::uint32_t(masks.size()) - 1;
}

void SceneView::AddBoard(const Renderer& by, float away, const std::function<void(Painter&)>& paint) {
    Board board{_painter.Mark(), 0};
    paint(_painter);
    board.to = _painter.Mark();
    // Nothing was painted, so there is no step to add.
    if (board.from == board.to) return;
    Add(by, {Kind::Board, true, by.drawOrder, 3000, away, std::uint32_t(boards.size())});
    boards.push_back(board);
}

void SceneView::AddMesh(const Renderer& by, const Item& item, float away) {
    int queue = item.material ? item.material->Queue() : 2000;
    // A mesh of queue 2000 with a tint alpha of 0.5 is clear and moves to 3000; one of 3100 keeps
    // its place.
    bool clear = queue >= 2900 || (item.material && TintOf(*item.material).a < 0.999f);
    if (clear) queue = std::max(queue, 3000);
    auto isPlain = [](const Material* material) {
        return !material || (!material->MainTexture() && material->Number(portraitLight) <= 0);
    };
    if (item.figure && !items.empty() && _lastQueue == queue) {
        auto& last = items.back();
        // Parts of one figure that follow each other become one item with several slots. Tints and
        // paints are kept per slot, but texture and portrait light are not, so only plain
        // materials may join.
        if (last.figure == item.figure && isPlain(item.material) && isPlain(last.material)) {
            last.slots |= item.slots;
            return;
        }
    }
    // Slow things need few steps, and between two of them nothing is drawn anew.
    if (item.mesh->HasWater()) waterTime = float(std::fmod(std::floor(Time::Seconds() * 15) / 15, 3600));
    _lastQueue = queue;
    // An opaque mesh with a draw order of its own goes among the clear steps, since only those are
    // sorted by order.
    Add(by, {Kind::Mesh, clear, by.drawOrder, queue, away, std::uint32_t(items.size())}, !clear && by.drawOrder == 0);
    items.push_back(item);
    items.back().layer = by.Object().Layer();
}

void SceneView::AddPicture(const Renderer& by, const Texture& texture, std::span<const PictureVertex> corners,
                           float away, std::span<const std::uint32_t> order) {
    auto* material = by.MaterialAt(0);
    int queue = material && material->Queue() >= 2900 ? material->Queue() : 3000;
    Add(by, {Kind::Picture, true, by.drawOrder, queue, away, std::uint32_t(pictures.items.size())});
    pictures.Add(texture, corners, order);
    if (!_together) return;
    // The group's colour is worked into the corners just appended, so this must follow
    // pictures.Add. A corner value of 200 with a tint of 128 becomes 100.
    auto tint = Pack(_together->colour);
    for (auto& corner : std::span(pictures.vertices).last(corners.size()))
        for (int i = 0; i < 4; ++i) corner.colour[i] = std::uint8_t(corner.colour[i] * tint[i] / 255);
}

void SceneView::AddShade(const Renderer& by, std::span<const ShadeVertex> corners,
                         std::span<const std::uint32_t> triangles) {
    if (by.shadesBelow) return;
    auto& layer = layers[by.drawLayer];
    // Indices count from the caller's first corner; with 17 corners already in the layer, index 3
    // becomes 20.
    auto first = std::uint32_t(layer.shade.size());
    for (auto corner : corners) {
        corner.strength *= _opacity;
        layer.shade.push_back(corner);
    }
    for (std::uint32_t index : triangles) layer.shadeTriangles.push_back(first + index);
}

// A fan round a centre corner, flattened to 0.6 along z. The small lift keeps it from flickering
// against the ground, and the modulo joins the last side to the first.
void SceneView::AddDisc(const Renderer& by, Vec3 centre, float radius, float strength) {
    constexpr std::uint32_t sides = 16;
    std::array<ShadeVertex, sides + 1> corners;
    std::array<std::uint32_t, sides * 3> triangles;
    centre.y += 0.012f;
    corners[sides] = {centre, 1, strength};
    for (std::uint32_t i = 0; i < sides; ++i) {
        float round = float(i) / sides * 2 * glm::pi<float>();
        corners[i] = {centre + Vec3(std::cos(round), 0, std::sin(round) * 0.6f) * radius, 0, strength};
        triangles[i * 3] = sides, triangles[i * 3 + 1] = i, triangles[i * 3 + 2] = (i + 1) % sides;
    }
    AddShade(by, corners, triangles);
}

SceneView::SceneView(const Camera& seenBy, Painter& boards, Vec2 scale) : camera(seenBy), _painter(boards) {
    auto& object = camera.Object();
    auto sun = Sun::Now();
    auto values = Sky::Shown();
    float distance = camera.SubjectDistance();
    toView = camera.ProjectionMatrix() * camera.ViewMatrix();
    eye = object.Position(), forward = object.Forward();
    top = values.top, horizon = values.horizon;
    mood = values.light, ambient = values.ambient, haze = values.haze;
    sunlight = sun ? sun->Light() : Vec3(1);
    GatherLamps(eye + forward * distance);
    // Start and growth scale with the subject's distance, so the subject keeps the same mist when
    // the camera backs off. Start 0.5 and growth 0.4 at distance 10 begin at 5 with 0.04 per unit;
    // at 20, with 10 and 0.02, the subject's exponent is 0.2 again.
    mist = {values.mistStart * distance, camera.orthographic ? 0 : values.mistGrowth / distance, distance, values.haze};
    ground = camera.ground, colour = camera.colour;
    Rect pixels = camera.PixelRect();
    area = {pixels.x * scale.x, pixels.y * scale.y, pixels.width * scale.x, pixels.height * scale.y};
    aspect = camera.Aspect();
    float level = 0;
    if (!camera.orthographic) {
        Vec3 ahead(forward.x, 0, forward.z);
        // A direction with w = 0 is a point infinitely far away, so this finds the height of the
        // true horizon in the picture: 0.5 for a level camera.
        Vec4 seen = toView * Vec4(glm::length(ahead) > 1e-4f ? glm::normalize(ahead) : Vec3(0, 0, 1), 0);
        if (seen.w > 1e-4f) level = glm::clamp(seen.y / seen.w * 0.5f + 0.5f, -2.0f, 2.0f);
    }
    skyFoot = level + values.skyFoot;
    _painter.Begin({area.width, area.height});
    Gather();
    TakePrint();
}

/// Takes those that matter most round the subject.
void SceneView::GatherLamps(Vec3 subject) {
    auto all = Lamp::Live();
    std::erase_if(all, [](Lamp* lamp) { return lamp->Light() == Vec3(0); });
    // Measured to the rim of the light: a lamp 12 away that reaches 10 counts as 2 and comes
    // before one 5 away that reaches 1.
    auto away = [&](Lamp* lamp) { return glm::distance(lamp->Object().Position(), subject) - lamp->reach; };
    std::stable_sort(all.begin(), all.end(), [&](Lamp* a, Lamp* b) { return away(a) < away(b); });
    auto most = std::size_t(std::max(Drawing::CurrentSettings().lightsPerObject, 0));
    all.resize(std::min({all.size(), lamps.places.size(), most}));
    for (Lamp* lamp : all) {
        auto i = std::size_t(lamps.count++);
        // Beyond half a turn everything is inside.
        float edge = lamp->angle >= 180 ? -3 : std::cos(glm::radians(lamp->angle / 2));
        // LampLight divides by the reach, so it must not be 0.
        lamps.places[i] = Vec4(lamp->Object().Position(), std::max(lamp->reach, 0.01f));
        lamps.ways[i] = Vec4(lamp->Object().Forward(), edge);
        lamps.colours[i] = lamp->Light();
        lamps.layers[i] = lamp->layers;
        lamps.choose |= lamp->layers != LayerMask() ? 1 : 0;
    }
}

void SceneView::Gather() {
    // The six sides of the view, taken from the rows of toView: w + x, w - x and so on, each at
    // least 0 inside. They are not normalised, as only the sign is used.
    Vec4 planes[6];
    for (int i = 0; i < 6; ++i)
        for (int k = 0; k < 4; ++k) planes[i][k] = toView[k][3] + (i % 2 ? -1.0f : 1.0f) * toView[k][i / 2];
    auto outside = [&](const Bounds& box) {
        for (auto& plane : planes) {
            Vec3 normal(plane);
            if (glm::dot(normal, box.centre) + glm::dot(glm::abs(normal), box.size * 0.5f) + plane.w < 0)
                return true;
        }
        return false;
    };
    std::unordered_map<const DrawGroup*, std::vector<Part>> fading;
    for (auto* renderer : Renderer::Live()) {
        if (!camera.layers.Has(renderer->Object().Layer())) continue;
        auto [group, together] = DrawGroup::Over(renderer->Object());
        if (group && group->IsHidden()) continue;
        Bounds box = renderer->WorldBounds();
        if (renderer->shadesBelow && air.size() < mostInAir)
            air.push_back({box.centre - Vec3(0, box.size.y / 2, 0), (box.size.x + box.size.z) / 4});
        // Comes after the air list is filled, because something above the picture can still throw
        // its shade into it.
        if (outside(box)) continue;
        if (group)
            fading[group].push_back({renderer, box, together});
        else
            Show(*renderer, box, together);
    }
    // Follows the live list and not the map, whose order is unspecified, since index and turn of
    // each whole depend on it.
    for (auto* group : DrawGroup::Live())
        if (auto found = fading.find(group); found != fading.end()) ShowWhole(*group, found->second);
    for (auto& [number, layer] : layers) Sort(layer);
    for (auto& whole : wholes) Sort(whole.content);
    for (auto& mask : masks) Sort(mask.shows), Sort(mask.hides);
}

// The parts go into a list of their own that stands in the layer as a single step, so the group
// fades as one and its parts do not show through each other. Its distance is the mean of theirs.
void SceneView::ShowWhole(const DrawGroup& group, std::span<const Part> parts) {
    Whole whole{group.opacity, {}};
    float away = 0;
    _into = &whole.content, _opacity = group.opacity;
    for (auto& [renderer, box, together] : parts) {
        Show(*renderer, box, together);
        away += Away(box.centre) / float(parts.size());
    }
    _into = nullptr, _opacity = 1;
    auto& first = *parts.front().renderer;
    int order = group.together ? group.drawOrder : first.drawOrder;
    layers[first.drawLayer].clear.push_back({Kind::Whole, true, order, 3000, away, std::uint32_t(wholes.size()), 0, ++_turns});
    wholes.push_back(std::move(whole));
}

void SceneView::Sort(Layer& layer) {
    // Near solids come first, so that they hide what is behind them before it is shaded.
    std::stable_sort(layer.solids.begin(), layer.solids.end(),
                     [](auto& a, auto& b) { return std::tie(a.queue, a.away) < std::tie(b.queue, b.away); });
    // Away is swapped between the two sides, which puts the farthest first, as blending needs.
    std::stable_sort(layer.clear.begin(), layer.clear.end(), [](auto& a, auto& b) {
        return std::tie(a.order, a.queue, b.away, a.turn, a.part, a.object) <
               std::tie(b.order, b.queue, a.away, b.turn, b.part, b.object);
    });
    for (auto& step : layer.clear)
        if (step.kind == Kind::Picture) {
            // From here on the index of a picture step is its place in pictureOrder, so a layer
            // must be sorted only once.
            pictureOrder.push_back(step.index);
            step.index = std::uint32_t(pictureOrder.size()) - 1;
        }
}

void SceneView::TakePrint() {
    print.Add(toView), print.Add(eye), print.Add(top), print.Add(horizon), print.Add(mood);
    print.Add(sunlight), print.Add(ambient), print.Add(mist), print.Add(skyFoot), print.Add(int(ground));
    // waterTime moves in fifteenths of a second, so water alone changes the print no more often
    // than that.
    print.Add(colour), print.Add(area), print.Add(lamps), print.Add(waterTime);
    for (auto& item : items) {
        print.Add(item.mesh->Id()), print.Add(item.slot), print.Add(item.toWorld);
        if (item.figure) {
            print.Add(item.figure->Pose().data(), item.figure->Pose().size() * sizeof(Vec4));
            print.Add(item.slots), print.Add(item.figure->Tints(item.slots));
            print.Add(item.figure->Paints());
        }
        if (item.material) Engine::PrintOf(print, *item.material);
    }
    // Takes raw bytes, so the elements must have no padding, which may differ between equal
    // values.
    auto add = [&](auto& list) { print.Add(list.data(), list.size() * sizeof(list[0])); };
    for (auto& item : pictures.items) print.Add(item.texture->Revision());
    add(pictures.vertices), add(pictures.triangles), add(pictureOrder), add(air);
    for (auto& [number, layer] : layers) print.Add(number), PrintOf(layer);
    for (auto& whole : wholes) print.Add(whole.opacity), PrintOf(whole.content);
    // The mark keeps a step that moves from shows to hides from giving the same print.
    for (auto& mask : masks) PrintOf(mask.shows), print.Add('|'), PrintOf(mask.hides);
}

void SceneView::PrintOf(const Layer& layer) {
    print.Add(layer.shade.data(), layer.shade.size() * sizeof(ShadeVertex));
    // The distance is left out: it matters only through the order, which the sequence of steps
    // already carries.
    for (auto* steps : {&layer.solids, &layer.clear})
        for (auto& step : *steps) print.Add(step.index), print.Add(int(step.kind)), print.Add(step.mask);
}

}
