#pragma once
#include "school/People.h"

namespace School {

/// Presents on their way from friend to friend.
class Gifts {
public:
    struct Item {
        std::string code, colour, second;
    };
    struct Gift {
        int id;
        /// 0 for the school itself.
        int from;
        int to;
        /// "avatar", "house" or "garden"
        std::string shop;
        Item item;
    };

    Gifts();
    /// Takes the price from the sender. Refuses with 403 who is no friend or already got something from them today.
    void Send(Visit& visit, Person& from, int to, const std::string& shop, int price, Item item);
    bool SentToday(int from, int to) const { return _sentToday.contains({from, to}); }
    int Pending(int person, const std::string& shop, const std::string& code = "") const;
    Json List(Visit& visit, int person, const std::string& shop) const;
    /// Gives a gift to whom it is for: the thing itself, or its worth in coins when they have it already.
    Json Receive(Visit& visit, Person& person, int gift);
    /// What somebody has won under that name is theirs, once.
    void Award(Visit& visit, Person& person, const std::string& prize, const std::string& itemType, const Item& item);

private:
    static Json HandOver(Visit& visit, Person& person, const std::string& itemType, const Item& item);
    std::vector<Gift> _gifts;
    std::set<std::pair<int, int>> _sentToday;
    std::set<std::pair<int, std::string>> _awarded;
    int _next = 700;
};

}
