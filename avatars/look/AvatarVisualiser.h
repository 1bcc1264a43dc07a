#pragma once
#include "avatars/editor/AvatarConfigurator.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Figure.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Avatar3D {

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

    const AvatarModel& CurrentModel() const { return _model; }
    const ShownItems& AvatarItemReferences() const { return _shown; }
    bool HasWheelchair() const { return _model.HasWheelchair(); }
    const AvatarDefaultColours* DefaultColours() const { return avatarDefaultColoursAsset.get(); }
    const DefaultAvatarAssets& DefaultAssets() const { return defaultAvatarAssets; }

private:
    void ChooseLooks();
    void PutOn(AvatarItemCategory category, AvatarAssetInformation& worn);
    void ColourBody();
    void ColourItem(AvatarItemCategory category, const AvatarAssetInformation& worn);
    void ThinBody();
    std::vector<Engine::Colour> ColoursOf(AvatarItemCategory category) const;
    Engine::Routine TellWhenReady(Engine::Callback<> onReady);

    /// Where all that is worn on the head hangs: its middle.
    Engine::Ref<Engine::SceneObject> headSocket;
    Engine::AssetRef<AvatarDefaultColours> avatarDefaultColoursAsset;
    DefaultAvatarAssets defaultAvatarAssets;

    AvatarModel _model;
    ShownItems _shown;
    Engine::RunningRoutine _telling;
    DESCRIBE(AvatarVisualiser, (Engine::Component), headSocket, avatarDefaultColoursAsset, defaultAvatarAssets, SetTrigger)
};

}
