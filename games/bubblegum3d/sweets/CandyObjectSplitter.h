#pragma once
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"

namespace Kelvex::Games::Bubblegum3D {

/// Sets off the gum on a tower, and puts two halves in the place of each stick that it cuts.
class CandyObjectSplitter : public Component {
public:
    /// The whole one, and what became of it: a half that would be too short is none.
    Event<CandyGameObject&, const Ref<CandyGameObject>&, const Ref<CandyGameObject>&> SplitCandy;

    void OnNewLevel(std::shared_ptr<const Candies> candies);
    void SplitCandiesWithBombs();

private:
    /// How far a ragged end reaches into its half.
    static constexpr float STICKING_DISTANCE = 0.003f;
    /// Which end of the whole stick a half keeps.
    enum class End { Left = -1, Right = 1 };

    void SubscribeToSplitting(CandyGameObject& candy);
    static void DetonateGumBomb(const CandyGameObject& candy);
    void SplitObject(CandyGameObject& whole, const AssetRef<Sprite>& left, const AssetRef<Sprite>& right);
    Ref<CandyGameObject> CreateFromSprite(const AssetRef<Sprite>& sprite, const Ref<CandyGameObject>& original, const CandyGameObject& whole, End end) const;

    Ref<CandyObjectCreator> _candyObjectCreator;
    Ref<CandyObjectDestroyer> _candyObjectDestroyer;
    /// The loader's.
    std::shared_ptr<const Candies> _currentLevelCandies;
    DESCRIBE(CandyObjectSplitter, (Component), _candyObjectCreator, _candyObjectDestroyer)
};

}
