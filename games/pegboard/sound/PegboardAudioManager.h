#pragma once
#include "framework/kit/pool/ObjectPool.h"
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

struct PegboardSound {
    PegboardAudioEnums audioEnum = PegboardAudioEnums::PegHitting;
    /// Its variants.
    std::vector<AssetRef<AudioClip>> audioClips;
    bool loop = false;
    BOOST_DESCRIBE_CLASS(PegboardSound, (), (audioEnum, audioClips, loop), (), ())
};

/// Plays the sounds that messages ask for, as many at a time as there are.
class PegboardAudioManager : public CannonBall::ObjectPool {
public:
    void OnEnter() {}
    void ProcessJob(const PegboardMessage& message);
    void OnFrame() override;

private:
    void ProcessAudioStateMessage(PegboardAudioEnums sound, int variant, bool random);
    void ProcessStopAudioStateMessage(const PegboardAudioStopStateMessage& message);
    /// None unless that sound has the variant, or any when it is left to chance.
    const PegboardSound* FindAudio(PegboardAudioEnums sound, int variant, bool random, AssetRef<AudioClip>& clip) const;
    void PlayAudio(const AssetRef<AudioClip>& clip, bool loop);
    void StopAudio(PegboardAudioEnums sound, int variant);

    Ref<CannonBall::Poolable> audioSourceTemplate;
    std::vector<PegboardSound> pegboardSounds;
    std::vector<Ref<AudioSource>> activeSounds;
    DESCRIBE(PegboardAudioManager, (ObjectPool), audioSourceTemplate, pegboardSounds)
};

}
