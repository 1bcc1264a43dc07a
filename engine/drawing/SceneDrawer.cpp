#include "engine/drawing/SceneDrawer.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sky.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"

namespace Engine {

namespace {

constexpr int mapSize = 1024;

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

/// Tells whether anything that a picture depends on has changed.
class Fingerprint {
public:
    void Add(const void* data, std::size_t size) {
        auto* bytes = static_cast<const std::uint8_t*>(data);
        for (; size >= 8; size -= 8, bytes += 8) {
            std::uint64_t word;
            std::memcpy(&word, bytes, 8);
            Mix(word);
        }
        std::uint64_t rest = 0;
        std::memcpy(&rest, bytes, size);
        if (size) Mix(rest);
    }
    template <class T>
    void Add(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        Add(&value, sizeof value);
    }
    std::uint64_t Value() const { return _value; }

private:
    void Mix(std::uint64_t word) {
        _value = (_value ^ word) * 0x9E3779B97F4A7C15u;
        _value ^= _value >> 29;
    }
    std::uint64_t _value = 1;
};

/// One draw of a mesh with one material.
struct Item {
    const Mesh* mesh;
    int slot;
    const Material* material;
    Mat4 toWorld;
    float distance;
    int queue;
};

struct PictureVertex {
    Vec3 position;
    Vec2 uv;
    std::array<std::uint8_t, 4> colour;
};

/// A picture in the world, as its four corners.
struct PictureItem {
    const Texture* texture;
    PictureVertex corners[4];
    float distance;
    int queue, order;
    bool throwsShadow;
};

/// A camera's view with everything in it, gathered before anything is drawn.
struct View {
    Mat4 toView;
    Vec3 eye, top, horizon, mood, sunlight;
    Vec4 mist;
    float skyFoot, aspect, haze;
    CameraGround ground;
    Colour colour;
    Rect area;
    std::vector<Item> solids, clear;
    std::vector<PictureItem> pictures;
    std::vector<ShadeVertex> shade;
    std::vector<std::uint32_t> shadeTriangles;
    Fingerprint print;
};

/// Where the sun stands and what its map covers.
struct SunView {
    Vec3 towards{0, 1, 0};
    Mat4 toSun{1};
    float texel = 0;
};

/// A buffer of vertices that is filled anew for each picture.
struct Stream {
    unsigned array = 0, data = 0, order = 0;
    template <class V>
    void Make(std::initializer_list<Gl::Attribute> attributes) {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &data);
        glGenBuffers(1, &order);
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, data);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
        Gl::DescribeVertices(sizeof(V), attributes);
    }
    template <class V>
    void Fill(const std::vector<V>& vertices, const std::vector<std::uint32_t>& indices) {
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, data);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(V)), vertices.data(),
                     GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STREAM_DRAW);
    }
    ~Stream() {
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(1, &data);
        glDeleteBuffers(1, &order);
    }
};

/// A program for lit things, with its values' places.
struct ToyProgram {
    Gl::Program program;
    int toWorld, normalToWorld, tiling, tint, extraGlow;
    explicit ToyProgram(const std::string& fragment)
        : program("for toys", (std::string(Shaders::common) + Shaders::toyVertex).c_str(), fragment.c_str()),
          toWorld(program.At("toWorld")),
          normalToWorld(program.At("normalToWorld")),
          tiling(program.At("tiling")),
          tint(program.At("tint")),
          extraGlow(program.At("extraGlow")) {}
};

std::string Join(const char* first, const char* second) { return std::string(first) + second; }

}

