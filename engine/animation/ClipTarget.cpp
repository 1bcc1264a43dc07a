/*
 * Puts what clips want onto one object and takes it off again when they let go. Begin clears the
 * old wishes, new ones are written through the pointers that Find gives, and Show applies them.
 * The ten pose values are combined with the object's own place, turn and scale; other properties
 * go through a getter and a setter and are overwritten outright. For both, the state without clips
 * is kept, so that it can be given back.
 */
#include "engine/animation/ClipTarget.h"

#include "engine/describe/Type.h"
#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Rotation.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

namespace {
// Indices into _pose, in the same order as poseNames: Find turns a name's position straight into
// an index, so the two must change together.
enum { Place = 0, Turn = 3, Scale = 6, WholeScale = 9 };
constexpr const char* poseNames[] = {"x", "y", "z", "turnX", "turnY", "turnZ", "scaleX", "scaleY", "scaleZ", "scale"};

Vec3 PlaceOf(const SceneObject& object) {
    auto* box = Rectangle::Of(object);
    return box ? Vec3(box->AnchoredPosition(), object.LocalPosition().z) : object.LocalPosition();
}
void SetPlace(SceneObject& object, Vec3 place) {
    auto* box = Rectangle::Of(object);
    if (!box) return object.SetLocalPosition(place);
    box->SetAnchoredPosition(Vec2(place));
    // Passes on the object's present x and y, so that this call brings in nothing but the new z.
    object.Place(Vec3(Vec2(object.LocalPosition()), place.z));
}
}

ClipTarget::ClipTarget(SceneObject& object) : _object(object) {
    // Scales multiply, so they rest at 1; places and turns are added on and rest at 0.
    for (int i = Scale; i <= WholeScale; ++i) _pose[i].neutral = 1;
}

ClipTarget::Value* ClipTarget::Find(const std::string& property) {
    auto pose = std::find(std::begin(poseNames), std::end(poseNames), property);
    if (pose != std::end(poseNames)) return &_pose[pose - std::begin(poseNames)];
    auto [known, isNew] = _others.try_emplace(property);
    // A name that can't be bound is taken out again, so that Begin and Show never meet an entry
    // without getter and setter.
    if (isNew && !Bind(property, known->second)) {
        _others.erase(known);
        return nullptr;
    }
    if (isNew) known->second.neutral = known->second.get();
    return &known->second;
}

bool ClipTarget::Bind(const std::string& property, Other& value) {
    if (property == "active") {
        value.get = [object = _object] { return float(object->IsActive()); };
        value.set = [object = _object](float active) { object->SetActive(active > 0.5f); };
        return true;
    }
    if (property == "opacity") {
        auto fade = [&](auto group) {
            value.get = [group] { return group->opacity; };
            value.set = [group](float opacity) { group->SetOpacity(opacity); };
            return true;
        };
        // A group goes before a single picture, so that an object with both fades as a whole. A
        // Graphic comes last, and without one the binding fails.
        if (auto group = _object->Find<CanvasGroup>()) return fade(group);
        if (auto group = _object->Find<DrawGroup>()) return fade(group);
        if (auto picture = _object->Find<SpriteRenderer>()) {
            value.get = [picture] { return picture->colour.a; };
            value.set = [picture](float opacity) { picture->colour.a = opacity; };
            return true;
        }
        auto graphic = _object->Find<Graphic>();
        value.get = [graphic] { return graphic->Opacity(); };
        value.set = [graphic](float opacity) { graphic->SetOpacity(opacity); };
        return bool(graphic);
    }
    // What is left reads as component type, dot, field: the first component of that type name with
    // a float field so named is taken.
    auto dot = property.find('.');
    if (dot == property.npos) return false;
    for (int i = 0; i < _object->ComponentCount(); ++i) {
        Ref<Component> component = _object->ComponentAt(i);
        auto* type = Type::Of(*component);
        auto* field = type && type->name == property.substr(0, dot) ? type->FindField(property.substr(dot + 1)) : nullptr;
        if (!field || field->kind->Id() != typeid(float)) continue;
        auto* number = static_cast<float*>(field->at(type->FromTracked(*component)));
        // The number lies inside the component, so the component is asked for first: once it is
        // gone, the pointer leads nowhere.
        value.get = [component, number] { return component ? *number : 0; };
        value.set = [component, number](float now) {
            if (component) *number = now;
        };
        return true;
    }
    return false;
}

void ClipTarget::Begin() {
    for (auto& value : _pose) value.wanted.reset();
    for (auto& [name, value] : _others) {
        value.wanted.reset();
        // While a clip moves the value, the getter would give the clip's own result, and that
        // would then pass for the neutral one.
        if (!value.moved && _object) value.neutral = value.get();
    }
}

void ClipTarget::Show(bool anew) {
    if (!_object) return;
    ShowPlace();
    ShowTurn(anew);
    ShowScale(anew);
    for (auto& [name, value] : _others) {
        // A value just let go of passes here once more, is set back to neutral, and is left alone
        // from then on.
        if (!value.wanted && !value.moved) continue;
        value.moved = value.wanted.has_value();
        value.set(value.wanted.value_or(value.neutral));
    }
}

bool ClipTarget::Wants(int first, int count) const {
    return std::any_of(&_pose[first], &_pose[first] + count, [](auto& value) { return value.wanted.has_value(); });
}
Vec3 ClipTarget::Wanted(int first) const {
    auto of = [&](int i) { return _pose[i].wanted.value_or(_pose[i].neutral); };
    return {of(first), of(first + 1), of(first + 2)};
}

void ClipTarget::ShowPlace() {
    bool wants = Wants(Place);
    if (!wants && !_placed) return;
    Vec3 now = PlaceOf(*_object);
    // An axis that is not where it was last put has been moved by others, and that is its new
    // base. With base 2 and offset 1 it is put at 3; if someone then sets it to 5, the base
    // becomes 5 and it goes to 6.
    for (int axis = 0; axis < 3; ++axis)
        if (!_placed || now[axis] != _placePut[axis]) _place[axis] = now[axis];
    _placePut = _place + Wanted(Place);
    if (now != _placePut) SetPlace(*_object, _placePut);
    _placed = wants;
}

void ClipTarget::ShowTurn(bool anew) {
    bool wants = Wants(Turn);
    if (!wants && !_turned) return;
    Quat now = _object->LocalRotation();
    // The base is taken when clips first turn the object, or anew if others have turned it since.
    // Otherwise it stays, or the clip's turn would be added to itself frame after frame.
    if (!_turned || (anew && now != _turnPut)) _turn = now;
    _turnPut = _turn * FromEuler(Wanted(Turn));
    _object->SetLocalRotation(_turnPut);
    _turned = wants;
}

void ClipTarget::ShowScale(bool anew) {
    bool wants = Wants(Scale, 4);
    if (!wants && !_scaled) return;
    Vec3 now = _object->LocalScale();
    if (!_scaled || (anew && now != _scalePut)) _scale = now;
    // An own scale of 2 with scaleX 1.5 and scale 0.5 gives 1.5 along x.
    _scalePut = _scale * Wanted(Scale) * _pose[WholeScale].wanted.value_or(1);
    _object->SetLocalScale(_scalePut);
    _scaled = wants;
}

}
