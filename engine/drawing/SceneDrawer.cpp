#include "engine/drawing/SceneDrawer.h"

#include "engine/drawing/Drawing.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SunMap.h"

namespace Engine {

namespace {

/// A program for lit things, with its values' places.
struct ToyProgram {
    Gl::Program program;
    int toWorld, normalToWorld, tiling, tint, extraGlow, bones, tints;
    ToyProgram(const std::string& vertex, const std::string& fragment)
        : program("for toys", vertex.c_str(), fragment.c_str()),
          toWorld(program.At("toWorld")),
          normalToWorld(program.At("normalToWorld")),
          tiling(program.At("tiling")),
          tint(program.At("tint")),
          extraGlow(program.At("extraGlow")),
          bones(program.At("bones")),
          tints(program.At("tints")) {}
};

std::string Join(const char* first, const char* second) { return std::string(first) + second; }

/// Four samples a pixel, for smooth edges: used by whatever is being drawn.
class ManySamples {
public:
    ~ManySamples() { Free(); }

    void Use(Int2 size) {
        if (size != _size || !_target) Make(size);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
    }
    unsigned Handle() const { return _target; }

private:
    void Make(Int2 size) {
        Free();
        _size = size;
        glGenFramebuffers(1, &_target);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
        auto attach = [&](unsigned& buffer, GLenum format, GLenum where) {
            glGenRenderbuffers(1, &buffer);
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, size.x, size.y);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer);
        };
        attach(_colours, GL_RGBA8, GL_COLOR_ATTACHMENT0);
        attach(_depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    }
    void Free() {
        glDeleteFramebuffers(1, &_target);
        glDeleteRenderbuffers(1, &_colours);
        glDeleteRenderbuffers(1, &_depth);
        _target = _colours = _depth = 0;
    }
    unsigned _target = 0, _colours = 0, _depth = 0;
    Int2 _size{0};
};

void Blit(unsigned from, unsigned to, Int2 size) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

/// All that one picture is made of.
struct Scene3D {
    std::vector<SceneView> views;
    SunMap::View sun;
    bool sunMapped = false;
    std::uint64_t print = 0;
};

}

struct SceneDrawer::Work {
    std::unique_ptr<ToyProgram> toys[8];
    Gl::Program shades{"for contact shade", Join(Shaders::common, Shaders::shadeVertex).c_str(),
                       Shaders::shadeFragment};
    Gl::Program pictures{"for pictures in the world", Join(Shaders::common, Shaders::pictureVertex).c_str(),
                         Join(Shaders::common, Shaders::pictureFragment).c_str()};
    Gl::Program sky{"for the sky", Shaders::skyVertex, Join(Shaders::common, Shaders::skyFragment).c_str()};
    Gl::Stream shadeStream;
    WorldPictures worldPictures;
    SunMap sunMap;
    /// For the screen and for live textures.
    ManySamples screenSamples, textureSamples;

    /// The finished picture of the world for the screen, before the interface.
    unsigned colours = 0;
    Gl::Surface surface;
    std::uint64_t print = 0;

    Work() {
        using V = ShadeVertex;
        shadeStream.Make<V>({{3, GL_FLOAT, offsetof(V, position)}, {2, GL_FLOAT, offsetof(V, nearness)}});
    }
    ~Work() { glDeleteTextures(1, &colours); }

    ToyProgram& Toy(bool sunMapped, bool textured, bool bends) {
        auto& toy = toys[(sunMapped ? 1 : 0) + (textured ? 2 : 0) + (bends ? 4 : 0)];
        if (!toy)
            toy = std::make_unique<ToyProgram>(
                Join(Shaders::common, bends ? Shaders::bones : "") + Shaders::toyVertex,
                std::string(sunMapped ? "#define SUN_MAP\n" : "") + (textured ? "#define TEXTURED\n" : "") +
                    Shaders::common + Shaders::toyFragment);
        return *toy;
    }

    Scene3D Gather(std::span<Camera* const> cameras) {
        Scene3D scene;
        scene.sunMapped = Drawing::CurrentQuality() != Drawing::Quality::NoSunMap &&
                          Drawing::CurrentSettings().shadowDistance > 0 && !cameras.empty();
        if (!cameras.empty()) scene.sun = sunMap.Gather(*cameras.front(), scene.sunMapped);
        Fingerprint all;
        all.Add(scene.sun.print), all.Add(Drawing::CurrentQuality());
        for (auto* camera : cameras) {
            scene.views.push_back(GatherView(*camera));
            all.Add(scene.views.back().print.Value());
        }
        scene.print = all.Value();
        return scene;
    }

    void DrawOn(Gl::Surface& target, Scene3D& scene) {
        auto& manySamples = &target == &surface ? screenSamples : textureSamples;
        if (scene.sunMapped) sunMap.Update(scene.sun, worldPictures);
        bool many = Drawing::CurrentQuality() == Drawing::Quality::Full;
        if (many) {
            manySamples.Use(target.Size());
        } else {
            target.AddDepth();
            target.Use();
        }
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        for (auto& view : scene.views) DrawView(view, scene);
        if (many) Blit(manySamples.Handle(), target.Handle(), target.Size());
    }

    void SetView(const Gl::Program& program, const SceneView& view) {
        program.Use();
        glUniformMatrix4fv(program.At("toView"), 1, false, &view.toView[0].x);
        glUniform3fv(program.At("eye"), 1, &view.eye.x);
        glUniform3fv(program.At("horizon"), 1, &view.horizon.x);
        glUniform3fv(program.At("mood"), 1, &view.mood.x);
        glUniform4fv(program.At("mist"), 1, &view.mist.x);
    }

