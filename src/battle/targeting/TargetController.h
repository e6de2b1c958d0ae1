#pragma once

#include "ui/ControllerBase.h"

namespace game {

/// The ground marker under the current use or enemy target. The scene has one of each.
class TargetController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override { Place(); }

    void Show(Vector3 position);
    void Show(Vector3 position, Vector3 scale);
    /// Follows the target until StopFollow, Hide or the next Show.
    void Show(SceneObject& target, Vector3 scale);
    void StopFollow() { _targetTransform = nullptr; }
    void Hide();
    /// Shows the ring of a friend instead of an enemy's.
    void SetFriend(bool isFriend);

    Handle<SceneObject> Transform;              ///< the visible part
    Handle<SceneObject> EnemyRing, FriendRing;  ///< only the enemy marker has both

 private:
    void Place();

    Handle<SceneObject> _targetTransform;
};

}  // namespace game
