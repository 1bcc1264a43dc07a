/*
 * Maps the code of a badge to a factory for the observer that decides when it is earned. Most
 * entries wait for a single message, while a few use an observer class that counts or combines
 * several. AchievementManager looks a code up and calls the factory with the badge record, and
 * Codes lets the tests compare the table with the content file.
 */
#include "rewards/badges/BadgeLibrary.h"

namespace Kelvex::Core::Achievements::BadgeLibrary {

namespace {

/// Earned by this message.
Rule On(const char* message) {
    // Captures the bare pointer, so the text must outlive the rule, as the string literals in the
    // table do. The observer's constructor takes a std::string and so stores a copy of its own.
    return [message](auto badge) { return std::make_unique<SingleMessageBadgeObserver>(badge, message); };
}
template <class Observer>
Rule By() {
    // Observer needs a constructor that takes just the badge record. Its unique_ptr turns into one
    // to BadgeObserver when the Rule returns it.
    return [](auto badge) { return std::make_unique<Observer>(badge); };
}

/// One line for each badge; its medal and texts stand under the same code in content/badges/Badges.yaml. The messages are
/// sent by the games, letter for letter.
const std::map<std::string, Rule>& All() {
    // Built at the first call and kept until the program ends. As an example, ChefBadge yields an
    // observer that subscribes to "Biggest Burger Complete" and is earned the first time that
    // arrives. A changed letter in a message compiles, but the badge then waits for something the
    // game does not send.
    static const std::map<std::string, Rule> all = {
        {"Multiplayer", By<WonAMultiplayerGameObserver>()},
        {"TwentyMinutes", On("Learner Reward")},
        {"AThousandQuestions", By<Answered1kQuestionsObserver>()},
        {"PerfectScore", By<PerfectScoreObserver>()},
        {"TenItemsInGarden", By<TenGardenItemsObserver>()},
        {"JunkpileBadge", On("TallPileInJunkPile")},
        {"ChefBadge", On("Biggest Burger Complete")},
        {"ViravBadge", On("LegendStatusInVirav")},
        {"MatchTowerBadge", On("Ziriz Izuri Combo")},
        {"RollercoasterBadge", On("Rollercoaster Streak")},
        {"ShadowMazeBadge", On("Shadowmaze Exit")},
        {"BasketballBadge", On("Basketball 10x Streak")},
        {"CannonballBadge", On("Cannonball 20 Castles in 1 Game")},
        {"BestDressedBadge", On("Reached Target Score in Vure Zadezad")},
        {"DanceBadge", On("Dance Double Stars Bonus")},
        {"StreetRacerBadge", On("Street Racer completed within 50 seconds")},
        {"ZeVuroBadge", On("25 Items in Ze Vuro")},
        {"CakeBakersBadge", On("Made 5 cakes in one game of Vazu Rudode")},
        {"FarmhouseBadge", On("Farmed all fields in Farmhouse")},
        {"LlamaDashBadge", On("50 food items in Diruz Arare")},
        {"ToyRacerBadge", On("180 gems in Didade Rarov")},
        {"ZaviVireBadge", On("Finished Zavi Vire Under a Minute")},
        {"JunkFoodBadge", On("TallPileInJunkFood")},
        {"LabyrinthRabbitBadge", On("Found the rabbit in Labyrinth")},
        {"RariDuzazazuBadge", On("Rari Duzazazu Quick Completion")},
        {"VavezaVarudevBadge", On("Reached Target Score in Vaveza Varudev")},
        {"NeatCutBadge", On("Cut hair 12 times in Ziza Vuzu")},
        {"KiteboardingBadge", On("Scored 350 in Kiteboarding")},
        {"AnimalsBadge", On("Scored 60 points in Animals")},
        {"GliderBadge", On("Get all hoops in Glider")},
        {"BubblegumBadge", On("Reached Target Score in Bubblegum")},
        {"DozevedBadge", On("Scored 100 points or more in Dozeved")},
        {"ZodaveRezazevarBadge", On("Score 50 points in Zodave Rezazevar")},
        {"PowerboatBadge", On("Collected 270 gems in Powerboat")},
        {"ZazaruDedaBadge", On("Ran 900m in Zazaru Deda")},
        {"DriveBadge", On("Finished Drive in less than 120 seconds")},
        {"StoneJumpBadge", On("Scored 50 points or more in Ruda Dere")},
        {"ZezovadaVevozaBadge", On("Scored 50 points or more in Zezovada Vevoza")},
        {"ZovuvudedoroBadge", On("Completed Zovuvudedoro in under 20 seconds")},
        {"DaveZuroBadge", On("Complete hard mode with three lives left in Dave Zuro")},
        {"BeachpileBadge", On("TallPileInBeachPile")},
        {"SnowTreasureBadge", On("Returned to base with MAX items in Divadida Dazudu")},
        {"BalloonRideBadge", On("Reached a height of 900m in Dizaruv Urod")},
        {"MinigolfBadge", On("Got 2 holes in one in a game of Minigolf")},
    };
    return all;
}

}

// The pointer leads into the static table, so callers may keep it and must not delete it. Capitals
// count in the lookup.
const Rule* GetObserverType(const std::string& code) {
    auto found = All().find(code);
    return found == All().end() ? nullptr : &found->second;
}

// The order is that of the map, not of the table above: AThousandQuestions comes before
// AnimalsBadge, because a capital T sorts before a small n.
std::vector<std::string> Codes() {
    std::vector<std::string> codes;
    for (auto& [code, rule] : All()) codes.push_back(code);
    return codes;
}

}
