#include "engine/drawing/SceneView.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Sky.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"

namespace Engine {

namespace {

Vec3 Squared(Colour c) { return {c.r * c.r, c.g * c.g, c.b * c.b}; }

struct MoodValues {
    Colour top, horizon;
    Vec3 light;
    float haze = 1;
    /// Where the sky's gradient begins, in screen heights above the horizon; where mist begins and how
    /// quickly it grows, both in distances of the subject.
    float skyFoot = -0.16f, mistStart = 1.15f, mistGrowth = 0.35f;
};

MoodValues ValuesOf(Mood mood) {
    switch (mood) {
        case Mood::Day:
            break;
        case Mood::Evening:
            return {HexColour(0x7C6BEA), HexColour(0xFFD2B0), {1.06f, 0.90f, 0.86f}};
        case Mood::UnderWater:
            return {HexColour(0x1C7FD6), HexColour(0x8FE6F2), {0.72f, 0.98f, 1.10f}};
        case Mood::Night:
            return {HexColour(0x2A1F6B), HexColour(0x7A62D0), {0.60f, 0.60f, 0.98f}, 0};
        case Mood::Studio:
            return {HexColour(0x6FB4FF), HexColour(0xDCEBFF), {1, 1, 1}, 1, 0, 1.1f, 1};
    }
    return {HexColour(0x5BB8F5), HexColour(0xD6EFFF), {1, 1, 1}};
}

/// A colour as the shaders take it: multiplied by its alpha.
std::array<std::uint8_t, 4> Pack(Colour c) {
    auto byte = [](float x) { return std::uint8_t(glm::clamp(x, 0.0f, 1.0f) * 255 + 0.5f); };
    return {byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)};
}

void AddDisc(SceneView& view, Vec3 centre, float radius, float strength) {
    constexpr std::uint32_t sides = 16;
    auto first = std::uint32_t(view.shade.size());
    centre.y += 0.012f;
    view.shade.push_back({centre, 1, strength});
    for (std::uint32_t i = 0; i < sides; ++i) {
        float round = float(i) / sides * 2 * glm::pi<float>();
        view.shade.push_back(
            {centre + Vec3(std::cos(round), 0, std::sin(round) * 0.6f) * radius, 0, strength});
        view.shadeTriangles.insert(view.shadeTriangles.end(),
                                   {first, first + 1 + i, first + 1 + (i + 1) % sides});
    }
}

void AddPicture(SceneView& view, SpriteRenderer& renderer, SceneObject& camera, float away) {
    auto item = PlacePicture(renderer, camera, away);
    if (!item) return;
    view.pictures.push_back(*item);
    // Scenery stands on about three quarters of its width.
    float half = glm::distance(item->corners[0].position, item->corners[1].position) * 0.36f;
    if (renderer.stands && renderer.throwsShadow)
        AddDisc(view, renderer.Object().Position(), half * 1.3f, 0.6f);
}

void AddShade(SceneView& view, const Mesh& mesh, const Mat4& toWorld, std::optional<float> floor,
              const Figure* figure) {
    auto& shade = mesh.Data().shade;
    if (shade.empty()) return;
    constexpr float above = 0.012f;
    Mat4 place = toWorld;
    if (mesh.IsRound()) {
        // A ball's shade stays below it, however it rolls.
        float size = glm::length(Vec3(toWorld[1]));
        place = glm::scale(glm::translate(Mat4(1), Vec3(toWorld[3])), Vec3(size));
    }
    auto first = std::uint32_t(view.shade.size());
    for (auto& vertex : shade) {
        ShadeVertex moved = vertex;
        if (figure) {
            // It goes along with a foot, but stays on the ground and fades when the foot is lifted.
            moved.position = figure->Carried(vertex.position, vertex.bone);
            moved.strength *= glm::clamp(1 - 4 * (moved.position.y - vertex.position.y), 0.0f, 1.0f);
            moved.position.y = vertex.position.y;
        }
        moved.position = Vec3(place * Vec4(moved.position, 1));
        if (floor) {
            float height = std::max(0.0f, moved.position.y - *floor);
            moved.position.y = *floor;
            moved.strength *= glm::clamp(1 - height / 1.5f, 0.0f, 1.0f);
        }
        moved.position.y += above;
        view.shade.push_back(moved);
    }
    for (std::uint32_t index : mesh.Data().shadeTriangles) view.shadeTriangles.push_back(first + index);
}

void AddMesh(SceneView& view, MeshRenderer& renderer, float away, bool wide, float detail) {
    const Mesh* mesh = renderer.DrawnMesh();
    if (!mesh) return;
    Mat4 toWorld = renderer.Object().WorldMatrix();
    mesh = &mesh->AtDetail(detail * glm::length(Vec3(toWorld[1])));
    auto* figure = dynamic_cast<const Figure*>(&renderer);
    auto isPlain = [](const Material* material) { return !material || !material->MainTexture(); };
    for (int slot = 0; slot < mesh->SlotCount(); ++slot) {
        const Material* material = renderer.MaterialAt(slot);
        // Skin that clothes hide.
        if (figure && material && TintOf(*material).a == 0) continue;
        int queue = material ? material->Queue() : 2000;
        bool clear = queue >= 2900 || (material && TintOf(*material).a < 0.999f);
        if (clear) queue = std::max(queue, 3000);
        auto& list = clear ? view.clear : view.solids;
        auto* last = list.empty() ? nullptr : &list.back();
        if (figure && last && last->figure == figure && last->queue == queue && isPlain(material) &&
            isPlain(last->material)) {
            last->slots |= 1u << slot;
            continue;
        }
        // The ground last: most of it is covered by then.
        list.push_back(
            {mesh, slot, material, toWorld, wide ? 1e9f : away, queue, figure, figure ? 1u << slot : 0});
    }
    if (!renderer.IsPart()) AddShade(view, *mesh, toWorld, renderer.floor, figure);
}

void AddParticles(SceneView& view, ParticleSystem& system, SceneObject& camera, float away) {
    if (system.isFlat) return;
    const Material* material = system.materials.empty() ? nullptr : system.materials[0].get();
    Vec3 right = camera.Right(), up = camera.Up();
    Mat4 place = system.follows ? system.Object().WorldMatrix() : Mat4(1);
    if (system.follows)
        right = system.Object().DirectionToLocal(right), up = system.Object().DirectionToLocal(up);
    for (auto& particle : system.Particles()) {
        auto face = system.FaceOf(particle, right, up);
        PictureItem item{
            face.sprite->texture.get(), {}, away, material ? std::max(material->Queue(), 2900) : 3000, 0};
        Rect part = face.sprite->Coordinates();
        for (std::size_t i = 0; i < 4; ++i)
            item.corners[i] = {Vec3(place * Vec4(face.corners[i], 1)),
                               {i == 1 || i == 2 ? part.Right() : part.x, i >= 2 ? part.Top() : part.y},
                               Pack(face.colour)};
        view.pictures.push_back(item);
    }
}

void PrintOf(Fingerprint& print, const Material& material) {
    print.Add(TintOf(material)), print.Add(material.Number("_Glow"));
    print.Add(material.tiling), print.Add(material.offset);
    auto texture = material.MainTexture();
    print.Add(texture ? texture->Revision() : 0);
}

void PrintOf(SceneView& view) {
    auto& print = view.print;
    print.Add(view.toView), print.Add(view.eye), print.Add(view.top), print.Add(view.horizon),
        print.Add(view.mood);
    print.Add(view.sunlight), print.Add(view.mist), print.Add(view.skyFoot), print.Add(int(view.ground));
    print.Add(view.colour), print.Add(view.area);
    for (auto* list : {&view.solids, &view.clear})
        for (auto& item : *list) {
            print.Add(item.mesh->Id()), print.Add(item.slot), print.Add(item.toWorld), print.Add(item.queue);
            if (item.figure) {
                print.Add(item.figure->Pose().data(), item.figure->Pose().size() * sizeof(Vec4));
                print.Add(item.slots), print.Add(item.figure->Tints(item.slots));
            }
            if (item.material) PrintOf(print, *item.material);
        }
    for (auto& item : view.pictures) print.Add(item.texture->Revision()), print.Add(item.corners);
    for (auto& vertex : view.shade) print.Add(vertex);
}

}

