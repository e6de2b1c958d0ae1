#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

namespace game {

/// From the top down.
enum class MinimapDepthLayer { Tombstone, Enemy, Player, Corpse, Workbench, Wall, Foundation, Resources };

/// Sinks a minimap icon to the height of its layer and turns it to the camera's yaw. Unless it has to keep
/// that angle under a turning parent, the component then removes itself.
class MinimapIconController : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override;
    void OnLateFrame() override;

    void Init();

    bool AutoInit = true, AutoUpdate = false, FixedAngle = true;
    float Angle = 45;
    float Scale = 1;  // 0 keeps the template's
    MinimapDepthLayer DepthLayer = MinimapDepthLayer::Enemy;
    float AddDepth = 0;

 private:
    bool _inited = false;
};

}  // namespace game
