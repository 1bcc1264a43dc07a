/*
 * Stacks a trunk from a base, random middle pieces and a top, then stretches it to the finish
 * line. The heights of the pieces are measured once in OnCreated, which therefore has to run
 * before Build. Each Build throws away the pieces of the last one.
 */
#include "games/davezuro/stalk/TreeBuilder.h"

#include "core/helpers/TransformExtensions.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::DaveZuro {

namespace {

// Without a piece, a renderer or a mesh the height is 0.
float HeightOf(const Ref<SceneObject>& piece) {
    auto renderer = piece ? piece->Find<MeshRenderer>() : nullptr;
    auto* mesh = renderer ? renderer->DrawnMesh() : nullptr;
    return mesh ? mesh->Box().size.y : 0;
}

}

void TreeBuilder::OnCreated() {
    _treeTopHeight = HeightOf(treeTopTemplate);
    _treeBaseHeight = HeightOf(treeBaseTemplate);
    for (auto& piece : treeMiddleTemplates) _treeMiddleHeights.push_back(HeightOf(piece));
}

void TreeBuilder::Build(float poleHeight, const Ref<SceneObject>& finishLine, const Ref<SceneObject>& topLeaf) {
    GamesFramework::Utils::TransformExtensions::DestroyChildren(*treeParent);
    auto place = [&](const Ref<SceneObject>& piece, float height) {
        if (piece) Copy(*piece, treeParent.Get()).SetLocalPosition({0, height, 0});
    };
    place(treeBaseTemplate, 0);
    float height = _treeBaseHeight - baseToFirstSectionGap;
    while (height + _treeTopHeight < poleHeight) {
        // The upper end is not drawn, so the index fits the list; with an empty list the check
        // below ends the loop.
        auto next = std::size_t(Random::Int(0, int(treeMiddleTemplates.size())));
        // Pieces of no height would never get there.
        if (next >= treeMiddleTemplates.size() || _treeMiddleHeights[next] <= 0) break;
        place(treeMiddleTemplates[next], height);
        height += _treeMiddleHeights[next];
    }
    place(treeTopTemplate, height);

    if (finishLine) {
        auto scale = treeParent->LocalScale();
        float reach = glm::distance(treeParent->Position(), finishLine->Position());
        treeParent->SetLocalScale({scale.x, reach / (height + treeTopFinishHeight), scale.z});
    }
    if (topLeaf) {
        auto turn = treeParent->LocalEuler();
        treeParent->SetLocalEuler({turn.x, topLeaf->LocalEuler().y, turn.z});
    }
}

REGISTER_TYPE(TreeBuilder)

}
