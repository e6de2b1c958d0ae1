#pragma once

#include "app/pools/PoolItemController.h"

namespace platform {
class MeshRenderer;
}

namespace game {

class ScaleAnimation;

struct CircleAreaFieldContainer {
    void Read(Fields& fields);

    Handle<game::ScaleAnimation> ScaleAnimation;  ///< on the growing circle
    Handle<SceneObject> MaxCircleTransform;       ///< the whole area
    Handle<SceneObject> CurrentCircleTransform;   ///< for templates; no code reads it
    std::vector<Handle<MeshRenderer>> Renderers;  ///< get the sector mesh, and fade
    Color PlayerColor{1, 1, 1, 1};                ///< replaces their colour for an attack of the player
};

/// The warning of an area attack: a circle or sector on the ground that fills from its centre until the
/// attack lands, then fades and returns to its pool.
class CircleAreaFieldController final : public PoolItemController {
 public:
    static constexpr std::string_view PoolKey = "circle_area_field";

    void Read(Fields& fields) override { Container.Read(fields); }
    /// `rotation`: Euler angles; `duration` in seconds; `angle`: 360 for a full circle.
    void Init(GameManager& manager, bool isPlayer, Vector3 position, Vector3 rotation, double duration,
              float radius, float angle);
    void Prepare() override;

    /// Changes with every Init, so that a holder can tell whether the field is still its own.
    int UseCount() const { return _useCount; }

    CircleAreaFieldContainer Container;

 private:
    Routine Fade();
    void SetOpacity(float opacity);

    std::vector<Color> _defaultColors;  // of the renderers
    bool _isPlayer = false;
    int _useCount = 0;
};

}  // namespace game
