/*
 * Asks once there is a user and keeps the answer for others to read through Instance.
 */
#include "hub/shell/OpenResponseChecker.h"

#include "engine/base/ProcessWide.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

namespace {
ProcessWide<Ref<OpenResponseChecker>> latest;
}

Ref<OpenResponseChecker> OpenResponseChecker::Instance() { return *latest; }

void OpenResponseChecker::OnCreated() {
    *latest = this;
    Ask();
}

void OpenResponseChecker::Ask() {
    // A failed request leaves the answer empty, so Ask can be called again later.
    if (OpenResponse || !Common::User::Current()) return;
    ::Synchronisation::WebAPI::GetGardenOpen({this, [this](const ::Synchronisation::OpenResponse& answer) { OpenResponse = answer; }}, {});
}

REGISTER_TYPE(OpenResponseChecker)

}
