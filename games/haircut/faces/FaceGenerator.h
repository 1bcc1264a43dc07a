#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

/// Eyes of one kind: what belongs together has the same place in each list.
class EyeGenerator : public Component {
public:
    void RandomizeEyes();

private:
    std::vector<AssetRef<Sprite>> irisSprites, eyeBackSprites, eyeMaskSprites;
    /// The iris shows only where the mask is.
    Ref<SpriteRenderer> irisRenderer, eyeBackRenderer, eyeMaskRenderer;
    DESCRIBE(EyeGenerator, (Component), irisSprites, eyeBackSprites, eyeMaskSprites, irisRenderer, eyeBackRenderer, eyeMaskRenderer)
};

/// Lets eyes look about: now and then they wander to another place near their own.
class EyeMovement : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    void LookElsewhere();

    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    /// In units a second.
    float lookSpeed = 1;
    /// Seconds between two looks.
    float minDelay = 4, maxDelay = 6;

    Vec2 startPosition{0}, targetPosition{0};
    float delayTimer = 0, delay = 0;
    DESCRIBE(EyeMovement, (Component), minX, maxX, minY, maxY, lookSpeed, minDelay, maxDelay)
};

/// A customer's face, put together by chance. It blinks, and it can smile.
class FaceGenerator : public Component {
public:
    void RandomizeFace();
    Routine PlaySmileAnimation();

    void OnStarted() override;
    void OnFrame() override;

private:
    /// Shows one of all but the last picture, with that chance in a hundred.
    static void Add(const Ref<SpriteRenderer>& renderer, const std::vector<AssetRef<Sprite>>& sprites, int percentage);
    Routine Blink();

    Ref<SpriteRenderer> faceRenderer, mouthRenderer, freckleRenderer, vitiligoRenderer, birthmarkRenderer, closedEyesRenderer;
    Ref<SceneObject> eyeContainer, faceContainer, smileSprite;
    std::vector<AssetRef<Sprite>> faceSprites;
    /// The last one of each is never shown.
    std::vector<AssetRef<Sprite>> mouthSprites, frecklesSprites, birthmarkSprites;
    int frecklesPercentage = 50, birthmarkPercentage = 20, vitiligoPercentage = 10;
    /// In seconds.
    float blinkLength = 0.2f, blinkMinDelay = 1.5f, blinkMaxDelay = 4;
    Ref<EyeGenerator> eyeGenerator;

    float blinkTimer = 0, randomBlinkDelay = 0;
    DESCRIBE(FaceGenerator, (Component), faceRenderer, mouthRenderer, freckleRenderer, vitiligoRenderer, birthmarkRenderer, closedEyesRenderer,
             eyeContainer, faceContainer, smileSprite, faceSprites, mouthSprites, frecklesSprites, birthmarkSprites, frecklesPercentage,
             birthmarkPercentage, vitiligoPercentage, blinkLength, blinkMinDelay, blinkMaxDelay, eyeGenerator)
};

}
