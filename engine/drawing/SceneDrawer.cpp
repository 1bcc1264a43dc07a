/*
 * Draws what cameras see with OpenGL, on a surface for the screen or on a live texture. `Gather`
 * turns the cameras into views and a fingerprint, and only when that has changed does `DrawOn`
 * draw the views, layer by layer: solid things, contact shade, then what is clear or ordered.
 * `PutOnScreen` later copies the finished surface to the screen. The steps share the GL state and
 * the fields `current`, `samples`, `inUse` and `ready`, so each must leave these as the next one
 * expects. `Gather` and `DrawOn` also share the boards, so one scene has to be drawn before
 * another is gathered.
 */
#include "engine/drawing/SceneDrawer.h"

#include <set>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SunMap.h"

namespace Engine {

namespace {

/// What a thing that is lit needs of its program; each makes it slower.
namespace Feature {
// The bits joined together are the index into `Work::toys`, so `All` has to stay the sum of them.
enum : unsigned { SunMap = 1, Texture = 2, Bones = 4, Portrait = 8, Lamps = 16, Water = 32, Air = 64, Cracks = 128, All = 255 };
// `Bones` has no name here: `Toy` adds the source for it instead of a define.
constexpr std::pair<unsigned, const char*> names[] = {{SunMap, "SUN_MAP"}, {Texture, "TEXTURED"}, {Portrait, "PORTRAIT"},
                                                      {Lamps, "LAMPS"},    {Water, "WATER"},      {Air, "AIR"},
                                                      {Cracks, "CRACKED"}};
}

/// A program for lit things, with its values' places.
struct ToyProgram {
    // Has to stay the first field: fields are made in the order they are declared, and the places
    // below are asked of the finished program.
    Gl::Program program;
    int toWorld, normalToWorld, tiling, tint, paint, extraGlow, damage, bones, tints, paints;
    ToyProgram(const std::string& vertex, const std::string& fragment)
        : program("for toys", vertex.c_str(), fragment.c_str()),
          toWorld(program.At("toWorld")),
          normalToWorld(program.At("normalToWorld")),
          tiling(program.At("tiling")),
          tint(program.At("tint")),
          paint(program.At("paint")),
          extraGlow(program.At("extraGlow")),
          damage(program.At("damage")),
          bones(program.At("bones")),
          tints(program.At("tints")),
          paints(program.At("paints")) {}
};

std::string Join(const char* first, const char* second) { return std::string(first) + second; }

/// Four samples a pixel, for smooth edges: used by whatever is being drawn.
class ManySamples {
public:
    ~ManySamples() { Free(); }

    void Use(Int2 size) {
        // Buffers of a fixed size cannot grow, so another size makes all of them anew. The
        // framebuffer is left bound for the drawing that follows.
        if (size != _size || !_target) Make(size);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
    }
    unsigned Handle() const { return _target; }

    /// What fades as a whole is drawn on colours of its own, with the same depth.
    void UseOwnColours(bool own) {
        if (own && !_wholeColours) AddBuffer(_wholeColours, GL_RGBA8);
        // Changes what is bound as GL_FRAMEBUFFER, so the caller must have bound this target
        // before. Only the colours are exchanged; the depth and stencil stay attached.
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, own ? _wholeColours : _colours);
    }

private:
    void AddBuffer(unsigned& buffer, GLenum format) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, _size.x, _size.y);
    }
    void Make(Int2 size) {
        Free();
        _size = size;
        glGenFramebuffers(1, &_target);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
        AddBuffer(_colours, GL_RGBA8);
        AddBuffer(_depth, GL_DEPTH24_STENCIL8);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _colours);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
    }
    void Free() {
        // GL ignores the name 0, so this also works before the first `Make`. Setting all to 0 lets
        // `UseOwnColours` add its buffer again in the new size.
        glDeleteFramebuffers(1, &_target);
        glDeleteRenderbuffers(1, &_colours);
        glDeleteRenderbuffers(1, &_depth);
        glDeleteRenderbuffers(1, &_wholeColours);
        _target = _colours = _depth = _wholeColours = 0;
    }
    unsigned _target = 0, _colours = 0, _depth = 0, _wholeColours = 0;
    Int2 _size{0};
};

