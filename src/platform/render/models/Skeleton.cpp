/*
 * Looks up bones, derives their rest transforms and turns a skeleton into a tree of scene objects.
 * Positions are stored in model space and no bone is rotated at rest, so plain subtraction gives
 * local offsets and negated positions give the inverse bind matrices.
 */
#include "platform/render/models/Skeleton.h"

#include "platform/base/Math.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

int Skeleton::Find(std::string_view name) const {
    const auto it = std::ranges::find(bones, name, &Bone::name);
    return it == bones.end() ? -1 : int(it - bones.begin());
}

Vector3 Skeleton::LocalPosition(int bone) const {
    const Bone& it = bones[size_t(bone)];
    return it.parent < 0 ? it.position : it.position - bones[size_t(it.parent)].position;
}

std::vector<Matrix> Skeleton::BindPoses() const {
    std::vector<Matrix> poses;
    for (const Bone& bone : bones) poses.push_back(TransformMatrix(-bone.position, NoRotation, {1, 1, 1}));
    return poses;
}

std::vector<Handle<SceneObject>> MakeBones(const Skeleton& skeleton, SceneObject& parent) {
    std::vector<Handle<SceneObject>> made;
    for (int i = 0; i < int(skeleton.bones.size()); ++i) {
        const Bone& bone = skeleton.bones[size_t(i)];
        // The parent's object already exists, because parents precede their children in the list;
        // a child listed first would index past the end of `made`.
        SceneObject* object =
            parent.GetWorld().Make(bone.name, bone.parent < 0 ? &parent : made[size_t(bone.parent)].Get());
        object->SetLayer(parent.Layer());
        object->SetLocalPosition(skeleton.LocalPosition(i));
        made.emplace_back(object);
    }
    return made;
}

}  // namespace platform
