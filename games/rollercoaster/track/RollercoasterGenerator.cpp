/*
 * Keeps one drawn section of each type and, when asked, makes a placed copy with speeds that suit
 * its type. The constructor draws them all once; after that GenerateRollercoaster only reads them,
 * so one type can be placed many times.
 */
#include "games/rollercoaster/track/RollercoasterGenerator.h"

#include "engine/random/Random.h"
#include "games/rollercoaster/track/Inversions.h"
#include "games/rollercoaster/track/Sections.h"

namespace Kelvex::Games::RollerCoaster {

RollercoasterGenerator::RollercoasterGenerator() {
    using enum RollercoasterType;
    // The enumerators hide the classes of the same name here, so those need the namespace in
    // front. A new type needs an entry, or looking it up throws.
    _rollercoasters[LoopTheLoop] = std::make_unique<RollerCoaster::LoopTheLoop>();
    _rollercoasters[Snake] = std::make_unique<RollerCoaster::Snake>();
    _rollercoasters[InvertedLoopTheLoop] = std::make_unique<RollerCoaster::InvertedLoopTheLoop>();
    _rollercoasters[Corkscrew] = std::make_unique<RollerCoaster::Corkscrew>();
    _rollercoasters[Corner] = std::make_unique<LinkSection>();
    _rollercoasters[Whirlpool] = std::make_unique<RollerCoaster::Whirlpool>();
    _rollercoasters[BackAndForth] = std::make_unique<RollerCoaster::BackAndForth>();
    _rollercoasters[CornerDrop] = std::make_unique<RollerCoaster::CornerDrop>();
    _rollercoasters[Acceleration] = std::make_unique<AccelerationSection>();
    _rollercoasters[Start] = std::make_unique<StartSection>();
    _rollercoasters[End] = std::make_unique<RollerCoaster::End>();
}

RollercoasterTools RollercoasterGenerator::GenerateRollercoaster(RollercoasterType type, bool rotate, float height) const {
    using enum RollercoasterType;
    using enum RollercoasterTools::Pace;
    // In metres per second. Each exit is the entry of what follows: 3 to 20 in the run-up, 20 to
    // 17 in the start, 17 to 17 on the way, and 17 to 0 at the end.
    float entry = type == Acceleration ? 3 : type == Start ? 20 : 17;
    float exit = type == Acceleration ? 20 : type == End ? 0 : 17;
    auto pace = type == Corner ? Steady : type == Acceleration ? Gathering : Falling;
    return {Section(type), rotate, height, pace, entry, exit};
}

RollercoasterType RollercoasterGenerator::RandomType() {
    using enum RollercoasterType;
    // The run-up, the start, the link and the end are left out, since they have fixed places in
    // the track. Earlier picks are not remembered, so a section may follow itself.
    constexpr RollercoasterType wild[] = {LoopTheLoop, Snake, InvertedLoopTheLoop, Corkscrew, Whirlpool, BackAndForth, CornerDrop};
    return wild[Random::Int(0, int(std::size(wild)))];
}

RollercoasterType RollercoasterGenerator::NextType() {
    ++_index;
    return RandomType();
}

}
