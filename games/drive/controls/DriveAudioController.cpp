#include "games/drive/controls/DriveAudioController.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::Drive {

void DriveAudioController::PlayMusic(const AssetRef<AudioClip>& tune) {
    _musicSource->Stop();
    _musicSource->clip = tune;
    _musicSource->Play();
}

void DriveAudioController::HandleQuestionTime() {
    if (_musicSource->clip != _questionMusic) PlayMusic(_questionMusic);
}

void DriveAudioController::HandlePlayTime() {
    _musicSource->Stop();
    if (!_transitionSource->clip) {
        if (!_transitionMusic) Log::Error("Unable to supply transition music as _transitionMusic is null");
        _transitionSource->clip = _transitionMusic;
    }
    _transitionSource->Play();
    _transitioning = true;
}

void DriveAudioController::OnFrame() {
    if (_transitioning && !_transitionSource->IsPlaying()) {
        _transitioning = false;
        PlayMusic(_playMusic);
    }
    bool isBlocked = _playerCar->EmergencyStopping();
    if (isBlocked && !_honking) _hornSource->Play();
    _honking = isBlocked;
}

REGISTER_TYPE(DriveAudioController)

}
