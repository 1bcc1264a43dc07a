#pragma once

namespace Synchronisation {

/// Says that the last change of a house or garden was not kept, and offers to read the place anew, if it is still open. Whoever
/// hears of failures by `onFailed` calls it once there is no hope left.
void TellOfLostChange(int spaceId);

}
