/*
 * Tells components what the pointers do to them. `Dispatch` reads the state that
 * `Input::BeginFrame` has settled for the frame, and takes each mouse button and finger through
 * moving, pressing, holding and releasing. A `Pointer` keeps between frames what was entered,
 * pressed and dragged, so that exits, ups and drag ends reach those that heard the beginning. Who
 * hears something is found by climbing from the topmost object to the first one with a live hook.
 * The last click is remembered for all pointers together, to hold back second taps whose target
 * has gone.
 */
#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

constexpr float dragMillimetres = 3, doubleTapMillimetres = 6;
constexpr float doubleTapSeconds = 0.4f;

// An inch has 25.4 mm, so 3 mm at 254 dots an inch are 30 pixels.
float Pixels(float millimetres) { return millimetres / 25.4f * Screen::Now().Dpi(); }

/// The nearest object upwards that has the hook and is in use.
template <class Hook>
SceneObject* Handler(SceneObject* from) {
    // A hook that is not live doesn't stop the search, and starting from null finds nothing.
    for (auto* object = from; object; object = object->Parent().Get())
        for (auto& hook : object->FindAll<Hook>())
            if (dynamic_cast<Component*>(hook.Get())->IsLive()) return object;
    return nullptr;
}

/// The one that takes a drag which has just begun.
SceneObject* DragHandler(const PointerEvent& event) {
    for (auto* object = Handler<IPointerDrag>(event.pressed.Get()); object;
         object = Handler<IPointerDrag>(object->Parent().Get())) {
        // Without a chooser an object takes any drag; one that refuses passes it to the next
        // handler above.
        auto chooser = object->Find<IDragChooser>();
        if (!chooser || chooser->WantsDrag(event)) return object;
    }
    return nullptr;
}

/// The elements of the interface there, or else what stands in the scene.
struct Found {
    SceneObject* object = nullptr;
    bool isInterface = false;
};

template <class Hook>
void Tell(SceneObject* object, const char* name, void (Hook::*call)(PointerEvent&), PointerEvent& event) {
    // Checked at each call, as a hook told earlier in the frame may have switched the object off.
    if (!object || !object->IsActiveInScene()) return;
    for (auto& hook : object->FindAll<Hook>()) {
        auto* component = dynamic_cast<Component*>(hook.Get());
        if (component && component->IsLive()) Guard(name, component, [&] { ((*hook).*call)(event); });
    }
}

/// The last click on the interface. Who taps twice means the same thing both times: if the first tap closed it, or opened
/// something over it, the second one is for neither what came to light nor what lies there now.
struct LastClick {
    Ref<SceneObject> object;
    Vec2 position{0};
    // Starts at the limit, so the very first press is no second tap.
    float age = doubleTapSeconds;

    /// A frame that took long does not count whole: what it brought was not to be seen yet.
    void BeginFrame() { age += std::min(Time::RealStep(), 0.1f); }
    bool IsMeantBy(const PointerEvent& press) const {
        if (age >= doubleTapSeconds) return false;
        if (glm::distance(press.position, position) > Pixels(doubleTapMillimetres)) return false;
        // The first tap closed its target, so this press is for nobody.
        if (!object || !object->IsActiveInScene()) return true;
        // The target is still on top: an ordinary second click.
        if (Handler<IPointerClick>(press.over.Get()) == object.Get()) return false;
        // Something else is on top. If the target still lies beneath, it was covered and the press
        // is held back; if it has moved away, the press counts for what is here.
        return std::ranges::any_of(Ui::ElementsAt(press.position),
                                   [this](auto* element) { return Handler<IPointerClick>(element) == object.Get(); });
    }
};
ProcessWide<LastClick> lastClick;

/// One mouse button or finger.
struct Pointer {
    PointerEvent event;
    /// Those that were entered: what is under the pointer, with its parents.
    std::vector<Ref<SceneObject>> entered;
    // Who hears the up, the drag and the click. They can be three different parents of the object
    // pressed.
    Ref<SceneObject> down, dragged, clicked;
    bool isDown = false, present = false, isOverInterface = false, beganInScene = false;

