#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

/// What many of the app's scene components derive from: it shows, hides and ends its own object.
class KelvexGameObject : public Engine::Component {
public:
    void SetActive(bool on) { Object().SetActive(on); }
    /// At the end of the frame.
    void Destroy() { Engine::Destroy(Object()); }

    DESCRIBE(KelvexGameObject, (Engine::Component), SetActive, Destroy)
};
