#pragma once

#include "location/scene/objects/LocationObjectContainer.h"
#include "ui/ControllerBase.h"

namespace platform {
class BoxCollider;
}

namespace game {

struct LocationDecorContainer : LocationObjectContainer {
    void Read(Fields& fields);

    /// The ground that is kept clear of other objects.
    std::vector<Handle<BoxCollider>> ResourceCheckers;
};

/// The scene object of a piece of scenery. It has no model.
class LocationDecorController : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void SetPosition(Vector3 position, Quaternion rotation, Vector3 scale);

    LocationDecorContainer Container;
};

}  // namespace game
