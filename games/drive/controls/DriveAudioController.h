#pragma once
#include "engine/sound/AudioSource.h"
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// A quiet tune to think, a quick one to drive, and a jingle that leads from one to the other. The horn sounds when
/// somebody is in the way.
class DriveAudioController : public Component {
public:
    void HandlePlayTime();
    void HandleQuestionTime();
    void OnFrame() override;

private:
    void PlayMusic(const AssetRef<AudioClip>& tune);

    Ref<AudioSource> _musicSource;
    AssetRef<AudioClip> _questionMusic;
    Ref<AudioSource> _transitionSource;
    AssetRef<AudioClip> _transitionMusic, _playMusic;
    Ref<AudioSource> _hornSource;
    Ref<DriveVehicle> _playerCar;

    bool _honking = false, _transitioning = false;
    DESCRIBE(DriveAudioController, (Component), _musicSource, _questionMusic, _transitionSource, _transitionMusic, _playMusic, _hornSource, _playerCar)
};

}
