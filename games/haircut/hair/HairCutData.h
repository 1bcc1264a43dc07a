#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Texture.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

/// One haircut: what it looks like before and after, and where to cut. Points are those of the objects given, or lists.
class HairCutData : public Component {
public:
    using Points = std::vector<Vec2>;

    std::string haircutID;
    AssetRef<Texture> preCutSprite, postCutSprite;
    /// One for each guide: the places to cut along, and the line that is drawn.
    std::vector<Points> cutPoints, cutGuidePoints;
    /// The hair, and the finished style.
    Points perimeterPointsOrdered, postPerimeterPointsOrdered;
    /// Inside the head: what holds it stays on.
    Vec2 anchorPoint{0};
    /// Who takes off so much of the finished style has spoilt it.
    float areaCutPercentage = 10;
    /// Between two points of a stroke.
    float distanceCutCheck = 0.5f;

    void Initialize();

private:
    /// Their children are the points.
    std::vector<Ref<SceneObject>> cutParents, cutGuides;
    Ref<SceneObject> perimeterPointParent, postPerimeterPointParent, anchorPointInstance;
    DESCRIBE(HairCutData, (Component), haircutID, preCutSprite, postCutSprite, cutParents, cutGuides, perimeterPointParent, perimeterPointsOrdered,
             postPerimeterPointParent, postPerimeterPointsOrdered, anchorPoint, areaCutPercentage, distanceCutCheck, anchorPointInstance)
};

}