void Blit(unsigned from, unsigned to, Int2 size, Int2 newSize) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // The scissor also limits this copy: inside a view only that view's area is copied. Samples
    // are merged into pixels only between equal sizes.
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, newSize.x, newSize.y, GL_COLOR_BUFFER_BIT, size == newSize ? GL_NEAREST : GL_LINEAR);
}
void Blit(unsigned from, unsigned to, Int2 size) { Blit(from, to, size, size); }

/// Whether there is no graphics device, so that the processor draws every sample.
bool IsDrawnByProcessor() {
    std::string_view device = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return device.find("llvmpipe") != device.npos || device.find("SwiftShader") != device.npos || device.find("softpipe") != device.npos;
}

/// Gives it a texture of its own of that size. False when it has one.
bool Fit(Gl::Surface& surface, Int2 size) {
    if (surface.Size() == size) return false;
    // The old name has to be read before `Make` puts the new texture in its place.
    unsigned old = surface.Colours();
    glDeleteTextures(1, &old);
    surface.Make(size, Gl::MakeTexture(size, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE));
    return true;
}

/// A scene needs no more lines than this; nobody sees the difference on a small screen, but the device does.
Int2 PictureSize(Int2 screen) {
    // Measured on the shorter side: 1920 x 1080 becomes 1280 x 720 at full quality and 960 x 540
    // below it. A small screen is never enlarged, and no side falls under 1.
    float lines = Drawing::CurrentQuality() == Drawing::Quality::Full ? 720.0f : 540.0f;
    float scale = std::min(1.0f, lines / float(std::min(screen.x, screen.y)));
    return glm::max(Int2(glm::round(Vec2(screen) * scale)), Int2(1));
}

/// All that one picture is made of.
struct Scene3D {
    std::vector<SceneView> views;
    SunView sun;
    bool sunMapped = false;
    std::uint64_t print = 0;
};

}

struct SceneDrawer::Work {
    // One place for each set of features, 256 in all, filled by `Toy` when a thing first needs it.
    std::unique_ptr<ToyProgram> toys[Feature::All + 1];
    Gl::Program shades{"for contact shade", Join(Shaders::common, Shaders::shadeVertex).c_str(),
                       Shaders::shadeFragment};
    Gl::Program pictures{"for pictures in the world", Join(Shaders::common, Shaders::pictureVertex).c_str(),
                         Join(Shaders::common, Shaders::pictureFragment).c_str()};
    Gl::Program flatPictures{"for pictures without mist", Join(Shaders::common, Shaders::pictureVertex).c_str(),
                             ("#define FLAT\n" + Join(Shaders::common, Shaders::pictureFragment)).c_str()};
    Gl::Program maskPictures{"for masks", Join(Shaders::common, Shaders::pictureVertex).c_str(),
                             ("#define FLAT\n#define MASK\n" + Join(Shaders::common, Shaders::pictureFragment)).c_str()};
    Gl::Program fading{"for what fades as a whole", Shaders::wholeVertex, Shaders::wholeFragment};
    Gl::Program edges{"for smooth edges", Shaders::wholeVertex, Shaders::edgesFragment};
    Gl::Program sky{"for the sky", Shaders::skyVertex, Join(Shaders::common, Shaders::skyFragment).c_str()};
    // Holds the contact shade, and is also bound for the sky, the smoothing and the fading, which
    // draw just three vertices each.
    Gl::Stream shadeStream;
    WorldPictures worldPictures;
    /// Canvases that stand in the scene.
    Painter boards;
    SunMap sunMap;
    /// For the screen and for live textures: many samples, or, where those take too long, a picture with hard edges.
    ManySamples screenSamples, textureSamples;
    // Kept apart for screen and textures, since a change of size makes them anew and the two would
    // undo each other's at every turn.
    Gl::Surface screenHard, textureHard;
    const bool drawnByProcessor = IsDrawnByProcessor();

    /// The finished picture of the world for the screen, before the interface.
    Gl::Surface surface;
    // Tells what `surface` shows now. `Draw` sets it to 0 when the surface gets a new texture,
    // which shows nothing yet.
    std::uint64_t print = 0;

    /// What fades as a whole, before it is laid over the rest.
    Gl::Surface whole;

