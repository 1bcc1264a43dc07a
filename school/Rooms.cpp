// Playing together: tickets for the room service, which runs beside the school.
#include <ctime>

#include "rooms/Host.h"
#include "school/People.h"

namespace School {

namespace {

/// The service opens with the first ticket, and closes with the school.
class TicketOffice {
public:
    std::string TicketFor(const Person& person) const {
        return _signer.Sign({std::to_string(person.id), person.Organisation()}, Now() + 3600);
    }
    std::string Address() const { return "ws://127.0.0.1:" + std::to_string(_host.Port()); }

private:
    static double Now() { return double(std::time(nullptr)); }

    Rooms::TicketSigner _signer;
    Rooms::Tickets _tickets{_signer.PublicKey()};
    Rooms::Host _host{[this](auto ticket) { return _tickets.Check(ticket, Now()); }};
};

}

ROUTE("POST", "/api/multiplayer/tickets", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& office = visit.Part<TicketOffice>();
    return visit.Reply({{"ticket", office.TicketFor(person)}, {"address", office.Address()}});
})

}
