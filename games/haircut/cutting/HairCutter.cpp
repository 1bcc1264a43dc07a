/*
 * Keeps the outline of the hair and the line being cut through it. Draw collects points while the
 * finger is inside and returns true once it leaves; CutOff may then split the outline and keep the
 * part with the head.
 */
#include "games/haircut/cutting/HairCutter.h"

#include "games/haircut/HaircutGame.h"
#include "games/haircut/hair/HairCutData.h"

namespace Kelvex::Games::Haircut {

void HairCutter::GenerateHairCutMesh() {
    EndCut();
    cutPoints.clear();
    perimeterVertices.clear();
    auto& haircut = gameController->currentHairCut;
    // Without an outline nothing contains the finger, so no cut can begin.
    if (haircut && !haircut->perimeterPointsOrdered.empty()) perimeterVertices = OutlineOf(*haircut);
    UpdateBaseMesh();
}

bool HairCutter::Draw(Vec2 point, float spacing) {
    if (!HairOutline::Contains(perimeterVertices, point)) {
        if (!isCutting) return false;
        // The first point outside is taken too, so the line reaches past the edge.
        AddCutPoint(point);
        EndCut();
        return true;
    }
    if (!isCutting) cutPoints.clear();
    if (!isCutting || glm::distance(point, lastSpawnedPosition) >= spacing) AddCutPoint(point);
    isCutting = true;
    return false;
}

void HairCutter::AddCutPoint(Vec2 point) {
    cutPoints.push_back(point);
    lastSpawnedPosition = point;
}

HairOutline::Points HairCutter::CutOff() {
    auto [inside, outside] = HairOutline::Split(perimeterVertices, cutPoints);
    Vec2 head = gameController->currentHairCut->anchorPoint;
    bool stays = HairOutline::Contains(inside, head);
    // Covers a failed split as well: two empty halves contain nothing, and the outline stays
    // unchanged.
    if (!stays && !HairOutline::Contains(outside, head)) return {};
    perimeterVertices = stays ? inside : outside;
    UpdateBaseMesh();
    return stays ? outside : inside;
}

}