    /// What is being drawn on, and its samples if it has many.
    Gl::Surface* current = nullptr;
    // Null while drawing with one sample a pixel; `DrawWhole` and `SetMask` choose their way by
    // it.
    ManySamples* samples = nullptr;
    /// While a view is drawn: the program in use, and those that have its values.
    const Gl::Program* inUse = nullptr;
    // A program keeps its uniforms while others are in use, so once for each view is enough.
    std::set<const Gl::Program*> ready;

    Work() {
        using V = ShadeVertex;
        shadeStream.Make<V>({{3, GL_FLOAT, offsetof(V, position)}, {2, GL_FLOAT, offsetof(V, nearness)}});
    }
    ~Work() {
        // `Fit` made these textures, so they are deleted here. `current` only points at a surface
        // and owns nothing.
        for (auto* own : {&surface, &whole, &screenHard, &textureHard}) {
            unsigned colours = own->Colours();
            glDeleteTextures(1, &colours);
        }
    }

    ToyProgram& Toy(unsigned features) {
        auto& toy = toys[features];
        if (toy) return *toy;
        std::string defined;
        // The defines stand before all other source, so that it can ask for them, and go into both
        // shaders alike. Features 5, for example, define SUN_MAP and add the bones' source to the
        // vertex shader.
        for (auto [feature, name] : Feature::names)
            if (features & feature) defined += std::string("#define ") + name + "\n";
        toy = std::make_unique<ToyProgram>(defined + Join(Shaders::common, features & Feature::Bones ? Shaders::bones : "") + Shaders::toyVertex,
                                           defined + Shaders::common + Shaders::toyFragment);
        return *toy;
    }

    Scene3D Gather(std::span<Camera* const> cameras, Vec2 scale = Vec2(1)) {
        Scene3D scene;
        scene.sunMapped = Drawing::CurrentQuality() != Drawing::Quality::NoSunMap &&
                          Drawing::CurrentSettings().shadowDistance > 0 && !cameras.empty();
        // All views share one sun, gathered for the first camera.
        if (!cameras.empty()) scene.sun = sunMap.Gather(*cameras.front(), scene.sunMapped);
        Fingerprint all;
        all.Add(scene.sun.print), all.Add(Drawing::CurrentQuality());
        // A scene whose print has not changed is never drawn, and its boards are still here.
        boards.Drop();
        for (auto* camera : cameras) {
            scene.views.emplace_back(*camera, boards, scale);
            all.Add(scene.views.back().print.Value());
        }
        // Only after the loop, as the views are given `boards` while they are made.
        all.Add(boards.Print());
        scene.print = all.Value();
        return scene;
    }

