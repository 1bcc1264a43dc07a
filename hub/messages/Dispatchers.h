#pragma once
#include "hub/messages/Message.h"

/// Seven questions to the learning server: is there anything to tell?
namespace Kelvex::Vovez::Messages {

/// Asks one of them. A failure only means that there is nothing to tell.
class MessageDispatcher : public Engine::Tracked {
public:
    virtual void Start() = 0;
    /// The answer is in, or will never come.
    bool Done() const { return _done; }
    bool Failed() const { return _failed; }
    /// What is not in by now is not waited for.
    void GiveUp() {
        if (!_done) Fail();
    }

protected:
    void Begin() { _done = _failed = false; }
    void Finish() { _done = true; }
    void Fail() { _done = _failed = true; }

private:
    bool _done = false, _failed = false;
};

/// Whether the learner has been guessing, or no longer is.
class SanctionNotificationDispatcher : public MessageDispatcher {
public:
    bool Show = false;
    Sanction::SanctionNotificationCode Code{};
    void Start() override;
    static void MarkNotificationAsSeenByCurrentUser();

private:
    void Receive(const Engine::Json& notice);
};

/// Whether the learner is here for the first time.
class OnboardingDispatcher : public MessageDispatcher {
public:
    bool Show = false;
    void Start() override;
    static void MarkOnboardingAsSeenByCurrentUser();

private:
    void Receive(bool seen);
};

/// The week's reward, just earned.
class LearnerRewardEarnedDispatcher : public MessageDispatcher {
public:
    bool ShowReward = false;
    ::Synchronisation::RewardResponse RewardResponse;
    void Start() override;

private:
    void Receive(const ::Synchronisation::RewardResponse& answer);
};

class PetRewardDispatcher : public MessageDispatcher {
public:
    bool ShowReward = false;
    ::Networking::Responses::PetReward LatestReward;
    void Start() override;

private:
    void Receive(const ::Networking::Responses::UnclaimedPetRewardsResponse& answer);
};

/// Whether the current task is over or its target reached.
class ActivityStatusDispatcher : public MessageDispatcher {
public:
    bool ShowActivityEnded = false, ShowActivityComplete = false;
    std::shared_ptr<::Activities::Activity> Activity;
    /// The same one when it is a challenge, else null.
    std::shared_ptr<::Activities::ChallengeActivity> ChallengeActivity;
    void Start() override;

private:
    void Receive(std::shared_ptr<::Activities::Activity> activity);
};

class TeacherParentRewardDispatcher : public MessageDispatcher {
public:
    std::vector<::Synchronisation::TeacherParentReward> TeacherParentRewards;
    void Start() override;

private:
    void Receive(const ::Synchronisation::TeacherParentRewardResponse& answer);
};

/// What can be earned this week. It is told once a week.
class LearnerRewardReminderDispatcher : public MessageDispatcher {
public:
    bool ShowReward = false;
    ::Synchronisation::Reward LatestReward;
    /// For whoever wants to see it again; none before it is known and after another learner has come.
    static std::optional<::Synchronisation::Reward>& CachedLatestReward();
    void Start() override;

private:
    void Receive(const ::Synchronisation::Reward& reward);
    void Decide(const std::vector<std::shared_ptr<::Activities::Activity>>& available);
};

}
