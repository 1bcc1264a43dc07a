/*
 * Gives components other values when the screen changes between upright and lying. Each ScreenTurn
 * joins a shared list when created and takes the values for the noted direction. Follow compares
 * that note with the screen and, when they differ, has the whole list take the other set.
 */
#include "engine/ui/ScreenTurn.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/ContentReader.h"
#include "engine/drawing/Screen.h"
#include "engine/object/Path.h"
#include "engine/ui/Layout.h"

namespace Engine {

namespace {

struct Turning {
    bool upright = false;
    /// Those on hidden objects too: they may show again after the next turn.
    std::vector<Ref<ScreenTurn>> all;
};
ProcessWide<Turning> turning;

bool IsUpright() {
    auto size = Screen::Now().Size();
    // A square screen counts as lying.
    return size.x < size.y;
}

}

void ScreenTurn::OnCreated() {
    // The first one reads the screen. Later ones go by the note, so that they agree with the
    // others until Follow turns them all.
    if (turning->all.empty()) turning->upright = IsUpright();
    turning->all.push_back(this);
    Take(turning->upright ? portrait : landscape);
}

void ScreenTurn::OnDestroyed() {
    std::erase_if(turning->all, [this](auto& one) { return !one || one == this; });
}

void ScreenTurn::Follow() {
    if (!turning.InUse() || turning->upright == IsUpright()) return;
    // Changed before the loop, so that a ScreenTurn created during it starts with the new values.
    // The loop walks a copy for the same reason.
    turning->upright = !turning->upright;
    for (auto& one : std::vector(turning->all))
        if (one) one->Take(turning->upright ? one->portrait : one->landscape);
}

void ScreenTurn::Take(const Json& values) {
    ContentReader reader("turned screen");
    for (auto& [name, fields] : values.items()) {
        if (name == "active") continue;
        if (name == "at") {
            TakePose(fields);
            continue;
        }
        auto* type = Type::Named(name);
        for (int i = 0; type && i < Object().ComponentCount(); ++i) {
            auto& component = Object().ComponentAt(i);
            // The class must match exactly, a derived one doesn't count, and only the first such
            // component is filled.
            if (typeid(component) != *type->id) continue;
            reader.Begin(PathOf(Object()) + ": " + type->name, nullptr);
            type->Read(fields, type->FromTracked(component), reader);
            break;
        }
    }
    if (auto* rect = Rectangle::Of(Object())) {
        // Has it take its new place.
        rect->SetPivot(rect->Pivot());
        // Update reports only a new size; other changes, such as a grid's columns, need this mark.
        Layout::Mark(*rect);
    }
    // Last, because a hidden object hears of nothing else.
    if (values.contains("active")) Object().SetActive(values["active"]);
}

void ScreenTurn::TakePose(const Json& pose) {
    for (auto& [word, numbers] : pose.items()) {
        Vec3 value;
        KindOf<Vec3>().Read(numbers, &value, Reader());
        if (word == "position") Object().SetLocalPosition(value);
        if (word == "turn") Object().SetLocalEuler(value);
        if (word == "scale") Object().SetLocalScale(value);
    }
}

REGISTER_TYPE(ScreenTurn)

}
