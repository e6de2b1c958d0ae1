#pragma once

#include "platform/base/Vector.h"
#include "ui/ControllerBase.h"
#include "ui/follow/Followers.h"

#include <string_view>
#include <vector>

namespace platform {
class Label;
}

namespace game {

/// A notice near the top of the screen that stays until it is hidden. It keeps clear of the dialogs' panels
/// and of hints, as long as there is room.
class StandingNotice final : public ControllerBase {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder + 1;  // after the texts that it makes way for

    void Read(Fields& fields) override;
    void OnLateFrame() override;

    void Show(std::string_view text);
    void Hide() { Object()->SetActive(false); }

 private:
    Handle<platform::Label> _label;
    std::vector<Handle<SceneObject>> _obstacles;
    Vector2 _shift{0, 0};  // from its place in the template
};

}  // namespace game
