/*
 * Checks that a ticket counts only with the signature of the office whose public key Tickets was
 * given, and only until its time is up.
 */
#include <gtest/gtest.h>

#include "rooms/Tickets.h"

using namespace Rooms;

namespace {

TEST(TicketsTest, OnlyWhatTheServerSignedCounts) {
    TicketSigner office, forger;
    Tickets tickets(office.PublicKey());
    // Good until 2000: fine at 1000, expired at 2001.
    auto text = office.Sign({"102", 17}, 2000);
    auto ticket = tickets.Check(text, 1000);
    EXPECT_EQ(ticket.state, Ticket::Good);
    EXPECT_EQ(ticket.user, "102");
    EXPECT_EQ(ticket.organisation, 17);
    EXPECT_EQ(tickets.Check(text, 2001).state, Ticket::Expired);

    EXPECT_EQ(tickets.Check(forger.Sign({"102", 17}, 2000), 1000).state, Ticket::Invalid);
    auto others = office.Sign({"103", 17}, 2000);
    // What the office said of 103 with its signature for 102.
    auto mixed = others.substr(0, others.rfind('.')) + text.substr(text.rfind('.'));
    EXPECT_EQ(tickets.Check(mixed, 1000).state, Ticket::Invalid);
    for (auto* nonsense : {"", ".", "..", "a.b", "a.b.c", "é.é.é"})
        EXPECT_EQ(tickets.Check(nonsense, 1000).state, Ticket::Invalid) << nonsense;
    // A key that cannot be one fails at once, not at the first ticket.
    EXPECT_THROW(Tickets("short"), std::invalid_argument);
}

}
