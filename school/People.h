#pragma once
#include <set>

#include "school/School.h"

namespace School {

/// Somebody with an account.
struct Person {
    int id = 0;
    /// "Student", "Teacher", "Parent" or "Guest"
    std::string type = "Student";
    /// The user name, or a grown-up's e-mail address.
    std::string login, password;
    /// Must be given with a user name that other schools may have too.
    std::string schoolCode;
    std::string firstName, lastName, screenName, yearGroup, friendCode;
    std::string locale = "en-GB";
    /// How hard the questions are: 1 to 6, a year of school each.
    int level = 1;
    /// Coins in the purse, and all that were ever earned, which make the rank.
    int coins = 0, earned = 0;
    std::vector<int> children = {};
    std::string mood = "happy", favouriteGame = "minigolf";
    std::string diagnosticTest = {};
    bool readAloud = false, leftHanded = false;
    bool confirmed = true;
    /// How many times coins count, at home and in a contest.
    int homeBonus = 1, contestBonus = 1;
    Json ledger = Json::array();

    /// 0 for who has no school.
    int Organisation() const { return schoolCode.empty() ? 0 : schoolCode == "maple" ? 2 : 1; }
};

/// Who goes to the school, and who is signed in.
class People {
public:
    People();

    /// Refuses with 404 for an unknown id.
    Person& Get(int id);
    Person* Find(const std::function<bool(const Person&)>& fits);
    Person& Add(Person person);
    const std::vector<std::unique_ptr<Person>>& All() const { return _all; }

    /// Who sent this request; refuses with 401 when nobody is signed in, and with 403 a write without its
    /// anti-forgery token.
    Person& Sender(Visit& visit);

    /// The value of a cookie that stands for this person from now on.
    std::string NewSession(const Person& person);
    Answer SignIn(Visit& visit);
    Answer Register(Visit& visit);
    /// Gives the client a new token, which it sends with its next write.
    void GiveToken(Visit& visit);

private:
    std::vector<std::unique_ptr<Person>> _all;
    /// From session cookie to person.
    std::map<std::string, int> _sessions;
    std::map<std::string, int> _failures;
    std::set<std::string> _tokens;
    int _secrets = 0;
};

/// For whoever tries the app out: some names, passwords and school codes.
std::string SampleLogins();

/// The sender's account: what most routes begin with.
Person& Sender(Visit& visit);

/// Pays out or takes away coins, and writes it down. Refuses with 422 what somebody can't afford.
void MoveCoins(Person& person, int amount, const std::string& category, const std::string& message = "",
               const std::string& itemType = "", const std::string& item = "", const std::string& friendName = "");

/// Gives somebody a past with coins.
void FillLedger(Person& person);

/// The animal rank that so many coins have earned, from 0, and what the next one takes.
int RankOf(int earned);
int RankTarget(int rank);
const char* RankCode(int rank);
std::string RankName(int rank);

/// So many days from now, as the server writes dates.
std::string Date(double days = 0);

}