struct SceneDrawer::Work {
    std::unique_ptr<ToyProgram> toys[4];
    Gl::Program shadows{"for shadows", Shaders::shadowVertex, Shaders::shadowFragment};
    Gl::Program cutouts{"for shadows of pictures", Shaders::cutoutShadowVertex,
                        Shaders::cutoutShadowFragment};
    Gl::Program shades{"for contact shade", Join(Shaders::common, Shaders::shadeVertex).c_str(),
                       Shaders::shadeFragment};
    Gl::Program pictures{"for pictures in the world", Join(Shaders::common, Shaders::pictureVertex).c_str(),
                         Join(Shaders::common, Shaders::pictureFragment).c_str()};
    Gl::Program sky{"for the sky", Shaders::skyVertex, Join(Shaders::common, Shaders::skyFragment).c_str()};
    Stream shadeData, pictureData;

    unsigned sunMap = 0, sunTarget = 0;
    std::uint64_t sunPrint = 0;
    Vec3 sunTowards{0};
    const void* sunScene = nullptr;

    /// The finished picture of the world on the screen, before the interface.
    unsigned screenColours = 0;
    Gl::Surface screenSurface;
    Int2 screenSize{0};
    std::uint64_t screenPrint = 0;

    /// Four samples a pixel, used by whatever is being drawn.
    unsigned manyTarget = 0, manyColours = 0, manyDepth = 0;
    Int2 manySize{0};

    Work() {
        shadeData.Make<ShadeVertex>(
            {{3, GL_FLOAT, offsetof(ShadeVertex, position)}, {2, GL_FLOAT, offsetof(ShadeVertex, nearness)}});
        pictureData.Make<PictureVertex>({{3, GL_FLOAT, offsetof(PictureVertex, position)},
                                         {2, GL_FLOAT, offsetof(PictureVertex, uv)},
                                         {4, GL_UNSIGNED_BYTE, offsetof(PictureVertex, colour)}});
        glBindVertexArray(0);
    }
    ~Work() {
        glDeleteTextures(1, &sunMap);
        glDeleteFramebuffers(1, &sunTarget);
        glDeleteTextures(1, &screenColours);
        FreeMany();
    }

    ToyProgram& Toy(bool sunMapped, bool textured) {
        auto& toy = toys[(sunMapped ? 1 : 0) + (textured ? 2 : 0)];
        if (!toy)
            toy = std::make_unique<ToyProgram>(std::string(sunMapped ? "#define SUN_MAP\n" : "") +
                                               (textured ? "#define TEXTURED\n" : "") + Shaders::common +
                                               Shaders::toyFragment);
        return *toy;
    }

    // Gathering

