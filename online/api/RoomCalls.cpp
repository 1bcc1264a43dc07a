// The ticket that lets the signed-in user into the room service.
#include "engine/describe/Type.h"
#include "engine/network/Client.h"
#include "online/api/Calls.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;

namespace {

using Engine::Network::Client;

struct Ticket {
    std::string ticket, address;
    DESCRIBE(Ticket, (), ticket, address)
};
REGISTER_TYPE(Ticket)

void Admit(const Client::Service& service, const std::function<void(const Client::Admission&)>& then) {
    if (!Common::User::Current()) return then({.refusal = "ExceptionOnConnect"});
    Engine::Json body = {{"application", service.application}, {"region", service.region}};
    // Without a ticket nobody plays together: a slow school is waited for, as the launch of a game does.
    constexpr int timeout = 8;
    NetworkingUtil::Post(
        Url("/api/multiplayer/tickets"), body.dump(), WebAPI::On<Ticket>([then](const Ticket& got) {
            if (got.ticket.empty()) return then({.refusal = "ExceptionOnConnect"});
            then({.ticket = got.ticket, .address = got.address});
        }),
        WebAPI::OnError([then](int code, const std::string&) {
            then({.refusal = code == 401 ? "CustomAuthenticationFailed" : "ExceptionOnConnect"});
        }),
        WebAPI::GetAuthenticationHeadersWithXsrf(), timeout);
}

[[maybe_unused]] const bool admits = Client::AdmitBy(Admit);

}

}
