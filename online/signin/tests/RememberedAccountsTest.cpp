/*
 * Drives the sign-in pages as a child would, with accounts written straight into the store. Since
 * the accounts are added behind the back of an open page, the tests open the app again before they
 * look for them. They cover the limit of ten, two accounts with one name, changing window sizes
 * and the guest button.
 */
#include <gtest/gtest.h>

#include "engine/drawing/Screen.h"
#include "engine/object/World.h"
#include "online/signin/Credentials.h"
#include "online/signin/LoginPresetsScreen.h"
#include "tools/look/Child.h"

namespace Kelvex::Login {

namespace {

// Leaves out the sign-in altogether. The user name is the shown name unless one is given, which
// lets two accounts share a name.
void Remember(const std::string& name, int colour, const std::string& username = "") {
    Credentials account;
    account.displayName = name;
    account.username = username.empty() ? name : username;
    account.password = "moon";
    account.animalRank = "tamarin";
    account.colorIndex = colour;
    CredentialsUtility::AppendCredentialsEntry(account);
}

}

TEST(RememberedAccountsTest, AreTenAtMost) {
    Child child;
    child.Open();
    child.WaitToSee("I'm new here");
    for (const char* name : {"Zoe", "Amy B", "Élan", "Ben", "Cai", "Dot", "Eve", "Fay", "Gil"}) Remember(name, 0);
    // The tenth account, which fills the device. It is looked for as "Hal" below, and "Amy B" as
    // "Amy".
    Remember("Hal Price", 12);
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    child.Wait(1);
    child.TakePicture("build/pictures/ten-accounts.png");
    auto texts = child.Texts();
    // The place of a text among those on the screen; one that isn't there gets the place after the
    // last.
    auto place = [&](const char* name) { return std::find(texts.begin(), texts.end(), name) - texts.begin(); };
    EXPECT_LT(place("Amy"), place("Hal"));
    // Comparing plain bytes would put "É" after "Z", so this pair shows that accents are sorted as
    // letters.
    EXPECT_LT(place("Élan"), place("Zoe"));
    child.Turn();
    child.TakePicture("build/pictures/ten-accounts-upright.png");
    child.Turn();

    // With ten accounts the way to an eleventh ends in a message. Once one is forgotten, the same
    // button leads to the sign-in page.
    child.Press("Someone else");
    child.ExpectToSee("This device already remembers ten players.");
    child.Press("Okay");
    child.Press("Change");
    child.Press("Forget");
    EXPECT_EQ(CredentialsUtility::GetSavedCredentials().size(), 9u);
    child.ExpectNotToSee("Amy");
    child.Press("Done");
    child.Press("Someone else");
    child.ExpectToSee("Hello! Who are you?");
}

// The shown names are equal, so forgetting by name could hit the wrong account; the user names
// tell which one is left.
TEST(RememberedAccountsTest, OfTwoWithOneNameTheOneThatIsChosenIsForgotten) {
    Child child;
    child.Open();
    child.WaitToSee("I'm new here");
    Remember("Emily", 0, "em1");
    Remember("Emily", 1, "em2");
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    // The button farthest to the right is expected to belong to the account added last, "em2".
    auto accounts = Engine::World::Now().FindAll<LoginPresetButton>();
    (*std::ranges::max_element(accounts, {}, [](auto& account) { return account->Object().Position().x; }))->RemoveUserButtonHandler();
    auto left = CredentialsUtility::GetSavedCredentials();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0].username, "em1");
}

/// At some sizes the page once laid itself out for ever.
TEST(RememberedAccountsTest, StandInWindowsOfAnySize) {
    Child child({.screen = {1366, 768}});
    child.Open();
    child.WaitToSee("I'm new here");
    Remember("Sam", 0);
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    // Goes through thirty sizes, from 1373 by 770 to 1576 by 828, with a short wait at each for
    // the page to be laid out.
    for (int i = 1; i <= 30; ++i) {
        Engine::Screen::Now().Resize({1366 + i * 7, 768 + i * 2});
        child.Wait(0.04);
    }
    EXPECT_TRUE(child.Sees("Who's playing?"));
}

/// The school's "no" comes after the page was opened, or says a guest's visit is over.
TEST(RememberedAccountsTest, GuestsPlayOnlyWhereTheyMay) {
    Child child;
    child.TheSchool().Obey({.which = "GET /api/feature_flags/guest_login", .change = {{"enabled_for_user", false}}});
    child.Open();
    child.WaitToSee("I'm new here");
    Remember("Sam", 0);
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    child.Press("Change");
    child.ExpectNotToSee("Play as a guest");
    // With the order gone, the page opened next offers the guest button that was missing before.
    child.TheSchool().ForgetOrders();
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    child.Press("Change");
    // Who is refused has typed nothing wrong.
    child.TheSchool().Obey({.which = "POST /api/user/sessions", .status = 401});
    child.Press("Play as a guest");
    child.WaitToSee("Oh dear, something went wrong.");
}

}