    View Gather(Camera& camera) {
        View view;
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
        view.mist = {values.mistStart * distance, values.mistGrowth / distance, distance, values.haze};
        view.ground = camera.ground, view.colour = camera.colour;
        view.area = camera.PixelRect();
        view.aspect = camera.Aspect();
        float horizon = 0;
        if (!camera.orthographic) {
            Vec3 forward = object.Forward(), level(forward.x, 0, forward.z);
            Vec4 seen =
                view.toView * Vec4(glm::length(level) > 1e-4f ? glm::normalize(level) : Vec3(0, 0, 1), 0);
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
            if (!(camera.layers >> renderer->Object().Layer() & 1)) continue;
            auto* meshes = dynamic_cast<MeshRenderer*>(renderer);
            Bounds box = renderer->WorldBounds();
            if (outside(box)) continue;
            float away = glm::distance(box.centre, view.eye);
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

    /// Pixels that a metre covers so far away.
    static float DetailAt(Camera& camera, float away) {
        float half = camera.orthographic
                         ? camera.halfHeight
                         : std::tan(glm::radians(camera.FieldOfView()) / 2) * std::max(away, 0.5f);
        return camera.PixelRect().height / (2 * half);
    }

    static void AddMesh(View& view, MeshRenderer& renderer, float away, bool wide, float detail) {
        const Mesh* mesh = renderer.DrawnMesh();
        if (!mesh) return;
        Mat4 toWorld = renderer.Object().WorldMatrix();
        mesh = &mesh->AtDetail(detail * glm::length(Vec3(toWorld[1])));
        for (int slot = 0; slot < mesh->SlotCount(); ++slot) {
            const Material* material = std::size_t(slot) < renderer.materials.size()
                                           ? renderer.materials[std::size_t(slot)].get()
                                           : nullptr;
            int queue = material ? material->Queue() : 2000;
            bool clear = queue >= 2900 || (material && TintOf(*material).a < 0.999f);
            // The ground last: most of it is covered by then.
            (clear ? view.clear : view.solids)
                .push_back({mesh, slot, material, toWorld, wide ? 1e9f : away, queue});
        }
        if (!renderer.IsPart()) AddShade(view, *mesh, toWorld, renderer.floor);
    }

    static void AddShade(View& view, const Mesh& mesh, const Mat4& toWorld, std::optional<float> floor) {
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
            moved.position = Vec3(place * Vec4(vertex.position, 1));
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

    static void AddPicture(View& view, SpriteRenderer& renderer, SceneObject& camera, float away) {
        if (!renderer.sprite || !renderer.sprite->texture) return;
        auto& sprite = *renderer.sprite;
        auto& object = renderer.Object();
        const Material* material = renderer.materials.empty() ? nullptr : renderer.materials[0].get();
        PictureItem item{sprite.texture.get(),
                         {},
                         away,
                         material ? material->Queue() : 3000,
                         renderer.drawOrder,
                         renderer.throwsShadow && renderer.stands};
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
            place =
                glm::translate(Mat4(1), object.Position()) * glm::mat4_cast(turn) * glm::scale(Mat4(1), size);
            float half = extent.x * size.x * 0.36f;
            if (renderer.throwsShadow) AddDisc(view, object.Position(), half * 1.3f, 0.6f);
        }
        for (int i = 0; i < 4; ++i) {
            Vec2 corner(i == 1 || i == 2 ? 1 : 0, i >= 2 ? 1 : 0);
            Vec2 uv(renderer.mirrored ? 1 - corner.x : corner.x, corner.y);
            item.corners[i] = {Vec3(place * Vec4((corner - pivot) * extent, 0, 1)),
                               {part.x + part.width * uv.x, part.y + part.height * uv.y},
                               colour};
        }
        view.pictures.push_back(item);
    }

    static void AddParticles(View& view, ParticleSystem& system, SceneObject& camera, float away) {
        if (system.isFlat) return;
        const Material* material = system.materials.empty() ? nullptr : system.materials[0].get();
        Vec3 right = camera.Right(), up = camera.Up();
        Mat4 place = system.follows ? system.Object().WorldMatrix() : Mat4(1);
        if (system.follows)
            right = system.Object().DirectionToLocal(right), up = system.Object().DirectionToLocal(up);
        for (auto& particle : system.Particles()) {
            auto face = system.FaceOf(particle, right, up);
            PictureItem item{face.sprite->texture.get(),
                             {},
                             away,
                             material ? std::max(material->Queue(), 2900) : 3000,
                             0,
                             false};
            Rect part = face.sprite->Coordinates();
            for (std::size_t i = 0; i < 4; ++i)
                item.corners[i] = {Vec3(place * Vec4(face.corners[i], 1)),
                                   {i == 1 || i == 2 ? part.Right() : part.x, i >= 2 ? part.Top() : part.y},
                                   Pack(face.colour)};
            view.pictures.push_back(item);
        }
    }

    /// A colour as the shaders take it: multiplied by its alpha.
    static std::array<std::uint8_t, 4> Pack(Colour c) {
        auto byte = [](float x) { return std::uint8_t(glm::clamp(x, 0.0f, 1.0f) * 255 + 0.5f); };
        return {byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)};
    }

    static void AddDisc(View& view, Vec3 centre, float radius, float strength) {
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

    static Colour TintOf(const Material& material) {
        for (const char* name : {"_Color", "_BaseColor", "_Tint", "_TintColor"})
            if (material.Has(name)) return material.ColourOf(name);
        return {};
    }

    static void PrintOf(View& view) {
        auto& print = view.print;
        print.Add(view.toView), print.Add(view.eye), print.Add(view.top), print.Add(view.horizon),
            print.Add(view.mood);
        print.Add(view.sunlight), print.Add(view.mist), print.Add(view.skyFoot), print.Add(int(view.ground));
        print.Add(view.colour), print.Add(view.area);
        for (auto* list : {&view.solids, &view.clear})
            for (auto& item : *list) {
                print.Add(item.mesh), print.Add(item.slot), print.Add(item.toWorld), print.Add(item.queue);
                if (item.material) PrintOf(print, *item.material);
            }
        for (auto& item : view.pictures) print.Add(item.texture), print.Add(item.corners);
        for (auto& vertex : view.shade) print.Add(vertex);
    }

    static void PrintOf(Fingerprint& print, const Material& material) {
        print.Add(TintOf(material)), print.Add(material.Number("_Glow"));
        print.Add(material.tiling), print.Add(material.offset);
        auto texture = material.MainTexture();
        print.Add(texture.get());
    }

    // The sun

    SunView PlaceSun(Camera& camera) {
        auto sun = Sun::Now();
        auto& object = camera.Object();
        // It stands where the scene's main camera first saw it, and stays there.
        const void* scene = object.HomeScene();
        if (sun && sun->aimed) {
            sunTowards = -sun->Object().Forward();
        } else if (sunTowards == Vec3(0) || sunScene != scene) {
            Vec3 forward = object.Forward(), right = object.Right();
            forward = Vec3(forward.x, 0, forward.z), right = Vec3(right.x, 0, right.z);
            if (glm::length(forward) < 1e-3f) forward = glm::cross(right, Vec3(0, 1, 0));
            sunTowards = glm::normalize(0.45f * glm::normalize(right) + Vec3(0, 0.74f, 0) -
                                        0.56f * glm::normalize(forward));
            sunScene = scene;
        }
        SunView view;
        view.towards = sunTowards;
        float reach = std::min(sun ? sun->area : 14, 2 * Drawing::CurrentSettings().shadowDistance) / 2;
        Vec3 subject = object.Position() + object.Forward() * camera.SubjectDistance();
        Quat turn = LookRotation(-sunTowards);
        // Moved by whole texels only, so that edges do not crawl when the camera moves.
        view.texel = 2 * reach / mapSize;
        Vec3 seen = glm::inverse(turn) * subject;
        seen.x = std::round(seen.x / view.texel) * view.texel,
        seen.y = std::round(seen.y / view.texel) * view.texel;
        Mat4 toSun = glm::translate(glm::mat4_cast(glm::inverse(turn)), -(turn * seen));
        float depth = reach * 2 + 10;
        view.toSun = glm::orthoLH_NO(-reach, reach, -reach, reach, -depth, depth) * toSun;
        return view;
    }

    void DrawSunMap(const SunView& sun, Camera& camera) {
        unsigned layers = camera.layers;
        struct Thrower {
            const Mesh* mesh;
            Mat4 toWorld;
        };
        std::vector<Thrower> throwers;
        View flat;
        Fingerprint print;
        print.Add(sun.toSun);
        for (auto* renderer : Renderer::Live()) {
            if (!renderer->throwsShadow || !(layers >> renderer->Object().Layer() & 1)) continue;
            Bounds box = renderer->WorldBounds();
            Vec3 centre = Vec3(sun.toSun * Vec4(box.centre, 1));
            float half = glm::length(box.size) / 2 *
                         glm::length(Vec3(sun.toSun[0][0], sun.toSun[1][0], sun.toSun[2][0]));
            if (std::abs(centre.x) > 1 + half || std::abs(centre.y) > 1 + half) continue;
            if (auto* meshes = dynamic_cast<MeshRenderer*>(renderer)) {
                auto* mesh = meshes->DrawnMesh();
                // The ground itself throws none that anyone would see.
                if (!mesh || box.size.y < 0.02f || glm::length(box.size) > 100) continue;
                Mat4 toWorld = renderer->Object().WorldMatrix();
                float away = glm::distance(box.centre, camera.Object().Position());
                mesh = &mesh->AtDetail(DetailAt(camera, away) * glm::length(Vec3(toWorld[1])));
                throwers.push_back({mesh, toWorld});
                print.Add(mesh), print.Add(throwers.back().toWorld);
            } else if (auto* picture = dynamic_cast<SpriteRenderer*>(renderer); picture && picture->stands) {
                AddPicture(flat, *picture, camera.Object(), 0);
            }
        }
        for (auto& item : flat.pictures) print.Add(item.texture), print.Add(item.corners);
        if (print.Value() == sunPrint) return;
        sunPrint = print.Value();
        if (!sunMap) MakeSunMap();

        glBindFramebuffer(GL_FRAMEBUFFER, sunTarget);
        glViewport(0, 0, mapSize, mapSize);
        glDisable(GL_CULL_FACE);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LEQUAL);
        glDepthMask(GL_TRUE);
        glClear(GL_DEPTH_BUFFER_BIT);
        glEnable(GL_POLYGON_OFFSET_FILL);
        glPolygonOffset(2.5f, 6);
        shadows.Use();
        glUniformMatrix4fv(shadows.At("toSun"), 1, false, &sun.toSun[0].x);
        int toWorld = shadows.At("toWorld");
        for (auto& thrower : throwers) {
            glUniformMatrix4fv(toWorld, 1, false, &thrower.toWorld[0].x);
            thrower.mesh->DrawAll();
        }
        if (!flat.pictures.empty()) {
            cutouts.Use();
            glUniformMatrix4fv(cutouts.At("toSun"), 1, false, &sun.toSun[0].x);
            DrawPictures(flat.pictures);
        }
        glDisable(GL_POLYGON_OFFSET_FILL);
    }

    void MakeSunMap() {
        sunMap =
            Gl::MakeTexture({mapSize, mapSize}, GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glGenFramebuffers(1, &sunTarget);
        glBindFramebuffer(GL_FRAMEBUFFER, sunTarget);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, sunMap, 0);
        GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
        glReadBuffer(GL_NONE);
    }

    // Drawing

    void SetView(const Gl::Program& program, const View& view) {
        program.Use();
        glUniformMatrix4fv(program.At("toView"), 1, false, &view.toView[0].x);
        glUniform3fv(program.At("eye"), 1, &view.eye.x);
        glUniform3fv(program.At("horizon"), 1, &view.horizon.x);
        glUniform3fv(program.At("mood"), 1, &view.mood.x);
        glUniform4fv(program.At("mist"), 1, &view.mist.x);
    }

    void Draw(const View& view, const SunView& sun, bool sunMapped) {
        glViewport(int(view.area.x), int(view.area.y), int(view.area.width), int(view.area.height));
        glScissor(int(view.area.x), int(view.area.y), int(view.area.width), int(view.area.height));
        glEnable(GL_SCISSOR_TEST);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LEQUAL);
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
        glEnable(GL_CULL_FACE);
        glFrontFace(GL_CW);
        Colour c = view.ground == CameraGround::Colour ? view.colour : Colour{0, 0, 0, 0};
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        glClear(GL_DEPTH_BUFFER_BIT | (view.ground == CameraGround::Colour ? GL_COLOR_BUFFER_BIT : 0u));

        DrawItems(view.solids, view, sun, sunMapped);
        if (view.ground == CameraGround::Sky) DrawSky(view);
        glEnable(GL_BLEND);
        glDepthMask(GL_FALSE);
        if (!view.shade.empty()) {
            glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
            glDisable(GL_CULL_FACE);
            SetView(shades, view);
            shadeData.Fill(view.shade, view.shadeTriangles);
            glDrawElements(GL_TRIANGLES, int(view.shadeTriangles.size()), GL_UNSIGNED_INT, nullptr);
            glEnable(GL_CULL_FACE);
        }
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        DrawItems(view.clear, view, sun, sunMapped);
        if (!view.pictures.empty()) {
            glDisable(GL_CULL_FACE);
            SetView(pictures, view);
            DrawPictures(view.pictures);
        }
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
        glDisable(GL_CULL_FACE);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_SCISSOR_TEST);
        glBindVertexArray(0);
    }

    void DrawItems(const std::vector<Item>& items, const View& view, const SunView& sun, bool sunMapped) {
        ToyProgram* last = nullptr;
        bool seen[4] = {};
        for (auto& item : items) {
            auto texture = item.material ? item.material->MainTexture() : nullptr;
            ToyProgram& toy = Toy(sunMapped, texture != nullptr);
            bool& ready = seen[texture ? 1 : 0];
            if (!ready) {
                SetView(toy.program, view);
                glUniform3fv(toy.program.At("sun"), 1, &sun.towards.x);
                glUniform3fv(toy.program.At("sunlight"), 1, &view.sunlight.x);
                if (sunMapped) {
                    glUniformMatrix4fv(toy.program.At("toSun"), 1, false, &sun.toSun[0].x);
                    glUniform1f(toy.program.At("sunTexel"), sun.texel);
                    glUniform1f(toy.program.At("mapStep"), 1.2f / mapSize);
                    glUniform1i(toy.program.At("sunMap"), 1);
                    glActiveTexture(GL_TEXTURE1);
                    glBindTexture(GL_TEXTURE_2D, sunMap);
                    glActiveTexture(GL_TEXTURE0);
                }
                ready = true;
            }
            if (&toy != last) toy.program.Use();
            last = &toy;
            if (texture) glBindTexture(GL_TEXTURE_2D, texture->Handle());
            glm::mat3 normals = glm::transpose(glm::inverse(glm::mat3(item.toWorld)));
            Colour tint = item.material ? TintOf(*item.material) : Colour();
            Vec2 tiling = item.material ? item.material->tiling : Vec2(1),
                 offset = item.material ? item.material->offset : Vec2(0);
            glUniformMatrix4fv(toy.toWorld, 1, false, &item.toWorld[0].x);
            glUniformMatrix3fv(toy.normalToWorld, 1, false, &normals[0].x);
            glUniform4f(toy.tint, tint.r, tint.g, tint.b, tint.a);
            glUniform4f(toy.tiling, tiling.x, tiling.y, offset.x, offset.y);
            glUniform1f(toy.extraGlow, item.material ? item.material->Number("_Glow") : 0);
            item.mesh->Draw(item.slot);
        }
    }

    void DrawSky(const View& view) {
        SetView(sky, view);
        glUniform3fv(sky.At("top"), 1, &view.top.x);
        glUniform3f(sky.At("sky"), view.skyFoot, view.aspect, view.haze);
        glDisable(GL_CULL_FACE);
        glBindVertexArray(pictureData.array);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_CULL_FACE);
    }

    void DrawPictures(const std::vector<PictureItem>& items) {
        std::vector<PictureVertex> vertices;
        std::vector<std::uint32_t> indices;
        for (auto& item : items) {
            auto first = std::uint32_t(vertices.size());
            vertices.insert(vertices.end(), std::begin(item.corners), std::end(item.corners));
            for (std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + i);
        }
        pictureData.Fill(vertices, indices);
        for (std::size_t i = 0; i < items.size();) {
            std::size_t end = i + 1;
            while (end < items.size() && items[end].texture == items[i].texture) ++end;
            glBindTexture(GL_TEXTURE_2D, items[i].texture->Handle());
            glDrawElements(GL_TRIANGLES, int(end - i) * 6, GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(i * 24));
            i = end;
        }
    }

    // Where it is drawn

    void FreeMany() {
        glDeleteFramebuffers(1, &manyTarget);
        glDeleteRenderbuffers(1, &manyColours);
        glDeleteRenderbuffers(1, &manyDepth);
        manyTarget = manyColours = manyDepth = 0;
    }

    void UseMany(Int2 size) {
        if (size != manySize || !manyTarget) {
            FreeMany();
            manySize = size;
            glGenFramebuffers(1, &manyTarget);
            glBindFramebuffer(GL_FRAMEBUFFER, manyTarget);
            auto attach = [&](unsigned& buffer, GLenum format, GLenum where) {
                glGenRenderbuffers(1, &buffer);
                glBindRenderbuffer(GL_RENDERBUFFER, buffer);
                glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, size.x, size.y);
                glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer);
            };
            attach(manyColours, GL_RGBA8, GL_COLOR_ATTACHMENT0);
            attach(manyDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, manyTarget);
    }

    static void Blit(unsigned from, unsigned to, Int2 size) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }

    /// Draws the views on the surface, through four samples a pixel where the device is up to it.
    void DrawOn(const Gl::Surface& surface, std::span<const View> views, std::span<const SunView> suns,
                bool sunMapped) {
        bool many = Drawing::CurrentQuality() == Drawing::Quality::Full;
        if (many)
            UseMany(surface.Size());
        else
            surface.Use();
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        for (std::size_t i = 0; i < views.size(); ++i) Draw(views[i], suns[i], sunMapped);
        if (many) Blit(manyTarget, surface.Handle(), surface.Size());
    }

    /// The views of these cameras with the sun that they share; its map is up to date afterwards.
    std::vector<View> GatherAll(std::span<Camera* const> cameras, std::vector<SunView>& suns,
                                bool& sunMapped) {
        sunMapped = Drawing::CurrentQuality() != Drawing::Quality::NoSunMap &&
                    Drawing::CurrentSettings().shadowDistance > 0;
        std::vector<View> views;
        for (auto* camera : cameras) {
            views.push_back(Gather(*camera));
            suns.push_back(PlaceSun(*cameras.front()));
            views.back().print.Add(suns.back().toSun);
        }
        if (sunMapped && !cameras.empty()) DrawSunMap(suns.front(), *cameras.front());
        return views;
    }
};

