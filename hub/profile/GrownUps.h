#pragma once
#include "core/ui/Popup.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Text.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Leads teachers and parents to the web site; nobody else sees it.
class AdultDashboardButton : public Component {
public:
    void OpenKelvexBaseUrl();
    void OnEnabled() override;

private:
    Ref<Text> _buttonText;
    DESCRIBE(AdultDashboardButton, (Component), _buttonText, OpenKelvexBaseUrl)
};

/// Its object is there for some kinds of users only.
///
///     - {name: Family, OnlyFor: {types: [Parent]}}
class OnlyFor : public Component {
public:
    std::vector<::Common::UserType> types;
    void OnEnabled() override;
    DESCRIBE(OnlyFor, (Component), types)
};

}

/// Children may know who sees what they do.
namespace Kelvex::Vovez::ProgressSharing {

class ProgressSharingInfoPopup : public ::Common::Components::Popup {
public:
    void SetBody(const LocalisedText& message);

private:
    Ref<Text> bodyText;
    DESCRIBE(ProgressSharingInfoPopup, (Popup), bodyText)
};

/// Tells on request who can see the learner's progress: teachers, parents or both.
class ProgressSharingInfoController : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;

private:
    Routine ShowButtonWhenKnown();
    void Open();
    void Close();

    Ref<ProgressSharingInfoPopup> infoPopup;
    Ref<Button> openButton, closeButton;
    LocalisedText messageTeachersOnly, messageParentsOnly, messageBoth;
    DESCRIBE(ProgressSharingInfoController, (Component), infoPopup, openButton, closeButton, messageTeachersOnly, messageParentsOnly,
             messageBoth)
};

}