    void DrawOn(Gl::Surface& target, Scene3D& scene) {
        bool isScreen = &target == &surface;
        // Before anything of the views is drawn, because their things read the finished map.
        if (scene.sunMapped) sunMap.Update(scene.sun, worldPictures);
        // Pictures have soft edges of their own: cameras that see nothing else, after all others, need no samples.
        std::size_t flat = scene.views.size();
        while (flat > 0 && scene.views[flat - 1].IsFlat()) --flat;
        // `flat` is now the number of views that get smooth edges. Of a world, another world and a
        // flat view, the first two do, and the third is drawn straight on the result. A flat view
        // between two others counts with them. Without antialiasing it is 0, and all are drawn
        // directly.
        if (Drawing::CurrentQuality() >= Drawing::Quality::NoAntialiasing) flat = 0;
        current = &target, samples = nullptr;
        if (flat > 0 && drawnByProcessor && !Drawing::CurrentSettings().finestEdges) {
            DrawSmoothed(target, isScreen ? screenHard : textureHard, std::span(scene.views).first(flat), scene);
        } else if (flat > 0) {
            auto& manySamples = isScreen ? screenSamples : textureSamples;
            samples = &manySamples;
            manySamples.Use(target.Size());
            DrawViews(std::span(scene.views).first(flat), scene, true);
            Blit(manySamples.Handle(), target.Handle(), target.Size());
            // The device need not keep the samples.
            constexpr GLenum used[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT};
            // `Blit` has left the samples bound for reading, so this means them and not the
            // target.
            glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 3, used);
            samples = nullptr;
        }
        // Also entered without any views: then the target is only cleared, and no old picture
        // stays on it. After smoothed views it must not be cleared, hence the last argument.
        if (flat < scene.views.size() || flat == 0) {
            target.AddDepth();
            target.Use();
            DrawViews(std::span(scene.views).subspan(flat), scene, flat == 0);
        }
        boards.Drop();
    }

    /// Draws with hard edges, then smooths them.
    void DrawSmoothed(Gl::Surface& target, Gl::Surface& hard, std::span<const SceneView> views, const Scene3D& scene) {
        Fit(hard, target.Size());
        hard.AddDepth();
        hard.Use();
        // `DrawWhole` takes its size and its colours from `current`, so this has to be the surface
        // that is really drawn on.
        current = &hard;
        DrawViews(views, scene, true);
        current = &target;
        Blit(hard.Handle(), target.Handle(), target.Size());
        target.Use();
        edges.Use();
        // Reads one surface and draws on the other: GL does not define what comes of reading a
        // texture that is being drawn on. `DrawView` has left blending, culling, depth test and
        // scissor off, so the triangle covers all of the target.
        glBindTexture(GL_TEXTURE_2D, hard.Colours());
        shadeStream.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glBindVertexArray(0);
    }

    void DrawViews(std::span<const SceneView> views, const Scene3D& scene, bool first) {
        glClearColor(0, 0, 0, 0);
        // Clears the whole target, also where no view lies. Each view then clears just its own
        // area.
        if (first) glClear(GL_COLOR_BUFFER_BIT);
        for (auto& view : views) DrawView(view, scene);
    }

    // The program must be in use already, as glUniform always sets values of the one that is.
    void SetView(const Gl::Program& program, const SceneView& view) {
        glUniformMatrix4fv(program.At("toView"), 1, false, &view.toView[0].x);
        glUniform3fv(program.At("eye"), 1, &view.eye.x);
        glUniform3fv(program.At("horizon"), 1, &view.horizon.x);
        glUniform3fv(program.At("mood"), 1, &view.mood.x);
        glUniform4fv(program.At("mist"), 1, &view.mist.x);
    }

    void DrawView(const SceneView& view, const Scene3D& scene) {
        // The values set for the last view do not hold for this one, so every program gets them
        // again.
        inUse = nullptr;
        ready.clear();
        glViewport(int(view.area.x), int(view.area.y), int(view.area.width), int(view.area.height));
        // Clearing does not heed the viewport, only the scissor. Without it, one view would wipe
        // out its neighbours.
        SetScissor(view);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LEQUAL);
        // Clearing the depth needs this too: where depth may not be written, it is not cleared
        // either.
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
        glEnable(GL_CULL_FACE);
        glFrontFace(GL_CW);
        Colour c = view.ground == CameraGround::Colour ? view.colour : Colour{0, 0, 0, 0};
        // Colours are multiplied by their alpha beforehand, as the blending in `DrawClear`
        // expects: white with an alpha of 0.5 becomes 0.5 in all four. Without a ground of colour
        // or sky, what earlier views drew stays visible.
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        glClear(GL_DEPTH_BUFFER_BIT | (view.ground == CameraGround::Colour ? GL_COLOR_BUFFER_BIT : 0u));

        if (!view.pictureOrder.empty()) worldPictures.Send(view.pictures, view.pictureOrder);
        bool first = true;
        for (auto& [number, layer] : view.layers) {
            // A later layer covers the earlier ones, however far away its things are. `DrawClear`
            // has allowed writing depth again, without which this would do nothing.
            if (!first) glClear(GL_DEPTH_BUFFER_BIT);
            DrawSolids(layer, view, scene);
            // Once only, and before anything that blends, so that clear things have the sky behind
            // them.
            if (std::exchange(first, false) && view.ground == CameraGround::Sky) DrawSky(view);
            DrawShade(layer, view);
            DrawClear(layer, view, scene);
        }
        // Without layers the loop never got to it.
        if (first && view.ground == CameraGround::Sky) DrawSky(view);
        glDisable(GL_CULL_FACE);
        glDisable(GL_DEPTH_TEST);
        // A scissor left on would cut the copies and the clearing that follow for the whole
        // target.
        glDisable(GL_SCISSOR_TEST);
        glBindVertexArray(0);
    }

    static void SetScissor(const SceneView& view) {
        glScissor(int(view.area.x), int(view.area.y), int(view.area.width), int(view.area.height));
        glEnable(GL_SCISSOR_TEST);
    }

    void DrawShade(const SceneView::Layer& layer, const SceneView& view) {
        if (layer.shade.empty()) return;
        glEnable(GL_BLEND);
        glDepthMask(GL_FALSE);
        // Multiplies what is there and keeps its alpha: a shade of 0.7 makes 0.5 into 0.35.
        glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
        glDisable(GL_CULL_FACE);
        Use(shades, view);
        shadeStream.Fill(layer.shade, layer.shadeTriangles);
        glDrawElements(GL_TRIANGLES, int(layer.shadeTriangles.size()), GL_UNSIGNED_INT, nullptr);
        glEnable(GL_CULL_FACE);
    }

    void DrawSolids(const SceneView::Layer& layer, const SceneView& view, const Scene3D& scene) {
        // Set here and not taken for granted, as `DrawWhole` comes here in the midst of blended
        // steps.
        glDisable(GL_BLEND);
        glDepthMask(GL_TRUE);
        for (auto& step : layer.solids) DrawItem(view.items[step.index], view, scene);
    }

    /// What shines through or has an order: things, pictures and boards together.
    void DrawClear(const SceneView::Layer& layer, const SceneView& view, const Scene3D& scene) {
        using Kind = SceneView::Kind;
        auto& steps = layer.clear;
        std::uint32_t mask = 0;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            auto& step = steps[i];
            // Comes before the blending and depth settings below, because drawing the mask's
            // shapes changes the depth mask.
            if (mask != step.mask) SetMask(view, scene, mask = step.mask);
            glEnable(GL_BLEND);
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            // What has an order but is not clear still hides things by its depth.
            glDepthMask(!step.isClear);
            if (step.kind == Kind::Mesh) {
                DrawItem(view.items[step.index], view, scene);
            } else if (step.kind == Kind::Whole) {
                DrawWhole(view.wholes[step.index], view, scene);
            } else if (step.kind == Kind::Board) {
                auto& board = view.boards[step.index];
                boards.PaintInScene(board.from, board.to, {view.area.x, view.area.y});
                SetScissor(view);
                glEnable(GL_CULL_FACE);
                // The painter uses programs of its own, so the next `Use` must bind again. `ready`
                // can stay, as our programs keep their values.
                inUse = nullptr;
            } else {
                while (i + 1 < steps.size() && steps[i + 1].kind == Kind::Picture && steps[i + 1].mask == mask) ++i;
                // Neighbouring pictures under one mask are drawn in one go: indexes 4, 5 and 6
                // become the range from 4 up to 7. This needs their indexes to follow one another
                // without gaps.
                DrawPictures(view.camera.orthographic ? flatPictures : pictures, view, step.index, steps[i].index + 1);
            }
        }
        if (mask != 0) glDisable(GL_STENCIL_TEST);
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
    }

    void DrawPictures(const Gl::Program& program, const SceneView& view, std::size_t from, std::size_t to) {
        glDisable(GL_CULL_FACE);
        Use(program, view);
        worldPictures.Draw(from, to);
        glEnable(GL_CULL_FACE);
    }

    /// Lets through only what that mask shows. Its shapes leave their marks in the stencil, wherever they stand.
    void SetMask(const SceneView& view, const Scene3D& scene, std::uint32_t number) {
        if (number == 0) return glDisable(GL_STENCIL_TEST);
        // One bit for each kind of mark, so that a pixel can carry both.
        constexpr int shows = 1, hides = 2;
        auto& mask = view.masks[number];
        glEnable(GL_STENCIL_TEST);
        // Clearing heeds this mask, and the last mask set has left it at the bit for `hides`
        // alone.
        glStencilMask(0xFF);
        glClearStencil(0);
        glClear(GL_STENCIL_BUFFER_BIT);
        glColorMask(false, false, false, false);
        glDepthMask(GL_FALSE);
        glDisable(GL_DEPTH_TEST);
        // With many samples a picture's soft edge covers some of them.
        if (samples) glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
        auto draw = [&](const SceneView::Layer& layer, int mark) {
            glStencilFunc(GL_ALWAYS, mark, mark);
            // Only its own bit is written, so the shapes that hide do not rub out the marks of
            // those that show.
            glStencilMask(unsigned(mark));
            for (auto& step : layer.solids) DrawItem(view.items[step.index], view, scene);
            for (auto& step : layer.clear)
                if (step.kind == SceneView::Kind::Mesh) {
                    DrawItem(view.items[step.index], view, scene);
                } else if (step.kind == SceneView::Kind::Picture) {
                    // Bound before the cutoff is set, which would otherwise go to another program.
                    // `DrawPictures` asks again and finds it in use.
                    Use(maskPictures, view);
                    glUniform1f(maskPictures.At("cutoff"), samples ? 0.1f : 0.5f);
                    DrawPictures(maskPictures, view, step.index, step.index + 1);
                }
        };
        draw(mask.shows, shows), draw(mask.hides, hides);
        if (samples) glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
        glEnable(GL_DEPTH_TEST);
        glColorMask(true, true, true, true);
        // From here on the marks are only read; what is drawn under the mask must not change them.
        glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
        int shownBy = mask.shownBy ? shows : 0;
        // With shapes that show alone, bit 1 must be set; with shapes that hide alone, bit 2 must
        // not be. With both, only the value 1 passes: 3 is shown but hidden as well, and 0 is not
        // shown.
        glStencilFunc(GL_EQUAL, shownBy, unsigned(shownBy | (mask.hiddenBy ? hides : 0)));
    }

    /// Draws it apart, with the depth of all else, and lays the picture over the rest.
    void DrawWhole(const SceneView::Whole& part, const SceneView& view, const Scene3D& scene) {
        // As large as what is being drawn on, so that the pixels match when it is laid back.
        Fit(whole, current->Size());
        unsigned target = samples ? samples->Handle() : current->Handle();
        glBindFramebuffer(GL_FRAMEBUFFER, target);
        if (samples) samples->UseOwnColours(true);
        else current->SetColours(whole.Colours());
        glClearColor(0, 0, 0, 0);
        // Only the colours: the depth stays, so that what stands in front still hides parts of it.
        glClear(GL_COLOR_BUFFER_BIT);
        DrawSolids(part.content, view, scene);
        DrawClear(part.content, view, scene);
        if (samples) {
            Blit(target, whole.Handle(), current->Size());
            // `Blit` has bound `whole` for drawing, and the exchange of colours works on what is
            // bound.
            glBindFramebuffer(GL_FRAMEBUFFER, target);
            samples->UseOwnColours(false);
        } else {
            current->SetColours(current->Colours());
        }
        glEnable(GL_BLEND);
        // Faded as one picture, overlapping parts do not show through each other: two of them at
        // an opacity of 0.5 cover 0.5 together, where each faded alone would make 0.75.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        fading.Use();
        // Bound without `Use`, as it needs no values of the view, so it is noted by hand.
        // Otherwise the next `Use` could take another program for the bound one.
        inUse = &fading;
        glUniform1f(fading.At("opacity"), part.opacity);
        glBindTexture(GL_TEXTURE_2D, whole.Colours());
        shadeStream.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_CULL_FACE);
        glEnable(GL_DEPTH_TEST);
    }

    /// Makes it the program in use, with the values of that view. Whether they were set only now.
    bool Use(const Gl::Program& program, const SceneView& view) {
        // Binding comes first, since `SetView` writes to the program in use. True is returned once
        // for each program and view, and tells `DrawItem` to set its own values for the view.
        if (std::exchange(inUse, &program) != &program) program.Use();
        if (!ready.insert(&program).second) return false;
        SetView(program, view);
        return true;
    }

    static void SetPortraitLight(const Gl::Program& program) {
        for (auto [to, from] : Shaders::portraitValues) {
            Vec4 value = Drawing::Shared(from);
            glUniform4fv(program.At(to), 1, &value.x);
        }
    }

    /// Whether the sun map reaches it; beyond, all lies in the sun.
    static bool IsInSunMap(const Item& item, const SunView& sun) {
        // A figure counts as inside without looking at its box.
        if (item.figure) return true;
        auto& box = item.mesh->Box();
        Mat4 toSun = sun.toSun * item.toWorld;
        Vec2 half(0), centre(toSun * Vec4(box.centre, 1));
        // The map reaches from -1 to 1. The absolute values give the half size of the turned box
        // along both axes: at a scale of 0.1 a box of 2 metres has a half of 0.1, so a centre at
        // 1.05 still counts and one at 1.2 does not. Depth is not looked at.
        for (int i = 0; i < 3; ++i) half += glm::abs(Vec2(toSun[i])) * box.size[i] * 0.5f;
        return std::abs(centre.x) < 1 + half.x && std::abs(centre.y) < 1 + half.y;
    }

    void DrawItem(const Item& item, const SceneView& view, const Scene3D& scene) {
        auto texture = item.material ? item.material->MainTexture() : nullptr;
        bool portrait = item.material && item.material->Number(portraitLight) > 0;
        unsigned features = 0;
        auto needs = [&](unsigned feature, bool needed) { features |= needed ? feature : 0; };
        needs(Feature::Texture, texture != nullptr), needs(Feature::Bones, item.figure), needs(Feature::Water, item.mesh->HasWater());
        // A portrait has light of its own, so sun map, lamps and air are left out for it.
        needs(Feature::Portrait, portrait), needs(Feature::SunMap, scene.sunMapped && !portrait && IsInSunMap(item, scene.sun));
        needs(Feature::Lamps, view.lamps.count > 0 && !portrait), needs(Feature::Air, !view.air.empty() && !portrait);
        // Also what is still whole, so that the first crack finds its program ready.
        bool cracks = item.material && item.material->Has("_Threshold");
        needs(Feature::Cracks, cracks);
        ToyProgram& toy = Toy(features);
        // What follows is the same for the whole view and is set once for each program; what
        // differs between things has to stay outside of it.
        if (Use(toy.program, view)) {
            auto& sun = scene.sun;
            glUniform3fv(toy.program.At("sun"), 1, &sun.towards.x);
            glUniform3fv(toy.program.At("sunlight"), 1, &view.sunlight.x);
            glUniform3fv(toy.program.At("ambientLight"), 1, &view.ambient.x);
            glUniform1i(toy.program.At("airCount"), int(view.air.size()));
            if (!view.air.empty()) glUniform4fv(toy.program.At("air"), int(view.air.size()), &view.air[0].x);
            if (portrait) SetPortraitLight(toy.program);
            glUniform1f(toy.program.At("time"), view.waterTime);
            if (view.lamps.count > 0) {
                glUniform4fv(toy.program.At("lampPlaces"), 4, &view.lamps.places[0].x);
                glUniform4fv(toy.program.At("lampWays"), 4, &view.lamps.ways[0].x);
                glUniform3fv(toy.program.At("lampColours"), 4, &view.lamps.colours[0].x);
            }
            if (scene.sunMapped) {
                glUniformMatrix4fv(toy.program.At("toSun"), 1, false, &sun.toSun[0].x);
                glUniform1f(toy.program.At("sunTexel"), sun.texel);
                glUniform1f(toy.program.At("mapStep"), 1.2f / SunMap::size);
                // Boards use the first five.
                glUniform1i(toy.program.At("sunMap"), 5);
                glActiveTexture(GL_TEXTURE5);
                glBindTexture(GL_TEXTURE_2D, sunMap.Texture());
                // Back to the first unit, where the thing's own texture is bound below.
                glActiveTexture(GL_TEXTURE0);
            }
        }
        // Here the colours depend on the thing's layer, so they are set for each thing, even when
        // the program has its values already.
        if (view.lamps.choose && !portrait) glUniform3fv(toy.program.At("lampColours"), 4, &view.lamps.ColoursOn(item.layer)[0].x);
        if (texture) glBindTexture(GL_TEXTURE_2D, texture->Handle());
        // What was made flat is lit as if it were not.
        glm::mat3 normals = glm::transpose(glm::inverse(glm::mat3(Thickened(item.toWorld, 1))));
        // A mirrored thing, scaled by -1 along x for example, has a negative determinant and its
        // corners run the other way round. Without this, culling would take its front faces. It is
        // set for each thing, so that none gets the order of the one before.
        glFrontFace(glm::determinant(glm::mat3(item.toWorld)) < 0 ? GL_CCW : GL_CW);
        Colour tint = item.material ? TintOf(*item.material) : Colour();
        Vec2 tiling = item.material ? item.material->tiling : Vec2(1),
             offset = item.material ? item.material->offset : Vec2(0);
        glUniformMatrix4fv(toy.toWorld, 1, false, &item.toWorld[0].x);
        glUniformMatrix3fv(toy.normalToWorld, 1, false, &normals[0].x);
        if (item.figure) {
            auto& pose = item.figure->Pose();
            auto tints = item.figure->Tints(item.slots);
            // A figure sends lists of tints and paints, where other things send one of each.
            glUniform4fv(toy.bones, int(pose.size()), &pose[0].x);
            glUniform4fv(toy.tints, int(tints.size()), &tints[0].r);
            auto paints = item.figure->Paints();
            glUniform4fv(toy.paints, int(paints.size()), &paints[0].r);
        } else {
            glUniform4f(toy.tint, tint.r, tint.g, tint.b, tint.a);
            Colour paint = item.material ? PaintOf(*item.material) : Colour{0, 0, 0, 0};
            glUniform4f(toy.paint, paint.r, paint.g, paint.b, paint.a);
        }
        glUniform4f(toy.tiling, tiling.x, tiling.y, offset.x, offset.y);
        // Only programs with cracks are given this value.
        if (cracks) glUniform1f(toy.damage, item.material->Number("_Threshold"));
        glUniform1f(toy.extraGlow, item.material ? item.material->Number("_Glow") : 0);
        // It hides what is behind it and is not seen itself.
        bool isBlind = item.material && item.material->Number("_OnlyHides") > 0;
        if (isBlind) glColorMask(false, false, false, false);
        // For a figure the second number reaches up to its highest slot: slots 1101 in binary from
        // slot 0 give 4, with the gap counted, and 110 from slot 1 gives 2.
        item.mesh->Draw(item.slot, item.figure ? std::bit_width(item.slots >> item.slot) : 1);
        if (isBlind) glColorMask(true, true, true, true);
    }

    // Covers the view's area, to which viewport and scissor limit it.
    void DrawSky(const SceneView& view) {
        Use(sky, view);
        glUniform3fv(sky.At("top"), 1, &view.top.x);
        glUniform3f(sky.At("sky"), view.skyFoot, view.aspect, view.haze);
        glDisable(GL_CULL_FACE);
        shadeStream.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_CULL_FACE);
    }
};

