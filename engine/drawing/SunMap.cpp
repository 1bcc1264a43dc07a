/*
 * Draws the depth map by which the sun's shadows fall. Gather chooses the sun's direction, fits a
 * box round what the camera looks at and collects the throwers, with a fingerprint of it all.
 * Update compares that fingerprint with the last one and returns early if nothing changed.
 * Otherwise it splits the throwers into still and moving ones, refreshes the still sheet if
 * needed, copies it into the map and draws the moving ones and the pictures over it.
 */
#include "engine/drawing/SunMap.h"

#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/drawing/Sky.h"
#include "engine/maths/Rotation.h"
#include "engine/object/World.h"

namespace Engine {

SunMap::SunMap()
    : _shadows("for shadows", Shaders::shadowVertex, Shaders::shadowFragment),
      _bentShadows("for shadows of figures", (std::string(Shaders::bones) + Shaders::shadowVertex).c_str(),
                   Shaders::shadowFragment),
      _cutouts("for shadows of pictures", Shaders::cutoutShadowVertex, Shaders::cutoutShadowFragment) {}

/// The sun stands where the scene's main camera first saw it, and stays there.
Vec3 SunMap::Towards(Camera& camera) {
    // Forward is the way the light travels, so the way to the sun is its opposite.
    if (auto sun = Sun::Now(); sun && sun->aimed) return -sun->Object().Forward();
    auto main = Camera::Main();
    auto& object = main ? main->Object() : camera.Object();
    auto& scene = World::Now().ActiveScene().Name();
    // A zero vector means that no direction has been chosen yet. Another scene name makes the
    // choice fall due again.
    if (_towards != Vec3(0) && _scene == scene) return _towards;
    _scene = scene;
    Vec3 right = object.Right(), forward = object.Forward();
    right.y = forward.y = 0;
    // A camera that looks straight down or up has no level forward left, and normalizing it would
    // divide by zero. Its right axis gives a level one instead.
    if (glm::length(forward) < 1e-3f) forward = glm::cross(right, Vec3(0, 1, 0));
    // Right, up and backwards from the view puts the sun behind the viewer's right shoulder.
    return _towards = glm::normalize(0.45f * glm::normalize(right) + Vec3(0, 0.74f, 0) -
                                     0.56f * glm::normalize(forward));
}

SunView SunMap::Gather(Camera& camera, bool withThrowers) {
    SunView view;
    view.camera = &camera;
    view.towards = Towards(camera);
    auto sun = Sun::Now();
    auto& object = camera.Object();
    // The map stays where it is until the camera has gone some way, and is so much wider: meanwhile what stands still
    // need not be drawn again. It moves by whole pixels, so that edges do not crawl.
    constexpr float stride = 0.25f;
    // With an area of 14 and no shorter shadow distance, needed is 7 and reach 7.875. A pixel is
    // then about 0.0154 m wide and a step 114 pixels, about 1.75 m. Rounding shifts the centre by
    // at most half a step along an axis, which the extra 0.875 m roughly takes up.
    float needed = std::min(sun ? sun->area / 2 : 7, Drawing::CurrentSettings().shadowDistance), reach = needed * (1 + stride / 2);
    Vec3 subject = object.Position() + object.Forward() * camera.SubjectDistance();
    Quat turn = LookRotation(-view.towards);
    view.texel = 2 * reach / size;
    float step = std::round(needed * stride / view.texel) * view.texel;
    // Rounded along the sun's own axes, since the map's pixels lie along those and not along the
    // world's.
    Vec3 seen = glm::round(glm::inverse(turn) * subject / step) * step;
    // The box reaches this far both ways from the centre, so that things well outside the place,
    // towards the sun, still throw shadows into it.
    float depth = reach * 2 + 10;
    view.toSun = glm::orthoLH_NO(-reach, reach, -reach, reach, -depth, depth) *
                 glm::translate(glm::mat4_cast(glm::inverse(turn)), -(turn * seen));
    Fingerprint print;
    print.Add(view.toSun);
    if (!withThrowers) return view.print = print.Value(), view;

    for (auto* renderer : Renderer::Live()) {
        if (!renderer->throwsShadow || !camera.layers.Has(renderer->Object().Layer())) continue;
        if (auto* group = DrawGroup::Over(renderer->Object()).fading; group && group->IsHidden()) continue;
        Bounds box = renderer->WorldBounds();
        Vec3 centre = Vec3(view.toSun * Vec4(box.centre, 1));
        // The radius of a ball round the box, in the map's units, where 1 is reach. A box of 2 by
        // 2 by 2 m has a radius of 1.73 m, which is 0.22 at a reach of 7.875; it is skipped once
        // its centre lies beyond 1.22.
        float half = glm::length(box.size) / 2 / reach;
        if (std::abs(centre.x) > 1 + half || std::abs(centre.y) > 1 + half) continue;
        renderer->ThrowShadow(view, box);
    }
    for (auto& thrower : view.throwers)
        print.Add(thrower.mesh->Id()), print.Add(thrower.toWorld), print.Add(thrower.pose);
    // The revision tells of new pixels in a texture whose vertices stayed the same.
    for (auto& item : view.pictures.items) print.Add(item.texture->Revision());
    print.Add(view.pictures.vertices.data(), view.pictures.vertices.size() * sizeof(PictureVertex));
    view.print = print.Value();
    return view;
}

// Returns the still throwers and leaves the moving ones in `throwers`. A new one counts as still
// at once; after a move it starts at 0 and needs 100 equal sightings in a row. Sightings are
// counted when Update redraws, not when it returns early.
std::vector<SunView::Thrower> SunMap::TakeStill(std::vector<SunView::Thrower>& throwers) {
    constexpr int awhile = 100;
    std::unordered_map<const Renderer*, std::pair<SunView::Thrower, int>> seen;
    std::vector<SunView::Thrower> still, moving;
    for (auto& thrower : throwers) {
        auto before = _seen.find(thrower.who);
        bool same = before != _seen.end() && before->second.first == thrower;
        // What is new stands still until it is seen to move; figures never do for long.
        int since = thrower.figure ? 0 : before == _seen.end() ? awhile : same ? before->second.second + 1 : 0;
        seen[thrower.who] = {thrower, since};
        (since >= awhile ? still : moving).push_back(thrower);
    }
    // Renderers that threw nothing this time drop out here and count as new when they come back.
    _seen = std::move(seen);
    throwers = std::move(moving);
    return still;
}

// On return the map's framebuffer, its viewport and the depth settings are still in force, so
// whoever draws next has to set its own.
void SunMap::Update(SunView& view, WorldPictures& pictures) {
    if (view.print == _print && _map.texture) return;
    _print = view.print;
    if (!_map.texture) _map.Make();
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the drawn depths a little away from the sun, more on steep slopes, so that lit
    // surfaces do not shadow themselves.
    glPolygonOffset(2.5f, 6);

    auto still = TakeStill(view.throwers);
    Fingerprint print;
    print.Add(view.toSun);
    for (auto& thrower : still)
        print.Add(thrower.mesh->Id()), print.Add(thrower.toWorld), print.Add(thrower.pose);
    if (!_still.texture) _still.Make();
    // The exchange stores the new print and hands out the old one. As toSun is part of it, a map
    // that moves on also redraws the still sheet.
    if (std::exchange(_stillPrint, print.Value()) != print.Value()) {
        Clear(_still);
        Draw(_still, view, still);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _still.target);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _map.target);
    // This overwrites the whole map, which is why it is not cleared. Copying depth needs equal
    // formats and GL_NEAREST; both sheets come from the same Make.
    glBlitFramebuffer(0, 0, size, size, 0, 0, size, size, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    Draw(_map, view, view.throwers);
    // Pictures rely on the target and viewport that Draw has just set, even if it had no throwers.
    if (!view.pictures.items.empty()) {
        _cutouts.Use();
        glUniformMatrix4fv(_cutouts.At("toSun"), 1, false, &view.toSun[0].x);
        pictures.Draw(view.pictures);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void SunMap::Clear(const Sheet& sheet) {
    glBindFramebuffer(GL_FRAMEBUFFER, sheet.target);
    // Clearing depth obeys the depth mask, so writing must be switched on first, as Update does.
    glClear(GL_DEPTH_BUFFER_BIT);
}

void SunMap::Draw(const Sheet& on, const SunView& view, std::span<const SunView::Thrower> throwers) {
    glBindFramebuffer(GL_FRAMEBUFFER, on.target);
    glViewport(0, 0, size, size);
    // One pass for each program: throwers with a figure need the bones, the others go through the
    // plain shader.
    for (auto* program : {&_shadows, &_bentShadows}) {
        program->Use();
        glUniformMatrix4fv(program->At("toSun"), 1, false, &view.toSun[0].x);
        int toWorld = program->At("toWorld"), bones = program->At("bones");
        for (auto& thrower : throwers) {
            if ((program == &_bentShadows) != (thrower.figure != nullptr)) continue;
            if (thrower.figure)
                glUniform4fv(bones, int(thrower.figure->Pose().size()), &thrower.figure->Pose()[0].x);
            glUniformMatrix4fv(toWorld, 1, false, &thrower.toWorld[0].x);
            thrower.mesh->DrawAll();
        }
    }
}

void SunMap::Sheet::Make() {
    texture = Gl::MakeTexture({size, size}, GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT);
    // Makes a shadow sampler return the result of the comparison instead of the depth.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    // There is no colour attachment, so the framebuffer must neither draw to one nor read from
    // one.
    GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
}

SunMap::Sheet::~Sheet() {
    // OpenGL ignores the name 0, so a sheet that was not made needs no check.
    glDeleteTextures(1, &texture);
    glDeleteFramebuffers(1, &target);
}

}
