#pragma once
#include <utility>
#include <functional>
#include <memory>

namespace Engine {

/// Keeps how to empty every process-wide value that is in use, newest last.
class ProcessWideValues {
public:
    static void Remember(std::function<void()> empty);
    /// Empties them all, newest first. What an ending value still asks for is made anew and emptied too.
    static void EmptyAll();
};

/// A value that lives as long as the process: a singleton, a registry, an event of a class.
/// It is made at first use and gone after the engine has shut down, so that a test can start afresh:
///
///     static ProcessWide<Directory> directory;
///     directory->Add(entry);
template <class T>
class ProcessWide {
public:
    constexpr ProcessWide() = default;
    ProcessWide(const ProcessWide&) = delete;

    T& operator*() {
        if (!_value) {
            _value = new T();
            ProcessWideValues::Remember([this] { delete std::exchange(_value, nullptr); });
        }
        return *_value;
    }
    T* operator->() { return &**this; }
    /// Whether the value has been made, without making it.
    bool InUse() const { return _value != nullptr; }

private:
    T* _value = nullptr;
};

}
