#pragma once
#include <array>
#include <functional>
#include <map>
#include <optional>

#include "engine/object/SceneObject.h"

namespace Engine {

/// An object that an animator's clips move. What no clip moves is left alone, and goes back to what it was when the
/// last one lets go of it.
class ClipTarget {
public:
    struct Value {
        /// What the clips make of it; none when they leave it alone.
        std::optional<float> wanted;
        /// What it is without them.
        float neutral = 0;
        /// While the clips of a layer are added up.
        float sum = 0, weight = 0;
    };

    explicit ClipTarget(SceneObject& object);
    /// A property as clips name it; null for one that the object does not have.
    Value* Find(const std::string& property);

    bool IsGone() const { return !_object; }
    void Begin();
    /// Makes the object look as its values want it. Wherever others have put it in the meantime is its new place; its
    /// turn and size are the clips' alone, unless they begin anew.
    void Show(bool anew);

private:
    /// Anything but the pose.
    struct Other : Value {
        std::function<float()> get;
        std::function<void(float)> set;
        bool moved = false;
    };
    bool Bind(const std::string& property, Other& value);
    bool Wants(int first, int count = 3) const;
    Vec3 Wanted(int first) const;
    void ShowPlace();
    void ShowTurn(bool anew);
    void ShowScale(bool anew);

    Ref<SceneObject> _object;
    std::array<Value, 10> _pose;
    std::map<std::string, Other> _others;
    /// How the object is without the clips, and how it was put with them.
    Vec3 _place{0}, _placePut{0}, _scale{1}, _scalePut{1};
    Quat _turn{1, 0, 0, 0}, _turnPut{1, 0, 0, 0};
    bool _placed = false, _turned = false, _scaled = false;
};

}
