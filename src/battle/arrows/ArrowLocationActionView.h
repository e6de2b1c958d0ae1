#pragma once

#include "actors/actions/attacks/ArrowLocationAction.h"
#include "location/scene/LocationActionView.h"
#include "platform/base/Subscriptions.h"

namespace platform {
class SceneObject;
}

namespace game {

class ArrowController;
class CharacterController;
class WeaponView;

/// Draws an arrow from its release until its action completes, and answers what the action asks of the scene.
class ArrowLocationActionView final : public LocationActionView {
 public:
    /// `target` is null for a miss.
    ArrowLocationActionView(ArrowController& arrow, CharacterController& archer, CharacterController* target,
                            const WeaponView& weapon);

    void Init(LocationActionBase& action, BattleController& battleController) override;
    void Dispose() override;

    /// For `ArrowLocationAction::Prepare`.
    IArrowScene& Scene() { return _scene; }

 private:
    /// A member instead of a base, because both interfaces are `Tracked`.
    struct ArrowScene final : IArrowScene {
        explicit ArrowScene(ArrowLocationActionView& owner) : view(owner) {}
        Vector3 CollisionPoint() const override;
        Vector3 TargetPoint() const override;
        void PlayHit() override;
        void ReleaseArrow() override;
        void ClearPosition() override;

        ArrowLocationActionView& view;
    };

    void OnArrowPositionChanged(Vector3 position);
    void OnArrowFixed();
    void OnTargetRagdolled() { _scene.TargetRagdolled.Raise(); }
    void OnTargetLeft() { _scene.TargetLeftLocation.Raise(); }

    ArrowScene _scene{*this};
    Handle<ArrowLocationAction> _arrow;
    Handle<ArrowController> _object;
    Handle<CharacterController> _character, _target;
    Handle<SceneObject> _targetTransform;  // the bone that it aims at
    const WeaponView& _weapon;
    // The action flies between the models, the arrow is seen between their bodies.
    Vector3 _shift{0, 0, 0};  // of the shown arrow from its action
    Vector3 _launchShift{0, 0, 0};
    float _range = 0;
    Subscriptions _subscriptions;
    bool _released = false;  // the object is back in its pool
};

}  // namespace game
