#pragma once

#include "app/pools/PoolItemController.h"

namespace platform {
class Camera;
class Canvas;
}  // namespace platform

namespace game {

class FollowUi;

struct NotifyMarkerContainer {
    Handle<SceneObject> Root;  ///< the part that is shown, scaled and offset
    Handle<game::FollowUi> FollowUi;
};

/// A pooled UI marker over an object of the world. No scene of the shipped content has one.
class NotifyMarkerController final : public PoolItemController {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, Canvas& canvas, Camera& camera);
    void Prepare() override;

    /// `scale` stretches its width only.
    void Show(SceneObject& target, float scale, Vector3 offset);
    void Hide() { Container.Root->SetActive(false); }

    NotifyMarkerContainer Container;
};

}  // namespace game
