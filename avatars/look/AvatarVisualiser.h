#pragma once
#include "avatars/editor/AvatarConfigurator.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Figure.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Avatar3D {

class Wheelchair;

/// Places on the head.
enum class SocketId {
    Eyebrows, Eyes, Hair, Nose = 4, Ears, Eyewear, Earwear, Headwear,
    Headwear_CloseFit,  // for hats on a bald head
    FaceDetails
};
DESCRIBE_ENUM(SocketId, Eyebrows, Eyes, Hair, Nose, Ears, Eyewear, Earwear, Headwear, Headwear_CloseFit, FaceDetails)

/// A place on the body's head that things of one kind hang on.
class MeshSocket : public Engine::Component {
public:
    SocketId socketID = SocketId::Hair;
    DESCRIBE(MeshSocket, (Engine::Component), socketID)
};

/// Dresses the body that it sits on. Only what has changed is put on anew.
///
///     auto& child = Copy(*catalogue->body, &stage);
///     child.Find<AvatarVisualiser>()->ValidateAndFullyLoadAvatarVisuals(model);
class AvatarVisualiser : public Engine::Component {
public:
    /// Names for the animator.
    static constexpr const char *PurchaseMadeIndex = "Purchase Made (index)", *PurchaseMadeTrigger = "Purchase Made (trigger)",
                                *TryItemOnIndex = "Try Item On (index)", *TryItemOnTrigger = "Try Item On (trigger)";

    /// Makes the model sound and shows it. `onReady` is told once all of it can be seen; only that of the latest call.
    void ValidateAndFullyLoadAvatarVisuals(const AvatarModel& desiredModel, const AvatarItemAsset* newAsset = nullptr,
                                           bool validateColours = true, Engine::Callback<> onReady = {});
    /// For a sound model; `newAsset` is what has just been put on, and takes off an outfit that it clashes with.
    void UpdateAvatarVisuals(const AvatarModel& model, const AvatarItemAsset* newAsset = nullptr);

    /// The same model with a default thing wherever it says nothing: nobody is without a face.
    AvatarModel Completed(AvatarModel model) const;

    void ApplyLayerToVisualiserAndChildren(int layer) { Object().SetLayerOfTree(layer); }
    /// Leaves only the body and what it wears, without a face.
    void ApplyIsolatedThumbnailTreatment();

    void SetTrigger(const std::string& name);
    void SetBool(const std::string& name, bool value);
    void SetInteger(const std::string& name, int value);

    /// The wheelchair that it sits in, or none; and how its wheels turn.
    Engine::Ref<Wheelchair> WheelchairScript() const;
    void WheelchairRun();
    void WheelchairRunBackwards();
    void WheelchairWalk();
    void WheelchairWalkBackwards();
    void WheelchairIdle();

    const AvatarModel& CurrentModel() const { return _model; }
    const ShownItems& AvatarItemReferences() const { return _shown; }
    bool HasWheelchair() const { return _model.HasWheelchair(); }
    const AvatarDefaultColours* DefaultColours() const { return avatarDefaultColoursAsset.get(); }
    const DefaultAvatarAssets& DefaultAssets() const { return defaultAvatarAssets; }

private:
    void ChooseLooks();
    void PutOn(AvatarItemCategory category, AvatarAssetInformation& worn);
    /// Where things of that category hang.
    Engine::SceneObject& PlaceFor(AvatarItemCategory category);
    bool IsHatClose() const;
    void ColourBody();
    void ColourItem(AvatarItemCategory category, const AvatarAssetInformation& worn);
    void ThinBody();
    std::vector<Engine::Colour> ColoursOf(AvatarItemCategory category) const;
    Engine::Routine TellWhenReady(Engine::Callback<> onReady);

    Engine::AssetRef<AvatarDefaultColours> avatarDefaultColoursAsset;
    DefaultAvatarAssets defaultAvatarAssets;

    AvatarModel _model;
    ShownItems _shown;
    std::map<SocketId, Engine::Ref<Engine::SceneObject>> _sockets;
    Engine::RunningRoutine _telling;
    DESCRIBE(AvatarVisualiser, (Engine::Component), avatarDefaultColoursAsset, defaultAvatarAssets, SetTrigger)
};

}
