#pragma once
#include "avatars/editor/AvatarConfigurator.h"
#include "avatars/look/MeshSockets.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Figure.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Avatar3D {

class Wheelchair;

/// What avatars are told to do; the names of their animators' parameters.
namespace AvatarAnimatorIDs {
inline constexpr const char *PurchaseMadeIndex = "Purchase Made (index)", *TryItemOnIndex = "Try Item On (index)",
                            *Wheelchair = "Wheelchair", *Idle = "Idle", *PurchaseMadeTrigger = "Purchase Made (trigger)",
                            *TryItemOnTrigger = "Try Item On (trigger)", *Jump = "Jump";
}

/// The slots of the body, as content/avatar-3d/Body.yaml has them, and of ears.
namespace AvatarMaterialIndexes {
inline constexpr int MATERIAL_INDEX_HANDS = 2, MATERIAL_INDEX_UNDERCLOTHES = 3, MATERIAL_INDEX_SKIN_FIRST = 4,
                     MATERIAL_INDEX_SKIN_LAST = 11, MATERIAL_INDEX_INNER_EARS = 1;
}

/// Dresses the body that it sits on. Only what has changed is put on anew.
///
///     auto& child = Copy(*catalogue->body, &stage);
///     child.Find<AvatarVisualiser>()->ValidateAndFullyLoadAvatarVisuals(model);
class AvatarVisualiser : public Engine::Component {
public:
    /// It only stands for pictures: its hair keeps still.
    bool IsThumbnailsInstance = false;

    /// Makes the model sound and shows it. `onReady` is told once all of it can be seen; only that of the latest call.
    void ValidateAndFullyLoadAvatarVisuals(const AvatarModel& desiredModel, const AvatarItemAsset* newAsset = nullptr,
                                           bool validateColours = true, Engine::Callback<> onReady = {});
    /// For a sound model; `newAsset` is what has just been put on, and takes off an outfit that it clashes with.
    void UpdateAvatarVisuals(const AvatarModel& model, const AvatarItemAsset* newAsset = nullptr);

    /// As it is, whatever it says.
    void DisplayAvatar(const AvatarModel& model) { UpdateAvatarVisuals(model); }

    /// The same model with a default thing wherever it says nothing: nobody is without a face.
    AvatarModel Completed(AvatarModel model) const;

    void ApplyLayerToVisualiserAndChildren(int layer) { Object().SetLayerOfTree(layer); }
    /// Leaves only what it wears of that category, without the body. Dressing it anew brings everything back.
    void ApplyIsolatedThumbnailTreatment(AvatarItemCategory shown);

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
    /// Where things of that category hang on the head; none for what goes round the body.
    std::optional<SocketId> SocketFor(AvatarItemCategory category) const;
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
    Engine::RunningRoutine _telling;
    DESCRIBE(AvatarVisualiser, (Engine::Component), avatarDefaultColoursAsset, defaultAvatarAssets, SetTrigger)
};

}
