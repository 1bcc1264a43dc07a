/*
 * Reads the points of a haircut from the positions of child objects, in child order. The guides'
 * lists are emptied first, so a second call doesn't double them; outlines and anchor keep their
 * stored values where no object is given.
 */
#include "games/haircut/hair/HairCutData.h"

#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Haircut {

namespace {

HairCutData::Points ChildrenOf(const SceneObject& parent) {
    HairCutData::Points points;
    for (int i = 0; i < parent.ChildCount(); ++i) points.push_back(Vec2(parent.Child(i).Position()));
    return points;
}

}

void HairCutData::Initialize() {
    cutPoints.clear(), cutGuidePoints.clear();
    for (auto& guide : cutParents) cutPoints.push_back(ChildrenOf(*guide));
    for (auto& guide : cutGuides) cutGuidePoints.push_back(ChildrenOf(*guide));
    if (perimeterPointParent) perimeterPointsOrdered = ChildrenOf(*perimeterPointParent);
    if (postPerimeterPointParent) postPerimeterPointsOrdered = ChildrenOf(*postPerimeterPointParent);
    if (anchorPointInstance) anchorPoint = Vec2(anchorPointInstance->Position());
}

REGISTER_TYPE(HairCutData)

}
