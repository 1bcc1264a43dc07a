#pragma once
#include "engine/camera/Camera.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// The points of a star: they fly up from the bean and are gone.
class PlusText : public Component {
public:
    void SetAmount(int points);
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    /// In metres a second.
    float moveSpeed = 3;
    /// In seconds.
    float lifetime = 0.4f;
    Ref<Text> text;
    Ref<Camera> _mainCamera;
    DESCRIBE(PlusText, (Component), moveSpeed, lifetime, text)
};

}