    void Move(Vec2 position, const Found& found) {
        auto* over = found.object;
        isOverInterface = found.isInterface;
        // A finger that comes anew has not moved; otherwise it would seem to leap from where the
        // last one lifted.
        event.movement = present ? position - event.position : Vec2(0);
        event.position = position;
        event.over = over;
        std::vector<Ref<SceneObject>> now;
        for (auto* object = over; object; object = object->Parent().Get()) now.push_back(object);
        // Only the difference is told. From one button to another in the same panel, the first
        // exits and the second enters, while the panel hears nothing. Exits go from the inside out
        // and enters from the outside in.
        auto before = std::exchange(entered, now);
        for (auto& object : before)
            if (object && std::find(now.begin(), now.end(), object) == now.end())
                Tell(object.Get(), "pointer exit", &IPointerExit::OnPointerExit, event);
        for (auto object = now.rbegin(); object != now.rend(); ++object)
            if (std::find(before.begin(), before.end(), *object) == before.end())
                Tell(object->Get(), "pointer enter", &IPointerEnter::OnPointerEnter, event);
        present = true;
    }

    void Press() {
        isDown = true;
        bool isSecondTap = lastClick->IsMeantBy(event);
        beganInScene = !isOverInterface && !isSecondTap;
        event.pressPosition = event.position;
        // With nothing pressed, holding and releasing find no one to tell, so the whole press
        // passes without effect.
        event.pressed = isSecondTap ? nullptr : event.over;
        event.isDragging = false;
        if (isSecondTap) return;
        auto* over = event.over.Get();
        down = Handler<IPointerDown>(over);
        clicked = Handler<IPointerClick>(over);
        // So an object that has only the click hook among its parents still hears the up, if it
        // has a hook for that.
        if (!down) down = clicked;
        // A press on nothing clickable clears the selection.
        if (event.CanPress()) Pointers::Select(clicked.Get());
        Tell(down.Get(), "pointer down", &IPointerDown::OnPointerDown, event);
    }

    void Hold(float dragPixels) {
        Tell(Handler<IPointerHeld>(event.pressed.Get()), "pointer held", &IPointerHeld::OnPointerHeld, event);
        // Measured from the press, not along the way. Once begun, the drag lasts until release,
        // even if the pointer comes back.
        if (!event.isDragging && glm::distance(event.position, event.pressPosition) > dragPixels) {
            event.isDragging = true;
            dragged = DragHandler(event);
            // When a list takes the drag from a button in it, the button hears its up now and gets
            // no click later.
            if (dragged && dragged != down) {
                Tell(down.Get(), "pointer up", &IPointerUp::OnPointerUp, event);
                down = nullptr;
                clicked = nullptr;
            }
            Tell(dragged.Get(), "begin drag", &IPointerBeginDrag::OnPointerBeginDrag, event);
        }
        // The first drag follows its beginning in the same frame, with that frame's movement.
        if (event.isDragging && event.movement != Vec2(0))
            Tell(dragged.Get(), "drag", &IPointerDrag::OnPointerDrag, event);
    }

    /// A press that the system called off leaves no click.
    void Release(bool mayClick = true) {
        isDown = false;
        Tell(down.Get(), "pointer up", &IPointerUp::OnPointerUp, event);
        // The pointer may have moved within the clicked object or onto another child of it; what
        // counts is the handler.
        bool still = clicked && Handler<IPointerClick>(event.over.Get()) == clicked.Get();
        // A drag that nobody took doesn't prevent the click.
        if (mayClick && still && !(event.isDragging && dragged)) {
            // Clicks that began in the scene are not kept, so they hold back no later tap.
            if (!beganInScene) *lastClick = {clicked, event.position, 0};
            Tell(clicked.Get(), "click", &IPointerClick::OnPointerClick, event);
        }
        if (event.isDragging) Tell(dragged.Get(), "end drag", &IPointerEndDrag::OnPointerEndDrag, event);
        event.isDragging = false;
        event.pressed = down = dragged = clicked = nullptr;
    }

