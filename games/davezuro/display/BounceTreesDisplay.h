#pragma once
#include <vector>

#include "engine/animation/Animate.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// A stalk, as it is counted: it fills as the bean climbs, and glows when it is done.
class BounceTreeElement : public Component {
public:
    void SetFill(float part);
    void Glow();
    void OnCreated() override;

private:
    Ref<Image> fillableImage, glowImage;
    Colour glowImageStartColour, glowImageEndColour;
    DESCRIBE(BounceTreeElement, (Component), fillableImage, glowImage, glowImageStartColour, glowImageEndColour)
};

/// All stalks of the game in a row.
class BounceTreesDisplay : public Component {
public:
    /// Hears what happens, from when the child has chosen how to play.
    void Subscribe();
    void Initialise();
    /// Of the stalk that is being climbed, from 0 to 1.
    void SetProgress(float progress);

private:
    void OnPlayerFall() { _resetTreeProgress = true; }
    void OnLevelCompleted();
    void OnPlayerRespawned();

    Ref<SceneObject> treesUIParentTf, treesUILayoutGroupTf;
    Ref<BounceTreeElement> treeElementTemplate;
    Ref<BounceTreeElement> _currentTree;
    std::vector<Ref<BounceTreeElement>> _treeElements;
    int _currentTreeIndex = 0;
    /// The next try begins at its foot.
    bool _resetTreeProgress = false;
    DESCRIBE(BounceTreesDisplay, (Component), treesUIParentTf, treesUILayoutGroupTf, treeElementTemplate)
};

}
