/*
 * Shows a pet reward after gathering two things side by side: the skill's description, if the
 * reward is for a skill, and an animated scene from an asset bundle. Each load clears its own flag
 * when it ends, well or badly, and whichever ends last triggers the drawing. A timer draws with
 * what is there if the loads take too long, and later answers are then ignored. The scene is
 * copied into the world, filmed by its own camera and shown through a texture; static visuals
 * stand in when that cannot be done.
 */
#include "hub/messages/PetRewardMessageDisplay.h"

#include "core/content/AssetBundleManager.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/drawing/LiveTexture.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/user/UserManagement.h"

namespace Kelvex::Vovez::Messages {

using ::Networking::Responses::PetReward;
using ::Synchronisation::WebAPI;

namespace {

// Leaves out parts that the scene has not set.
void SetActive(const Ref<SceneObject>& object, bool active) {
    if (object) object->SetActive(active);
}

}

bool PetRewardMessageDisplay::IsDiagnostic() const {
    return _message.PetReward.reason == PetReward::PET_REWARD_REASON_DIAGNOSTIC;
}

void PetRewardMessageDisplay::Show(const PetRewardMessage& message) {
    _message = message;
    _timedOut = false;
    _skillDescription.clear();
    SetActive(elementsLoadingPanel, true);
    SetActive(elementsLoadedPanel, false);
    Object().SetActive(true);
    SetActive(animatedVisualsParent, false);
    SetActive(staticVisualsParent, false);
    // Both flags are set before either load starts. An answer that came at once would otherwise
    // find the other flag still false and draw too early.
    _skillInfoLoading = message.PetReward.reason == PetReward::PET_REWARD_REASON_SKILL;
    _animatedVisualsLoading = true;
    _timer.Stop();
    _timer = Core::Tasks::PersistentTaskRunner::WaitForSecondsRealtime(
        GamesFramework::App::GlobalConfiguration::Now().PetRewardMessageTimeoutDuration,
        {this, &PetRewardMessageDisplay::GiveUpWaiting});
    if (_skillInfoLoading) LoadSkillInformation();
    LoadAnimatedVisuals();
}

void PetRewardMessageDisplay::LoadSkillInformation() {
    auto& reward = _message.PetReward;
    // Without both references there is nothing to ask for; the empty description leads to the
    // texts for a failed load.
    if (reward.skill_ref.empty() || reward.curriculum_ref.empty()) return FinishSkillInformation("");
    WebAPI::GetSkillInformation(reward.curriculum_ref, reward.skill_ref,
                                {this, [this](const ::Synchronisation::SkillInformation& skill) { FinishSkillInformation(skill.description); }},
                                {this, [this](int, const std::string&) { FinishSkillInformation(""); }});
}

void PetRewardMessageDisplay::FinishSkillInformation(const std::string& description) {
    if (_timedOut) return;
    // A description of nothing but blanks becomes empty here and so counts as not loaded.
    _skillDescription = GamesFramework::Utils::StringExtension::Trim(description);
    _skillInfoLoading = false;
    DrawIfReady();
}

void PetRewardMessageDisplay::LoadAnimatedVisuals() {
    // Keeps the picture off until a new camera has been given a texture to draw into.
    if (animatedVisualsRawImage) animatedVisualsRawImage->SetOn(false);
    StartRoutine(*this, GamesFramework::Assets::AssetBundleManager::LoadObjectFromBundle(
                            BUNDLE, animatedVisualsTemplateName, {this, &PetRewardMessageDisplay::FinishAnimatedVisuals},
                            {this, [this] { FinishAnimatedVisuals(nullptr); }}));
}

void PetRewardMessageDisplay::FinishAnimatedVisuals(std::shared_ptr<const Asset> loaded) {
    if (_timedOut) return;
    // Gives null for a failed load and also for an asset that is not a template, so both end in
    // the static visuals.
    _visualsTemplate = std::dynamic_pointer_cast<const Template>(loaded);
    _animatedVisualsLoading = false;
    DrawIfReady();
}

void PetRewardMessageDisplay::DrawIfReady() {
    if (!_skillInfoLoading && !_animatedVisualsLoading) Draw();
}

void PetRewardMessageDisplay::GiveUpWaiting() {
    // The timer is not stopped when the loads finish, so it may still fire after the drawing; this
    // keeps it from drawing twice.
    if (!_skillInfoLoading && !_animatedVisualsLoading) return;
    _timedOut = true;
    Draw();
}

void PetRewardMessageDisplay::Draw() {
    using enum PetRewardMessageState;
    // The description alone decides between the two skill states, so a time-out before it arrived
    // looks the same as a failed request.
    _state = IsDiagnostic()              ? DiagnosticComplete
             : _skillDescription.empty() ? SkillComplete_SkillInfo_LoadingFailed
                                         : SkillComplete_SkillInfo_LoadingSucceeded;
    // The reward is marked as seen when it is drawn, before its texts are looked up and without
    // waiting for the learner to close it.
    WebAPI::MarkPetRewardAsSeen(_message.PetReward.id, {});
    auto data = std::find_if(messageData.begin(), messageData.end(), [this](auto& entry) { return entry.state == _state; });
    if (data == messageData.end()) return;
    SetActive(elementsLoadingPanel, false);
    SetActive(elementsLoadedPanel, true);
    title->SetText(::Utils::SafeString::Format(data->titleFormat, _skillDescription));
    explainer->SetText(data->explainerText.Text());
    dismissButtonText->SetText(data->dismissButtonText.Text());
    data->onRendered();
    SetActive(animatedVisualsParent, _visualsTemplate != nullptr);
    SetActive(staticVisualsParent, !_visualsTemplate);
    // A copy made while the display is hidden would miss the clean-up in `OnDisabled`, so none is
    // made then.
    if (_visualsTemplate && Object().IsActiveInScene()) PlaceAnimatedVisuals();
    RecordMetric();
}

void PetRewardMessageDisplay::PlaceAnimatedVisuals() {
    Destroy(_animatedVisualsInstance);
    _animatedVisualsInstance = Copy(_visualsTemplate->Object(), animatedVisualsWorldPos, Quat(1, 0, 0, 0));
    // The copy brings its own camera. Without one, or without an image to show its texture, the
    // copy is of no use and is removed again.
    auto camera = _animatedVisualsInstance->FindBelow<Camera>();
    if (camera && animatedVisualsRawImage) {
        camera->target = LiveTexture::Make(animatedVisualsSize);
        animatedVisualsRawImage->texture = camera->target;
        animatedVisualsRawImage->SetOn(true);
    } else {
        SetActive(animatedVisualsParent, false);
        SetActive(staticVisualsParent, true);
        Destroy(_animatedVisualsInstance);
    }
}

/// What the learner got to see.
void PetRewardMessageDisplay::RecordMetric() const {
    if (!Core::UserManagement::GetFlag(Core::FeatureFlags::PET_REWARD_MESSAGE_METRICS)) return;
    bool lacksSkill = _state == PetRewardMessageState::SkillComplete_SkillInfo_LoadingFailed;
    // A time-out outranks the other outcomes. A skill reward whose visuals came but whose
    // description did not, in time, gives "skill-complete--skill-info-failed". For a diagnostic
    // reward `lacksSkill` is false.
    const char* outcome = _timedOut          ? "timed-out"
                          : _visualsTemplate ? (lacksSkill ? "skill-info-failed" : "saw-intended-visuals")
                                             : (lacksSkill ? "assets-and-skill-info-failed" : "assets-failed");
    auto event = std::string(IsDiagnostic() ? "diagnostic-complete--" : "skill-complete--") + outcome;
    ::Common::Metrics::RecordEventAWS({{METRICS_EVENT_CATEGORY, 1, event, nullptr}}, false);
}

void PetRewardMessageDisplay::OnDisabled() { Destroy(_animatedVisualsInstance); }

REGISTER_TYPE(PetRewardMessageData)
REGISTER_TYPE(PetRewardMessageDisplay)

}
