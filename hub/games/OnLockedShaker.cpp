/*
 * Starts the shake, one at a time.
 */
#include "hub/games/OnLockedShaker.h"

namespace Kelvex::Vovez {

void OnLockedShaker::Trigger() {
    // A shake under way is left to finish, so quick taps don't pile up.
    if (!_rt || _onLockedTween.IsActive()) return;
    _onLockedTween = Animate::Shake(Object(), Animate::Of::LocalPosition, {onLockedStrength.x, onLockedStrength.y, 0}, onLockedDur,
                                    onLockedVibrato, onLockedRandomness);
}

REGISTER_TYPE(OnLockedShaker)

}
