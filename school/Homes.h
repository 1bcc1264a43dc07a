#pragma once
#include "school/People.h"

namespace School {

/// Something for house or garden, as the app's catalogue has it.
struct Furnishing {
    int id = 0;
    std::string code, category;
    /// Without one it is not for sale.
    int price = 0;
    /// A wallpaper: bought once and used as often as one likes.
    bool endless = false;
    bool isSurface = false, isSmall = false;
    bool IsOf(const std::string& location) const { return category.starts_with(location + "_"); }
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
        /// All that somebody has, and how much of it was bought: only that can be sold.
        std::map<std::string, int> owned, bought;
        std::vector<Space> spaces;
    };

    /// With the catalogue, which the first visitor reads from the packed content.
    static Homes& Of(Visit& visit);

    Home& Of(int person);
    static int OwnerOf(int space) { return space / 10; }
    const std::vector<Furnishing>& Catalogue() const { return _catalogue; }
    /// Refuses with 404 what there is not.
    const Furnishing& Get(int id) const;

private:
    std::map<int, Home> _homes;
    std::vector<Furnishing> _catalogue;
};

}
