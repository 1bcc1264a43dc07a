/*
 * Adds up the metres run while recording is on and shows them. StartRecordingScore has to come
 * before any measuring, as it fetches the moving parent; stopping keeps the total, so runs add up.
 */
#include "games/zazarudeda/ScoreController.h"

#include "core/messaging/MessageBroker.h"
#include "core/text/SafeString.h"
#include "games/zazarudeda/runner/AvatarController.h"

namespace Kelvex::Games::ZazaruDeda {

void ScoreController::OnCreated() { _scoreContainer->SetActive(false); }

void ScoreController::StartRecordingScore() {
    _scoring = true;
    _avatarParentTransform = _avatarController->ParentTransform();
    // Taken anew for each run, or the way covered during questions would count in its first frame.
    _previousPosition = _avatarParentTransform->Position();
    ShowScore();
    _scoreContainer->SetActive(true);
}

void ScoreController::StopRecordingScore() {
    _scoring = false;
    _scoreContainer->SetActive(false);
}

void ScoreController::OnFrame() {
    if (!_scoring) return;
    Vec3 position = _avatarParentTransform->Position();
    float sum = _displacementSum + glm::distance(_previousPosition, position);
    _previousPosition = position;
    _currentScore += int(sum);
    // Carries the fraction over: 0.7 left and 0.6 run make 1.3, which adds 1 and keeps 0.3.
    _displacementSum = sum - std::trunc(sum);
    ShowScore();
    // The flag is set only once the score is reached, so the message goes out a single time.
    if (_currentScore >= SCORE_NEEDED_FOR_ACHIEVEMENT && !std::exchange(_achievementAwarded, true))
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Ran 900m in Zazaru Deda"));
}

void ScoreController::ShowScore() { _scoreLabel->SetText(::Utils::SafeString::Format(_scoreMessagePattern.Text(), _currentScore)); }

REGISTER_TYPE(ScoreController)

}
