#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"
#include "online/records/Answer.h"

/// What the parts of the marble game tell each other, through `PegboardManager`. Those that are components stand on the
/// things of the board, with what the scene says, and are sent again and again.
namespace Kelvex::Games::Pegboard {
using namespace Engine;
using GamesFramework::Comms::Answer;

/// The first three and `WaitingToDrop` are what the disk does; the others only say what a message is about.
enum class PegboardPlayerStateEnum {
    DropPegboardDisk, HitGoal, AnswerQuestions, QuestionAnswered, AnsweredQuestions, WaitingToDrop, SetMarbles, NextQuestion
};
enum class PegboardScoreTypeEnum { Slot, Gem, BoardPeg };
DESCRIBE_ENUM(PegboardScoreTypeEnum, Slot, Gem, BoardPeg)
enum class PegboardPointEnum { Low, Medium, High };
DESCRIBE_ENUM(PegboardPointEnum, Low, Medium, High)
enum class PegboardBucketRandomiserEnum { ChoseNewBuckets, UpdateBuckets, RevertBuckets };
enum class PegboardAudioEnums {
    PegHitting, PointLanding, GenericHit, GemCollection, UFOHit, UFOMoving, PipLightup, BackgroundMusic, MarbleReward
};
DESCRIBE_ENUM(PegboardAudioEnums, PegHitting, PointLanding, GenericHit, GemCollection, UFOHit, UFOMoving, PipLightup, BackgroundMusic, MarbleReward)

/// Whoever gets one asks which kind it is.
class PegboardMessage {
public:
    virtual ~PegboardMessage() = default;
};

/// To the disk: wait, drop, or come back because it landed.
struct PegboardPlayerStateMessage : PegboardMessage {
    explicit PegboardPlayerStateMessage(PegboardPlayerStateEnum state) : playerStateEnum(state) {}
    PegboardPlayerStateEnum playerStateEnum;
};

/// So many marbles were earned.
struct PegboardPlayerMarblesStateMessage : PegboardPlayerStateMessage {
    explicit PegboardPlayerMarblesStateMessage(int amount)
        : PegboardPlayerStateMessage(PegboardPlayerStateEnum::SetMarbles), marbleAmount(amount) {}
    int marbleAmount;
};

/// From questions to dropping and back.
struct PegboardManagerStateMessage : PegboardMessage {
    explicit PegboardManagerStateMessage(PegboardPlayerStateEnum state, bool isFinalRound = false)
        : playerState(state), finalRound(isFinalRound) {}
    PegboardPlayerStateEnum playerState;
    bool finalRound;
};

/// An answer was judged or, without one, a round of them is complete.
struct PegboardAnsweredQuestionStateMessage : PegboardMessage {
    PegboardAnsweredQuestionStateMessage() : playerState(PegboardPlayerStateEnum::AnsweredQuestions) {}
    explicit PegboardAnsweredQuestionStateMessage(const Answer& answer)
        : playerState(PegboardPlayerStateEnum::QuestionAnswered), questionAnswered(answer) {}
    PegboardPlayerStateEnum playerState;
    std::optional<Answer> questionAnswered;
};

struct PegboardBucketRandomiserStateMessage : PegboardMessage {
    explicit PegboardBucketRandomiserStateMessage(PegboardBucketRandomiserEnum what) : pegboardBucketRandomiserEnum(what) {}
    PegboardBucketRandomiserEnum pegboardBucketRandomiserEnum;
};

struct PegboardTotalRoundStateMessage : PegboardMessage {
    explicit PegboardTotalRoundStateMessage(int rounds) : totalRounds(rounds) {}
    int totalRounds;
};

/// Counting from 1.
struct PegboardCurRoundStateMessage : PegboardMessage {
    explicit PegboardCurRoundStateMessage(int round) : curRound(round) {}
    int curRound;
};

struct CameraShakeStateMessage : PegboardMessage {
    float shakeDuration = 0.1f, shakeAmplitude = 0.1f;
};

/// On a bucket, gem or peg: what it is worth.
class PegboardScoreStateMessage : public Component, public PegboardMessage {
public:
    int PointAmount() const { return pointAmount; }
    void SetPointAmount(int points) { pointAmount = points; }
    PegboardScoreTypeEnum ScoreType() const { return scoreType; }
    PegboardPointEnum PegboardPointRank() const { return pegboardPointRank; }
    SceneObject& ScoreObject() const { return scoreObject ? *scoreObject : Object(); }

private:
    PegboardScoreTypeEnum scoreType = PegboardScoreTypeEnum::Slot;
    int pointAmount = 0;
    /// Of buckets.
    PegboardPointEnum pegboardPointRank = PegboardPointEnum::Low;
    /// What jumps and sparkles; its own object unless set.
    Ref<SceneObject> scoreObject;
    DESCRIBE(PegboardScoreStateMessage, (Component), scoreType, pointAmount, pegboardPointRank, scoreObject)
};

/// Which sound to play, and which of its variants.
class PegboardAudioStateMessage : public Component, public PegboardMessage {
public:
    PegboardAudioEnums PegboardAudioEnum() const { return pegboardAudioEnum; }
    int SpecificAudio() const { return specificAudio; }
    void SetSpecificAudio(int variant) { specificAudio = variant; }
    bool RandomAudio() const { return randomAudio; }

private:
    PegboardAudioEnums pegboardAudioEnum = PegboardAudioEnums::PegHitting;
    int specificAudio = 0;
    /// Any variant.
    bool randomAudio = false;
    DESCRIBE(PegboardAudioStateMessage, (Component), pegboardAudioEnum, specificAudio, randomAudio)
};

/// The same from parts of the game that are no things of the board.
struct PegboardInternalAudioStateMessage : PegboardMessage {
    explicit PegboardInternalAudioStateMessage(PegboardAudioEnums sound, int variant = 0)
        : pegboardAudioEnum(sound), specificAudio(variant) {}
    PegboardAudioEnums pegboardAudioEnum;
    int specificAudio;
};

class PegboardAudioStopStateMessage : public Component, public PegboardMessage {
public:
    PegboardAudioEnums AudioToStop() const { return audioToStop; }
    int SpecificAudio() const { return specificAudio; }

private:
    PegboardAudioEnums audioToStop = PegboardAudioEnums::PegHitting;
    int specificAudio = 0;
    DESCRIBE(PegboardAudioStopStateMessage, (Component), audioToStop, specificAudio)
};

}
