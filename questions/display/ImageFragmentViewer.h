#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// Shows a picture of a question larger, while there is something to answer.
class ImageFragmentViewer : public Engine::Component {
public:
    /// Without it nothing opens.
    bool CanMaximiseImages = false;

    void Show(Engine::AssetRef<Engine::Sprite> picture);
    void HideIfVisible();
    void OnCreated() override;
    /// A question that goes takes its picture along.
    void OnDisabled() override { Object().SetActive(false); }

private:
    void Minimise();
    float ScaleFor(float area) const;

    Engine::Ref<Engine::SceneObject> contentParentTf;
    Engine::Ref<Engine::Image> image;
    std::vector<Engine::Ref<Engine::Button>> minimiseButtons;
    float scaleInDuration = 0.25f;
    /// Small pictures grow less: from which area of texels on, and when fully.
    Engine::Vec2 startShrinkingSize{125}, stopShrinkingSize{64};
    float maxSizeReductionAmount = 0.5f;
    Engine::Vec3 originalImageSize{1};
    bool minimising = false;
    DESCRIBE(ImageFragmentViewer, (Engine::Component), contentParentTf, image, minimiseButtons, scaleInDuration, startShrinkingSize,
             stopShrinkingSize, maxSizeReductionAmount, originalImageSize)
};

/// Lets the dots of a waiting message run.
class InterQuestionMessageAnimation : public Engine::Component {
public:
    void OnFrame() override;

private:
    Engine::Ref<Engine::Text> _text;
    /// Seconds a step.
    float _speed = 0.4f;
    int _currentValue = 0;
    float _progress = 0;
    DESCRIBE(InterQuestionMessageAnimation, (Engine::Component), _text, _speed)
};
