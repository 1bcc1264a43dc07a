#include <gtest/gtest.h>

#include "online/signin/Credentials.h"
#include "tools/look/Child.h"

namespace Kelvex::Login {

namespace {

void Remember(const std::string& name, int colour) {
    Credentials account;
    account.displayName = name;
    account.username = name;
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
    Remember("Hal Price", 12);
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    child.Wait(1);
    child.TakePicture("build/pictures/ten-accounts.png");
    auto texts = child.Texts();
    auto place = [&](const char* name) { return std::find(texts.begin(), texts.end(), name) - texts.begin(); };
    EXPECT_LT(place("Amy"), place("Hal"));
    EXPECT_LT(place("Élan"), place("Zoe"));
    child.Turn();
    child.TakePicture("build/pictures/ten-accounts-upright.png");
    child.Turn();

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

}
