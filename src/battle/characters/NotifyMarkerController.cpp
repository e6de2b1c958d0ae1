/*
 * Shows a marker by placing its root and letting FollowUi track a target; Prepare stops and hides
 * it again. Read has to fill the container first, since its handles are used unchecked.
 */
#include "battle/characters/NotifyMarkerController.h"

#include "platform/scene/Fields.h"
#include "ui/follow/Followers.h"

namespace game {

void NotifyMarkerController::Read(Fields& fields) {
    fields.Need("root", Container.Root);
    fields.Need("followUi", Container.FollowUi);
}

void NotifyMarkerController::Init(GameManager& manager, Canvas& canvas, Camera& camera) {
    InnerInit(manager);
    Container.FollowUi->Init(canvas, camera);
}

void NotifyMarkerController::Show(SceneObject& target, float scale, Vector3 offset) {
    SceneObject& root = *Container.Root;
    // Height and depth keep the scale they have.
    root.SetLocalScale({scale, root.LocalScale().y, root.LocalScale().z});
    root.SetLocalPosition(offset);
    root.SetActive(true);
    Container.FollowUi->Follow(&target);
}

void NotifyMarkerController::Prepare() {
    Container.FollowUi->Stop();
    Hide();
    PoolItemController::Prepare();
}

}  // namespace game