    void DrawView(const SceneView& view, const Scene3D& scene) {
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

        DrawItems(view.solids, view, scene);
        if (view.ground == CameraGround::Sky) DrawSky(view);
        glEnable(GL_BLEND);
        glDepthMask(GL_FALSE);
        if (!view.shade.empty()) {
            glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
            glDisable(GL_CULL_FACE);
            SetView(shades, view);
            shadeStream.Fill(view.shade, view.shadeTriangles);
            glDrawElements(GL_TRIANGLES, int(view.shadeTriangles.size()), GL_UNSIGNED_INT, nullptr);
            glEnable(GL_CULL_FACE);
        }
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        DrawClear(view, scene);
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
        glDisable(GL_CULL_FACE);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_SCISSOR_TEST);
        glBindVertexArray(0);
    }

    /// What shines through: things and pictures together, from far to near.
    void DrawClear(const SceneView& view, const Scene3D& scene) {
        auto& things = view.clear;
        auto& flat = view.pictures;
        auto isFirst = [](const Item& a, const PictureItem& b) {
            if (a.queue != b.queue) return a.queue < b.queue;
            return b.order != 0 ? b.order > 0 : a.distance > b.distance;
        };
        if (!flat.empty()) worldPictures.Send(flat);
        for (std::size_t i = 0, k = 0; i < things.size() || k < flat.size();) {
            std::size_t thing = i, picture = k;
            while (i < things.size() && (k == flat.size() || isFirst(things[i], flat[k]))) ++i;
            if (i > thing) DrawItems(std::span(things).subspan(thing, i - thing), view, scene);
            while (k < flat.size() && (i == things.size() || !isFirst(things[i], flat[k]))) ++k;
            if (k == picture) continue;
            glDisable(GL_CULL_FACE);
            SetView(pictures, view);
            worldPictures.Draw(flat, picture, k);
            glEnable(GL_CULL_FACE);
        }
    }

    void DrawItems(std::span<const Item> items, const SceneView& view, const Scene3D& scene) {
        auto& sun = scene.sun;
        ToyProgram* last = nullptr;
        bool seen[4] = {};
        for (auto& item : items) {
            auto texture = item.material ? item.material->MainTexture() : nullptr;
            ToyProgram& toy = Toy(scene.sunMapped, texture != nullptr, item.figure);
            bool& ready = seen[(texture ? 1 : 0) + (item.figure ? 2 : 0)];
            if (!ready) {
                SetView(toy.program, view);
                glUniform3fv(toy.program.At("sun"), 1, &sun.towards.x);
                glUniform3fv(toy.program.At("sunlight"), 1, &view.sunlight.x);
                if (scene.sunMapped) {
                    glUniformMatrix4fv(toy.program.At("toSun"), 1, false, &sun.toSun[0].x);
                    glUniform1f(toy.program.At("sunTexel"), sun.texel);
                    glUniform1f(toy.program.At("mapStep"), 1.2f / SunMap::size);
                    glUniform1i(toy.program.At("sunMap"), 1);
                    glActiveTexture(GL_TEXTURE1);
                    glBindTexture(GL_TEXTURE_2D, sunMap.Texture());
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
            if (item.figure) {
                auto& pose = item.figure->Pose();
                auto tints = item.figure->Tints(item.slots);
                glUniform4fv(toy.bones, int(pose.size()), &pose[0].x);
                glUniform4fv(toy.tints, int(tints.size()), &tints[0].r);
            } else {
                glUniform4f(toy.tint, tint.r, tint.g, tint.b, tint.a);
            }
            glUniform4f(toy.tiling, tiling.x, tiling.y, offset.x, offset.y);
            glUniform1f(toy.extraGlow, item.material ? item.material->Number("_Glow") : 0);
            item.mesh->Draw(item.slot, item.figure ? std::bit_width(item.slots >> item.slot) : 1);
        }
    }

    void DrawSky(const SceneView& view) {
        SetView(sky, view);
        glUniform3fv(sky.At("top"), 1, &view.top.x);
        glUniform3f(sky.At("sky"), view.skyFoot, view.aspect, view.haze);
        glDisable(GL_CULL_FACE);
        shadeStream.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_CULL_FACE);
    }
};

SceneDrawer::SceneDrawer() {
    Screen::Now().Ready();
    _work = std::make_unique<Work>();
}

SceneDrawer::~SceneDrawer() = default;

bool SceneDrawer::Draw(std::span<Camera* const> cameras) {
    auto& work = *_work;
    if (Int2 size = Screen::Now().Size(); work.surface.Size() != size) {
        glDeleteTextures(1, &work.colours);
        work.colours = Gl::MakeTexture(size, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE);
        work.surface.Make(size, work.colours);
        work.print = 0;
    }
    auto scene = work.Gather(cameras);
    if (scene.print == work.print) return false;
    work.print = scene.print;
    work.DrawOn(work.surface, scene);
    return true;
}

void SceneDrawer::PutOnScreen() {
    auto& screen = Screen::Now();
    screen.Use();
    int target = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    Blit(_work->surface.Handle(), unsigned(target), _work->surface.Size());
    screen.Use();
}

void SceneDrawer::DrawOnTexture(Camera& camera) {
    auto texture = camera.target;
    if (!texture) return;
    Camera* cameras[] = {&camera};
    auto scene = _work->Gather(cameras);
    if (!texture->Take(scene.print)) return;
    Gl::ReturnToTarget back;
    Gl::Surface surface;
    surface.Make(texture->Size(), texture->Handle());
    _work->DrawOn(surface, scene);
}

}
