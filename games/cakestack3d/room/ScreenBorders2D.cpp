/*
 * Compares the corners of the camera's view each frame and, when they differ from those last seen,
 * lays the four boxes round it anew and raises Moved. The camera's own height is derived from the
 * same floor height.
 */
#include "games/cakestack3d/room/ScreenBorders2D.h"

namespace Kelvex::Games::CakeStack3D {

Vec3 ScreenBorders2D::Corner(float x, float y) const { return {Vec2(TargetCamera->ViewToWorld({x, y, 0})), 0}; }

Vec3 ScreenBorders2D::GetWorldFloorPoint(float viewportX, float depth) const {
    Vec3 edge = Corner(viewportX, VIEWPORT_BOTTOM);
    return {edge.x, edge.y + FloorHeight, depth};
}

void ScreenBorders2D::OnFrame() {
    if (GetScreenWorldMin() != _seenFrom || GetScreenWorldMax() != _seenTo) MatchBordersToCamera();
}

void ScreenBorders2D::MatchBordersToCamera() {
    _seenFrom = GetScreenWorldMin();
    _seenTo = GetScreenWorldMax();
    // Boxes are as thick as the view is high, so a centre half a view beyond the edge puts the
    // inner face on it. With half 5 and FloorHeight 1, the floor is 10 thick and its top lies 1
    // above the lower edge.
    float half = TargetCamera->HalfHeight(), thick = 2 * half, length = OVERLAP_SCALE * 2 * half;
    MatchBorder(LeftBorder, {VIEWPORT_LEFT, VIEWPORT_MIDDLE}, {thick, length}, {-half - SideBuffer, 0});
    MatchBorder(RightBorder, {VIEWPORT_RIGHT, VIEWPORT_MIDDLE}, {thick, length}, {half + SideBuffer, 0});
    MatchBorder(TopBorder, {VIEWPORT_MIDDLE, VIEWPORT_TOP}, {length, thick}, {0, half + CeilingHeight});
    MatchBorder(BottomBorder, {VIEWPORT_MIDDLE, VIEWPORT_BOTTOM}, {length, thick}, {0, -half + FloorHeight});
    Moved();
}

void ScreenBorders2D::MatchBorder(const Ref<FlatBox>& border, Vec2 viewPoint, Vec2 size, Vec2 offset) const {
    if (!border) return;
    border->Object().SetPosition({0, 0, BorderDepth});
    border->SetSize(size);
    border->SetCentre(Vec2(Corner(viewPoint.x, viewPoint.y)) + offset);
}

void CameraStandOnFloor::OnFrame() {
    Vec3 place = Object().Position();
    // Half height 5 and floor height 1 give 4: the lower edge is at -1, the floor at 0.
    place.y = _borders->TargetCamera->HalfHeight() - _borders->FloorHeight;
    if (place != Object().Position()) Object().SetPosition(place);
}

REGISTER_TYPE(ScreenBorders2D)
REGISTER_TYPE(CameraStandOnFloor)

}
