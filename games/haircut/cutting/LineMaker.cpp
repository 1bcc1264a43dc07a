/*
 * Follows the pointer while button 0 is down, drops markers across visible hair, and splits the
 * hair's outline once the pointer meets a clear part or another object. The first and last markers
 * are matched to outline points, and the markers between become the edge that both new outlines
 * share. Each outline goes to a collider and a mesh before the second piece is thrown.
 */
#include "games/haircut/cutting/LineMaker.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/Questions.h"

namespace Kelvex::Games::Haircut {

void LineMaker::OnFrame() {
    Vec3 pointer = Camera::Main()->ScreenToWorld(Vec3(Input::PointerPosition(), 1));
    if (cuttingCursor) cuttingCursor->SetPosition(Vec3(Vec2(pointer), cuttingCursor->Position().z));
    if (!Input::ButtonIsDown(0)) return;
    auto hit = Solid::Ray(pointer, {0, 0, 1}, 1000, {.triggers = true});
    if (!hit) return;
    bool isHair = hit->Object().Tag() == "Hair";
    // Clear parts of the picture count as outside the hair, so a stroke ends at the drawn edge and
    // not at the collider's.
    if (isHair && OpacityAt(hit->Object(), hit->point) > 0.05f) {
        // Only the first frame of a stroke finds the flag unset, so the markers of the stroke
        // before are forgotten once.
        if (!std::exchange(_isCutting, true)) _markers.clear();
        if (_markers.empty() || glm::distance(Vec2(_markers.back()->Position()), Vec2(pointer)) >= distanceCheck) AddMarker(hit->point);
        return;
    }
    if (std::exchange(_isCutting, false)) EndCut(hit->point);
    if (!isHair) _numberOfPoints = 0;
}

float LineMaker::OpacityAt(const SceneObject& hair, Vec3 point) {
    auto shown = hair.Find<SpriteRenderer>();
    if (!shown || !shown->sprite) return 0;
    auto& sprite = *shown->sprite;
    // Reading a picture back takes long.
    if (_texture != sprite.texture) _texture = sprite.texture, _picture = _texture->Read();
    // The offset from the pivot becomes a share of the picture counted from its corner: with the
    // pivot at 0.5, a point a quarter of the width to the right gives 0.75, which is pixel 150 of
    // an area that starts at 0 and is 200 wide.
    Vec2 part = Vec2(hair.PointToLocal(point)) / shown->Extent() + sprite.pivot;
    Int2 pixel(Vec2(sprite.area.x, sprite.area.y) + part * sprite.Size());
    // A point right on the far edge has a share of 1, one pixel past the last.
    pixel = glm::clamp(pixel, Int2(0), _picture.Size() - 1);
    return _picture.At(pixel.x, pixel.y).a;
}

void LineMaker::AddMarker(Vec3 at, const std::string& ending) {
    // A marker with an ending passes the limit, so a long stroke still gets its last one.
    if (ending.empty() && _numberOfPoints >= maxNumberOfPoints) return;
    auto& marker = Copy(*markerTemplate, at, Quat(1, 0, 0, 0), parentPoints.Get());
    marker.SetName(std::to_string(_numberOfPoints++) + ending);
    _markers.push_back(&marker);
}

void LineMaker::EndCut(Vec3 at) {
    AddMarker(at, "Last");
    if (!FindEnds()) return;
    auto& outline = maskPosPoints;
    int count = int(outline.size());
    HairOutline::Points kept{outline[std::size_t(_from)]};
    for (auto& marker : _markers) kept.push_back(Vec2(marker->Position()));
    kept.push_back(outline[std::size_t(_to)]);
    auto removed = kept;
    auto add = [&](HairOutline::Points& to, int first, int last, int step) {
        for (int i = first; step > 0 ? i <= last : i >= last; i += step) to.push_back(outline[std::size_t(i)]);
    };
    // Both pieces begin with the outline point at _from, the markers and the point at _to, and
    // differ in the way back. With 8 points, from 2 to 5, the kept piece goes on with 4, 3 and the
    // removed one with 6, 7, 0, 1. From 5 to 2 they go on with 3, 4 and with 1, 0, 7, 6.
    if (_from < _to) {
        add(kept, _to - 1, _from + 1, -1);
        add(removed, _to + 1, count - 1, 1), add(removed, 0, _from - 1, 1);
    } else {
        add(kept, _to + 1, _from - 1, 1);
        add(removed, _to - 1, 0, -1), add(removed, count - 1, _from + 1, -1);
    }
    pol->SetPoints(kept);
    pol2->SetPoints(removed);
    ShowUnder(*hairCut, kept);
    ShowUnder(*hairCut2, removed);
    Fall();
}

bool LineMaker::FindEnds() {
    auto find = [&](const Ref<SceneObject>& marker, float& nearest, int& found, int other) {
        for (int i = 0; i < int(maskPosPoints.size()); ++i)
            if (float away = glm::distance(maskPosPoints[std::size_t(i)], Vec2(marker->Position())); i != other && away < nearest)
                nearest = away, found = i;
    };
    find(_markers.front(), point1Dist, _from, -1);
    // The second search passes over the point the first one took, as a cut needs two different
    // ends.
    find(_markers.back(), point2Dist, _to, _from);
    return _from >= 0 && _to >= 0 && _from != _to;
}

void LineMaker::ShowUnder(SceneObject& parent, const HairOutline::Points& piece) const {
    auto renderer = parent.Find<MeshRenderer>();
    renderer->mesh = HairOutline::MeshOf(piece, Vec2(parent.Position()), {0, 0, 1, 1});
}

void LineMaker::Fall() {
    // The half of the screen the pointer is in decides the side to which the piece flies and
    // turns.
    hairDirection = Input::PointerPosition().x > float(Screen::Now().Size().x / 2) ? 1 : -1;
    auto& body = *hairCut2->Find<RigidBody>();
    body.kind = BodyKind::Free;
    body.gravity = 1;
    body.SetVelocity({hairDirection * speed, speed, 0});
    body.Twist(hairCut2->Forward() * torque * hairDirection);
}

void LineMaker::RemovePoints() {
    pol->SetPoints({});
    pol2->SetPoints({});
    for (auto& marker : _markers) Destroy(marker);
    _markers.clear();
}

REGISTER_TYPE(LineMaker)

}
