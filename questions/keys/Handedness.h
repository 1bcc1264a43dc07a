#pragma once
#include "engine/ui/Rectangle.h"

namespace Kelvex::Questions {
using namespace Engine;

/// Puts the keys where a child's hand is.
class HandednessHandler : public Component {
public:
    /// As the child's settings say; right without any.
    void Apply();
    /// The device may have been turned.
    void OnLateFrame() override { Apply(); }
    virtual void ApplyLeftHandConfig() {}
    virtual void ApplyRightHandConfig() {}
    DESCRIBE(HandednessHandler, (Component))
};

struct HandednessFTEConfig {
    float questionParentX = 0, keypadX = 0;
    DESCRIBE(HandednessFTEConfig, (), questionParentX, keypadX)
};

/// Moves question and keys to the left and right. Upright, where they stand below each other, both configurations agree.
class HandednessFTEHandler : public HandednessHandler {
public:
    void ApplyLeftHandConfig() override { Place(leftFTEConfig); }
    void ApplyRightHandConfig() override { Place(rightFTEConfig); }

private:
    void Place(const HandednessFTEConfig& config) const;
    Ref<Rectangle> questionParentTf, keypadTf;
    HandednessFTEConfig rightFTEConfig, leftFTEConfig;
    DESCRIBE(HandednessFTEHandler, (HandednessHandler), questionParentTf, keypadTf, rightFTEConfig, leftFTEConfig)
};

/// A rectangle's anchors, and its distances from them.
struct RectConfig {
    Vec2 minAnchor{0}, maxAnchor{1};
    float left = 0, right = 0, xPos = 0;
    DESCRIBE(RectConfig, (), minAnchor, maxAnchor, left, right, xPos)
};
struct HandednessFTETestsConfig {
    RectConfig questionScrollViewConfig, keypadConfig;
    DESCRIBE(HandednessFTETestsConfig, (), questionScrollViewConfig, keypadConfig)
};

/// The same by anchors, for pages whose question takes the room that the keys leave.
class HandednessFTETestsHandler : public HandednessHandler {
public:
    void ApplyLeftHandConfig() override { Place(leftFTEConfig); }
    void ApplyRightHandConfig() override { Place(rightFTEConfig); }

private:
    void Place(const HandednessFTETestsConfig& config) const;
    Ref<Rectangle> questionScrollViewRect, keypadRect;
    HandednessFTETestsConfig rightFTEConfig, leftFTEConfig;
    DESCRIBE(HandednessFTETestsHandler, (HandednessHandler), questionScrollViewRect, keypadRect, rightFTEConfig, leftFTEConfig)
};

}