    void Leave() {
        // Moving onto nothing at the same place makes everything entered hear its exit.
        Move(event.position, {});
        present = false;
    }
};

struct State {
    std::map<int, Pointer> pointers;
    Ref<SceneObject> selected;
    Pointers::Caster caster = nullptr;

    Pointer& Of(int id) {
        // Made at first use. Entries of a map stay where they are when others are added, so the
        // reference holds.
        auto& pointer = pointers[id];
        pointer.event.pointer = id;
        return pointer;
    }
};
ProcessWide<State> state;

Found Under(Vec2 pixel) {
    // The scene is asked only where no element of the interface lies.
    auto elements = Ui::ElementsAt(pixel);
    if (!elements.empty()) return {elements.front(), true};
    return {state->caster ? state->caster(pixel) : nullptr, false};
}

}

void Pointers::Dispatch() {
    // Requests that hooks send while this lives count as asked for by the user and go before
    // others.
    Http::Asked byTheChild;
    lastClick->BeginFrame();
    float dragPixels = Pixels(dragMillimetres);
    bool hasMouse = Input::HasMouse();
    auto position = Input::PointerPosition();
    auto over = hasMouse ? Under(position) : Found();
    for (int button = 0; button < 3; ++button) {
        auto& pointer = state->Of(-1 - button);
        bool isDown = hasMouse && Input::ButtonIsDown(button);
        // Only the left button's pointer hovers. Those of the others enter things just for a press
        // and leave in the frame after it.
        if (!pointer.isDown && !isDown && (!hasMouse || button)) {
            if (pointer.present) pointer.Leave();
            continue;
        }
        // If a touch puts the mouse out of use during a press, the pointer stays where it was and
        // is released below.
        if (hasMouse) pointer.Move(position, over);
        if (isDown && !pointer.isDown) pointer.Press();
        // Comes before the release, so the movement of the last frame still reaches the drag.
        if (pointer.isDown) pointer.Hold(dragPixels);
        if (!isDown && pointer.isDown) pointer.Release();
    }
    auto& touches = Input::Touches();
    for (auto& touch : touches) {
        auto& pointer = state->Of(touch.finger);
        pointer.Move(touch.position, Under(touch.position));
        if (touch.phase == TouchPhase::Began) {
            // Its last end got lost: what it held must not stay held.
            if (pointer.isDown) pointer.Release(false);
            pointer.Press();
        }
        if (pointer.isDown) pointer.Hold(dragPixels);
        if (touch.phase >= TouchPhase::Ended) {
            // A cancelled touch gives its up and drag end, but no click.
            if (pointer.isDown) pointer.Release(touch.phase == TouchPhase::Ended);
            // Only after the release, which needs to know what is under the finger to decide on
            // the click.
            pointer.Leave();
        }
    }
    if (Input::KeyWentDown(Key::Return) || Input::KeyWentDown(Key::KeypadEnter)) {
        PointerEvent event;
        // This event has no place or pressed object, just the default pointer of the left button.
        Tell(state->selected.Get(), "click", &IPointerClick::OnPointerClick, event);
    }
}

bool Pointers::IsOverInterface(int pointer) {
    // Looks anew at the pointer's last place, also for a finger that has lifted. A pointer never
    // seen is over nothing.
    auto found = state->pointers.find(pointer);
    return found != state->pointers.end() && !Ui::ElementsAt(found->second.event.position).empty();
}

bool Pointers::BeganInScene(int pointer) {
    auto found = state->pointers.find(pointer);
    return found != state->pointers.end() && found->second.beganInScene;
}
bool Pointers::BeganInScene() { return BeganInScene(Input::HasMouse() ? -1 : 0); }

Vec2 PointerEvent::UnitsMoved() const { return Input::ToUnits(movement); }
Vec2 PointerEvent::UnitsFromPress() const { return Input::ToUnits(position - pressPosition); }

Ref<SceneObject> Pointers::Selected() { return state->selected; }
void Pointers::Select(SceneObject* object) { state->selected = object; }
void Pointers::SetWorldCaster(Caster caster) { state->caster = caster; }

}
