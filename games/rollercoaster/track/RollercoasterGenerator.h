/*
 * Names the types of section and offers the one place that turns a type, a side and a height into
 * a piece of track ready to ride and draw.
 */
#pragma once
#include <map>
#include <memory>

#include "engine/describe/Type.h"
#include "games/rollercoaster/track/RollercoasterTools.h"

namespace Kelvex::Games::RollerCoaster {

enum class RollercoasterType {
    LoopTheLoop, Snake, InvertedLoopTheLoop, Corkscrew, Corner, Whirlpool, BackAndForth, CornerDrop, Acceleration, Start, End
};
// Must list the same names as the enum above.
DESCRIBE_ENUM(RollercoasterType, LoopTheLoop, Snake, InvertedLoopTheLoop, Corkscrew, Corner, Whirlpool, BackAndForth, CornerDrop,
              Acceleration, Start, End)

/// Knows all sections and puts them where they belong.
class RollercoasterGenerator {
public:
    RollercoasterGenerator();
    // Throws std::out_of_range for a type that has no section.
    const IRollercoaster& Section(RollercoasterType type) const { return *_rollercoasters.at(type); }
    RollercoasterTools GenerateRollercoaster(RollercoasterType type, bool rotate, float height) const;
    /// One of the seven that may come anywhere.
    static RollercoasterType RandomType();
    /// The same, counted.
    RollercoasterType NextType();
    RollercoasterTools RandomRollercoaster(bool rotate, float height) { return GenerateRollercoaster(NextType(), rotate, height); }

private:
    // Owns the sections, so a generator can be moved but not copied.
    std::map<RollercoasterType, std::unique_ptr<IRollercoaster>> _rollercoasters;
    int _index = 0;
};

}
