#pragma once
#include <optional>

#include "core/ui/KelvexButton.h"
#include "engine/ui/Canvas.h"

/// What happens when a learner has only been guessing: a warning first, then plain questions before the next game.
namespace Kelvex::Sanction {
using namespace Engine;

/// From which state to which the learning server has moved a learner.
enum class SanctionNotificationCode {
    sanction_state_transition_free_warning,
    sanction_state_transition_warning_free,
    sanction_state_transition_warning_sanction,
    sanction_state_transition_sanction_warning,
    sanction_state_transition_sanction_sanction,
    sanction_state_transition_sanction_warning_limit
};
DESCRIBE_ENUM(SanctionNotificationCode, sanction_state_transition_free_warning, sanction_state_transition_warning_free,
              sanction_state_transition_warning_sanction, sanction_state_transition_sanction_warning,
              sanction_state_transition_sanction_sanction, sanction_state_transition_sanction_warning_limit)

/// What a notice tells for one code.
class SanctionNotificationPanel : public Component {
public:
    SanctionNotificationCode Code() const { return code; }
    const Ref<SceneObject>& Panel() const { return panel; }
    const Ref<Text>& Body() const { return body; }
    const LocalisedText& BodyMessage() const { return bodyMessage; }
    bool IncludeNumberOfQuestionsInText() const { return includeNumberOfQuestionsInText; }

    bool IsValid() const { return panel && body; }
    void Show();
    void Hide();

private:
    SanctionNotificationCode code = SanctionNotificationCode::sanction_state_transition_free_warning;
    Ref<SceneObject> panel;
    Ref<Text> body;
    /// May get the number of questions and their noun.
    LocalisedText bodyMessage;
    bool includeNumberOfQuestionsInText = false;
    DESCRIBE(SanctionNotificationPanel, (Component), code, panel, body, bodyMessage, includeNumberOfQuestionsInText)
};

/// Tells a learner, over everything else, that the server has noticed guessing or that it is over:
///
///     Copy(notice).Initialise(code, {this, &Hub::ShowNextMessage});
class SanctionNotificationDisplay : public Component {
public:
    /// `onClose` is called exactly once, even when there is nothing to tell.
    void Initialise(SanctionNotificationCode code, Callback<> onClose);
    void CloseDisplay(float delay);

    /// When plain questions were last announced, in game time.
    static std::optional<double>& SanctionLastSeenTimestamp();

private:
    void BringToFront();
    Routine CloseAfter(float delay);

    Ref<Canvas> notificationCanvas;
    /// Off, until there is something that has to be read.
    Ref<::Common::KelvexButtonDelayer> closeButtonDelayer;
    Ref<Button> closeButton;
    std::vector<Ref<SanctionNotificationPanel>> notificationPanels;
    bool _closed = false;
    DESCRIBE(SanctionNotificationDisplay, (Component), notificationCanvas, closeButtonDelayer, closeButton, notificationPanels)
};

/// The sign on the hub's start button.
class SanctionStateDisplay : public Component {
public:
    void OnStarted() override { Refresh(); }
    /// Shows the state of the current activity, as soon as there is one.
    void Refresh();
    void Hide() { Object().SetActive(false); }

private:
    Routine ShowWhenKnown();

    Ref<SceneObject> freeObj, warningObj, sanctionObj;
    RunningRoutine _waiting;
    DESCRIBE(SanctionStateDisplay, (Component), freeObj, warningObj, sanctionObj, Refresh, Hide)
};

}
