#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

/// Makes a model on the map wander: it walks to a random point on a circle around its start, pauses for a
/// second, and walks again.
class GlobalMapHuntingBehaviour final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override { StartRoutine(Wander()); }
    void Stop() { StopRoutines(); }

    Handle<SceneObject> Target;
    float Radius = 1;
    float Duration = 1;  ///< seconds per walk

 private:
    Routine Wander();
};

}  // namespace game
