/*
 * Follows the bean at a limited speed, towards a target that with onlyMoveUp doesn't sink until
 * Refresh.
 */
#include "games/davezuro/bean/CameraController.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::DaveZuro {

void CameraController::Refresh() {
    Object().SetPosition(_originalPosition);
    _target = Vec3(0);
}

void CameraController::OnFrame() {
    // With offset 2.7, a bean at 5 sets the target to 2.3, which then stays until the bean passes
    // 5.
    if (player && (!onlyMoveUp || player->Position().y > _target.y + offset)) _target = {0, player->Position().y - offset, 0};
    Object().SetPosition(MoveTowards(Object().Position(), _target, moveSpeed * Time::Step()));
}

REGISTER_TYPE(CameraController)

}
