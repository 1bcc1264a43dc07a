#pragma once
#include "engine/drawing/Picture.h"
#include "engine/drawing/Texture.h"
#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "games/haircut/cutting/HairOutline.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

/// Cuts any picture with the tag "Hair" in two, by itself: where the finger passes over something to be seen, it leaves
/// markers; where that ends, the picture falls apart along them.
class LineMaker : public Component {
public:
    void OnFrame() override;
    /// Forgets both parts, and takes the markers away.
    void RemovePoints();

    /// What stays, and what falls.
    Ref<FlatOutline> pol, pol2;

private:
    /// How opaque the thing is under that point.
    float OpacityAt(const SceneObject& hair, Vec3 point);
    void AddMarker(Vec3 at, const std::string& ending = "");
    void EndCut(Vec3 at);
    /// Finds the points of the outline where the cut begins and ends.
    bool FindEnds();
    void Fall();
    void ShowUnder(SceneObject& parent, const HairOutline::Points& piece) const;

    Ref<SceneObject> cuttingCursor, markerTemplate, parentPoints;
    float distanceCheck = 0.5f;
    int maxNumberOfPoints = 18;
    /// How near the outline's points must be to the cut's ends. They keep the nearest ever found.
    float point1Dist = 10, point2Dist = 10;
    /// Of what falls.
    float speed = 10, torque = 5;
    /// To which side: 1 or -1.
    float hairDirection = 1;
    /// The picture's outline.
    HairOutline::Points maskPosPoints;
    Ref<SceneObject> hairCut, hairCut2;

    bool _isCutting = false;
    int _numberOfPoints = 0, _from = -1, _to = -1;
    std::vector<Ref<SceneObject>> _markers;
    AssetRef<Texture> _texture;
    Picture _picture;
    DESCRIBE(LineMaker, (Component), pol, pol2, cuttingCursor, markerTemplate, parentPoints, distanceCheck, maxNumberOfPoints, point1Dist,
             point2Dist, speed, torque, hairDirection, maskPosPoints, hairCut, hairCut2, RemovePoints)
};

}
