#pragma once
#include "engine/ui/Canvas.h"

/// Lifts elements onto a canvas above the others, and puts them back where they came from.
///
///     DynamicCanvasManager::Instance()->Parent(*card);
///     DynamicCanvasManager::Instance()->Unparent(*card);
class DynamicCanvasManager : public Engine::Component {
public:
    /// The one created last, or none.
    static Engine::Ref<DynamicCanvasManager> Instance();

    void Parent(Engine::Rectangle& element);
    void Unparent(Engine::Rectangle& element);
    int SortingOrder() const { return dynamicCanvas->SortingOrder(); }

    void OnCreated() override;

private:
    struct ParentingInfo {
        int ChildIndex = 0;
        Engine::Ref<Engine::SceneObject> Tf;
    };
    Engine::Ref<Engine::Canvas> dynamicCanvas;
    /// By the objects' ids: the place where each was first.
    std::map<int, ParentingInfo> _originalParentingInfo;
    DESCRIBE(DynamicCanvasManager, (Engine::Component), dynamicCanvas)
};
