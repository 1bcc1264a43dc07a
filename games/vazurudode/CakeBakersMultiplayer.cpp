/*
 * Connects the participants with the match: it fills their places on the wall, starts the game
 * when the match starts, and wakes and ends the bot. Adding a player runs the same code as
 * updating one, so a place can be filled again with newer data. Frame, name and portrait all use
 * the participant's place as their index.
 */
#include "games/vazurudode/CakeBakersMultiplayer.h"

#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/bakers/CakeBakersBot.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeBakersMultiplayer)

namespace {

template <class T>
Ref<T> At(const std::vector<Ref<T>>& places, int index) {
    // A negative index becomes a huge std::size_t, so one comparison covers both ends: with four
    // places, -1 and 4 both give null.
    return std::size_t(index) < places.size() ? places[std::size_t(index)] : nullptr;
}

}

void CakeBakersMultiplayer::OnStarted() { thumbnailsRig = Avatar3D::AvatarThumbnailsRig::OfScene(); }
void CakeBakersMultiplayer::StartMatch() { _cakeShopGame->LobbyComplete(); }

void CakeBakersMultiplayer::UpdatePlayer(const Participant& who) {
    if (auto frame = At(frames, who.place)) frame->SetActive(true);
    if (auto name = At(playerNames, who.place)) name->SetText(who.name);
    auto* details = _playerManager->GetPlayerDetails(std::to_string(who.userId));
    // The order of the tests matters, since the details may be null and the avatar empty; each is
    // checked before the next is read through it.
    bool hasAvatar = who.userId >= 0 && details && details->avatar && details->avatar->features;
    SetPortrait(who.place, hasAvatar ? details->avatar : std::nullopt, who.userId);
}

void CakeBakersMultiplayer::SetPortrait(int index, const std::optional<Avatar3D::AvatarModel>& model, int userId) {
    auto portrait = At(portraits, index);
    if (!portrait || !thumbnailsRig) return;
    thumbnailsRig->GetPortrait(model, userId, {portrait.Get(), [portrait](const AssetRef<Sprite>& picture) { portrait->sprite = picture; }}, portrait);
}

void CakeBakersMultiplayer::RemovePlayer(const Participant& who) {
    auto frame = _cakeShopGame->IsPlaying() ? nullptr : At(frames, who.place);
    if (frame) frame->SetActive(false);
}

void CakeBakersMultiplayer::AddBot(int place) {
    if (!_isBotEnabled) return;
    Multiplayer::EndScoreboard::AddBot(place);
    _cakeShopBot->Initialize(_cakeShopGame->Cake());
}

void CakeBakersMultiplayer::FinishGame() {
    if (_cakeShopBot->IsActive()) _cakeShopBot->FinishBehaviour();
}

}
