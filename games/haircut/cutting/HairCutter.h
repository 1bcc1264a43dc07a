#pragma once
#include "engine/drawing/Renderer.h"
#include "games/haircut/cutting/HairOutline.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class HairCutData;
class HaircutGame;

/// Hair that a finger can cut: an outline, and the line that the finger draws through it. What holds the customer's head
/// stays on.
class HairCutter : public Component {
public:
    /// The whole picture of the hair, before it is cut.
    AssetRef<Sprite> sprite;

    /// Begins anew with the current haircut.
    virtual void GenerateHairCutMesh();
    /// Where it can still be cut, in the world.
    const HairOutline::Points& Perimeter() const { return perimeterVertices; }

protected:
    virtual const HairOutline::Points& OutlineOf(const HairCutData& haircut) const = 0;
    /// Shows the outline as it is now.
    virtual void UpdateBaseMesh() {}

    /// Takes a place of the finger into the cut, if it is in the hair. True when it has just left it.
    bool Draw(Vec2 point, float spacing);
    /// Cuts the hair along the points so far; gives what comes off, or nothing.
    HairOutline::Points CutOff();
    virtual void AddCutPoint(Vec2 point);
    virtual void EndCut() { isCutting = false; }
    /// From the hair's middle.
    Vec2 Middle() const { return Vec2(Object().Position()); }

    Ref<HaircutGame> gameController;
    /// Lies where the finger is.
    Ref<SceneObject> cuttingCursor;

    HairOutline::Points perimeterVertices, cutPoints;
    Vec2 lastSpawnedPosition{0};
    bool isCutting = false;
    DESCRIBE(HairCutter, (Component), gameController, cuttingCursor)
};

}