float DetailAt(const Camera& camera, float away) {
    float half = camera.orthographic
                     ? camera.halfHeight
                     : std::tan(glm::radians(camera.FieldOfView()) / 2) * std::max(away, 0.5f);
    return camera.PixelRect().height / (2 * half);
}

Colour TintOf(const Material& material) {
    Colour all;
    for (const char* name : {"_Color", "_BaseColor", "_Tint", "_TintColor"}) {
        Colour one = material.ColourOf(name);
        all = {all.r * one.r, all.g * one.g, all.b * one.b, all.a * one.a};
    }
    return all;
}

std::optional<PictureItem> PlacePicture(SpriteRenderer& renderer, SceneObject& camera, float away) {
    if (!renderer.sprite || !renderer.sprite->texture) return {};
    auto& sprite = *renderer.sprite;
    auto& object = renderer.Object();
    const Material* material = renderer.materials.empty() ? nullptr : renderer.materials[0].get();
    PictureItem item{sprite.texture.get(), {}, away, material ? material->Queue() : 3000, renderer.drawOrder};
    if (material && item.queue < 2900) item.queue = 3000;
    Vec2 extent = renderer.Extent();
    Rect part = sprite.Coordinates();
    Colour tint = renderer.colour;
    if (material) {
        Colour more = TintOf(*material);
        tint = {tint.r * more.r, tint.g * more.g, tint.b * more.b, tint.a * more.a};
    }
    auto colour = Pack(tint);
    Mat4 place = object.WorldMatrix();
    Vec2 pivot = sprite.pivot;
    if (renderer.stands) {
        pivot.y = 0;
        Vec3 back = camera.Forward();
        Quat turn = LookRotation({back.x, 0, back.z});
        Vec3 size = object.WorldScale();
        place = glm::translate(Mat4(1), object.Position()) * glm::mat4_cast(turn) * glm::scale(Mat4(1), size);
    }
    for (int i = 0; i < 4; ++i) {
        Vec2 corner(i == 1 || i == 2 ? 1 : 0, i >= 2 ? 1 : 0);
        Vec2 uv(renderer.mirrored ? 1 - corner.x : corner.x, corner.y);
        item.corners[i] = {Vec3(place * Vec4((corner - pivot) * extent, 0, 1)),
                           {part.x + part.width * uv.x, part.y + part.height * uv.y},
                           colour};
    }
    return item;
}

