#pragma once
#include <vector>

#include "engine/events/Callback.h"
#include "engine/events/Wire.h"

namespace Engine {

/// Tells its listeners, in the order added, duplicates included. The call walks the list as it stood at its
/// start, so a listener may add and remove others and itself; a listener's error ends the call.
///
///     Event<int> onScored;
///     onScored.Add({this, &Board::Show});
///     onScored(3);
///     onScored.Remove({this, &Board::Show});    // takes off the last equal one
///
/// As a described field of a component it can also be wired in content, to any described operation:
///
///     Button: {onClick: [Door.Open, Panel.SetActive(false)]}
///
/// An operation without a fixed argument takes the event's own value. Wired listeners come first.
template <class... A>
class Event {
public:
    void Add(Callback<A...> listener) {
        if (listener) _listeners.push_back(std::move(listener));
    }
    void Remove(const Callback<A...>& listener) {
        for (auto at = _listeners.end(); at != _listeners.begin();)
            if (*--at == listener) {
                _listeners.erase(at);
                return;
            }
    }
    /// Takes off what code added and leaves what content wired.
    void RemoveAll() { _listeners.clear(); }
    bool IsEmpty() const { return _listeners.empty() && _wires.empty(); }

    void operator()(A... arguments) const {
        if (!_wires.empty()) {
            auto wires = _wires;
            for (auto& wire : wires) wire.Call({EventValue{&typeid(arguments), &arguments}...});
        }
        auto listeners = _listeners;
        for (auto& listener : listeners) listener(arguments...);
    }

    std::vector<Wire>& Wires() { return _wires; }
    const std::vector<Wire>& Wires() const { return _wires; }

private:
    std::vector<Wire> _wires;
    std::vector<Callback<A...>> _listeners;
};

}
