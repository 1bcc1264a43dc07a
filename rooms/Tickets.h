#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct evp_pkey_st;

/// Who a player is, signed by the learning server: a JSON Web Token with an Ed25519 signature. The service needs only
/// the public key, and asks nobody.
///
///     TicketSigner office;                                     // the learning server
///     auto text = office.Sign({"102", 17}, now + 3600);
///
///     Tickets tickets(office.PublicKey());                     // the room service
///     auto ticket = tickets.Check(text, now);
///     if (ticket.state == Ticket::Good) Welcome(ticket.user);
///
/// Times are in seconds since 1970.
namespace Rooms {

struct Ticket {
    std::string user;
    /// 0 for a child without a school.
    std::int32_t organisation = 0;
    enum State { Good, Expired, Invalid } state = Good;
};

/// A key of OpenSSL's.
using Key = std::shared_ptr<evp_pkey_st>;

class Tickets {
public:
    /// The 32 bytes of the key in base64, as in a token. Throws for anything else.
    explicit Tickets(std::string_view publicKey);
    Ticket Check(std::string_view text, double now) const;
    /// What a ticket says, whoever signed it: for tests.
    static Ticket Believe(std::string_view text, double now = 0);

private:
    Key _key;
};

class TicketSigner {
public:
    /// With a fresh pair of keys.
    TicketSigner();
    std::string PublicKey() const;
    std::string Sign(const Ticket& ticket, double expires) const;

private:
    Key _key;
};

}