SceneView GatherView(Camera& camera) {
    SceneView view;
    auto& object = camera.Object();
    auto sky = Sky::Now();
    auto sun = Sun::Now();
    MoodValues values = ValuesOf(sky ? sky->mood : Mood::Day);
    if (sky && sky->top) values.top = *sky->top;
    if (sky && sky->horizon) values.horizon = *sky->horizon;
    float distance = camera.SubjectDistance();
    view.toView = camera.ProjectionMatrix() * camera.ViewMatrix();
    view.eye = object.Position();
    view.top = Squared(values.top), view.horizon = Squared(values.horizon);
    view.mood = values.light, view.haze = values.haze;
    view.sunlight = sun ? Squared(sun->colour) * sun->intensity : Vec3(1);
    view.mist = {values.mistStart * distance, camera.orthographic ? 0 : values.mistGrowth / distance, distance, values.haze};
    view.ground = camera.ground, view.colour = camera.colour;
    view.area = camera.PixelRect();
    view.aspect = camera.Aspect();
    float horizon = 0;
    if (!camera.orthographic) {
        Vec3 forward = object.Forward(), level(forward.x, 0, forward.z);
        Vec4 seen = view.toView * Vec4(glm::length(level) > 1e-4f ? glm::normalize(level) : Vec3(0, 0, 1), 0);
        if (seen.w > 1e-4f) horizon = glm::clamp(seen.y / seen.w * 0.5f + 0.5f, -2.0f, 2.0f);
    }
    view.skyFoot = horizon + values.skyFoot;

    Vec4 planes[6];
    for (int i = 0; i < 6; ++i)
        for (int k = 0; k < 4; ++k)
            planes[i][k] = view.toView[k][3] + (i % 2 ? -1.0f : 1.0f) * view.toView[k][i / 2];
    auto outside = [&](const Bounds& box) {
        for (auto& plane : planes) {
            Vec3 normal(plane);
            if (glm::dot(normal, box.centre) + glm::dot(glm::abs(normal), box.size * 0.5f) + plane.w < 0)
                return true;
        }
        return false;
    };
    for (auto* renderer : Renderer::Live()) {
        if (!camera.layers.Has(renderer->Object().Layer())) continue;
        auto* meshes = dynamic_cast<MeshRenderer*>(renderer);
        Bounds box = renderer->WorldBounds();
        if (outside(box)) continue;
        float away = glm::dot(box.centre - view.eye, object.Forward());
        if (meshes)
            AddMesh(view, *meshes, away, glm::length(box.size) > 4 * distance, DetailAt(camera, away));
        else if (auto* picture = dynamic_cast<SpriteRenderer*>(renderer))
            AddPicture(view, *picture, object, away);
        else if (auto* particles = dynamic_cast<ParticleSystem*>(renderer))
            AddParticles(view, *particles, object, away);
    }
    auto order = [](auto& a, auto& b) {
        return std::tie(a.queue, a.distance) < std::tie(b.queue, b.distance);
    };
    std::stable_sort(view.solids.begin(), view.solids.end(), order);
    std::stable_sort(view.clear.begin(), view.clear.end(), [](auto& a, auto& b) {
        return a.queue != b.queue ? a.queue < b.queue : a.distance > b.distance;
    });
    std::stable_sort(view.pictures.begin(), view.pictures.end(), [](auto& a, auto& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        return a.order != b.order ? a.order < b.order : a.distance > b.distance;
    });
    PrintOf(view);
    return view;
}

}
