#pragma once
#include "school/People.h"

namespace School {

/// What the house and garden shop sells.
struct Furnishing {
    int id;
    const char *code, *category, *group;
    int price;
    /// Bought once and placed as often as one likes.
    bool endless = false;
};

/// Everybody's house and garden.
class Homes {
public:
    struct Space {
        int id;
        const char* type;
        Json items = Json::array();
        Json walls = Json::array();
        int version = 1;
    };
    struct Home {
        std::map<std::string, int> owned;
        std::vector<Space> spaces;
    };

    Home& Of(int person);
    static int OwnerOf(int space) { return space / 10; }
    static const std::vector<Furnishing>& Shop();
    static const Furnishing& Named(const std::string& code);
    static const Furnishing& Get(int id);

private:
    std::map<int, Home> _homes;
};

}
