#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// How far up the stalk the bean is, between the number of stalks climbed and the next one.
class BounceGameProgressIndicator : public Component {
public:
    void Show(bool shown) { progressIndicatorObj->SetActive(shown); }
    /// For the stalk of that number, from 0.
    void SetLevelTexts(int level);
    /// From 0 to 1.
    void SetProgress(float progress) { progressBar->fillAmount = progress; }
    /// The stalk is climbed.
    void SetCelebration(bool on);
    void OnCreated() override { _originalRightCircleColour = rightCircle->GetColour(); }

private:
    Ref<SceneObject> progressIndicatorObj;
    Ref<Image> progressBar;
    Ref<Graphic> leftCircle, rightCircle;
    Ref<Text> leftText, rightText;
    Ref<SceneObject> rightBackground;
    Colour _originalRightCircleColour;
    DESCRIBE(BounceGameProgressIndicator, (Component), progressIndicatorObj, progressBar, leftCircle, rightCircle, leftText, rightText,
             rightBackground)
};

}
