/*
 * Makes a shape bend with a skeleton. `Prepare` adjusts the parts and lists the template's bones
 * as joints for the build; later `Bend` finds the live bones of the same names and works out how
 * far each has moved from its joint. The result is kept in the pose, which `Pose` and `Carried`
 * read, so `WorldBounds`, which calls `Bend`, has to come before them.
 */
#include "engine/drawing/Figure.h"

#include "engine/drawing/SceneView.h"
#include "engine/log/Log.h"
#include "engine/object/Search.h"

namespace Engine {

REGISTER_TYPE(Bone)
REGISTER_TYPE(Figure)

namespace {

/// Lists the bones of a template, each after the one above.
void AddJoints(const SceneObject& object, int above, std::vector<FigureJoint>& joints) {
    if (auto bone = object.Find<Bone>()) {
        joints.push_back(
            {object.Name(), above, -1, object.Position(), {0, 1, 0}, object.Rotation(), bone->soft});
        // An index, since the vector may move its elements as it grows. An object without a bone
        // passes on the one it got, so bones below it join the nearest bone above.
        above = int(joints.size()) - 1;
    }
    for (int i = 0; i < object.ChildCount(); ++i) AddJoints(object.Child(i), above, joints);
}

}

std::vector<FigureJoint> Figure::Prepare(std::vector<ShapePart>& all) const {
    std::erase_if(all, [this](auto& part) {
        auto* amount = thinned.Find(part.thinnedBy);
        return amount && *amount >= 100;
    });
    for (auto& part : all) {
        part.slot = std::clamp(part.slot, 0, int(mostSlots) - 1);
        // An amount of 50 adds 0.005 to the inset.
        if (auto* amount = thinned.Find(part.thinnedBy)) part.inset += *amount * 1e-4f;
    }
    std::vector<FigureJoint> joints;
    if (skeleton) AddJoints(*skeleton, -1, joints);
    if (joints.size() > mostBones) {
        Log::Fault("The skeleton " + skeleton->Name() + " has more than 32 bones");
        return {};
    }
    std::vector<int> below(joints.size());
    // Joints are listed after the one above them, so going backwards meets everything below a
    // joint before the joint itself.
    for (int i = int(joints.size()) - 1; i > 0; --i) {
        if (joints[i].above < 0) continue;
        auto& above = joints[joints[i].above];
        // Only a single joint below becomes `next`; a second one sets it back to -1, as the limb
        // forks there.
        above.next = below[joints[i].above]++ ? -1 : i;
        Vec3 way = joints[i].at - above.at;
        if (glm::length(way) < 1e-5f) continue;
        // Towards the next joint; the last one goes on as the limb came.
        above.along = glm::normalize(way);
        if (!below[i]) joints[i].along = above.along;
    }
    return joints;
}

void Figure::FindBones(const std::vector<FigureJoint>& joints) const {
    _parent = Object().Parent();
    // Climbs until something has the first bone below it, which for clothes is the body that wears
    // them. The joints must not be empty.
    Ref<SceneObject> body = Object();
    while (body && !body->Below(joints[0].name)) body = body->Parent();
    _bones.clear();
    for (auto& joint : joints) {
        _bones.push_back(body ? body->Below(joint.name) : Object());
        // What has no counterpart follows the first one.
        if (!_bones.back()) _bones.back() = _bones.front();
    }
}

void Figure::Bend() const {
    auto* mesh = DrawnMesh();
    // One bone that neither turns nor moves, for a mesh without joints.
    _pose.assign({{0, 0, 0, 1}, {0, 0, 0, 0}});
    if (!mesh || mesh->joints.empty()) return;
    auto& joints = mesh->joints;
    // The names are looked up again only when the joints' number changes or the figure hangs below
    // something else.
    if (_bones.size() != joints.size() || _parent != Object().Parent()) FindBones(joints);
    _pose.clear();
    Quat back = glm::inverse(Object().Rotation());
    for (std::size_t i = 0; i < joints.size(); ++i) {
        auto& bone = _bones[i] ? *_bones[i] : Object();
        Quat turn = back * bone.Rotation() * glm::inverse(joints[i].turn);
        // Turn and move form a dual quaternion, hence the half. With a joint at (0, 1, 0) and its
        // bone now at (0, 1.2, 0) unturned, the shift is (0, 0.2, 0) and the move holds (0, 0.1,
        // 0).
        Quat move = Quat(0, (Object().PointToLocal(bone.Position()) - turn * joints[i].at) * 0.5f) * turn;
        _pose.push_back({turn.x, turn.y, turn.z, turn.w});
        _pose.push_back({move.x, move.y, move.z, move.w});
    }
}

Vec3 Figure::Carried(Vec3 place, int bone) const {
    Vec4 t = _pose[std::size_t(bone) * 2], m = _pose[std::size_t(bone) * 2 + 1];
    // Undoes the half and the turn that `Bend` put into the move, which gives the plain shift
    // again.
    Quat turn(t.w, t.x, t.y, t.z), way = Quat(m.w, m.x, m.y, m.z) * glm::conjugate(turn) * 2.0f;
    return turn * place + Vec3(way.x, way.y, way.z);
}

std::array<Colour, Figure::mostSlots> Figure::Tints(std::uint32_t slots) const {
    std::array<Colour, mostSlots> tints;
    for (int i = 0; i < int(mostSlots); ++i)
        if (!(slots >> i & 1))
            tints[i] = {0, 0, 0, 0};
        else if (auto* material = MaterialAt(i))
            tints[i] = TintOf(*material);
    return tints;
}

std::array<Colour, Figure::mostSlots> Figure::Paints() const {
    std::array<Colour, mostSlots> paints;
    for (int i = 0; i < int(mostSlots); ++i) {
        auto* material = MaterialAt(i);
        paints[i] = material ? PaintOf(*material) : Colour{0, 0, 0, 0};
    }
    return paints;
}

Bounds Figure::WorldBounds() const {
    Bounds box = Shape::WorldBounds();
    Bend();
    if (_bones.empty()) return box;
    // However it bends, nothing is farther from all bones than half of the whole.
    std::vector<Vec3> places;
    for (auto& bone : _bones)
        if (bone) places.push_back(bone->Position());
    // Half the diagonal, added on both sides of the box around the bones: a size of (6, 8, 0)
    // gives a reach of 5 and adds 10 to each side.
    float reach = glm::length(box.size) / 2;
    box = Bounds::Around(places);
    return {box.centre, box.size + 2 * reach};
}

}
