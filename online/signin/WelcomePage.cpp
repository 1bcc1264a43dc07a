#include "online/signin/WelcomePage.h"

#include "core/text/SafeString.h"
#include "engine/language/Format.h"
#include "engine/language/Language.h"
#include "engine/scenes/Scenes.h"
#include "online/user/User.h"
#include "online/web/WebViewController.h"

namespace Kelvex::Login {

using ::Common::User;
using GamesFramework::App::WebViewController;

void WelcomePage::OnStarted() {
    auto user = User::Current();
    if (!user) return Scenes::Load("mobile-login");
    bool isAdult = ::Common::IsAdult(user->UserType);
    greeting->SetText(Utils::SafeString::Format(Language::Now().Text("Welcome/Hello"), user->DisplayName));
    rank->SetText(isAdult ? "" : user->RankDisplayName());
    coins->SetText(Format("{0:n0}", {user->TotalCoins}));
    familyButton->SetActive(isAdult);
    if (avatarButton) avatarButton->SetActive(!isAdult);
    // A parent comes back from the web site.
    if (std::exchange(WebViewController::OpenFamilyManagementScreen(), false) && isAdult)
        familyButton->Find<Button>()->Press();
    animal->Object().SetActive(false);
    if (!isAdult) ranks->OnCollectionLoaded({this, &WelcomePage::ShowRank});
}

void WelcomePage::ShowRank() {
    auto user = User::Current();
    auto picture = user ? ranks->Collection->GetSprite(user->RankCode) : nullptr;
    if (!picture) return;
    animal->SetSprite(picture);
    animal->Object().SetActive(true);
}

REGISTER_TYPE(WelcomePage)

}