SceneDrawer::SceneDrawer() {
    // `Work` compiles programs and asks for the device's name while it is made, which needs a
    // working GL context.
    Screen::Now().Ready();
    _work = std::make_unique<Work>();
}

// Stands here because `Work` is only complete in this file, and deleting it needs that.
SceneDrawer::~SceneDrawer() = default;

bool SceneDrawer::Draw(std::span<Camera* const> cameras) {
    auto& work = *_work;
    Int2 screen = Screen::Now().Size(), size = PictureSize(screen);
    // The new texture is empty, so the old print must not keep it from being drawn.
    if (Fit(work.surface, size)) work.print = 0;
    // The scale tells the views how much smaller the picture is than the screen: 1280 of 1920
    // gives 0.67.
    auto scene = work.Gather(cameras, Vec2(size) / Vec2(screen));
    if (scene.print == work.print) return false;
    work.print = scene.print;
    work.DrawOn(work.surface, scene);
    return true;
}

void SceneDrawer::PutOnScreen() {
    auto& screen = Screen::Now();
    screen.Use();
    int target = 0;
    // The screen's framebuffer is asked for, as it need not be number 0.
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    Blit(_work->surface.Handle(), unsigned(target), _work->surface.Size(), screen.Size());
    // The copy has left the surface bound for reading.
    screen.Use();
}

void SceneDrawer::DrawOnTexture(Camera& camera) {
    auto texture = camera.target;
    if (!texture) return;
    Camera* cameras[] = {&camera};
    auto scene = _work->Gather(cameras);
    // The texture is given the new print and decides by it whether it has to be drawn again.
    if (!texture->Take(scene.print)) return;
    Gl::ReturnToTarget back;
    Gl::Surface surface;
    // Draws straight on the texture's own handle. As this is not `Work::surface`, `DrawOn` takes
    // the samples kept for textures.
    surface.Make(texture->Size(), texture->Handle());
    _work->DrawOn(surface, scene);
}

}
