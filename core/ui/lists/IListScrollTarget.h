#pragma once

namespace Kelvex::Games::Loading {

/// A list that arrow buttons can move. How far a unit is, the list decides.
class IListScrollTarget {
public:
    virtual ~IListScrollTarget() = default;
    /// Above 0 towards the end.
    virtual void ScrollByAbstractDelta(float delta) = 0;
};

}
