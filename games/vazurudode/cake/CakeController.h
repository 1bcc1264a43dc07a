#pragma once
#include "engine/animation/Animate.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/network/NetworkView.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "games/vazurudode/cake/CakeModel.h"

namespace Kelvex::Games::VazuRudode {

class CakeBakersGame;
class ToppingDragController;

/// So many of one topping are wanted.
struct ToppingMatch {
    AssetRef<VazuRudode::ToppingData> ToppingData;
    int Amount = 1;
    /// How many were found in the running check.
    int Current = 0;
};

/// The cake that all bake together. The master alone orders cakes and finds them done; everybody adds up what they bring.
/// Beside it stands a NetworkView.
class CakeController : public Component {
public:
    /// This device has ordered the cake, and takes it away again.
    bool IsInitialized = false;

    // An order
    void InitializeCake(const AssetRef<CakeData>& cakeData);
    void InstantiateCake(const AssetRef<CakeData>& cakeData);
    void SetupToppingsToMatch();
    void DeletePreviousCake();
    /// For those whose cake somebody else takes away.
    void ClearLocalToppings();

    // The cake on the table
    bool HasCake() const { return bool(_cakeModel); }
    /// The same on all devices; 0 without a cake.
    int CakeNumber() const;
    bool IsPartOfCake(const CakeCollision& part) const { return _cakeModel && part.Model() == _cakeModel; }
    /// The master may always; another one only while there is none, for it may have left since.
    bool MayOrder(const CakeModel& cake) const;
    void SetCakeModel(CakeModel& model);
    void SetCakeRepresentation(const AssetRef<Sprite>& representation);
    void SetCakeColor(Colour colour);
    /// What should not have come: the master takes it from everybody's table.
    void TakeAway(SceneObject& made);

    // Toppings
    SceneObject& ToppingsAnchor() const { return *_toppingsAnchor; }
    /// Before and after one is put on it by the child.
    void HandleLogicBeforeAddition(const CakeCollision& cakeCollision);
    void HandleLogicAfterAddition();
    /// It has landed.
    void AddToppingToCake(const AssetRef<ToppingData>& toppingData);
    /// The computer's.
    void AddRandomToppingToCake();
    /// Something that was ordered and is not on the cake yet; none without a cake.
    AssetRef<ToppingData> Missing() const;

    // Called by the master
    void SetLatestCollisionPoint(int index);
    void CompleteCurrentCake(int cakeScore, int toppingsAdded);

    CakeBakersGame& Game() const;
    void OnCreated() override;

private:
    /// Whether the call that is running comes from somebody who decides about this cake.
    bool IsFromMaster(const char* call) const;
    void CheckToppingsInCake();
    void TakeOver();
    void ClearToppings(bool forAll);
    void ForgetCake();
    /// What was baked flies off to whoever ordered it, under applause. Only its looks do: nothing can land on it any more.
    void Deliver();

    Ref<SceneObject> _toppingsAnchor;
    Ref<Image> _representation;
    Ref<Rectangle> _orderBackground;
    Ref<AudioSource> _sfxAudioSource;
    AssetRef<AudioClip> _cakeCompletedSFX;
    Ref<SceneObject> _customer;
    Ref<ParticleSystem> _confetti;

    Ref<Network::NetworkView> _networkView;
    Ref<CakeBakersGame> _cakeShopGame;
    Ref<ToppingDragController> _toppingDragController;
    /// Which part the next paint is for.
    int _renderIndexPosition = 0;
    AssetRef<CakeData> _cakeData;
    Ref<CakeModel> _cakeModel;
    /// Still decides about it when another one has become master since.
    Network::PlayerRef _orderedBy;
    /// What has landed on it.
    std::vector<AssetRef<ToppingData>> _toppingsData;
    std::vector<ToppingMatch> _toppingsToMatch;
    Animation _cardMoves;
    DESCRIBE(CakeController, (Component), _toppingsAnchor, _representation, _orderBackground, _sfxAudioSource, _cakeCompletedSFX,
             _customer, _confetti)
    REMOTE_CALLS(CakeController, SetLatestCollisionPoint, CompleteCurrentCake)
};

}
