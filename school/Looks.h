#pragma once
#include "school/People.h"

namespace School {

/// What the avatar shop sells. Items with a colour can be bought in many.
struct Garment {
    int id;
    std::string code, category;
    int price;
    std::string colour, second;
    /// Everybody has one in this colour from the beginning, which nobody buys back.
    bool first = false;

    bool IsFace() const { return category.starts_with("face_"); }
    /// What the shop pays for a used one: the app shows the same.
    int SalePrice() const { return int(float(price) * 0.8f); }
};

/// Everybody's avatar and wardrobe.
class Looks {
public:
    struct Owned {
        int garment;
        std::string colour, second;
        bool operator==(const Owned&) const = default;
    };
    struct Look {
        /// Null until the learner has made one.
        Json avatar;
        int version = 0;
        /// Beside what everybody has.
        std::vector<Owned> wardrobe;
    };

    Looks();
    Look& Of(int person) { return _looks[person]; }
    /// What the app's own catalogue has.
    static const std::vector<Garment>& Shop();
    static const Garment& Get(int id);
    static const Garment* Named(const std::string& code);

private:
    std::map<int, Look> _looks;
};

}
