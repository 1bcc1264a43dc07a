/*
 * Measures the finished style's area when its mesh is made and again after each completed cut, and
 * reports a wrong cut when too much is gone or too many strokes missed the guides.
 */
#include "games/haircut/cutting/OvercuttingController.h"

#include "games/haircut/HaircutGame.h"
#include "games/haircut/hair/HairCutData.h"

namespace Kelvex::Games::Haircut {

const HairOutline::Points& OvercuttingController::OutlineOf(const HairCutData& haircut) const { return haircut.postPerimeterPointsOrdered; }

void OvercuttingController::GenerateHairCutMesh() {
    HairCutter::GenerateHairCutMesh();
    startingArea = currentArea = HairOutline::Area(perimeterVertices);
}

void OvercuttingController::CompleteCut() {
    CutOff();
    cutPoints.clear();
    currentArea = HairOutline::Area(perimeterVertices);
    // With areaCutPercentage at 10, an area that went from 200 to 170 has 85 percent left and is
    // spoilt; 185 leaves 92.5 and passes. A starting area of 0 can't be divided by.
    if (startingArea == 0 || currentArea / startingArea * 100 > 100 - gameController->currentHairCut->areaCutPercentage) return;
    if (!gameController->isCutComplete) gameController->OnIncorrectCut();
    currentOvercutCount = 0;
}

void OvercuttingController::IncrementOvercuts() {
    if (++currentOvercutCount != overcutsAllowed) return;
    EndCut();
    gameController->OnIncorrectCut();
    currentOvercutCount = 0;
}

REGISTER_TYPE(OvercuttingController)

}
