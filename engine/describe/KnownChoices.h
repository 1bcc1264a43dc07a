#pragma once

namespace Engine {

/// While one lives, a number is no choice unless it has a name: for content, `align: 99` is a mistake. What servers
/// send may be newer than the app.
///
///     KnownChoices only;
class KnownChoices {
public:
    KnownChoices() { ++_wanted; }
    ~KnownChoices() { --_wanted; }
    KnownChoices(const KnownChoices&) = delete;
    static bool AreWanted() { return _wanted > 0; }

private:
    static inline int _wanted = 0;
};

}
