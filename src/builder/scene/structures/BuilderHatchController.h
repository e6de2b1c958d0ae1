#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <vector>

namespace game {

class BuilderStructureContainer;
class DoorTriggerController;

/// The door of a doorway, on the object with its trigger. Unless locked it swings open, away from the player,
/// while they stand near it. It blocks movement, attacks and others' paths exactly while it is not open.
class BuilderHatchController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override { ChangeLocked(); }
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    void SetLocked(bool locked);

 private:
    void ChangeLocked();
    void PlayAnimation();

    Handle<BuilderStructureContainer> Container;
    Vector3 OpenedFrontRotation{0, 0, 0}, OpenedBackRotation{0, 0, 0},
        ClosedRotation{0, 0, 0};                                      // Euler angles
    float Speed = 0;                                                  // degrees per 1/60 second
    std::vector<Handle<DoorTriggerController>> _charactersNearHatch;  // in order of arrival
    bool _locked = true;
    bool _openedState = false;
    Vector3 _rotation{0, 0, 0}, _openedRotation{0, 0, 0};
};

}  // namespace game
