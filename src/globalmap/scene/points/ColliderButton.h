#pragma once

#include "design/Namespace.h"
#include "platform/app/ColliderPointers.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"

namespace game {

/// A button on a 3D collider. Only a short tap clicks it, so a drag of the map may begin there.
class ColliderButton final : public Component, public ColliderPressHandler {
 public:
    void OnColliderDown(const Touch& touch) override;
    void OnColliderUp(const Touch& touch) override;

    Event<> Clicked;

 private:
    double _pressTime = 0;
    Vector2 _pressPosition{0, 0};
};

}  // namespace game
