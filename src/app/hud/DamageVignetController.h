#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"
#include "platform/ui/elements/Group.h"

namespace platform {
class Fields;
}  // namespace platform

namespace game {

/// The damage vignette: red screen edges that flash when the player is badly hurt. Template: "hud/Vignette".
class DamageVignetController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { _group->SetAlpha(0); }
    void OnFrame() override;

    /// Flashes and fades out.
    void Show() { _alpha = 1; }
    /// Stays at full strength.
    void ShowInstant();

 private:
    Handle<Group> _group;
    Curve _curve;      // from the fade's progress to the opacity
    float _speed = 2;  // seconds of a fade
    float _alpha = 0;  // the progress, from 1 down to 0
};

}  // namespace game