SceneDrawer::SceneDrawer() {
    Screen::Now();
    _work = std::make_unique<Work>();
}

SceneDrawer::~SceneDrawer() = default;

bool SceneDrawer::DrawOnScreen(std::span<Camera* const> cameras) {
    auto& work = *_work;
    auto& screen = Screen::Now();
    if (work.screenSize != screen.Size()) {
        glDeleteTextures(1, &work.screenColours);
        work.screenSize = screen.Size();
        work.screenColours = Gl::MakeTexture(work.screenSize, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE);
        work.screenSurface.Make(work.screenSize, work.screenColours, true);
        work.screenPrint = 0;
    }
    std::vector<SunView> suns;
    bool sunMapped = false;
    auto views = work.GatherAll(cameras, suns, sunMapped);
    Fingerprint print;
    print.Add(work.sunPrint), print.Add(Drawing::CurrentQuality());
    for (auto& view : views) print.Add(view.print.Value());
    bool changed = print.Value() != work.screenPrint;
    work.screenPrint = print.Value();
    if (changed) work.DrawOn(work.screenSurface, views, suns, sunMapped);
    screen.Use();
    int target = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    Work::Blit(work.screenSurface.Handle(), unsigned(target), work.screenSize);
    screen.Use();
    return changed;
}

void SceneDrawer::DrawOnTexture(Camera& camera) {
    if (!camera.target) return;
    auto& work = *_work;
    Gl::ReturnToTarget back;
    std::vector<SunView> suns;
    bool sunMapped = false;
    Camera* cameras[] = {&camera};
    auto views = work.GatherAll(cameras, suns, sunMapped);
    Gl::Surface surface;
    surface.Make(camera.target->Size(), camera.target->Handle(), true);
    work.DrawOn(surface, views, suns, sunMapped);
}

}
