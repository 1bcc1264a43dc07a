// The ticket that lets the signed-in user into the room service.
#include "engine/network/Client.h"
#include "online/api/Calls.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;

namespace {

using Engine::Network::Client;

void Admit(const Client::Service& service, const std::function<void(const Client::Admission&)>& then) {
    if (!Common::User::Current()) return then({.refusal = "ExceptionOnConnect"});
    Engine::Json body = {{"application", service.application}, {"region", service.region}};
    NetworkingUtil::Post(
        Url("/api/multiplayer/tickets"), body.dump(), WebAPI::OnText([then](const std::string& text) {
            auto answer = Engine::Json::parse(text, nullptr, false);
            if (!answer.is_object() || !answer.contains("ticket")) return then({.refusal = "ExceptionOnConnect"});
            then({.ticket = answer.value("ticket", ""), .address = answer.value("address", "")});
        }),
        WebAPI::OnError([then](int code, const std::string&) {
            then({.refusal = code == 401 ? "CustomAuthenticationFailed" : "ExceptionOnConnect"});
        }),
        WebAPI::GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

[[maybe_unused]] const bool admits = Client::AdmitBy(Admit);

}

}
