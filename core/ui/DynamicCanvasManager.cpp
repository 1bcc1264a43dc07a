/*
 * Moves elements to the end of a shared canvas and remembers, by object id, the parent and index
 * to return them to.
 */
#include "core/ui/DynamicCanvasManager.h"

#include "engine/base/ProcessWide.h"

using namespace Engine;

namespace {

ProcessWide<Ref<DynamicCanvasManager>> latest;

}

Ref<DynamicCanvasManager> DynamicCanvasManager::Instance() { return *latest; }

void DynamicCanvasManager::OnCreated() { *latest = this; }

void DynamicCanvasManager::Parent(Rectangle& element) {
    auto& object = element.Object();
    // Must come before the move. An id already known keeps its first place, so lifting twice does
    // not record the canvas as origin.
    _originalParentingInfo.try_emplace(object.Id(), ParentingInfo{object.Index(), object.Parent()});
    object.SetParent(&dynamicCanvas->Object());
    object.MoveToLast();
}

void DynamicCanvasManager::Unparent(Rectangle& element) {
    auto& object = element.Object();
    auto origin = _originalParentingInfo.find(object.Id());
    // Never lifted, or the former parent is gone: the element stays where it is.
    if (origin == _originalParentingInfo.end() || !origin->second.Tf) return;
    object.SetParent(origin->second.Tf.Get());
    // The index counts among the new siblings, so the parent is set first.
    object.SetIndex(origin->second.ChildIndex);
}

REGISTER_TYPE(DynamicCanvasManager)
