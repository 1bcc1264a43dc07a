#pragma once
#include "engine/ui/ScrollView.h"

/// Where elements of the interface lie to each other.
namespace UIExtensions {

/// The upright box, in the target's space, that holds an element; empty for none.
Engine::Bounds TransformBoundsTo(const Engine::Ref<Engine::Rectangle>& source, const Engine::SceneObject& target);

/// A distance in the viewport as a part of the way that the content can scroll: along x (0), y (1) or z (2).
float NormalizeScrollDistance(const Engine::ScrollView& view, int axis, float distance);
/// Scrolls up or down until the target stands in the middle, as far as that goes.
void ScrollToCenter(const Engine::Ref<Engine::ScrollView>& view, Engine::Rectangle& target);

}
