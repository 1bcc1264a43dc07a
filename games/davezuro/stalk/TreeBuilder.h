#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// Puts the stalk itself together, from its root to its top.
class TreeBuilder : public Component {
public:
    /// It is stretched so that its top reaches through the finish line, and turned with the topmost leaf. Either may be missing.
    void Build(float poleHeight, const Ref<SceneObject>& finishLine, const Ref<SceneObject>& topLeaf);
    void OnCreated() override;

private:
    Ref<SceneObject> treeParent;
    /// How deep the first middle piece sits in the root.
    float baseToFirstSectionGap = 0.04f;
    /// From the foot of the top piece up to the finish line.
    float treeTopFinishHeight = 5.25f;
    Ref<SceneObject> treeTopTemplate;
    std::vector<Ref<SceneObject>> treeMiddleTemplates;
    Ref<SceneObject> treeBaseTemplate;

    float _treeTopHeight = 0, _treeBaseHeight = 0;
    /// One for each middle piece.
    std::vector<float> _treeMiddleHeights;
    DESCRIBE(TreeBuilder, (Component), treeParent, baseToFirstSectionGap, treeTopFinishHeight, treeTopTemplate, treeMiddleTemplates,
             treeBaseTemplate)
};

}
