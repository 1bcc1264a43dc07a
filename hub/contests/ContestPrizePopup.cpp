/*
 * Loads the prizes of a contest and shows one of them, drawn by a rig into a texture, with a line
 * of text. Each opening and each disabling raises a counter, and an answer of the loader counts
 * only while that counter has not moved on. The rig is copied for the first prize, used again for
 * later ones, and switched off with the pop-up.
 */
#include "hub/contests/ContestPrizePopup.h"

#include "core/text/SafeString.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

using ::Common::Components::Popup;

void ContestPrizePopup::OnCreated() {
    for (auto& button : {okButton, failureCloseButton}) button->onClick.Add({this, &Popup::Close});
}

void ContestPrizePopup::OnFrame() {
    auto shown = _rig && _rig->CurrentObject ? _rig->CurrentObject->FindBelow<MeshRenderer>() : nullptr;
    if (!shown || !rotatingRays) return;
    auto& picture = rawImage->Box();
    // The view runs from 0 to 1, so this is the distance from its middle. A centre at 0.7 in a
    // picture 400 high lifts the rays by 0.2 * 400 - 5 = 75.
    float height = _rig->cam->WorldToView(shown->WorldBounds().centre).y - 0.5f;
    Vec2 place = picture.AnchoredPosition();
    rotatingRays->SetAnchoredPosition({place.x, place.y + height * picture.Size().y - ROTATING_RAYS_Y_OFFSET});
}

void ContestPrizePopup::OnDisabled() {
    // An answer that arrives after closing no longer matches and is dropped.
    ++_opened;
    if (_rig) _rig->Object().SetActive(false);
}

void ContestPrizePopup::OnDestroyed() {
    // The copy has no parent here, so it would outlive the pop-up.
    if (_rig) Destroy(_rig->Object());
}

void ContestPrizePopup::ShowState(State state) {
    loadingPanel->SetActive(state == State::Loading);
    loadedPanel->SetActive(state == State::Loaded);
    failurePanel->SetActive(state == State::Failed);
}

void ContestPrizePopup::Show(const std::string& itemCode) {
    Popup::Show();
    ShowState(State::Loading);
    auto ifOpen = [this, opened = ++_opened](auto action) {
        if (opened == _opened) action();
    };
    auto show = [=, this](const ContestItemsCollectionLoader::Prizes& prizes) {
        ifOpen([&] {
            auto prize = itemCode.empty() ? nullptr : prizes->GetItem(itemCode);
            // The loaded panel is already on when ShowPrize throws, so the handler has to switch
            // to the failure panel.
            try {
                ShowState(State::Loaded);
                ShowPrize(prize ? prize : mysteryItem);
            } catch (const std::exception& error) {
                Log::Error("An exception occurred in ContestPrizePopup: " + std::string(error.what()));
                ShowState(State::Failed);
            }
        });
    };
    auto fail = [=, this] { ifOpen([this] { ShowState(State::Failed); }); };
    ContestItemsCollectionLoader::Load({this, show}, {this, fail}, MIN_DOWNLOAD_DURATION);
}

void ContestPrizePopup::ShowPrize(const Item& prize) {
    if (!_rig) {
        _rig = Copy(thumbnailRig);
        // The camera draws into the texture that rawImage shows, so both must hold the same one.
        _rig->cam->target = LiveTexture::Make({512, 512});
        rawImage->texture = _rig->cam->target;
    }
    _rig->Object().SetActive(true);
    _rig->ShowThumbnail(prize);
    auto article = prize->IsPlural() ? "" : ::Core::ItemAssets::ItemAssetExtensions::IndefiniteArticle(*prize);
    if (article.ends_with(' ')) article.pop_back();
    loadedPanelText->SetText(::Utils::SafeString::Format(prize->IsPlural() ? loadedPanelTextFormatPlural : loadedPanelTextFormatSingular,
                                                         prize->DisplayName(), Culture::Current().Upper(article)));
}

REGISTER_TYPE(ContestPrizePopup)

}
