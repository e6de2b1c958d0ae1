#include "battle/targeting/TargetController.h"

#include "platform/scene/Fields.h"

namespace game {

namespace {
constexpr float FollowHeight = 0.21f;  // just above a floor
}

void TargetController::Read(Fields& fields) { fields.Need("transform", _transform); }

void TargetController::Show(Vector3 position) {
    StopFollow();
    _transform->SetPosition(position);
    _transform->SetActive(true);
}

void TargetController::Show(Vector3 position, Vector3 scale) {
    _transform->SetLocalScale(scale);
    Show(position);
}

void TargetController::Show(SceneObject& target, Vector3 scale) {
    _targetTransform = &target;
    _transform->SetLocalScale(scale);
    _transform->SetActive(true);
    Place();
}

void TargetController::Hide() {
    StopFollow();
    _transform->SetActive(false);
}

void TargetController::Place() {
    if (!_targetTransform) return;
    const Vector3 target = _targetTransform->Position();
    _transform->SetPosition({target.x, FollowHeight, target.z});
}

}  // namespace game
