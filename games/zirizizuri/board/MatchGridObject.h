#pragma once
#include "framework/game/Kit.h"
#include "framework/kit/buildings/BuildingBuilder.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;

class MatchGrid;

/// A piece on the board. Three of a type in a line become a storey.
class MatchGridObject : public Component {
public:
    enum class State { Idle, Swapping, Shifting, Dying };

    int TypeId = 0;
    /// What a line of this type builds.
    Ref<Drive::BuildingPart> BuildingPart;
    /// Of what flies to the tower.
    Colour TypeColour;
    AssetRef<AudioClip> MatchSoundEffect;
    Ref<MatchGrid> ParentGrid;
    /// It refuses to change places.
    bool IsImmovable = false;

    /// The type's, for children; without one, the object's.
    std::string DisplayName() const;
    bool IsBusy() const { return _currentState != State::Idle; }
    // The cell that it is over.
    int GridX() const;
    int GridY() const;

    /// Flies to a place on the board, in an arc.
    void SwapTo(Vec3 target) { MoveTo(target, State::Swapping); }
    /// Falls there.
    void ShiftTo(Vec3 target) { MoveTo(target, State::Shifting); }
    /// Shrinks and is gone. Until then it keeps its cell.
    void Kill();

    void OnFrame() override;

private:
    void MoveTo(Vec3 target, State state);
    /// Whether there is some way left after this frame.
    bool GoOn(float rate);
    void Arrive();

    LocalisedText localizedName;
    /// Where it stands, seen from its cell.
    Vec3 PositionOffset{0};
    /// In metres a second; for a death, along the way of its last move.
    float SwapMovementRate = 1, ShiftMovementRate = 1, DeathScaleRate = 1;

    State _currentState = State::Idle;
    /// From 0 to 1.
    float _moveProgress = 0;
    Vec3 _startPosition{0}, _targetPosition{0};
    DESCRIBE(MatchGridObject, (Component), localizedName, TypeId, BuildingPart, TypeColour, MatchSoundEffect, ParentGrid, IsImmovable,
             PositionOffset, SwapMovementRate, ShiftMovementRate, DeathScaleRate)
};

}
