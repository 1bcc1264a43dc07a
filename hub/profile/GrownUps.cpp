/*
 * Shows or hides things by who is signed in. AdultDashboardButton and OnlyFor look at the user
 * when they are enabled and switch their own object off if it isn't meant for that user. The info
 * controller keeps its button hidden until a user is known, then offers a popup whose message
 * depends on family and school.
 */
#include "hub/profile/GrownUps.h"

#include "core/language/ScriptLocalization.h"
#include "engine/device/Device.h"
#include "online/config/GlobalConfiguration.h"

namespace Kelvex::Vovez {

using ::Common::User;
using ::Common::UserType;

void AdultDashboardButton::OnEnabled() {
    namespace Texts = ScriptLocalization::Vovez;
    auto user = User::Current();
    auto text = [&] {
        if (!user) return Texts::DashboardButton_Your();
        switch (user->UserType) {
            case UserType::Teacher: return Texts::DashboardButton_Teacher();
            case UserType::Student: return Texts::DashboardButton_Student();
            case UserType::Guest: return Texts::DashboardButton_Guest();
            case UserType::Parent: return Texts::DashboardButton_Parent();
        }
        return Texts::DashboardButton_Your();
    };
    _buttonText->SetText(text());
    if (!user || !::Common::IsAdult(user->UserType)) Object().SetActive(false);
}

void AdultDashboardButton::OpenKelvexBaseUrl() {
    Device::Now().OpenAddress(GamesFramework::App::GlobalConfiguration::Now().BaseUrl);
}

void OnlyFor::OnEnabled() {
    auto user = User::Current();
    // An empty types hides the object from everybody. This only switches off; when something
    // enables the object again, the user is judged anew.
    if (!user || std::find(types.begin(), types.end(), user->UserType) == types.end()) Object().SetActive(false);
}

REGISTER_TYPE(AdultDashboardButton)
REGISTER_TYPE(OnlyFor)

}

namespace Kelvex::Vovez::ProgressSharing {

using ::Common::User;

void ProgressSharingInfoPopup::SetBody(const LocalisedText& message) {
    if (bodyText) bodyText->SetText(message.Text());
}

void ProgressSharingInfoController::OnCreated() {
    openButton->onClick.Add({this, &ProgressSharingInfoController::Open});
    openButton->Object().SetActive(false);
    closeButton->onClick.Add({this, &ProgressSharingInfoController::Close});
    infoPopup->Close();
}

void ProgressSharingInfoController::OnStarted() { StartRoutine(*this, ShowButtonWhenKnown()); }

Routine ProgressSharingInfoController::ShowButtonWhenKnown() {
    while (!User::Current()) co_await RealSeconds(0.2f);
    // With neither family nor school there is no message that would fit, so the button stays
    // hidden.
    openButton->Object().SetActive(User::Current()->HasFamily || User::Current()->HasSchool);
}

void ProgressSharingInfoController::Open() {
    auto user = User::Current();
    if (!user || !infoPopup || (!user->HasSchool && !user->HasFamily)) return;
    // At least one of the two holds here: a school without a family gives messageTeachersOnly, a
    // family without a school messageParentsOnly.
    infoPopup->SetBody(!user->HasFamily ? messageTeachersOnly : !user->HasSchool ? messageParentsOnly : messageBoth);
    infoPopup->Show();
}

void ProgressSharingInfoController::Close() { infoPopup->Close(); }

REGISTER_TYPE(ProgressSharingInfoPopup)
REGISTER_TYPE(ProgressSharingInfoController)

}
