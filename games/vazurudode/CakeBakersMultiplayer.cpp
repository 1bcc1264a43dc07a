#include "games/vazurudode/CakeBakersMultiplayer.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/bakers/CakeBakersBot.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeBakersMultiplayer)

namespace {

template <class T>
Ref<T> At(const std::vector<Ref<T>>& places, int index) {
    return std::size_t(index) < places.size() ? places[std::size_t(index)] : nullptr;
}

}

void CakeBakersMultiplayer::OnStarted() { thumbnailsRig = Avatar3D::AvatarThumbnailsRig::OfScene(); }
void CakeBakersMultiplayer::MultiplayerReady() { _cakeShopGame->MultiplayerReady(); }
void CakeBakersMultiplayer::StartMatch() { _cakeShopGame->LobbyComplete(); }

void CakeBakersMultiplayer::UpdatePlayer(int userId, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (!index) return;
    if (auto frame = At(frames, *index)) frame->SetActive(true);
    if (auto name = At(playerNames, *index)) name->SetText(_playerManager->GetNickname(userId));
    auto* details = _playerManager->GetPlayerDetails(std::to_string(userId));
    bool hasAvatar = userId >= 0 && details && details->avatar && details->avatar->features;
    SetPortrait(*index, hasAvatar ? details->avatar : std::nullopt, userId);
}

void CakeBakersMultiplayer::SetPortrait(int index, const std::optional<Avatar3D::AvatarModel>& model, int userId) {
    auto portrait = At(portraits, index);
    if (!portrait || !thumbnailsRig) return;
    thumbnailsRig->GetPortrait(model, userId, {portrait.Get(), [portrait](const AssetRef<Sprite>& picture) { portrait->sprite = picture; }}, portrait);
}

void CakeBakersMultiplayer::RemovePlayer(int, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    auto frame = index && !_cakeShopGame->IsPlaying() ? At(frames, *index) : nullptr;
    if (frame) frame->SetActive(false);
}

void CakeBakersMultiplayer::AddBot() {
    // Who loses the line as the lobby ends is told twice.
    if (!_isBotEnabled || _cakeShopBot->IsActive()) return;
    _aiPlayerIndex = PlaceForBot();
    if (auto board = Multiplayer::EndScoreboard::Instance()) board->AddPlayer(ScriptLocalization::Common::Challenger(), _aiPlayerIndex, -1);
    _cakeShopBot->Initialize(_cakeShopGame->Cake());
}

void CakeBakersMultiplayer::FinishGame() {
    if (_cakeShopBot->IsActive()) _cakeShopBot->FinishBehaviour();
}

}
