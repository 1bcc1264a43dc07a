/*
 * Gives an element the text typed in this frame unless a canvas with a higher sorting order lies
 * over its middle.
 */
#include "core/input/TypedText.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Core::Input {

using namespace Engine;

namespace {

const Canvas* RootOf(const SceneObject& element) {
    auto* box = Rectangle::Of(element);
    auto canvas = box ? box->OnCanvas() : nullptr;
    return canvas ? &canvas->Root() : nullptr;
}

bool IsCovered(const SceneObject& element) {
    auto* own = RootOf(element);
    // Without a canvas there is no order to compare, so the element counts as uncovered.
    if (!own) return false;
    auto corners = Rectangle::Of(element)->WorldCorners();
    // Averaging two opposite corners gives the middle, the one point that is tested.
    auto above = Ui::ElementsAt(Vec2(corners[0] + corners[2]) / 2.0f);
    auto* top = above.empty() ? nullptr : RootOf(*above.front());
    return top && top->SortingOrder() > own->SortingOrder();
}

}

std::string TypedTextFor(const SceneObject& element) {
    auto& typed = Engine::Input::TypedText();
    return typed.empty() || IsCovered(element) ? "" : typed;
}

}
