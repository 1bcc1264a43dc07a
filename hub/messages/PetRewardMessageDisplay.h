/*
 * Declares the display for pet rewards, the three states it can end in and the texts that belong
 * to each. `Show` starts the loads and returns; the private methods then carry the message from
 * loading to drawn as answers come in. The state is settled at drawing time and picks the matching
 * entry of `messageData`.
 */
#pragma once
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hub/messages/Message.h"

namespace Engine {
class Template;
}

namespace Kelvex::Vovez::Messages {
using namespace Engine;

enum class PetRewardMessageState { SkillComplete_SkillInfo_LoadingSucceeded, SkillComplete_SkillInfo_LoadingFailed, DiagnosticComplete };
DESCRIBE_ENUM(PetRewardMessageState, SkillComplete_SkillInfo_LoadingSucceeded, SkillComplete_SkillInfo_LoadingFailed,
              DiagnosticComplete)

/// What a pet says for one state.
struct PetRewardMessageData {
    PetRewardMessageState state = PetRewardMessageState::DiagnosticComplete;
    /// Gets the skill's description.
    LocalisedText titleFormat;
    LocalisedText explainerText, dismissButtonText;
    // Called after the texts are set and before the choice between animated and static visuals.
    Event<> onRendered;
    DESCRIBE(PetRewardMessageData, (), state, titleFormat, explainerText, dismissButtonText, onRendered)
};

/// Something for the learner's pet, for a skill or a test done. Somebody waves with a pet, live; what does not come in time
/// is left out.
class PetRewardMessageDisplay : public Component {
public:
    void Show(const PetRewardMessage& message);
    // Removes the live copy, which stands in the world and not below this object.
    void OnDisabled() override;

private:
    static constexpr const char* METRICS_EVENT_CATEGORY = "pet-reward-message";
    static constexpr const char* BUNDLE = "pet-reward-message";

    void LoadSkillInformation();
    void LoadAnimatedVisuals();
    void FinishSkillInformation(const std::string& description);
    void FinishAnimatedVisuals(std::shared_ptr<const Asset> loaded);
    void DrawIfReady();
    void GiveUpWaiting();
    void Draw();
    void PlaceAnimatedVisuals();
    void RecordMetric() const;
    bool IsDiagnostic() const;

    Ref<Text> title, explainer, dismissButtonText;
    Ref<SceneObject> elementsLoadingPanel, elementsLoadedPanel;
    // Searched from the front, so the first entry for a state wins.
    std::vector<PetRewardMessageData> messageData;
    Ref<SceneObject> animatedVisualsParent, staticVisualsParent;
    std::string animatedVisualsTemplateName = "P_KelvexAndHamster";
    Ref<RawImage> animatedVisualsRawImage;
    Int2 animatedVisualsSize{512, 512};
    /// Far from what else is in the scene.
    Vec3 animatedVisualsWorldPos{0, -400, 0};

    // The first two say what is still awaited; the last makes late answers count for nothing.
    bool _skillInfoLoading = false, _animatedVisualsLoading = false, _timedOut = false;
    Ref<SceneObject> _animatedVisualsInstance;
    // The loaded original. Null at drawing time means static visuals.
    std::shared_ptr<const Template> _visualsTemplate;
    std::string _skillDescription;
    PetRewardMessageState _state = PetRewardMessageState::DiagnosticComplete;
    // A copy, since the answers come back after `Show` has returned.
    PetRewardMessage _message;
    // Stopped and started afresh by each `Show`, so an earlier message's timer cannot cut a later
    // one short.
    RunningRoutine _timer;
    DESCRIBE(PetRewardMessageDisplay, (Component), title, explainer, dismissButtonText, elementsLoadingPanel,
             elementsLoadedPanel, messageData, animatedVisualsParent, staticVisualsParent, animatedVisualsTemplateName,
             animatedVisualsRawImage, animatedVisualsSize, animatedVisualsWorldPos)
};

}
