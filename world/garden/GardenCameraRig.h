#pragma once
#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/ui/Graphic.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// For what has another place, or another look, while the learner builds.
class IKnowsBuildMode {
public:
    virtual ~IKnowsBuildMode() = default;
    virtual void SwitchToBuildMode() = 0;
    virtual void SwitchToMoveMode() = 0;
};

/// A camera round the place, and what stands in its way.
struct CameraViewData {
    Ref<Camera> camera;
    std::vector<Ref<SceneObject>> objectsToHide;
    DESCRIBE(CameraViewData, (), camera, objectsToHide)
};

/// Changes between walking about and building. Builders see the place from one of four sides.
///
///     cameraRig->SwitchToBuildMode({this, &Shop::Open}, false);       // once the screen is covered
class GardenCameraRig : public Component {
public:
    /// The one that shows the scene now.
    static Ref<Camera> CurrentCamera();

    bool IsInBuildMode() const { return _isInBuildMode; }
    /// Whether the learner does so in the open scene.
    static bool IsBuilding();
    /// `instant` covers the screen at once; it always comes back softly. In the mode already, nothing happens, and
    /// nobody is called.
    void SwitchToBuildMode(Callback<> onComplete, bool instant);
    void SwitchToBuildMode() { SwitchToBuildMode({}, false); }
    void SwitchToMoveMode(bool instant);
    void SwitchToMoveMode() { SwitchToMoveMode(false); }

    /// On to the next side, and back.
    void Next() { Step(1); }
    void Previous() { Step(-1); }
    void SwitchToCamera(Ref<Camera> camera, std::function<void()> whenCovered, bool instant);

    /// None while the learner walks.
    const CameraViewData* CurrentView() const;
    /// After somebody else has shown or hidden some of them.
    void RefreshHiddenObjects();
    void ShowAllHiddenObjects();
    void HideObjectsForView(const CameraViewData& view);
    void SetAngle(SceneObject& object) const;
    void SetAngleOnAllCameras();

    std::vector<const CameraViewData*> Views() const { return {&left, &frontView, &right, &behindView}; }
    bool ThirdPersonAvailable() const;
    /// How the learner likes to walk, when that becomes known only now. False when nobody builds: then it counts at once.
    bool KeepForLater(bool firstPerson);

    void OnStarted() override;

private:
    void Step(int by);
    float Cover() const { return fadePanel->Opacity(); }
    void SetCover(float part);
    void Uncover();

    Ref<Graphic> fadePanel;
    float fadeDuration = 0.25f;
    Ref<SceneObject> cameraSwitchingButtonsParent, togglePerspectiveButton;
    std::vector<Ref<SceneObject>> movementModeControls;
    /// The button for presents that wait.
    Ref<IKnowsBuildMode> unopenedGiftsManager;
    CameraViewData left, right, frontView, behindView;
    float angle = 30;

    bool _isInBuildMode = false;
    /// The learner's own view is away, and whether it is that of the first person.
    bool _isAway = false, _wasFirstPerson = false;
    Ref<Camera> mainCamera;
    Animation _fade;
    DESCRIBE(GardenCameraRig, (Component), fadePanel, fadeDuration, cameraSwitchingButtonsParent, togglePerspectiveButton,
             movementModeControls, unopenedGiftsManager, left, right, frontView, behindView, angle,
             (void ()) SwitchToBuildMode, (void ()) SwitchToMoveMode, Next, Previous, SetAngleOnAllCameras)
};

}
