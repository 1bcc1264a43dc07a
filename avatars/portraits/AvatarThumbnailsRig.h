#pragma once
#include <deque>

#include "avatars/look/AvatarVisualiser.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Sky.h"

namespace Kelvex::Avatar3D {

/// Takes pictures of avatars, one after the other: faces for lists and scores, and things being worn. Nothing is kept:
/// who asked has the picture.
///
///     if (auto rig = AvatarThumbnailsRig::OfScene()) rig->GetPortrait(model, userId, {this, &Row::ShowFace});
class AvatarThumbnailsRig : public Engine::Component {
public:
    /// The layer that only its camera and its lights see.
    static constexpr const char* AvatarForPortraitsLayerName = "AvatarForPortraits";
    using OnPicture = Engine::Callback<Engine::AssetRef<Engine::Sprite>>;

    /// Where the camera stands for each kind of picture.
    struct CameraPositions {
        Engine::Ref<Engine::SceneObject> camPosFace, camPosHead, camPosTop, camPosBottom, camPosFullBody, camPosNose,
            camPosEyebrowsAndEyes, camPosEars, camPosMouth, camPosHair, camPosFeet;
        const Engine::Ref<Engine::SceneObject>& For(AvatarItemCategory category) const;
        DESCRIBE(CameraPositions, (), camPosFace, camPosHead, camPosTop, camPosBottom, camPosFullBody, camPosNose,
                 camPosEyebrowsAndEyes, camPosEars, camPosMouth, camPosHair, camPosFeet)
    };
    struct ModelAndCallback {
        AvatarModel model;
        AvatarItemCategory category;
        OnPicture onComplete;
        /// The cell or row that it is for: a newer request of the same one takes the place of an older one.
        Engine::Ref<Engine::Component> requester;
        bool isolated = false, hq = false;
        /// What the picture is about: nothing may hide it.
        Engine::AssetRef<AvatarItemAsset> asset = {};
    };

    /// The scene's rig; one is made where there is none. None when the app has no content for it.
    static Engine::Ref<AvatarThumbnailsRig> OfScene();

    /// A head. Who has no avatar yet looks like the preset for that seed: the user's id.
    void GetPortrait(const std::optional<AvatarModel>& model, int seed, OnPicture onComplete,
                     const Engine::Ref<Engine::Component>& requester = {});
    /// The thing by itself, as large as the picture.
    void GetIsolatedItemThumbnail(const AvatarItemModelAndAsset& item, OnPicture onComplete, bool hq);
    /// What all pictures are asked for through.
    void GetThumbnail(ModelAndCallback request);
    /// Drops all that has not been begun.
    void ClearQueue() { _queue.clear(); }
    /// Makes its avatar, once.
    bool Setup();
    const AvatarDefaultColours* DefaultColours();

    void OnCreated() override;
    /// Switched off in the middle of a picture, it takes it anew.
    void OnEnabled() override;

private:
    void Dequeue();
    Engine::Routine Render();
    void Dress(const ModelAndCallback& request);
    /// Takes the camera to where the thing that is left fills its picture, seen from the same side.
    void FillPicture();
    Engine::AssetRef<Engine::Sprite> TakePicture(const ModelAndCallback& request);
    /// Lights its avatar alike in every scene.
    void SetPortraitLight();
    /// How much stronger its own lamps have to shine under the scene's sky.
    static float AmbientCompensation();

    Engine::Ref<Engine::Camera> thumbnailsRenderCamera;
    Engine::Ref<Engine::SceneObject> avatarSpawnPos;
    CameraPositions noWheelchairCameraPositions, wheelchairCameraPositions;
    /// For things by themselves: only from which side.
    CameraPositions itemCameraPositions;
    bool callSetupInAwake = false;
    /// Otherwise its lamps shine on the avatar, and the scene's sky too; they make up for its brightness unless told not to.
    bool useFixedPortraitLighting = true, dontChangePortraitLightsIntensity = false;
    /// The key light and the fill light. With fixed lighting they stay switched off and tell only direction and colour.
    std::vector<Engine::Ref<Engine::Lamp>> portraitLights;
    Engine::Colour portraitFixedAmbient{0.35f, 0.35f, 0.38f, 1};
    Engine::Int2 size{256, 256}, sizeHq{512, 512};

    Engine::Ref<AvatarVisualiser> _visualiser;
    std::deque<ModelAndCallback> _queue;
    /// What is being drawn.
    std::optional<ModelAndCallback> _current;
    /// The first one of a burst stays in the queue while it is drawn, and comes again with what was asked meanwhile.
    bool _shouldPeekOnce = false;
    DESCRIBE(AvatarThumbnailsRig, (Engine::Component), thumbnailsRenderCamera, avatarSpawnPos, noWheelchairCameraPositions,
             wheelchairCameraPositions, itemCameraPositions, portraitLights, portraitFixedAmbient, size, sizeHq, callSetupInAwake,
             useFixedPortraitLighting, dontChangePortraitLightsIntensity)
};

}
