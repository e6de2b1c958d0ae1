#pragma once

#include "app/pools/PoolItemController.h"

namespace game {

class FollowObject;

struct ArrowContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Object;             ///< the visible model
    Handle<SceneObject> CollisionDetector;  ///< the tip
    Handle<game::FollowObject> FollowObject;
    // The hold in the archer's hand: with the palm at BasePalmRotation the arrow is at TakeRotation. Euler
    // angles.
    Vector3 BasePalmRotation{0, 0, 0};
    Vector3 TakeRotation{0, 0, 0};
    Vector3 TakeOffset{0, 0, 0};
};

/// The pooled object of an arrow. It returns to its pool when its flight ends but stays where it is, in a
/// body or on the ground, until the pool hands it out again.
class ArrowController final : public PoolItemController {
 public:
    static constexpr std::string_view PoolKey = "arrow";

    void Read(Fields& fields) override { Container.Read(fields); }
    /// Puts it into the drawing hand, still hidden.
    void Init(GameManager& manager, SceneObject& palm);
    void Show() { Container.Object->SetActive(true); }
    /// It stops following the hand.
    void Loose();
    /// Its tip rides on the bone from now on.
    void StickIn(SceneObject& bone);
    bool SticksIn(const SceneObject* bone) const;
    /// Parks it out of sight.
    void ClearPosition();

    ArrowContainer Container;
};

}  // namespace game
