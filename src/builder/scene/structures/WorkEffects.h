#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {
class ParticleSystem;
}

namespace game {

class BuilderStructureContainer;

/// What shows that a workbench works or a tub is in use.
struct WorkbenchStructureContainer {
    void Read(Fields& fields);
    /// Switches particles, objects and the glow of the structure's material.
    void SetWorking(BuilderStructureContainer& structure, bool working) const;

    std::vector<Handle<ParticleSystem>> WorkEffects;
    std::vector<Handle<SceneObject>> WorkObjects;  ///< active while it works, such as the light of a fire
};

}  // namespace game
